/*
 * Sums up what a promotion holds for display, and groups cascade tiers into bundles. Both
 * TryGetRewards read the entity's RewardModule, take the currencies from its packed content
 * through the exchange rates, and sort the remaining rewards by tag or by known pack. They return
 * nothing if a part is missing, so a caller never gets a partly filled result.
 */
#include "simulation/modules/shop/promotion_modules.h"

#include <limits>

#include "core/ids/unique_id.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/card_packs/card_pack_module.h"
#include "simulation/modules/rewards/reward_module.h"

namespace Velmora {

std::optional<ShopTimedPromoItemModule::Rewards> ShopTimedPromoItemModule::TryGetRewards(
    const ShopExchangeRates& rates) const {
    const auto& content = Owner().Require<RewardModule>();
    Rewards sum{.currencies = rates.CurrenciesIn(content.GetPackedContent())};
    for (const Reward& reward : content.Rewards()) {
        if (reward.id.Is(Tags::Building)) {
            sum.buildingCard = reward.id;
        } else if (reward.id.Is(Tags::Pack)) {
            // A later pack replaces an earlier one, as with buildings.
            sum.cardPack = reward.id;
        }
    }
    if (sum.buildingCard.IsEmpty() || sum.cardPack.IsEmpty()) return std::nullopt;
    // Both currencies are needed; an offer with 100 hard and 0 soft yields nothing.
    if (sum.currencies.hard == 0 || sum.currencies.soft == 0) return std::nullopt;
    return sum;
}

std::optional<ShopCascadePromoItemModule::Rewards> ShopCascadePromoItemModule::TryGetRewards(
    const ShopExchangeRates& rates) const {
    const auto& content = Owner().Require<RewardModule>();
    Rewards sum{.currencies = rates.CurrenciesIn(content.GetPackedContent())};
    for (const Reward& reward : content.Rewards()) {
        if (reward.id.Is(Tags::Building)) {
            // Unlike the timed promotion, a cascade tier keeps each building, in reward order.
            sum.buildingCards.push_back(reward.id);
        } else if (packedContentCardPackModules.contains(reward.id)) {
            // Only packs already entered in packedContentCardPackModules reach this point. Until
            // the shop has filled that map, both counts stay 0 and the result is empty.
            const bool isDecoPack = reward.id.Is(Tags::DecoPack);
            (isDecoPack ? sum.decoPackCardCount : sum.packCardCount) +=
                packedContentCardPackModules.at(reward.id)->GetBaseCardCount();
        }
    }
    if (sum.buildingCards.empty() || sum.decoPackCardCount + sum.packCardCount == 0) return std::nullopt;
    if (sum.currencies.hard == 0 || sum.currencies.soft == 0) return std::nullopt;
    return sum;
}

UniqueId ShopCascadePromoItemModule::BundleId() const {
    const std::string& id = GetUniqueId().RawValue();
    // For "A_B_2" this gives "A_B". Without an underscore rfind returns npos, and substr then
    // keeps the whole id.
    return UniqueId(id.substr(0, id.rfind('_')));
}

std::int64_t ShopCascadePromoItemModule::GetShortestDurationEpoch(const Tiers& tiers) {
    std::int64_t shortest = std::numeric_limits<std::int64_t>::max();
    for (const auto& tier : tiers) shortest = std::min(shortest, tier->DurationEpoch());
    return shortest;
}

OrderedMap<UniqueId, ShopCascadePromoItemModule::Tiers> ShopCascadePromoItemModule::GetSorted(
    const Tiers& tiers) {
    OrderedMap<UniqueId, Tiers> bundles;
    // Tiers stay in the order given within their bundle; nothing here sorts them by price or
    // number.
    for (const auto& tier : tiers) bundles[tier->BundleId()].push_back(tier);
    return bundles;
}

}  // namespace Velmora
