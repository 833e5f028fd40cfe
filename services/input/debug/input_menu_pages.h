/*
 * Declares two debug pages for the input service, one for its state and one for its touches. Draw
 * is handed the service, while OnGUI has to find it.
 */
#pragma once

#include "core/debug/debug_menu_page.h"
#include "services/input/input_service.h"

namespace Velmora {

class InputServiceMenuPage : public DebugMenuPageOf<InputService> {
public:
    InputServiceMenuPage() : DebugMenuPageOf("Input Service") {}

    void Draw(InputService& service, DebugMenuContext& context) override;
    void OnGUI(DebugMenuContext& context) override;

private:
    void DrawScreenSetup(const InputService& service, DebugMenuContext& context);
    void DrawLayers(const InputService& service, DebugMenuContext& context);

    // Set by DrawScreenSetup and read by OnGUI.
    bool showsScreenSetup = false;
    // Flipped by the button in DrawLayers; stays set when that category closes.
    bool detectsLayers = false;
};

// Shows the fingers on the screen.
class InputTouchesMenuPage : public DebugMenuPageOf<InputService> {
public:
    InputTouchesMenuPage() : DebugMenuPageOf("Input Touches") {}

    void Draw(InputService& service, DebugMenuContext& context) override;
    void OnGUI(DebugMenuContext& context) override;
};

}  // namespace Velmora
