/*
 * Draws the persistent data folder and the collected toggles, writing each toggle's state through
 * the pointer to its option before the toggle is drawn.
 */
#include "devtools/pages/debug_settings_page.h"

#include "engine/files/folders.h"

namespace Velmora {

void DebugSettingsPage::Draw(DebugMenuContext& context) {
    context.AddLabel(Application::Current().Get<Folders>().persistentData.string());
    if (const auto memory = context.AddCategory("Draw android memory")) context.AddLabel("Prout 0");
    for (auto& [toggle, option] : contents) {
        *option = toggle.toggled;
        toggle.Draw(context, toggle.toggled);
    }
}

}  // namespace Velmora
