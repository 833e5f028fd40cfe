/*
 * Shows the cities on the globe as bubbles. Each WorldMapLandmark hides its bubble at first,
 * collects the availability that WorldMap broadcasts and the city metrics it asks for itself, and
 * shows the bubble once it has both. Every frame it also flips the bubble to the side of the globe
 * it is on. The WorldMapLandmarkSorter works on all the landmarks below it: when the globe has
 * turned, it derives a remoteness from 0 to 1 for each, which sets the opacity, the scale and the
 * drawing order. All of this waits until a camera is found below the WorldMap.
 */
#include "world/globe/world_map_landmark.h"

#include "core/actions/game_action_message.h"
#include "core/ids/field_kinds.h"
#include "core/messaging/message_service.h"
#include "engine/rendering/camera.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/label.h"
#include "engine/ui/ui_rect.h"
#include "messages/locations.h"
#include "world/globe/city_status.h"
#include "world/globe/world_map.h"

namespace Velmora {

namespace {

// Compared with the change in the sorter's y rotation, not with a length.
constexpr float DISTANCE_THRESHOLD = 0.001f;

// For the first frames the city's camera is still the main one.
Ref<Camera> GlobeCamera(const Component& part) {
    const Ref<WorldMap> map = part.Object().GetAbove<WorldMap>();
    return map ? map->Object().GetBelow<Camera>() : nullptr;
}

}  // namespace

void WorldMapLandmarkBubble::Describe(Description& bubble) {
    using Self = WorldMapLandmarkBubble;
    bubble.Add<&Self::canvasGroup, &Self::dotNotificationGroup, &Self::bubbleImage, &Self::logoTransform,
               &Self::lockIcon, &Self::numberLabel>();
}

// Copies the camera's rotation instead of aiming at its position, so all bubbles stay parallel to
// the screen and to each other.
void WorldMapLandmarkBubble::OnLateUpdate() {
    if (const Ref<Camera> camera = GlobeCamera(*this))
        GetTransform().SetRotation(camera->GetTransform().Rotation());
}

void WorldMapLandmarkBubble::SetLocked(bool isLocked) {
    lockIcon->SetActive(isLocked);
    logoTransform->SetGrey(isLocked);
}

// The logo and the dot lie within the bubble, so their own flip turns them the right way round again.
void WorldMapLandmarkBubble::Flip(float side) {
    for (SceneObject* part : {bubbleImage.TryGet(), &logoTransform->Object(), dotNotificationGroup.TryGet()})
        part->GetTransform().SetLocalScale({side, 1, 1});
}

void WorldMapLandmarkBubble::HideDotNotificationIcon() {
    dotNotificationGroup->SetActive(false);
}

void WorldMapLandmarkBubble::DisplayDotNotificationIcon(int number) {
    dotNotificationGroup->SetActive(true);
    // A count of 3 shows as "3"; 0, the default, shows as "!".
    numberLabel->SetText(number > 0 ? std::to_string(number) : "!");
}

void WorldMapLandmarkBubble::ApplyAlphaFade(float ratio) {
    // Opacity falls more slowly than size: at a ratio of 0.5 it is still 0.75, while
    // ApplyScaleResize has halved the bubble.
    canvasGroup->SetOpacity(1 - ratio * ratio);
}

void WorldMapLandmarkBubble::ApplyScaleResize(float ratio) {
    // The original scale is kept from the first call. Starting from the current one would
    // compound: two calls with 0.5 would leave a quarter instead of a half.
    if (!baseScale) baseScale = GetTransform().LocalScale();
    GetTransform().SetLocalScale(*baseScale * (1 - ratio));
}

void WorldMapLandmark::Describe(Description& landmark) {
    using Self = WorldMapLandmark;
    landmark.Add<&Self::cityUniqueId, &Self::landmarkBubble>();
    landmark.AddOperation<&Self::OnTapLandmark>();
}

// The two messages may come in either order. Each handler stores its part and calls Refresh, which
// does nothing until both are there.
void WorldMapLandmark::SetupCommunicatorCallback() {
    On<DispatchCityAvailabilityStatus>([this](const DispatchCityAvailabilityStatus& status) {
        availability = status.cityAvailabilityStatusDict;
        Refresh();
    });
    On<GetAllCityMetricsResponse>([this](const GetAllCityMetricsResponse& response) {
        allCityMetrics = response.cityMetricsData;
        Refresh();
    });
}

void WorldMapLandmark::OnCreated() {
    locationUniqueId = UniqueId(cityUniqueId).AddTag(Tags::WorldMapCity);
    // Kept in a field because OnDestroyed has to unregister the same pair of id and object.
    location = &landmarkBubble->BubbleImage();
    RegisterUniqueIdLocationMessage::Send(locationUniqueId, location);
    worldMapGlobe = Object().GetAbove<WorldMapGlobe>();
    HideLandmarkBubble();
    landmarkBubble->HideDotNotificationIcon();
    Send(GetAllCityMetricsRequest{});
}

void WorldMapLandmark::OnDestroyed() {
    if (MessageService::ExistingInstance())
        UnregisterUniqueIdLocationMessage::Send(locationUniqueId, location);
}

void WorldMapLandmark::Refresh() {
    if (!availability || !allCityMetrics) return;
    // A city that isn't listed is shown as unlocked, although IsUnvisited treats it as not
    // available, so it gets no dot for being unvisited.
    const bool isAvailable = CityStatus::IsAvailable(*availability, cityUniqueId).value_or(true);
    isAvailable ? landmarkBubble->SetAsUnlocked() : landmarkBubble->SetAsLocked();
    if (allCityMetrics->contains(cityUniqueId)) {
        const CityMetricsData& metrics = allCityMetrics->at(cityUniqueId);
        const int full = CityStatus::CountFullProperties(metrics);
        // With two full properties the dot shows "2". An unvisited city without full ones passes 0
        // and gets the "!".
        if (full > 0 || CityStatus::IsUnvisited(*availability, cityUniqueId, metrics))
            landmarkBubble->DisplayDotNotificationIcon(full);
    }
    ShowLandmarkBubble();
}

void WorldMapLandmark::ShowLandmarkBubble() {
    landmarkBubble->Object().SetActive(true);
}

void WorldMapLandmark::HideLandmarkBubble() {
    landmarkBubble->Object().SetActive(false);
}

void WorldMapLandmark::OnUpdate() {
    const Ref<Camera> camera = GlobeCamera(*this);
    if (!camera || !worldMapGlobe) return;
    const auto screenX = [&](const Component& part) {
        return camera->WorldToScreen(part.GetTransform().Position()).x;
    };
    // Compared on the screen, not in the world, so the side is the one the player sees. A bubble
    // exactly in the middle counts as left.
    screenX(*landmarkBubble) > screenX(*worldMapGlobe) ? landmarkBubble->FlipBubbleRight()
                                                       : landmarkBubble->FlipBubbleLeft();
}

void WorldMapLandmark::OnTapLandmark() {
    Send(TapLandmark{.landmarkId = cityUniqueId});
    GameActionMessage::Broadcast<Tags::Tap>(Communicator(), {locationUniqueId});
}

void WorldMapLandmarkSorter::Describe(Description& sorter) {
    sorter.Add<&WorldMapLandmarkSorter::globeRadius>();
}

void WorldMapLandmarkSorter::OnCreated() {
    // Gathered once, so landmarks added below later aren't sorted or faded.
    landmarks = Object().GetAllBelow<WorldMapLandmark>(Include::Inactive);
}

void WorldMapLandmarkSorter::OnUpdate() {
    const float rotationY = GetTransform().Rotation().y;
    const Ref<Camera> camera = GlobeCamera(*this);
    // The first pass with a camera always runs, as lastRotationY is still empty. It changes only
    // when a pass runs, so turns too small to count add up until they do.
    if (!camera || (lastRotationY && std::abs(rotationY - *lastRotationY) < DISTANCE_THRESHOLD)) return;
    lastRotationY = rotationY;

    const Vector3 eye = camera->GetTransform().Position(), centre = GetTransform().Position();
    // The depths of the globe's front and back. With the camera 10 behind the centre along Forward
    // and a radius of 2, near is 8 and far is 12. A bubble at depth 9 then has a remoteness of
    // 0.25, and anything beyond 12 is held at 1. The radius must not be 0, since far - near is the
    // divisor.
    const float near = glm::distance(eye, centre - Forward * globeRadius);
    const float far = glm::distance(eye, centre + Forward * globeRadius);
    const auto remoteness = [&](const Ref<WorldMapLandmark>& landmark) {
        const Vector3 offset = landmark->GetLandmarkBubble().GetTransform().Position() - eye;
        return std::min(std::abs(glm::dot(offset, camera->GetTransform().GetForward()) - near) / (far - near),
                        1.0f);
    };
    // The most remote come first and get the lowest sibling index, which leaves the closest on
    // top. Being stable, the sort keeps bubbles of equal remoteness, such as those held at 1, from
    // swapping places.
    std::ranges::stable_sort(landmarks, std::greater(), remoteness);
    for (int index = 0; const Ref<WorldMapLandmark>& landmark : landmarks) {
        landmark->GetLandmarkBubble().ApplyAlphaFade(remoteness(landmark));
        landmark->GetLandmarkBubble().ApplyScaleResize(remoteness(landmark));
        if (landmark->Object().SiblingIndex() != index) landmark->Object().SetSiblingIndex(index);
        ++index;
    }
}

}  // namespace Velmora
