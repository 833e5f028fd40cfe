#pragma once

#include "store/database/shop_item.h"
#include "store/database/store_enums.h"
#include "store/gacha/item_sets.h"

namespace Velmora {

class Description;
struct PlayerDataSnapshot;

// The rows of the store's nine tables. In the tables each field's name begins with a capital. Rows refer to each
// other by uid or by name; "...AssetID" and "...Material" are addresses of assets, colours are HTML colours.

struct GameStoreConfigStaticData {
    int uid = 0;
    std::string name;
    bool useNewGameStore = false;  // unused
    bool enableOffers = false;
    bool enableCardPacks = false;
    bool enableEndless = false;
    float refetchStoreFromCloudInMinutes = 0;
    float timerRemainingAlertInHours = 0;
    // Levels of Atlantic City, wherever the player is.
    int currencyStoreUnlockLevel = 0;
    int cardPackStoreUnlockLevel = 0;
    // Above these a won amount is shown as rarer: gems, and coins in hours of the city's rent.
    float cardPackHardRarityThreshold = 0;
    float cardPackSoftRarityRPHThreshold1 = 0;
    float cardPackSoftRarityRPHThreshold2 = 0;

    static void Describe(Description& row);
};

// --- what is sold ---

// The requirements that a row refers to. The HUD asks for those of all offers every second, so they are put together
// once for each state of the tables.
class ResolvedRequirements {
public:
    const ShopRequirements& Get(int shopId, int itemId, const std::vector<std::string>& references) const;

private:
    mutable ShopRequirements requirements;
    mutable int tablesRevision = -1;
};

// What offers, card packs and endless items have in common.
struct StoreItemRow : IShopItem {
    int uid = 0;
    std::string name;
    std::vector<int> order;  // group, and place in the group
    bool enabled = false;
    int cost = 0;
    StoreCurrencyType currencyType = StoreCurrencyType::Real;
    std::string adPlacementID;              // an ad takes the place of the price
    std::vector<std::string> itemContent;   // "Hard_S", "12:3"
    std::vector<std::string> requirements;  // evaluated in this order
    int masterItemId = 0;
    std::string containerAssetID;
    std::string containerColor;
    FXRaysType fxRays = FXRaysType::None;
    std::string fxRaysColor;
    std::string customUI;  // JSON

    virtual int ShopId() const = 0;
    virtual CooldownMode GetCooldownMode() const { return CooldownMode::None; }

    int GetUniqueIDNumber() const override { return uid; }
    const std::string& GetUniqueIDString() const override { return name; }
    int GetMasterItemId() const override { return masterItemId; }
    bool IsEnabled() const override { return enabled; }
    int GetCost() const override { return cost; }
    int GetMaxBuyCount() const override { return 0; }
    int GetCurrencyTypeID() const override { return static_cast<int>(currencyType); }
    ShopContents GetItemContent() const override;
    const ShopRequirements& GetShopRequirements() const override {
        return resolvedRequirements.Get(ShopId(), uid, requirements);
    }
    bool IsRecurring() const override { return true; }
    const std::string& GetAdPlacementID() const override { return adPlacementID; }

private:
    ResolvedRequirements resolvedRequirements;
};

// What offers and card packs have besides.
struct TitledStoreItemRow : StoreItemRow {
    CooldownMode cooldownMode = CooldownMode::None;
    std::string uiUniqueId;  // a UIUniqueIdType for the buy button
    GameStoreItemStyle style = GameStoreItemStyle::CurrencyItem;
    std::string text1LocalizationID;
    std::string text1Material;
    std::vector<std::string> text1Color;  // a gradient
    std::string text2LocalizationID;
    std::string text2Material;
    std::vector<std::string> text2Color;
    std::string bonusValue;
    std::string featureContentAssetID;
    std::string midgroundAssetID;

    CooldownMode GetCooldownMode() const override { return cooldownMode; }
};

// An offer.
struct GameStoreStaticData : TitledStoreItemRow {
    GameStoreItemTypeEnum itemType = GameStoreItemTypeEnum::SoftCurrency;
    int maxBuyCount = 0;
    bool recurring = false;
    bool fxBorderPulse = false;
    std::string fxBorderPulseColor;
    bool fxSparkle = false;
    float fxSparkleRate = 0;

    int ShopId() const override { return SHOPID_OFFERS; }
    int GetMaxBuyCount() const override { return maxBuyCount; }
    bool IsRecurring() const override { return recurring; }
    static void Describe(Description& row);
};

struct GameStoreCardPackStaticData : TitledStoreItemRow, IShopPity {
    CityType city = CityType::None;
    int optionCost = 0;
    StoreCurrencyType optionCurrencyType = StoreCurrencyType::Real;
    std::string infoUIUniqueId;
    std::vector<std::string> pityContent;
    int pityCount = 0;
    std::string dispenserAssetID;
    std::string starRatingAssetID;
    std::string popupContainerAssetID;
    std::string popupDisplayAreaAssetID;
    std::string popupText1LocalizationID;
    std::string popupText1Material;
    std::vector<std::string> popupText1Color;
    std::string popupText2LocalizationID;
    std::string popupText2Material;
    std::vector<std::string> popupText2Color;
    FXRaysType popupFXRays = FXRaysType::None;
    std::string popupFXRaysColor;
    std::string capsuleAssetID;

    int ShopId() const override { return SHOPID_CARDPACK; }
    ShopContents GetPityContent() const override;
    int GetPityCount() const override { return pityCount; }
    static void Describe(Description& row);
};

struct GameStoreEndlessItemStaticData : StoreItemRow {
    int tab = 0;
    CityType city = CityType::None;

    int ShopId() const override { return SHOPID_ENDLESS; }
    static void Describe(Description& row);
};

struct GameStoreEndlessTabStaticData : IHasShopRequirements {
    int uid = 0;
    std::string name;
    int order = 0;
    bool enabled = false;
    std::string uiUniqueId;
    int startingEndlessItemID = 0;
    std::vector<std::string> requirements;
    int masterTabId = 0;  // the tab whose chain this one goes on with
    std::string headerLocalizationID;
    std::string headerMaterial;
    std::vector<std::string> headerColor;
    std::string tabTitleLocalizationID;
    std::string tabDescriptionLocalizationID;
    std::string containerAssetID;
    std::string containerColor;
    std::string featureContentAssetID;
    std::string midgroundAssetID;
    FXRaysType fxRays = FXRaysType::None;
    std::string fxRaysColor;

    const ShopRequirements& GetShopRequirements() const override {
        return resolvedRequirements.Get(SHOPID_ENDLESS, uid, requirements);
    }
    static void Describe(Description& row);

private:
    ResolvedRequirements resolvedRequirements;
};

struct InterstitialStaticData {
    int uid = 0;
    GameStoreItemTypeEnum gameStoreItemType = GameStoreItemTypeEnum::SoftCurrency;
    int offerId = 0;
    int priority = 0;            // lowest first
    float cooldownDuration = 0;  // hours

    static void Describe(Description& row);
};

// --- what is given ---

struct StoreContentRow : IShopContent {
    int uid = 0;
    std::vector<std::string> items;  // ids of cards, or the weighted entries of a gacha
    int baseCount = 0;
    ScaleType scaleType = ScaleType::None;
    float scaleFactor = 0;
    float scaleLimit = 0;     // above 0: the amount stops growing there
    float scaleFullFrom = 0;  // above 0: up to there the amount lags behind

    // (base + factor * scale) * multiplier; without a snapshot nothing grows.
    std::uint64_t CalculateTotalCount(const PlayerDataSnapshot* snapshot) const;
    std::uint64_t GetCount() const override;  // for the latest snapshot
    int GetUniqueIDNumber() const override { return uid; }

    WeightedItems<CardSet> GetCardSetWeightedItems() const { return CardSet::GetCardSetWeightedItems(items); }
    WeightedItems<ItemContentGachaSet> GetItemContentGachaWeightedItems() const {
        return ItemContentGachaSet::GetBonusWeightedItems(items);
    }
    bool IsGuaranteedStar() const { return CardSet::IsGuaranteedStarCardSet(items); }
};

struct GameStoreContentStaticData : StoreContentRow {
    StoreRewardType rewardType = StoreRewardType::None;
    std::string name;

    const std::string& GetUniqueIDString() const override { return name; }
    static void Describe(Description& row);
};

// Cards that take the place of a content line once, after a mission.
struct GameStoreContentOverrideStaticData : StoreContentRow {
    std::string completedMissionId;
    std::vector<std::string> cardPackNames;
    std::string contentName;

    const std::string& GetUniqueIDString() const override { return completedMissionId; }
    static void Describe(Description& row);
};

// --- when ---

struct GameStoreRequirementsStaticData : IShopRequirement {
    int uid = 0;
    std::string name;
    RequirementType requirementType = RequirementType::DateTime;
    std::string startDate;               // "2024-05-01"
    std::string startTime;               // "9:30", in UTC
    float hourDuration = 0;              // above 0, a requirement of any type also ends
    std::vector<std::string> startDays;  // of the week or of the month
    // The bounds of a value, or the uids of one or two items of the same shop.
    float numberLow = 0;
    float numberHigh = 0;

    int GetUniqueIDNumber() const override { return uid; }
    const std::string& GetUniqueIDString() const override { return name; }
    bool IsTimeRequirement() const override;
    bool IsDurationRequirement() const override { return hourDuration > 0; }
    DateTime GetStartTime() const override;
    DateTime GetEndTime() const override;
    TimeSpan GetDuration() const override;
    float GetLowValue() const override { return numberLow; }
    float GetHighValue() const override { return numberHigh; }
    static void Describe(Description& row);
};

}  // namespace Velmora
