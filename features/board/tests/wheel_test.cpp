/*
 * Tests the wheel from its service provider up to its screen, mostly on tables cut down to a small
 * set of cards so that the outcome of random draws can be predicted. WheelGame turns the
 * provider's callbacks into plain results, while the screen is driven by scripted taps. Many tests
 * start some seconds before midnight, because a set of cards belongs to one day and a won card may
 * still wait when that day ends. Those that change the time zone put it back afterwards, as it is
 * shared by all tests.
 */
#include "engine/ui/canvas_group.h"
#include "features/board/tests/board_game.h"
#include "features/board/wheel/card_set.h"
#include "features/board/wheel/screen/carousel_controller.h"
#include "features/board/wheel/stillyard_saves.h"
#include "features/board/wheel/stillyard_service_provider.h"
#include "messages/navigation.h"
#include "screens/cards/game_menu_card.h"
#include "ui/visuals/ui_visual_instance.h"

namespace Velmora {

namespace {

using enum TransactionStatus;

// The tables with another filling of the wheel's slots.
PlayedGameSetup WheelOf(const std::string& taxes, int taxCount, int commonCount) {
    // Each pair is a piece of the tables and its replacement. The payout and rare slots get no
    // places, so the wheel has taxCount + commonCount cards. The rare edit must stay last: one
    // test overwrites it through back().
    return {.tableEdits = {
                {"{Stillyard_IncomeTax: 3, Stillyard_LuxuryTax: 5}", taxes},
                {"WheelSlot_Payout, slotCount: 1", "WheelSlot_Payout, slotCount: 0"},
                {"WheelSlot_Taxes, slotCount: 1", Format("WheelSlot_Taxes, slotCount: {0}", taxCount)},
                {"WheelSlot_Common, slotCount: 7", Format("WheelSlot_Common, slotCount: {0}", commonCount)},
                {"WheelSlot_Rare, slotCount: 3", "WheelSlot_Rare, slotCount: 0"}}};
}

// With the default setup the wheel has four cards, all from the common slot. The provider is
// looked up at each use, so the helpers also work after a restart.
class WheelGame : public BoardGame {
public:
    explicit WheelGame(PlayedGameSetup setup = WheelOf("{Stillyard_IncomeTax: 1}", 0, 4))
        : BoardGame(std::move(setup)) {}

    StillyardServiceProvider& Wheel() { return Find<StillyardServiceProvider>(); }
    // Needs a card that waits to be claimed: at() throws when the reward index is outside the set.
    UniqueId WonCard() { return Wheel().AvailableCards().at(Wheel().RewardIndex())->ContentId(); }
    TransactionStatus Spin() {
        return Await([&](auto done) { Wheel().TryPaidClaiming(done); });
    }
    TransactionStatus SpinForVideo(bool isWatched) {
        return Await([&](auto done) { Wheel().ClaimWithAd(isWatched, done); });
    }
    TransactionStatus Claim() {
        return Await([&](auto done) { Wheel().ClaimReward(done); });
    }

private:
    // Runs the game until the callback has answered, which may be at once or some steps later. The
    // callback writes into a local variable, so it has to come before this returns. Ten more steps
    // follow before the caller looks at the game.
    TransactionStatus Await(const std::function<void(IStillyardController::Completion)>& begin) {
        std::optional<TransactionStatus> result;
        begin([&](TransactionStatus status) { result = status; });
        StepUntil([&] { return result.has_value(); });
        Step(10);
        return *result;
    }
};

TEST(Wheel, EachSpinHasItsPriceAndGivesOneCard) {
    WheelGame game;
    // Expects a won card that waits. It checks that the card blocks another spin, can be claimed
    // once and no more, and adds exactly one copy.
    const auto claimOnce = [&] {
        const UniqueId card = game.WonCard();
        const int copies = game.Copies(card);
        EXPECT_EQ(game.Spin(), Failed) << "a card is waiting";
        EXPECT_EQ(game.Claim(), Succeeded);
        EXPECT_EQ(game.Claim(), Failed);
        EXPECT_EQ(game.Copies(card), copies + 1);
    };
    ASSERT_EQ(game.Money(CurrencyType::HardCurrency), 0u);
    // There are no gems yet, so this success shows that the first spin is free.
    EXPECT_EQ(game.Spin(), Succeeded);
    claimOnce();
    EXPECT_EQ(game.Spin(), Failed) << "no gems";
    // A video that wasn't watched to the end gives nothing but doesn't use up the offer, as the
    // next line succeeds. After that one the offer is gone.
    EXPECT_EQ(game.SpinForVideo(false), Failed);
    EXPECT_EQ(game.SpinForVideo(true), Succeeded);
    claimOnce();
    EXPECT_EQ(game.SpinForVideo(true), Failed);

    game.Play("- give: { gems: 100 }");
    // The first paid spin costs 5 gems and the second 10: 100, 95, 85.
    for (const std::uint64_t gemsLeft : {95, 85}) {
        // No step is run between this call and the next, so the payment is still under way when
        // the second spin is tried. The steps inside that second call then let the first one
        // finish, and claimOnce finds its card.
        game.Wheel().TryPaidClaiming({});
        EXPECT_EQ(game.Spin(), Failed) << "a second tap while the first is being paid for";
        claimOnce();
        EXPECT_EQ(game.Money(CurrencyType::HardCurrency), gemsLeft);
    }
    // The free spin, the video and the two paid ones have emptied the set of four. A spin that
    // can't win must not cost gems either.
    EXPECT_EQ(game.Spin(), Failed) << "all four are won";
    EXPECT_EQ(game.Money(CurrencyType::HardCurrency), 85u);
}

TEST(Wheel, TaxesFillTheCofferAndThePayoutEmptiesIt) {
    // The payout has no weight in the order, so it comes last.
    PlayedGameSetup setup = WheelOf("{Stillyard_IncomeTax: 1}", 3, 1);
    // The one common place now holds the payout, next to three income taxes.
    setup.tableEdits.push_back(
        {"{House_Rarity1: 4, Business_Rarity1: 3, Decoration_Rarity2: 1, House_Rarity2: 1}",
         "{Stillyard_TaxPayout: 1}"});
    setup.tableEdits.push_back({"Stillyard_TaxPayout, weight: 10", "Stillyard_TaxPayout, weight: 0"});
    WheelGame game(setup);
    game.Play("- give: { gems: 30 }");
    game.Wheel().AvailableCards();
    const auto odds = game.Wheel().InfoPopupData();
    // The three taxes are listed under one id with their weights added up. The payout adds 0, so
    // the total is the same 0.3.
    EXPECT_FLOAT_EQ(odds.cardWeights.at(ConstsFilter::IncomeTax), 0.3f);
    EXPECT_FLOAT_EQ(odds.totalCardsWeights, 0.3f);

    const std::uint64_t coins = game.Money(CurrencyType::SoftCurrency);
    // The first spin is free, yet it raises the coffer by the same 450 as the paid ones.
    for (const std::uint64_t coffer : {450, 900, 1350}) {  // 200 for the spin, 250 for the card
        game.Spin();
        game.Claim();
        EXPECT_EQ(game.Wheel().CofferValue(), coffer);
    }
    game.Restart();
    // All three taxes are won by now, so they have left the odds, and a restart doesn't bring them
    // back.
    EXPECT_FALSE(game.Wheel().InfoPopupData().cardWeights.contains(ConstsFilter::IncomeTax));
    game.Broadcast(OpenStillyardView{});
    // The fourth spin adds its 200 before the payout is claimed: 1350 + 200 = 1550.
    game.Play(R"(
- tap: { id: StillyardClaimPaid }
- tap: MinorConfirmationPopupView/Panel/Buttons/Yes
- { wait for: Screen/Claim, within: 20 }
- wait for: { text: "1,550", in: Screen/Coffer }
- tap: Screen/Claim
- tap: { id: StillyardClaimPaid }
- wait for: { text: You have won them all }
)");
    EXPECT_EQ(game.Wheel().CofferValue(), 0u);
    // The balance was read before the first spin, so this also shows that the three taxes took no
    // coins from the player.
    EXPECT_EQ(game.Money(CurrencyType::SoftCurrency), coins + 1550);
}

TEST(Wheel, CardsThatATurnPassesOverAreNotWon) {
    PlayedGameSetup setup = WheelOf("{Stillyard_IncomeTax: 1}", 0, 2);
    // The last edit is the one that takes the rare slot's places away. Replacing it leaves that
    // slot its three places and changes what fills them, so the wheel has two cards to win and
    // three that are passed over.
    setup.tableEdits.back() = {
        "{House_Rarity2: 4, Hotel: 3, Business_Rarity2: 3, Decoration_Rarity2: 2, Building_Rarity3: 2, "
        "Building_Rarity4: 1}",
        "{Building_Rarity4: 1}"};  // three cards, all still locked
    WheelGame game(std::move(setup));
    // Counts the won cards, and those that are used up without being won. The second number is
    // checked after the last win alone, because the win order is random and may put locked cards
    // before or after the first win.
    const auto expect = [&](int won) {
        int counted = 0, locked = 0;
        const auto cards = game.Wheel().AvailableCards();
        for (int card = 0; card < std::ssize(cards); ++card) {
            counted += game.Wheel().IsWon(card);
            locked += !game.Wheel().IsWon(card) && game.Wheel().IsClaimed(card);
        }
        EXPECT_EQ(counted, won);
        if (won == 2) EXPECT_EQ(locked, 3);
    };
    game.Spin();
    // A spin picks a card, but it counts as won once it is claimed.
    expect(0);
    game.Claim();
    expect(1);
    game.SpinForVideo(true);
    game.Claim();
    expect(2);
    // The same counts must come out of the saved record.
    game.Restart();
    expect(2);
}

TEST(Wheel, AWonCardFliesToABuildButtonThatCountsIt) {
    WheelGame game;
    game.Broadcast(OpenStillyardView{});
    game.Play(R"(
- wait for: { text: "+200", in: Screen/Coffer }  # still empty
- tap: { id: StillyardClaimPaid }
)");
    const CarouselController& carousel = game.Find<CarouselController>();
    game.StepUntil([&] { return carousel.RewardProxy() != nullptr; }, 20);
    const SceneObject& won = carousel.RewardProxy()->Card().Object();
    // Looks at ten single frames around the moment when the picture arrives. The copy must be
    // visible exactly while it has one: no blank card, and no loaded card that stays hidden.
    for (int frame = 0; frame < 10; ++frame, game.Step(1)) {
        const bool hasPicture = won.GetBelow<CardVisualInstance>()->VisualData() != nullptr;
        EXPECT_EQ(won.Get<CanvasGroup>()->Opacity() > 0, hasPicture) << "in frame " << frame;
    }
    game.Play(R"(
- { tap: Screen/Claim, within: 20 }
- wait for: { text: "1", in: Screen/Build/Tile/Count }
)");
    // The build button already counts the card here, so its place on the ring must no longer
    // announce it as new.
    for (const auto& card : carousel.CardInstances()) {
        if (game.Wheel().IsWon(card->CardIndex()))
            EXPECT_FALSE(dynamic_cast<GameMenuCard&>(card->Card()).CanShowNewBanner());
    }
}

TEST(Wheel, AWonCardOutlastsKillsJourneysAndItsDay) {
    WheelGame game;
    // Twelve hours before midnight, so nothing crosses into the next day until the loop at the end
    // does so on purpose.
    game.RestartBeforeMidnight(12 * 3600);
    game.Spin();
    const UniqueId card = game.WonCard();
    const int copies = game.Copies(card);
    game.Wait(2);
    game.KillAndRestart();
    EXPECT_FALSE(game.Wheel().HasFreeClaimAvailable());

    // Each city has a wheel of its own. London still has its free turn, while the one in AC stays
    // used after the journey there and back.
    for (const std::string city : {"London", "AC"}) {
        game.Travel(city);
        EXPECT_EQ(game.Wheel().HasFreeClaimAvailable(), city == "London");
        ASSERT_EQ(game.Wheel().AvailableCards().size(), 4u);
        EXPECT_TRUE(game.Wheel().AvailableCards()[0]->ContentId().Is(UniqueId(city)));
    }
    EXPECT_EQ(game.WonCard(), card);
    game.Broadcast(OpenStillyardView{});
    game.Play("- wait for: Screen/Claim\n- { expect: ring shows the won card, is: true }");
    // Opening the screen and seeing the won card doesn't claim it.
    EXPECT_EQ(game.Copies(card), copies);

    // The first pass comes back a day later and finds the waiting card given. The second comes
    // back at once and must not find it given again, so both expect copies + 1.
    for (const double away : {86400, 0}) {
        game.KillAndRestart(away);
        game.Wait(2);
        EXPECT_EQ(game.Copies(card), copies + 1);
        EXPECT_TRUE(game.Wheel().HasFreeClaimAvailable());
    }
}

// Hours ahead of UTC before and after a clock change. Equal numbers stand for a zone without one.
struct Zone {
    const char* name;
    double hours;
    double hoursAfterTheChange;  // from two hours after midnight on
};

// The zone is put back in TearDown, which runs even when an assertion ends the test early.
class WheelAtMidnight : public testing::TestWithParam<Zone> {
    void TearDown() override { SetLocalTimeZone({}); }
};

TEST_P(WheelAtMidnight, TheOpenScreenGetsOneNewSetAndTheWaitingCardIsGiven) {
    const Zone zone = GetParam();
    // The game has to run before its midnight is known, but the zone must be set before the game
    // starts. The lambda therefore shares this pointer, and the change stays infinitely far off
    // until the real moment is written into it.
    const auto change = std::make_shared<DateTime>(DateTime::Max());
    SetLocalTimeZone([=](DateTime utc) {
        return TimeSpan::FromHours(utc < *change ? zone.hours : zone.hoursAfterTheChange);
    });
    WheelGame game;
    game.RestartBeforeMidnight(18);
    *change = TimeService::UtcNowTime() + game.Wheel().TimeLeftUntilReset() + TimeSpan::FromHours(2);

    Spy<StillyardReset> resets;
    game.Broadcast(OpenStillyardView{});
    game.Play("- tap: { id: StillyardClaimPaid }\n- { wait for: Screen/Claim, within: 20 }");
    const UniqueId card = game.WonCard();
    // Both are read before midnight, for comparison with the new day.
    const int copies = game.Copies(card), set = game.Wheel().SetNumber();
    game.StepUntil([&] { return resets.Heard(); }, 30);
    EXPECT_EQ(TimeService::CurrentTime().Hour(), 0);

    game.Play("- tap: Screen/Claim\n- wait for: { text: Free turn, in: Screen/Buttons }\n- wait: 1");
    // The card is claimed after its day has ended. The reset and the tap together must give one
    // copy, not two.
    EXPECT_EQ(game.Copies(card), copies + 1);
    EXPECT_EQ(resets.Count(), 1u);
    EXPECT_EQ(game.Wheel().SetNumber(), set + 1);
    // A day with a clock change isn't 24 hours long: ClocksGoForward gives 24 + 1 - 2 = 23. The
    // tolerance of 0.01 hours is 36 seconds, for the time played since midnight.
    EXPECT_NEAR(game.Wheel().TimeLeftUntilReset().TotalHours(), 24 + zone.hours - zone.hoursAfterTheChange,
                0.01);

    const auto cards = game.Wheel().CityProvider()->Day().generatedCardIds;
    // Three hours on, the clock change has passed. It must not count as another midnight and draw
    // a new set.
    game.Restart(3 * 3600);
    EXPECT_EQ(game.Wheel().CityProvider()->Day().generatedCardIds, cards);
}

INSTANTIATE_TEST_SUITE_P(Zones, WheelAtMidnight,
                         testing::Values(Zone{"East", 9.5, 9.5}, Zone{"West", -8, -8},
                                         Zone{"Greenwich", 0, 0}, Zone{"ClocksGoForward", 1, 2}),
                         [](const auto& info) { return info.param.name; });

// Who comes back to a card that waits may claim it when its day is over.
TEST(Wheel, AClaimAcrossMidnightIsShownToItsEndAndTheNextCardToo) {
    WheelGame game;
    game.RestartBeforeMidnight(12);
    game.Spin();
    Spy<StillyardReset> resets;
    game.Broadcast(OpenStillyardView{});
    game.Play("- { wait for: Screen/Claim, within: 8 }");
    game.StepUntil([&] { return resets.Heard(); }, 30);
    const CarouselController& carousel = game.Find<CarouselController>();
    // Half a second after the claim the card is still flying, although a new set is already due.
    // The new set must not take it away.
    game.Play("- wait: 1\n- tap: Screen/Claim\n- wait: 0.5");
    EXPECT_TRUE(carousel.RewardProxy()) << "it is still on its way";
    game.Play(R"(
- tap: { text: Free turn, in: Screen/Buttons }
- { wait for: Screen/Claim, within: 20 }
)");
    // That a card exists isn't enough; it has to take up real height on the screen.
    EXPECT_GT(carousel.RewardProxy()->Rect().ScreenArea().size.y, 200);
}

TEST(Wheel, WhatStandsInForAMissingCardCanBeWon) {
    WheelGame game(WheelOf("{Stillyard_IncomeTax: 1}", 1, 5));
    const std::vector<GameEntityPtr> set = game.Wheel().AvailableCards();
    // There is one tax among six cards. If it is first, the comparison gives 1 and the second card
    // is taken; otherwise it gives 0 and the first is.
    const int missing = set[0]->ContentId() == ConstsFilter::IncomeTax;  // the first building
    std::vector<GameEntityPtr> pool = set;
    // Removes all copies of the card, so that the set names one that the pool no longer has.
    std::erase(pool, set[missing]);
    ASSERT_GE(OrderedSet<GameEntityPtr>(pool.begin(), pool.end()).size(), 3u);

    ExpectLog("Could not find cardId");
    while (true) {
        game.Wheel().CityProvider()->SetPool(pool);
        const GameEntity& standIn = *game.Wheel().CityProvider()->GeneratedCards().at(missing);
        EXPECT_TRUE(CanCardBeSelected(standIn)) << standIn.ContentId().RawValue();
        if (standIn.ContentId() == ConstsFilter::IncomeTax) break;  // all the others have had their turn
        auto& card = standIn.Require<CardModule>();
        card.SetLevel(card.MaxLevel());
    }
}

TEST(Wheel, AYesThatComesAfterMidnightTakesNoGems) {
    WheelGame game;
    game.Play("- give: { gems: 5 }");
    game.RestartBeforeMidnight(15);
    game.Spin();
    game.Claim();
    Spy<StillyardReset> resets;
    game.Broadcast(OpenStillyardView{});
    // The question is asked while the free turn is used up and answered when a new day has brought
    // another. The late yes must spend neither the gems nor the new free turn.
    game.Play("- tap: { id: StillyardClaimPaid }\n- wait for: MinorConfirmationPopupView/Panel/Buttons/Yes");
    game.StepUntil([&] { return resets.Heard(); }, 30);
    game.Play("- wait: 1\n- tap: MinorConfirmationPopupView/Panel/Buttons/Yes\n- wait: 1");
    EXPECT_EQ(game.Money(CurrencyType::HardCurrency), 5u);
    EXPECT_TRUE(game.Wheel().HasFreeClaimAvailable());
}

TEST(Wheel, AClockThatIsSetBackLeavesNoSetOfALaterDay) {
    WheelGame game;
    // Plays a month ahead and then goes back, which leaves a saved set dated 30 days in the
    // future.
    game.Restart(30 * 86400.0);
    game.Spin();
    const UniqueId card = game.WonCard();
    const int copies = game.Copies(card);
    game.Restart(-30 * 86400.0);
    // If the later set were kept, the time left would be about 30 days.
    EXPECT_LE(game.Wheel().TimeLeftUntilReset().TotalHours(), 24);
    game.Restart(86400);
    game.Wait(1);
    EXPECT_EQ(game.Copies(card), copies + 1);  // what was won and not claimed
    EXPECT_TRUE(game.Wheel().HasFreeClaimAvailable());
}

TEST(Wheel, WhoHasClaimedACardNeedNotWatchItFly) {
    WheelGame game;
    game.Broadcast(OpenStillyardView{});
    // The screen is closed 0.2 seconds after the claim, while the card is still moving, and has to
    // be gone within a second.
    game.Play(R"(
- tap: { text: Free turn, in: Screen/Buttons }
- { expect: ring shows the won card, is: true, within: 20 }
- tap: Screen/Claim
- wait: 0.2
- tap: Screen/Close
- { expect: open StillyardView, is: false, within: 1 }
)");
}

TEST(Wheel, AVideoOverMidnightWinsACardOfTheNewSet) {
    WheelGame game;
    game.RestartBeforeMidnight(10);
    game.Spin();
    game.Claim();
    game.Broadcast(OpenStillyardView{});
    // Starts the video with less than two seconds of the day left, so that it ends on the next
    // day.
    game.StepUntil([&] { return game.Wheel().TimeLeftUntilReset().TotalSeconds() < 2; }, 30);
    game.Play(R"(
- tap: { id: StillyardClaimAd }
- { expect: ring shows the won card, is: true, within: 20 }
- tap: Screen/Claim
- wait for: { text: Free turn, in: Screen/Buttons }
)");
    // In the old set index 0 went to the free spin. A 0 here therefore means the first card of the
    // new set.
    EXPECT_EQ(game.Wheel().CityProvider()->Day().lastClaimIndex, 0);
}

TEST(Wheel, ADayEndsEvenWhereTheClocksSkipOrRepeatMidnight) {
    // At four hours behind UTC, noon UTC is 8:00 local time, and midnight follows 16 hours later.
    const DateTime noon(2027, 9, 4, 12, 0, 0, DateTimeKind::Utc), midnight = noon + TimeSpan::FromHours(16);
    // With -3 the clock jumps from 0:00 to 1:00, and the day ends at the jump. With -5 it falls
    // back to 23:00, so midnight comes again an hour later and the day ends there.
    for (const auto& [offsetAfter, end] :
         {std::pair(-3, midnight), std::pair(-5, midnight + TimeSpan::FromHours(1))}) {
        SetLocalTimeZone(
            [&](DateTime utc) { return TimeSpan::FromHours(utc < midnight ? -4 : offsetAfter); });
        EXPECT_EQ(NextLocalMidnight(noon), end);
    }
    // Must happen before the function returns, as the zone's lambda refers to local variables.
    SetLocalTimeZone({});
}

TEST(Wheel, RecordsOfEveryOlderVersionBeginWithoutASet) {
    const PlayedGame game;
    for (std::uint32_t version = 1; version <= 5; ++version) {
        StillyardCityAppSave save(UniqueId("AC"));
        save.AddToSave({.generatedCardIds = {ConstsFilter::TaxPayout},
                        .winOrder = {0},
                        .nextClaimIndex = 1,
                        .adClaimConsumed = true});
        save.data.version = version;
        save.TryUpgrading();
        EXPECT_EQ(save.LoadedVersion(), 5u);
        // Versions 1 to 4 lose both the set and the used video. Version 5 is the current one and
        // keeps them.
        EXPECT_EQ(save.Load().HasSet(), version == 5);
        EXPECT_EQ(save.Load().adClaimConsumed, version == 5);
    }
}

}  // namespace

}  // namespace Velmora
