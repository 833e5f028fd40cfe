/*
 * Turns the touch positions of a frame into cursors, pinch, twist and hold. InputReport::Update
 * drives the rest: it restarts the cursors when a gesture begins or the number of fingers changes,
 * updates the report for one or two fingers, and then feeds the resulting cursor to the hold. Time
 * comes from the application's clock, and the thresholds for pinch and drag scale with the screen.
 */
#include "services/input/input_report.h"

#include <cmath>

#include "engine/app/application.h"
#include "engine/rendering/display.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

namespace {

constexpr float StillFinger = 0.1f;  // pixels
constexpr float LeastTwist = 0.5f;   // degrees
// Seconds; what a frame takes beyond this doesn't count towards a hold.
constexpr double LongestFrame = 0.1;

Vector2 ScreenSize() {
    return Application::Current().Get<Display>().Size();
}

double Now() {
    return Application::Current().GetClock().Time();
}

// Positive when the turn is counter-clockwise with y pointing up: from (1, 0) to (0, 1) is 90.
// Parallel, opposite or zero vectors give 0.
float SignedAngle(const Vector2& from, const Vector2& to) {
    const float cross = from.x * to.y - from.y * to.x;
    return cross == 0 ? 0 : glm::degrees(std::atan2(cross, glm::dot(from, to)));
}

}  // namespace

InputSettings& InputSettings::Current() {
    return Application::Current().Get<InputSettings>();
}

// The factor for y is corrected by the aspect ratios, so both axes scale by the ratio of the
// widths. For 1920 by 1080 on a screen of 2400 by 1080 that is 0.8 and 0.8, not 0.8 and 1.
Vector2 InputSettings::ReferenceScale() const {
    if (!useReferenceResolution) return {1, 1};
    const Vector2 screen = ScreenSize();
    const float aspects = (referenceResolution.x / referenceResolution.y) / (screen.x / screen.y);
    return referenceResolution / screen * Vector2(1, aspects);
}

// Tested per axis, and one is enough. With 0.025 on 1920 by 1080 that is 48 pixels sideways or 27
// up or down.
bool InputSettings::CheckHoldRelativeDistanceThreshold(const Vector2& start, const Vector2& end) const {
    return glm::any(
        glm::greaterThanEqual(glm::abs(end - start), ScreenSize() * holdRelativeDistanceThreshold));
}

void InputSettings::Describe(Description& settings) {
    using Self = InputSettings;
    settings.Add<&Self::holdShortTapMaxDuration, &Self::holdLongTapMinDuration, &Self::holdSelectionDuration,
                 &Self::holdDisplayDelay, &Self::dragBlockDuration, &Self::holdRelativeDistanceThreshold>();
}

InputRaycastHits::InputRaycastHits() {
    for (RaycastInfo& info : raycastInfosPerInput) info.hits.resize(LayerNames.size());
}

void InputRaycastHits::Reset() {
    // Overwrites the entries instead of clearing the vector, so that it can still be indexed by
    // layer.
    for (RaycastInfo& info : raycastInfosPerInput) std::ranges::fill(info.hits, RaycastHit());
}

void InputMultiTouchReport::Update(const Vector2& a, const Vector2& b) {
    active = true;
    cursorA.Update(a);
    cursorB.Update(b);
    const float travelA = glm::length(cursorA.Delta());
    const float travelB = glm::length(cursorB.Delta());
    tiltingBlocked = travelA <= StillFinger || travelB <= StillFinger;

    // The cursors were updated above, so previous holds the positions of the last frame.
    const Vector2 spanBefore = cursorB.previous - cursorA.previous;
    const Vector2 span = b - a;
    const float spread = (glm::length(span) - glm::length(spanBefore)) / ScreenSize().y;
    // Smaller changes are dropped as jitter. On a screen 1080 high, 10.8 pixels give 0.01, while 2
    // pixels fall below the threshold.
    pinchRatio = std::abs(spread) > PINCH_MIN_THRESHOLD ? spread : 0;

    // Fingers that travel together move their middle as far as themselves; fingers that turn don't.
    const Vector2 middle = (a + b) * 0.5f;
    // Two fingers that both move 10 pixels to the right move the middle by 10, which is not below
    // 9 and so no twist. Moving 10 in opposite directions leaves it at 0.
    const float middleTravel = glm::length(middle - (cursorA.previous + cursorB.previous) * 0.5f);
    const float angle = SignedAngle(spanBefore, span);
    // A middle that rests leaves no doubt, however slow they are.
    if (std::abs(angle) > (middleTravel > StillFinger ? LeastTwist : 0) &&
        middleTravel < 0.9f * std::max(travelA, travelB)) {
        twistAngle = angle;
        // Leaves no delta, so a frame that twists doesn't drag as well.
        cursor.Reset(middle);
    } else {
        twistAngle = 0;
        cursor.Update(middle);
    }
}

void InputMultiTouchReport::Reset(const Vector2& a, const Vector2& b) {
    cursorA.Reset(a);
    cursorB.Reset(b);
    cursor.Reset((a + b) * 0.5f);
    active = false;
    pinchRatio = twistAngle = 0;
}

float InputHoldReport::Progression() const {
    if (!IsHolding()) return 0;
    const double share = (Now() - startTime) / InputSettings::Current().holdLongTapMinDuration;
    return static_cast<float>(std::clamp(share, 0.0, 1.0));
}

double InputHoldReport::CountedFrameTime() {
    return std::min(Application::Current().GetClock().DeltaTime(), LongestFrame);
}

void InputHoldReport::Start(const Vector2& position) {
    Add(holdState, HoldState::Holding);
    startPosition = position;
    startTime = Now();
}

void InputHoldReport::Update(const Vector2& position) {
    const InputSettings& settings = InputSettings::Current();
    // Shifts the start by the part of a slow frame that doesn't count: a frame of 0.3 seconds
    // moves it 0.2 later.
    startTime += Application::Current().GetClock().DeltaTime() - CountedFrameTime();
    // Only Start sets the flag again, so a finger that strays and comes back is still dragging.
    if (settings.CheckHoldRelativeDistanceThreshold(startPosition, position))
        Remove(holdState, HoldState::Holding);
    if (IsHolding() && Now() >= startTime + settings.holdLongTapMinDuration)
        Add(holdState, HoldState::LongTap);
}

void InputHoldReport::End(const Vector2& position) {
    // Together with the shift in Update this takes out the whole last frame, 0.1 and 0.2 of 0.3
    // seconds.
    startTime += CountedFrameTime();  // it may have left right after the last frame
    Update(position);
    if (IsHolding() && Now() <= startTime + InputSettings::Current().holdShortTapMaxDuration)
        Add(holdState, HoldState::ShortTap);
}

void InputReport::Update(TouchStatus newStatus, TouchType type, const Vector2& first, const Vector2& second) {
    status = newStatus;
    previousTouchType = std::exchange(currentTouchType, type);

    // No delta spans a change in the number of fingers.
    if (status == TouchStatus::Begin || currentTouchType != previousTouchType) {
        singleTouch.cursor.Reset(first);
        multiTouch.Reset(first, second);
    }
    // After a restart this sets the same position again, so the delta stays zero.
    if (currentTouchType == TouchType::SingleTouch)
        singleTouch.cursor.Update(first);
    else
        multiTouch.Update(first, second);

    // Comes after the cursors are updated, because Cursor picks the one that fits the current
    // touch type.
    if (status == TouchStatus::Begin) hold.Start(Cursor().current);
    if (status == TouchStatus::Active) hold.Update(Cursor().current);
    if (status == TouchStatus::End) hold.End(Cursor().current);
    // What two fingers or the wheel turn about rests between them, and yet nobody taps there.
    if (currentTouchType == TouchType::MultiTouch) hold.Cancel();
}

void InputReport::Reset(const Vector2& position) {
    status = TouchStatus::None;
    // Also clears the tap flags and the start time of the last gesture.
    hold = {.startPosition = position};
    singleTouch.cursor.Reset(position);
    multiTouch.Reset(position, position);
}

}  // namespace Velmora
