/*
 * Tests the sorting rules alone, then the shipped and fuzzed levels, then the whole game with its
 * animations. The level tests share SortingOf, which offers every kind, and SortInOrder, which
 * plays a level to its end. The game tests click the item buttons and let time pass, so they also
 * cover what happens while items are in flight.
 */
#include <gmock/gmock.h>

#include <set>

#include "engine/ui/control.h"
#include "features/minigames/tests/level_checks.h"
#include "features/minigames/tests/minigame_alone.h"
#include "features/minigames/waste/waste_management_controller.h"

namespace Velmora {
namespace {

using enum WasteItemId;

WasteSorting SortingOf(const WasteManagementLevelData& level) {
    return WasteSorting(ChooseItemsForLevel(level, EnumValues<WasteItemId>(), SharedRandom()),
                        SharedRandom());
}

// Items are listed triple by triple.
void SortInOrder(WasteSorting& sorting) {
    // Each third tap completes a triple, which is disposed of before the next tap, so the slots
    // never hold more than three items here.
    for (int item = 0; item < std::ssize(sorting.Items()); ++item) {
        sorting.Select(item);
        for (const WasteSorting::Triple& triple : sorting.CheckForMatches().matches) {
            for (const int matched : triple) sorting.DisposeOfItem(matched);
        }
    }
}

TEST(WasteRules, SlotsMatchExactlyThreeAndEmptyWhenNothingCanMatch) {
    // Items 0 to 5 are apples, 6 to 8 fish, 9 to 11 cans, and so on by threes. Five different
    // kinds may stay, but six send everything back, as the one slot left can't complete a triple.
    // With two apples among six items a match is still possible. In the last case seven items fill
    // the slots, so the eighth tap, the third apple, finds no room and seven return.
    const struct {
        std::vector<int> taps;
        std::size_t matches, returned;
    } cases[] = {{{0, 6, 1, 2}, 1, 0},
                 {{0, 1, 2, 3, 4}, 1, 0},
                 {{0, 1, 2, 3, 4, 5}, 2, 0},
                 {{0, 6, 9, 12, 15}, 0, 0},
                 {{0, 6, 9, 12, 15, 18}, 0, 6},
                 {{0, 1, 6, 9, 12, 15}, 0, 0},
                 {{0, 1, 6, 9, 12, 15, 18, 2}, 0, 7}};
    for (const auto& [taps, matches, returned] : cases) {
        SCOPED_TRACE(testing::PrintToString(taps));
        WasteSorting sorting({Apple, Apple, Fish, Can, Shoe, Tire, Box}, SharedRandom());
        for (const int item : taps) sorting.Select(item);
        const WasteSorting::Outcome outcome = sorting.CheckForMatches();
        EXPECT_EQ(outcome.matches.size(), matches);
        EXPECT_EQ(outcome.returned.size(), returned);
        // CheckForMatches itself marks the items as matched, before anything is disposed of.
        EXPECT_EQ(
            std::ranges::count(sorting.Items(), WasteSorting::Place::Matched, &WasteSorting::Item::place),
            static_cast<int>(matches) * 3);
    }
}

TEST(WasteRules, KindsOnlyRepeatWhenTheTableIsUsedUp) {
    // Six triples from the full table must be six different kinds, more than the maximum of 5
    // given here. The table of two must yield both kinds, repeated to fill six triples.
    const WasteManagementLevelData level{.matchCount = 6, .minWasteTypeCount = 3, .maxWasteTypeCount = 5};
    for (const std::vector<WasteItemId>& offered : {EnumValues<WasteItemId>(), std::vector{Apple, Can}}) {
        const std::vector<WasteItemId> chosen = ChooseItemsForLevel(level, offered, SharedRandom());
        EXPECT_EQ(chosen.size(), 6u);
        EXPECT_EQ(std::set(chosen.begin(), chosen.end()).size(), std::min<std::size_t>(6, offered.size()));
    }
}

TEST(WasteLevels, EachCanBeClearedAtATapASecond) {
    for (const WasteManagementLevelData& level :
         ShippedLevels<WasteManagementLevelData>("WasteManagementGame")) {
        WasteSorting sorting = SortingOf(level);
        SortInOrder(sorting);
        EXPECT_TRUE(sorting.IsCleared()) << level.levelName;
        // One tap an item makes the number of items the seconds needed: four triples are 12 taps
        // and need a timer of at least 13.
        EXPECT_LT(std::ssize(sorting.Items()), level.timer) << level.levelName;
    }
}

TEST(WasteLevels, SurviveTheFuzzer) {
    FuzzLevels<WasteManagementLevelData>("WasteManagementGame", [](const WasteManagementLevelData& level) {
        WasteSorting sorting = SortingOf(level);
        // A level that passes the checks must start with something to sort, or it would be won
        // without a tap.
        EXPECT_FALSE(sorting.IsCleared());
        SortInOrder(sorting);
        EXPECT_TRUE(sorting.IsCleared());
    });
}

TEST(WasteGame, TheLastTapCountsHoweverLateItIs) {
    MinigameAlone alone;
    auto& game =
        alone.Open<WasteManagementController>({.game = "WasteManagementGame", .levels = R"({"AllLevels": [
        {"timer": 2, "matchCount": 1, "minWasteTypeCount": 1, "maxWasteTypeCount": 1}]})"});
    while (game.GetTimer().TimeLeft() > 0.05) alone.Step();
    // All three taps fall within the last 0.05 seconds, less than a flight takes, so the items
    // land after the clock would have run out.
    for (const int item : {0, 1, 2}) game.Board().ItemObject(item).Get<Button>()->Click();
    alone.Wait(4);
    EXPECT_EQ(alone.Host().wins, 1);
    EXPECT_EQ(alone.Host().losses, 0);
}

TEST(WasteGame, AnItemGoesBackAndTheLastTripleMayLandBehindTheHelp) {
    MinigameAlone alone;
    auto& game =
        alone.Open<WasteManagementController>({.game = "WasteManagementGame", .levels = R"({"AllLevels": [
        {"timer": 60, "matchCount": 1, "minWasteTypeCount": 1, "maxWasteTypeCount": 1}]})"});
    const auto click = [&](int item) { game.Board().ItemObject(item).Get<Button>()->Click(); };
    const Transform& first = game.Board().ItemObject(0).GetTransform();
    // The item first tumbles from the heap to its place, so its home can be read only after that
    // flight.
    alone.Wait(0.5);
    const Vector3 home = first.LocalPosition();
    // The first click takes the item to a slot, away from home, and the second on the same item
    // brings it back.
    for (const bool isHome : {false, true}) {
        click(0);
        alone.Wait(0.5);
        EXPECT_EQ(glm::distance(first.LocalPosition(), home) < 1, isHome);
    }

    // Help opens with the triple still in the air. The win must arrive exactly once after the game
    // resumes.
    for (const int item : {0, 1, 2}) click(item);
    game.Help();
    alone.Wait(2);
    game.Resume();
    alone.Wait(3);
    EXPECT_EQ(alone.Host().wins, 1);
}

}  // namespace
}  // namespace Velmora
