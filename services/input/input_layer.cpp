/*
 * Decides which input layers claim a gesture. RefreshLayerLocking stores the answer of the virtual
 * Claims, which looks at raycast hits for colliders and at the topmost interface object for the
 * UI. LetsGo later gives up a gesture that turned into a drag.
 */
#include "services/input/input_layer.h"

#include <algorithm>

#include "engine/app/application.h"
#include "engine/ui/pointer_events.h"

namespace Velmora {

void InputLayer::RefreshLayerLocking(TouchType type, const Vector2& first, const Vector2& second,
                                     const InputRaycastHits& hits) {
    // Cleared first, so an inactive layer, no touch, or two fingers on a layer without multi input
    // all end unlocked.
    isLocked = false;
    if (!IsActive()) return;
    if (type == TouchType::SingleTouch) {
        isLocked = Claims(first, hits[InputRaycast::MainCursor]);
    } else if (type == TouchType::MultiTouch && SupportsMultiInput()) {
        isLocked = Claims(first, hits[InputRaycast::MultiTouchPrimaryCursor]) ||
                   Claims(second, hits[InputRaycast::MultiTouchSecondaryCursor]);
    }
}

// The position isn't needed, since the rays were already cast through it. The hits are indexed by
// scene layer.
bool ColliderInputLayer::Claims(const Vector2&, const RaycastInfo& hits) const {
    return std::ranges::any_of(layers, [&](int layer) { return static_cast<bool>(hits[layer]); });
}

// True once the hold is broken, if at least one finger pressed something floating and none pressed
// other interface. A finger that pressed nothing doesn't count either way.
bool UIInputLayer::LetsGo(const InputReport& report) const {
    if (report.hold.IsHolding()) return false;
    const PointerEvents& pointers = Application::Current().Get<PointerEvents>();
    std::vector<PointerEvent*> fingers;
    for (const Touch& touch : Application::Current().Get<Input>().Touches()) {
        if (PointerEvent* const finger = pointers.Find(touch.finger)) fingers.push_back(finger);
    }
    const auto floats = [](const PointerEvent* finger) {
        return finger->pressedOn && finger->pressedOn->GetAbove<FloatsOverCity>();
    };
    // One of two may have met only the city.
    const auto isElsewhere = [&](const PointerEvent* finger) { return finger->pressedOn && !floats(finger); };
    if (std::ranges::none_of(fingers, floats) || std::ranges::any_of(fingers, isElsewhere)) return false;
    // The gesture is now a drag for another layer, so these fingers give up what they would have
    // clicked.
    for (PointerEvent* const finger : fingers) finger->clickTarget = nullptr;
    return true;
}

bool UIInputLayer::Claims(const Vector2& position, const RaycastInfo&) const {
    const Vector2 point = InputSettings::Current().ConvertReferenceScreenToLocal(position);
    const UiHit hit = Application::Current().Get<PointerEvents>().TopHitAt(point);
    // Without a finger it is the wheel, which can't mean what floats over the city.
    const bool isTouched = !Application::Current().Get<Input>().Touches().empty();
    return hit.object && (isTouched || !hit.object->GetAbove<FloatsOverCity>());
}

}  // namespace Velmora
