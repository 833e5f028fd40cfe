#pragma once

#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "engine/ui/pointer_events.h"

namespace Velmora {

// Follows the first finger that presses its object. Places are in the object's own units, from its pivot.
class BoardFinger : public Component, public PressHandler {
public:
    Event<Vector2> onPressed, onMoved, onLifted;

    void OnPress(PointerEvent& event) override;
    void OnRelease(PointerEvent& event) override;
    void OnUpdate() override;
    void OnDisabled() override { held.reset(); }

private:
    Vector2 Place() const;

    std::shared_ptr<PointerEvent> held;
    Vector2 lastPlace{0, 0};
};

}  // namespace Velmora
