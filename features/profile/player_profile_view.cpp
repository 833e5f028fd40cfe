/*
 * Lets the player choose a name and a token and confirm both. Each change of the text is checked
 * for length and characters and then sent to a filter; the answer sets hasPassedFilterTest, and
 * Refresh activates the confirm button once that and a token are present. Confirming opens a
 * popup, and accepting there leads to ApplyPlayerNameAndIcon, which broadcasts the choice and
 * shows the thanks. The length limits and the tokens arrive as answers to requests, so the view
 * has to cope with input before they are there.
 */
#include "features/profile/player_profile_view.h"

#include "core/actions/game_action_message.h"
#include "core/text/regex_helper.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/base/text.h"
#include "engine/ui/input_field.h"
#include "features/profile/token_slot.h"
#include "messages/navigation.h"
#include "screens/cards/button_formatter.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "services/audio/audio_service.h"
#include "services/localization/localization_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/player/player_modules.h"
#include "ui/visuals/ui_visual_instance.h"

namespace Velmora {

void PlayerProfileView::Describe(Description& view) {
    using Self = PlayerProfileView;
    view.Add<&Self::nameField, &Self::nameCheckmark, &Self::tokenContainer, &Self::confirmButton,
             &Self::tokenOptionTemplate, &Self::signedPanel, &Self::errorMessage, &Self::contractSigned,
             &Self::tapToContinue>();
}

void PlayerProfileView::SetupCommunicatorCallback() {
    On<PurityTestResponse>([this](const PurityTestResponse& response) {
        // An answer counts only for the text now in the field. If "Ann" was sent and the field
        // meanwhile says "Anna", the answer for "Ann" is dropped.
        if (response.RequestAs<PurityTestRequest>().textToTest != nameField->Text()) return;
        hasPassedFilterTest = response.isProfanityFree;
        Refresh();
    });
}

void PlayerProfileView::OnCreated() {
    nameField->label->SetReadsTags(false);
    nameField->changed.Add(this, [this](const std::string& text) { OnTextChanged(text); });
    // The first handler is for a complete choice; the second tells the player what is still
    // missing.
    confirmButton->AttachListener([this] { ShowConfirmationPopup(); }, [this] { ShowErrorMessage(); });
    Refresh();
    // When a ceremony asks for another name, touches are blocked until it has been fetched.
    ceremony.Initialize<PlayerProfileCeremony>(Object(),
                                               [this](const auto&) { ceremony.UnregisterCallback(); });

    answers.Ask(RequestEntities({UniqueId("PlayerProfile_Settings")}),
                [this](const GameEntityByIdResponse& response) {
                    const auto& settings =
                        response.content.at(0)->Require<PlayerSettingsModule>().GetPlayerSettingsData();
                    minimumCharactersCount = settings.minimumCharactersCount;
                    nameField->SetCharacterLimit(settings.maximumCharactersCount);
                    // Text entered before the settings came was never sent to the filter, since
                    // IsLengthValid refuses everything without a minimum. It is therefore checked
                    // again here.
                    OnTextChanged(nameField->Text());
                });
    answers.Ask(PlayerTokenDataRequest{},
                [this](const auto& response) { ApplyVisuals(*response.playerTokenData); });
}

void PlayerProfileView::ApplyVisuals(const PlayerTokenTable& catalogue) {
    for (const auto& [category, pieces] : catalogue) {
        for (const auto& [piece, variants] : pieces) {
            // Each piece gets at most one slot, for the variant on offer. Pieces without one, or
            // whose unlock conditions aren't met, are left out.
            const GameEntityPtr token = OfferedVariant(variants);
            if (!token || !token->Require<UnlockabilityModule>().Satisfied()) continue;
            const Ref<TokenSlot> slot = tokenOptionTemplate->Instantiate(&*tokenContainer).Get<TokenSlot>();
            slot->Initialize([this](TokenSlot& chosen) { OnIconSelected(chosen); });
            slot->SetData(token);
            tokenSlots.push_back(slot);
        }
    }
}

void PlayerProfileView::OnIconSelected(TokenSlot& chosen) {
    selectedTokenslot = &chosen;
    // All slots are visited, so the one chosen before loses its mark.
    for (const Ref<TokenSlot>& slot : tokenSlots) slot->SetSelected(slot == selectedTokenslot);
    Refresh();
}

void PlayerProfileView::OnTextChanged(const std::string& text) {
    // The earlier verdict belonged to the old text. Without this reset, an approved name could be
    // altered and still be confirmed until the next answer. If the checks below fail, no request
    // is sent and the name stays unapproved.
    hasPassedFilterTest = false;
    if (IsLengthValid() && HasValidCharacters()) Send(PurityTestRequest{.textToTest = text});
    Refresh();
}

// False until the settings have arrived. With a minimum of 3, "Al" is then too short and "Ali" is
// long enough.
bool PlayerProfileView::IsLengthValid() const {
    return minimumCharactersCount && CharacterCount(nameField->Text()) >= *minimumCharactersCount;
}

bool PlayerProfileView::HasValidCharacters() const {
    return RegexHelper::PlayerNameValidationRegex().IsMatch(nameField->Text());
}

void PlayerProfileView::Refresh() {
    nameCheckmark->SetActive(hasPassedFilterTest);
    const bool isComplete = hasPassedFilterTest && selectedTokenslot;
    isComplete ? confirmButton->Activate() : confirmButton->Deactivate();
}

void PlayerProfileView::ShowErrorMessage() {
    AudioService::Post(errorMessage);
    // One press gives one message, for the first thing that fails: the token, then the length,
    // then the characters.
    if (!selectedTokenslot) return DirectNotification::SendDefault("CHOOSEIDENTITY_ERROR_MISSINGINFO");
    // While the minimum is still unknown, the message gives 1 as the number.
    if (!IsLengthValid())
        return Send(DirectNotification{
            .requestMessage = LocalizationService::GetDynamicValue(
                "CHOOSEIDENTITY_ERROR_NAMETOOSHORT", {std::to_string(minimumCharactersCount.value_or(1))})});
    // With valid characters, what remains is a name that the filter refused or has not answered
    // for yet.
    DirectNotification::SendDefault(HasValidCharacters() ? "CHOOSEIDENTITY_ERROR_NAMEUNAVAILABLE"
                                                         : "CHOOSEIDENTITY_ERROR_NAMECHARACTERS");
}

// What is accepted is the name that the popup shows.
void PlayerProfileView::ShowConfirmationPopup() {
    const std::string name = nameField->Text();
    // The popup may outlive this view, so the callback holds a Ref and tests it before use. The
    // name is captured as a copy, so later changes to the field don't affect it.
    Send(PlayerProfileConfirmationPopupRequest{.playerName = name,
                                               .onAcceptCallback = [self = Ref(this), name] {
                                                   if (self) self->ApplyPlayerNameAndIcon(name);
                                               }});
}

void PlayerProfileView::ApplyPlayerNameAndIcon(const std::string& name) {
    // The slot is used without a test: the confirm button is active only once one is selected, and
    // selecting another replaces it but never clears it.
    const UniqueId token = selectedTokenslot->TokenId();
    Broadcast(PlayerSettingsConfirmed{.name = name, .token = token.RawValue(), .isTutorialSelection = true});
    AudioService::Post(contractSigned);
    signedPanel->Object().SetActive(true);
    // The view stays open behind the thanks; the close message is broadcast from this callback,
    // when the player dismisses the panel.
    signedPanel->Initialize(name, token, [this] {
        AudioService::Post(tapToContinue);
        Broadcast(ClosePlayerProfileView{});
        // For its tutorial.
        GameActionMessage::Broadcast<Tags::Complete, Tags::PlayerProfile>(Communicator());
    });
}

// --- the thanks ---

void PlayerProfileSignedView::Describe(Description& panel) {
    using Self = PlayerProfileSignedView;
    panel.Add<&Self::playerName, &Self::tokenVisual, &Self::closeButton>();
}

void PlayerProfileSignedView::Initialize(const std::string& name, const UniqueId& token,
                                         std::function<void()> onClose) {
    playerName->SetText(name);
    tokenVisual->SetUniqueId(token);
    // Shared, because a std::function must be copyable and all its copies should use the same
    // cooldown. Quick repeated taps thus don't each run onClose.
    const auto cooldown = std::make_shared<ActionCooldown>(std::move(onClose), ON_CLICK_DELAY);
    // Removes the handler of an earlier Initialize, which would otherwise run its old onClose as
    // well.
    closeButton->clicked.RemoveAll(this);
    closeButton->clicked.Add(this, [cooldown] { cooldown->ExecuteIfAllowed(); });
}

// --- the question before ---

void PlayerProfileConfirmationPopupView::Describe(Description& popup) {
    using Self = PlayerProfileConfirmationPopupView;
    popup.Add<&Self::playerName, &Self::acceptButton, &Self::declineButton>();
}

void PlayerProfileConfirmationPopupView::OnCreated() {
    declineButton->clicked.Add(this, &BaseView::Close);
    acceptButton->clicked.Add(this, [this] {
        // A second click after closing is ignored, so one opening accepts at most once.
        if (!IsOpen()) return;
        // Closed before the callback runs, so that whatever it shows doesn't meet a popup that is
        // still open.
        Close();
        if (onAcceptCallback) onAcceptCallback();
    });
}

// Replaces the name and the callback of an earlier use. The callback may be empty; accepting then
// just closes the popup.
void PlayerProfileConfirmationPopupView::SetViewData(const PlayerProfileConfirmationPopupViewData& data) {
    playerName->SetText(data.playerName);
    onAcceptCallback = data.onAcceptCallback;
}

}  // namespace Velmora
