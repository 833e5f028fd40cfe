/*
 * Moves the city's camera so that the building in the hand can be seen beside the interface.
 * AskForCamera has to have found a provider and Begin has to have set the building and the city
 * first; without a rig, Show and the methods that lead to it do nothing. They decide when to move
 * and what else should be visible, and Show looks for a point on the screen where all that is
 * clear, turns it into a way through the world and sends the flight as a message.
 */
#include "world/placement/placement_camera.h"

#include <limits>

#include "core/messaging/message_service.h"
#include "core/space/layer_utils.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/space/collider.h"
#include "messages/camera.h"
#include "services/input/input_service.h"
#include "world/buildings/visual_building_instance.h"
#include "world/camera/camera_service.h"
#include "world/camera/camera_target.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"
#include "world/placement/clear_view.h"
#include "world/placement/free_spot.h"
#include "world/visuals/visual_asset_data.h"

namespace Velmora {

namespace {

constexpr float SmallestFlight = 0.1f;
constexpr int Steps = 8;  // what comes nearer grows on the screen
constexpr CameraFocusZoom NearZoom = CameraFocusZoom::BaseZoom;
constexpr float NeedIconHeight = 3.2f;  // of the upper edge, over the ground
constexpr float FarAway = 1.2f;         // in such distances: from there it is hard to hit a cell

// Where the camera will be once the build menu has gone, which lifts the picture.
Vector3 RestingEye(const CameraTarget& rig, const Camera& camera, float distance) {
    return rig.GetTransform().Position() - camera.GetTransform().GetForward() * distance;
}

float NearDistance(const CameraTarget& rig) {
    return rig.settings->cameraFocusZoomValues[static_cast<std::size_t>(NearZoom)];
}

bool IsFarAway(const CameraTarget& rig) {
    // With a near distance of 20 the camera counts as far away above 24.
    return rig.Zoom() > FarAway * NearDistance(rig);
}

FocusOnTargetSetupOptions FlightOptions(bool comesNearer) {
    using Options = FocusOnTargetSetupOptions;
    // The flights pass the near zoom whether they come nearer or not, so this option is what tells
    // the two apart.
    return Options::ReleaseControlWhenDone | (comesNearer ? Options::Nothing : Options::KeepZoom);
}

// The model's own height: while a new building appears it is still small.
float HeightOf(const WorldBuildingInstance& building) {
    const auto visual = building.Object().Get<VisualBuildingInstance>();
    // Without a loaded model or a box the height is 0, and the roof's corners fall on those of the
    // footprint.
    const auto body = visual && visual->Asset() ? visual->Asset()->Object().GetBelow<BoxCollider>() : nullptr;
    return body ? body->Size().y : 0;
}

// Its footprint, and that at the height of its roof.
std::vector<Vector3> CornersOf(const WorldBuildingInstance& building) {
    const Vector3 roof = Up * HeightOf(building);
    const Vector3 side = building.FootprintBounds().extents;
    std::vector<Vector3> corners;
    for (const Vector3& corner : {side, -side, side * Vector3(1, 1, -1), side * Vector3(-1, 1, 1)}) {
        const Vector3 ground =
            building.FootprintCenterWorld() + building.PlacementHandle().Rotation() * corner;
        corners.insert(corners.end(), {ground, ground + roof});
    }
    return corners;
}

// Moving the points by a shift shows what a camera moved the opposite way would see, without
// touching the camera. Needs at least one point, or the limits stay inside out.
Rect AreaOnScreen(const Camera& camera, const std::vector<Vector3>& points, const Vector3& shift) {
    Vector2 low(std::numeric_limits<float>::max()), high(std::numeric_limits<float>::lowest());
    for (const Vector3& point : points) {
        const Vector2 seen(camera.WorldToScreen(point + shift));
        low = glm::min(low, seen);
        high = glm::max(high, seen);
    }
    return {low, high - low};
}

}  // namespace

void PlacementCamera::AskForCamera() {
    // An unanswered query is replaced by a new one, so this can be called again until there is a
    // camera. The answer is read from the message itself, which is why it is kept.
    if (cameraQuery && cameraQuery->cameraProvider) return;
    cameraQuery = Message::Create(QueryCamera{.cameraId = UniqueId::Create<Tags::CityGameCamera>()});
    Bus().Send(cameraQuery);
}

void PlacementCamera::Begin(WorldBuildingInstance& inHand, Ref<WorldCity> inCity) {
    building = &inHand;
    city = inCity;
    shownLesson = 0;
}

Ref<CameraTarget> PlacementCamera::Rig() const {
    return cameraQuery && cameraQuery->cameraProvider ? cameraQuery->cameraProvider->cameraTarget : nullptr;
}

Vector3 PlacementCamera::Middle() const {
    Vector3 ground;
    if (!RaycastHelper::GetGroundPosition(InputService::RaycastHits()[InputRaycast::ScreenCenter],
                                          LayerUtils::LAYER_GRID, LayerUtils::LAYER_GRID_FAILSAFE, ground))
        throw StateError(
            "No Grid was found, place a fail safe grid on the map and grid collider on the grids");
    const Ref<CameraTarget> rig = Rig();
    if (!rig) return ground;
    const Vector3 seen = rig->GetTransform().Position();
    // With a rig the ray gives only the height: the build menu may have lifted the picture, and
    // then the middle of the screen isn't what the rig stands on.
    return {seen.x, ground.y, seen.z};
}

bool PlacementCamera::IsCovered() const {
    const Ref<CameraTarget> rig = Rig();
    return rig && rig->CoveredShare() > 0;
}

void PlacementCamera::BringIntoView() {
    const Ref<CameraTarget> rig = Rig();
    if (!rig) return;
    // The plain flight below takes no account of what covers the screen, so Show has to pick the
    // point then.
    if (IsCovered()) return KeepInView(true);
    Bus().Send(FocusCameraOnTarget{.targetLocation = building->RawPosition(),
                                   .zoomValue = NearZoom,
                                   .options = FlightOptions(IsFarAway(*rig))});
}

void PlacementCamera::KeepInView(bool isNew) {
    Show(isNew ? NumbersOnLot() : std::vector<Vector3>(), isNew);
}

// The city rests while the building and what is around it can be seen, and else moves only as far as it must. What counts
// is where they will be once the build menu has lowered the picture: keeping the building where the finger was would
// show the city from further off. From afar the camera comes nearer to a new building.
void PlacementCamera::Show(const std::vector<Vector3>& around, bool isNew) {
    const Ref<CameraTarget> rig = Rig();
    const Ref<Camera> camera = Camera::Main();
    if (!rig || !camera || !rig->CanBeSentElsewhere()) return;

    const Vector2 screen = Application::Current().Get<Display>().Size();
    const Vector3 place = building->FootprintCenterWorld();
    const bool comesNearer = isNew && IsFarAway(*rig);
    const Vector3 eye = RestingEye(*rig, *camera, comesNearer ? NearDistance(*rig) : rig->Zoom());
    const auto wayTo = [&](const Vector2& point) {  // shows the building there
        const Vector3 ray = camera->ScreenRay(point).direction;
        // Goes back from the building along the ray up to the height of the eye. With the eye 20
        // above the building and a ray that falls by 0.5, that is 40 lengths of the ray. The way
        // is therefore level. The ray must not be horizontal.
        return place - ray * ((place.y - eye.y) / ray.y) - eye;
    };
    // How far the camera is now from where it will rest. The building moved by this much appears
    // where it will be seen from there, which is where the search starts.
    const Vector3 lift = camera->GetTransform().Position() - RestingEye(*rig, *camera, rig->Zoom());
    const Vector3 seen = camera->WorldToScreen(place);
    const bool isOnScreen = seen.z > 0 && Rect({0, 0}, screen).Contains(Vector2(seen));
    Vector2 point = isOnScreen ? Vector2(camera->WorldToScreen(place + lift)) : screen / 2.0f;
    const std::vector<Vector3> corners = CornersOf(*building);
    std::vector<Vector3> all = corners;
    all.insert(all.end(), around.begin(), around.end());
    // The second round starts from the result of the first, and leaves it alone if the building is
    // already clear there.
    for (const auto& points : {all, corners}) {  // where there isn't room for all, the building counts
        const Vector2 start = point;
        for (int step = 0; step < Steps; ++step) {
            // Makes the present camera see the points as it would from the resting eye after that
            // way.
            const Vector3 shift = camera->GetTransform().Position() - eye - wayTo(point);
            Rect area = AreaOnScreen(*camera, points, shift);
            // Puts the area back to where the search started but keeps the size it has at the new
            // point. WayInto then gives the whole way from the start, not a remainder.
            area.position += start - point;  // ways that add up would go too far
            // Goes half of the way each time, since the area's size changes with the point.
            // Towards a goal that stays put, eight steps leave 1/256 of the gap.
            point = (point + start + clearView->WayInto(area, rig->CoveredShare())) / 2.0f;
        }
    }

    const Vector3 way = wayTo(point);
    // A flight that comes nearer is sent even if the way is tiny, because the zoom still has to
    // change.
    if (!comesNearer && glm::length(way) < SmallestFlight) return;
    const Vector3 wanted = rig->GetTransform().Position() + way;
    const Vector3 target = rig->InsideMap(wanted);
    // The map's edge can cut the flight short. If x should be 105 and the map allows 100, the
    // place passed on lies 5 back as well, so it appears at the point that was chosen. A building
    // that has a plot isn't reported.
    if (target != wanted && !building->PlacementWorldProperty()) onEdgeOfMap(place + target - wanted);
    Bus().Send(FocusCameraOnTarget{
        .targetLocation = target, .zoomValue = NearZoom, .options = FlightOptions(comesNearer)});
}

void PlacementCamera::GiveBack() {
    const Ref<CameraTarget> rig = Rig();
    // A camera that rests, or one that can't be sent elsewhere, gets no message.
    if (rig && rig->IsFlying() && rig->CanBeSentElsewhere()) Bus().Send(StopCameraFocus{});
}

void PlacementCamera::ComeOutFromUnderLesson() {
    const Ref<CameraTarget> rig = Rig();
    const bool isHeld = InputService::Instance()->Report().status != TouchStatus::None;
    if (!rig || isHeld || !rig->CanBeSentElsewhere()) return;
    // The exchange notes the share in any case, so each change counts once: from 0 to 0.3 goes on,
    // a second 0.3 stops here, and back to 0 is only noted. While a finger is down nothing is
    // noted, so the change is dealt with after it has lifted.
    if (std::exchange(shownLesson, rig->CoveredShare()) == rig->CoveredShare() || shownLesson == 0) return;
    std::vector<Vector3> around = NumbersOnLot();
    if (const Ref<WorldProperty> plot = OwnPlotAt(*city, building->FootprintCenterWorld())) {
        for (const WorldCellData& cell : plot->Cells()) {
            // The cells next to each cell add a border of one cell around the plot to what should
            // be seen.
            for (const Vector3Int& side : {Vector3Int(1, 0, 0), {-1, 0, 0}, {0, 0, 1}, {0, 0, -1}})
                around.push_back(plot->CellToWorld(cell.cellPosition + side));
        }
    }
    Show(around);
}

// They rise over what the building serves, or what serves it.
std::vector<Vector3> PlacementCamera::NumbersOnLot() const {
    std::vector<Vector3> numbers;
    // Over ground that isn't the player's there are no numbers, and the list stays empty.
    if (const Ref<WorldProperty> plot = OwnPlotAt(*city, building->FootprintCenterWorld())) {
        for (const Ref<WorldBuildingInstance>& each : plot->Buildings())
            numbers.push_back(each->FootprintCenterWorld() + Up * NeedIconHeight);
    }
    return numbers;
}

void PlacementCamera::FlyTo(const Vector3& place) {
    // Goes straight to the place, without asking what covers the screen or whether the camera is
    // free.
    Bus().Send(FocusCameraOnTarget{.targetLocation = place,
                                   .zoomValue = CameraFocusZoom::MAX,
                                   .options = FocusOnTargetSetupOptions::ReleaseControlWhenDone});
}

void PlacementCamera::SetCameraDragVector(const Vector3& drag) {
    // Without a camera the drag is dropped, not kept for later.
    if (cameraQuery && cameraQuery->cameraProvider) cameraQuery->cameraProvider->SetCameraDragVector(drag);
}

}  // namespace Velmora
