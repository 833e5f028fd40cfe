#include "screens/ceremonies/card_pack_opening_ceremony.h"

#include "core/analytics/analytics_message.h"
#include "core/messaging/message_service.h"
#include "ui/views/view_manager.h"

namespace Velmora {

AnalyticsCardPackCeremonyComplete::AnalyticsCardPackCeremonyComplete(const UniqueId& packId)
    : AnalyticsEvent("cardPackCeremonyComplete", {{"cardPackID", packId.RawValue()}}) {}

CardPackOpeningCeremony::CardPackOpeningCeremony(const CardPackOpeningCeremonyTriggerMessage& pack)
    : BaseCeremony(CeremonyType::CardPackOpening),
      packId(pack.packId),
      activeInventory(pack.activeInventory),
      rewardsToDisplay(pack.rewardsToDisplay),
      previousCardCopies(pack.previousCardCopies),
      adExtraRewardModule(pack.adExtraRewardModule) {}

void CardPackOpeningCeremony::OnStartCeremony() {
    // Nobody would load the scene of a pack that was granted unannounced, and touches would stay blocked.
    const auto starting = Create<CardPackOpeningCeremonyStarting>();
    const bool isAnnounced = MessageService::Instance()->HasReceiver(*starting) ||
                             ViewManager::Instance().IsViewAdded(View::CardPackOpeningPreloadView);
    if (!isAnnounced) Send(Synchronous(PreloadCardPackOpeningCeremony{.numPacksToOpen = 1}));
    Send(starting);
}

void CardPackOpeningCeremony::OnCleanCeremony() {
    if (!rewardsToDisplay.empty())
        AnalyticsMessage::Send(std::make_shared<AnalyticsCardPackCeremonyComplete>(packId));
}

}  // namespace Velmora
