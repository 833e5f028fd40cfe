#pragma once

#include "services/input/input_service.h"

namespace Velmora {

struct WindowEvent;

// The device's fingers; in a window the mouse is one of them. Its wheel pinches with two fingers that only
// the input service sees, so they press no button.
class TouchInputServiceProvider : public InputServiceProvider {
public:
    int Priority() const override { return 0; }
    void GatherInput(std::vector<Touch>& touches) override;

    void OnCreated() override;

private:
    void OnWindowEvent(const WindowEvent& event);
    void PinchByWheel(std::vector<Touch>& touches, bool mustEnd);

    Vector2 wheelPlace{0, 0};
    float wheelSpread = 0;  // pixels that the fingers still have to part
    float wheelSpan = 0;    // between them; 0 while they are away
};

// The mouse alone, with the fingers that keys add to it. Never chosen: the provider above includes it.
class MouseInputServiceProvider : public InputServiceProvider {
public:
    int Priority() const override { return 1; }
    void GatherInput(std::vector<Touch>& touches) override;

private:
    bool IsProviderValid() const override { return false; }
};

}  // namespace Velmora
