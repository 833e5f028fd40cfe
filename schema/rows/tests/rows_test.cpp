/*
 * Pins down how table rows are read: lookups by level and range, discounts, soft currency packs,
 * reward quantities and copies, and the JSON form of settings. Most tests fill a row by hand and
 * compare exact results, with the edges of each rule among the cases.
 */
#include <gtest/gtest.h>

#include <memory>
#include <nlohmann/json.hpp>

#include "schema/database/auction/auction_city_level_ranges.h"
#include "schema/database/copy_per_rarity_data.h"
#include "schema/database/events/reward_per_bracket_rank.h"
#include "schema/database/minigames/time_based_minigame_settings.h"
#include "schema/database/shop_soft_currency_exchange_item.h"
#include "schema/rows/lookup.h"
#include "schema/rows/prices.h"
#include "schema/rows/rewards.h"

namespace Velmora {
namespace {

TEST(Lookup, LevelsStayWithinTheirList) {
    std::vector<std::uint64_t> prices{10, 20, 30};
    EXPECT_EQ(AtLevel(prices, 1), 10u);
    // An unsigned level has to work as well as a signed one.
    EXPECT_EQ(AtLevel(prices, 3u), 30u);
    // Levels outside the list take its nearest end, 9 the last entry and 0 the first.
    EXPECT_EQ(AtLevel(prices, 9), 30u);
    EXPECT_EQ(AtLevel(prices, 0), 10u);
    EXPECT_EQ(AtLevel(std::vector<std::uint64_t>{}, 1), 0u);
}

TEST(Lookup, FirstRangeThatHoldsTheValueWins) {
    auto row = [](int min, int max) {
        auto range = std::make_shared<AuctionCityLevelRanges>();
        range->minLevel = min;
        range->maxLevel = max;
        return range;
    };
    std::vector rows{row(1, 5), row(5, 9), row(12, 20)};
    auto find = [&](int level) {
        return FirstHolding(level, rows, &AuctionCityLevelRanges::minLevel,
                            &AuctionCityLevelRanges::maxLevel);
    };
    // Both of the first two ranges hold 5, so the order of the rows decides.
    EXPECT_EQ(find(5), rows[0]);
    EXPECT_EQ(find(9), rows[1]);
    EXPECT_EQ(find(12), rows[2]);
    // 10 falls in the gap between the ranges.
    EXPECT_EQ(find(10), nullptr);
    EXPECT_EQ(find(0), nullptr);
}

TEST(Prices, OnlyADearerFullPriceIsADiscount) {
    EXPECT_EQ(PercentOff(0), 0);
    EXPECT_EQ(PercentOff(1), 0);
    // At twice the price, half of the full price is saved.
    EXPECT_EQ(PercentOff(2), 50);
}

TEST(Prices, SoftCurrencyFollowsTheRentInWholeSteps) {
    struct Case {
        float rent, factor;
        std::uint32_t interval, least;
        std::uint64_t amount;
    };
    // The worth is rent times factor, rounded up to the next step and never below the least: 350.5
    // times 2 is 701 and gives 750, while 700 is already a whole step and stays. A step of 0
    // counts as 1, so 7.2 gives 8. Without a positive rent the least is paid.
    for (const Case& c : std::vector<Case>{
             {350.5f, 2, 50, 500, 750},
             {350, 2, 50, 500, 700},
             {1234.5f, 1, 100, 1000, 1300},
             {7.2f, 1, 0, 0, 8},
             {1000, 0.1f, 10, 0, 100},  // 0.1 as a float is a little more, which must not add a step
             {0, 3, 100, 40, 40},
             {10, 3, 100, 500, 500},
             {-5, 3, 100, 7, 7},
             {16777216, 1000, 1, 0, 16777220000},  // seven digits
             {1e10f, 1e5f, 4000000000u, 0, 1000000000000000},
         }) {
        ShopSoftCurrencyExchangeItem pack;
        pack.rentPerHourFactor = c.factor;
        pack.roundingInterval = c.interval;
        pack.minSoftCurrency = c.least;
        EXPECT_EQ(SoftCurrencyAmount(pack, c.rent), c.amount) << c.rent << " for " << c.factor;
    }
}

TEST(Rewards, ScaleInSinglePrecision) {
    // 151.5 is cut, not rounded.
    EXPECT_EQ(ScaledQuantity(101, 1.5f), 151u);
    // Zero and negative multipliers count as none.
    EXPECT_EQ(ScaledQuantity(101, 0), 101u);
    EXPECT_EQ(ScaledQuantity(101, -2), 101u);
    EXPECT_EQ(CofferQuantity(3, -1.5f), 4u);
    // Halves go to the even neighbour: 2.5 gives 2, and 3.5 below gives 4.
    EXPECT_EQ(CofferQuantity(5, 0.5f), 2u);
    EXPECT_EQ(CofferQuantity(7, 0.5f), 4u);
    // The quantity has no exact float, so it changes even with a multiplier of 1.
    EXPECT_EQ(CofferQuantity(16777217, 1), 16777216u);
    EXPECT_EQ(CofferQuantity(5, 0), 0u);
}

TEST(Rewards, FilledSlotsOfARankCount) {
    RewardPerBracketRank row;
    row.reward1UniqueId = "First";
    row.reward1Quantity = 0;
    row.reward3UniqueId = "Third";
    row.reward3Quantity = -4;
    // This slot has a quantity but no id, so it must not show up.
    row.reward4Quantity = 9;
    auto rewards = RewardsOf(row);
    // The first slot stays despite its quantity of 0.
    ASSERT_EQ(rewards.size(), 2u);
    EXPECT_EQ(rewards[0].id, UniqueId("First"));
    EXPECT_EQ(rewards[1].id, UniqueId("Third"));
    EXPECT_EQ(rewards[1].quantity, 0u);  // a debt would become an enormous gift
}

TEST(Rewards, EveryCardBringsACopy) {
    CopyPerRarityData row;
    row.rarity2Min = 2;
    row.rarity2Max = 4;
    // Bounds that were never set are raised to one copy.
    EXPECT_EQ(CopiesOf(row, 1), std::pair(1, 1));
    EXPECT_EQ(CopiesOf(row, 2), std::pair(2, 4));
    // No columns exist for six stars, so the fallback answers.
    EXPECT_EQ(CopiesOf(row, 6), std::pair(1, 1));
}

// The mini-games read these settings by the names of their fields.
TEST(Minigames, GetTheirSettingsAsJson) {
    TimeBasedMinigameSettings settings;
    settings.uniqueId = "MinigameConfigTimeBased_Electric";
    settings.extraTimeCurrencyType = CurrencyType::HardCurrency;
    settings.extraTimeAmount = 30;
    // Parsing first makes spacing and member order irrelevant. The enum must appear by name, and
    // fields left at their defaults must be absent.
    EXPECT_EQ(nlohmann::json::parse(settings.ToString()),
              nlohmann::json({{"uniqueId", "MinigameConfigTimeBased_Electric"},
                              {"extraTimeCurrencyType", "HardCurrency"},
                              {"extraTimeAmount", 30}}));
}

}  // namespace
}  // namespace Velmora
