/*
 * Plays the parts of the game that tell its story: the intro film and flight, citizen stories,
 * missions with their claims, and the world map. Tests drive a PlayedGame or CityGame by messages
 * and scripts, and often edit the tables first so that a cost, reward or footprint suits the case.
 * Mission tests look up an entity by id, take one of its objectives and call the function that
 * WayToGoal or WayToNeed returns, which leads the player to a screen or lot. World objects are
 * looked up by type, so a script must first wait until their view is there.
 */
#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "core/ids/consts_filter.h"
#include "core/testing/spy.h"
#include "core/time/time_service.h"
#include "engine/rendering/camera.h"
#include "engine/robot/robot_words.h"
#include "engine/testing/expect_log.h"
#include "engine/ui/ui_rect.h"
#include "messages/camera.h"
#include "messages/city.h"
#include "messages/navigation.h"
#include "messages/peep_stories.h"
#include "messages/player.h"
#include "messages/view_data.h"
#include "messages/world_map.h"
#include "messages/world_map_intro.h"
#include "screens/build_menu/build_menu_view.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "screens/missions/narrative_views.h"
#include "screens/missions/way_to_goal.h"
#include "screens/rewards/reward_component.h"
#include "simulation/modules/missions/mission_modules.h"
#include "simulation/modules/missions/mission_objective.h"
#include "simulation/testing/progression.h"
#include "ui/views/view_manager.h"
#include "world/camera/camera_target.h"
#include "world/city/tests/city_game.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"
#include "world/globe/city_status.h"
#include "world/globe/world_map.h"
#include "world/globe/world_map_landmark.h"

namespace Velmora {
namespace {

// True means that the story was accepted, not that it is on screen: below, two stories asked for
// in a row both get true.
bool ShowStory(PlayedGame& game, std::string_view id) {
    return game.Ask(ShowPeepStoryRequest{.contentId = UniqueId(id)}).isPeepStoryPlaying;
}

TEST(Intro, ANewPlayerSeesTheFilmAndTheWorldOnceAndLaterOnlyAShortFlight) {
    // The intros have to be asked for; the tests that leave this out begin in the city.
    PlayedGame game({.playsIntros = true});
    // Counts on through restarts and journeys, so the numbers below are totals: 1 after the first
    // flight, 2 after the restart, 3 after London.
    Spy<MapIntroFinished> flights;
    game.Play(R"(
- wait for: { text: one small house }
- tap: VideoView/Skip
- wait for: MapIntro/Screen/World
- { expect: in city, is: true, within: 15 }
)");
    EXPECT_EQ(flights.Count(), 1);
    ASSERT_TRUE(Camera::Main());

    game.Restart();
    // The limit of 3 instead of 15 is what tells the short flight from the long one.
    game.Play("- { expect: in city, is: true, within: 3 }");
    EXPECT_EQ(flights.Count(), 2);

    // Another city has its own long flight, and skipping ends it once.
    game.Travel("London");
    // The second back comes while the first is already ending the flight, and must not end it once
    // more.
    game.Play(R"(
- wait for: MapIntro/Screen/World
- back:
- back:
- { expect: screen, is: MainHudUiState, within: 1 }
)");
    // Leaves time for a second finish to be reported, which would make the total 4.
    game.Wait(0.2);
    EXPECT_EQ(flights.Count(), 3);
}

TEST(Intro, AFlightPlaysToItsEndUnlessARestartCutsItShort) {
    PlayedGame game({.playsIntros = true});
    Spy<MapIntroFinished> flights;
    game.Play("- tap: VideoView/Skip\n- wait for: MapIntro/Screen/World");
    // Sent in the middle of the flight, where it must not end it. The script then finds the
    // flight's screen still there half a second later and lets it run to its end.
    game.Send(CloseMissionView{});
    game.Play(R"(
- wait: 0.5
- wait for: MapIntro/Screen/World
- { expect: in city, is: true, within: 15 }
- wait: 0.2
)");
    EXPECT_EQ(flights.Count(), 1);
    EXPECT_TRUE(Camera::Main());

    game.Travel("London");
    game.Play("- wait for: MapIntro/Screen/World");
    game.Broadcast(GameLoadingNeedRestart{});
    // Waits until the restart has removed the flight. The count must stay at 1, since a flight
    // that was cut off doesn't report that it finished.
    game.StepUntil([&] { return !game.GetWorld().Find("MapIntro"); });
    EXPECT_EQ(flights.Count(), 1);
}

TEST(Intro, AFilmThatCannotBeLoadedLeadsOnToTheFlight) {
    ExpectLog("The video 'GameIntro' can't be loaded");
    PlayedGame game({.assets = {{"Videos/GameIntro.video.yaml", "stage: Videos/Lost"}}, .playsIntros = true});
    // No step deals with the film: the first thing to skip is already the flight.
    game.Play(R"(
- tap: CutsceneView/Skip
- { expect: in city, is: true }
)");
    EXPECT_TRUE(Camera::Main());
}

TEST(CitizenStories, EachPlaysOnceAndBrokenOnesDoNotStopTheQueue) {
    // Adds a story without dialogue. The tables ask for at least one row, so that rule is loosened
    // from 1+ to 0+ to let the empty story through to the game.
    PlayedGame game(
        {.tables = "citizenStory AC_PeepStory_Silence:\n  PeepStoryDialogueData: []",
         .tableEdits = {{"rows: {PeepStoryDialogueData: 1+}", "rows: {PeepStoryDialogueData: 0+}"}}});
    ExpectLog("PeepStory for id AC_PeepStory_Unknown does not exist");
    ExpectLog("The story AC_PeepStory_Silence has no rows");
    // An unknown id is refused at once, but the empty story is accepted, as its lack of rows shows
    // when its turn comes. Arrival queues up behind it, and asking for Arrival again is refused
    // while the first request is still waiting.
    EXPECT_FALSE(ShowStory(game, "AC_PeepStory_Unknown"));
    EXPECT_TRUE(ShowStory(game, "AC_PeepStory_Silence"));
    EXPECT_TRUE(ShowStory(game, "AC_PeepStory_Arrival"));
    EXPECT_FALSE(ShowStory(game, "AC_PeepStory_Arrival"));
    // The empty story has nothing to show, so the first words seen are Arrival's. One row is
    // passed with the button and the next with the back key, which ends the story.
    game.Play(R"(
- wait for: { text: I sell fish }
- tap: PeepStory/Continue
- wait for: { text: they owe me money }
- back:
- { expect: in city, is: true }
)");
    // Arrival must still count as seen after a change of city and a restart. NewStreet is accepted
    // afterwards, which shows that the refusal concerns that one story and not the queue.
    game.Travel("London");
    game.Restart();
    game.Travel("AC");
    EXPECT_FALSE(ShowStory(game, "AC_PeepStory_Arrival"));
    EXPECT_TRUE(ShowStory(game, "AC_PeepStory_NewStreet"));
}

TEST(Missions, ASkipTakesExactlyItsCostAndAClaimPaysAllKindsOnce) {
    // The first edit makes the reward 500 coins and 10 gems, amounts that can be told apart from
    // the cost. The second drops the mission's own skip price of 0, so that skipping costs
    // something.
    PlayedGame game(
        {.tableEdits = {{"{$coins: 200, AC_House_s1_Bungalow: 1}", "{$coins: 500, $gems: 10}"},
                        {"AC_Mission_S01_C01_E01_M01:\n  skip: 0", "AC_Mission_S01_C01_E01_M01:"}}});
    // Sets the balance instead of adding to it, so the sums below don't depend on what the player
    // had.
    const auto setGems = [&](std::uint64_t gems) {
        game.Ask(
            TransactionRequest{.transaction = {TransactionTypes::Set, gems, CurrencyType::HardCurrency}});
    };
    // One gem short of the price of 5, so the skip is refused and the mission goes on.
    setGems(4);
    game.Send(OpenNarrativeIntroView{});
    game.Play(R"(
- wait for: { text: Mission 1 of 6 }
- tap: { id: NarrativeIntroTapToContinue }
- tap: End/Skip
- tap: Buttons/Yes
- wait for: { text: Not enough gems }
- { expect: running mission, is: AC_Mission_S01_C01_E01_M01 }
)");

    // Enough for two skips, so a double payment would show: one skip leaves 12 - 5 = 7, two would
    // leave 2. The claim then adds 10 and makes 17, and the coins are compared with the amount
    // noted just before it.
    setGems(12);
    game.Play(R"(
- tap: End/Skip
# Two quick taps on the same place pay once.
- tap: Buttons/Yes
- press: Buttons/Yes
- lift:
- wait for: { text: Skipped }
- wait: 1
- { expect: gems, is: 7 }
- { expect: claimable mission, is: AC_Mission_S01_C01_E01_M01 }
- note: coins
- back:
- wait for: { text: Wonderful, in: MissionView }
- back:
- back:
- { expect: in city, is: true, within: 3 }
- { expect: coins, rose by: 500 }
- { expect: gems, is: 17 }
- { expect: running mission, is: AC_Mission_S01_C01_E01_M02 }
)");

    const auto episodes = game.Ask(RequestEntities({UniqueId("AC_Episode_S01_C01_E01")})).content;
    game.Send(EnqueueCeremony{.ceremony = std::make_shared<NarrativeOutroCeremony>(episodes)});
    // Looks the view up again on each call, because it doesn't exist until the ceremony has opened
    // it.
    const auto card = [&] { return game.GetWorld().FindFirst<NarrativeOutroCeremonyView>(); };
    game.StepUntil([&] { return static_cast<bool>(card()); });
    const SceneObject& body = *card()->Object().Find("Panel/Body");
    // The parts move while the card appears, so the overlap is tested in each of 150 frames and
    // not just at rest. The assertion stops at the first bad frame and names it.
    for (int frame = 0; frame < 150; ++frame) {
        ASSERT_FALSE(body.Find("Logo")->GetRect()->ScreenArea().Overlaps(
            body.Find("Bubble/Text")->GetRect()->ScreenArea()))
            << "the logo hides words in frame " << frame;
        game.Step();
    }
    game.Play(R"(
- wait for: { text: Fisher Lane is full of life }
- tap: { text: Continue }
- { expect: in city, is: true }
)");
}

TEST(Missions, TheTitleOfTheNextEpisodeComesWithTheTapOnTheMissionsAndNotByItself) {
    PlayedGame game;
    // An episode has six missions, so this finishes the first one.
    for (int i = 0; i < 6; ++i) ProgressionTest::FinishMission(game);
    // Four seconds in the city without a title show that it doesn't come by itself. The first tap
    // on the missions brings the episode's title and then the mission; the second tap goes
    // straight to the mission, as the title has been seen.
    game.Play(R"(
- finish ceremonies:
- wait: 4
- { expect: in city, is: true, within: 0 }
- tap: { id: MissionMenuButton }
- wait for: { text: More Than a Village }
- tap: { id: NarrativeIntroTapToContinue }
- wait for: { text: The Comforts of Home }
- back:
- { expect: in city, is: true }
- tap: { id: MissionMenuButton }
- wait for: { text: The Comforts of Home }
- back:
)");

    for (int i = 0; i < 6; ++i) ProgressionTest::FinishMission(game);
    // Taken after six more missions, so it is the episode that has just begun. Its first mission
    // has its objectives met before the player has seen the title, and the title must come all the
    // same.
    auto& episode = *MissionService::Instance()->CurrentEpisode();
    episode.DebugMeetObjectives(episode.CurrentMission()->ContentId());  // by somebody quick
    game.Play("[finish ceremonies: , tap: { id: MissionMenuButton }, wait for: { text: Market Day }]");
}

TEST(Missions, TheWayToTheCityLeadsToEveryGoal) {
    PlayedGame game;
    // One mission for each of several kinds of goal, with the view it has to open. Missions that
    // aren't listed are just checked for having a way at all.
    const std::map<std::string, ViewId> screens = {
        {"AC_Mission_S01_C01_E01_M02", View::BuildMenuView},                       // IsPlaced House
        {"AC_Mission_S01_C02_E01_M04", View::ExpandableBuildingSelectionView},     // Move Building
        {"Paris_Mission_S01_C01_E01_M05", View::ExpandableBuildingSelectionView},  // Remove Building
        {"AC_Mission_S01_C04_E01_M04", View::PropertyInventoryView},               // Upgrade Property
        {"AC_Mission_S01_C02_E02_M06", View::WorldMapHudView},                     // TravelToCity
        {"AC_Mission_S01_C04_E01_M02", View::OrvaneView},                          // Collect OrvaneReward
    };
    for (const std::string city : {"AC", "London", "Paris"}) {
        if (city != "AC") game.Travel(city);
        // Some ways need a lot of the player's own to lead to, so one is given in each city.
        game.Play("- own: " + std::string(city == "AC"       ? "AC_Property_Brown_Terrain01"
                                          : city == "London" ? "London_Property_Blue_Terrain01"
                                                             : "Paris_Property_Green_Terrain01"));
        for (const GameEntityPtr& mission :
             game.Ask(RequestEntities({UniqueId(city).AddTag(Tags::Mission)}, TagMatchResultType::MatchFull))
                 .content) {
            const std::string id = mission->ContentId().RawValue();
            const auto lead = WayToGoal(*mission->Require<MissionObjectiveModule>().Objectives().front());
            // An expectation and not an assertion, so that one mission without a way doesn't hide
            // the others; the next line skips what can't be followed.
            EXPECT_TRUE(lead) << id;
            if (!lead || !screens.contains(id)) continue;
            lead();
            game.StepUntil([&] { return ViewManager::Instance().IsViewActive(screens.at(id)); }, 5);
            // Returns to the city before the next mission, so that each way starts from the same
            // place and a view left open can't pass for the next result.
            game.Play("- wait: 3\n- back:\n- { expect: in city, is: true }\n- wait: 1");
        }
    }
}

// The player may look at another lot, which has more room.
TEST(Missions, TheWayToANeedShowsTheHomeThatHasIt) {
    PlayedGame game;
    game.Play(R"(
        - own: AC_Property_Brown_Terrain01
        - own: AC_Property_Brown_Terrain03
        - unlock: AC_Business_s2_Arcade
        - give: { AC_Business_s2_Arcade: 1 }
        - finish ceremonies:
    )");
    // Reads the menu's current tab, so the build menu must be open when this is called.
    const auto firstCard = [&] {
        return game.GetWorld().FindFirst<BuildMenuView>()->CurrentTab()->Cards().front()->ContentId();
    };
    const auto city = game.GetWorld().FindFirst<WorldCity>();
    const auto middleOf = [&](const char* lot) { return city->FindProperty(UniqueId(lot))->BoundsCenter(); };
    const Vector3 home = middleOf("AC_Property_Brown_Terrain01"),
                  empty = middleOf("AC_Property_Brown_Terrain03");
    // Moves the camera to the empty lot first and then lets go of it. If it began near the home,
    // the comparison of distances below would prove nothing.
    game.Send(FocusCameraOnTarget{.targetLocation = empty,
                                  .options = FocusOnTargetSetupOptions::ReleaseControlWhenDone});
    game.Wait(2);
    const auto mission = game.Ask(RequestEntities({UniqueId("AC_Mission_S01_C01_E01_M03")})).content.front();
    WayToGoal (*mission->Require<MissionObjectiveModule>().Objectives().front())();
    game.Play("[wait for: Card AC_Business_s1_Bakery, wait: 2]");
    const Vector3 seen = game.GetWorld().FindFirst<CameraTarget>()->GetTransform().Position();
    // The camera needn't stand exactly on the lot; it is enough that it has left the empty one for
    // the home.
    EXPECT_LT(glm::distance(seen, home), glm::distance(seen, empty));
    EXPECT_EQ(firstCard(), UniqueId("AC_Business_s1_Bakery")) << "the arcade has no food";

    // Where no home has it yet, one that will is built first.
    game.Travel("London");
    // Both houses are in the inventory, so the Tudor has to come first because of what it will ask
    // for, not because it is the one card there.
    game.Play(R"(
        - own: London_Property_Blue_Terrain01
        - unlock: London_House_s2_Tudor
        - give: { London_House_s1_Mews: 1, London_House_s2_Tudor: 1 }
        - finish ceremonies:
    )");
    const auto fun = game.Ask(RequestEntities({UniqueId("London_Mission_S01_C01_E02_M01")})).content.front();
    WayToGoal (*fun->Require<MissionObjectiveModule>().Objectives().front())();
    game.Play("[wait for: Card London_House_s2_Tudor, wait: 1]");
    EXPECT_EQ(firstCard(), UniqueId("London_House_s2_Tudor"));
}

TEST(Missions, AShopThatAMissionAsksForBeginsWhereItIsNeeded) {
    // Enlarges the arcade from two rows of three to three rows of five, so that it no longer fits
    // beside the house on the first lot.
    CityGame game({.tableEdits = {{"supplies: [Fun]\n  footprint: [OXX, XXX]",
                                   "supplies: [Fun]\n  footprint: [OXXXX, XXXXX, XXXXX]"}}});
    game.Settle();
    game.Own(game.Third);
    game.Play(R"(
        - unlock: [AC_Business_s2_Arcade, AC_House_s2_Townhouse]
        - give: { AC_Business_s2_Arcade: 1, AC_House_s1_Rowhouse: 1, AC_House_s2_Townhouse: 1 }
        - finish ceremonies:)");
    game.Build("AC_House_s1_Rowhouse", game.Home, {4, 1});
    const auto mission = game.Ask(RequestEntities({UniqueId("AC_Mission_S01_C01_E02_M02")})).content.front();
    // Follows the mission's way to the arcade's card and taps Build, then steps until the building
    // is in hand. The wait and the ceremonies come first because a new house may bring a level,
    // whose celebration would be in the way.
    const auto build = [&] {
        game.Play("[wait: 2, finish ceremonies: ]");  // these houses bring a level
        WayToGoal (*mission->Require<MissionObjectiveModule>().Objectives().front())();
        game.Play("[wait for: Card AC_Business_s2_Arcade, wait: 1, tap: AC_Business_s2_Arcade/Build]");
        game.StepUntil([&] { return static_cast<bool>(game.InHand()); });
    };
    build();
    // The home lot has no room for the large arcade, and the game says so instead of moving the
    // player to a lot where nobody wants it.
    game.Play("- wait for: { text: Close everything }");
    EXPECT_EQ(game.InHand()->PlacementWorldProperty()->GetUniqueId(), UniqueId(game.Home))
        << "the lots with room have nobody who wants it";
    // The same when the player thinks again, or reads the card first.
    for (const std::string steps :
         {"tap: AC_Business_s2_Arcade/Build", "tap: Card AC_Business_s2_Arcade, tap: { id: BuildButton }"}) {
        // Cancels the placement and starts it again, once from the card's own button and once
        // through the opened card. Both must begin at the same lot as the mission's way did.
        game.Play("[tap: { id: BuildingPlacementCancel }, wait: 1, " + steps + "]");
        game.StepUntil([&] { return static_cast<bool>(game.InHand()); });
        EXPECT_EQ(game.InHand()->PlacementWorldProperty()->GetUniqueId(), UniqueId(game.Home)) << steps;
    }
    game.Play("[tap: { id: BuildingPlacementCancel }, wait: 1, back: , wait: 1]");

    // Now a house on the second lot wants the arcade too, and there is room beside it. The same
    // way must therefore begin there, with a placement that succeeds at once.
    game.Build("AC_House_s2_Townhouse", game.Second, {0, 0});
    build();
    game.Play("- { expect: placement, is: Success }");
    EXPECT_EQ(game.InHand()->PlacementWorldProperty()->GetUniqueId(), UniqueId(game.Second));
}

TEST(Missions, TheLessonAboutAHotelsNeedsShowsAHotel) {
    CityGame game;
    game.Settle();
    game.Play(
        "- unlock: AC_Hotel_s2_Guesthouse\n- give: { AC_Hotel_s2_Guesthouse: 1 }\n- finish ceremonies:");
    game.Build("AC_Hotel_s2_Guesthouse", game.Second, {1, 1});
    const auto mission = game.Ask(RequestEntities({UniqueId("AC_Mission_S01_C01_E02_M03")})).content.front();
    // Takes the second objective, the one about needs, where the other tests follow the first.
    WayToNeed (*mission->Require<MissionObjectiveModule>().Objectives().at(1))();
    game.Wait(2);
    const Vector3 seen = game.GetWorld().FindFirst<CameraTarget>()->GetTransform().Position();
    // The hotel stands on the second lot, so the camera must end nearer to that than to the home
    // lot.
    EXPECT_LT(glm::distance(seen, game.Plot(game.Second).BoundsCenter()),
              glm::distance(seen, game.Plot(game.Home).BoundsCenter()));
}

// Expects a new game whose first mission is still running: the tap on the lot completes it, and
// the mission view then takes the claim. It returns right after the last tap, so callers see what
// the claim sets off from its beginning.
void ClaimFirstMission(PlayedGame& game) {
    game.Play(R"(
        - tap: { cell: [5, 0], lot: AC_Property_Brown_Terrain01 }
        - wait for: { text: Mission complete! }
        - wait: 0.6
    )");
    game.Broadcast(OpenMissionView{});
    game.Play("[tap: Board/Panel/Body/Continue, tap: { text: Wonderful, in: MissionView }]");
}

TEST(Missions, AClaimWithAPackAndATicketEndsWithoutItsTimeOutAndOpensThePack) {
    // Replaces the house in the reward by a pack and two tickets, so that one claim pays three
    // different kinds.
    PlayedGame game(
        {.tableEdits = {{"{$coins: 200, AC_House_s1_Bungalow: 1}",
                         "{$coins: 200, AC_Pack_Random_VS1: 1, Resource_GoldGachaTicket_Currency: 2}"}}});
    ClaimFirstMission(game);
    // The limit of 3 is the point: the view has to close because the claim is done, and not
    // because a longer time-out ran out. The pack must then open without being asked for.
    game.Play(R"(
        - { expect: open MissionView, is: false, within: 3 }
        - wait for: { text: What might be inside }
        - finish ceremonies:
        - { expect: in city, is: true }
        - { expect: coins, is: 200 }
    )");
    const auto player = game.Ask(PlayerProxyRequest{}).playerProxy;
    EXPECT_EQ(player->WalletLocked().GetCurrencyAmount(CurrencyType::GoldGachaTicket), 2u);
}

TEST(Missions, AnOfferThatComesWithAClaimDoesNotPushAsideTheNextMission) {
    // Moves the opening of an offer from a later mission to the first one, so that it falls due at
    // the very moment of the claim.
    PlayedGame game({.tableEdits = {{"opens: Complete AC_Mission_S01_C02_E01_M05\n  gives",
                                     "opens: Complete AC_Mission_S01_C01_E01_M01\n  gives"}}});
    ClaimFirstMission(game);
    // The next mission must be on screen in spite of the offer. After it is closed, four quiet
    // seconds in the city show that the offer doesn't force itself on the player later either.
    game.Play(R"(
        - wait for: { text: Mission 2 of, in: MissionView }
        - back:
        - wait: 4
        - { expect: in city, is: true, within: 0 }
    )");
}

TEST(Missions, RewardsAreSummedByKind) {
    const Reward rewards[] = {{ConstsFilter::ResourceSoftCurrency, 200},
                              {UniqueId("AC_Pack_Random_VS1"), 2},
                              {UniqueId("AC_House_s1_Cottage"), 1},
                              {ConstsFilter::ResourceHardCurrency, 0},
                              {ConstsFilter::ResourceSoftCurrency, 50}};
    // The coins add up to 200 + 50 = 250. The zero gems leave no entry, and neither does the
    // house, which isn't among the kinds that are summed.
    EXPECT_EQ(SumRewards(rewards),
              (RewardTotals{{RewardType::SoftCurrency, 250}, {RewardType::CardPack, 2}}));
}

TEST(WorldMap, TheLandmarkPopupLeadsBackToTheMapOrToItsCity) {
    PlayedGame game;
    // Works from the open map, which it recognises by the statistics button. The globe must still
    // exist once the popup is up, because closing the popup leads back to it.
    const auto open = [&](const char* city, const char* name) {
        game.Play("[wait for: { id: WorldHubRavostStatsButton }, wait: 0.5]");
        game.Send(TapLandmark{.landmarkId = UniqueId(city)});
        // Doubled braces come out as single ones and {0} becomes the name, giving for example:
        // text: London, in: OpenWorldMapLandmarkView.
        game.Play(Format("- wait for: {{ text: {0}, in: OpenWorldMapLandmarkView }}\n- wait: 0.5", name));
        EXPECT_TRUE(game.GetWorld().FindFirst<WorldMapGlobe>());
    };
    game.Send(WorldMapViewEnter{});
    open("London", "London");
    // London is still locked, so its popup shows progress; back closes the popup alone, and the
    // next call finds the map again.
    game.Play("[wait for: Body/Locked/Progress, back: , wait: 0.5]");
    open("AC", "Anchor Cove");
    // The player is in this city already, so agreeing merely closes the map.
    game.Play("[tap: Buttons/Yes, wait: 1]");
    EXPECT_FALSE(game.GetWorld().FindFirst<WorldMapGlobe>());

    game.Play("[unlock: London_TravelAvailable, finish ceremonies: , wait: 1]");
    game.Send(WorldMapViewEnter{});
    open("London", "London");
    // With travel unlocked, the same popup now takes the player to London. The script waits for
    // the city to change before it waits for the game to be playable, as the old city is playable
    // too.
    game.Play(
        "[tap: Buttons/Yes, { expect: city, is: London }, wait for: playable, { expect: in city, is: true "
        "}]");
}

TEST(WorldMap, TheGlobePointsAtTheCityThatItWasOpenedFor) {
    PlayedGame game;
    // Paris isn't the city the player is in, so it shows that the globe follows the request and
    // not the current city.
    for (const char* city : {"Paris", "AC"}) {
        game.Send(WorldMapViewEnter{.cityToPointAt = UniqueId(city)});
        game.Play("[wait for: { id: WorldHubRavostStatsButton }, wait: 0.5]");
        const auto landmarks =
            game.GetWorld().FindFirst<WorldMapLandmarkSorter>()->Object().GetAllBelow<WorldMapLandmark>();
        // The landmark that faces the viewer is the one whose bubble lies closest to the camera,
        // so the smallest distance tells where the globe points.
        const auto nearest =
            std::ranges::min_element(landmarks, {}, [](const Ref<WorldMapLandmark>& landmark) {
                return glm::distance(landmark->GetLandmarkBubble().GetTransform().Position(),
                                     Camera::Main()->GetTransform().Position());
            });
        EXPECT_EQ((*nearest)->City(), UniqueId(city));
        game.Play("[back: , wait: 0.5]");
    }
}

TEST(WorldMap, TheGlobeSpinsAndSlowsAndTheCityGetsItsCameraBack) {
    PlayedGame game;
    // Kept for comparison at the end: the map brings its own camera, and the city must get this
    // very one back.
    const Ref<Camera> cityCamera = Camera::Main();
    game.Send(WorldMapViewEnter{});
    game.Play("- wait for: { text: Reach level 6 in Anchor Cove }");
    game.Play("[tap: Selection/Paris, wait for: { text: Paris opens at level 6 }, back: , wait: 0.5]");
    const Ref<WorldMapGlobe> globe = game.GetWorld().FindFirst<WorldMapGlobe>();
    // Measures the turn as the distance between the forward directions before and after the wait,
    // which is 0 for a globe at rest. For unit vectors, 0.05 is about three degrees.
    const auto turnIn = [&](double seconds) {
        const Vector3 before = globe->GetTransform().GetForward();
        game.Wait(seconds);
        return glm::distance(before, globe->GetTransform().GetForward());
    };
    for (int drag = 0; drag < 2; ++drag) {  // the second one finds the input layers as the first did
        // With no rest before the release, the globe is let go while it is still being pulled, and
        // so it spins on.
        game.Play("- { drag: [560, 290], by: [120, 0], seconds: 0.3, rest: 0 }");
        const float first = turnIn(0.2);
        EXPECT_GT(first, 0.05f);
        // After four seconds the globe may still creep, but at less than a tenth of the first
        // speed.
        game.Wait(4);
        EXPECT_LT(turnIn(0.2), first / 10);
    }

    game.Play(R"(
- tap: Selection/London
- wait for: { text: London opens at level 6 }
- back:
- tap: { id: WorldHubRavostStatsButton }
- wait for: { text: Together }
- back:
- back:
- { expect: in city, is: true }
)");
    // The reference turns false once the globe has been destroyed, so this shows that the map was
    // removed and not just hidden.
    EXPECT_FALSE(globe);
    EXPECT_EQ(Camera::Main(), cityCamera);

    // The remaining times are as of a moment 60 seconds ago. Since then B's 59 ran out a second
    // ago and C's 60 just now, while A and D had nothing left even at the capture. Of these four
    // edge cases, two must count as full.
    CityMetricsData metrics{.rentProgressionCaptureTime =
                                TimeService::UtcNowTime() - TimeSpan::FromSeconds(60)};
    // Naming the type of the first pair is enough for the others to be written as bare braces.
    for (const auto& [lot, seconds] : {std::pair{"A", 0}, {"B", 59}, {"C", 60}, {"D", -1}})
        metrics.rentProgressionRemainingTimePerProperty[UniqueId(lot)] = seconds;
    EXPECT_EQ(CityStatus::CountFullProperties(metrics), 2);
}

// Paris asks for wealth right after it has given the deed of a service, which a loading claims by itself.
TEST(Missions, TheDeedOfAServiceIsWorthWhatTheNextMissionAsksFor) {
    constexpr const char *Service = "Paris_Property_Utility_WasteManagement",
                         *Mission = "Paris_Mission_S01_C02_E02_M04";
    PlayedGame game;
    game.Travel("Paris");
    // Gives a function and not a value, so the loop reads the running mission anew each time
    // round.
    const auto running = RobotWords::FindValue("running mission");
    // The limit of 40 ends the loop if the mission doesn't come up; the script after it then fails
    // on its expectation instead of the test running on.
    for (int mission = 0; mission < 40 && running().Text() != Mission; ++mission)
        ProgressionTest::FinishMission(game);
    // The service is unlocked once the mission is confirmed as running, so the wealth it brings
    // falls within that mission.
    game.Play(Format("[{{ finish ceremonies: }}, {{ expect: running mission, is: {0} }}, {{ unlock: {1} }}]",
                     Mission, Service));
    game.Restart();
    // Nothing is tapped after the restart: the deed has to be the player's already, and its worth
    // alone has to make the mission claimable.
    game.Play(Format("[{{ expect: purchased {1}, is: true }}, {{ expect: claimable mission, is: {0} }}]",
                     Mission, Service));
}

}  // namespace
}  // namespace Velmora
