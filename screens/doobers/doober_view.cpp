/*
 * Runs the layer of floating pickups by passing orders to its handlers. TransitionIn compares the
 * view data with each entry's filter, so the data must be set first. Matching handlers are
 * initialized and shown, the rest hidden.
 */
#include "screens/doobers/doober_view.h"

#include "core/loading/loading_messages.h"
#include "engine/scene/field_kinds.h"
#include "messages/doobers.h"

namespace Velmora {

void AbstractDooberHandler::Initialize() {
    // The flag is set before subscribing, so repeated transitions don't subscribe twice.
    if (std::exchange(isInitialized, true)) return;
    SetupCommunicatorCallback();
    OnAny<GameLoadingRestartNotice, GameLoadingChangeContextNotice>(
        &AbstractDooberHandler::DestroyAllDoobers);
}

void AbstractDooberHandler::ShowDoobers() {
    Object().SetActive(true);
}

void AbstractDooberHandler::HideDoobers() {
    Object().SetActive(false);
}

void DooberHandlerByFilter::Describe(Description& entry) {
    using Self = DooberHandlerByFilter;
    entry.Add<&Self::filter, &Self::handler>();
}

void DooberView::Describe(Description& view) {
    view.Add<&DooberView::dooberHandlersByFilter>();
}

void DooberView::SetupCommunicatorCallback() {
    // Reaches every entry, whatever the view data's filter says.
    On<ShowAllDoobersDirect>([this] {
        for (const auto& entry : dooberHandlersByFilter) entry.handler->ShowDoobers();
    });
    On<HideAllDoobersDirect>([this] {
        for (const auto& entry : dooberHandlersByFilter) entry.handler->HideDoobers();
    });
}

void DooberView::TransitionIn() {
    for (const auto& [filter, handler] : dooberHandlersByFilter) {
        // All of the entry's bits must be present: with data 6, entries 2 and 6 are shown, while 1
        // and 3 are hidden.
        if ((dooberViewData.filter & filter) == filter) {
            handler->Initialize();
            handler->ShowDoobers();
        } else {
            handler->HideDoobers();
        }
    }
}

}  // namespace Velmora
