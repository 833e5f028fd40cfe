/*
 * Runs ShopModule against a small game held in memory. A Counter is that game together with a
 * shop, whose FakeConnector reads and changes the game's money, goods and clock. For each question
 * of the shop a test sets whether the answer is yes, no or missing, and can send the missing yes
 * later through lateYes. Time stands still unless a test moves it: now drives the purchase
 * windows, and the seconds passed to Update drive the time-outs.
 */
#include "store/shop/shop_module.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/testing/expect_log.h"
#include "store/database/store_records.h"

namespace Velmora {
namespace {

using enum ShopFailureReason;
using testing::ElementsAre;
using testing::IsEmpty;

// A card pack with a limit, whose window may last a day.
struct Item : GameStoreCardPackStaticData {
    int GetMaxBuyCount() const override { return limit; }
    bool IsRecurring() const override { return recurs; }
    ShopContents GetItemContent() const override { return {}; }
    ShopContents GetPityContent() const override { return {}; }
    // A requirement that is nothing but a duration of 24 hours gives the item its daily window. It
    // is returned by reference and so has to live in the item.
    const ShopRequirements& GetShopRequirements() const override { return day; }
    static ShopRequirements MakeDay() {
        const auto day = std::make_shared<GameStoreRequirementsStaticData>();
        day->requirementType = RequirementType::DurationOnly;
        day->hourDuration = 24;
        return {day};
    }
    ShopRequirements day = MakeDay();
    int limit = 0;
    bool recurs = true;
};

enum class Answer { Yes, No, Never };

// The state that tests set up beforehand and check afterwards. loadingViews rises with
// InitTransaction and falls with FinishTransaction, so 0 at the end shows that the two were
// paired.
struct FakeGame {
    ShopItems items;
    DateTime now = DateTime(2024, 5, 1, DateTimeKind::Utc);
    int money = 100;
    int goods = 0;
    int loadingViews = 0;
    int savedRecords = 0;
    bool hasAd = true;
    bool isOffered = true;
    Answer preparing = Answer::Yes, paying = Answer::Yes, watching = Answer::Yes, giving = Answer::Yes;
    std::function<void()> lateYes;  // to the last question that got no answer

    // Calls back before it returns, except for Never, which keeps only the yes. A late refusal
    // can't be played.
    void Reply(Answer answer, std::function<void()> yes, std::function<void()> no = {}) {
        if (answer == Answer::Never) lateYes = yes;
        if (answer == Answer::Yes) yes();
        if (answer == Answer::No) no();
    }
};

struct FakeConnector : IShopConnector {
    explicit FakeConnector(FakeGame& game) : game(game) {}

    ShopItems GetAllItems(int) override { return game.items; }
    ShopItems GetAvailableItems(int, ShopItems) override { return game.items; }
    ShopItemPtr TryGetItem(int, int id) override {
        const auto found = std::ranges::find(game.items, id, &IShopItem::GetUniqueIDNumber);
        return found == game.items.end() ? nullptr : *found;
    }
    bool CanBeBoughtNow(int, const IShopItem&) override { return game.isOffered; }
    void PrepareGrant(const ShopContents&, const ShopPromise&, std::function<void()> ready) override {
        // PrepareGrant has no way to refuse, so No throws instead and tests how the shop handles
        // an error in a step.
        game.Reply(game.preparing, ready, [] { throw StateError("broken on purpose"); });
    }
    void DebitCost(const IShopItem& item, std::function<void()> success, OnShopFailure failure) override {
        // The cost is copied, as a late yes may run after the call has returned. The success may
        // be empty, which is how a late grant takes its price.
        const auto take = [this, cost = item.GetCost(), success] {
            game.money -= cost;
            if (success) success();
        };
        game.Reply(game.paying, take, [=] { failure(InsufficientFunds); });
    }
    void RefundCost(const IShopItem& item) override { game.money += item.GetCost(); }
    void GiveItem(int, const ShopItemPtr&, const ShopContents&, std::function<void(RewardsPtr)> success,
                  OnShopFailure failure) override {
        // The goods are counted as handed over before the shop hears of it, also when the yes
        // comes late.
        game.Reply(
            game.giving, [this, success] { ++game.goods, success(nullptr); },
            [=] { failure(GiveItemError); });
    }
    bool TryViewAd(const std::string&, std::function<void(bool)> done) override {
        // Without an ad, done is not called and the return value alone tells the shop.
        if (game.hasAd) game.Reply(game.watching, [=] { done(true); }, [=] { done(false); });
        return game.hasAd;
    }
    void InitializePlayerShopData(std::function<void(std::shared_ptr<PlayerShopData>)> loaded) override {
        // Answers while the shop is being constructed, so tests have a record from their first
        // line on.
        loaded(std::make_shared<PlayerShopData>());
    }
    void SavePlayerShopData(const std::shared_ptr<PlayerShopData>&) override { ++game.savedRecords; }
    DateTime GetServerTime() override { return game.now; }
    void ReportFailure(ShopFailureReason) override {}
    void InitTransaction() override { ++game.loadingViews; }
    void FinishTransaction() override { --game.loadingViews; }

    FakeGame& game;
};

struct Counter : FakeGame {
    // The reference stays valid when more items are added, since the list holds pointers.
    Item& Add(int uid, int cost, std::string ad = {}) {
        const auto item = std::make_shared<Item>();
        item->uid = uid;
        item->cost = cost;
        item->adPlacementID = std::move(ad);
        items.push_back(item);
        return *item;
    }
    OnShopSuccess Success() {
        return [this](const auto&, auto) { ++successes; };
    }
    OnShopFailure Failure() {
        return [this](ShopFailureReason reason) { failures.push_back(reason); };
    }
    void Buy(int uid) { shop.PurchaseShopItem(0, uid, Success(), Failure()); }
    void Claim(int uid) { shop.ClaimPityReward(0, uid, Success(), Failure()); }
    PlayerShopItemData RecordOf(const Item& item) {
        return shop.GetPlayerShopData()->GetPlayerShopItemData(0, item, now);
    }

    // The game is the base class and so is complete before the connector takes its reference.
    ShopModule shop{std::make_unique<FakeConnector>(*this)};
    int successes = 0;
    std::vector<ShopFailureReason> failures;
};

TEST(ShopModule, OnePaidAndOneFreePurchaseUseUpASharedLimitOfTwo) {
    Counter at;
    at.Add(1, 10).limit = 2;
    Item& free = at.Add(2, 0);
    free.limit = 2;
    // Puts both items on one record, which is what lets their purchases add up.
    free.masterItemId = 1;

    EXPECT_EQ(at.shop.GetAvailableShopItem(0, true).size(), 2u);
    EXPECT_EQ(at.savedRecords, 1);  // not once for each item
    at.Buy(1);
    at.Buy(2);
    EXPECT_THAT(at.failures, IsEmpty());
    at.Buy(1);
    at.Buy(2);
    EXPECT_THAT(at.failures, ElementsAre(MaxBuyCountReached, MaxBuyCountReached));
    EXPECT_THAT(at.shop.GetAvailableShopItem(0, true), IsEmpty());
    // Without the filter, items that are used up are still listed.
    EXPECT_EQ(at.shop.GetAvailableShopItem(0, false).size(), 2u);
}

TEST(ShopModule, APurchaseThatComesBeforeTheFirstListingStillCounts) {
    Counter at;
    at.Add(1, 10).limit = 2;
    at.Buy(1);
    // The listing opens windows, but must not reset the count of the purchase made before it. Of
    // the three purchases two succeed.
    at.shop.GetAvailableShopItem(0, true);
    at.Buy(1);
    at.Buy(1);
    EXPECT_EQ(at.goods, 2);
}

TEST(ShopModule, ADailyWindowStandsUntilItsLastSecondAndKeepsThePity) {
    Counter at;
    Item& daily = at.Add(1, 10);
    Item& once = at.Add(2, 10);
    once.recurs = false;
    at.shop.GetAvailableShopItem(0, true);
    at.shop.GetPlayerShopData()->SetHasSeen(0, daily);
    const std::int64_t start = at.RecordOf(daily).startedTimestamp;
    at.now += TimeSpan::FromSeconds(100);
    at.Buy(1);
    at.Buy(2);

    // 100 + 86,299 makes 86,399 seconds since the listing, the last second of the day.
    at.now += TimeSpan::FromSeconds(86'299);
    EXPECT_EQ(at.RecordOf(daily).currentPurchaseWindowCount, 1);
    EXPECT_TRUE(at.RecordOf(daily).hasSeen);

    at.now += TimeSpan::FromSeconds(1);
    const int saved = at.savedRecords;
    EXPECT_EQ(at.RecordOf(daily).currentPurchaseWindowCount, 0);
    EXPECT_FALSE(at.RecordOf(daily).hasSeen);
    // The next window follows on from the first, at 86,400 seconds, and not from the purchase at
    // 100. The pity count outlives the change, and the item that doesn't recur keeps its purchase.
    EXPECT_EQ(at.RecordOf(daily).startedTimestamp, start + 86'400);
    EXPECT_EQ(at.RecordOf(daily).currentPityCount, 1);
    EXPECT_EQ(at.RecordOf(once).currentPurchaseWindowCount, 1);
    EXPECT_EQ(at.savedRecords, saved) << "asking changes nothing";
}

TEST(ShopModule, AFreeItemsWindowRunsFromItsClaim) {
    Counter at;
    Item& free = at.Add(1, 0);
    at.shop.GetAvailableShopItem(0, true);
    at.now += TimeSpan::FromHours(20);
    at.Buy(1);
    at.now += TimeSpan::FromHours(23);
    // Listed at hour 0, claimed at hour 20 and looked at in hour 43. Counted from the listing, the
    // window would have ended at hour 24 and the claim would be gone.
    EXPECT_EQ(at.RecordOf(free).currentFreePurchaseWindowCount, 1);
}

TEST(ShopModule, AClockThatWasYearsAheadCostsNoMoreThanOneWindow) {
    Counter at;
    Item& free = at.Add(1, 0);
    at.now += TimeSpan::FromHours(30'000);
    at.shop.GetAvailableShopItem(0, true);
    at.Buy(1);
    at.now -= TimeSpan::FromHours(30'000);
    // The first Update after the record was loaded clears the times in the future. The claim
    // itself stays counted, and it ends one day after the corrected time, not 30,000 hours later.
    at.shop.Update(0);
    EXPECT_EQ(at.RecordOf(free).currentFreePurchaseWindowCount, 1);
    at.now += TimeSpan::FromHours(24);
    EXPECT_EQ(at.RecordOf(free).currentFreePurchaseWindowCount, 0);
}

TEST(ShopModule, APurchaseThatFailsEndsOnceAndCostsNothing) {
    ExpectLog("broken on purpose");
    const struct {
        const char* name;
        int item;
        std::function<void(Counter&)> prepare;
        ShopFailureReason reason;
    } cases[] = {
        {"unknown item", 9, [](Counter&) {}, ItemNotFound},
        {"expired", 1, [](Counter& at) { at.isOffered = false; }, ItemNotAvailable},
        {"unloading", 1, [](Counter& at) { at.shop.Close(); }, ItemNotAvailable},
        {"error", 1, [](Counter& at) { at.preparing = Answer::No; }, GiveItemError},
        {"silent inventory", 1, [](Counter& at) { at.preparing = Answer::Never; }, GiveItemError},
        {"refused payment", 1, [](Counter& at) { at.paying = Answer::No; }, InsufficientFunds},
        {"silent wallet", 1, [](Counter& at) { at.paying = Answer::Never; }, GiveItemError},
        {"failed grant", 1, [](Counter& at) { at.giving = Answer::No; }, GiveItemError},
        {"silent grant", 1, [](Counter& at) { at.giving = Answer::Never; }, GiveItemError},
        {"no ad", 2, [](Counter& at) { at.hasAd = false; }, AdNotAvailable},
        {"ad closed early", 2, [](Counter& at) { at.watching = Answer::No; }, AdNotWatched},
        {"silent ad", 2, [](Counter& at) { at.watching = Answer::Never; }, AdNotWatched},
    };
    // Each case gets a fresh game. Item 1 costs 10, and item 2 is free but needs an ad.
    for (const auto& test : cases) {
        SCOPED_TRACE(test.name);
        Counter at;
        const Item& paid = at.Add(1, 10);
        at.Add(2, 0, "Ad");
        test.prepare(at);
        at.Buy(test.item);
        // 180 seconds are enough for either time-out, so whatever is still waiting ends here.
        at.shop.Update(ShopModule::AdTimeoutSeconds);
        EXPECT_FALSE(at.shop.IsBusy());
        // Closing after the end must not report a second failure.
        at.shop.Close();
        EXPECT_EQ(at.money, 100);
        EXPECT_EQ(at.goods, 0);

        // An answer that comes after all still keeps money and goods together.
        if (at.lateYes) at.lateYes();
        // In the silent grant the money goes from 90 back to 100 at the time-out, then to 90 when
        // the goods arrive after all. In the silent wallet the late debit is refunded at once,
        // leaving 100 and no goods.
        EXPECT_EQ(at.money, 100 - 10 * at.goods);
        EXPECT_EQ(at.RecordOf(paid).currentPurchaseWindowCount, at.goods);
        EXPECT_THAT(at.failures, ElementsAre(test.reason));
        EXPECT_EQ(at.successes, 0);
        EXPECT_EQ(at.loadingViews, 0);
    }
}

TEST(ShopModule, ASecondPurchaseIsIgnoredWhileTheFirstWaitsForItsAd) {
    Counter at;
    at.Add(1, 10);
    at.Add(2, 0, "Ad");
    at.watching = Answer::Never;
    at.Buy(2);
    // Past the 10 seconds of other answers, but within the 180 that an ad has.
    at.shop.Update(60);
    at.Buy(1);
    EXPECT_TRUE(at.shop.IsBusy());
    // The second purchase is turned away before InitTransaction, so the loading view of the first
    // is the only one. It gets no callback either, which is why failures stays empty below.
    EXPECT_EQ(at.loadingViews, 1);

    at.lateYes();
    EXPECT_EQ(at.successes, 1);
    EXPECT_THAT(at.failures, IsEmpty());
    EXPECT_EQ(at.money, 100);
    EXPECT_EQ(at.loadingViews, 0);
}

TEST(ShopModule, ACallbackThatThrowsLeavesTheShopFreeAndThePurchaseStanding) {
    ExpectLog("broken on purpose");
    Counter at;
    at.Add(1, 10);
    at.shop.PurchaseShopItem(
        0, 1, [](const auto&, auto) { throw StateError("broken on purpose"); }, at.Failure());
    EXPECT_FALSE(at.shop.IsBusy());
    // The goods were given and booked before the callback ran, so its error leads to no refund and
    // no failure.
    EXPECT_EQ(at.money, 90);
    EXPECT_THAT(at.failures, IsEmpty());
}

TEST(ShopModule, PityIsUsedUpOnlyByABonusThatHasArrived) {
    Counter at;
    Item& pack = at.Add(1, 10);
    pack.pityCount = 3;
    at.Buy(1), at.Buy(1);
    // Refused, with 2 purchases of the 3 needed.
    at.Claim(1);
    at.Buy(1), at.Buy(1);
    at.giving = Answer::No;
    at.Claim(1);
    EXPECT_THAT(at.failures, ElementsAre(PityCountNotMet, GiveItemError));
    // Four purchases are on record, and the claim that failed to deliver has used up none of them.
    EXPECT_EQ(at.RecordOf(pack).currentPityCount, 4);

    at.giving = Answer::Yes;
    at.Claim(1);
    // 4 - 3 leaves 1 towards the next bonus. The goods are four packs and one bonus, and only the
    // packs cost 10 each.
    EXPECT_EQ(at.RecordOf(pack).currentPityCount, 1);
    EXPECT_EQ(at.goods, 5);
    EXPECT_EQ(at.money, 60);
}

}  // namespace
}  // namespace Velmora
