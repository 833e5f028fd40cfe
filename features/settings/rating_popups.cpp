/*
 * Asks the player whether the game pleases and acts on the answer. PopupTriggerHandler waits for
 * an unlock, then for the ceremonies to end, and enqueues the question as a ceremony of its own. A
 * yes opens the store page, a no opens the feedback popup, and turning that one down stores a
 * setting that keeps the question away. The popups only broadcast; the handler is what writes the
 * setting.
 */
#include "features/settings/rating_popups.h"

#include "core/analytics/analytics_message.h"
#include "core/constants/consts.h"
#include "core/messaging/message_service.h"
#include "engine/files/preferences.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "messages/city_levels.h"
#include "messages/support_desk.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "services/settings/store_page.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

constexpr const char* POPUP_SETTING = "isReviewPopupDisabled";

// Carries the popup's name, the response and a number, for which Answer passes -1.
struct AnalyticsUserFeedbackSubmitted : AnalyticsEvent {
    AnalyticsUserFeedbackSubmitted(std::string popup, std::string response, int stars)
        : AnalyticsEvent("userFeedbackSubmitted", {{"popupStringID", std::move(popup)},
                                                   {"popupResponse", std::move(response)},
                                                   {"popupIntParam", stars}}) {}
};

void SetPopupDisabled(bool isDisabled) {
    Preferences& preferences = Application::Current().Get<Preferences>();
    // Stored as 1 or 0; the handler compares with 1.
    preferences.SetInt(POPUP_SETTING, isDisabled);
    // Written out at once, so the choice doesn't hang on a later save.
    preferences.Save();
}

}  // namespace

void PopupTriggerHandler::SetupCommunicatorCallback() {
    // An unlock lifts an earlier refusal and arms the handler. The flag lives in memory, while the
    // setting is kept in the preferences.
    On<TriggerUserSatisfactionPopupUnlock>([this] {
        SetPopupDisabled(false);
        shouldDisplayPopup = true;
    });
    On<EnableRatingPopup>([] { SetPopupDisabled(false); });
    On<DisableRatingPopup>([] { SetPopupDisabled(true); });
    On<AllCeremoniesCompleted>([this] {
        // A disabled setting leaves the flag armed, so if the popup is enabled again later, the
        // next end of ceremonies brings it up.
        if (!shouldDisplayPopup || Application::Current().Get<Preferences>().GetInt(POPUP_SETTING) == 1)
            return;
        // Lowered before the ceremony is queued: its own end may complete all ceremonies again and
        // must not ask a second time.
        shouldDisplayPopup = false;
        Send(EnqueueCeremony{.ceremony = std::make_shared<UserSatisfactionCeremony>()});
    });
}

void UserSatisfactionPopupView::OnCreated() {
    positiveButton->clicked.Add(this, [this] {
        // The store opens only for the answer that closed the popup, so a quick second tap has no
        // effect.
        if (Answer(Consts::POSITIVE_RESPONSE)) PlatformUtils::OpenStorePage();
    });
    negativeButton->clicked.Add(this, [this] {
        if (Answer(Consts::NEGATIVE_RESPONSE)) ViewManager::Instance().AddView(View::SendFeedbackPopupView);
    });
    closeButton->clicked.Add(this, [this] { Answer(Consts::CLOSED_RESPONSE); });
}

bool UserSatisfactionPopupView::Answer(const char* response) {
    // The first answer closes the popup, which is how later ones are recognised. Analytics and the
    // closing message thus go out once.
    if (!IsOpen()) return false;
    AnalyticsMessage::Send(
        std::make_shared<AnalyticsUserFeedbackSubmitted>("UserSatisfactionPopupView", response, -1));
    Bus().Broadcast(UserSatisfactionClosed{});
    Close();
    return true;
}

void UserSatisfactionPopupView::Describe(Description& view) {
    using Self = UserSatisfactionPopupView;
    view.Add<&Self::positiveButton, &Self::negativeButton, &Self::closeButton>();
}

void SendFeedbackPopupView::OnCreated() {
    closeButton->clicked.Add(this, &SendFeedbackPopupView::Decline);
    contactUsButton->clicked.Add(this, [this] {
        // Asking for support doesn't disable the rating question; only Decline does.
        if (IsOpen()) Bus().Send(OpenSupportDeskFeedback{});
        Close();
    });
}

void SendFeedbackPopupView::Decline() {
    // Reached by the close button and by the system's back button alike. PopupTriggerHandler hears
    // the message and stores the refusal.
    if (IsOpen()) Bus().Broadcast(DisableRatingPopup{});
    Close();
}

void SendFeedbackPopupView::Describe(Description& view) {
    using Self = SendFeedbackPopupView;
    view.Add<&Self::contactUsButton, &Self::closeButton>();
}

}  // namespace Velmora
