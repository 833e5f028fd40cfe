/*
 * Draws a debug page that opens and closes a chosen loading view and controls its tips. Page and
 * view share one data object, so the switches and the tip index act on a view that is already
 * open.
 */
#include "screens/loading/debug/loading_flavor_text_debug_menu.h"

#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

void DrawSwitch(DebugMenuContext& context, std::string_view text, bool& isOn) {
    const auto color = context.DoColor(isOn ? Color{0, 1, 0, 1} : Color{1, 0, 0, 1});
    if (context.AddButton(text)) isOn = !isOn;
}

}  // namespace

void LoadingFlavorTextDebugMenu::Draw(DebugMenuContext& context) {
    const Ref<ViewManager> manager = ViewManager::ExistingInstance();
    if (!manager) return context.AddLabel("ViewManager isn't running");
    constexpr ViewId views[] = {View::LoadingView, View::ACLoadingView, View::ParisLoadingView,
                                View::LondonLoadingView};
    const ViewId view = views[context.AddSelectionGrid("Loading View", {"Main", "AC", "Paris", "London"})];
    DrawSwitch(context, "Autoplay Flavor Text", data->autoplayFlavorText);
    // An open view takes this up only when it next builds its order, which happens once the index
    // leaves the list.
    DrawSwitch(context, "Randomize Flavor Text", data->randomizeFlavorText);
    if (context.AddButton("Open Debug Loading View") && !manager->IsViewActive(view))
        manager->AddView(view, data);
    if (context.AddButton("Close Debug Loading View") && manager->IsViewActive(view))
        manager->RemoveView(view);
    // The index may run past either end here; LoadingFlavorText wraps it on its next update.
    if (context.AddButton("Next Key")) ++data->flavorTextIndex;
    if (context.AddButton("Previous Key")) --data->flavorTextIndex;
}

}  // namespace Velmora
