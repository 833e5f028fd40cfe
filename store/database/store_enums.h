#pragma once

namespace Velmora {

// The store's tables give these by number or by name, so neither may change. Currencies and rewards are numbered
// differently from the game's; only store/connectors/ converts them.

enum class CityType { None, AllCities, AtlanticCity, London, Paris };

enum class StoreCurrencyType {
    Real,
    Soft,
    Hard,
    AuctionTicket,
    Experience,
    BronzeToken,
    SilverToken,
    GoldToken,
    PremiumToken
};

enum class StoreRewardType {
    None,
    SoftCurrency,
    HardCurrency,
    BronzeToken,
    SilverToken,
    GoldToken,
    PremiumToken,
    Card,
    CardGacha,
    ItemContentGacha
};

// After how many free claims an item waits for the end of its window: one, or two with AdAfterFreeClaim.
enum class CooldownMode { None, FreeClaim, AdAfterFreeClaim, AdClaim };

enum class FXRaysType { None, Rays, MoreRays };

enum class GameStoreItemStyle { CurrencyItem, CurrencyPack, SpecialOffer, CardPack, EndlessItem };

enum class GameStoreItemTypeEnum {
    SoftCurrency,
    HardCurrency,
    SpecialOffer,
    CardPack,
    Endless,
    SpecialCurrency
};

// What the amount of a content line grows with.
enum class ScaleType { None, PlayerLevel, RentPerHourTotal, RentPerHourCurrentCity };

enum class RequirementType {
    DateTime,
    RecurringDayOfWeek,
    RecurringDayOfMonth,
    CurrentCityLevel,
    RentPerHourTotal,
    RentPerHourCurrentCity,
    ItemPurchased,
    ItemNotPurchased,
    HasXSoftCurrency,
    HasXHardCurrency,
    HasXBronzeToken,
    HasXSilverToken,
    HasXGoldToken,
    HasXPremiumToken,
    ACLevel = 15,
    ParisLevel,
    LondonLevel,
    DurationOnly,
    FreeItemClaimed,
    FreeItemNotClaimed
};

inline constexpr int SHOPID_OFFERS = 0;
inline constexpr int SHOPID_CARDPACK = 1;
inline constexpr int SHOPID_ENDLESS = 2;

}  // namespace Velmora
