/*
 * Tests the city simulation through a whole running game: rent, needs, previews, reports,
 * ownership, city metrics and buffs. The fixture loads small tables with round numbers, so the
 * expected values can be worked out by hand. Time is moved by shifting the game's clock, and
 * frames are stepped wherever messages or updates have to get through before a value is read. Most
 * of the tests build a TestCity, buy lots, finish the set-up and then place buildings, in that
 * order; those that start differently are about the start itself.
 */
#include <gtest/gtest.h>

#include "core/ids/consts_filter.h"
#include "core/time/time_service.h"
#include "messages/buffs.h"
#include "messages/city.h"
#include "messages/city_problems.h"
#include "messages/evaluation_reports.h"
#include "messages/player.h"
#include "simulation/buffs/buff_service.h"
#include "simulation/city/testing/test_city.h"
#include "simulation/entities/equivalences.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/property/property_module.h"

namespace Velmora {

namespace {

constexpr double Hour = 3600;
const std::string Plot = "AC_Property_Brown_Test";
const std::string Other = "AC_Property_Brown_Other";
const std::string Line = "AC_Property_Railroad_Test";

// Cheap, so that no city level is reached on the way. The whole colour brings nothing before level 5.
const std::string Tables = R"(
lot AC_Property_Brown_Test:
  PropertyRentGenerationTimeSpanPerLevel: {rentGenerationTimeSpanList: !steps [8, 8]}
  NeighbourhoodUpgradePerLevel: {bonusList: [1, 1, 1, 1, 1.25, 1.3, 1.35, 1.4, 1.45, 1.5]}
  PropertyRentCaps: {showDooberCapacityPercentage: 0.2}
lot AC_Property_Brown_Other: {cost: 30}
railroad AC_Property_Railroad_Test:
  PropertyRentBonusPerLevel: {rentBonusList: !steps [0.25, 0.25]}
house AC_House_s1_Six: {needs: [Food], footprint: [O], cost: 10, wealth: 10, rent: !steps [6, 6], fullRent: !steps [6, 6]}
house AC_House_s1_Four: {needs: [Food], footprint: [O], cost: 10, wealth: 10, rent: !steps [4, 4], fullRent: !steps [4, 4]}
house AC_House_s1_Hundred: {needs: [Food], footprint: [O], cost: 10, wealth: 10, rent: !steps [100, 0], fullRent: !steps [100, 0]}
house AC_House_s1_Picky: {needs: [Food, Fun], footprint: [O], cost: 10, wealth: 10, rent: !steps [20, 0], fullRent: !steps [40, 0]}
business AC_Business_s1_Kitchen: {supplies: [Food], footprint: [O], cost: 10, wealth: 10}
business AC_Business_s1_Stall: {supplies: [Fun], footprint: [O], cost: 10, wealth: 10, points: !steps [5, 0]}
decoration AC_Decoration_s1_Pot: {footprint: [O], cost: 10, wealth: 10, boost: !steps [3, 0]}
decoration AC_Decoration_s1_Statue: {footprint: [O], cost: 10, wealth: 10, boost: !steps [3, 0], opens: Complete AC_Mission_S01_C02_E01_M06, LandmarkInfos: {}}
chanceCard Card_Chance_Double: {of: AC, boosts: RentProduction, cards: Property, by: 1, seconds: 7200}
)";

// A time source that answers with the present game time plus a fixed shift.
class MovedClock final : public BaseTimeServiceProvider {
public:
    explicit MovedClock(TimeSpan by) : by(by) {}
    int Priority() const override { return static_cast<int>(TimeServiceProviderPriority::Tools); }
    void GetCurrentTime(const Answer& answer) override {
        // The shift is added to the time that the service already shows, so several calls of Pass
        // add up: 1.5 hours and then 1 hour make 2.5.
        answer(TimeService::CurrentTime() + by, TimeService::UtcNowTime() + by);
    }

private:
    const TimeSpan by;
};

class SimulationTest : public testing::Test {
protected:
    // Only the game's clock moves: a real absence of hours would make the game load anew.
    static void Pass(double seconds) {
        const auto clock = std::make_shared<MovedClock>(TimeSpan::FromSeconds(seconds));
        clock->Startup();
        // The clock is needed for a single answer. Left running, it would add its shift again
        // whenever it was asked.
        clock->Shutdown();
    }
    // Buildings of 6 and 4 with a factor of 1.25.
    void BuildTwelveAnHour(TestCity& city) {
        // Both purchases come first, for the railroad is what brings the factor of 1.25, and only
        // while it is owned.
        TestCity::Own(game, Plot);
        TestCity::Own(game, Line);
        city.Finish();
        city.Place(Plot, "AC_House_s1_Six");
        city.Place(Plot, "AC_House_s1_Four");
    }
    void Draw(std::string_view chanceCard) {
        game.Send(SetupBuffFromChanceCard{
            .chanceCardEntity = game.Ask(RequestEntities({UniqueId(chanceCard)})).content.at(0)});
    }
    std::uint64_t Coins() {
        // A deposit is sent as a message, so the frames let it reach the player's wallet before
        // the balance is read.
        game.Step(3);
        return game.Ask(PlayerProxyRequest{})
            .playerProxy->WalletLocked()
            .GetCurrencyAmount(CurrencyType::SoftCurrency);
    }
    // Of an upgrade that costs 1000.
    std::uint64_t ReducedPrice(std::string_view card) {
        // The real card is used because a buff may apply to some kinds of card and not to others.
        const GameEntityPtr entity = TestCity::Card(game, card);
        return game.Ask(BuffControllerRequest{})
            .buffController->UpgradeCost()
            .Evaluate(*entity, 1000)
            .finalCost;
    }
    static std::size_t BuffCount() { return BuffService::Instance()->GetAllActiveBuffs().size(); }

    PlayedGame game{{.tables = Tables}};
};

TEST_F(SimulationTest, RentAccruesUpToTheCapacityAndIsPaidOnce) {
    TestCity city(game, {Plot, Line});
    BuildTwelveAnHour(city);
    SimulationProperty& plot = city[Plot];
    EXPECT_EQ(plot.CalculateProduction(), 12);  // 12.5 goes to the even neighbour
    // Eight hours at level 1, times 12 an hour.
    EXPECT_EQ(plot.GetRentCapacity(), 96u);
    EXPECT_EQ(city->HourlyCurrencyProduction(), 12);

    Pass(1.5 * Hour);
    // One and a half hours at 12.
    EXPECT_EQ(plot.RentCurrentlyCollectable(), 18u);
    EXPECT_FALSE(plot.IsRentCollectable());  // a fifth of the capacity is 19
    Pass(Hour);
    // The second step is added to the first: 2.5 hours at 12.
    EXPECT_EQ(plot.RentCurrentlyCollectable(), 30u);
    EXPECT_TRUE(plot.IsRentCollectable());

    Spy<GameActionMessage> actions;
    // Ten hours have now passed and would bring 120, so the capacity of 96 takes effect.
    Pass(7.5 * Hour);
    EXPECT_EQ(plot.RentCurrentlyCollectable(), 96u);
    // Enough frames for many updates of the lot, of which just the first may announce the full
    // rent.
    game.Step(100);
    EXPECT_EQ(
        std::ranges::count(actions.Messages(), UniqueId::Create<Tags::FullRent>(), &GameActionMessage::Verb),
        1);
    // A mission that begins now hears of it nonetheless.
    Spy<ConditionEvaluationReport> reports;
    // The one-time message is already gone, so a late listener has to ask for a report.
    game.Broadcast(FullRentReportBroadcast());
    game.StepUntil([&] { return reports.Heard(); });
    EXPECT_EQ(reports[0].payloads.size(), 1u);

    const std::uint64_t before = Coins();
    Spy<PropertyMoneyCollected> collected;
    plot.CollectMoney();
    // The wallet is empty by now, so this call deposits 0 and must not pay the 96 again.
    plot.CollectMoney();  // a double tap
    EXPECT_EQ(Coins(), before + 96);
    EXPECT_EQ(collected[0].rentCollected, 96u);
    // Missions count the coins whether or not they are seen flying.
    const auto isCoins = [](const auto& action) {
        // The second call broadcasts a Collect action as well, with the value 0; comparing with 96
        // leaves it out of the count.
        return action->Verb() == UniqueId::Create<Tags::Collect>() && action->TargetValue() == 96 &&
               action->Goal() == CurrencyEquivalence::ConvertToUniqueId(CurrencyType::SoftCurrency);
    };
    EXPECT_EQ(std::ranges::count_if(actions.Messages(), isCoins), 1);
    EXPECT_EQ(plot.RentCurrentlyCollectable(), 0u);

    // A minute brings 0.2 coins, less than one whole coin, and is banked on its own. The sum
    // reaches 12 only if the fractions are carried from call to call; dropped fractions would
    // leave it at 0.
    for (int minute = 0; minute < 60; ++minute) {
        Pass(60);
        plot.GenerateRentIntoWallet();
    }
    EXPECT_EQ(plot.RentCurrentlyCollectable(), 12u);
}

TEST_F(SimulationTest, EachStretchOfTimeIsPaidAtItsOwnRate) {
    TestCity city(game, {Plot, Line});
    BuildTwelveAnHour(city);
    SimulationProperty& plot = city[Plot];

    Pass(2 * Hour);
    // A railroad with a problem gives no bonus, so the rate falls from 12 to the plain 10.
    game.Send(ProblematicPropertiesMessage{.problemsPropertyIds = {UniqueId(Line)}});
    game.Step(3);
    EXPECT_EQ(plot.CalculateProduction(), 10);
    Pass(Hour);
    // The first two hours keep their old rate of 12, and the third is paid at 10. Working out all
    // three at the new rate would give 30.
    EXPECT_EQ(plot.RentCurrentlyCollectable(), 24u + 10);

    // An upgrade of the plot doesn't bring back what had overflowed.
    Pass(20 * Hour);
    // By now the wallet is full at 8 hours times 10, so 80 coins. Level 2 holds 16 hours, hence
    // 160 below, and the 80 show that the overflow was cut off at the old capacity.
    plot.Card()->SetLevel(2);
    game.Broadcast(UpgradeCompleted{.cardEntity = plot.Entity()});
    game.Step(3);
    EXPECT_EQ(plot.GetRentCapacity(), 160u);
    EXPECT_EQ(plot.RentCurrentlyCollectable(), 80u);

    // A wallet above its capacity counts as full and pays the capacity.
    plot.UnregisterBuilding(plot.Buildings().front());
    // The house of 6 has gone, which leaves 4 an hour for 16 hours. The wallet still holds its 80
    // coins.
    EXPECT_EQ(plot.GetRentCapacity(), 64u);
    // There is no room left, and the difference between 64 and 80 must not wrap round to a huge
    // number.
    EXPECT_EQ(plot.GetSecondsUntilFull(), 0);
    const std::uint64_t before = Coins();
    plot.CollectMoney();
    EXPECT_EQ(Coins(), before + 64);
}

// The save sets buildings, wallet and timestamp, while the cards of the lots arrive by message.
// The time away must be paid in full and once, whichever of the two comes first.
TEST_F(SimulationTest, TheTimeAwayIsPaidWhetherTheSaveOrTheCardsArriveFirst) {
    TestCity::Own(game, Plot);
    TestCity::Own(game, Line);
    const GameEntityPtr cards[] = {TestCity::Card(game, "AC_House_s1_Six"),
                                   TestCity::Card(game, "AC_House_s1_Four")};
    // Each round starts a new city and lets the save arrive one frame later than the round before,
    // from 0 to 9 frames, so it falls before, among and after the answers to the city's requests.
    for (int framesUntilTheSave = 0; framesUntilTheSave < 10; ++framesUntilTheSave) {
        TestCity city(game, {Plot, Line});
        game.Step(framesUntilTheSave);
        SimulationProperty& plot = city[Plot];
        // The buildings are registered as one batch between these two calls, not as separate
        // placements.
        plot.StartRegisteringBuildings();
        for (const GameEntityPtr& card : cards) plot.RegisterBuilding(TestCity::Building(card));
        plot.StopRegisteringBuildings();
        plot.Wallet().ReceiveCurrency(5, CurrencyType::SoftCurrency);
        // Two and a half hours at 12 make 30, and with the 5 coins already in the wallet 35 are
        // expected.
        plot.SetLastWalletChangeTimestamp(TimeService::UtcNowTime() - TimeSpan::FromHours(2.5));
        city.Finish();
        EXPECT_EQ(plot.RentCurrentlyCollectable(), 35u) << framesUntilTheSave;
    }
}

TEST_F(SimulationTest, BusinessesAndDecorationsFillNeedsWhichRaiseRentAndMetrics) {
    TestCity city(game, {Plot, Other, Line});
    TestCity::Own(game, Plot);
    city.Finish();
    SimulationProperty& plot = city[Plot];
    const auto house = city.Place(Plot, "AC_House_s1_Picky");
    // No need is met yet, so the house brings its plain rent of 20; with all its needs met it
    // would be 40.
    EXPECT_EQ(house->RentPerHour(), 20);
    EXPECT_FALSE(house->Entity()->Require<BuildingModule>().CanBuildMoreInstances());

    city.Place(Plot, "AC_Business_s1_Kitchen");
    const auto stall = city.Place(Plot, "AC_Business_s1_Stall");
    // The needs are met to 15 of 20, which adds three quarters of the 20 coins between plain and
    // full rent.
    EXPECT_EQ(house->RentPerHour(), 35);  // 10 of 10 and 5 of 10
    EXPECT_EQ(city->Efficiency(), 0.75f);
    EXPECT_EQ(city->Population(), 3);
    // Three buildings of four tiles, the default size in TestCity.
    EXPECT_EQ(city->TilesOccupied(), 12);
    // The lot itself counts 50 and each of the three buildings 10.
    EXPECT_EQ(plot.Wealth(), 50u + 3 * 10);

    // A preview shows the change and leaves the rent alone.
    const UniqueId fun("AC_Need_Fun");
    const auto pot = TestCity::Building(TestCity::Card(game, "AC_Decoration_s1_Pot"));
    SimulationProperty scratch;
    // The copy has its own list of buildings, so adding the pot there doesn't place it on the real
    // lot.
    plot.CopyBuildingsAndNeighbourhoodTo(scratch);
    scratch.TemporaryRegistration(pot, BuildingEvaluatedStatus::Addition);
    // The pot adds 3 to the stall's supply of 5, so Fun rises from 5 to 8.
    EXPECT_EQ(scratch.NeedDistribution().TryGetNeedDistribution(*house->Entity())->DiffValues()[fun], 3);
    EXPECT_EQ(plot.CalculateProduction(), 35);

    // Lets the messages of the earlier placements go out before the spy starts to listen.
    game.Step(5);
    Spy<SupplyNeedsActionMessage> supplies;
    plot.RegisterBuilding(pot);
    game.Step(5);
    // Food stays at 10 of 10 and Fun is now 8 of 10, so 18 of 20 are met: 20 plus nine tenths of
    // 20.
    EXPECT_EQ(house->RentPerHour(), 38);
    // The kitchen's supply has grown from 10 to 13 as well, but the house already had its full 10
    // of Food, so that value hasn't changed.
    ASSERT_EQ(supplies.Count(), 1u);  // only the need that has changed
    EXPECT_EQ(supplies[0].GetEvaluationParameters().TargetGoals()[1], fun);
    EXPECT_EQ(supplies[0].GetEvaluationParameters().TargetValue(), 8);

    // Residences don't compete, but efficiency counts the supply once: (13 + 8) of (20 + 10).
    const auto second = city.Place(Plot, "AC_House_s1_Six");
    EXPECT_TRUE(second->AreNeedsFulfilled());
    EXPECT_EQ(house->RentPerHour(), 38);
    EXPECT_FLOAT_EQ(city->Efficiency(), 0.7f);

    plot.UnregisterBuilding(stall);
    // Without the stall there is no Fun, pot or not: 10 of 20 gives 20 plus 10.
    EXPECT_EQ(house->RentPerHour(), 30);
    EXPECT_FALSE(plot.NeedDistribution().TryGetNeedDistribution(*stall->Entity()));
    // The card allows one building; it is free again once the stall has left the lot.
    EXPECT_TRUE(stall->Entity()->Require<BuildingModule>().CanBuildMoreInstances());

    // A locked card earns nothing, and a railroad takes no buildings.
    EXPECT_EQ(city.Place(Plot, "AC_House_s5_Penthouse")->RentPerHour(), 0);
    city.Place(Line, "AC_House_s1_Four");
    EXPECT_TRUE(city[Line].Buildings().empty());
}

TEST_F(SimulationTest, ALandmarkCountsFromTheMomentThatItIsUnlocked) {
    TestCity city(game, {Plot});
    TestCity::Own(game, Plot);
    city.Finish();
    const auto house = city.Place(Plot, "AC_House_s1_Picky");
    city.Place(Plot, "AC_Business_s1_Stall");
    const auto statue = city.Place(Plot, "AC_Decoration_s1_Statue");
    EXPECT_EQ(house->RentPerHour(), 25);  // 5 of 20
    // The house and the stall take four tiles each; the statue is placed but takes none while it
    // is locked.
    EXPECT_EQ(city->TilesOccupied(), 8);

    // This is the mission that the statue's table entry names as its condition.
    GameActionMessage::Broadcast<Tags::Complete>(Bus(), {UniqueId("AC_Mission_S01_C02_E01_M06")});
    game.StepUntil([&] { return statue->IsUnlocked(); });  // a few actions are judged a frame
    // The unlocking is passed on by message, so the lot needs some frames to match its needs
    // again.
    game.Step(3);
    // The statue now adds 3 to the stall's 5, which makes 8 of 20 and a rent of 20 plus 8.
    EXPECT_EQ(house->RentPerHour(), 28);
    EXPECT_EQ(city->TilesOccupied(), 12);
}

TEST_F(SimulationTest, ReportsWaitForTheCityAndComeGroupedByType) {
    TestCity::Own(game, Plot);
    TestCity city(game, {Plot, Other});
    // The buildings are placed before Finish, so the city has contents while it still counts as
    // incomplete.
    city.Place(Plot, "AC_House_s1_Picky");
    city.Place(Plot, "AC_Business_s1_Kitchen");
    game.Step(10);

    Spy<ConditionEvaluationReport> reports;
    const auto ask = [&](auto request, std::string_view goal, std::string_view context = {}) {
        request.targetGoal = UniqueId(goal);
        request.targetContext = UniqueId(context);
        game.Broadcast(request);
    };
    // The types are mixed on purpose: the second and third Reach come after an OwnColor, yet they
    // must be answered together with the first.
    ask(ReachReportBroadcast(), "Wealth", Plot);
    ask(OwnColorReportBroadcast(), "Brown");
    ask(ReachReportBroadcast(), "Population", "Property");
    ask(ReachReportBroadcast(), "HourlyCurrencyProduction", "House");
    ask(IsPlacedReportBroadcast(), "Business");
    ask(SupplyNeedsReportBroadcast(), "Need");
    ask(ReachReportBroadcast(), "WinAuction");
    ask(GainReportBroadcast(), "Population", "CityObjective");
    const auto lines = [&] {
        std::vector<std::string> all;
        for (const auto& report : reports.Messages()) {
            for (const EvaluationParameters& line : report->payloads) {
                if (line.TargetGoal() == ConstsFilter::CityLevel) continue;  // the locked cards ask for it
                all.push_back(Format("{0} {1} {2} {3}", line.TargetVerb(), line.TargetGoal(),
                                     line.TargetValue(), line.TargetContext()));
            }
        }
        return all;
    };
    game.Step(10);
    // The frames above didn't complete the city, so none of the eight questions may have an answer
    // yet.
    EXPECT_EQ(lines(), std::vector<std::string>{});

    city.Finish();
    game.Step(5);
    const auto extended = [&](int index) {
        return city[Plot].Buildings()[index]->Card().GetExtendedId().RawValue();
    };
    // The lines follow the types in the order of their first question, and within Reach the order
    // of asking. The wealth of 70 is one owned lot of 50 and two buildings of 10; the lot not
    // bought adds nothing. The rent is 30 because the house has its Food but no Fun. One question,
    // about Wealth, gives two lines: one for the city and one for the lot.
    EXPECT_EQ(lines(),
              (std::vector<std::string>{
                  "Reach Wealth 70 AC", "Reach Wealth 70 " + Plot, "Reach Population 3 Property",
                  "Reach HourlyCurrencyProduction 30 House", "Reach WinAuction 0 AC", "OwnColor Brown 1 AC",
                  "IsPlaced " + extended(1) + " 1 " + Plot, "SupplyNeeds " + extended(0) + " 10 " + Plot,
                  "SupplyNeeds " + extended(0) + " 0 " + Plot, "Gain Population 3 CityObjective_AC"}));
}

TEST_F(SimulationTest, OwningAColourRaisesWhatItsCardsShow) {
    TestCity city(game, {Plot, Other});
    TestCity::Own(game, Plot);
    city.Finish();
    const auto& numbers = city[Plot].Entity()->Require<PropertyModule>();
    EXPECT_EQ(city[Other].LockState(), PropertyLockState::Unlockable);
    // This asks the card what it would hold at level 5, though the lot is still at level 1. The
    // bonus of 1.25 for the whole colour is missing yet.
    EXPECT_EQ(numbers.GetRentCapacity(5), 40u);
    TestCity::Own(game, Other);
    EXPECT_EQ(city[Other].LockState(), PropertyLockState::Owned);
    // With both brown lots owned the bonus applies: 40 times 1.25.
    EXPECT_EQ(numbers.GetRentCapacity(5), 50u);
    game.Play("- { expect: wealth, is: 130 }");  // 50 each, and the price of one
}

TEST_F(SimulationTest, TheLastLotOfAColourLetsTheOthersHoldMoreRent) {
    TestCity city(game, {Plot, Other});
    TestCity::Own(game, Plot);
    city.Finish();
    SimulationProperty& plot = city[Plot];
    // Raised before the house is placed, so the placement already works with the 40 hours of level
    // 5.
    plot.Card()->SetLevel(5);
    city.Place(Plot, "AC_House_s1_Hundred");
    Pass(50 * Hour);
    // Fifty hours at 100 would bring 5000, but 40 hours is all that the lot holds.
    EXPECT_EQ(plot.RentCurrentlyCollectable(), 4000u);

    TestCity::Own(game, Other);
    // The bonus for the whole colour raises the 4000 by a quarter.
    EXPECT_EQ(plot.GetRentCapacity(), 5000u);
    EXPECT_EQ(plot.RentCurrentlyCollectable(), 4000u) << "what had overflowed doesn't come back";
    Pass(5 * Hour);
    // The five hours after the purchase are paid on top, because there is room again.
    EXPECT_EQ(plot.RentCurrentlyCollectable(), 4500u);
    // Ten more hours would lead to 5500, so the new capacity has to cut it to 5000.
    Pass(10 * Hour);
    const std::uint64_t before = Coins();
    plot.CollectMoney();
    EXPECT_EQ(Coins(), before + 5000);
}

TEST_F(SimulationTest, TheWorldAddsUpItsCitiesAndRemembersThoseThatAreNotLoaded) {
    const UniqueId london("London");
    const UniqueId londonLot("London_Property_Blue_Terrain01");
    const auto metricsOf = [&](const UniqueId& city) {
        return game.Ask(GetAllCityMetricsRequest{}).cityMetricsData.at(city);
    };
    {
        // The block ends the life of this city, so what is expected after it rests on remembered
        // figures.
        TestCity city(game, {Plot});
        TestCity::Own(game, Plot);
        city.Finish();
        city.Place(Plot, "AC_House_s1_Hundred");
        game.Step(10);
        const CityMetricsData metrics = metricsOf(TestCity::Id());
        // The lot's 50 and the house's 10.
        EXPECT_EQ(metrics.wealth, 60u);
        EXPECT_EQ(metrics.hourlyCurrencyProduction, 100);
        // The wallet was empty a few frames ago, so almost nothing is missing from the full eight
        // hours.
        EXPECT_EQ(metrics.rentProgressionRemainingTimePerProperty.at(UniqueId(Plot)), 8 * Hour);
    }

    Spy<GameActionMessage> actions;
    // London isn't loaded; its wealth becomes known through this action alone. The fraction is
    // dropped, so 234 is remembered.
    GameActionMessage::Broadcast<Tags::Reach, Tags::Wealth>(Bus(), {UniqueId("CityObjective_London")}, 234.9);
    CityRentCapacityProgressed progression{.cityId = london, .captureTime = TimeService::UtcNowTime()};
    progression.remainingTimePerProperty[londonLot] = 90;
    game.Send(progression);
    game.Step(5);
    const auto total = std::ranges::find(actions.Messages(), UniqueId::Create<Tags::TotalWealth>(),
                                         &GameActionMessage::Goal);
    ASSERT_NE(total, actions.Messages().end());
    // The total joins the city that was shut down above with the one that was never loaded.
    EXPECT_EQ((*total)->TargetValue(), 60 + 234);

    game.Restart();
    // After the restart these values can only come from what was saved.
    const CityMetricsData metrics = metricsOf(london);
    EXPECT_EQ(metrics.wealth, 234u);
    EXPECT_EQ(metrics.rentProgressionCaptureTime, progression.captureTime);
    EXPECT_EQ(metrics.rentProgressionRemainingTimePerProperty.at(londonLot), 90);
    EXPECT_GT(metrics.totalPropertyCardAmount, 0u);
}

TEST_F(SimulationTest, ABoostPaysForItsTimeOnly) {
    TestCity city(game, {Plot});
    TestCity::Own(game, Plot);
    city.Finish();
    city.Place(Plot, "AC_House_s1_Hundred");
    SimulationProperty& plot = city[Plot];
    // An hour before the card is drawn, which the boost must not pay for.
    Pass(Hour);
    Draw("Card_Chance_Double");
    game.Step(10);
    // The card adds once the plain rent, so 100 becomes 200.
    EXPECT_EQ(plot.HourlyCurrencyProduction(), 200);
    // Still eight hours of the plain 100: the boost doesn't enlarge the wallet.
    EXPECT_EQ(plot.GetRentCapacity(), 800u);

    Pass(3 * Hour);
    game.StepUntil([] { return BuffCount() == 0; });
    game.Step(5);
    EXPECT_EQ(plot.HourlyCurrencyProduction(), 100);
    // Four hours at the plain rate make 400. The boost lasts 7200 seconds, so it adds 100 an hour
    // for two of the last three hours, although it has ended by the time of the question.
    EXPECT_EQ(plot.RentCurrentlyCollectable(), 4 * 100u + 200);

    // Two cards for all cities, drawn in one frame, stay two different boosts; cities without wealth get none.
    const auto cards =
        game.Ask(RequestEntities({UniqueId("Card_Chance_MarketDay"), UniqueId("Card_Chance_StreetParade")}));
    for (const GameEntityPtr& card : cards.content)
        game.Send(SetupBuffFromChanceCard{.chanceCardEntity = card});
    game.Step(10);
    EXPECT_EQ(BuffCount(), 2u);
    // Together the two boosts add 150 to the plain 100; had one replaced the other, the count
    // above would be 1.
    EXPECT_EQ(plot.HourlyCurrencyProduction(), 250);
}

TEST_F(SimulationTest, ABuffStaysInItsCityAndIsThereOnTheReturn) {
    // A quarter off for the lots of one city, so 1000 becomes 750 there and stays 1000 elsewhere.
    BuffService::Instance()
        ->ProviderOf(BuffType::UpgradeCost)
        ->AddBuff(-0.25f, ConstsFilter::Property, ConstsFilter::AtlanticCity, TimeSpan::FromHours(1));
    game.Travel("London");
    EXPECT_EQ(ReducedPrice("London_Property_Blue_Terrain01"), 1000u);
    game.Travel("AC");
    EXPECT_EQ(ReducedPrice("AC_Property_Brown_Terrain01"), 750u);
    // The journey there and back neither dropped the buff nor added it a second time.
    EXPECT_EQ(BuffCount(), 1u);
}

TEST_F(SimulationTest, BuffsSurviveARestartAndEnd) {
    Draw("Card_Chance_SpareBricks");
    Draw("Card_Chance_Double");
    game.Step(5);
    EXPECT_EQ(ReducedPrice("AC_House_s1_Six"), 750u);
    // The reduction is meant for buildings, so the price of a lot stays as it was.
    EXPECT_EQ(ReducedPrice(Plot), 1000u);

    // Half an hour passes during the restart, and both buffs still have time left.
    game.Restart(0.5 * Hour);
    EXPECT_EQ(BuffCount(), 2u);
    EXPECT_EQ(ReducedPrice("AC_House_s1_Six"), 750u);
    Pass(0.5 * Hour);
    // The other half hour ends the price reduction, while the rent boost of two hours goes on, so
    // one buff remains.
    game.StepUntil([] { return BuffCount() == 1; });
    EXPECT_EQ(ReducedPrice("AC_House_s1_Six"), 1000u);
}

}  // namespace

}  // namespace Velmora
