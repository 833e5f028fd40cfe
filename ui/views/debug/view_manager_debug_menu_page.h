#pragma once

#include "core/debug/debug_menu_page.h"
#include "ui/views/view_manager.h"

namespace Velmora {

// All registered views: open ones in green, hidden persistent ones in yellow, the rest in grey.
class ViewManagerDebugMenuPage : public DebugMenuPageOf<ViewManager> {
public:
    ViewManagerDebugMenuPage() : DebugMenuPageOf("View Manager") {}
    void Draw(ViewManager& manager, DebugMenuContext& context) override;
};

// Opens some views directly, past the states and the dialog service.
class ViewLauncherMenuPage : public DebugMenuPageOf<ViewManager> {
public:
    ViewLauncherMenuPage() : DebugMenuPageOf("View Launcher") {}
    void Draw(ViewManager& manager, DebugMenuContext& context) override;
};

}  // namespace Velmora
