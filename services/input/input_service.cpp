/*
 * Turns the touches of a frame into one report and feeds it to the receivers of one layer.
 * OnUpdate gathers touches, clears and recasts the rays, then begins, continues or ends the
 * gesture, and at last updates the receivers of all layers. The order counts: the cursor's ray
 * needs the updated report, and choosing a layer needs that ray's hits. The layer picked at the
 * beginning keeps the gesture until it ends, unless ContinueGesture hands it down. Layers lie in a
 * list sorted by priority, on which both ways of picking a layer rely.
 */
#include "services/input/input_service.h"

#include <algorithm>
#include <ranges>

#include "core/loading/loading_messages.h"
#include "core/space/layer_utils.h"
#include "engine/assets/assets.h"
#include "engine/base/guard.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/rendering/lod_group.h"
#include "engine/rendering/mesh_raycast.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/scene/scene_object.h"
#include "messages/input.h"

namespace Velmora {

namespace {

// One bit for each named layer: five names give 0b11111. RefreshRaycast masks with it because a
// hit's layer becomes an index into the hits.
constexpr LayerMask NamedLayers = (1u << LayerNames.size()) - 1;

bool IsBuilding(const RaycastHit& hit) {
    return LayerBit(hit.collider->Object().Layer()) & LayerUtils::MASK_BUILDING_ALL;
}

// Infinity where the finger meets only air. The body is on the part that moves; the plate below lies beside it.
float DistanceToDrawn(const RaycastHit& building, const Ray& ray) {
    const SceneObject& body = building.collider->Object();
    // With a LodGroup above, the search covers the whole group, so a plate outside the body counts
    // as drawn too.
    const Ref<LodGroup> whole = body.GetAbove<LodGroup>();
    float nearest = std::numeric_limits<float>::infinity();
    for (const Ref<MeshRenderer>& part : (whole ? whole->Object() : body).GetAllBelow<MeshRenderer>()) {
        if (!part->isLeftOut) nearest = std::min(nearest, DistanceToMesh(*part, ray, nearest));
    }
    return nearest;
}

// The body of a building is a box with air at its corners. Where several lie under the finger, the player means the
// one that is seen there: neither one that shows only air, nor one whose box begins first and whose walls stand
// behind.
std::span<RaycastHit> WithoutAir(std::span<RaycastHit> hits, const Ray& ray) {
    // A lone building keeps its full box, so a tap on its airy corner still finds it.
    if (std::ranges::count_if(hits, IsBuilding) < 2) return hits;
    // The partition reorders the caller's buffer and yields the tail that failed the test, so the
    // solid hits are what comes before it.
    const auto air = std::ranges::partition(hits, [&](const RaycastHit& hit) {
        return !IsBuilding(hit) || std::isfinite(DistanceToDrawn(hit, ray));
    });
    const std::span<RaycastHit> solid = hits.first(hits.size() - air.size());
    if (std::ranges::none_of(solid, IsBuilding)) return hits;
    // From here buildings compete by their drawn surface: a box entered at 6 with walls at 12
    // loses to one entered at 9 with walls at 10.
    for (RaycastHit& hit : solid | std::views::filter(IsBuilding)) hit.distance = DistanceToDrawn(hit, ray);
    return solid;
}

}  // namespace

bool InputService::LayerEntry::HasActiveReceiver() const {
    return std::ranges::any_of(receivers,
                               [](const auto& receiver) { return receiver && receiver->IsActive(); });
}

const InputRaycastHits& InputService::RaycastHits() {
    return Instance()->inputRaycastHits;
}

void InputService::SetupCommunicatorCallback() {
    On<UIInputDisabledBroadcast>([this] { isUITouchDisabled = true; });
    On<UIInputEnabledBroadcast>([this] { isUITouchDisabled = false; });
    On<GameLoadingChangeContextNotice>(&InputService::ClearReceiverLayers);
}

void InputService::Register(InputReceiverBase& receiver) {
    LayerEntry* entry = FindLayer(receiver.LayerType());
    if (!entry) entry = &AddLayer(receiver.LayerType(), receiver.GetNewLayerInstance());
    if (std::ranges::count(entry->receivers, Ref(&receiver)) > 0)
        throw StateError("Receiver already registerd");
    entry->receivers.push_back(&receiver);
}

// Called by a receiver's destructor too, when it can't tell its layer any more.
void InputService::Unregister(const InputReceiverBase& receiver) {
    for (const auto& entry : layers) {
        std::erase_if(entry->receivers,
                      [&](const auto& known) { return known.InstanceId() == receiver.InstanceId(); });
    }
}

InputService::LayerEntry* InputService::FindLayer(const Type& type) const {
    const auto found = std::ranges::find(layers, &type, &LayerEntry::type);
    return found == layers.end() ? nullptr : found->get();
}

InputService::LayerEntry& InputService::AddLayer(const Type& type, std::unique_ptr<InputLayer> layer) {
    // Equal priorities keep the order of arrival: with 0, 10 and 20 in the list, a new 10 lands
    // before the 20. If both tens lock, SelectInputLayer takes the later one.
    const auto place = std::ranges::upper_bound(layers, layer->Priority(), {},
                                                [](const auto& entry) { return entry->layer->Priority(); });
    // Entries live on the heap, so activeLayer stays valid when the vector grows.
    return **layers.insert(place, std::make_unique<LayerEntry>(LayerEntry{&type, std::move(layer), {}}));
}

void InputService::ClearReceiverLayers() {
    // A copy, since a receiver that is switched off may leave the very lists walked here.
    std::vector<Ref<InputReceiverBase>> all;
    for (const auto& entry : layers) all.insert(all.end(), entry->receivers.begin(), entry->receivers.end());
    for (const auto& receiver : all) {
        if (receiver) receiver->SetEnabled(false);
    }
}

void InputService::OnAwake() {
    RegisterLayer<UIInputLayer>();
    Assets& assets = Application::Current().Get<Assets>();
    if (assets.Has<InputSettings>("InputSettings"))
        InputSettings::Current() = *assets.Get<InputSettings>("InputSettings");
}

void InputService::OnUpdate() {
    ProcessInput();

    // A snapshot: a receiver that registers during the loop waits for the next frame, and one that
    // is gone by its turn is skipped.
    updatingReceivers.clear();
    for (const auto& entry : layers)
        updatingReceivers.insert(updatingReceivers.end(), entry->receivers.begin(), entry->receivers.end());
    for (const auto& receiver : updatingReceivers) {
        if (receiver) receiver->UpdateCommunicator();
    }
}

void InputService::ProcessInput() {
    GatherTouches();
    // RefreshRaycast keeps the nearer of old and new hits, so last frame's must go first.
    inputRaycastHits.Reset();
    RefreshRaycast(InputRaycast::ScreenCenter);
    RefreshRaycast(InputRaycast::MultiTouchPrimaryCursor);
    RefreshRaycast(InputRaycast::MultiTouchSecondaryCursor);
    // An empty list ends no gesture; the end comes from a frame that still lists the finger, no
    // longer down.
    if (rawTouches.empty()) return;

    // A finger that lifts right after the one that ended the gesture begins no new one: that would never end.
    const bool areDown = std::ranges::all_of(rawTouches | std::views::take(2), &Touch::IsDown);
    if (currentTouchState == TouchState::Inactive) {
        if (areDown) BeginGesture();
    } else if (areDown) {
        ContinueGesture();
    } else {
        // One of the first two fingers lifting is enough; the other may begin a new gesture in a
        // later frame.
        EndGesture();
    }
}

void InputService::GatherTouches() {
    rawTouches.clear();
    if (InputServiceProvider* provider = GetFirstValidProvider()) provider->GatherInput(rawTouches);
    currentTouchType = rawTouches.empty()       ? TouchType::NoTouch
                       : rawTouches.size() == 1 ? TouchType::SingleTouch
                                                : TouchType::MultiTouch;
    // Cursors are in reference coordinates while rawTouches stay in those of the local screen. A
    // missing finger counts as zero.
    for (std::size_t i = 0; i < cursors.size(); ++i) {
        cursors[i] = i < rawTouches.size()
                         ? InputSettings::Current().ConvertLocalScreenToReference(rawTouches[i].position)
                         : Vector2(0);
    }
}

void InputService::BeginGesture() {
    currentTouchState = TouchState::Active;
    BuildInputReport(TouchStatus::Begin);
    // The finger that is left of a pinch may drag, but lifting it is no tap.
    if (rawTouches.front().phase != TouchPhase::Began) inputReport.hold.Cancel();
    // Kept before anyone is fed, so that a layer that takes over later still gets a Begin from the
    // starting point.
    savedInputReport = inputReport;
    SelectInputLayer();
    UpdateReceivers();
}

void InputService::ContinueGesture() {
    BuildInputReport(TouchStatus::Active);
    const bool isUnwanted =
        activeLayer && activeLayer->layer->CanUnlockIfActive() && !activeLayer->HasActiveReceiver();
    const bool isLetGo = activeLayer && activeLayer->layer->LetsGo(inputReport);
    if (isUnwanted || isLetGo) {
        // The old layer hears an End, then the last UpdateReceivers gives the saved Begin to the
        // next layer. No movement is lost: with a start at 0 and the finger at 50 now and 60 in
        // the next frame, the new layer's first delta is 60.
        BuildInputReport(TouchStatus::End);
        UpdateReceivers();
        SelectActiveLayerBelow();
        if (isLetGo) savedInputReport.hold.Cancel();  // a drag, even if the finger comes back
        inputReport = savedInputReport;
    }
    UpdateReceivers();
}

void InputService::EndGesture() {
    currentTouchState = TouchState::Inactive;
    BuildInputReport(TouchStatus::End);
    // The system took the finger away: the player didn't tap.
    if (rawTouches.front().phase == TouchPhase::Cancelled) inputReport.hold.Cancel();
    UpdateReceivers();
    inputReport.Reset(cursors[0]);
    activeLayer = nullptr;
}

void InputService::BuildInputReport(TouchStatus status) {
    inputReport.inputRaycastHits = &inputRaycastHits;
    inputReport.Update(status, currentTouchType, cursors[0], cursors[1]);
    RefreshRaycast(InputRaycast::MainCursor);
}

std::optional<Vector2> InputService::TryRaycastPosition(InputRaycast input) const {
    if (input == InputRaycast::ScreenCenter) return Application::Current().Get<Display>().Size() * 0.5f;
    if (input == InputRaycast::MainCursor)
        return InputSettings::Current().ConvertReferenceScreenToLocal(inputReport.Cursor().current);
    // Guards the index below: a second touch is there only when the type is MultiTouch.
    if (currentTouchType != TouchType::MultiTouch) return std::nullopt;
    return rawTouches[input == InputRaycast::MultiTouchPrimaryCursor ? 0 : 1].position;
}

void InputService::RefreshRaycast(InputRaycast input) {
    // Only the ground in the middle of the screen is ever asked for.
    const LayerMask layers = input == InputRaycast::ScreenCenter ? LayerUtils::MASK_GRID_ALL : NamedLayers;
    if (const auto point = TryRaycastPosition(input)) RefreshRaycast(inputRaycastHits[input], *point, layers);
}

void InputService::RefreshRaycast(RaycastInfo& info, const Vector2& screenPoint, LayerMask layers) {
    const Ref<Camera> camera = Camera::Main();
    // Without a main camera, info stays as it was.
    if (!camera) return;
    info.ray = camera->ScreenRay(screenPoint);
    std::array<RaycastHit, MAX_RAYCAST_ALL> buffer;
    const int count = Application::Current().Get<Space>().RaycastAll(
        info.ray, buffer, std::numeric_limits<float>::infinity(), layers & NamedLayers);
    for (const RaycastHit& hit : WithoutAir(std::span(buffer).first(count), info.ray)) {
        RaycastHit& nearest = info.hits[hit.collider->Object().Layer()];
        if (!nearest || hit.distance < nearest.distance) nearest = hit;
    }
}

void InputService::SelectInputLayer() {
    activeLayer = nullptr;
    // Locks are refreshed for each layer, even after a match, because SelectActiveLayerBelow reads
    // them later. The last match wins, which is the one with the highest priority.
    for (const auto& entry : layers) {
        InputLayer& layer = *entry->layer;
        layer.RefreshLayerLocking(currentTouchType, cursors[0], cursors[1], inputRaycastHits);
        if (layer.IsLocked() && (!layer.NeedActiveReceiverToLock() || entry->HasActiveReceiver()))
            activeLayer = entry.get();
    }
}

void InputService::SelectActiveLayerBelow() {
    // The lowest layer is the fallback when no locked one lies below the active one.
    LayerEntry* below = layers.front().get();
    for (const auto& entry : layers) {
        if (entry.get() == activeLayer) break;
        if (entry->layer->IsLocked()) below = entry.get();
    }
    activeLayer = below;
}

void InputService::UpdateReceivers() {
    if (!activeLayer) return;
    updatingReceivers = activeLayer->receivers;
    for (const auto& receiver : updatingReceivers) {
        if (receiver) Guard("input receiver", [&] { receiver->ProcessInput(inputReport); });
    }
}

}  // namespace Velmora
