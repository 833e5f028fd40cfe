/*
 * Holds what the HUD badges share. The service hands game actions on to its valid providers, a
 * highlightable badge switches an optional object on and off, and a notification icon tells its
 * owner through onValueChanged when its availability flips.
 */
#include "screens/hud/badges/popup_event_service.h"

#include "engine/scene/field_kinds.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void PopupEventService::OnMissionObjectiveComplete(const GameActionMessage& action) {
    for (auto& provider : GetAllValidProviders()) provider.OnMissionObjectiveComplete(action);
}

void HighlightablePopupEventServiceProvider::Describe(Description& provider) {
    // Optional, hence the null checks before it is switched.
    provider.AddOptional<&HighlightablePopupEventServiceProvider::highlightGo>();
}

void HighlightablePopupEventServiceProvider::Highlight() {
    if (highlightGo) highlightGo->SetActive(true);
}

void HighlightablePopupEventServiceProvider::RemoveHighlight() {
    if (highlightGo) highlightGo->SetActive(false);
}

void NotificationIconHandler::Describe(Description& handler) {
    using Self = NotificationIconHandler;
    handler.Add<&Self::notificationIcon, &Self::notificationCount>();
}

void NotificationIconHandler::SetAvailable(bool value) {
    // Stores the new value and compares the old one, so a repeated value neither touches the icon
    // nor calls the owner.
    if (std::exchange(isAvailable, value) == value) return;
    notificationIcon->SetActive(value);
    if (onValueChanged) onValueChanged();
}

void NotificationIconHandler::Initialize() {
    // SetAvailable skips unchanged values, so the starting state has to be applied here.
    notificationIcon->SetActive(isAvailable);
    notificationCount->Localize({ONE});
    Register();
}

void NotificationIconHandler::Clean() {
    // Dropped first, so that nothing done while unregistering calls back into the owner.
    onValueChanged = nullptr;
    Unregister();
}

}  // namespace Velmora
