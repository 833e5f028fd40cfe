/*
 * Carries out the player's support requests and keeps the hidden ticket fields up to date. A
 * request becomes an action in a queue, and OnUpdate runs or drops it depending on the desk's
 * state. Request also broadcasts SetupSupportDeskCustomFields, on which the second class asks
 * about the player again and passes the answers to the desk.
 */
#include "screens/support/support_desk_ui_communicator.h"

#include "core/ids/consts_filter.h"
#include "core/loading/loading_messages.h"
#include "engine/app/application.h"
#include "engine/base/enum.h"
#include "engine/device/device.h"
#include "engine/device/outside_services.h"
#include "messages/backend.h"
#include "messages/city_levels.h"
#include "messages/dialogs.h"
#include "messages/player.h"
#include "messages/support_desk.h"
#include "services/localization/localization_service.h"

namespace Velmora {

namespace {

constexpr const char* ACCOUNT_DELETION_SUBJECT_KEY = "ACCOUNTDELETION_MAIL_SUBJECT";

}  // namespace

void SupportDeskUICommunicator::SetupCommunicatorCallback() {
    OnAny<OpenSupportDeskHelp, OpenSupportDeskFeedback>(
        [this] { Request([](SupportDesk& desk) { desk.Open(""); }); });
    On<OpenSupportDeskFAQ>([this] { Request(&SupportDesk::OpenHelpCentre); });
    On<OpenSupportDeskDeleteRequest>([this](const auto& request) {
        // The text is made now and copied into the action, because the action runs in a later
        // update, when the request may be gone.
        const std::string text =
            LocalizationService::GetDynamicValue(ACCOUNT_DELETION_SUBJECT_KEY, {request.playerID});
        Request([text](SupportDesk& desk) { desk.SubmitRequest("AccountDeletionRequest", text); });
    });
}

void SupportDeskUICommunicator::Request(Action action) {
    SupportDesk& desk = SupportDesk::Current();
    // A failed desk is started again at the next request, so one failure isn't final. In other
    // states Start isn't repeated.
    if (desk.GetState() == SupportDesk::State::NotInitialised ||
        desk.GetState() == SupportDesk::State::Failed)
        desk.Start();
    Broadcast(SetupSupportDeskCustomFields{});
    // Queued even if the desk is ready, so that a new request can't overtake those still waiting.
    delayedActions.push_back(std::move(action));
}

void SupportDeskUICommunicator::OnUpdate() {
    if (delayedActions.empty()) return;
    SupportDesk& desk = SupportDesk::Current();
    if (desk.GetState() == SupportDesk::State::Failed) {
        // All waiting actions go at once, so the player gets one notice however many there were.
        delayedActions.clear();
        DirectNotification::SendDefault("SUPPORT_UNAVAILABLE");
    } else if (desk.GetState() == SupportDesk::State::Initialised) {
        // One action is run per update, so three waiting ones take three updates. It is taken off
        // the queue before it runs. In states other than these two the queue simply waits.
        const Action action = std::move(delayedActions.front());
        delayedActions.pop_front();
        action(desk);
    }
}

void SupportDeskSetCustomFields::SetupCommunicatorCallback() {
    OnAny<GameLoadingFinishedNotice, SetupSupportDeskCustomFields>(
        &SupportDeskSetCustomFields::AskAboutPlayer);
}

void SupportDeskSetCustomFields::AskAboutPlayer() {
    // Drops the questions of an earlier round, since this can be triggered again before they are
    // answered.
    answers.Clear();
    answers.Ask(PlayerProxyRequest{}, [this](const auto& answer) {
        // A total of 0 gives "Not Paying User"; from 1 on it is "Paying User".
        const std::uint64_t purchased = answer.playerProxy->TotalHardCurrencyPurchased();
        hardCurrencyPurchased = std::to_string(purchased);
        userType = purchased > 0 ? "Paying User" : "Not Paying User";
        SetFields();
    });
    answers.Ask(BackendPlayerInfoRequest{}, [this](const auto& answer) {
        playerBackendID = answer.playerId;
        SetFields();
    });
    answers.Ask(CityLevelAndWealthRequest{.cityId = ConstsFilter::CurrentCity}, [this](const auto& answer) {
        cityLevelProgress = answer.level;
        SetFields();
    });
}

// Called after each answer and sends the whole set every time. Fields whose answer is still to
// come carry the value of the previous round, or in the first round an empty text or level 0.
void SupportDeskSetCustomFields::SetFields() const {
    using namespace SupportDeskCustomFieldsID;
    const Device& device = Application::Current().Get<Device>();
    SupportDesk::Current().SetHiddenFields({{BACKEND_ID, playerBackendID},
                                            {CITY_LEVEL_AC_ID, std::to_string(cityLevelProgress)},
                                            {DEVICE_ID, EnumName(device.platform)},
                                            {DEVICE_MODEL_ID, device.model},
                                            {OPERATIVE_SYSTEM_ID, device.operatingSystem},
                                            {PLATFORM_ID, EnumName(device.platform)},
                                            {AMOUNT_OF_MONEY_SPENT_ID, hardCurrencyPurchased},
                                            {USER_TYPE, userType}});
}

}  // namespace Velmora
