/*
 * Ties the column names of the store's tables to the members of the row structs. Each Describe
 * function fills a Description with pairs of name and member pointer, and the helper templates
 * list the columns that several row types share, so a shared column is added in one place. The
 * included enum kinds decide how enum members are read from text. Only stored columns are listed:
 * requirements and contents are kept as references here and looked up later through the database.
 */
#include "store/database/store_records.h"

#include "store/database/store_enum_kinds.h"

namespace Velmora {

namespace {

// The members of a base are named through the class of the whole row, which is what a description points at.
template <class Row>
struct RowFields {
    // A reference, so the helper can be passed by value and its copies still fill the same
    // Description.
    Description& description;

    // Base is deduced from the pointer: &Row::uid on an offer has the type int StoreItemRow::*,
    // because uid is declared in that base.
    template <class Value, class Base>
    void Add(std::string_view name, Value Base::* member) {
        // The cast from a base's member pointer to the row's own type is the language's normal
        // widening and keeps the same member.
        description.Add(name, static_cast<Value Row::*>(member));
    }
};

// Works for any row derived from StoreItemRow. A column added here appears in the tables of
// offers, card packs and endless items alike.
template <class Row>
void DescribeItem(RowFields<Row> row) {
    row.Add("Uid", &Row::uid);
    row.Add("Name", &Row::name);
    // A list of numbers. VerifyRow wants at least two of them, except for endless items.
    row.Add("Order", &Row::order);
    row.Add("Enabled", &Row::enabled);
    row.Add("Cost", &Row::cost);
    row.Add("CurrencyType", &Row::currencyType);
    row.Add("AdPlacementID", &Row::adPlacementID);
    row.Add("ItemContent", &Row::itemContent);
    // Fills only the references. GetShopRequirements turns them into requirement objects and does
    // so again when the tables' revision changes.
    row.Add("Requirements", &Row::requirements);
    row.Add("MasterItemId", &Row::masterItemId);
    row.Add("ContainerAssetID", &Row::containerAssetID);
    row.Add("ContainerColor", &Row::containerColor);
    row.Add("FXRays", &Row::fxRays);
    row.Add("FXRaysColor", &Row::fxRaysColor);
    row.Add("CustomUI", &Row::customUI);
}

// Adds the shared columns first, then those of TitledStoreItemRow, so callers must not call
// DescribeItem as well.
template <class Row>
void DescribeTitledItem(RowFields<Row> row) {
    DescribeItem(row);
    // Read as an open enum, so a number outside CooldownMode still loads. Endless items lack this
    // column and report None.
    row.Add("CooldownMode", &Row::cooldownMode);
    row.Add("UIUniqueId", &Row::uiUniqueId);
    row.Add("Style", &Row::style);
    row.Add("Text1LocalizationID", &Row::text1LocalizationID);
    row.Add("Text1Material", &Row::text1Material);
    row.Add("Text1Color", &Row::text1Color);
    row.Add("Text2LocalizationID", &Row::text2LocalizationID);
    row.Add("Text2Material", &Row::text2Material);
    row.Add("Text2Color", &Row::text2Color);
    row.Add("BonusValue", &Row::bonusValue);
    row.Add("FeatureContentAssetID", &Row::featureContentAssetID);
    row.Add("MidgroundAssetID", &Row::midgroundAssetID);
}

// Shared by content lines and their overrides. The scale columns feed CalculateTotalCount.
template <class Row>
void DescribeContent(RowFields<Row> row) {
    row.Add("Uid", &Row::uid);
    row.Add("Items", &Row::items);
    row.Add("BaseCount", &Row::baseCount);
    // Also an open enum: an unknown number loads, and ScaleOf then gives no scale, so the amount
    // stays at its base.
    row.Add("ScaleType", &Row::scaleType);
    row.Add("ScaleFactor", &Row::scaleFactor);
    // The limit is applied before ScaleFullFrom. With a limit of 50 and a full-from of 100, the
    // amount never reaches its full rate.
    row.Add("ScaleLimit", &Row::scaleLimit);
    row.Add("ScaleFullFrom", &Row::scaleFullFrom);
}

}  // namespace

// The names in quotes must match the tables' columns exactly, while the members can be renamed
// freely.
void GameStoreConfigStaticData::Describe(Description& row) {
    using Row = GameStoreConfigStaticData;
    row.Add("Uid", &Row::uid);
    row.Add("Name", &Row::name);
    row.Add("UseNewGameStore", &Row::useNewGameStore);
    row.Add("EnableOffers", &Row::enableOffers);
    row.Add("EnableCardPacks", &Row::enableCardPacks);
    row.Add("EnableEndless", &Row::enableEndless);
    // Counted in minutes, whereas the alert below is in hours. VerifyRow rejects either if it is
    // not finite.
    row.Add("RefetchStoreFromCloudInMinutes", &Row::refetchStoreFromCloudInMinutes);
    row.Add("TimerRemainingAlertInHours", &Row::timerRemainingAlertInHours);
    row.Add("CurrencyStoreUnlockLevel", &Row::currencyStoreUnlockLevel);
    row.Add("CardPackStoreUnlockLevel", &Row::cardPackStoreUnlockLevel);
    row.Add("CardPackHardRarityThreshold", &Row::cardPackHardRarityThreshold);
    row.Add("CardPackSoftRarityRPHThreshold1", &Row::cardPackSoftRarityRPHThreshold1);
    row.Add("CardPackSoftRarityRPHThreshold2", &Row::cardPackSoftRarityRPHThreshold2);
}

void GameStoreStaticData::Describe(Description& row) {
    using Row = GameStoreStaticData;
    // The row type is spelled out because it can't be deduced from a braced argument.
    DescribeTitledItem<Row>({row});
    row.Add("ItemType", &Row::itemType);
    // Offers alone have this column and Recurring. Card packs and endless items use the defaults
    // of StoreItemRow: no limit, and always recurring.
    row.Add("MaxBuyCount", &Row::maxBuyCount);
    row.Add("Recurring", &Row::recurring);
    row.Add("FXBorderPulse", &Row::fxBorderPulse);
    row.Add("FXBorderPulseColor", &Row::fxBorderPulseColor);
    row.Add("FXSparkle", &Row::fxSparkle);
    row.Add("FXSparkleRate", &Row::fxSparkleRate);
}

// A card pack has all the titled columns as well as its own. The pity columns serve its second
// base, IShopPity.
void GameStoreCardPackStaticData::Describe(Description& row) {
    using Row = GameStoreCardPackStaticData;
    DescribeTitledItem<Row>({row});
    row.Add("City", &Row::city);
    row.Add("OptionCost", &Row::optionCost);
    row.Add("OptionCurrencyType", &Row::optionCurrencyType);
    row.Add("InfoUIUniqueId", &Row::infoUIUniqueId);
    // References in the same form as ItemContent, resolved by the same database call in
    // GetPityContent.
    row.Add("PityContent", &Row::pityContent);
    row.Add("PityCount", &Row::pityCount);
    row.Add("DispenserAssetID", &Row::dispenserAssetID);
    row.Add("StarRatingAssetID", &Row::starRatingAssetID);
    row.Add("PopupContainerAssetID", &Row::popupContainerAssetID);
    row.Add("PopupDisplayAreaAssetID", &Row::popupDisplayAreaAssetID);
    row.Add("PopupText1LocalizationID", &Row::popupText1LocalizationID);
    row.Add("PopupText1Material", &Row::popupText1Material);
    row.Add("PopupText1Color", &Row::popupText1Color);
    row.Add("PopupText2LocalizationID", &Row::popupText2LocalizationID);
    row.Add("PopupText2Material", &Row::popupText2Material);
    row.Add("PopupText2Color", &Row::popupText2Color);
    row.Add("PopupFXRays", &Row::popupFXRays);
    row.Add("PopupFXRaysColor", &Row::popupFXRaysColor);
    row.Add("CapsuleAssetID", &Row::capsuleAssetID);
}

// Starts from DescribeItem rather than DescribeTitledItem, since endless items have no texts,
// style or cooldown.
void GameStoreEndlessItemStaticData::Describe(Description& row) {
    using Row = GameStoreEndlessItemStaticData;
    DescribeItem<Row>({row});
    row.Add("Tab", &Row::tab);
    row.Add("City", &Row::city);
}

// A tab is not a StoreItemRow, so its columns are listed in full even where the names are the
// same.
void GameStoreEndlessTabStaticData::Describe(Description& row) {
    using Row = GameStoreEndlessTabStaticData;
    row.Add("Uid", &Row::uid);
    row.Add("Name", &Row::name);
    // A single number here, unlike the list that items have under the same name.
    row.Add("Order", &Row::order);
    row.Add("Enabled", &Row::enabled);
    row.Add("UIUniqueId", &Row::uiUniqueId);
    row.Add("StartingEndlessItemID", &Row::startingEndlessItemID);
    // Resolved under SHOPID_ENDLESS with the tab's own uid in place of an item's.
    row.Add("Requirements", &Row::requirements);
    row.Add("MasterTabId", &Row::masterTabId);
    row.Add("HeaderLocalizationID", &Row::headerLocalizationID);
    row.Add("HeaderMaterial", &Row::headerMaterial);
    row.Add("HeaderColor", &Row::headerColor);
    row.Add("TabTitleLocalizationID", &Row::tabTitleLocalizationID);
    row.Add("TabDescriptionLocalizationID", &Row::tabDescriptionLocalizationID);
    row.Add("ContainerAssetID", &Row::containerAssetID);
    row.Add("ContainerColor", &Row::containerColor);
    row.Add("FeatureContentAssetID", &Row::featureContentAssetID);
    row.Add("MidgroundAssetID", &Row::midgroundAssetID);
    row.Add("FXRays", &Row::fxRays);
    row.Add("FXRaysColor", &Row::fxRaysColor);
}

void InterstitialStaticData::Describe(Description& row) {
    using Row = InterstitialStaticData;
    row.Add("Uid", &Row::uid);
    row.Add("GameStoreItemType", &Row::gameStoreItemType);
    row.Add("OfferId", &Row::offerId);
    row.Add("Priority", &Row::priority);
    row.Add("CooldownDuration", &Row::cooldownDuration);
}

// Name is the text id of the line, which GetUniqueIDString returns.
void GameStoreContentStaticData::Describe(Description& row) {
    using Row = GameStoreContentStaticData;
    DescribeContent<Row>({row});
    row.Add("RewardType", &Row::rewardType);
    row.Add("Name", &Row::name);
}

// There is no RewardType column. The text id of such a row is its mission, and ContentName is a
// separate column.
void GameStoreContentOverrideStaticData::Describe(Description& row) {
    using Row = GameStoreContentOverrideStaticData;
    DescribeContent<Row>({row});
    row.Add("CompletedMissionId", &Row::completedMissionId);
    row.Add("CardPackNames", &Row::cardPackNames);
    row.Add("ContentName", &Row::contentName);
}

// One set of columns serves all requirement types, so what a column means depends on
// RequirementType.
void GameStoreRequirementsStaticData::Describe(Description& row) {
    using Row = GameStoreRequirementsStaticData;
    row.Add("Uid", &Row::uid);
    row.Add("Name", &Row::name);
    row.Add("RequirementType", &Row::requirementType);
    row.Add("StartDate", &Row::startDate);
    row.Add("StartTime", &Row::startTime);
    // Any value above 0 makes the row a duration requirement too, whatever its type, and so a
    // candidate for the item's remaining time.
    row.Add("HourDuration", &Row::hourDuration);
    row.Add("StartDays", &Row::startDays);
    // These can hold item uids, and a float keeps whole numbers exactly only up to 16777216.
    row.Add("NumberLow", &Row::numberLow);
    row.Add("NumberHigh", &Row::numberHigh);
}

}  // namespace Velmora
