#pragma once

#include "engine/base/event.h"
#include "engine/device/device.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

class Button;
class CreditsRoll;
class IAudioProxy;
class ToggleButton;

// Legal pages, help, credits and signing in.
class SettingsGeneralTab : public Component {
public:
    void SetPlayerId(std::string id) { playerId = std::move(id); }
    void SetSignInFeatureAvailable(bool isAvailable);
    // Closes the privacy panel or the credits. Returns false when neither is open.
    bool HandleBackButton();

    void OnCreated() override;
    static void Describe(Description& tab);

private:
    void AskToDeleteAccount();
    void SignIn();
    void RefreshSignInButtons();

    Ref<Button> privacyButton, termsOfServiceButton, creditsButton, helpButton, faqButton;
    Ref<Button> openFullPrivacyButton, closePrivacyButton, deleteAccountButton;
    Ref<Button> googleSignInButton, googleConnectedButton;
    Ref<CreditsRoll> creditsRoll;
    Ref<SceneObject> privacyPopup;
    std::string playerId;
    bool isSignInFeatureAvailable = false;
};

struct LanguageButton {
    DeviceLanguage language = DeviceLanguage::English;
    Ref<Button> button;
    static void Describe(Description& entry);
};

// Another language restarts the game, after a question.
class SettingsLanguageTab : public Component {
public:
    Event<> onLanguageChanged;

    void OnCreated() override;
    static void Describe(Description& tab);

private:
    void AskForLanguage(DeviceLanguage language);
    void SetLanguage(DeviceLanguage language);

    std::string languageConfirmationPopupTitleKey, languageConfirmationPopupDescriptionKey;
    std::string languageConfirmationPopupDescriptionFormat;  // makes the key of a language's name
    std::vector<LanguageButton> languageButtons;
    Ref<SceneObject> chosenMark;  // goes to the button of the present language
};

// The switches for music, sounds and notifications.
class SettingsGameplayTab : public Component {
public:
    void SetAudioProxy(Ref<IAudioProxy> proxy);

    void OnCreated() override;
    void OnEnabled() override { Refresh(); }
    static void Describe(Description& tab);

private:
    void Refresh();

    Ref<ToggleButton> musicToggle, soundToggle, citiesNotificationToggle;
    Ref<IAudioProxy> audioProxy;
};

struct FollowLink {
    std::string link;  // without one the button is hidden
    Ref<Button> button;
    static void Describe(Description& entry);
};

// The game's pages elsewhere.
class SettingsFollowTab : public Component {
public:
    bool HasValidLinks() const;

    void OnCreated() override;
    static void Describe(Description& tab);

private:
    std::vector<FollowLink> links;
};

}  // namespace Velmora
