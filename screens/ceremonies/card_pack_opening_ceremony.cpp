#include "screens/ceremonies/card_pack_opening_ceremony.h"

#include "core/analytics/analytics_message.h"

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

void CardPackOpeningCeremony::OnCleanCeremony() {
    if (!rewardsToDisplay.empty())
        AnalyticsMessage::Send(std::make_shared<AnalyticsCardPackCeremonyComplete>(packId));
}

}  // namespace Velmora
