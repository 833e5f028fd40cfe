/*
 * Drives the store through whole purchases and compares the outcome string of each with what it
 * left behind: gems, coins, cards, cooldowns and purchase records. StoreGame supplies the running
 * game; tests swap its tables or the bridge connectors, then step, restart, travel or kill it to
 * see which state survives. Later tests judge the economy instead, with Appraiser turning the
 * contents of offers into coins. Connectors and tables are shared through singletons and
 * Current(), so a test changes them after building its StoreGame. Where a test alters what a
 * connector reports about the player, it asks for a new player snapshot before it reads the offers
 * again.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/actions/game_action_message.h"
#include "data/save/save_service.h"
#include "engine/device/rewarded_ads.h"
#include "store/bridges/ads_bridge.h"
#include "store/bridges/reward_bridge.h"
#include "store/core/tests/store_game.h"
#include "store/shop/cooldowns.h"

namespace Velmora {
namespace {

using testing::ElementsAre;

// Takes the request and never calls the OnPackedRewardSent callback, so a purchase that waits for
// its rewards is left without an answer.
struct SilentRewards : Tracked, RewardBridgeConnector {
    void SendOpenCardPackMessage(const std::string&) override {}
    void SendPackedReward(const PackedReward&, OnPackedRewardSent) override {}
};

// The cast is to a reference, so it throws std::bad_cast if the current ad service is not the
// local one.
LocalRewardedAds& Ads() {
    return dynamic_cast<LocalRewardedAds&>(RewardedAds::Current());
}

// Makes ads finish without a sheet or a delay, then asks for the status of each placement that the
// three shops use. The steps at the end give the answers time to arrive, so call this before
// buying anything that needs an ad.
void AskForAds(StoreGame& game) {
    Ads().showsSheet = false;
    Ads().delay = 0;
    for (const int shop : {SHOPID_OFFERS, SHOPID_CARDPACK, SHOPID_ENDLESS}) {
        for (const ShopItemPtr& item : game.Shop().GetAllShopItem(shop)) {
            if (item->NeedsAd()) AdsBridge::Instance().UpdateVideoAdStatus(item->GetAdPlacementID());
        }
    }
    game.Step(5);
}

// VideoGems can be bought only after FreeGems, and each of the two goes once a day. The order of
// the purchases is what is tested here, so moving one changes the outcomes expected after it.
TEST(StorePurchases, FreeGemsTurnIntoTheirFollowUpAndComeBackTheNextDay) {
    StoreGame game;
    AskForAds(game);
    const auto gems = game.Gems();
    const auto video = GameStoreDatabase::Current().TryGetOffersItemData(game.VideoGems);

    EXPECT_EQ(game.Buy(SHOPID_OFFERS, game.VideoGems), "ItemNotAvailable");
    EXPECT_EQ(game.Buy(SHOPID_OFFERS, game.FreeGems), "Bought");
    EXPECT_EQ(game.Buy(SHOPID_OFFERS, game.FreeGems), "ItemNotAvailable");
    // Buying the free gems must open the follow-up without starting the follow-up's own cooldown.
    EXPECT_FALSE(IsInCooldown(*video));

    Ads().isAvailable = false;
    EXPECT_EQ(game.Buy(SHOPID_OFFERS, game.VideoGems), "AdNotAvailable");
    // The 5 gems are those of the free offer alone: the attempt without an ad gave nothing. The
    // video then adds 3, which makes the 8 below.
    EXPECT_EQ(game.Gems(), gems + 5);
    Ads().isAvailable = true;
    EXPECT_EQ(game.Buy(SHOPID_OFFERS, game.VideoGems), "Bought");
    EXPECT_EQ(game.Buy(SHOPID_OFFERS, game.VideoGems), "ItemNotAvailable");
    EXPECT_EQ(game.Gems(), gems + 8);

    // Restart takes the seconds that pass while the game is closed. Ten hours after the purchase
    // 14 of 24 are left, and the second restart uses up exactly those.
    game.Restart(10 * 3600);
    game.WaitForStore();
    EXPECT_NEAR(RemainingCooldown(*video).TotalHours(), 14, 0.01);
    game.Restart(14 * 3600);
    game.WaitForStore();
    EXPECT_EQ(game.Buy(SHOPID_OFFERS, game.FreeGems), "Bought");

    // One that doesn't recur is gone when its time is up, though a screen may still show it.
    game.ReplaceTable("GameStoreData", R"("50": {"Uid": 50, "Enabled": true, "Order": [1, 1],
                                                 "ItemContent": ["Hard"], "Requirements": ["Hours8"]})");
    EXPECT_EQ(game.Shop().GetAvailableShopItem(SHOPID_OFFERS, true).size(), 1u);
    // One second past the eight hours of the requirement, so that the check doesn't sit on the
    // boundary itself.
    game.Away(8 * 3600 + 1);
    game.WaitUntilPlayable();
    game.WaitForStore();
    EXPECT_EQ(game.Buy(SHOPID_OFFERS, 50), "ItemNotAvailable");
}

TEST(StorePurchases, ACardPackTakesItsPriceGivesItsCardsAndFollowsTheStory) {
    StoreGame game;
    // One token and enough gems: the first pack is paid with the token, and the same pack for gems
    // is refused until that token is gone.
    game.Play("- give: {gems: 100, Resource_BronzeGachaTicket_Currency: 1}");
    game.Step(10);
    const auto gems = game.Gems();
    const int cards = game.Cards();
    Spy<GameActionMessage> actions;

    EXPECT_EQ(game.Buy(SHOPID_CARDPACK, game.BronzePackForGems),
              "ItemNotAvailable");  // while there is a token
    EXPECT_EQ(game.Buy(SHOPID_CARDPACK, game.BronzePack), "Bought");
    EXPECT_EQ(game.rewards.highestCardRarity, 1);  // nothing else is unlocked yet
    // Packs can contain gems themselves. The winnings are read after each purchase and summed,
    // because the balance below shows price and winnings together.
    auto won = game.rewards.AmountOf(StoreCurrencyType::Hard);
    EXPECT_EQ(game.Buy(SHOPID_CARDPACK, game.BronzePackForGems), "Bought");
    won += game.rewards.AmountOf(StoreCurrencyType::Hard);
    // Only the second pack cost gems, so 10 is taken off once: with 100 gems and 5 won in all, 95
    // remain.
    EXPECT_EQ(game.Gems(), gems - 10 + won);
    // Two packs of three cards each.
    EXPECT_EQ(game.Cards(), cards + 6);
    // The pack for gems counts towards the pity of the pack for tokens: one purchase of each gives
    // 2 on the record of BronzePack.
    EXPECT_EQ(game.RecordOf(SHOPID_CARDPACK, game.BronzePack).currentPityCount, 2);
    EXPECT_EQ(std::ranges::count_if(actions.Messages(),
                                    [](const auto& action) {
                                        return action->Verb() == UniqueId::Create<Tags::Open>() &&
                                               action->Goal().Is(Tags::Pack);
                                    }),
              2);

    // The mission's cards wait for a purchase that succeeds, and come once.
    GameActionMessage::Broadcast<Tags::Complete>(Bus(), {UniqueId("AC_Mission_S01_C01_E02_M01")});
    game.Step(5);
    // Has to come before the purchase that logs the error.
    ExpectLog("GiveItemError");
    // Since this connector never confirms, the purchase fails at the point where rewards are
    // handed over. The mission's cards must outlast both that failure and the restart after it.
    SilentRewards silent;
    RewardBridge::Instance().SetConnector(&silent);
    EXPECT_EQ(game.Buy(SHOPID_CARDPACK, game.BronzePackForGems), "GiveItemError");
    game.Restart();
    game.WaitForStore();
    EXPECT_EQ(game.Buy(SHOPID_CARDPACK, game.BronzePackForGems), "Bought");
    // ElementsAre checks the order as well as the cards, so the mission's three must arrive in
    // just this sequence and fill the whole pack.
    EXPECT_THAT(game.rewards.rewardedCards,
                ElementsAre(testing::Field(&StoreCardData::uniqueId, "AC_House_s1_Rowhouse"),
                            testing::Field(&StoreCardData::uniqueId, "AC_Business_s1_Icecream"),
                            testing::Field(&StoreCardData::uniqueId, "AC_House_s1_Bungalow")));
    EXPECT_EQ(game.Buy(SHOPID_CARDPACK, game.BronzePackForGems), "Bought");
    EXPECT_EQ(game.rewards.rewardedCards.size(), 3u);
}

TEST(StorePurchases, WhatFailsCostsNothingAndGivesNothing) {
    StoreGame game;
    game.Play("- give: {gems: 100}");
    // Ghost names a card that can't be given, Loop lists itself as its own draw, and Draw leads to
    // Coins. Each failing sale below picks its fault from here.
    game.ReplaceTable("GameStoreContentData", R"(
        "1": {"Uid": 1, "Name": "Coins", "RewardType": "SoftCurrency", "BaseCount": 100},
        "2": {"Uid": 2, "Name": "Ghost", "RewardType": "Card", "BaseCount": 1, "Items": ["AC_House_s1_Ghost"]},
        "3": {"Uid": 3, "Name": "Loop", "RewardType": 9, "BaseCount": 1, "Items": ["Loop[1]"]},
        "4": {"Uid": 4, "Name": "Draw", "RewardType": 9, "BaseCount": 1, "Items": ["Coins[1]"]})");
    // Replaces the whole offers table with a single row, uid 1, and buys it at once. Each call
    // therefore sets both price and contents anew.
    const auto sell = [&](int cost, const std::string& content) {
        game.ReplaceTable(
            "GameStoreData",
            R"("1": {"Uid": 1, "Enabled": true, "Order": [1, 1], "CurrencyType": "Hard", "Cost": )" +
                std::to_string(cost) + R"(, "ItemContent": )" + content + "}");
        return game.Buy(SHOPID_OFFERS, 1);
    };
    game.Step(10);
    const auto gems = game.Gems(), coins = game.Coins();
    for (const char* error : {"GiveItemError", "AC_House_s1_Ghost", "draws itself", "gives nothing"})
        ExpectLog(error);

    // One gem more than the balance, the smallest price that must be refused.
    EXPECT_EQ(sell(gems + 1, R"(["Coins"])"), "InsufficientFunds");
    // Coins stands before the faulty line on purpose: if lines were handed out one by one until
    // one failed, the coin balance checked below would have grown.
    EXPECT_EQ(sell(10, R"(["Coins", "Ghost"])"), "GiveItemError");
    EXPECT_EQ(sell(10, R"(["Coins", "Loop"])"), "GiveItemError");
    EXPECT_EQ(sell(10, R"(["Unknown"])"), "GiveItemError");
    EXPECT_EQ(game.Gems(), gems);
    EXPECT_EQ(game.Coins(), coins);
    // A failed attempt must not use up one of the purchases that the player is allowed.
    EXPECT_EQ(game.RecordOf(SHOPID_OFFERS, 1).currentPurchaseWindowCount, 0);

    // The whole balance may be spent; and what a gacha draws has no multiplier of another line.
    EXPECT_EQ(sell(gems, R"(["Coins:3", "Draw", "1:2"])"), "Bought");
    EXPECT_EQ(game.Gems(), 0u);
    // "Coins:3" gives 300, Draw gives 100, and "1:2" names Coins by its uid and gives 200, 600 in
    // all. Had Draw inherited the 3 of the line before it, the sum would be 800.
    EXPECT_EQ(game.Coins(), coins + 600);
}

TEST(StorePurchases, NeitherTravelNorAKillPartsThePriceFromTheGoods) {
    StoreGame game;
    game.Play("- give: {gems: 200}");
    game.Wait(2);
    const auto gems = game.Gems();
    const int cards = game.Cards();

    // Holds the purchase open between payment and goods: the price of 10 is gone and the loading
    // view is up, yet nothing has been given. Leaving the city in that state has to end the
    // purchase and return the gems.
    SilentRewards silentRewards;
    RewardBridge::Instance().SetConnector(&silentRewards);
    game.BeginPurchase(SHOPID_CARDPACK, game.BronzePackForGems);
    game.Step(30);
    ASSERT_EQ(game.Gems(), gems - 10);
    ASSERT_TRUE(game.IsLoadingViewUp());
    game.Travel("London");
    EXPECT_EQ(game.outcome, "ItemNotAvailable");
    EXPECT_FALSE(game.IsLoadingViewUp());
    EXPECT_EQ(game.Gems(), gems);
    game.Travel("AC");

    // The same gap one stage further on, at the card inventory, and ended by a kill instead of
    // travel. No code runs at that moment to refund the price, so the state loaded afterwards must
    // still have the gems.
    SilentInventory silentInventory;
    CardInventoryBridge::Instance().SetConnector(&silentInventory);
    game.BeginPurchase(SHOPID_CARDPACK, game.BronzePackForGems);
    game.Wait(3);
    game.KillAndRestart();
    game.WaitForStore();
    EXPECT_EQ(game.Gems(), gems);
    EXPECT_EQ(game.Cards(), cards);

    // Killed before the game has saved, in the very frame in which it has, and later.
    constexpr int UntilStored = -1;
    // Each kill may keep or lose the purchase, as long as it does so entirely. Without this flag
    // the loop would also pass if no purchase were ever saved.
    bool hasKeptOne = false;
    for (const int frames : {0, 20, UntilStored, 150}) {
        SCOPED_TRACE(frames);
        const auto gemsBefore = game.Gems();
        const int cardsBefore = game.Cards();
        // The pity count is compared too, since it must be kept or lost together with the gems and
        // the cards.
        const int pityBefore = game.RecordOf(SHOPID_CARDPACK, game.BronzePack).currentPityCount;
        game.BeginPurchase(SHOPID_CARDPACK, game.BronzePackForGems);
        ASSERT_EQ(game.outcome, "Bought");
        const auto gemsAfter = game.Gems();
        const SaveService& saves = *SaveService::Instance();
        // The timestamp is read after the purchase, so the change waited for is a save that came
        // later. StepUntil stops in the frame in which it appears, and the kill follows directly.
        if (const auto stored = saves.StoredTimestamp(); frames == UntilStored)
            game.StepUntil([&] { return saves.StoredTimestamp() != stored; });
        else
            game.Step(frames);
        game.KillAndRestart();
        game.WaitForStore();
        // The gem balance decides which of the two outcomes took place; cards and pity must then
        // agree with it. A kept purchase shows gemsAfter, 3 more cards and 1 more pity, a lost one
        // shows the values from before.
        const bool isKept = game.Gems() != gemsBefore;
        EXPECT_EQ(game.Gems(), isKept ? gemsAfter : gemsBefore);
        EXPECT_EQ(game.Cards(), cardsBefore + (isKept ? 3 : 0));
        EXPECT_EQ(game.RecordOf(SHOPID_CARDPACK, game.BronzePack).currentPityCount, pityBefore + isKept);
        hasKeptOne |= isKept;
    }
    EXPECT_TRUE(hasKeptOne);
}

TEST(StorePurchases, AChainOfSixEndlessOffersWrapsAndStepsOverDisabledOnes) {
    StoreGame game;
    // Writes the rows 100 to 105, each enabled unless its uid equals the argument. Passing 0
    // matches none of them and so enables the whole chain.
    const auto setChain = [&](int disabled) {
        std::string rows;
        for (int uid = 100; uid < 106; ++uid) {
            const std::string id = std::to_string(uid);
            rows += (rows.empty() ? "\"" : ",\"") + id + R"(": {"Tab": 1, "ItemContent": ["Hard"], "Uid": )" +
                    id + R"(, "MasterItemId": )" + id + R"(, "Enabled": )" +
                    (uid == disabled ? "false}" : "true}");
        }
        game.ReplaceTable("GameStoreEndlessItemData", rows);
    };
    // The second tab asks for level 8, which this player doesn't have. That is why the helper
    // below expects a single available tab and reads tab 1.
    game.ReplaceTable("GameStoreEndlessTabData", R"(
        "1": {"Uid": 1, "Name": "Open", "Enabled": true, "StartingEndlessItemID": 100},
        "2": {"Uid": 2, "Name": "Later", "Enabled": true, "StartingEndlessItemID": 200, "Requirements": ["Level8"]})");
    EndlessShopHandler& endless = *game.Store().EndlessShop();
    const auto current = [&] {
        EXPECT_EQ(endless.GetAvailableEndlessTabConfigs().size(), 1u);
        return endless.GetCurrentItemPerTabs().at(1).currentItem;
    };
    // Records the item that is current after each purchase, not the one bought: a walk that starts
    // at 100 begins with 101.
    const auto walk = [&](int steps) {
        std::vector<int> reached;
        while (steps-- > 0) {
            EXPECT_EQ(game.Buy(SHOPID_ENDLESS, current()), "Bought");
            reached.push_back(current());
        }
        return reached;
    };

    setChain(0);
    // 101 exists but its turn hasn't come, while 106 is in no row. The two cases have different
    // outcomes.
    EXPECT_EQ(game.Buy(SHOPID_ENDLESS, 101), "ItemNotAvailable");
    EXPECT_EQ(game.Buy(SHOPID_ENDLESS, 106), "ItemNotFound");
    // Seven purchases in a chain of six go once round and one further, from 100 back past 100 to
    // 101.
    EXPECT_THAT(walk(7), ElementsAre(101, 102, 103, 104, 105, 100, 101));
    // The chain stands at 101, so with 102 disabled the next purchase has to land on 103.
    setChain(102);
    EXPECT_THAT(walk(1), ElementsAre(103));
    // Here the current item itself is disabled. The chain must move on to 104 without a purchase,
    // or the player would be stuck.
    setChain(103);
    EXPECT_EQ(current(), 104);
}

// What things are worth in coins to somebody who buys gems where they are cheapest, and opens packs with tokens.
class Appraiser {
public:
    // The price of a gem has to be settled first, because the worth of a pack, and through it that
    // of a token, is computed with it. Offers with a purchase limit are left out, since a cheap
    // gem that can't be bought again is no lasting price.
    Appraiser() {
        for (const auto& offer : RowsAs<StoreItemRow>(tables.GetAllOffersItems())) {
            if (offer->currencyType != StoreCurrencyType::Soft || offer->GetMaxBuyCount() > 0) continue;
            for (const auto& line : RowsAs<GameStoreContentStaticData>(offer->GetItemContent())) {
                // An offer of 10 gems for 1000 coins makes a gem worth 100 unless another sells
                // them for less.
                if (line->rewardType == StoreRewardType::HardCurrency)
                    gem = std::min(gem,
                                   static_cast<double>(offer->cost) / static_cast<double>(line->GetCount()));
            }
        }
        // A token's worth depends on packs that contain tokens, so it is approached by repetition,
        // starting from nothing. If a pack for one token holds 100 coins and on average 0.1 of the
        // same token, the passes give 100, 110, 111 and so on towards 111.1.
        for (int pass = 0; pass < 50; ++pass) {  // tokens win further tokens
            for (const auto& pack : RowsAs<StoreItemRow>(tables.GetAllCardPackItems())) {
                // Relies on the order of the enum: each currency from BronzeToken upwards counts
                // as a token.
                if (pack->currencyType >= StoreCurrencyType::BronzeToken)
                    tokens[EnumName(pack->currencyType)] = WorthOf(*pack) / pack->cost;
            }
        }
    }

    double WorthOf(const StoreItemRow& item) const {
        // The pity content comes once in GetPityCount() purchases, so each purchase is credited
        // with its share: content worth 300 at a count of 10 adds 30.
        double worth = WorthOf(item.GetItemContent());
        if (const auto* pity = dynamic_cast<const IShopPity*>(&item); pity && pity->GetPityCount() > 0)
            worth += WorthOf(pity->GetPityContent()) / pity->GetPityCount();
        return worth;
    }
    // Items paid for with an ad or with another currency have price 0, which the caller uses to
    // leave them out of the comparison for single items.
    double PriceOf(const StoreItemRow& item) const {
        return item.currencyType == StoreCurrencyType::Hard && !item.NeedsAd() ? item.cost * gem : 0;
    }

private:
    // Coins, gems, tokens and draws have a worth here; other rewards, such as cards, add nothing.
    double WorthOf(const ShopContents& contents) const {
        double worth = 0;
        for (const auto& line : RowsAs<GameStoreContentStaticData>(contents)) {
            const auto count = static_cast<double>(line->GetCount());
            if (line->rewardType == StoreRewardType::SoftCurrency) worth += count;
            if (line->rewardType == StoreRewardType::HardCurrency) worth += count * gem;
            // Currencies and rewards are separate enums, so the map is keyed by name. A token is
            // found only if both enums spell it the same way.
            if (const auto token = tokens.find(EnumName(line->rewardType)); token != tokens.end())
                worth += count * token->second;
            if (line->rewardType != StoreRewardType::ItemContentGacha) continue;
            // The expected value of a draw: two draws with weight 0.25 on something worth 400 and
            // the rest on something worthless add 2 * 0.25 * 400 = 200. The call is recursive, so
            // contents that draw themselves would never end.
            for (const auto& draw : GetNormalizedWeights(ParseWeightedItemStringArray(line->items)))
                worth += count * draw.weight * WorthOf(tables.ParseAndGetItemContentData({draw.item}));
        }
        return worth;
    }

    const GameStoreDatabase& tables = GameStoreDatabase::Current();
    // Starts at the maximum so that the first offer found replaces it.
    double gem = std::numeric_limits<double>::max();
    std::map<std::string, double> tokens;
};

// However rich the cities are. Otherwise money would be had for tapping.
TEST(StorePurchases, SpendingBoughtGemsNeverBringsTheCoinsBack) {
    StoreGame game;
    // Rents far beyond ordinary play, to catch offers whose coins grow with the rent faster than
    // their price in gems.
    struct Tycoon : Veteran {
        void GetTotalRentPerHour(bool, std::function<void(float)> done) override { done(3e9f); }
        void GetCityRentPerHour(bool, CityType, std::function<void(float)> done) override { done(1e9f); }
    } tycoon;
    PlayerDataBridge::Instance().SetConnector(&tycoon);
    // Must come before the Appraiser is built, as its constructor already reads the counts of the
    // contents.
    PlayerDataBridge::Instance().GetPlayerDataSnapshot({});
    const Appraiser appraiser;
    for (const auto& items :
         {game.Shop().GetAllShopItem(SHOPID_OFFERS), game.Shop().GetAllShopItem(SHOPID_CARDPACK)}) {
        for (const auto& item : RowsAs<StoreItemRow>(items)) {
            // An offer with a purchase limit may be a bargain, because it can't be repeated to
            // make money without end.
            if (appraiser.PriceOf(*item) > 0 && item->GetMaxBuyCount() <= 0)
                EXPECT_LT(appraiser.WorthOf(*item), appraiser.PriceOf(*item)) << item->name;
        }
    }
    // A chain is weighed as a whole: its items come one after the other, so a free one can't be
    // had again without buying the paid ones between.
    for (const auto& chain : GameStoreDatabase::Current().GetAllEndlessTabConfig()) {
        double worth = 0, price = 0;
        for (const auto& item :
             RowsAs<StoreItemRow>(GameStoreDatabase::Current().GetTabEndlessItems(chain->uid))) {
            worth += appraiser.WorthOf(*item);
            price += appraiser.PriceOf(*item);
        }
        EXPECT_LT(worth, price) << chain->name;
    }
}

TEST(StorePurchases, AnOfferHasAsManyCoinsInANewCityAsAtHome) {
    const StoreGame game;
    // The two snapshots differ in the city and in the fourth value, 60,000 against 100. Equal
    // counts show that neither of these affects the coins in an offer.
    const PlayerDataSnapshot home{CityType::AtlanticCity, {}, 60'000, 60'000, true};
    const PlayerDataSnapshot abroad{CityType::Paris, {}, 60'000, 100, true};
    for (const auto& content : GameStoreDatabase::Current().GetAllItemContentData()) {
        if (content->rewardType == StoreRewardType::SoftCurrency)
            EXPECT_EQ(content->CalculateTotalCount(&abroad), content->CalculateTotalCount(&home))
                << content->name;
    }
}

// The gems of the daily deal must not buy back the coins that it costs.
TEST(StorePurchases, OneDailyDealIsOfferedWhateverTheRentAndDoesNotPayForItself) {
    StoreGame game;
    game.Play("- give: {coins: 1000000}");
    Veteran veteran;
    PlayerDataBridge::Instance().SetConnector(&veteran);
    // The values lie in pairs on either side of 50,000 and 200,000, so a gap or an overlap at
    // those limits would show as no deal or two.
    for (const float rent : {7'000.0f, 49'999.0f, 50'000.0f, 199'999.0f, 200'000.0f, 3e9f}) {
        SCOPED_TRACE(rent);
        // A deal that has been offered is kept with its price, so the one from the previous rent
        // must be dropped before the next is looked at.
        game.Shop().ClearPlayerShopData();
        veteran.rentPerHour = rent;
        PlayerDataBridge::Instance().GetPlayerDataSnapshot({});
        double price = 0, coinsPerGem = 0;
        int deals = 0;
        for (const auto& item :
             RowsAs<GameStoreStaticData>(game.Shop().GetAvailableShopItem(SHOPID_OFFERS, true))) {
            const auto given = RowsAs<GameStoreContentStaticData>(item->GetItemContent());
            if (item->name.ends_with("DailyDeal")) {
                ++deals;
                // Coins paid for one gem, whereas coinsPerGem is the best rate at which a gem
                // turns back into coins. Paying 1000 for 10 gems is 100 each, which must be more
                // than any repeatable offer returns.
                price = item->cost / static_cast<double>(given.front()->GetCount());
            } else if (item->currencyType == StoreCurrencyType::Hard && item->cost > 0 &&
                       item->GetMaxBuyCount() <= 0) {
                for (const auto& line : given) {
                    if (line->rewardType == StoreRewardType::SoftCurrency)
                        coinsPerGem =
                            std::max(coinsPerGem, static_cast<double>(line->GetCount()) / item->cost);
                }
            }
        }
        EXPECT_EQ(deals, 1);
        // Makes sure that a repeatable coin offer was found; against a rate of 0 the next check
        // would mean nothing.
        EXPECT_GT(coinsPerGem, 0);
        EXPECT_GT(price, coinsPerGem);
    }
}

TEST(StorePurchases, WhatHasBeenOnOfferStaysAtALevelThatIsTooLowForIt) {
    StoreGame game;
    Veteran veteran;
    PlayerDataBridge::Instance().SetConnector(&veteran);
    // Returns how many starter offers are listed and whether an endless tab is open. Listing has
    // an effect of its own: what was on offer once is remembered, so the order of the calls below
    // matters.
    const auto offered = [&](int level) {
        veteran.levelAtHome = level;
        PlayerDataBridge::Instance().GetPlayerDataSnapshot({});
        const auto offers =
            RowsAs<GameStoreStaticData>(game.Shop().GetAvailableShopItem(SHOPID_OFFERS, true));
        const auto tabs = game.Store().EndlessShop()->GetAvailableEndlessTabConfigs();
        if (!tabs.empty()) game.Shop().GetAvailableShopItem(SHOPID_ENDLESS, true);
        return std::pair(std::ranges::count(offers, std::string("Offer_Starter"), &GameStoreStaticData::name),
                         !tabs.empty());
    };
    EXPECT_EQ(offered(4), std::pair(0L, false));
    EXPECT_EQ(offered(10), std::pair(1L, true));
    // The level is the same as in the first call but the result is not, because the offer was seen
    // at level 10 in between.
    EXPECT_EQ(offered(4), std::pair(1L, true));
    game.Restart(4 * 24 * 3600);
    game.WaitForStore();
    EXPECT_EQ(offered(4).first, 0) << "its time is up";
}

TEST(StorePurchases, ADailyDealKeepsItsPriceUntilItsTimeIsUp) {
    StoreGame game;
    game.Play("- own: AC_Property_Orange_Terrain01");  // the store opens with the second level
    // Adds up the costs of the daily deals on offer, and gives 0 if there is none. The check that
    // the first price is above 0 rules that case out.
    const auto price = [&] {
        int cost = 0;
        for (const auto& item :
             RowsAs<GameStoreStaticData>(game.Shop().GetAvailableShopItem(SHOPID_OFFERS, true)))
            if (item->name.ends_with("DailyDeal")) cost += item->cost;
        return cost;
    };
    Veteran veteran;
    veteran.rentPerHour = 400'000;
    PlayerDataBridge::Instance().SetConnector(&veteran);
    PlayerDataBridge::Instance().GetPlayerDataSnapshot({});
    // Drops deals chosen before the rent of 400,000 was known, so that the promised price belongs
    // to that rent.
    game.Shop().ClearPlayerShopData();
    const int promised = price();
    EXPECT_GT(promised, 0);
    veteran.rentPerHour = 10'000;
    PlayerDataBridge::Instance().GetPlayerDataSnapshot({});
    // The lower rent is already in the snapshot, so a price worked out afresh would have fallen
    // here.
    EXPECT_EQ(price(), promised);
    game.Restart(3600);  // after which the player earns what the city does
    game.WaitForStore();
    EXPECT_EQ(price(), promised);
    // Now the old deal has run out and the next one is priced for the lower rent.
    game.Restart(24 * 3600);
    game.WaitForStore();
    EXPECT_LT(price(), promised);
}

TEST(StorePurchases, EachDealOfTheDayIsSoldOnceADay) {
    StoreGame game;
    game.Play("- own: AC_Property_Orange_Terrain01\n- give: {coins: 100000, gems: 200}");
    for (int day = 0; day < 2; ++day) {
        // The day passes before the purchases, so the second round shows that the limit reached in
        // the first has been lifted. The coins and gems given at the start have to pay for both
        // rounds.
        game.Restart(24 * 3600);
        game.WaitForStore();
        for (const int deal : {game.GemDeal, game.CoinDeal}) {
            EXPECT_EQ(game.Buy(SHOPID_OFFERS, deal), "Bought");
            EXPECT_EQ(game.Buy(SHOPID_OFFERS, deal), "MaxBuyCountReached");
        }
    }
}

// Finds a card, an ad or a draw that the tables name and the game can't give.
TEST(StorePurchases, EverythingInTheShippedTablesCanBeBought) {
    StoreGame game;
    game.Play("- give: {gems: 9000, coins: 90000000}");
    Veteran veteran;
    // The dearest offers wait for a city that earns their price.
    veteran.rentPerHour = veteran.cityRent = 1'000'000;
    PlayerDataBridge::Instance().SetConnector(&veteran);
    game.Play(R"(
- unlock level: 8
- unlock: [London_House_s2_Tudor, London_House_s3_Crescent, London_House_s4_Wharf]
- unlock: [Paris_House_s2_Maisonette, Paris_House_s3_Boulevard, Paris_House_s4_Courtyard]
)");
    AskForAds(game);
    // Kept across the calls of buyAll, so an item is bought once even if several cities offer it,
    // and the last loop can tell what never had its turn.
    OrderedSet<std::string> bought;
    const auto buyAll = [&](int shop) {
        PlayerDataBridge::Instance().GetPlayerDataSnapshot({});
        for (const ShopItemPtr& item : game.Shop().GetAllShopItem(shop)) {
            // Asked again for each item, because a purchase can open the next one, as in an
            // endless chain. An item opened this way is reached in the same call if it stands
            // later in the list.
            const ShopItems offered = game.Shop().GetAvailableShopItem(shop, true);
            const auto& row = dynamic_cast<const StoreItemRow&>(*item);
            if (!std::ranges::count(offered, item) || bought.contains(row.name)) continue;
            EXPECT_EQ(game.Buy(shop, row.uid), "Bought") << row.name;
            // The size counts only for card packs; for the other shops the first half is already
            // true.
            EXPECT_TRUE(shop != SHOPID_CARDPACK || game.rewards.rewardedCards.size() >= 2) << row.name;
            bought.insert(row.name);
        }
    };
    buyAll(SHOPID_OFFERS);
    buyAll(SHOPID_ENDLESS);
    // The offers are gone through again because the city and the level there can bring up others
    // than at home.
    veteran.city = CityType::London;  // just arrived
    veteran.levelAbroad = 2;
    buyAll(SHOPID_OFFERS);
    veteran.levelAbroad = 10;
    for (const CityType city : {CityType::AtlanticCity, CityType::London, CityType::Paris}) {
        veteran.city = city;
        for (const char* metal : {"Bronze", "Silver", "Gold", "Premium"})
            game.Play(Format("- give: {{Resource_{0}GachaTicket_Currency: 1}}", metal));
        game.Step(5);
        buyAll(SHOPID_CARDPACK);
        // While there is a token, the same pack for gems is unavailable. The first round therefore
        // buys with tokens, and the rest are taken away so that the second round can reach the
        // packs for gems.
        for (const auto& [currency, amount] : WalletBridge::Instance().GetWalletSnapshot()) {
            if (currency >= StoreCurrencyType::BronzeToken)
                WalletBridge::Instance().WithDrawCurrency(amount, currency, {});
        }
        buyAll(SHOPID_CARDPACK);
    }

    // Offers of the calendar may be out of season, and some are for whom this player isn't; all else has had its turn.
    const std::set<std::string> forOthers{"Offer_HelpingHand", "Offer_SecondChance", "Gems_DailyDeal",
                                          "Gems_GoodDailyDeal"};
    for (const int shop : {SHOPID_OFFERS, SHOPID_CARDPACK, SHOPID_ENDLESS}) {
        for (const ShopItemPtr& item : game.Shop().GetAllShopItem(shop)) {
            // Looked up among the row names collected above, so the unique id string of an item
            // must equal the name of its row.
            const std::string& name = item->GetUniqueIDString();
            if (!item->IsEnabled() || item->TryGetTimeRequirement() || forOthers.contains(name)) continue;
            EXPECT_TRUE(bought.contains(name)) << name;
        }
    }
}

}  // namespace
}  // namespace Velmora
