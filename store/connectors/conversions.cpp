/*
 * Translates currencies, rewards and cities between the store's enumerations and the game's types.
 * Rewards build on the currency conversion, and the way back from an id to a city builds on the
 * way there, so each pair is written down once. Values without a counterpart are treated
 * differently: currencies and unknown places yield a neutral value, an unsupported city is logged,
 * and an unsupported reward throws.
 */
#include "store/connectors/conversions.h"

#include "core/ids/consts_filter.h"
#include "simulation/entities/equivalences.h"
#include "store/bridges/reward_bridge.h"
#include "store/shop/rewards_content.h"

namespace Velmora {

CurrencyType::Enum GetLegacyCurrencyType(StoreCurrencyType type) {
    switch (type) {
        case StoreCurrencyType::Soft:
            return CurrencyType::SoftCurrency;
        case StoreCurrencyType::Hard:
            return CurrencyType::HardCurrency;
        case StoreCurrencyType::AuctionTicket:
            return CurrencyType::AuctionTicket;
        case StoreCurrencyType::Experience:
            return CurrencyType::Experience;
        case StoreCurrencyType::BronzeToken:
            return CurrencyType::BronzeGachaTicket;
        case StoreCurrencyType::SilverToken:
            return CurrencyType::SilverGachaTicket;
        case StoreCurrencyType::GoldToken:
            return CurrencyType::GoldGachaTicket;
        case StoreCurrencyType::PremiumToken:
            return CurrencyType::PremiumGachaTicket;
        default:
            return CurrencyType::Nothing;
    }
}

// A card carries its own id. Other rewards are looked up as a currency first, and the game's
// currency is then turned into its id.
UniqueId GetLegacyUniqueId(const RewardData& reward) {
    if (reward.type == StoreRewardType::Card) return UniqueId(reward.uniqueId);
    if (const auto currency = CurrencyOfReward(reward.type))
        return CurrencyEquivalence::ConvertToUniqueId(GetLegacyCurrencyType(*currency));
    throw ArgumentError(Format("The game has no reward of the type {0}", EnumName(reward.type)));
}

UniqueId CityTypeToUniqueId(CityType city) {
    switch (city) {
        case CityType::AllCities:
            return ConstsFilter::AllCities;
        case CityType::AtlanticCity:
            return ConstsFilter::AtlanticCity;
        case CityType::London:
            return ConstsFilter::London;
        case CityType::Paris:
            return ConstsFilter::Paris;
        default:
            // The caller still gets a usable id, the general one for cities, so a wrong city shows
            // up in the log rather than as an exception.
            DebugTools::LogError("Unsupported CityType {0}", EnumName(city));
            return ConstsFilter::City;
    }
}

// Tries each city's id in turn, so a new city has to be added to this list as well as to the
// switch above. AllCities is not in the list and doesn't come back from its id.
CityType UniqueIdToCityType(const UniqueId& id) {
    for (const CityType city : {CityType::AtlanticCity, CityType::Paris, CityType::London}) {
        if (CityTypeToUniqueId(city).Match(id).MatchExactly()) return city;
    }
    return CityType::None;
}

}  // namespace Velmora
