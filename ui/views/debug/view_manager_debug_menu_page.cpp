#include "ui/views/debug/view_manager_debug_menu_page.h"

#include "engine/base/format.h"
#include "messages/dialogs.h"

namespace Velmora {

void ViewManagerDebugMenuPage::Draw(ViewManager& manager, DebugMenuContext& context) {
    const auto category = context.AddCategory("registeredViews");
    if (!category) return;
    const std::vector<ViewInfo> views = manager.RegisteredViews();
    const Color colors[] = {{0, 1, 0, 1}, {1, 0.92f, 0.02f, 1}, {0.5f, 0.5f, 0.5f, 1}};
    for (int pass = 0; pass < 3; ++pass) {
        const auto color = context.DoColor(colors[pass]);
        std::string heading;
        for (const ViewInfo& view : views) {
            const ViewId id = view.ViewID();
            if (pass != (manager.IsViewActive(id) ? 0 : manager.HasInstance(id) ? 1 : 2)) continue;
            const std::string layer = "[" + (view.isDialog ? "Dialog" : view.layer) + "]";
            if (std::exchange(heading, layer) != layer) context.AddLabel(layer);
            context.AddLabel(Format(" - {0:X}: {1}'{2}'", id, view.persistent ? "P" : "", view.viewID));
        }
    }
}

void ViewLauncherMenuPage::Draw(ViewManager& manager, DebugMenuContext& context) {
    const auto indent = context.DoIndent(1);
    if (context.AddButton("CityHudViewLauncher")) {
        manager.AddView(View::CityHudView);
        manager.AddView(View::BuildMenuView);
    }
    if (context.AddButton("SettingsDialogLauncher")) manager.AddView(View::SettingsView);
    if (context.AddButton("NotImplementedDialogLauncher")) {
        manager.AddView(View::NotImplementedDialog,
                        NotImplementedDialogData{UniqueId("Test Feature"), Milestone::Hardlaunch});
    }
}

}  // namespace Velmora
