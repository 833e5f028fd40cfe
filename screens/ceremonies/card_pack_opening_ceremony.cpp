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
    // A scene that is still loading asks for its pack by itself.
    const auto starting = Create<CardPackOpeningCeremonyStarting>();
    if (MessageService::Instance()->HasReceiver(*starting)) Send(starting);
}

// A pack may have been granted unannounced, or its scene may have just left. Touches would stay blocked.
void CardPackOpeningCeremony::OnUpdateCeremony() {
    if (!ViewManager::Instance().IsViewAdded(View::CardPackOpeningPreloadView))
        Send(Synchronous(PreloadCardPackOpeningCeremony{.numPacksToOpen = 1}));
}

void CardPackOpeningCeremony::OnCleanCeremony() {
    if (!rewardsToDisplay.empty())
        AnalyticsMessage::Send(std::make_shared<AnalyticsCardPackCeremonyComplete>(packId));
}

}  // namespace Velmora
