/*
 * Checks single rows and throws an ArgumentError at the first rule that fails, naming the row's
 * uid.
 */
#include "store/database/store_tables.h"

namespace Velmora {
namespace {

// The fault completes the sentence, as in "row 12 has a negative Cost".
void Require(bool holds, int uid, std::string_view fault) {
    if (!holds) throw ArgumentError(Format("row {0} {1}", uid, fault));
}

void RequireFinite(int uid, std::initializer_list<float> numbers) {
    for (const float number : numbers) Require(std::isfinite(number), uid, "has a number that is too large");
}

}  // namespace

void VerifyRow(const GameStoreConfigStaticData& row) {
    RequireFinite(row.uid, {row.refetchStoreFromCloudInMinutes, row.timerRemainingAlertInHours});
}

void VerifyRow(const StoreItemRow& row) {
    Require(row.cost >= 0, row.uid, "has a negative Cost");
    // A free or ad-paid item may keep Real, but a cost of 5 in Real without an ad is rejected.
    Require(row.cost == 0 || row.NeedsAd() || row.currencyType != StoreCurrencyType::Real, row.uid,
            "has a Cost, but no CurrencyType of the wallet");
    Require(row.ShopId() == SHOPID_ENDLESS || row.order.size() >= 2, row.uid,
            "needs two numbers as its Order");
}

void VerifyRow(const GameStoreContentStaticData& row) {
    RequireFinite(row.uid, {row.scaleFactor});
    // Only for these types are the items weighted entries. Finite weights can still add up to
    // infinity, so the total is tested.
    if (row.rewardType == StoreRewardType::CardGacha || row.rewardType == StoreRewardType::ItemContentGacha)
        RequireFinite(row.uid, {GetTotalWeight(ParseWeightedItemStringArray(row.items))});
}

void VerifyRow(const GameStoreRequirementsStaticData& row) {
    RequireFinite(row.uid, {row.hourDuration, row.numberLow, row.numberHigh});
}

}  // namespace Velmora
