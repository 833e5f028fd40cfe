/*
 * Adds touch handling, sounds and a visibility trigger around scroll views. The scroll view
 * replaces the pointer's position before the base class sees it, and tells its listeners after the
 * base has handled the drag. The tick sound hangs on the view's moved event, while the viewport
 * check polls every update.
 */
#include "ui/layout/scrolling.h"

#include "engine/device/device.h"
#include "engine/ui/field_kinds.h"
#include "services/audio/audio_service.h"

namespace Velmora {

namespace {

const std::vector<Touch>& Touches() {
    return Application::Current().Get<Input>().Touches();
}

}  // namespace

void TrabentScrollRect::OnUpdate() {
    // The count is taken when a gesture starts and held until all fingers are up. A finger that
    // joins later does not count, so the middle does not jump towards it.
    if (Touches().empty() || startingTouchCount == 0) startingTouchCount = static_cast<int>(Touches().size());
}

Vector2 TrabentScrollRect::GetTouchPosition() const {
    // Fingers may have been lifted since the start, so the count must not exceed the touches there
    // are now.
    const int count = std::min(startingTouchCount, static_cast<int>(Touches().size()));
    Vector2 middle{0, 0};
    for (int i = 0; i < count; ++i) middle += Touches()[i].position / static_cast<float>(count);
    return middle;
}

void TrabentScrollRect::FollowFingers(PointerEvent& event) const {
    // Without touches the middle would be the origin and the content would leap, so the event then
    // keeps its own position.
    if (Application::Current().Get<Device>().isHandheld && startingTouchCount > 0 && !Touches().empty())
        event.position = GetTouchPosition();
}

void TrabentScrollRect::OnBeginDrag(PointerEvent& event) {
    FollowFingers(event);
    ScrollView::OnBeginDrag(event);
    dragStarted();
}

void TrabentScrollRect::OnDrag(PointerEvent& event) {
    FollowFingers(event);
    ScrollView::OnDrag(event);
    dragged();
}

void TrabentScrollRect::OnEndDrag(PointerEvent& event) {
    FollowFingers(event);
    ScrollView::OnEndDrag(event);
    dragEnded();
}

void ScrollRectAudio::OnBeginDrag(PointerEvent&) {
    AudioService::Post(onCardDrag);
}

void ScrollRectAudio::Describe(Description& audio) {
    audio.Add<&ScrollRectAudio::onCardDrag>();
}

void ScrollListAudioEmitter::OnCreated() {
    scrollRect = Object().Get<ScrollView>();
    scrollRect->moved.Add(this, &ScrollListAudioEmitter::OnMoved);
}

void ScrollListAudioEmitter::OnMoved() {
    const Vector2 position = scrollRect->NormalizedPosition();
    // Measured from the last tick, not the last frame, so small steps add up: after a tick at
    // 0.20, the next needs a position beyond 0.25 by default.
    if (glm::distance(position, lastPosition) <= distanceThreshold) return;
    // Too slow a movement leaves lastPosition alone, and its distance still counts once the view
    // speeds up.
    if (glm::length(scrollRect->Velocity()) <= velocityThreshold) return;
    AudioService::Post(scrollAudio);
    lastPosition = position;
}

void ScrollListAudioEmitter::Describe(Description& emitter) {
    using Self = ScrollListAudioEmitter;
    emitter.Add<&Self::scrollAudio, &Self::distanceThreshold, &Self::velocityThreshold>();
}

void UIInViewportChecker::Initialize(const Ref<UiRect>& rect, const UiRect& viewport,
                                     std::function<void()> action) {
    rectTransform = rect;
    objectIsInViewport = std::move(action);
    const auto corners = viewport.WorldCorners();
    // The sides are read once, so a viewport that moves later needs a new Initialize(). Rounding
    // outwards, say 10.4 to 10 and 309.6 to 310, lets a rectangle flush with the edge pass.
    leftScrollThreshold = std::floor(corners[BOTTOM_LEFT_CORNER_INDEX].x);
    rightScrollThreshold = std::ceil(corners[BOTTOM_RIGHT_CORNER_INDEX].x);
}

bool UIInViewportChecker::IsRectTransformInViewport() const {
    if (!rectTransform) return false;
    const auto corners = rectTransform->WorldCorners();
    const float left = corners[BOTTOM_LEFT_CORNER_INDEX].x, right = corners[BOTTOM_RIGHT_CORNER_INDEX].x;
    // The second case is for rectangles wider than the viewport. Between sides 0 and 300, both 50
    // to 120 and -20 to 400 pass, but -20 to 100 does not.
    return (left >= leftScrollThreshold && right <= rightScrollThreshold) ||
           (left <= leftScrollThreshold && right >= rightScrollThreshold);
}

void UIInViewportChecker::OnUpdate() {
    // The member is emptied before the action runs, so it runs once, and the action may call
    // Initialize() to wait for something else.
    if (objectIsInViewport && IsRectTransformInViewport()) std::exchange(objectIsInViewport, nullptr)();
}

}  // namespace Velmora
