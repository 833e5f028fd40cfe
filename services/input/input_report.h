#pragma once

#include <array>

#include "core/space/raycast_helper.h"
#include "engine/base/flags.h"
#include "engine/maths/vector.h"

namespace Velmora {

enum class TouchType { NoTouch, SingleTouch, MultiTouch };
enum class TouchStatus { None, Begin, Active, End };
enum class InputRaycast { ScreenCenter, MainCursor, MultiTouchPrimaryCursor, MultiTouchSecondaryCursor };

enum class HoldState { None = 0, Holding = 1, ShortTap = 2, LongTap = 4 };
template <>
inline constexpr bool isFlags<HoldState> = true;

// The application's own: InputSettings::Current(). The game's are the asset "InputSettings".
struct InputSettings {
    static InputSettings& Current();

    // Reports are in pixels of the screen, or of this size if it is used.
    Vector2 referenceResolution{1920, 1080};
    bool useReferenceResolution = false;
    float holdDistanceThreshold = 10;
    double holdShortTapMaxDuration = 0.25;
    double holdLongTapMinDuration = 0.8;
    float holdSelectionDuration = 0.5f;            // on a building: then it is picked up
    float holdDisplayDelay = 0.25f;                // until a ring shows how near that is
    double dragBlockDuration = 0.1;                // the camera ignores one finger this long after two
    float holdRelativeDistanceThreshold = 0.025f;  // of the screen: a finger that gets this far is dragging

    Vector2 ConvertLocalScreenToReference(const Vector2& point) const { return point * ReferenceScale(); }
    Vector2 ConvertReferenceScreenToLocal(const Vector2& point) const { return point / ReferenceScale(); }
    bool CheckHoldRelativeDistanceThreshold(const Vector2& start, const Vector2& end) const;

    static void Describe(Description& settings);

private:
    Vector2 ReferenceScale() const;
};

// For each of the four rays of a frame, the nearest hit on every layer.
class InputRaycastHits {
public:
    InputRaycastHits();

    RaycastInfo& operator[](InputRaycast input) { return raycastInfosPerInput[static_cast<int>(input)]; }
    const RaycastInfo& operator[](InputRaycast input) const {
        return raycastInfosPerInput[static_cast<int>(input)];
    }
    void Reset();

private:
    std::array<RaycastInfo, 4> raycastInfosPerInput;
};

struct InputCursorReport {
    Vector2 previous{0, 0};
    Vector2 current{0, 0};

    Vector2 Delta() const { return current - previous; }
    void Update(const Vector2& position) { previous = std::exchange(current, position); }
    void Reset(const Vector2& position) { previous = current = position; }
};

struct InputSingleTouchReport {
    InputCursorReport cursor;
};

struct InputMultiTouchReport {
    static constexpr float PINCH_MIN_THRESHOLD = 0.002f;

    bool active = false;
    bool tiltingBlocked = false;  // one of the fingers is still
    float pinchRatio = 0;         // how far they spread in this frame, in heights of the screen
    float twistAngle = 0;         // degrees, counter-clockwise
    InputCursorReport cursorA, cursorB;
    InputCursorReport cursor;  // between the two

    void Update(const Vector2& a, const Vector2& b);
    void Reset(const Vector2& a, const Vector2& b);
};

// Whether the finger rests where it came down. A tap that is neither short nor long has no flag.
//
// The game can't see when within a frame a finger came or went. So that a slow frame makes no long press of a
// click, only a part of its time counts.
struct InputHoldReport {
    HoldState holdState = HoldState::None;
    Vector2 startPosition{0, 0};
    double startTime = 0;  // later by what doesn't count

    static double CountedFrameTime();

    bool IsHolding() const { return HasEither(holdState, HoldState::Holding); }
    bool HasShortTapped() const { return HasEither(holdState, HoldState::ShortTap); }
    bool HasLongTapped() const { return HasEither(holdState, HoldState::LongTap); }
    float Progression() const;  // towards a long tap, 0 to 1

    void Start(const Vector2& position);
    void Update(const Vector2& position);
    void End(const Vector2& position);
    void Cancel() { holdState = HoldState::None; }
};

// One frame of a gesture.
struct InputReport {
    TouchStatus status = TouchStatus::None;
    TouchType previousTouchType = TouchType::NoTouch;
    TouchType currentTouchType = TouchType::NoTouch;
    const InputRaycastHits* inputRaycastHits = nullptr;
    InputHoldReport hold;
    InputSingleTouchReport singleTouch;
    InputMultiTouchReport multiTouch;

    const InputCursorReport& Cursor() const {
        return currentTouchType == TouchType::SingleTouch ? singleTouch.cursor : multiTouch.cursor;
    }
    // What lies under the cursor.
    const RaycastInfo& Hits() const { return (*inputRaycastHits)[InputRaycast::MainCursor]; }

    void Update(TouchStatus newStatus, TouchType type, const Vector2& first, const Vector2& second);
    void Reset(const Vector2& position);
};

}  // namespace Velmora
