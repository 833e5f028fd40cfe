/*
 * Gives the robot targets to point at and values to read in the city. A target function turns a
 * text node into a Sight: a point on the screen, or a problem that says why there is none.
 * FindCell and FindBuildingTarget work out a place in the world and leave the projection, and any
 * camera move, to LookAt. Values look their component up at each reading, so the words can be
 * added before a city exists.
 */
#include "world/gameplay/city_robot_words.h"

#include "engine/base/enum.h"
#include "engine/input/input.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/robot/robot_words.h"
#include "engine/scene/field_kinds.h"
#include "engine/scene/world.h"
#include "simulation/entities/game_entity.h"
#include "world/camera/camera_target.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"
#include "world/placement/building_placement_service_provider.h"
#include "world/properties/property_selection_service_provider.h"
#include "world/selection/building_selection_service_provider.h"

namespace Velmora {

namespace {

constexpr float ClearShare = 0.6f;  // of the screen: the middle, away from the HUD and the margins that pan
// Added above the centre of a footprint, in the building's own space, to get the point to aim at.
constexpr float GrabHeight = 0.3f;

template <class T>
Ref<T> Find() {
    return Application::Current().GetWorld().FindFirst<T>();
}

Ref<WorldBuildingInstance> BuildingInHand() {
    const auto placement = Find<BuildingPlacementServiceProvider>();
    return placement ? placement->BuildingWorld() : nullptr;
}

Ref<WorldBuildingInstance> FindBuilding(const UniqueId& id) {
    // The building in hand is asked first, so it is found even if the city doesn't list it.
    if (const auto held = BuildingInHand(); held && held->GetUniqueId() == id) return held;
    const auto city = Find<WorldCity>();
    return city ? city->TryGetBuildingById(id) : nullptr;
}

// A player would pan there first. The robot moves the camera at once, and looks again in the next frame.
Target::Sight LookAt(const Vector3& place, bool isForTouch) {
    const Ref<Camera> camera = Camera::Main();
    const Ref<CameraTarget> rig = Find<CameraTarget>();
    if (!camera || !rig) return {.problem = "no city is shown"};

    const Vector2 screen = Application::Current().Get<Display>().Size();
    // For a touch on a screen of 1000 by 500 the clear part is 600 by 300 and starts at 200, 100.
    // Without a touch the whole screen counts.
    const Vector2 clear = screen * (isForTouch ? ClearShare : 1);
    const Vector3 point = camera->WorldToScreen(place);
    // The depth has to be tested too, because a place behind the camera can still project to a
    // point within the rectangle.
    if (point.z > 0 && Rect{(screen - clear) * 0.5f, clear}.Contains(Vector2(point)))
        return {.point = Vector2(point)};
    // The rig is put on the ground below the place. The sight is still a problem this time, as the
    // point was computed with the old camera position. When no touch is meant the camera stays
    // where it is.
    if (isForTouch) rig->GetTransform().SetPosition({place.x, 0, place.z});
    return {.problem = "it is out of view"};
}

// Of the largest circle within a cell, as it lies on the screen.
float RadiusOfCell(const Vector3& middle) {
    // Relies on a main camera, which a successful LookAt has already established.
    const Camera& camera = *Camera::Main();
    const Vector2 point(camera.WorldToScreen(middle));
    const Vector2 right = Vector2(camera.WorldToScreen(middle + Right * 0.5f)) - point;
    const Vector2 forward = Vector2(camera.WorldToScreen(middle + Forward * 0.5f)) - point;
    // The cell appears as a parallelogram, and right and forward reach from its middle to the
    // middles of two sides. Their cross product divided by the longer one is the distance to the
    // nearest side. With right 50, 0 and forward 0, 30 that is 1500 / 50 = 30, and the radius is
    // 27 after the margin of a tenth. The 1 keeps a cell that shrinks to a point from dividing by
    // zero.
    const float area = std::abs(right.x * forward.y - right.y * forward.x);
    return 0.9f * area / std::max({glm::length(right), glm::length(forward), 1.0f});
}

Target::Sight FindCell(const TextNode& target, bool isForTouch) {
    Vector2Int cell;
    FieldContext none;
    FieldKind<Vector2Int>::Read(cell, target.Require("cell"), none);
    const auto city = Find<WorldCity>();
    // Without a city the lot is reported as missing, just like an unknown id.
    const Ref<WorldProperty> plot =
        city ? city->FindProperty(UniqueId(target.Require("lot").Word())) : nullptr;
    if (!plot) return {.problem = "there is no such lot"};

    const Vector3 place = plot->CellToWorld({cell.x, 0, cell.y});
    const Ref<WorldBuildingInstance> held = BuildingInHand();
    // With no building in hand, or no finger down yet, the cell itself is the target. It gets a
    // radius, so that a touch near the point still falls within the cell.
    if (!held || Application::Current().Get<Input>().Touches().empty()) {
        Target::Sight sight = LookAt(place, isForTouch);
        if (sight.problem.empty()) sight.radius = RadiusOfCell(place);
        return sight;
    }
    // During a drag the finger has to bring the building's pivot to the cell, not itself, so the
    // place is shifted by the pivot. This is a touch whatever the caller asked for, and it gets no
    // radius.
    return LookAt(place + Up * held->PivotHeight() - held->WorldPivot(), true);
}

Target::Sight FindBuildingTarget(const TextNode& target, bool isForTouch) {
    const Ref<WorldBuildingInstance> building = FindBuilding(UniqueId(target.Require("building").Word()));
    if (!building) return {.problem = "it doesn't stand in the city"};
    // The point is converted from the building's space, so it follows the building's position and
    // rotation.
    Target::Sight sight = LookAt(
        building->GetTransform().PointToWorld(building->FootprintCenter() + Up * GrabHeight), isForTouch);
    // Set even when the sight has a problem, so the caller knows which object was meant.
    sight.object = &building->Object();
    return sight;
}

RobotValue PlaceOf(const std::string& id) {
    const Ref<WorldBuildingInstance> building = FindBuilding(UniqueId(id));
    // An unknown building and one that is on no lot give the same answer.
    if (!building || !building->PlacementWorldProperty()) return "nowhere";
    // Lot, cell x, cell z and rotation: a building on lot A at x 2 and z 3 with rotation state 1
    // reads "A 2 3 1".
    return Format("{0} {1} {2} {3}", building->PlacementWorldProperty()->GetUniqueId(), building->CellPos().x,
                  building->CellPos().z, building->PlacementHandle().RotationState());
}

RobotValue NameOf(const GameEntityPtr& entity) {
    return entity ? entity->ContentId().RawValue() : "none";
}

// A value of a component of the city, which is unknown while there is no city.
template <class T, class Read>
void AddValueOf(std::string name, Read read) {
    // The component is searched for again at each reading and not captured, so the value follows
    // the scene as cities come and go.
    RobotWords::AddValue(std::move(name), [read] {
        const Ref<T> found = Find<T>();
        return found ? RobotValue(read(*found)) : RobotValue();
    });
}

}  // namespace

void AddCityRobotWords() {
    RobotWords::AddTarget("cell", FindCell);
    RobotWords::AddTarget("building", FindBuildingTarget);
    RobotWords::AddValueOf("place of", PlaceOf);

    AddValueOf<WorldCity>("buildings", [](auto& city) { return city.Buildings().size(); });
    // "none" means that the mode is there with no building in hand, while an empty value means
    // that there is no such mode at the moment.
    AddValueOf<BuildingPlacementServiceProvider>("building in hand", [](auto& mode) {
        return NameOf(mode.BuildingWorld() ? mode.BuildingWorld()->Entity() : nullptr);
    });
    AddValueOf<BuildingPlacementServiceProvider>("placement", [](auto& mode) {
        return mode.BuildingWorld() ? EnumName(mode.BuildingWorld()->PlacementValidity()) : "none";
    });
    AddValueOf<BuildingSelectionServiceProvider>("selected building",
                                                 [](auto& mode) { return NameOf(mode.SelectedBuilding()); });
    AddValueOf<PropertySelectionServiceProvider>("selected lot",
                                                 [](auto& mode) { return NameOf(mode.SelectedProperty()); });
    AddValueOf<CameraTarget>("camera zoom", [](auto& rig) { return double{rig.Zoom()}; });
    AddValueOf<CameraTarget>("camera yaw", [](auto& rig) { return double{rig.Yaw()}; });
    AddValueOf<CameraTarget>("camera speed", [](auto& rig) { return double{rig.Speed()}; });
}

}  // namespace Velmora
