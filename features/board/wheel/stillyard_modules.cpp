/*
 * Reads the wheel's balancing tables: spin prices, card values by city level, and how a set is
 * filled and ordered. The Join methods name the rows that belong to a module, and the getters look
 * things up in them. The slot module also groups its rows in Initialize, so its proxies are empty
 * until that has run.
 */
#include "features/board/wheel/stillyard_modules.h"

#include <algorithm>

#include "schema/database/basic_infos.h"
#include "schema/database/stillyard/stillyard_coffer_cards.h"
#include "schema/database/stillyard/stillyard_coffer_scaling.h"
#include "schema/database/stillyard/stillyard_slot_setup.h"
#include "schema/database/stillyard/stillyard_spin_cost.h"
#include "schema/database/stillyard/stillyard_win_ordering.h"
#include "schema/rows/rewards.h"
#include "simulation/entities/weighted_selection_helpers.h"

namespace Velmora {

void StillyardSetupModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(costPerSpin);
}

Currency StillyardSetupModule::GetClaimCurrency(int winIndex) const {
    // std::clamp needs a lower bound no greater than the upper one, and with no rows the upper one
    // would be -1.
    if (costPerSpin.empty()) return {CurrencyType::SoftCurrency};
    // With three prices, index 5 gives the third and index -1 the first.
    const auto& row = *costPerSpin[std::clamp(winIndex, 0, static_cast<int>(costPerSpin.size()) - 1)];
    return {row.currencyType, row.spinCost};
}

void StillyardCardModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(cardInfo);
    identifier.JoinBy<StillyardCofferCards>(resourceScalings, &StillyardCofferCards::ScalingUniqueIdT);
}

Currency StillyardCardModule::GetRewardCurrency(int level) const {
    // Both level bounds are inclusive and the first row that fits wins, so overlapping ranges
    // depend on row order.
    for (const auto& row : resourceScalings) {
        if (level < row->cityLevelMin || level > row->cityLevelMax) continue;
        return {row->currencyType, CofferQuantity(row->currencyQuantity, cardInfo->multiplier)};
    }
    return {CurrencyType::SoftCurrency};
}

void StillyardSlotSetupModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(slotSetups);
    identifier.JoinBy<StillyardSlotSetup>(weigthedSelection, &StillyardSlotSetup::SlotUniqueIdT);
    identifier.Join(weigthedWinOrder);
}

ModuleInitResult StillyardSlotSetupModule::Initialize(const CompositeContent& content) {
    tier = content.Get<BasicInfos>()->tier;
    OrderedMap<TableRow<StillyardSlotSetup>, TableRows<WeigthedSelectionEntry>> entries;
    WeightedSelectionHelpers::SortSelectionEntries(
        slotSetups, weigthedSelection,
        [](const auto& slot, const auto& entry) { return slot->SlotUniqueIdT() == entry.UniqueIdT(); },
        entries, &identifiedFilters);
    // One proxy for each slot row, in row order, with the entries whose UniqueIdT equals its
    // SlotUniqueIdT.
    for (const auto& slot : slotSetups)
        slotSetupProxies.push_back({slot->SlotUniqueIdT(), slot->slotCount, entries[slot]});
    return true;
}

float StillyardSlotSetupModule::GetWeightForEntityWinOrder(const GameEntity& card) const {
    // The first matching filter decides, so a narrow filter must stand above a wider one; a card
    // that none matches weighs 0.
    for (const auto& row : weigthedWinOrder) {
        if (WeightedSelectionHelpers::ValidateFilterForEntity(row->FilterUniqueIdT(), card))
            return row->weight;
    }
    return 0;
}

}  // namespace Velmora
