#pragma once

#include <deque>

#include "core/messaging/communicator_behaviour.h"
#include "ui/views/pending_answers.h"

namespace Velmora {

class SupportDesk;

// The hidden fields of a ticket. The numbers are fixed by the desk's configuration.
namespace SupportDeskCustomFieldsID {
inline constexpr std::int64_t BACKEND_ID = 360040236631;
inline constexpr std::int64_t CITY_LEVEL_AC_ID = 360040278392;
inline constexpr std::int64_t DEVICE_ID = 360043475312;  // the desk expects the platform here too
inline constexpr std::int64_t DEVICE_MODEL_ID = 360043543932;
inline constexpr std::int64_t OPERATIVE_SYSTEM_ID = 360043545791;
inline constexpr std::int64_t PLATFORM_ID = 360043545811;
inline constexpr std::int64_t AMOUNT_OF_MONEY_SPENT_ID = 360043545851;
inline constexpr std::int64_t USER_TYPE = 1900001829167;
}  // namespace SupportDeskCustomFieldsID

// Starts the support desk at the first request of messages/support_desk.h, and carries requests out in order
// once it is ready. If it can't start they are dropped and the player is told.
class SupportDeskUICommunicator : public CommunicatorBehaviour {
public:
    void OnUpdate() override;

private:
    using Action = std::function<void(SupportDesk&)>;
    void SetupCommunicatorCallback() override;
    void Request(Action action);

    std::deque<Action> delayedActions;
};

// Tells the desk who is asking: after each load, and anew on SetupSupportDeskCustomFields.
class SupportDeskSetCustomFields : public CommunicatorBehaviour {
private:
    void SetupCommunicatorCallback() override;
    void AskAboutPlayer();
    void SetFields() const;

    PendingAnswers answers{*this};
    std::string playerBackendID, hardCurrencyPurchased, userType;
    int cityLevelProgress = 0;
};

}  // namespace Velmora
