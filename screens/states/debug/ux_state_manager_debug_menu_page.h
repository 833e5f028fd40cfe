/*
 * Declares the debug page that draws the UxStateManager; the base class takes the title it is
 * listed under.
 */
#pragma once

#include "core/debug/debug_menu_page.h"
#include "screens/states/ux_state_manager.h"

namespace Velmora {

class UxStateManagerDebugMenuPage : public DebugMenuPageOf<UxStateManager> {
public:
    UxStateManagerDebugMenuPage() : DebugMenuPageOf("Screen States") {}
    void Draw(UxStateManager& manager, DebugMenuContext& context) override;
};

}  // namespace Velmora
