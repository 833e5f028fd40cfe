/*
 * Fills the four tabs of the settings: general links and account, language, sound and
 * notifications, and links to follow. Each tab wires its controls in OnCreated and passes the work
 * on by messages, proxies or services. Sign-in, account deletion and a change of language finish
 * later, in callbacks that may run when the tab is gone, so those either check a Ref to the tab or
 * capture only values. Signing in and changing the language both end in a soft restart.
 */
#include "features/settings/settings_tabs.h"

#include "core/constants/consts.h"
#include "core/loading/gameplay_utils.h"
#include "core/messaging/message_service.h"
#include "core/routine/routine_runner.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "features/settings/credits_roll.h"
#include "messages/audio.h"
#include "messages/dialogs.h"
#include "messages/input_blocking.h"
#include "messages/local_notifications.h"
#include "messages/support_desk.h"
#include "services/backend/login/login_handler.h"
#include "services/localization/localization_service.h"

namespace Velmora {

namespace {

void OpenAddress(const std::string& address) {
    Application::Current().Get<Device>().OpenAddress(address);
}

}  // namespace

// --- general ---

void SettingsGeneralTab::OnCreated() {
    // Shared by the buttons that lead to a web page. The address is itself a localized text, so it
    // can differ by language; an empty one hides the button.
    const auto link = [this](Button& button, const char* key) {
        const std::string address = LocalizationService::GetDynamicValue(key);
        button.Object().SetActive(!address.empty());
        // Captures the address by value, as the local variable is gone by the time of a click.
        button.clicked.Add(this, [address] { OpenAddress(address); });
    };
    link(*termsOfServiceButton, "TOS_LINK");
    link(*openFullPrivacyButton, "PRIVACY_POLICY_LINK");
    privacyButton->clicked.Add(this, [this] { privacyPopup->SetActive(true); });
    closePrivacyButton->clicked.Add(this, [this] { privacyPopup->SetActive(false); });
    creditsButton->clicked.Add(this, [this] { creditsRoll->Show(); });
    helpButton->clicked.Add(this, [] { Bus().Send(OpenSupportDeskHelp{}); });
    faqButton->clicked.Add(this, [] { Bus().Send(OpenSupportDeskFAQ{}); });
    deleteAccountButton->clicked.Add(this, &SettingsGeneralTab::AskToDeleteAccount);
    googleSignInButton->clicked.Add(this, &SettingsGeneralTab::SignIn);
    // This button only shows that an account is connected and is never pressed.
    googleConnectedButton->SetInteractable(false);
    RefreshSignInButtons();
}

void SettingsGeneralTab::SetSignInFeatureAvailable(bool isAvailable) {
    isSignInFeatureAvailable = isAvailable;
    RefreshSignInButtons();
}

// Closes one layer per press, the privacy popup before the credits. False tells the caller that
// nothing was open here and the press is still to be handled.
bool SettingsGeneralTab::HandleBackButton() {
    if (privacyPopup->IsActiveSelf())
        privacyPopup->SetActive(false);
    else if (creditsRoll->IsActiveAndEnabled())
        creditsRoll->Hide();
    else
        return false;
    return true;
}

void SettingsGeneralTab::AskToDeleteAccount() {
    Bus().Send(ConfirmationPopupRequest{
        .titleKey = "ACCOUNTDELETION_CONFIRMATION_TITLE",
        .descriptionKey = "ACCOUNTDELETION_CONFIRMATION_DESCRIPTION_GOOGLE",
        .onAcceptCallback = [id = playerId] { Bus().Send(OpenSupportDeskDeleteRequest{.playerID = id}); },
        .isDeletion = true});
}

void SettingsGeneralTab::SignIn() {
    // Blocks a second attempt while one is running; RefreshSignInButtons unlocks the button again
    // after success and failure alike.
    googleSignInButton->SetInteractable(false);
    // The answer may come after the tab has been destroyed, so the Ref is checked before it is
    // used.
    const auto refresh = [self = Ref(this)] {
        if (self) self->RefreshSignInButtons();
    };
    // The first callback is for success and leads to a restart; the second is for failure and just
    // restores the buttons.
    GoogleLoginHandler::Authenticate(
        [refresh] {
            refresh();
            // The next login links the account, also when the player has left the settings meanwhile.
            RoutineRunner::DelayedInvokation(
                [] { GameplayUtils::SendSoftRestart(Consts::MAP_LOADED_FROM_RESTART, "SettingsGeneralTab"); },
                1.5);
        },
        refresh);
}

// At most one of the two buttons is visible: sign-in while no login is wanted, connected when one
// is, and neither while the feature is unavailable.
void SettingsGeneralTab::RefreshSignInButtons() {
    const bool isConnected = GoogleLoginHandler::IsLoginWanted();
    googleSignInButton->SetInteractable(true);
    googleSignInButton->Object().SetActive(isSignInFeatureAvailable && !isConnected);
    googleConnectedButton->Object().SetActive(isSignInFeatureAvailable && isConnected);
}

void SettingsGeneralTab::Describe(Description& tab) {
    using Self = SettingsGeneralTab;
    tab.Add<&Self::privacyButton, &Self::termsOfServiceButton, &Self::creditsButton, &Self::helpButton,
            &Self::faqButton, &Self::openFullPrivacyButton, &Self::closePrivacyButton,
            &Self::deleteAccountButton, &Self::googleSignInButton, &Self::googleConnectedButton,
            &Self::creditsRoll, &Self::privacyPopup>();
}

// --- language ---

void LanguageButton::Describe(Description& entry) {
    using Self = LanguageButton;
    entry.Add<&Self::language, &Self::button>();
}

void SettingsLanguageTab::OnCreated() {
    for (const LanguageButton& entry : languageButtons) {
        if (entry.language == LocalizationService::Language()) {
            // The current language can't be chosen again, but it should look chosen rather than
            // disabled, hence no grey.
            entry.button->greysOut = false;
            entry.button->SetInteractable(false);
            // The single mark is moved onto the entry of the current language.
            chosenMark->SetParent(&entry.button->Object(), false);
        }
        entry.button->clicked.Add(this, [this, language = entry.language] { AskForLanguage(language); });
    }
}

void SettingsLanguageTab::AskForLanguage(DeviceLanguage language) {
    std::string nameKey = Format(languageConfirmationPopupDescriptionFormat, EnumName(language));
    // The key of the language's name is upper case throughout, whatever the enum name looks like.
    // The cast to unsigned char is needed because toupper is undefined for negative values.
    for (char& letter : nameKey) letter = static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
    Bus().Send(ConfirmationPopupRequest{.titleKey = languageConfirmationPopupTitleKey,
                                        .descriptionKey = languageConfirmationPopupDescriptionKey,
                                        .descriptionLocArgs = {LocalizationService::GetDynamicValue(nameKey)},
                                        .onAcceptCallback = [self = Ref(this), language] {
                                            // The popup can outlive the tab; without the check an
                                            // accept would reach a destroyed object.
                                            if (self) self->SetLanguage(language);
                                        }});
}

// The language changes first, so that whoever is told by onLanguageChanged already sees the new
// one. Input is then paused to cover the short time until the restart.
void SettingsLanguageTab::SetLanguage(DeviceLanguage language) {
    LocalizationService::ChangeLanguage(language, true);
    onLanguageChanged();
    ScheduleUiInputPause::Schedule();
    // Captures nothing, so the restart happens even if the tab is destroyed before the delay is
    // over.
    RoutineRunner::DelayedInvokation([] { GameplayUtils::SendSoftRestart("SystemLanguage", "SettingsView"); },
                                     0.034);
}

void SettingsLanguageTab::Describe(Description& tab) {
    using Self = SettingsLanguageTab;
    tab.Add<&Self::languageConfirmationPopupTitleKey, &Self::languageConfirmationPopupDescriptionKey,
            &Self::languageConfirmationPopupDescriptionFormat, &Self::languageButtons, &Self::chosenMark>();
}

// --- gameplay ---

void SettingsGameplayTab::OnCreated() {
    // The toggles say "on" while the proxy stores "muted", hence the negation here and in Refresh.
    // Before SetAudioProxy has been called the change goes nowhere.
    musicToggle->changed.Add(this, [this](bool isOn) {
        if (audioProxy) audioProxy->SetMusicIsMuted(!isOn);
    });
    soundToggle->changed.Add(this, [this](bool isOn) {
        if (audioProxy) audioProxy->SetSoundIsMuted(!isOn);
    });
    // Notifications go through messages and need no proxy.
    citiesNotificationToggle->changed.Add(this, [](bool isOn) {
        if (isOn)
            Bus().Send(ActivateNotifications{});
        else
            Bus().Send(DeactivateNotifications{});
    });
}

void SettingsGameplayTab::SetAudioProxy(Ref<IAudioProxy> proxy) {
    audioProxy = proxy;
    // The toggles could not show the audio state before, since Refresh skips them without a proxy.
    Refresh();
}

void SettingsGameplayTab::Refresh() {
    // Set before the check for the proxy, as it doesn't depend on it. The silent setter keeps a
    // mere display of the state from being taken for a change by the player.
    citiesNotificationToggle->SetOnSilently(AreNotificationsActivated());
    if (!audioProxy) return;
    musicToggle->SetOnSilently(!audioProxy->GetIsMusicMuted());
    soundToggle->SetOnSilently(!audioProxy->GetIsSoundMuted());
}

void SettingsGameplayTab::Describe(Description& tab) {
    using Self = SettingsGameplayTab;
    tab.Add<&Self::musicToggle, &Self::soundToggle, &Self::citiesNotificationToggle>();
}

// --- follow ---

void FollowLink::Describe(Description& entry) {
    using Self = FollowLink;
    entry.Add<&Self::link, &Self::button>();
}

// One link is enough; an empty list, or one with only empty links, gives false.
bool SettingsFollowTab::HasValidLinks() const {
    return std::ranges::any_of(links, [](const FollowLink& entry) { return !entry.link.empty(); });
}

void SettingsFollowTab::OnCreated() {
    for (const FollowLink& entry : links) {
        // An entry without an address keeps its place in the list but its button is hidden.
        entry.button->Object().SetActive(!entry.link.empty());
        entry.button->clicked.Add(this, [link = entry.link] { OpenAddress(link); });
    }
}

void SettingsFollowTab::Describe(Description& tab) {
    tab.Add<&SettingsFollowTab::links>();
}

}  // namespace Velmora
