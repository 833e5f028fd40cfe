#pragma once

#include "engine/base/ordered_map.h"
#include "store/bridges/card_inventory_bridge.h"
#include "store/shop/shop_connector.h"

namespace Velmora {

// What one grant gave, for the ceremonies and for analytics.
struct RewardsContent : IRewards {
    void AddCurrency(StoreRewardType type, std::uint64_t amount);  // adds nothing for cards and gachas
    void AddCurrency(StoreCurrencyType type, std::uint64_t amount);
    void AddCard(const StoreCardData& card);
    // Adds nothing when the list lacks the card.
    void AddCardFromList(const std::string& id, const std::vector<StoreCardData>& cards, int count);

    std::uint64_t AmountOf(StoreCurrencyType type) const;

    OrderedMap<StoreCurrencyType, std::uint64_t> rewardedCurrencies;
    OrderedMap<StoreCurrencyType, int> rewardedCurrencyRarities;  // 1 to 3, by how much it is
    std::vector<StoreCardData> rewardedCards;                     // one entry for each copy
    int highestCardRarity = 0;                                    // 0 without cards
};

// None for cards and gachas.
std::optional<StoreCurrencyType> CurrencyOfReward(StoreRewardType type);

}  // namespace Velmora
