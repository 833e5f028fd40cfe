/*
 * Implements the popups that ask or tell something, and two plainer dialogs. A view subscribes to
 * its buttons once, in OnCreated, while SetViewData fills the texts and stores the callbacks. The
 * handlers read those callbacks at the moment of the tap, so new data needs no new subscription.
 * The popups derived from PopupView send their taps through Answer, which plays the sound, closes
 * and then calls back. The other two dialogs handle their buttons themselves.
 */
#include "screens/dialogs/popup_views.h"

#include "core/ids/consts_filter.h"
#include "engine/graphics/shapes/icons.h"
#include "engine/graphics/shapes/palette.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/sprites.h"
#include "services/audio/audio_service.h"
#include "services/localization/localization_service.h"

namespace Velmora {

void PopupView::Describe(Description& popup) {
    using Self = PopupView;
    popup.Add<&Self::popupConfirm, &Self::popupCancel>();
}

// The callback is taken by value: it may fill this same view with new data, which would otherwise
// replace the function while it runs. An empty callback or sound is skipped, so a popup can just
// close.
void PopupView::Answer(std::function<void()> callback, const std::string& sound) {
    if (!IsOpen()) return;
    if (!sound.empty()) AudioService::Post(sound);
    Close();
    if (callback) callback();
}

// --- yes or no ---

void ConfirmationPopupView::Describe(Description& popup) {
    using Self = ConfirmationPopupView;
    PopupView::Describe(popup);
    popup.Add<&Self::titleText, &Self::descriptionText, &Self::acceptButton, &Self::declineButton,
              &Self::icon, &Self::ribbon>();
}

void ConfirmationPopupView::OnCreated() {
    acceptButton->clicked.Add(this, [this] { Answer(viewData.onAcceptCallback, popupConfirm); });
    declineButton->clicked.Add(this, [this] { Answer(viewData.onDeclineCallback, popupCancel); });
}

void ConfirmationPopupView::SetViewData(const ConfirmationPopupViewData& data) {
    viewData = data;
    // Hands the owner a pointer to this view, through which it can call ClosePopup without knowing
    // the view's class.
    if (data.owner) data.owner->popup = this;
    titleText->LocalizeKey(data.titleKey);
    descriptionText->key = data.descriptionKey;
    // Number formatting is left out only if there are arguments and the data doesn't ask for it.
    // An argument of 1500 with applyNumberFormatting false takes the second branch; an empty list
    // always takes the first.
    if (data.descriptionLocArgs.empty() || data.applyNumberFormatting)
        descriptionText->Localize(data.descriptionLocArgs);
    else
        descriptionText->LocalizeWithNoNumberFormatting(data.descriptionLocArgs);
    if (data.isDeletion) WarnOfDeletion();
}

// Gives the accept button and the ribbon the stop colour and names the outcomes on both buttons.
// It changes only looks and labels; the callbacks stay those of the data.
void ConfirmationPopupView::WarnOfDeletion() {
    icon->SetSprite(Application::Current().Get<IconSheet>().Get("Alert"));
    ribbon->SetColor(Palette::Stop);
    acceptButton->Object().Get<Image>()->SetColor(Palette::Stop);
    acceptButton->Object().GetBelow<LocalizedText>()->LocalizeKey("POPUP_DELETE");
    declineButton->Object().GetBelow<LocalizedText>()->LocalizeKey("POPUP_KEEP");
}

// Back means decline. A popup whose decline button is switched off offers one answer, so back
// gives that one instead of doing nothing.
void ConfirmationPopupView::OnAndroidBackButtonPressed(bool) {
    (declineButton->Object().IsActive() ? declineButton : acceptButton)->Click();
}

void MinorConfirmationPopupView::Describe(Description& popup) {
    using Self = MinorConfirmationPopupView;
    PopupView::Describe(popup);
    popup.Add<&Self::icon, &Self::descriptionText, &Self::acceptButton, &Self::cancelButton>();
}

void MinorConfirmationPopupView::OnCreated() {
    acceptButton->clicked.Add(this, [this] { Answer(viewData.onAcceptCallback, popupConfirm); });
    cancelButton->clicked.Add(this, [this] { Answer(viewData.onDeclineCallback, popupCancel); });
}

void MinorConfirmationPopupView::SetViewData(const MinorConfirmationPopupViewData& data) {
    viewData = data;
    // The data names the icon without its folder: "Coin" becomes "Large/Coin".
    icon->SetSprite(FindSprite("Large/" + data.icon));
    descriptionText->LocalizeKeyWithParameters(data.descriptionKey, data.descriptionLocArgs);
}

// --- messages ---

void DisplayMessagePopupView::Describe(Description& popup) {
    using Self = DisplayMessagePopupView;
    PopupView::Describe(popup);
    popup.Add<&Self::titleText, &Self::descriptionText, &Self::closeButton, &Self::backgroundButton>();
}

void DisplayMessagePopupView::OnCreated() {
    // A tap on the background counts as a tap on the close button. Whichever comes first closes
    // the popup, and Answer ignores the other.
    for (const Ref<Button>& button : {closeButton, backgroundButton})
        button->clicked.Add(this, [this] { Answer(onCompleteCallback, popupConfirm); });
}

void DisplayMessagePopupView::SetViewData(const DisplayMessagePopupViewData& data) {
    onCompleteCallback = data.onCompleteCallback;
    titleText->LocalizeKey(data.titleKey);
    descriptionText->LocalizeKeyWithParameters(data.descriptionKey, data.descriptionLocArgs);
}

void NotImplementedDialog::Describe(Description& dialog) {
    using Self = NotImplementedDialog;
    dialog.Add<&Self::featureNameText, &Self::reasonText, &Self::milestoneText, &Self::closeButton,
               &Self::utilitiesKey, &Self::railroadsKey, &Self::jailKey, &Self::parkingKey,
               &Self::landmarksKey>();
}

void NotImplementedDialog::OnCreated() {
    closeButton->clicked.Add(this, &NotImplementedDialog::Close);
}

void NotImplementedDialog::SetViewData(const NotImplementedDialogData& data) {
    milestoneText->SetText(EnumName(data.targetMilestone));
    // The pairs hold references to this dialog's own key fields, so no string is copied.
    const std::pair<UniqueId, const std::string&> names[] = {{ConstsFilter::TrainStations, railroadsKey},
                                                             {ConstsFilter::Services, utilitiesKey},
                                                             {ConstsFilter::Prison, jailKey},
                                                             {ConstsFilter::Parking, parkingKey},
                                                             {ConstsFilter::Landmarks, landmarksKey}};
    for (const auto& [feature, key] : names) {
        // Only an exact match counts, and the first one ends the search. A feature outside this
        // table leaves the name and the reason as they were; the milestone is already set by then.
        if (!feature.Match(data.featureUniqueId).MatchExactly()) continue;
        featureNameText->SetText(LocalizationService::GetDynamicValue(key));
        // The reason's key is derived from the name's: a key "JAIL" gives the name, and "JAIL_WHY"
        // the reason.
        reasonText->SetText(LocalizationService::GetDynamicValue(key + "_WHY"));
        return;
    }
}

void LoginErrorDialog::Describe(Description& dialog) {
    using Self = LoginErrorDialog;
    dialog.Add<&Self::errorTitleText, &Self::errorMessageText, &Self::errorButtonMessageText,
               &Self::errorButton, &Self::buttonRow>();
}

void LoginErrorDialog::OnCreated() {
    // Unlike Answer, this leaves the dialog open and plays no sound, so the callback can run again
    // at the next tap.
    errorButton->clicked.Add(this, [this] {
        if (errorCallback) errorCallback();
    });
}

void LoginErrorDialog::SetViewData(const LoginErrorData& data) {
    errorTitleText->SetText(data.title);
    errorMessageText->SetText(data.message);
    errorButtonMessageText->SetText(data.buttonText);
    // Hides the whole row, for errors where the player has nothing to choose.
    buttonRow->SetActive(data.showButton);
    errorCallback = data.buttonCallback;
}

}  // namespace Velmora
