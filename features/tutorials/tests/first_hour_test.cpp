/*
 * Plays the first lessons from start to end with scripts that tap, drag, wait and check what is on
 * the screen. PlayedGame runs the game and Play carries out a script in order, failing where an
 * expectation isn't met. The tests put the lessons through kills, restarts, contrary players and
 * detours, and ask whether the player still gets through. Later lessons are started by the mission
 * that Claim reports as complete. Runs are short unless VELMORA_LONG_TESTS is set.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "app/testing/played_game.h"
#include "core/actions/game_action_message.h"
#include "engine/base/format.h"
#include "engine/maths/random.h"
#include "engine/rendering/camera.h"
#include "engine/robot/target.h"
#include "engine/ui/ui_rect.h"
#include "features/tutorials/ux/tutorial_pointers.h"
#include "features/tutorials/ux/tutorial_popup.h"
#include "messages/tutorials.h"
#include "ui/visuals/ui_visual_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"

using namespace Velmora;

namespace {

// It is enough that the variable exists; its value isn't looked at, so even 0 asks for long runs.
bool IsLong() {
    return std::getenv("VELMORA_LONG_TESTS") != nullptr;
}

// A player who gets everything from the very start. Tests of later lessons leave out the intros
// and set playsTutorials alone.
PlayedGameSetup Newcomer() {
    return {.playsIntros = true, .playsTutorials = true};
}

// A lesson about a new part of the game begins with the reward of a mission.
void Claim(const std::string& mission) {
    // Only the last part of the name is passed in: C01_E03_M02 becomes AC_Mission_S01_C01_E03_M02.
    GameActionMessage::Broadcast<Tags::Complete>(Bus(), {UniqueId("AC_Mission_S01_" + mission)});
}

}  // namespace

TEST(FirstHour, CanBeFinishedHoweverOftenTheGameIsKilled) {
    PlayedGame game(Newcomer());
    // The fixed seed makes the kills fall at the same moments in each run, so that a failure can
    // be repeated.
    Random random(1);
    game.Play("- { play on: 60, until: tutorial, is: Tutorial_FirstLot }");
    for (int kill = 0; kill < (IsLong() ? 100 : 4); ++kill) {
        // Names the number of the kill in the message of a failure.
        SCOPED_TRACE(kill);
        // Anything from 2 to 14 is played between two kills, so that they hit different points of
        // the lessons.
        game.Play(Format("- play on: {0}", random.Range(2.0f, 14.0f)));
        game.KillAndRestart();
    }
    // After the last kill the player has to get somewhere without further trouble: to city level 5
    // in a long run, or else to the end of the Demand lesson.
    game.Play(IsLong() ? "- { play on: 3600, until: city level, at least: 5 }"
                       : "- { play on: 120, until: tutorial completed Tutorial_FTUE_Demand, is: true }");
}

TEST(FirstHour, APlayerWhoTapsEverythingElseFirstGetsThrough) {
    PlayedGame game(Newcomer());
    // Format needs doubled braces to leave single ones in the script; only {0} is replaced.
    game.Play(Format("- {{ play on: 900, contrary: true, until: tutorial completed {0}, is: true }}",
                     IsLong() ? "Tutorial_Upgrade" : "Tutorial_FTUE_FirstHouse"));
}

TEST(FirstHour, TheLessonsAboutNewPartsLetAContraryPlayerThroughWhoAlsoLeavesInTheMiddle) {
    PlayedGame game({.playsTutorials = true});
    struct News {
        int level;
        std::vector<const char*> missions, lessons;
    };
    // The lessons are named without their common start, which the script below adds: Orvane stands
    // for Tutorial_FTUE_Orvane. Level 5 claims two missions at once, so two lessons compete there.
    const News levels[] = {{3, {"C01_E02_M03"}, {"Orvane"}},
                           {4, {"C01_E03_M02"}, {"Lobby"}},
                           {5, {"C01_E03_M03", "C02_E01_M02"}, {"Vuruvodir", "Stillyard"}},
                           {7, {"C02_E02_M07"}, {"ChanceDrummet"}}};
    for (const auto& [level, missions, lessons] : levels) {
        // A lesson that ends on its own screen lets no other begin there.
        game.Play(Format("- settle:\n- unlock level: {0}", level));
        for (const char* mission : missions) Claim(mission);
        // The contrary player gets a while with the new lesson before the restart cuts in, so the
        // lesson has to be finished by a game that was started afresh.
        game.Play("- play on: 8\n  contrary: true");
        game.Restart();
        for (const char* lesson : lessons) {
            game.Play(Format(
                "- {{ play on: 200, contrary: true, until: tutorial completed Tutorial_FTUE_{0}, is: true }}",
                lesson));
        }
        // A short run stops after level 3 and its one lesson.
        if (!IsLong()) return;
    }
}

TEST(FirstHour, TheAuctionsLessonWaitsForTheFirstVisitAndLeavesAWayBackToTheNextOne) {
    PlayedGame game({.playsTutorials = true});
    game.Play(R"(
        - settle:
        - unlock level: 3
        - unlock level: 4
        - finish ceremonies:
    )");
    // Both are claimed before any lesson is looked at, so the second has to wait for its turn:
    // ShowLobby comes first and ShowWheel after its button is tapped.
    Claim("C01_E03_M02");
    Claim("C02_E01_M02");
    game.Play(R"(
        - { expect: tutorial, is: Tutorial_ShowLobby }
        - wait: 1
        - tap: { id: TutorialPopupContinueButton }
        - { expect: tutorial, is: Tutorial_ShowWheel }
        - wait: 1
        - tap: { id: TutorialPopupContinueButton }
        - { expect: tutorial, is: none }
        - tap: { id: AuctionHouseButton }
        - wait for: { id: TutorialPopupContinueButton })");
    // Sent while the auction house is still being explained. The script below sees
    // Tutorial_CityProblem only after the continue button, so the lesson asked for has to wait and
    // not be lost.
    game.Send(StartTutorialByIdMessage{.tutorialUniqueId = UniqueId("Tutorial_FTUE_Services")});
    game.Play(R"(
        - tap: { id: TutorialPopupContinueButton }
        - { expect: tutorial, is: Tutorial_CityProblem }
        - tap: Lobby/Close
        - wait: 1
        - tap: { id: TutorialPopupContinueButton }
        - { expect: tutorial, is: none })");
}

TEST(FirstHour, WhoTapsALotWhileTheAuctionHouseIsExplainedIsTakenThere) {
    PlayedGame game({.playsTutorials = true});
    game.Play(R"(
        - settle:
        - give: { coins: 1000 }
        - complete: AC_Mission_S01_C01_E03_M02
        - { expect: tutorial, is: Tutorial_ShowLobby }
        - settle:
        - tap: { id: AuctionHouseButton }
        - wait for: { id: TutorialPopupContinueButton }
        - wait: 1)");
    // The place is taken down as a point and not as a target, so that the tap lands there whatever
    // may lie above the lot at that moment.
    const Vector2 lot = Target::FindByPath("Slot/Bid")->GetRect()->ScreenArea().Center();
    // One tap on the lot has to lead both to the bidding and to the lesson about the first bid.
    game.Play(Format(R"(
        - tap: [{0}, {1}]
        - {{ expect: auction, is: Bidding }}
        - {{ expect: tutorial, is: Tutorial_FirstBid }})",
                     lot.x, lot.y));
}

TEST(FirstHour, AnObjectivesInfoButtonExplainsIt) {
    PlayedGame game(Newcomer());
    // The lesson is skipped first, so that Tutorial_Needs can only come from the info button. At
    // the end the player has to be back in the city with no lesson left.
    game.Play(R"(
        - { play on: 300, until: tutorial, is: Tutorial_PlaceBakery }
        - tap: { id: TutorialPopupSkipButton }
        - tap: { id: MissionMenuButton }
        - wait: 1.5
        - tap: { id: MissionObjectiveInfo1 }
        - { expect: tutorial, is: Tutorial_Needs }
        - { play on: 20, until: tutorial, is: none }
        - { play on: 30, until: in city, is: true })");
}

TEST(FirstHour, TheHandStaysWithItsCardWhenTheTabChanges) {
    PlayedGame game(Newcomer());
    const auto isHandShown = [&] {
        const auto& gestures = game.GetWorld().FindFirst<TutorialGestureController>()->ActiveGestures();
        // The gesture stays in the list while its card is out of sight and only its object is
        // switched off, so the first entry can be asked in both cases.
        return gestures.at(0).object->IsActive();
    };
    // The lesson's card lies under the tab of type 3. Going there and on to type 4 takes the card
    // away, and the hand has to go with it.
    game.Play(R"(
        - { play on: 300, until: tutorial, is: Tutorial_PlaceBakery }
        - { play on: 20, until: screen, is: BuildMenuUiState }
        - tap: { id: BuildMenuType3Button }
        - wait: 2
        - tap: { id: BuildMenuType4Button }
        - wait: 1)");
    EXPECT_FALSE(isHandShown());
    // Back on the card's tab the same hand has to show again, without the lesson starting anew.
    game.Play("- tap: { id: BuildMenuType3Button }\n- wait: 1");
    EXPECT_TRUE(isHandShown());
    game.Play("- tap: { id: CloseBuildMenuButton }\n- wait for: Pointers/Arrow  # the way back");
}

TEST(FirstHour, ABuildingIsPulledFromTheMenuOrComesByTheButtonWhateverTheLessonShows) {
    PlayedGame game(Newcomer());
    // Checks that the bubble covers neither the lot nor the icons above it. It is called after
    // each way of getting a building, since the view has to fit in every case.
    const auto expectLotBelowBubble = [&] {
        game.Wait(2);
        const UiRect& bubble =
            *game.GetWorld().FindFirst<TutorialPopupUI>()->SkipButton().Parent()->GetRect();
        // The lower edge of the bubble on the screen. Screen y grows upwards here, so whatever
        // lies below the bubble has a smaller y.
        const float edge = bubble.LocalToScreen(bubble.LocalRect().position, bubble.EventCamera()).y;
        const WorldProperty& lot =
            *game.GetWorld().FindFirst<WorldCity>()->FindProperty(UniqueId("AC_Property_Brown_Terrain01"));
        // Each cell is tested and not just the middle of the lot, because one corner could still
        // reach under the bubble.
        for (const WorldCellData& cell : lot.Cells())
            EXPECT_LT(Camera::Main()->WorldToScreen(lot.CellToWorld(cell.cellPosition)).y, edge);
        for (const Ref<NeedIconInstance>& icon : game.GetWorld().FindAll<NeedIconInstance>())
            EXPECT_LT(icon->Object().GetRect()->ScreenArea().Center().y, edge) << "it hides the number";
    };
    // The house comes first by a pull on its card, 300 upwards, and the placement has to open from
    // that alone.
    game.Play(R"(
        - { play on: 300, until: tutorial, is: Tutorial_PlaceHouse }
        - { play on: 20, until: screen, is: BuildMenuUiState }
        - wait for: Pointers/Arrow
        - wait: 1.5
        - { drag: Card AC_House_s1_Bungalow, by: [0, 300] }
        - { expect: open BuildingEditView, is: true })");
    expectLotBelowBubble();
    // Now the same house by its button. The arrow has to vanish after the cancel before the script
    // goes on, or the old arrow could be taken for the new one.
    game.Play(R"(
        - wait for: Pointers/Arrow
        - tap: { id: BuildingPlacementCancel }
        - wait until gone: Pointers/Arrow  # its button has gone, and comes back
        - wait: 1
        - tap: AC_House_s1_Bungalow/Build)");
    expectLotBelowBubble();
    // The kill comes in the middle of the placement, and the lesson has to start from its
    // beginning. The bakery then takes the two ways in the other order, first its button and then
    // the pull.
    game.Play(R"(
        - wait for: Pointers/Arrow
        - restart: kill
        - { expect: tutorial, is: Tutorial_PlaceHouse }  # it begins anew
        - { play on: 300, until: tutorial, is: Tutorial_PlaceBakery }
        - { play on: 20, until: screen, is: BuildMenuUiState }
        - wait: 1
        - tap: { id: BuildMenuType3Button }
        - wait: 1.5
        - tap: { id: AC_Business_s1_MenuBuild_Bakery }
        - { expect: open BuildingEditView, is: true })");
    expectLotBelowBubble();
    // This time the card is dragged to a fixed point on the screen and not by a distance.
    game.Play(R"(
        - tap: { id: BuildingPlacementCancel }
        - wait: 2
        - { drag: Card AC_Business_s1_Bakery, to: [576, 446] }
        - { expect: open BuildingEditView, is: true })");
    expectLotBelowBubble();
    game.Play(R"(
        - { play on: 60, until: tutorial completed Tutorial_FTUE_Demand, is: true })");
}
