#pragma once

#include "core/debug/debug_menu_page.h"
#include "messages/view_data.h"

namespace Velmora {

// Opens a loading view without a load, and steps through its tips.
class LoadingFlavorTextDebugMenu : public DebugMenuPage {
public:
    LoadingFlavorTextDebugMenu() : DebugMenuPage("Loading Flavor Text") {}
    void Draw(DebugMenuContext& context) override;

private:
    const std::shared_ptr<LoadingViewData> data =
        std::make_shared<LoadingViewData>(LoadingViewData{.randomizeFlavorText = false});
};

}  // namespace Velmora
