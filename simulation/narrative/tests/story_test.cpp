/*
 * Plays the story in a running game and checks how its missions, its saved place and the unlocking
 * of features hold together. Most tests finish missions or broadcast actions, let the game step
 * on, and compare the lists of missions with the place that the narrative provider reports.
 * Several write a record of their own into the save and restart on it, which stands for a player
 * who comes from other content or an earlier state. The last test needs no game and checks the
 * comparison of places alone.
 */
#include <gmock/gmock.h>

#include "core/save/save_messages.h"
#include "engine/testing/expect_log.h"
#include "messages/content_access.h"
#include "messages/narrative.h"
#include "messages/tutorial_proxy.h"
#include "messages/world_map_intro.h"
#include "schema/save/narrative/narrative_save.h"
#include "simulation/missions/mission_saves.h"
#include "simulation/missions/mission_service.h"
#include "simulation/modules/missions/mission_modules.h"
#include "simulation/narrative/feature_catchup_service.h"
#include "simulation/narrative/narrative_mission_service_provider.h"
#include "simulation/narrative/narrative_progress.h"
#include "simulation/testing/progression.h"

using namespace Velmora;
using namespace Velmora::ProgressionTest;
using enum MissionStatus;

namespace {

// Builds ids of the first chapter of AC: Mission(2, 6) gives AC_Mission_S01_C01_E02_M06.
UniqueId Mission(int episode, int number) {
    return UniqueId(Format("AC_Mission_S01_C01_E0{0}_M0{1}", episode, number));
}

NarrativeProgressionData Place(PlayedGame& game) {
    return game.Ask(GetNarrativeProgressionRequest{}).progressions.at(UniqueId("AC"));
}

// Puts a record into the save and starts the game on it.
void RestartWith(PlayedGame& game, std::shared_ptr<AppSave> record) {
    game.Wait(0.5);
    SaveDataRequest save;
    save.appSaves = {std::move(record)};
    // ASSERT_TRUE returns from the function it stands in, so this helper has to return void.
    ASSERT_TRUE(game.Ask(save).success);
    game.KillAndRestart();
}

TEST(Story, RunsThroughItsEpisodesToItsEnd) {
    PlayedGame game;
    Spy<NarrativeCompleteBroadCast> episodes;
    const auto story = [&] { return game.Ask(GetNarrativePeepStoryRequest{}).peepStoryId; };
    EXPECT_EQ(story(), UniqueId("AC_PeepStory_Arrival"));
    MissionService::Instance()->CurrentEpisode()->DebugMeetObjectives(Mission(1, 1));
    game.Step(3);
    EXPECT_EQ(story(), UniqueId("AC_PeepStory_Arrival")) << "it is done, but nobody has looked at it";
    // Other missions don't move it.
    Act<Tags::Complete>("London_CityObjective");
    // This mission belongs to the same story but to an episode that isn't reached yet, so the
    // place stays at 1, 1, 1, 1.
    Act<Tags::Complete>("AC_Mission_S01_C01_E02_M01");
    game.Wait(0.1);
    EXPECT_EQ(Place(game).ToVersion(), std::tuple(1, 1, 1, 1));

    // The first episode takes six of these seven, and the seventh finishes M01 of the second,
    // which leaves the place at episode 2, mission 2.
    for (int i = 0; i < 7; ++i) FinishMission(game);
    EXPECT_EQ(Place(game).ToVersion(), std::tuple(1, 1, 2, 2));
    game.KillAndRestart();
    EXPECT_EQ(StoryMissions(game, Completed), "M01 ");
    EXPECT_EQ(StoryMissions(game, InProgress), "M02 ");
    const auto proxy = game.Ask(GetNarrativeMissionProxyRequest{}).narrativeMissionProxy;
    EXPECT_EQ(proxy->NarrativeOwnerUniqueId(), UniqueId("AC_Episode_S01_C01_E02"));
    EXPECT_EQ(proxy->NumTotalMissions(), 6);

    // Five missions end the second episode and three more end the third, and with it the chapter.
    // The place therefore moves to chapter 2, episode 1, mission 1.
    for (int i = 0; i < 8; ++i) FinishMission(game);
    // The proxy was taken during the second episode and reads as empty once that is over, so
    // whoever holds one has to test it before use.
    EXPECT_FALSE(proxy);
    ASSERT_EQ(episodes.Count(), 3u);
    EXPECT_EQ(episodes[0].narrativeEntities.size(), 1u);
    // The third broadcast carries two entities, as the last episode ends together with its
    // chapter; the first carries one.
    EXPECT_EQ(episodes[2].narrativeEntities.size(), 2u);
    game.Restart();
    EXPECT_EQ(Place(game).ToVersion(), std::tuple(1, 2, 1, 1));
    EXPECT_EQ(StoryMissions(game, InProgress), "M01 ");

    // The loop ends when no episode is current. The limit of 200 keeps a story that gets stuck
    // from running the test forever.
    for (int i = 0; i < 200 && MissionService::Instance()->CurrentEpisode(); ++i) FinishMission(game);
    game.Restart();
    EXPECT_TRUE(game.Ask(GetNarrativePeepStoryRequest{}).allMissionsComplete);
}

TEST(Story, GoesOnWhenTheSaveNamesWhatTheContentHasLost) {
    PlayedGame game;
    FinishMission(game);
    // A record of the first episode that disagrees with the content in three ways: M19 and M20
    // don't exist, and M02 has more conditions saved than it has now. M03 is not in it at all.
    const auto record = std::make_shared<MissionGroupAppSave>(UniqueId("AC_S01_C01_E01"));
    const auto add = [&](const UniqueId& id, MissionSaveStatus::Enum status, int objectives) {
        MissionSave& entry = record->data.missionSaves.emplace_back();
        entry.uniqueId = record->SaveUniqueId(id);
        entry.missionStatus = status;
        entry.conditionsSave.resize(objectives);
    };
    add(UniqueId("AC_Mission_S01_C01_E01_M19"), MissionSaveStatus::InProgress, 1);
    add(UniqueId("AC_Mission_S01_C01_E01_M20"), MissionSaveStatus::Completed, 0);
    add(Mission(1, 1), MissionSaveStatus::Completed, 0);
    add(Mission(1, 2), MissionSaveStatus::Completed, 3);

    // The logs are announced before the restart because the record is read during it.
    ExpectLog("the mission AC_Mission_S01_C01_E01_M19 that the content no longer has");
    ExpectLog("the mission AC_Mission_S01_C01_E01_M20 that the content no longer has");
    ExpectLog("conditions of AC_Mission_S01_C01_E01_M02 that the content no longer has");
    RestartWith(game, record);
    // With M01 and M02 saved as completed, M03 is the next to run although the record doesn't
    // mention it.
    EXPECT_EQ(StoryMissions(game, InProgress), "M03 ");
    // Just one mission was finished in play, yet the place is at 3: it follows the missions that
    // the record calls completed.
    EXPECT_EQ(Place(game).mission, 3);
    FinishMission(game);
    EXPECT_EQ(StoryMissions(game, InProgress), "M04 ");

    // The next tables may bring back what is done, and it isn't to be paid again.
    AppSaveList saves;
    MissionService::Instance()->CurrentEpisode()->RetrieveSaveData(saves);
    std::string kept;
    // The prefix AC_Mission_S01_C01_E01_ has 23 characters, so what remains of each id is its
    // mission number, such as M04.
    for (const MissionSave& entry :
         std::dynamic_pointer_cast<MissionGroupAppSave>(saves.at(0))->data.missionSaves)
        kept += AppSave::RetrieveUniqueId(entry.uniqueId).RawValue().substr(23) + " ";
    // The running mission comes first, then the completed ones. The lost M20 is kept because it
    // was completed, while the lost M19, which was only in progress, is dropped.
    EXPECT_EQ(kept, "M04 M01 M02 M03 M20 ");
}

TEST(Story, AMissionThatAsksForLessSinceAnUpdateIsDoneWithTheNextCoin) {
    PlayedGame game;
    const UniqueId collectRent = Mission(2, 6);
    // Plays on until the mission under test is the current one. The check for failures leaves the
    // test when FinishMission can't do its work, as the loop might otherwise not end.
    while (MissionService::Instance()->CurrentEpisode()->CurrentMission()->ContentId() != collectRent) {
        FinishMission(game);
        ASSERT_FALSE(HasFailure());
    }
    const auto record = std::make_shared<MissionGroupAppSave>(UniqueId("AC_S01_C01_E02"));
    MissionSave& entry = record->data.missionSaves.emplace_back();
    entry.uniqueId = record->SaveUniqueId(collectRent);
    entry.missionStatus = MissionSaveStatus::InProgress;
    entry.conditionsSave.emplace_back().currentCountTargetValues = {1900};  // of 3000, then
    RestartWith(game, record);
    // Loading alone doesn't complete the mission, even with a count that nearly or fully meets
    // today's goal; it takes an action that counts.
    EXPECT_EQ(StoryMissions(game, InProgress), "M06 ");
    // Adds one coin to the saved 1900, and 1901 is enough for the goal as it is now.
    game.Broadcast(*GameActionMessage::Create<Tags::Collect>({UniqueId("AC_Property_Brown_Terrain01")}, 1));
    game.Step();
    EXPECT_EQ(StoryMissions(game, PendingReward), "M06 ");
}

TEST(Story, AGroupTakesNoMissionOfAnother) {
    PlayedGame game;
    const auto story = game.Ask(GetNarrativeMissionsRequest{}).missions;
    const auto objectives = game.Ask(GetMissionsRequest{.contentId = UniqueId("CityObjective")}).missions;
    // A copy, since the lists behind objectives belong to the running game and may change before
    // the comparison.
    const MissionLists::List before = (*objectives)[InProgress];
    AvailabilitySatisfied available;
    // The message names a mission of the story, and the group of city objectives must not start
    // it. The story mustn't either while M01 is running, which the last check shows.
    available.gameEntity = (*story)[Unavailable].at(0);
    game.Broadcast(std::move(available));
    game.Step(3);
    EXPECT_EQ((*objectives)[InProgress], before);
    EXPECT_EQ(StoryMissions(game, InProgress), "M01 ");
}

TEST(Story, TakesASkippedObjectiveAsMet) {
    PlayedGame game;
    const auto mission = MissionService::Instance()->CurrentEpisode()->CurrentMission();
    mission->Require<MissionObjectiveModule>().Objectives().front()->Skip();
    // The mission is looked at after an ordinary action has followed the skip, not straight after
    // Skip.
    Act<Tags::Spend>("Resource_Hard_Currency");
    game.Wait(0.1);
    EXPECT_EQ(StoryMissions(game, PendingReward), "M01 ");
    // The list of missions and the reported place have to agree that the reward is waiting.
    EXPECT_EQ(Place(game).status, PendingReward);
}

// A goal such as "4 more people" is neither met by those who were there before, nor forgets who has come since.
TEST(Story, AGoalOfGrowthCountsFromItsBeginningAndOutlastsTheGame) {
    // Each edit is a pair of the text to find in the tables and the text to put there. The first
    // adds a rowhouse to build later, and the second turns the goal of M02 from two placed houses
    // into a gain of 4 people.
    PlayedGame game({.tableEdits = {{"AC_House_s1_Bungalow: 1}\n  intro: Arrival",
                                     "AC_House_s1_Bungalow: 1, AC_House_s1_Rowhouse: 1}\n  intro: Arrival"},
                                    {"  skip: 0\n  goals: IsPlaced House 2\n",
                                     "  skip: 0\n  goals: Gain Population 4 in CityObjective\n"}}});
    const auto progress = [] {
        const auto mission = MissionService::Instance()->CurrentEpisode()->CurrentMission();
        return mission->Require<MissionObjectiveModule>().Objectives().front()->ProgressValue();
    };
    const auto build = [&](std::string house) {
        // Format turns doubled braces into single ones, so only {0} is replaced, by the id of the
        // house.
        game.Play(Format(R"(
- finish ceremonies:
- give: {{ coins: 200 }}
- tap: {{ id: BuildingSelectionButton }}
- tap: {0}/Build
- wait: 0.6
- tap: {{ id: BuildConfirmButton }}
- {{ expect: building in hand, is: none }}
- wait: 1)",
                         house));
    };
    game.Play("[tap: { cell: [5, 0], lot: AC_Property_Brown_Terrain01 }, wait: 1]");
    FinishMission(game);
    game.Wait(1);
    EXPECT_EQ(StoryMissions(game, InProgress), "M02 ");
    // The count starts with the mission, so whoever lives in the city already adds nothing.
    EXPECT_EQ(progress(), 0);

    build("AC_House_s1_Bungalow");
    // The bungalow brings 3 of the 4 people, which leaves the mission running. That makes a lost
    // or repeated count visible in the checks that follow.
    EXPECT_EQ(progress(), 3);
    // Leaving the city and coming back must neither restart the count at 0 nor count the same
    // people twice.
    game.Travel("London");
    game.Wait(1);
    game.Travel("AC");
    game.Wait(1);
    EXPECT_EQ(progress(), 3);
    game.Restart();
    game.Wait(1);
    EXPECT_EQ(progress(), 3);
    build("AC_House_s1_Rowhouse");
    // The rowhouse brings the gain from 3 to at least 4, which would fail if the earlier people
    // had been forgotten.
    EXPECT_EQ(StoryMissions(game, PendingReward), "M02 ");
}

TEST(FeatureCatchup, UnlocksWhatWaitsOnlyForMissionsOfThePast) {
    // The airport waits for M01 alone and the token for M05 of the first episode, both behind the
    // player. The achievements also want city level 5, which isn't reached, so they have to stay
    // locked.
    PlayedGame game(
        {.tableEdits = {{"Feature_Airport: {opens: Reach CityLevel 6 in AC}",
                         "Feature_Airport: {opens: Complete AC_Mission_S01_C01_E01_M01}"},
                        {"Feature_Achievements:\n  opens: [Complete AC_Mission_S01_C02_E02_M01, Reach "
                         "CityLevel 3 in London]\n  together: Communicative",
                         "Feature_Achievements:\n  opens: [Complete AC_Mission_S01_C01_E01_M01, "
                         "Reach CityLevel 5 in AC]"},
                        {"PlayerToken_Gold_Toadstool: {opens: Complete AC_Mission_S01_C02_E01_M01}",
                         "PlayerToken_Gold_Toadstool: {opens: Complete AC_Mission_S01_C01_E01_M05}"}}});
    // A player who was past that mission before all this came to wait for it.
    const auto record = NewSave<ProtocolAppSave<NarrativeSave>>();
    NarrativeInProgressSave& place =
        record->data.NarrativeInProgressSaves[record->SaveUniqueId(UniqueId("AC"))];
    // The place is episode 2, mission 1, so that all missions of episode 1 lie behind it, M05
    // included.
    place.story = place.chapter = place.mission = 1;
    place.episode = 2;
    place.missionStatus = MissionSaveStatus::InProgress;
    RestartWith(game, record);

    // Stands in for the tutorials and lets the test decide when one is occurring.
    struct NoTutorial : Tracked, ITutorialProxy {
        bool IsTutorialOccurring() const override { return isOccurring; }
        bool IsTutorialProcessReady() const override { return true; }
        bool isOccurring = true;
    } tutorial;
    // Answers in place of the tutorials, whether or not they have done so.
    MessageCommunicator& catchup = FeatureCatchupService::Instance()->Communicator();
    const auto request = Message::Create<TutorialProxyRequest>();
    catchup.Send(request);
    game.Step(5);
    catchup.Reply(*request, {.tutorialProxy = Ref<NoTutorial>(&tutorial)});

    Spy<UnlockabilitySatisfied> unlocks;
    Spy<GameActionMessage> actions;
    // The first pass has a tutorial occurring, and the end of the map intro must unlock nothing.
    // The check at the start of the second pass proves that; only then is the tutorial over and
    // the unlocking allowed.
    for (const bool isTutorialOccurring : {true, false}) {
        EXPECT_FALSE(IsUnlocked("Feature_Airport"));
        tutorial.isOccurring = isTutorialOccurring;
        game.Step(3);
        game.Broadcast(MapIntroFinished{});
        game.Wait(1);
    }
    EXPECT_TRUE(IsUnlocked("Feature_Airport"));
    EXPECT_FALSE(IsUnlocked("Feature_Achievements"));
    EXPECT_TRUE(IsUnlocked("PlayerToken_Gold_Toadstool"));
    EXPECT_EQ(unlocks.Count(), 3u);
    std::vector<std::string> announced;
    for (const auto& action : actions.Messages()) {
        if (action->Verb() == UniqueId("Unlock")) announced.push_back(action->Goal().RawValue());
    }
    // The token is unlocked too, but no Unlock action is broadcast for it.
    EXPECT_THAT(announced, testing::UnorderedElementsAre("AC_TravelAvailable", "Feature_Airport",
                                                         "Feature_FinishedFTUE"));
    // The level arrives after the catch-up, and it has to be enough because the mission that the
    // property also waits for is already past.
    Act<Tags::Reach>("CityLevel", 2);
    game.Wait(0.2);
    EXPECT_TRUE(IsUnlocked("AC_Property_Brown_Terrain03")) << "it waits for a mission and a level";

    game.Restart();
    EXPECT_TRUE(IsUnlocked("Feature_Airport"));
}

TEST(NarrativeProgress, KnowsWhichMissionsLieBehind) {
    const auto mission =
        StaticNarrative::MissionIdToProgressionData(UniqueId("London_Mission_S01_C01_E02_M03"));
    EXPECT_EQ(mission.context, UniqueId("London"));
    // At the very same mission the status decides: a reward still pending isn't completed, as the
    // next line shows by contrast.
    EXPECT_FALSE(StaticNarrative::IsMissionCompleted(mission, {1, 1, 2, 3, PendingReward}));
    EXPECT_TRUE(StaticNarrative::IsMissionCompleted(mission, {1, 1, 2, 3, Completed}));
    // The episode outweighs the mission number: 3 is later than 2, although mission 1 is lower
    // than 3. The next line is the reverse, where mission 9 of episode 1 still comes before.
    EXPECT_TRUE(StaticNarrative::IsMissionCompleted(mission, {1, 1, 3, 1}));
    EXPECT_FALSE(StaticNarrative::IsMissionCompleted(mission, {1, 1, 1, 9}));
    // A mission with story 0 doesn't count as completed, however far the player has come.
    EXPECT_FALSE(StaticNarrative::IsMissionCompleted({0, 1, 2, 3}, {1, 1, 3, 1}));
}

}  // namespace
