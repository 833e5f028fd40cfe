/*
 * Adds up what one grant gave. Currency amounts are summed by type and rated anew after each
 * addition, while cards are kept in a list together with the highest rarity among them. The
 * ratings depend on the store config and, for soft currency, on the player's current rent.
 */
#include "store/shop/rewards_content.h"

#include "store/bridges/player_data_bridge.h"
#include "store/database/game_store_database.h"

namespace Velmora {
namespace {

// Soft currency is rated in hours of rent: with thresholds of 2 and 5 and a rent of 1,000 an hour,
// 4,000 gives 2 and 6,000 gives 3. An amount equal to a threshold stays in the lower tier, and
// without a config the rarity is 1.
int RarityOf(StoreCurrencyType type, float amount) {
    const auto config = GameStoreDatabase::Current().TryGetGameStoreConfig();
    if (!config) return 1;
    if (type == StoreCurrencyType::Hard) return amount > config->cardPackHardRarityThreshold ? 2 : 1;
    if (type != StoreCurrencyType::Soft) return 1;

    const float rent = PlayerDataBridge::LatestPlayerDataSnapshot().rentPerHourCurrentCity;
    if (amount > config->cardPackSoftRarityRPHThreshold2 * rent) return 3;
    return amount > config->cardPackSoftRarityRPHThreshold1 * rent ? 2 : 1;
}

}  // namespace

std::optional<StoreCurrencyType> CurrencyOfReward(StoreRewardType type) {
    switch (type) {
        case StoreRewardType::SoftCurrency:
            return StoreCurrencyType::Soft;
        case StoreRewardType::HardCurrency:
            return StoreCurrencyType::Hard;
        case StoreRewardType::BronzeToken:
            return StoreCurrencyType::BronzeToken;
        case StoreRewardType::SilverToken:
            return StoreCurrencyType::SilverToken;
        case StoreRewardType::GoldToken:
            return StoreCurrencyType::GoldToken;
        case StoreRewardType::PremiumToken:
            return StoreCurrencyType::PremiumToken;
        default:
            return std::nullopt;
    }
}

void RewardsContent::AddCurrency(StoreRewardType type, std::uint64_t amount) {
    if (const auto currency = CurrencyOfReward(type)) AddCurrency(*currency, amount);
}

void RewardsContent::AddCurrency(StoreCurrencyType type, std::uint64_t amount) {
    // The running total is rated, not the single amount, so several small additions can reach a
    // higher rarity together.
    const std::uint64_t total = rewardedCurrencies[type] += amount;
    rewardedCurrencyRarities[type] = RarityOf(type, static_cast<float>(total));
}

void RewardsContent::AddCard(const StoreCardData& card) {
    highestCardRarity = std::max(highestCardRarity, card.rarity);
    rewardedCards.push_back(card);
}

void RewardsContent::AddCardFromList(const std::string& id, const std::vector<StoreCardData>& cards,
                                     int count) {
    // The first entry with this id is added count times, and a count of 0 or less adds nothing.
    const auto card = std::ranges::find(cards, id, &StoreCardData::uniqueId);
    for (int i = 0; i < count && card != cards.end(); ++i) AddCard(*card);
}

std::uint64_t RewardsContent::AmountOf(StoreCurrencyType type) const {
    return rewardedCurrencies.contains(type) ? rewardedCurrencies.at(type) : 0;
}

}  // namespace Velmora
