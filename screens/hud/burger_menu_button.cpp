/*
 * Folds several buttons into one container and counts on the folded button those that are
 * available. OnCreated fills buttonMap from the buttons list and points each registered handler's
 * onValueChanged at UpdateCount. From then on the menu drives the handlers through the map: it
 * processes their messages, asks them to refresh and cleans them up at the end.
 */
#include "screens/hud/burger_menu_button.h"

#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "messages/input_blocking.h"
#include "messages/tooltips.h"
#include "screens/hud/badges/popup_event_service.h"
#include "screens/states/ux_state_manager.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void IncludedButton::Describe(Description& button) {
    using Self = IncludedButton;
    button.Add<&Self::id, &Self::notificationIconDisplay, &Self::sign>();
}

void BurgerMenuButton::Describe(Description& menu) {
    using Self = BurgerMenuButton;
    menu.Add<&Self::burgerMenuButton, &Self::notificationIcon, &Self::notificationCountText,
             &Self::buttonContainer, &Self::buttons>();
}

void BurgerMenuButton::SetupCommunicatorCallback() {
    On<CloseBurgerMenu>([this] { SetOpen(false); });
}

void BurgerMenuButton::OnCreated() {
    for (const auto& [id, handler, sign] : buttons) {
        // The first entry with an id wins; a duplicate is neither initialized nor counted.
        if (buttonMap.contains(id)) {
            DebugTools::LogError("{0}{1} already registered.", LOG_CHANNEL, EnumName(id));
            continue;
        }
        // Set before Initialize, so a change during registration is already reported. The handler
        // isn't in the map yet, but SetOpen(false) below counts again once all are.
        handler->onValueChanged = [this] { UpdateCount(); };
        handler->Initialize();
        buttonMap[id] = handler;
    }
    SetOpen(false);
    burgerMenuButton->clicked.Add(this, &BurgerMenuButton::Press);
}

void BurgerMenuButton::OnEnabled() {
    UpdateAllNotifications();
}

void BurgerMenuButton::OnUpdate() {
    for (const auto& [id, handler] : buttonMap) handler->ProcessMessages();
    for (const IncludedButton& button : buttons)
        button.sign->SetActive(button.notificationIconDisplay->Object().IsActiveSelf());
}

void BurgerMenuButton::OnDestroyed() {
    for (const auto& [id, handler] : buttonMap) {
        // Handlers that can't be read any more are passed over; the others drop the callback that
        // captures this menu.
        if (handler.IsReadable()) handler->Clean();
    }
    buttonMap.clear();
}

void BurgerMenuButton::UpdateAllNotifications() {
    for (const auto& [id, handler] : buttonMap) {
        // A tile that is switched off itself isn't asked. Its own flag counts, because a folded
        // container makes its tiles inactive in the scene.
        if (handler->Object().IsActiveSelf()) handler->UpdateNotification();
    }
    UpdateCount();
}

void BurgerMenuButton::Press() {
    const bool opens = !buttonContainer->IsActiveSelf();
    SetOpen(opens);
    if (opens) ScheduleUiInputPause::Schedule();  // a second tap mustn't fold it again
    std::vector<SceneObject*> tiles;
    for (const auto& [id, handler] : buttonMap) {
        if (handler->Object().IsActiveSelf()) tiles.push_back(&handler->Object());
    }
    // One active tile is clicked at once; with none or with two the container just opens.
    if (opens && !UxStateManager::IsInLesson() && tiles.size() == 1) tiles.front()->Get<Button>()->Click();
}

void BurgerMenuButton::SetOpen(bool isOpen) {
    buttonContainer->SetActive(isOpen);
    if (isOpen)
        notificationIcon->SetActive(false);
    else
        UpdateCount();
}

// A tile counts if it is both switched on and available: of three available tiles with one
// switched off, the badge says 2. At 0 it is hidden.
void BurgerMenuButton::UpdateCount() {
    int count = 0;
    for (const auto& [id, handler] : buttonMap)
        count += handler->Object().IsActiveSelf() && handler->IsAvailable();
    notificationCountText->Localize({std::to_string(count)});
    notificationIcon->SetActive(count > 0);
}

}  // namespace Velmora
