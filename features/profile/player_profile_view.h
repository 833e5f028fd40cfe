/*
 * Declares the three parts of signing the contract: the form itself, the popup that asks for
 * confirmation and the panel that thanks the player afterwards. The form holds the state they work
 * from: the name field, the slot of the chosen token and the answers it still waits for. A name
 * has to pass a length check, a character check and a filter whose verdict is kept in a flag. The
 * popup is handed its data through SetViewData, the signed panel its name, token and closing
 * callback through Initialize.
 */
#pragma once

#include "core/time/action_cooldown.h"
#include "messages/dialogs.h"
#include "messages/player.h"
#include "screens/ceremonies/ceremony_communication.h"
#include "ui/views/base_view.h"
#include "ui/views/pending_answers.h"

namespace Velmora {

class Button;
class ButtonFormatter;
class InputField;
class Label;
class Template;
class TokenSlot;
class TokenVisualInstance;

// Thanks the player for signing. A tap anywhere goes on.
class PlayerProfileSignedView : public Component {
public:
    static constexpr double ON_CLICK_DELAY = 1;

    void Initialize(const std::string& name, const UniqueId& token, std::function<void()> onClose);

    static void Describe(Description& panel);

private:
    Ref<Label> playerName;
    Ref<TokenVisualInstance> tokenVisual;
    Ref<Button> closeButton;
};

// Where the player signs the contract: with a name and a token. There is no other way out.
class PlayerProfileView : public BaseCommunicatorView {
public:
    void OnCreated() override;
    void OnAndroidBackButtonPressed(bool) override {}

    static void Describe(Description& view);

private:
    void SetupCommunicatorCallback() override;
    void ApplyVisuals(const PlayerTokenTable& catalogue);
    void OnIconSelected(TokenSlot& slot);
    void OnTextChanged(const std::string& text);
    void Refresh();

    bool IsLengthValid() const;
    bool HasValidCharacters() const;

    void ShowErrorMessage();
    void ShowConfirmationPopup();
    void ApplyPlayerNameAndIcon(const std::string& name);

    Ref<InputField> nameField;
    Ref<SceneObject> nameCheckmark, tokenContainer;
    Ref<ButtonFormatter> confirmButton;
    std::shared_ptr<Template> tokenOptionTemplate;
    Ref<PlayerProfileSignedView> signedPanel;
    std::string errorMessage = "Evt_Refuse", contractSigned = "Evt_Fanfare", tapToContinue = "Evt_Tap";

    PendingAnswers answers{*this};
    CeremonyCommunicationComponent ceremony;
    // Kept apart from 0, which as a minimum would let a name of any length through.
    std::optional<int> minimumCharactersCount;  // until it is known every name is too short
    std::vector<Ref<TokenSlot>> tokenSlots;
    Ref<TokenSlot> selectedTokenslot;
    // An answer for "Alice" must not stand once the field reads "Alice!".
    bool hasPassedFilterTest = false;  // of the name as it stands
};

class PlayerProfileConfirmationPopupView : public BaseView,
                                           public IViewDataReceiver<PlayerProfileConfirmationPopupViewData> {
public:
    void OnCreated() override;
    void SetViewData(const PlayerProfileConfirmationPopupViewData& data) override;
    // The system's back button is swallowed, so it can't answer the question in the player's
    // place.
    void OnAndroidBackButtonPressed(bool) override {}

    static void Describe(Description& popup);

private:
    Ref<Label> playerName;
    Ref<Button> acceptButton, declineButton;

    std::function<void()> onAcceptCallback;
};

}  // namespace Velmora
