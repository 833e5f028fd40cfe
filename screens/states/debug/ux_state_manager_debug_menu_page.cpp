/*
 * Draws the current state of the UxStateManager as text: the outer state, the inner state within
 * it, the views each has added, and the transitions that lead out of both. It reads everything
 * anew on each Draw and changes nothing in the manager.
 */
#include "screens/states/debug/ux_state_manager_debug_menu_page.h"

#include "engine/base/enum.h"

namespace Velmora {

namespace {

void DrawState(DebugMenuContext& context, std::string_view title, const std::string& name,
               const std::vector<ViewId>& views) {
    context.AddLabel(title);
    // The indents are held in locals so that they last until the function returns. The views end
    // up two steps deeper than the title.
    const auto stateIndent = context.DoIndent(2);
    context.AddLabel("Current State: " + name);
    const auto viewIndent = context.DoIndent(2);
    for (const ViewId id : views) context.AddLabel(ViewSelector::GetViewName(id));
}

}  // namespace

void UxStateManagerDebugMenuPage::Draw(UxStateManager& manager, DebugMenuContext& context) {
    const UxState* const current = manager.CurrentContext();
    // There is no context until the manager has built its states, and all the lines below need
    // one.
    if (!current) return context.AddLabel("Not built yet");
    if (const auto status = context.AddCategory("UxStateManager status")) {
        DrawState(context, "Current UxState", current->Name(), current->GetViewsAdded());
        context.DoSpace();
        DrawState(context, "Current UiState", EnumName(current->CurrentUiStateId()),
                  current->CurrentUiState().GetViewsAdded());
    }
    if (const auto ways = context.AddCategory("Transitions")) {
        for (const UxTransition& way : UxTransitions()) {
            if (way.from == current->Id()) context.AddLabel(EnumName(way.trigger) + " > " + EnumName(way.to));
        }
        // The inner transitions depend on the outer state, so they are fetched by its id and then
        // narrowed to the current inner state.
        for (const UiTransition& way : UiTransitionsOf(current->Id())) {
            if (way.from == current->CurrentUiStateId())
                context.AddLabel(EnumName(way.trigger) + " > " + EnumName(way.to));
        }
    }
}

}  // namespace Velmora
