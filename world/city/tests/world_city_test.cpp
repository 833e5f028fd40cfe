/*
 * Plays the game in its first city and checks cells, placement, rent, saves and travel. All tests
 * but the one on rotations start a CityGame of their own, and set it up with Settle or with a save
 * made by hand. Many then restart or travel and compare what comes back with what was there
 * before.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "core/ids/consts_filter.h"
#include "core/save/save_messages.h"
#include "core/services/service_singleton.h"
#include "core/time/time_service.h"
#include "services/input/input_service.h"
#include "simulation/buffs/buff_service.h"
#include "simulation/city/simulation_neighbourhood.h"
#include "world/city/tests/city_game.h"
#include "world/city/world_city_app_save.h"

namespace Velmora {
namespace {

using Game = CityGame;

// Keeps the order of the plot's cell list, so expected values have to be written in that order
// too.
std::vector<Vector3Int> BuiltCells(const WorldProperty& plot) {
    std::vector<Vector3Int> built;
    for (const WorldCellData& cell : plot.Cells()) {
        if (cell.cellState == CellState::Built) built.push_back(cell.cellPosition);
    }
    return built;
}

TEST(WorldCity, CellsAndThePlacementTest) {
    CityGame game;
    for (const auto& start : game.City().DefaultBuildings())
        EXPECT_TRUE(game.City().TryGetBuildingById(start.buildingId));
    game.Settle();

    WorldProperty& wide = game.Plot("AC_Property_LightBlue_Terrain01");
    WorldBuildingInstance& narrow = wide.GetBuildingInstance();
    narrow.SetupFor(game.Card(Game::Bakery));
    narrow.SetupFootprint(std::vector<Vector2Int>{{0, 0}, {1, 0}}, {2, 1});
    // At 90 degrees the offset (1, 0) turns to (0, -1), so from (3, 5) the second cell is (3, 4).
    wide.RegisterBuilding(&narrow, {3, 0, 5}, 90);
    EXPECT_EQ(BuiltCells(wide), (std::vector<Vector3Int>{{3, 0, 4}, {3, 0, 5}}));
    EXPECT_EQ(wide.GetTileCountForEntityType(GameEntityTypes::Business), 2);
    game.Step(10);
    // Outside a placement a refresh has to report just that, and not a clash with the cells that
    // the building fills itself.
    narrow.RefreshFootprint();
    EXPECT_EQ(narrow.PlacementValidity(), PlacementTestResult::BuildingNotInPlacement);
    // The same cell and turn as on registering lead to the same two cells, which are free
    // afterwards.
    wide.UnregisterBuilding(&narrow, {3, 0, 5}, 90);
    EXPECT_TRUE(BuiltCells(wide).empty());
    narrow.Object().Destroy();

    // The cottage at (1, 1) leaves room for the bungalow at (3, 1) but not at (2, 2). At x -1 part
    // of it is still on the plot, at -2 nothing. Settle doesn't buy Third, so that one is locked.
    const struct {
        const char* plot;
        Vector2Int cell;
        PlacementTestResult expected;
    } cases[] = {
        {Game::Home, {3, 1}, PlacementTestResult::Success},
        {Game::Home, {2, 2}, PlacementTestResult::FootprintInvalid},
        {Game::Home, {-1, 3}, PlacementTestResult::PartiallyNotOnProperty},
        {Game::Home, {-2, 3}, PlacementTestResult::FullyNotOnProperty},
        {Game::Third, {1, 1}, PlacementTestResult::PropertyIsLocked},
    };
    game.TakeInHand(Game::Bungalow);
    for (const auto& [plot, cell, expected] : cases) {
        game.HoldOver(plot, cell);
        EXPECT_EQ(game.InHand()->PlacementValidity(), expected) << plot << " " << cell.x << " " << cell.y;
    }
}

TEST(WorldCity, ABuildingKeepsItsFacingOnATurnedGrid) {
    // The result is the facing less the grid's, rounded to a quarter turn and kept below 360: 0 -
    // 90 gives 270, 335 rounds up to 360 and so to 0, 200 - 30 = 170 gives 180. The half-way case
    // of 45 goes down to 0.
    const struct {
        float facing, grid;
        int expected;
    } cases[] = {{90, 0, 90}, {0, 90, 270}, {335, 0, 0}, {45, 0, 0}, {200, 30, 180}};
    for (const auto& [facing, grid, expected] : cases) {
        EXPECT_EQ(WorldBuildingInstance::GetRotationInNewReferential(FromEuler({0, facing, 0}),
                                                                     FromEuler({0, grid, 0})),
                  expected);
    }
}

TEST(WorldCity, ABuildingInTheHandStandsWhereItStoodAfterTheNextStart) {
    CityGame game;
    game.Settle();
    // Moves the cottage to (1, 2) and turns it one step, to 90; this is the place that each
    // interruption has to bring back.
    game.TakeInHand(Game::Cottage);
    game.Tell(BuildingPlacementRotate{});
    game.HoldOver(Game::Home, {1, 2});
    game.Tell(BuildingPlacementPlaceAttempt{});

    // The first saves while the cottage is in hand, so the save must hold its old place; the
    // second kills the game without sending that message. Then come a regular restart, a journey
    // and back, and a restart by message.
    const std::function<void()> interruptions[] = {
        [&] {
            game.Tell(MandatorySaveMessage{});
            game.Wait(1);
            game.KillAndRestart();
        },
        [&] { game.KillAndRestart(); },
        [&] { game.Restart(); },
        [&] {
            game.Travel("London");
            game.Travel("AC");
        },
        [&] {
            game.Tell(GameLoadingNeedRestart{});
            game.WaitUntilPlayable();
        },
    };
    // All run on one game, so each round also shows that the cottage can be taken up again after
    // the last.
    for (const auto& interrupt : interruptions) {
        game.TakeInHand(Game::Cottage);
        game.HoldOver(Game::Second, {2, 2});
        interrupt();
        EXPECT_FALSE(game.InHand());
        game.ExpectPlace(Game::Cottage, Game::Home, "1 2 90");
    }
}

TEST(WorldCity, RentEarnedWhileAwayIsRightToTheCoin) {
    CityGame game;
    game.Settle();
    game.Build(Game::Bakery, Game::Home, {3, 1});
    // Looked up at each use, since the plot from before a restart is not the one after it.
    const auto plot = [&]() -> SimulationProperty& { return *game.Plot(Game::Home).LayerBelow(); };
    const DateTime since = plot().LastWalletChangeTimestamp();
    const int production = plot().CalculateProduction();
    const std::uint64_t banked = plot().Wallet().GetCurrencyAmount(CurrencyType::SoftCurrency);
    ASSERT_GT(production, 0);

    game.Restart(1800);
    // Counted from the last wallet change and not from the restart, so time played on either side
    // is included. Fractions of a coin are cut off: at 1000 an hour, 0.5025 h bring 502.
    const double hours = (TimeService::UtcNowTime() - since).TotalHours();
    EXPECT_GT(hours, 0.5);
    EXPECT_EQ(plot().RentCurrentlyCollectable(), banked + static_cast<std::uint64_t>(hours * production));

    // The rent outlives the buildings that earned it.
    game.ClearPlots();
    // Read from the wallet now: with the buildings gone, what they earned has to be banked
    // already. It is at least half an hour's worth, and the next restart must not add to it.
    const std::uint64_t left = plot().Wallet().GetCurrencyAmount(CurrencyType::SoftCurrency);
    EXPECT_GE(left, production / 2);
    game.Restart();
    EXPECT_EQ(plot().Wallet().GetCurrencyAmount(CurrencyType::SoftCurrency), left);
    EXPECT_TRUE(game.Plot(Game::Home).Buildings().empty());
}

TEST(WorldCity, TheRentThatOnlyAWholeColourHoldsIsEarnedWhileAwayAndKept) {
    CityGame game;
    game.Settle();
    // The third brown plot completes the neighbourhood, which the larger capacity depends on.
    game.Own(Game::Third);
    game.Build(Game::Bakery, Game::Home, {3, 1});
    const auto plot = [&]() -> SimulationProperty& { return *game.Plot(Game::Home).LayerBelow(); };

    // A day is longer than the plot takes to fill, so the rent has to stop at the capacity.
    game.Restart(24 * 3600);
    ASSERT_TRUE(plot().Neighbourhood()->IsFullyOwned());
    const std::uint64_t full = plot().GetRentCapacity();
    const std::uint64_t hour = plot().CalculateProduction();
    // Integer division drops the extra 5%: at 1000 an hour and a capacity of 8400, 8400 / 1000 = 8
    // gives 8000, and 8000 + 8000 / 20 is 8400 again. This holds while the 5% is less than an
    // hour's rent, so for a usual capacity below 20 hours.
    const std::uint64_t usual = full / hour * hour;
    EXPECT_EQ(full, usual + usual / 20);  // what any lot holds at first, and 5%
    EXPECT_EQ(plot().RentCurrentlyCollectable(), full);
    // The part above the usual capacity must not be cut off when the plot is loaded again.
    game.Restart();
    EXPECT_EQ(plot().RentCurrentlyCollectable(), full);

    const std::uint64_t before = game.Coins();
    plot().CollectMoney();
    game.Step(5);
    EXPECT_EQ(game.Coins(), before + full);
}

// Also when the clock goes to summer time and back.
TEST(WorldCity, AnotherTimeZoneBringsNoRentAndEndsNoBoost) {
    // The destructor puts the zone back even when an ASSERT leaves the test early; later tests in
    // the same process would otherwise run in the last zone set.
    const struct MachinesZone {
        ~MachinesZone() { SetLocalTimeZone({}); }
    } afterwards;
    CityGame game;
    game.Settle();
    game.Build(Game::Bakery, Game::Home, {3, 1});
    const auto rent = [&] { return game.Plot(Game::Home).LayerBelow()->RentCurrentlyCollectable(); };
    game.Restart(1800);
    BuffServiceProvider& boosts = *BuffService::Instance()->ProviderOf(BuffType::RentProduction);
    boosts.AddBuff(1, ConstsFilter::Property, ConstsFilter::AtlanticCity, TimeSpan::FromHours(2));
    // Read after the boost is added, so that an effect of the boost isn't mistaken for one of the
    // zone.
    const std::uint64_t before = rent();
    ASSERT_GT(before, 0u);

    // The largest jump is from 9 to -9, 18 hours; 1 and then 0 are like summer time coming and
    // going.
    for (const double hours : {9.0, -9.0, 1.0, 0.0}) {
        SCOPED_TRACE(hours);
        SetLocalTimeZone([=](DateTime) { return TimeSpan::FromHours(hours); });
        game.Away(1);
        EXPECT_NEAR(rent(), before, 60) << "an hour brings more than a thousand";
        game.Restart();
        EXPECT_NEAR(rent(), before, 60) << "an hour brings more than a thousand";
        ASSERT_EQ(BuffService::Instance()->GetAllActiveBuffs().size(), 1u);
        const TimeSpan left =
            BuffService::Instance()->GetAllActiveBuffs().front().endTime - TimeService::UtcNowTime();
        EXPECT_NEAR(left.TotalHours(), 2, 0.1);
    }
}

TEST(WorldCity, SavedBuildingsThatCannotStandAreLeftOut) {
    CityGame game;
    // AC is left before its save is written, so that the journey back has to load this one.
    game.Travel("London");

    const auto save = std::make_shared<WorldCityAppSave>(UniqueId("AC"));
    save->CreateEmpty();
    const auto add = [&](const char* plot, const char* building, int x, int y, int rotation) {
        // Each call makes a new entry, so Home occurs five times in the save and the buildings of
        // all its entries have to be considered.
        PropertySaveContent& content = save->data.propertyDatas.emplace_back();
        content.uniqueId = save->SaveUniqueId(UniqueId(plot));
        BuildingSaveContent& saved = content.buildingDatas.emplace_back();
        saved.uniqueId = save->SaveUniqueId(UniqueId(building));
        saved.X = x, saved.Y = y, saved.rotation = rotation;
    };
    add(Game::Home, "AC_House_s1_Forgotten", 1, 1, 0);
    add("AC_Property_Brown_Terrain09", "AC_House_s1_Rowhouse", 1, 1, 0);
    add(Game::Home, Game::Cottage, 1, 1, 0);
    // Overlaps the cottage added before it, which keeps its place. The cottage's second entry, at
    // (3, 1), is refused because the building stands already.
    add(Game::Home, Game::Bungalow, 2, 2, 0);
    add(Game::Home, Game::Cottage, 3, 1, 0);
    add(Game::Home, "AC_Decoration_s1_Flowerbed", INT_MAX, 1, 0);
    add(Game::Second, Game::Bakery, 1, 1, 0);
    SaveDataRequest request;
    request.appSaves = {save};
    ASSERT_TRUE(game.Ask(request).success);

    // Announced before the journey, as these lines are logged while AC loads.
    ExpectLog("'AC_House_s1_Forgotten' on AC_Property_Brown_Terrain01 is left out: there is no such card");
    ExpectLog("'AC_Property_Brown_Terrain09' is left out");
    ExpectLog("left out: there is no room");
    ExpectLog("left out: it stands in the city already");
    game.Travel("AC");
    EXPECT_EQ(game.City().Buildings().size(), 2);
    game.ExpectPlace(Game::Cottage, Game::Home, "1 1 0");
    game.ExpectPlace(Game::Bakery, Game::Second, "1 1 0");
}

TEST(WorldCity, TravellingLeavesNothingBehind) {
    CityGame game;
    game.Settle();
    const auto countAfterRoundTrip = [&] {
        // Leaves with a building in hand, so that what a placement sets up has to go too.
        game.TakeInHand(Game::Cottage);
        game.Travel("London");
        game.Travel("AC");
        game.Wait(3);
        std::map<std::string, std::size_t> counts = {
            {"objects", game.GetWorld().ObjectCount()},
            {"subscriptions", MessageService::Instance()->RegistrationCount()}};
        for (const Ref<IService>& service : game.GetWorld().FindAll<IService>(Include::Inactive)) {
            // Counts the service itself and then, through the reference, each of its providers,
            // all under the service's name.
            std::size_t& count = ++counts[service.As<Component>()->Name()];
            service->VisitProviders([&](IServiceProvider&) { ++count; });
        }
        for (const auto& layer : InputService::Instance()->Layers())
            counts["receivers"] += layer->receivers.size();
        return counts;
    };
    const auto first = countAfterRoundTrip();
    // The baseline is taken after the first trip, so what is made once and then kept doesn't count
    // as left behind. A single object more on a later trip fails the test.
    const int roundTrips = std::getenv("VELMORA_LONG_TESTS") ? 50 : 1;
    for (int i = 0; i < roundTrips; ++i) ASSERT_EQ(countAfterRoundTrip(), first) << "after trip " << i + 2;
}

}  // namespace
}  // namespace Velmora
