#include "screens/dialogs/popup_views.h"

#include "core/ids/consts_filter.h"
#include "engine/scene/field_kinds.h"
#include "services/audio/audio_service.h"
#include "services/localization/localization_service.h"

namespace Velmora {

void PopupView::Describe(Description& popup) {
    popup.Add("popupConfirm", &PopupView::popupConfirm);
    popup.Add("popupCancel", &PopupView::popupCancel);
}

void PopupView::Answer(std::function<void()> callback, const std::string& sound) {
    if (!IsOpen()) return;
    if (!sound.empty()) AudioService::Post(sound);
    Close();
    if (callback) callback();
}

// --- yes or no ---

void ConfirmationPopupView::Describe(Description& popup) {
    PopupView::Describe(popup);
    popup.Add("titleText", &ConfirmationPopupView::titleText);
    popup.Add("descriptionText", &ConfirmationPopupView::descriptionText);
    popup.Add("acceptButton", &ConfirmationPopupView::acceptButton);
    popup.Add("declineButton", &ConfirmationPopupView::declineButton);
}

void ConfirmationPopupView::OnCreated() {
    acceptButton->clicked.Add(this, [this] { Answer(viewData.onAcceptCallback, popupConfirm); });
    declineButton->clicked.Add(this, [this] { Answer(viewData.onDeclineCallback, popupCancel); });
}

void ConfirmationPopupView::SetViewData(const ConfirmationPopupViewData& data) {
    viewData = data;
    if (data.owner) data.owner->popup = this;
    titleText->LocalizeKey(data.titleKey);
    descriptionText->key = data.descriptionKey;
    if (data.descriptionLocArgs.empty() || data.applyNumberFormatting)
        descriptionText->Localize(data.descriptionLocArgs);
    else
        descriptionText->LocalizeWithNoNumberFormatting(data.descriptionLocArgs);
}

void ConfirmationPopupView::OnAndroidBackButtonPressed(bool) {
    (declineButton->Object().IsActive() ? declineButton : acceptButton)->Click();
}

void MinorConfirmationPopupView::Describe(Description& popup) {
    PopupView::Describe(popup);
    popup.Add("descriptionText", &MinorConfirmationPopupView::descriptionText);
    popup.Add("acceptButton", &MinorConfirmationPopupView::acceptButton);
    popup.Add("cancelButton", &MinorConfirmationPopupView::cancelButton);
}

void MinorConfirmationPopupView::OnCreated() {
    acceptButton->clicked.Add(this, [this] { Answer(viewData.onAcceptCallback, popupConfirm); });
    cancelButton->clicked.Add(this, [this] { Answer(viewData.onDeclineCallback, popupCancel); });
}

void MinorConfirmationPopupView::SetViewData(const MinorConfirmationPopupViewData& data) {
    viewData = data;
    descriptionText->LocalizeKeyWithParameters(data.descriptionKey, data.descriptionLocArgs);
}

// --- messages ---

void DisplayMessagePopupView::Describe(Description& popup) {
    PopupView::Describe(popup);
    popup.Add("titleText", &DisplayMessagePopupView::titleText);
    popup.Add("descriptionText", &DisplayMessagePopupView::descriptionText);
    popup.Add("closeButton", &DisplayMessagePopupView::closeButton);
    popup.Add("backgroundButton", &DisplayMessagePopupView::backgroundButton);
}

void DisplayMessagePopupView::OnCreated() {
    for (const Ref<Button>& button : {closeButton, backgroundButton})
        button->clicked.Add(this, [this] { Answer(onCompleteCallback, popupConfirm); });
}

void DisplayMessagePopupView::SetViewData(const DisplayMessagePopupViewData& data) {
    onCompleteCallback = data.onCompleteCallback;
    titleText->LocalizeKey(data.titleKey);
    descriptionText->LocalizeKeyWithParameters(data.descriptionKey, data.descriptionLocArgs);
}

void NotImplementedDialog::Describe(Description& dialog) {
    dialog.Add("featureNameText", &NotImplementedDialog::featureNameText);
    dialog.Add("milestoneText", &NotImplementedDialog::milestoneText);
    dialog.Add("closeButton", &NotImplementedDialog::closeButton);
    dialog.Add("utilitiesKey", &NotImplementedDialog::utilitiesKey);
    dialog.Add("railroadsKey", &NotImplementedDialog::railroadsKey);
    dialog.Add("jailKey", &NotImplementedDialog::jailKey);
    dialog.Add("parkingKey", &NotImplementedDialog::parkingKey);
}

void NotImplementedDialog::OnCreated() {
    closeButton->clicked.Add(this, &NotImplementedDialog::Close);
}

void NotImplementedDialog::SetViewData(const NotImplementedDialogData& data) {
    milestoneText->SetText(EnumName(data.targetMilestone));
    const std::pair<UniqueId, const std::string&> names[] = {{ConstsFilter::TrainStations, railroadsKey},
                                                             {ConstsFilter::Services, utilitiesKey},
                                                             {ConstsFilter::Prison, jailKey},
                                                             {ConstsFilter::Parking, parkingKey}};
    for (const auto& [feature, key] : names) {
        if (feature.Match(data.featureUniqueId).MatchExactly())
            return featureNameText->SetText(LocalizationService::GetDynamicValue(key));
    }
}

void LoginErrorDialog::Describe(Description& dialog) {
    dialog.Add("errorTitleText", &LoginErrorDialog::errorTitleText);
    dialog.Add("errorMessageText", &LoginErrorDialog::errorMessageText);
    dialog.Add("errorButtonMessageText", &LoginErrorDialog::errorButtonMessageText);
    dialog.Add("errorButton", &LoginErrorDialog::errorButton);
    dialog.Add("buttonRow", &LoginErrorDialog::buttonRow);
}

void LoginErrorDialog::OnCreated() {
    errorButton->clicked.Add(this, [this] {
        if (errorCallback) errorCallback();
    });
}

void LoginErrorDialog::SetViewData(const LoginErrorData& data) {
    errorTitleText->SetText(data.title);
    errorMessageText->SetText(data.message);
    errorButtonMessageText->SetText(data.buttonText);
    buttonRow->SetActive(data.showButton);
    errorCallback = data.buttonCallback;
}

}  // namespace Velmora
