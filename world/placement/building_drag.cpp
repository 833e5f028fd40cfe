#include "world/placement/building_drag.h"

#include <limits>

#include "core/actions/game_action_message.h"
#include "core/messaging/message_service.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/space/collider.h"
#include "messages/building_placement.h"
#include "messages/camera.h"
#include "messages/dialogs.h"
#include "messages/world.h"
#include "services/input/input_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "world/buildings/visual_building_instance.h"
#include "world/camera/camera_service.h"
#include "world/camera/camera_target.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"
#include "world/placement/building_drag_camera_margins_handler.h"
#include "world/placement/clear_view.h"
#include "world/placement/free_spot.h"
#include "world/visuals/visual_asset_data.h"

namespace Velmora {

namespace {

constexpr float CloseEnough = 0.01f;
constexpr float SmallestFlight = 0.1f;
constexpr int MostPushes = 11;
constexpr float FurthestSlide = 1.5f;  // cells
constexpr int Steps = 8;               // what comes nearer grows on the screen
constexpr CameraFocusZoom NearZoom = CameraFocusZoom::BaseZoom;
constexpr float NeedIconHeight = 3.2f;  // of the upper edge, over the ground
constexpr float FarAway = 1.2f;         // in such distances: from there it is hard to hit a cell

Vector3 StepTowards(const Vector3& from, const Vector3& to) {
    const float distance = glm::distance(from, to);
    if (distance <= BuildingDrag::MAX_MOVE_DISTANCE) return to;
    return from + (to - from) * (BuildingDrag::MAX_MOVE_DISTANCE / distance);
}

bool GroundBelow(const RaycastInfo& ray, Vector3& ground) {
    return RaycastHelper::GetGroundPosition(ray, LayerUtils::LAYER_GRID, LayerUtils::LAYER_GRID_FAILSAFE,
                                            ground);
}

// Where the camera will be once the build menu has gone, which lifts the picture.
Vector3 RestingEye(const CameraTarget& rig, const Camera& camera, float distance) {
    return rig.GetTransform().Position() - camera.GetTransform().GetForward() * distance;
}

float NearDistance(const CameraTarget& rig) {
    return rig.settings->cameraFocusZoomValues[static_cast<std::size_t>(NearZoom)];
}

bool IsFarAway(const CameraTarget& rig) {
    return rig.Zoom() > FarAway * NearDistance(rig);
}

FocusOnTargetSetupOptions FlightOptions(bool comesNearer) {
    using Options = FocusOnTargetSetupOptions;
    return Options::ReleaseControlWhenDone | (comesNearer ? Options::Nothing : Options::KeepZoom);
}

// The model's own height: while a new building appears it is still small.
float HeightOf(const WorldBuildingInstance& building) {
    const auto visual = building.Object().Get<VisualBuildingInstance>();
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

BuildingDrag::BuildingDrag() {
    receiver.onTouchStart = [this] { margins->SetTouchStartPosition(receiver.MainGroundPosition()); };
    tapReceiver.onTap = [this](const RaycastInfo& hits) { MoveToTap(hits); };
    tapReceiver.onDrag = [this] { GiveCameraBack(); };
}

void BuildingDrag::AskForCamera() {
    if (cameraQuery && cameraQuery->cameraProvider) return;
    cameraQuery = Message::Create(QueryCamera{.cameraId = UniqueId::Create<Tags::CityGameCamera>()});
    Bus().Send(cameraQuery);
}

void BuildingDrag::Begin(WorldBuildingInstance& inHand, Ref<WorldCity> inCity) {
    building = &inHand;
    city = inCity;
    placedThroughDrag = false;
    shownLesson = 0;
    receiver.SetEnabled(true);
    tapReceiver.SetEnabled(true);
}

void BuildingDrag::End() {
    building = nullptr;
    placedThroughDrag = false;
    receiver.SetEnabled(false);
    tapReceiver.SetEnabled(false);
    SetCameraDragVector(Vector3(0));
}

void BuildingDrag::Update(bool isTurning) {
    if (!building) return;
    if (placedThroughDrag) return DragFromMenu();
    if (!receiver.canDragBuilding) SetCameraDragVector(Vector3(0));
    if (receiver.TargetBuilding() && receiver.Has(PlacementInput::CanSetPivot)) Grip();
    if (isTurning) return;

    if (!receiver.TargetBuilding()) {
        if (receiver.Has(PlacementInput::ReleaseBuilding)) Release();
        SetCameraDragVector(Vector3(0));
        ComeOutFromUnderLesson();
    } else if (receiver.Has(PlacementInput::MainPositionIsValid)) {
        Follow();
    }
}

// --- without a finger on the building ---

void BuildingDrag::MoveTo(const Vector3& ground) {
    building->SetPivot(BuildingPivot::Center);
    building->SetPivotHeight(0);
    building->MoveBuildingToPosition(ground);
    DragCamera(ground);
}

bool BuildingDrag::MoveTo(const RaycastInfo& hits) {
    Vector3 ground;
    if (!GroundBelow(hits, ground)) return false;
    MoveTo(ground);
    return true;
}

Ref<CameraTarget> BuildingDrag::CameraRig() const {
    return cameraQuery && cameraQuery->cameraProvider ? cameraQuery->cameraProvider->cameraTarget : nullptr;
}

// Of the screen, as it will be when the build menu has gone, which lifts the picture.
Vector3 BuildingDrag::Middle() const {
    Vector3 ground;
    if (!GroundBelow(InputService::RaycastHits()[InputRaycast::ScreenCenter], ground))
        throw StateError(
            "No Grid was found, place a fail safe grid on the map and grid collider on the grids");
    const Ref<CameraTarget> rig = CameraRig();
    if (!rig) return ground;
    const Vector3 seen = rig->GetTransform().Position();
    return {seen.x, ground.y, seen.z};
}

void BuildingDrag::MoveWhereItFits(const Ref<WorldProperty>& lot) {
    if (MoveToFreeSpot(Middle(), restriction ? restriction : lot, true)) return BringIntoView();
    if (lot && !restriction) {
        MoveTo(lot->BoundsCenter());
        DirectNotification::SendDefault("PLACING_MAKE_ROOM");
        return BringIntoView();
    }
    MoveTo(Middle());
    if (IsOutsideRestriction()) return MoveIntoRestrictedZone();
    TellIfFull(nullptr);
}

void BuildingDrag::TellIfFull(const Ref<WorldProperty>& plot) const {
    if (const char* const text = TextForLackOfRoom(*city, *building, plot))
        DirectNotification::SendDefault(text);
}

// Nobody has pointed at its spot, so it comes to where the player looks. There nothing hides it.
void BuildingDrag::BringIntoView() {
    const Ref<CameraTarget> rig = CameraRig();
    if (!rig) return;
    if (rig->CoveredShare() > 0) return KeepInView(true);
    Bus().Send(FocusCameraOnTarget{.targetLocation = building->RawPosition(),
                                   .zoomValue = NearZoom,
                                   .options = FlightOptions(IsFarAway(*rig))});
}

void BuildingDrag::KeepInView(bool isNew) {
    Show(isNew ? NumbersOnLot() : std::vector<Vector3>(), isNew);
}

// The city rests while the building and what is around it can be seen, and else moves only as far as it must. What counts
// is where they will be once the build menu has lowered the picture: keeping the building where the finger was would
// show the city from further off. From afar the camera comes nearer to a new building.
void BuildingDrag::Show(const std::vector<Vector3>& around, bool isNew) {
    const Ref<CameraTarget> rig = CameraRig();
    const Ref<Camera> camera = Camera::Main();
    if (!rig || !camera || !rig->CanBeSentElsewhere()) return;

    const Vector2 screen = Application::Current().Get<Display>().Size();
    const Vector3 place = building->FootprintCenterWorld();
    const bool comesNearer = isNew && IsFarAway(*rig);
    const Vector3 eye = RestingEye(*rig, *camera, comesNearer ? NearDistance(*rig) : rig->Zoom());
    const auto wayTo = [&](const Vector2& point) {  // shows the building there
        const Vector3 ray = camera->ScreenRay(point).direction;
        return place - ray * ((place.y - eye.y) / ray.y) - eye;
    };
    const Vector3 lift = camera->GetTransform().Position() - RestingEye(*rig, *camera, rig->Zoom());
    const Vector3 seen = camera->WorldToScreen(place);
    const bool isOnScreen = seen.z > 0 && Rect({0, 0}, screen).Contains(Vector2(seen));
    Vector2 point = isOnScreen ? Vector2(camera->WorldToScreen(place + lift)) : screen / 2.0f;
    const std::vector<Vector3> corners = CornersOf(*building);
    std::vector<Vector3> all = corners;
    all.insert(all.end(), around.begin(), around.end());
    for (const auto& points : {all, corners}) {  // where there isn't room for all, the building counts
        const Vector2 start = point;
        for (int step = 0; step < Steps; ++step) {
            const Vector3 shift = camera->GetTransform().Position() - eye - wayTo(point);
            Rect area = AreaOnScreen(*camera, points, shift);
            area.position += start - point;  // ways that add up would go too far
            point = (point + start + clearView->WayInto(area, rig->CoveredShare())) / 2.0f;
        }
    }

    const Vector3 way = wayTo(point);
    if (!comesNearer && glm::length(way) < SmallestFlight) return;
    const Vector3 wanted = rig->GetTransform().Position() + way;
    const Vector3 target = rig->InsideMap(wanted);
    // At the edge of the map, where there are no lots, the building comes to the camera.
    if (target != wanted && !building->PlacementWorldProperty()) MoveTo(place + target - wanted);
    Bus().Send(FocusCameraOnTarget{
        .targetLocation = target, .zoomValue = NearZoom, .options = FlightOptions(comesNearer)});
}

// Whoever drags something needn't wait until a flight ends.
void BuildingDrag::GiveCameraBack() {
    const Ref<CameraTarget> rig = CameraRig();
    if (rig && rig->IsFlying() && rig->CanBeSentElsewhere()) Bus().Send(StopCameraFocus{});
}

// When one begins to speak, the whole lot below it is shown, with what rises over its buildings.
void BuildingDrag::ComeOutFromUnderLesson() {
    const Ref<CameraTarget> rig = CameraRig();
    const bool isHeld = InputService::Instance()->Report().status != TouchStatus::None;
    if (!rig || isHeld || !rig->CanBeSentElsewhere()) return;
    if (std::exchange(shownLesson, rig->CoveredShare()) == rig->CoveredShare() || shownLesson == 0) return;
    std::vector<Vector3> around = NumbersOnLot();
    if (const Ref<WorldProperty> plot = OwnPlotAt(building->FootprintCenterWorld())) {
        for (const WorldCellData& cell : plot->Cells()) {
            for (const Vector3Int& side : {Vector3Int(1, 0, 0), {-1, 0, 0}, {0, 0, 1}, {0, 0, -1}})
                around.push_back(plot->CellToWorld(cell.cellPosition + side));
        }
    }
    Show(around);
}

// They rise over what the building serves, or what serves it.
std::vector<Vector3> BuildingDrag::NumbersOnLot() const {
    std::vector<Vector3> numbers;
    if (const Ref<WorldProperty> plot = OwnPlotAt(building->FootprintCenterWorld())) {
        for (const Ref<WorldBuildingInstance>& each : plot->Buildings())
            numbers.push_back(each->FootprintCenterWorld() + Up * NeedIconHeight);
    }
    return numbers;
}

void BuildingDrag::ShowTaken() {
    if (InputService::Instance()->Report().status == TouchStatus::None) KeepInView();
}

bool BuildingDrag::MoveToFreeSpot(const Vector3& near, const Ref<WorldProperty>& onlyOn, bool isFirst) {
    const std::optional<FreeSpot> spot = FindFreeSpot(*city, *building, near, onlyOn, isFirst);
    if (spot) MoveTo(*spot);
    return spot.has_value();
}

void BuildingDrag::MoveTo(const FreeSpot& spot) {
    BuildingPlacementHandle& handle = building->PlacementHandle();
    const Quaternion gridRotation = spot.plot->GetTransform().Rotation();
    handle.SetRestingRotation(gridRotation);
    handle.SetRotationState(WorldBuildingInstance::GetRotationInNewReferential(
        gridRotation * FromEuler({0, spot.rotation, 0}), handle.GridRotation()));
    building->SetPivot(BuildingPivot::Center);
    building->SetPivotHeight(0);
    building->MoveBuildingToPosition(spot.center);
}

// A tap on a lot of the player's own calls the building there, as near as it fits.
void BuildingDrag::MoveToTap(const RaycastInfo& hits) {
    const RaycastHit& ground = hits[LayerUtils::LAYER_GRID];
    const Ref<IProperty> lot = ground ? ground.collider->Object().GetAbove<IProperty>() : nullptr;
    const Ref<WorldProperty> plot = lot ? lot->GetProperty<WorldProperty>() : nullptr;
    if (!plot || (restriction && plot != restriction)) return;
    if (!plot->IsPropertyOwned()) return DirectNotification::SendDefault("ERROR_UNOWNEDPROPERTY");
    const Vector3 before = building->Position();
    if (!MoveToFreeSpot(ground.point, plot)) return TellIfFull(plot);
    KeepInView();
    ReportPlaceable();
    ShowEffectsAgain(before);
}

void BuildingDrag::FollowFingerFromMenu() {
    placedThroughDrag = MoveTo(InputService::RaycastHits()[InputRaycast::MainCursor]);
    if (!placedThroughDrag) {  // the finger has left already
        InputRaycastHits hits;
        RaycastInfo& last = hits[InputRaycast::MainCursor];
        InputService::RefreshRaycast(last, InputSettings::Current().ConvertReferenceScreenToLocal(
                                               InputService::Instance()->Report().Cursor().current));
        Vector3 dropped;
        MoveTo(GroundBelow(last, dropped) ? dropped : Middle());
        Settle();
        KeepInView(true);
    }
    if (IsOutsideRestriction()) MoveIntoRestrictedZone();
}

// The interface has that gesture. Its ray is cast all the same, until the finger lifts.
void BuildingDrag::DragFromMenu() {
    if (!std::exchange(receiver.canDragBuilding, true)) Bus().Broadcast(HideBuildingPlacementUI{});
    const InputReport& gesture = InputService::Instance()->Report();
    if (MoveTo(HitsOfFirstFinger(gesture)) && gesture.status != TouchStatus::None) return;
    placedThroughDrag = receiver.canDragBuilding = false;
    Settle();
    KeepInView(true);
    Bus().Broadcast(ShowBuildingPlacementUI{});
}

// On the lot where it was dropped. If that has no room the building stays there, red, so that eye and hand agree; but
// who is in a lesson shouldn't get stuck. Off the player's lots it can't stand, and goes to the nearest spot.
void BuildingDrag::Settle() {
    const Vector3 place = building->FootprintCenterWorld();
    const Ref<WorldProperty> plot = restriction ? restriction : OwnPlotAt(place);
    if (MoveToFreeSpot(place, plot)) return;
    TellIfFull(plot);
    const Ref<CameraTarget> rig = CameraRig();
    if (rig && rig->CoveredShare() > 0) MoveToFreeSpot(place, restriction);
}

// The building's own word comes only once its object has arrived there.
Ref<WorldProperty> BuildingDrag::OwnPlotAt(const Vector3& place) const {
    for (const auto& [id, plot] : city->GetPropertiesDictionary()) {
        if (plot->IsPropertyOwned() && plot->FindCell(plot->WorldToCell(place))) return plot;
    }
    return nullptr;
}

// --- with one ---

// Also while the building turns: after that it would jump to have its middle under the finger.
void BuildingDrag::Grip() {
    grippedAt = building->Position();
    building->SetPivot(BuildingPivot::Calculate, receiver.MainGroundPosition());
    building->UpdatePosition(receiver.MainGroundPosition());
}

// In short steps, each with its test, so that the building can't jump out of a restriction.
void BuildingDrag::Follow() {
    if (receiver.canDragBuilding) GiveCameraBack();
    const Vector3 target = receiver.MainGroundPosition();
    Vector3 position = building->RawPosition();
    building->SetPivotHeight(receiver.GrabHeight());

    for (int pass = 0; pass < MOVE_RESTRICTION_PASS; ++pass) {
        const Vector3 next = StepTowards(position, target);
        building->MoveBuildingToPosition(next);
        if (IsOutsideRestriction()) {
            building->MoveBuildingToPosition(position);
            break;
        }
        position = next;
        if (glm::distance(position, target) < CloseEnough) break;
    }
    DragCamera(position);
}

void BuildingDrag::Release() {
    receiver.BuildingReleased();
    building->OnBuildingReleased();
    SlideIntoPlace();
    KeepInView();
    ReportPlaceable();
    ShowEffectsAgain(grippedAt);
}

// Whoever has missed a place by a cell meant it.
void BuildingDrag::SlideIntoPlace() {
    const PlacementTestResult result = building->PlacementValidity();
    if (result != PlacementTestResult::FootprintInvalid &&
        result != PlacementTestResult::PartiallyNotOnProperty)
        return;
    const std::optional<FreeSpot> spot =
        FindFreeSpot(*city, *building, building->FootprintCenterWorld(), restriction, false, FurthestSlide);
    spot ? MoveTo(*spot) : TellIfFull(building->PlacementWorldProperty());
}

void BuildingDrag::ReportPlaceable() const {
    if (building->PlacementValidity() != PlacementTestResult::Success) return;
    GameActionMessage::Broadcast<Tags::IsPlaceable>(
        Bus(), {building->Entity()->Require<CardModule>().GetExtendedId()});
}

// The icons of needs come when the building comes over a plot, and fade. Here they come again, so that the plot's spots
// can be compared.
void BuildingDrag::ShowEffectsAgain(const Vector3& movedFrom) const {
    const BuildingPlacementHandle& handle = building->PlacementHandle();
    const Ref<WorldProperty> plot = building->PlacementWorldProperty();
    if (!plot || !BuildingPlacementHandle::IsOnProperty(handle.PlacementValidity())) return;
    const Vector3Int cell = plot->WorldToCell(movedFrom);
    if (plot->FindCell(cell) && cell != building->CellPos())
        Bus().Broadcast(BuildingOverGrid{.gridSceneObject = handle.GridObject()});
}

// --- restriction ---

bool BuildingDrag::IsOutsideRestriction() const {
    if (!restriction || !building) return false;
    const PlacementTestResult result = building->PlacementValidity();
    return result == PlacementTestResult::PartiallyNotOnProperty ||
           result == PlacementTestResult::FullyNotOnProperty;
}

void BuildingDrag::MoveIntoRestrictedZone() {
    const Vector3 center = restriction->BoundsCenter();
    building->SetPivot(BuildingPivot::Center);
    building->MoveBuildingToPosition(center);
    Bus().Send(FocusCameraOnTarget{.targetLocation = center,
                                   .zoomValue = CameraFocusZoom::MAX,
                                   .options = FocusOnTargetSetupOptions::ReleaseControlWhenDone});
}

void BuildingDrag::PushIntoRestrictedZone() {
    for (int i = 0; i < MostPushes && IsOutsideRestriction(); ++i)
        building->MoveBuildingToPosition(StepTowards(building->RawPosition(), restriction->BoundsCenter()));
}

// --- camera ---

void BuildingDrag::DragCamera(const Vector3& buildingPosition) {
    const Vector3 drag = margins->GetDragSpeedFromWorldPosition(buildingPosition);
    SetCameraDragVector(receiver.canDragBuilding ? drag : Vector3(0));
}

void BuildingDrag::SetCameraDragVector(const Vector3& drag) {
    if (cameraQuery && cameraQuery->cameraProvider) cameraQuery->cameraProvider->SetCameraDragVector(drag);
}

}  // namespace Velmora
