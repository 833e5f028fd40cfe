/*
 * Runs one screen: Begin shows its view and hides those of others, End undoes both, and the two
 * lists viewsAdded and viewsRemoved remember what there is to undo.
 */
#include "screens/states/ui_state.h"

#include "core/actions/game_action_message.h"
#include "core/messaging/message_service.h"
#include "ui/views/view_manager.h"

namespace Velmora {

void RemoveAddedViews(std::vector<ViewId>& views) {
    ViewManager& manager = ViewManager::Instance();
    while (!views.empty()) {
        const ViewId id = views.back();
        views.pop_back();
        if (manager.IsViewAdded(id)) manager.RemoveView(id);
    }
}

void UiState::OnTrigger(UiStateTrigger trigger, const ViewData& data) {
    // A trigger without data leaves the earlier data in place, so a screen can be reopened with
    // what it showed last.
    if (trigger == screen.dataTrigger && data) viewData = data;
}

void UiState::Begin() {
    viewsAdded.clear();
    if (screen.view != NoView) ShowView(screen.view, viewData);
    for (const ViewId id : screen.hides) RemoveView(id);
    if (!screen.opens.IsEmpty()) GameActionMessage::Broadcast<Tags::Open>(Bus(), {screen.opens});
}

void UiState::End() {
    RemoveViews();
    // The view hidden last comes back first, and without data.
    for (; !viewsRemoved.empty(); viewsRemoved.pop_back())
        ViewManager::Instance().AddView(viewsRemoved.back());
}

void UiState::Restart() {
    End();
    Begin();
}

void UiState::RemoveViews() {
    RemoveAddedViews(viewsAdded);
}

void UiState::ShowView(ViewId id, const ViewData& data) {
    ViewManager& manager = ViewManager::Instance();
    if (!manager.IsViewAdded(id)) manager.AddView(id, data);
    // Listed even if it was open already, so this state removes it at its end; the data given here
    // is then not passed on.
    viewsAdded.push_back(id);
}

void UiState::RemoveView(ViewId id) {
    ViewManager& manager = ViewManager::Instance();
    if (!manager.IsViewAdded(id)) return;
    manager.RemoveView(id);
    viewsRemoved.push_back(id);
}

}  // namespace Velmora
