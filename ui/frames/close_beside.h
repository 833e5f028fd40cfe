#pragma once

#include "engine/ui/pointer_events.h"

namespace Velmora {

class Button;

// Stands on what lies around a window: a tap there closes it, as a tap on its button would. It does nothing while the
// button is hidden, in a celebration, or while a lesson speaks: nobody loses a prize or a choice by a stray tap.
class CloseBeside : public Component, public ClickHandler {
public:
    // Whether a tap on the surroundings of the window is to close it.
    static bool IsMeant(const PointerEvent& event, SceneObject& surroundings);

    void OnClick(PointerEvent& event) override;
    static void Describe(Description& area);

private:
    Ref<Button> button;
};

}  // namespace Velmora
