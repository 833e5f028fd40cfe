/*
 * Checks the shop's calculations and identifiers by calling them directly: rounded odds,
 * discounts, guarantees, ad ids and purchase reports. Only the reports need a TestGame, because
 * they are read back from the message bus after it has stepped; the rest compare plain results
 * with tables of cases.
 */
#include "features/shop/service/shop_utils.h"

#include <gmock/gmock.h>

#include "core/analytics/analytics_message.h"
#include "core/testing/spy.h"
#include "core/testing/test_game.h"
#include "features/shop/backend/purchase_analytics.h"
#include "features/shop/service/shop_timed_item_controller.h"
#include "features/shop/views/info_popups.h"
#include "schema/rows/prices.h"

namespace Velmora {
namespace {

TEST(ShopOdds, HaveOneDecimalAndNeverAddUpToMoreThanAll) {
    using Table = ShopUtils::RarityTable;
    // In the third case rounding gives 66.7 + 33.4 = 100.1, and the surplus 0.1 comes off the
    // first entry. In the fourth it is 0.5 + 99.6, and the surplus comes off the second.
    const std::pair<Table, Table> cases[] = {
        {{1 / 3.0f, 1 / 3.0f, 1 / 3.0f}, {33.3f, 33.3f, 33.3f}},
        {{0.0125f, 0.0375f}, {1.2f, 3.8f}},  // halves go to the even neighbour
        {{0.6666f, 0.3336f}, {66.6f, 33.4f}},
        {{0.0046f, 0.9956f}, {0.5f, 99.5f}},  // the first would fall below 1
    };
    for (const auto& [chances, percents] : cases)
        EXPECT_THAT(ShopUtils::CorrectRoundedOdds(chances),
                    testing::Pointwise(testing::FloatNear(0.001f), percents));
}

// A factor of 3 gives 66.67 and is cut to 66. A factor of 1.25 means exactly 20, but floating
// point may land just below it, and plain truncation would then show 19.
TEST(ShopDiscounts, AreRoundedDownButNotBelowWhatWasMeant) {
    for (const auto& [factor, percent] :
         {std::pair{1.25f, 20}, {2.0f, 50}, {3.0f, 66}, {1.5f, 33}, {5.0f, 80}})
        EXPECT_EQ(ShopUtils::WholePercent(PercentOff(factor)), percent) << factor;
}

TEST(ShopGuarantee, CountsOnlyTheBestRarity) {
    ShopGuarantee best;
    // Rarity 4 replaces 2 and starts over at 1, the five of rarity 3 are ignored, and the last
    // entry adds 2 to make 3.
    for (const auto& [rarity, count] : {std::pair{2, 2}, {4, 1}, {3, 5}, {4, 2}}) best.Add(rarity, count);
    EXPECT_EQ(best.rarity, 4);
    EXPECT_EQ(best.count, 3);
}

TEST(ShopTimedItems, TheirAdsLeadBackToThem) {
    ShopTimedItemController items;
    // The context goes into the ad id only for the pack that each city has for itself; the gems
    // are shared, so their id names no city. GetPackId must undo both forms.
    items.SetContext(UniqueId("London"));
    for (const auto& [item, ad] :
         {std::pair{"ShopFreeTimedItem_FreePack", "Ad_London_ShopFreeTimedItem_FreePack"},
          {"ShopFreeTimedItem_FreeDiamonds", "Ad_ShopFreeTimedItem_FreeDiamonds"}}) {
        EXPECT_EQ(items.GetVideoAdId(UniqueId(item)), UniqueId(ad));
        EXPECT_EQ(ShopTimedItemController::GetPackId(items.GetVideoAdId(UniqueId(item))), UniqueId(item));
    }
}

TEST(ShopReceipts, AreReportedInTheFormOfTheirStore) {
    struct Case {
        const char *store, *receipt, *server, *reportedReceipt, *signature;
    };
    TestGame game;
    const Spy<AnalyticsMessage> reports;
    // GooglePlay wraps receipt and signature in JSON, and text that can't be parsed leaves both
    // empty. For the other stores the receipt passes unchanged and the transaction id stands in as
    // the signature.
    for (const Case& each : {Case{"AppleAppStore", "paid", "APPLE", "paid", "t1"},
                             {"GooglePlay", R"({"json": "paid", "signature": "s1"})", "GOOGLE", "paid", "s1"},
                             {"GooglePlay", "{broken", "GOOGLE", "", ""},
                             {"local", "paid", "fake", "paid", "t1"}}) {
        SendRealMoneyPurchaseAnalytics({.id = "gems",
                                        .price = "0.99",
                                        .currencyCode = "USD",
                                        .receipt = each.receipt,
                                        .transactionId = "t1",
                                        .storeName = each.store},
                                       {});
        game.Step(2);
        std::map<std::string, std::string> texts;
        for (const AnalyticsData& data : reports.Last().event->Data()) {
            // Only text values are kept. A key that is absent reads as an empty string below, so
            // the broken receipt passes whether its fields are empty or left out.
            if (const auto* text = std::get_if<std::string>(&data.Value())) texts[data.Key()] = *text;
        }
        EXPECT_EQ(texts["transactionServer"], each.server);
        EXPECT_EQ(texts["transactionReceipt"], each.reportedReceipt) << each.receipt;
        EXPECT_EQ(texts["transactionReceiptSignature"], each.signature) << each.receipt;
    }
}

}  // namespace
}  // namespace Velmora
