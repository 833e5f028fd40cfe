/*
 * Tells the player why a login failed, and offers a button if the failure brings an action with
 * it. A failure message fills in the texts and opens the panel, and a successful login closes it.
 */
#include "screens/loading/login_refusal.h"

#include "engine/scene/field_kinds.h"
#include "services/localization/localization_service.h"

namespace Velmora {

void LoginRefusal::Describe(Description& refusal) {
    refusal.Add("panel", &LoginRefusal::panel);
    refusal.Add("title", &LoginRefusal::title);
    refusal.Add("text", &LoginRefusal::text);
    refusal.Add("button", &LoginRefusal::button);
    refusal.Add("buttonText", &LoginRefusal::buttonText);
}

void LoginRefusal::OnCreated() {
    // The callback is looked up at the press, so this one handler serves whichever failure was
    // shown last.
    button->clicked.Add(this, [this] {
        if (callback) callback();
    });
}

void LoginRefusal::SetupCommunicatorCallback() {
    On(&LoginRefusal::Show);
    On<PlayerLoggedIn>([this] { panel->SetActive(false); });
}

void LoginRefusal::Show(const LoginFailed& failed) {
    const auto say = [](const Ref<Label>& label, const char* key,
                        const std::vector<std::string>& items = {}) {
        label->SetText(LocalizationService::GetDynamicValue(key, items));
    };
    switch (failed.reason) {
        case FailureReason::LoginFailed:
            say(title, "ERROR_LOGINFAILED_TITLE");
            say(text, "ERROR_LOGINFAILED_TEXT");
            break;
        case FailureReason::ServerUnavailable:
            say(title, "MAINTENANCE_TITLE");
            // The estimated retry time is handed over as an item for the localized text to insert.
            say(text, "MAINTENANCE_DESC", {failed.estimatedRetryTime.ToString("M/d/yyyy h:mm tt")});
            break;
        case FailureReason::LocalVersionBelowServerVersion:
            say(title, "POPUP_MINVERSION_TITLE");
            say(text, "POPUP_MINVERSION_MESSAGE");
            break;
    }
    say(buttonText, "POPUP_MINVERSION_GETLATEST");
    // It is replaced even by an empty callback, so an earlier failure's action can't linger.
    // Without one the button is hidden, and the panel stays until a login succeeds.
    callback = failed.dialogCallback;
    button->Object().SetActive(callback != nullptr);
    panel->SetActive(true);
}

}  // namespace Velmora
