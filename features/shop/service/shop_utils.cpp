/*
 * Stateless calculations for showing and selling offers. The largest turns the filler weights of
 * card packs into a table of chances: weights are summed by rarity, divided by their total,
 * rounded to one decimal, corrected if they exceed 100, and made into rows. The others decide
 * whether a cascade promotion can be shown, choose title keys, and convert percentages and
 * currencies.
 */
#include "features/shop/service/shop_utils.h"

#include <cmath>
#include <numeric>

#include "schema/database/rarity_based_data.h"
#include "services/localization/number_localization.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/card_packs/card_pack_module.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/shop/promotion_modules.h"
#include "simulation/modules/shop/shop_item_modules.h"

namespace Velmora::ShopUtils {
namespace {

constexpr float PRECISION_PERCENTAGE_MULTIPLIER = 1000;
constexpr float PRECISION_PERCENTAGE_DIVIDER = 10;
constexpr float ONE_HUNDRED_PERCENT = 100;
constexpr float MINIMUM_PERCENTAGE = 1;

RarityTable GenerateRarityOdds(const OrderedMap<UniqueId, std::shared_ptr<CardPackModule>>& packs,
                               const std::vector<GameEntityPtr>& availableCards) {
    RarityTable odds{};
    for (const auto& [id, pack] : packs) {
        for (const auto& row : pack->GetRarityBasedData()) {
            const int stars = row->rarity;
            // Weight counts only if some available card has that rarity, so the chances of the
            // others grow to fill the gap. With weights of 60 and 40 and no card for the second,
            // the first gets 100 percent.
            const bool isAvailable = std::ranges::any_of(availableCards, [&](const GameEntityPtr& card) {
                return card->Require<InfoModule>().Tier() == stars;
            });
            if (isAvailable && stars >= 1 && stars <= std::ssize(odds))
                odds[stars - 1] += static_cast<float>(row->fillerWeight);
        }
    }
    const float total = std::accumulate(odds.begin(), odds.end(), 0.0f);
    // Without any weight the table stays all zero instead of being divided by zero, and
    // GetShopInfoOdds then returns no rows.
    for (float& weight : odds) weight = total > 0 ? weight / total : 0;
    return odds;
}

}  // namespace

RarityTable CorrectRoundedOdds(const RarityTable& chances) {
    RarityTable percents;
    std::ranges::transform(chances, percents.begin(), [](float chance) {
        // Rounds to tenths of a percent: 0.3333 becomes 333.3, then 333, then 33.3.
        return std::nearbyint(chance * PRECISION_PERCENTAGE_MULTIPLIER) / PRECISION_PERCENTAGE_DIVIDER;
    });
    // Four chances of 1/6 and one of 1/3 round to 16.7 four times and 33.3, which is 100.1
    // together. The first entry gives up the 0.1 and becomes 16.6. A sum below 100, such as three
    // times 33.3, is left as it is.
    const float excess = std::accumulate(percents.begin(), percents.end(), 0.0f) - ONE_HUNDRED_PERCENT;
    // The giver must keep at least 1 percent, so that the correction can't push a small chance
    // down to zero and out of the table.
    const auto giver =
        std::ranges::find_if(percents, [&](float each) { return each - excess >= MINIMUM_PERCENTAGE; });
    if (excess > 0 && giver != percents.end()) *giver -= excess;
    return percents;
}

std::vector<std::shared_ptr<const ShopInfoOdds>> GetShopInfoOdds(
    const OrderedMap<UniqueId, std::shared_ptr<CardPackModule>>& packs,
    const std::vector<GameEntityPtr>& availableCards, const std::vector<std::string>& nameKeys,
    const std::string& percentKey) {
    const RarityTable percents = CorrectRoundedOdds(GenerateRarityOdds(packs, availableCards));
    std::vector<std::shared_ptr<const ShopInfoOdds>> rows;
    for (std::size_t i = 0; i < percents.size(); ++i) {
        // Rarities without a chance get no row, but the index still counts them, so names and
        // arguments stay with their rarity. The list of name keys must reach up to the highest
        // rarity that has a chance, or at() throws.
        if (percents[i] <= 0) continue;
        rows.push_back(
            std::make_shared<ShopInfoOdds>(ShopInfoOdds{nameKeys.at(i),
                                                        {std::to_string(i)},
                                                        percentKey,
                                                        {NumberLocalization::WithDecimals(percents[i], 1)}}));
    }
    return rows;
}

bool CanDisplayShopCascadePromoGroup(const ShopTimedPromos& timedPromoItemLookup,
                                     const ShopModules<ShopCascadePromoItemModule>& tiers) {
    // The search ends at the first tier on sale. Locked tiers are passed over before the checks
    // that log, so a missing product or promotion is reported only for an unlocked tier.
    return std::ranges::any_of(tiers, [&](const std::shared_ptr<ShopCascadePromoItemModule>& tier) {
        const UniqueId id = tier->GetUniqueId();
        if (!tier->Owner().Require<UnlockabilityModule>().Satisfied()) return false;
        if (!tier->TryGetRealMoneyProduct()) {
            DebugTools::LogError("No store product was found for {0}", id);
            return false;
        }
        if (!timedPromoItemLookup.contains(id)) {
            DebugTools::LogError("Could not find corresponding ShopTimedPromo for {0}", id);
            return false;
        }
        return timedPromoItemLookup.at(id)->IsOnSale();
    });
}

std::string FreeItemTitleKey(const ShopFreeTimedItemModule& item, ShopTimedItemStatus status) {
    if (status == ShopTimedItemStatus::OnCooldown) return item.OnCooldownLoc();
    if (status == ShopTimedItemStatus::VideoAdAvailable) return item.AdAvailableLoc();
    return item.Owner().Require<InfoModule>().Name();
}

int WholePercent(float percent) {
    // Rounding to three decimals comes before the floor: 19.99999 becomes 20 and stays 20, while
    // 19.99 keeps its decimals and ends as 19.
    return static_cast<int>(std::floor(std::round(static_cast<double>(percent) * 1000) / 1000));
}

CurrencyType::Enum WalletCurrency(ShopCurrencyType::Enum currency) {
    if (currency == ShopCurrencyType::SoftCurrency) return CurrencyType::SoftCurrency;
    return currency == ShopCurrencyType::HardCurrency ? CurrencyType::HardCurrency : CurrencyType::Nothing;
}

}  // namespace Velmora::ShopUtils
