/*
 * Keeps a pack's contents in constant members, filled from the trigger message, for the view that
 * receives the ceremony. While it runs, it asks for the preload view in frames where that isn't
 * added; cleaning reports packId to analytics unless rewardsToDisplay is empty.
 */
#pragma once

#include "core/analytics/analytics_event.h"
#include "messages/card_packs.h"
#include "screens/ceremonies/base_ceremony.h"

namespace Velmora {

struct AnalyticsCardPackCeremonyComplete : AnalyticsEvent {
    explicit AnalyticsCardPackCeremonyComplete(const UniqueId& packId);
};

// Shows what a pack held; the player has it already.
class CardPackOpeningCeremony : public BaseCeremony {
public:
    explicit CardPackOpeningCeremony(const CardPackOpeningCeremonyTriggerMessage& pack);

    const UniqueId packId;
    const std::shared_ptr<const IInventory> activeInventory;
    const std::vector<Reward> rewardsToDisplay;
    const OrderedMap<UniqueId, int> previousCardCopies;
    const std::shared_ptr<const AdExtraRewardModule> adExtraRewardModule;  // none without a bonus

private:
    void OnStartCeremony() override;
    void OnUpdateCeremony() override;
    void OnCleanCeremony() override;
};

}  // namespace Velmora
