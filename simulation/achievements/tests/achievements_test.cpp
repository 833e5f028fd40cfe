/*
 * Plays whole games and checks achievements from the outside: actions, claims and saves go in, and
 * rows, claim counts, gems and cards are compared. Rows turns a category into short strings, so
 * tier, state and progress are checked together and in screen order. The cases cover tiers claimed
 * in order, a kill around a claim, a full reset, progress across cities, and saves that hold only
 * part of the achievements. Three of them store a save by hand and then kill the game, so that the
 * next start has to work from it.
 */
#include <gmock/gmock.h>

#include "core/loading/loading_messages.h"
#include "core/save/save_messages.h"
#include "messages/achievements.h"
#include "schema/save/missions/achievement_save.h"
#include "simulation/metrics/city_metrics_app_save.h"
#include "simulation/missions/mission_saves.h"
#include "simulation/testing/progression.h"

using namespace Velmora;
using namespace Velmora::ProgressionTest;
using testing::ElementsAre;

namespace {

const UniqueId Packs("Global_Achievement_Packs");

// "Packs 1 claimable 5/5" for each row of a category.
std::vector<std::string> Rows(PlayedGame& game, std::string_view category) {
    // A category that is missing from the answer makes at() throw, while one without rows gives an
    // empty list.
    const auto data = game.Ask(AchievementsDataRequest{});
    std::vector<std::string> rows;
    for (const TaskEntry& row : data.achievementEntriesByCategory.at(UniqueId(category))) {
        // Indexed by the number of the TaskState, so the words must stay in the order of that
        // enum.
        constexpr const char* states[] = {"running", "claimable", "done"};
        rows.push_back(Format("{0} {1} {2} {3}/{4}", row.taskId.Name(), row.currentTaskTier,
                              states[static_cast<int>(row.taskState)], row.objectiveNumerator,
                              row.objectiveDenominator));
    }
    return rows;
}

// The global rows that these tests play with, in the order of the screen.
std::vector<std::string> PlayedRows(PlayedGame& game) {
    std::vector<std::string> rows = Rows(game, "Global");
    // Leaves out the other global achievements, so that a new one in the tables does not break
    // these comparisons.
    std::erase_if(rows, [](const std::string& row) {
        return !row.starts_with("Packs") && !row.starts_with("Auctions") && !row.starts_with("Pipes");
    });
    return rows;
}

void Claim(PlayedGame& game, const UniqueId& achievement, int tier) {
    game.Send(ClaimAchievementRewards{.achievementId = achievement, .claimableTier = tier});
    // Gives the claim time to be carried out before the caller looks at gems or rows.
    game.Wait(0.3);
}

TEST(Achievements, TiersThatAreReachedTogetherAreClaimedOneAfterTheOther) {
    PlayedGame game;
    Spy<UpdateAchievementsNotification> badge;
    const auto gems = [&] { return Money(game, CurrencyType::HardCurrency); };
    // 30 packs reach the targets 5 and 25 at once, and count towards the third tier of 100.
    Act<Tags::Open>("AC_Pack_Random_VS1", 30);
    Act<Tags::WinAuction>("AC_Property_Brown_Terrain02", 10);
    Act<Tags::Reach>("CityLevel", 3, "Paris");  // those of other cities rest
    Act<Tags::Own>("AC_House_s5_Penthouse");    // the second tier, which waits for the first
    game.Wait(0.1);
    // Five tiers wait for their reward: two of Packs, two of Auctions and the one of the
    // penthouse. Only two achievements can be claimed, because the penthouse tier stands behind a
    // first tier that is still open.
    EXPECT_EQ(badge.Last().claimableAchievementsCount, 5);
    EXPECT_EQ(badge.Last().achievementsToClaim, 2);
    EXPECT_THAT(PlayedRows(game), ElementsAre("Packs 1 claimable 5/5", "Auctions 1 claimable 1/1"));

    // Only the first of these three claims may pay: the second repeats a paid tier, and the third
    // asks for a tier that is not reached, at 30 of 100.
    Claim(game, Packs, 1);
    Claim(game, Packs, 1);
    Claim(game, Packs, 3);
    EXPECT_EQ(gems(), 5u);
    EXPECT_THAT(PlayedRows(game), ElementsAre("Packs 2 claimable 25/25", "Auctions 1 claimable 1/1"));

    // Both the paid first tier and the waiting second one have to survive the kill.
    game.KillAndRestart();
    Claim(game, Packs, 2);
    // Packs now ranks below Auctions, since its third tier is running and claimable rows come
    // first.
    EXPECT_THAT(PlayedRows(game), ElementsAre("Auctions 1 claimable 1/1", "Packs 3 running 30/100"));
    for (const int tier : {1, 2}) Claim(game, UniqueId("Global_Achievement_Auctions"), tier);
    EXPECT_EQ(gems(), 50u);

    // Each loading brings the same missions again.
    game.Travel("AC");
    // The count goes from 30 to 60. A mission that was added twice, or begun anew by the loading,
    // would show another number.
    Act<Tags::Open>("AC_Pack_Random_VS1", 30);
    game.Wait(0.1);
    EXPECT_EQ(badge.Last().achievementsToClaim, 0);
    EXPECT_THAT(PlayedRows(game), ElementsAre("Packs 3 running 60/100", "Auctions 2 done 10/10"));
}

// The reward service holds back what has the tag Mission in its id, until it is granted.
TEST(Achievements, AKillDuringAClaimPaysOnceAndAResetForgetsAll) {
    // The long run kills the game after each of 0 to 23 frames, to meet the claim at its different
    // stages. The normal run tries only 4 frames.
    const bool isLong = std::getenv("VELMORA_LONG_TESTS");
    // The id contains Mission on purpose, so that its reward takes the path on which it is held
    // back first.
    const UniqueId visits("Global_Achievement_Mission_Visits");
    const PlayedGameSetup setup = {.tables = R"(
achievement Global_Achievement_Mission_Visits: {counts: Packs, tiers: [Tier1]}
tier Global_Achievement_Mission_Visits_Tier1: {goals: Open Pack 2, gives: {$gems: 7, AC_House_s1_Bungalow: 1}}
)"};
    for (int frames = isLong ? 0 : 4; frames < (isLong ? 24 : 5); ++frames) {
        SCOPED_TRACE(frames);
        PlayedGame game(setup);
        Act<Tags::Open>("AC_Pack_Random_VS1", 2);
        game.Wait(2);
        game.Send(ClaimAchievementRewards{.achievementId = visits, .claimableTier = 1});
        game.Step(frames);
        game.KillAndRestart();
        // Claims again after the restart. Whether the kill came before or after the payment, the
        // total must be 7 gems and one card.
        Claim(game, visits, 1);
        EXPECT_EQ(Money(game, CurrencyType::HardCurrency), 7u);
        game.Play("- { expect: copies of AC_House_s1_Bungalow, is: 1, within: 1 }");
        // The reset is played once, in the pass with 4 frames, which both kinds of run contain.
        if (frames != 4) continue;

        game.Broadcast(GameFullReset{});
        game.WaitUntilPlayable();
        // A new city is not quite empty.
        EXPECT_THAT(Rows(game, "Global"), testing::Each(testing::AnyOf(testing::HasSubstr(" 1 running 0/"),
                                                                       "Ground 1 running 4/100")));
    }
}

TEST(Achievements, TheGroundOfAllCitiesCounts) {
    PlayedGame game;
    const auto ground = [&] {
        game.Wait(0.5);
        std::vector<std::string> rows = Rows(game, "Global");
        std::erase_if(rows, [](const std::string& row) { return !row.starts_with("Ground"); });
        return rows;
    };
    // Each new city brings 4 of ground, so the visit to London makes it 8.
    EXPECT_THAT(ground(), ElementsAre("Ground 1 running 4/100"));
    game.Travel("London");
    EXPECT_THAT(ground(), ElementsAre("Ground 1 running 8/100"));
    game.Restart();
    EXPECT_THAT(ground(), ElementsAre("Ground 1 running 8/100"));

    // What a city lacks in a save from before its ground was stored comes with the next visit.
    SaveDataRequest save;
    // Replaces the record of the first city with an empty one. Only London's 4 are left until that
    // city is visited again, which brings the sum back to 8.
    save.appSaves = {std::make_shared<CityMetricsAppSave>(UniqueId("AC"))};
    game.Ask(save);
    game.KillAndRestart();
    EXPECT_THAT(ground(), ElementsAre("Ground 1 running 4/100"));
    game.Travel("AC");
    EXPECT_THAT(ground(), ElementsAre("Ground 1 running 8/100"));
}

TEST(Achievements, TheFirstCardOfAKindCountsEvenFromBeforeTheAchievement) {
    PlayedGame game;
    // The card is given directly, and its achievement is reached by owning it.
    game.Send(RewardContainerOf<StoreAvailableRewardDirect>(UniqueId("Test"),
                                                            {{UniqueId("AC_House_s4_Mansion"), 1}}));
    game.Wait(1);
    EXPECT_THAT(Rows(game, "AC"), testing::Contains("Dream 1 claimable 1/1"));

    SaveDataRequest save;
    // An empty record of this group takes the place of the saved progress. The row must still be
    // claimable, so the count has to come from the card that is owned.
    save.appSaves = {std::make_shared<GroupAppSave<AC_AchievementGroupSave>>(UniqueId("Achievements"))};
    game.Ask(save);
    game.KillAndRestart();
    EXPECT_THAT(Rows(game, "AC"), testing::Contains("Dream 1 claimable 1/1"));
}

TEST(Achievements, ThoseOfAnUpdateRunBesideTheSavedOnes) {
    // Adds Pipes as a new achievement, and puts a # in place of the start of six Paris
    // achievements, so that Paris has none left.
    PlayedGame game({.tables = R"(
achievement Global_Achievement_Pipes: {counts: Packs, type: 10, tiers: [Tier1]}
tier Global_Achievement_Pipes_Tier1: {goals: CompleteMinigame Waterworks 2, gives: {$gems: 1}}
)",
                     .tableEdits = {{"achievement Paris_Achievement_Growth:", "#"},
                                    {"achievement Paris_Achievement_Rent:", "#"},
                                    {"achievement Paris_Achievement_Streets:", "#"},
                                    {"achievement Paris_Achievement_Colours:", "#"},
                                    {"achievement Paris_Achievement_PublicWorks:", "#"},
                                    {"achievement Paris_Achievement_Salon:", "#"}}});
    // The record knows a single tier, Packs 1 with a progress of 3. Auctions and Pipes are absent
    // from it and have to start beside it.
    const auto record = std::make_shared<GroupAppSave<Global_AchievementGroupSave>>(UniqueId("Achievements"));
    AchievementSave& entry = record->data.achievementSaves.emplace_back();
    entry.uniqueId = record->SaveUniqueId(UniqueId("Global_Achievement_Packs_Tier1"));
    entry.missionStatus = MissionSaveStatus::InProgress;
    entry.conditionsSave.emplace_back().cCTVs = {3};
    game.Wait(0.5);
    SaveDataRequest save;
    save.appSaves = {record};
    game.Ask(save);
    game.KillAndRestart();

    Act<Tags::CompleteMinigame>("Minigame_Waterworks");
    game.Wait(0.1);
    // Packs keeps its 3 of 5 from the record, Auctions starts at 0, and the one game played counts
    // for Pipes.
    EXPECT_THAT(PlayedRows(game),
                ElementsAre("Packs 1 running 3/5", "Auctions 1 running 0/1", "Pipes 1 running 1/2"));
    // A category without achievements must still be answered, with an empty list.
    EXPECT_THAT(Rows(game, "Paris"), ElementsAre());
    const auto data = game.Ask(AchievementsDataRequest{});
    const auto& rows = data.achievementEntriesByCategory.at(UniqueId("Global"));
    const auto pipes = std::ranges::find(rows, UniqueId("Global_Achievement_Pipes"), &TaskEntry::taskId);
    ASSERT_NE(pipes, rows.end());
    // The parameters arrive with the localization response: the target first, then the name of the
    // minigame.
    EXPECT_THAT(pipes->descriptionParameters, ElementsAre("2", testing::HasSubstr("Water")));
}

}  // namespace
