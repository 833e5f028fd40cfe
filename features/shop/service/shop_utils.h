#pragma once

#include <array>

#include "messages/shop.h"
#include "schema/database/currency_type.h"

namespace Velmora {

class CardPackModule;

// One row of a table of chances.
struct ShopInfoOdds {
    std::string nameKey;
    std::vector<std::string> nameLocArgs;  // the rarity, 0 for one star
    std::string oddsKey;
    std::vector<std::string> oddsLocArgs;  // "33.3"
};

namespace ShopUtils {

inline constexpr const char* OfferUnavailableKey = "SHOP_ERROR_UNAVAILABLE";
inline constexpr const char* NotConnectedKey = "ERROR_CANNOTCONNECTTOSHOP";

using RarityTable = std::array<float, 5>;  // from one star to five

// The chances of the fillers in an offer's packs, among the rarities that the player can get.
std::vector<std::shared_ptr<const ShopInfoOdds>> GetShopInfoOdds(
    const OrderedMap<UniqueId, std::shared_ptr<CardPackModule>>& packs,
    const std::vector<GameEntityPtr>& availableCards, const std::vector<std::string>& nameKeys,
    const std::string& percentKey);
// Percentages with one decimal, which don't add up to more than 100.
RarityTable CorrectRoundedOdds(const RarityTable& chances);

// Whether a tier of the bundle can be bought now.
bool CanDisplayShopCascadePromoGroup(const ShopTimedPromos& timedPromoItemLookup,
                                     const ShopModules<ShopCascadePromoItemModule>& tiers);

std::string FreeItemTitleKey(const ShopFreeTimedItemModule& item, ShopTimedItemStatus status);

// Rounded down, but a float that lies just below a whole number means that number.
int WholePercent(float percent);

CurrencyType::Enum WalletCurrency(ShopCurrencyType::Enum currency);  // Nothing for real money

}  // namespace ShopUtils

}  // namespace Velmora
