/*
 * Plays a whole game through tutorials and checks what the player sees, can touch, earns and keeps
 * after a restart. The text tables define tutorials as lists of sequences, and sequences as lists
 * of steps that run in order. A test starts one by reporting the tap that its table entry names or
 * by sending its id, then runs a script of touches, waits and expectations. What a script can't
 * express is read from the scene or from the tutorial service. Spies and expected log lines have
 * to be set up before the action that they watch, since some of it happens during a restart.
 */
#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "core/actions/game_action_message.h"
#include "core/testing/spy.h"
#include "engine/base/format.h"
#include "engine/robot/target.h"
#include "engine/scene/world.h"
#include "engine/testing/expect_log.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/ui_rect.h"
#include "features/tutorials/tutorial_service.h"
#include "features/tutorials/ux/tutorial_ux_manager.h"
#include "messages/analytics.h"
#include "messages/input_blocking.h"
#include "messages/navigation.h"
#include "messages/tutorials.h"
#include "ui/locations/unique_id_location_registry.h"

using namespace Velmora;

namespace {

// The numbers here are what the tests count with. Tutorial_Talk pays 1000 coins in MissionUxState
// alone, so a lesson begun in the city leaves 500. Tutorial_Waiting pays 1 before it goes to the
// background and 10 after, which tells how far it has come. Tutorial_Found_Known and
// Tutorial_Known start with the same tap on purpose. A tutorial that starts with None begins on
// request by id, and renaming a step's target or a sequence breaks the scripts that name it.
constexpr const char* Tables = R"(
tutorial Tutorial_Lesson: {starts: Tap CityLevelWidget in AC, plays: [Tutorial_Talk, Tutorial_Point], skippable: true}
sequence Tutorial_Talk:
  steps:
    - GivePlayerCurrency SoftCurrency 1000 in MissionUxState
    - ShowTutorialPopup TutorialLayout_Talk TUTORIAL_HELLO_A until Tap TutorialPopup
    - GivePlayerCurrency SoftCurrency 500
sequence Tutorial_Point:
  steps:
    - HideUIComponent BottomHud
    - DisableAllInputs
    - ShowTutorialPopup TutorialLayout_HintAbove TUTORIAL_PLACEHOUSE_A
    - EnableInput MissionMenuButton
    - ShowTutorialArrow MissionMenuButton until Tap MissionMenuButton
    - ClearAllTutorialElements
    - ShowUIComponent BottomHud
    - CloseTutorialPopup
    - ForceSaveTutorial Tutorial_Elsewhere

tutorial Tutorial_Abroad: {starts: Tap SoftCurrencyWidget in London, plays: [Tutorial_Talk]}

tutorial Tutorial_Elsewhere: {starts: Tap LeaderboardButton, plays: [Tutorial_Waits_Elsewhere]}
sequence Tutorial_Waits_Elsewhere:
  steps:
    - WaitForViewOpened BuildMenuView
    - GivePlayerCurrency HardCurrency 3

tutorial Tutorial_Later: {starts: Tap StoreButton, plays: [Tutorial_Waits_Unseen]}
sequence Tutorial_Waits_Unseen:
  steps:
    - WaitForViewOpened CityHudView
    - ShowTutorialPopup TutorialLayout_Talk TUTORIAL_HELLO_A until Tap TutorialPopup

tutorial Tutorial_Hint: {starts: Tap WealthValueWidget, plays: [Tutorial_Hints]}
sequence Tutorial_Hints:
  steps:
    - ForceSaveTutorial Tutorial_Later
    - ShowTutorialPopup TutorialLayout_HintBelow TUTORIAL_HELLO_A until ZoomIn GameCamera
    - ShowTutorialPopup TutorialLayout_HintBelow TUTORIAL_HAPPYRENT_A until Rotate GameCamera 15

tutorial Tutorial_Greeting: {starts: Tap CityProblemButton, plays: [Tutorial_LastWords]}
sequence Tutorial_LastWords:
  steps:
    - ShowTutorialPopup TutorialLayout_Talk TUTORIAL_HELLO_A until Tap TutorialPopup
    - CloseTutorialPopup

tutorial Tutorial_OnDemand_Errand: {starts: None, plays: [Tutorial_ToMissions]}
sequence Tutorial_ToMissions:
  steps:
    - WaitForViewOpened CityHudView
    - DisableAllInputs
    - ShowTutorialPopup TutorialLayout_HintAbove TUTORIAL_PLACEHOUSE_A
    - EnableInput MissionMenuButton
    - ShowTutorialArrow MissionMenuButton until Tap MissionMenuButton
    - ClearAllTutorialElements
    - CloseTutorialPopup

tutorial Tutorial_Shop: {starts: Tap PropertyCardMenuButton, plays: [Tutorial_Machines]}
sequence Tutorial_Machines:
  steps:
    - HideUIComponent BottomHud
    - WaitForGameStoreViewReady
    - GivePlayerCurrency HardCurrency 3
    - ShowUIComponent BottomHud

tutorial Tutorial_OnDemand_Turn: {starts: None, plays: [Tutorial_Turns]}
sequence Tutorial_Turns:
  steps:
    - WaitForViewOpened CityHudView
    - ShowTutorialPopup TutorialLayout_HintAbove TUTORIAL_HAPPYRENT_A until Rotate GameCamera 15

tutorial Tutorial_Nicety: {starts: Tap GachaBurgerMenuButton, plays: [Tutorial_SaidOnce]}
sequence Tutorial_SaidOnce:
  steps:
    - WaitForViewOpened CityHudView
    - ShowTutorialPopup TutorialLayout_HintAbove TUTORIAL_HELLO_A until Open BottomHud

tutorial Tutorial_Waiting: {starts: Tap UpgradeButton, plays: [Tutorial_Waits]}
sequence Tutorial_Waits:
  steps:
    - WaitForDelay 1
    - GivePlayerCurrency SoftCurrency 1
    - SendToBackground until Tap OrvaneButton
    - GivePlayerCurrency SoftCurrency 10
    - WaitForViewOpened BigCardView|CityHudView
    - MoveAndAlignCamera AC_Property_Brown_WorldLocation_Terrain01|2;0 FarZoom 90.7
    - ClearAllTutorialElements until Purchase AC_Property_Brown_Terrain01
    - SetPlayerCurrency HardCurrency 7

tutorial Tutorial_Found_Waiting: {starts: Tap AuctionHouseButton, plays: [Tutorial_FoundWaiting]}
sequence Tutorial_FoundWaiting: {steps: [ForceSaveTutorial Tutorial_Waiting]}

tutorial Tutorial_Found_Known: {starts: Tap BuildConfirmButton, plays: [Tutorial_FoundKnown]}
sequence Tutorial_FoundKnown: {steps: [ForceSaveTutorial Tutorial_Known]}
tutorial Tutorial_Known: {starts: Tap BuildConfirmButton, plays: [Tutorial_LastWords]}
)";

// GoogleTest builds a new fixture for each test, so coins and completed tutorials don't carry over
// from one test to the next.
struct Tutorials : testing::Test {
    PlayedGame game{{.tables = Tables, .playsTutorials = true}};

    // Reports a tap as a message instead of touching the screen. The element needn't be visible or
    // reachable, so this works even while a lesson blocks input. The five frames let the game
    // react before the next line looks at it.
    void Tap(const char* element) {
        game.Broadcast(*GameActionMessage::Create<Tags::Tap>({UniqueId(element)}));
        game.Step(5);
    }
    // The id must be registered in the current world, because the first match is taken without a
    // check for an empty result. Look the object up again after a restart or a journey instead of
    // keeping the reference.
    SceneObject& Located(const char* id) {
        return *game.GetWorld().FindFirst<UniqueIdLocationRegistry>()->Find(UniqueId(id)).front();
    }
    // Leaves Tutorial_Lesson in its second sequence, at the step that waits for a tap on
    // MissionMenuButton: BottomHud is hidden, other input is blocked and the arrow is shown. The
    // last half second lets the arrow settle before anything measures it.
    void StartLesson() {
        Tap("CityLevelWidget");
        game.Play(R"(
            - wait for: { text: "Welcome, Mayor" }
            - tap: { id: TutorialPopupContinueButton }
            - { expect: tutorial, is: Tutorial_Point }
            - wait for: Pointers/Arrow
            - wait: 0.5)");
    }
    // Writes the given progress into the save through the game's own request, then restarts from
    // it. A failed save ends this helper before the restart, but GoogleTest lets the calling test
    // run on.
    void KillAndRestartWith(const TutorialProgress& progress) {
        const auto record = NewSave<TutorialAppSave>();
        record->AddToSave(progress);
        SaveDataRequest request;
        request.appSaves = {record};
        ASSERT_TRUE(game.Ask(request).success);
        game.KillAndRestart();
    }
    // As if the content had lost the sequence that the lesson had reached.
    void RestartInLostSequence() {
        TutorialProgress progress;
        // Tutorial_Waiting stands second so that a test can tell whether the tutorials after the
        // broken one still go on: its first reward brings the coins to 1.
        progress.inProgressTutorials = {{UniqueId("Tutorial_Lesson"), UniqueId("Tutorial_Lost")},
                                        {UniqueId("Tutorial_Waiting"), {}}};
        // Has to come before the restart, as the message is logged while the saved progress is
        // taken up.
        ExpectLog("\"Tutorial_Lost\" not found");
        KillAndRestartWith(progress);
    }
};

}  // namespace

TEST_F(Tutorials, ALessonLeadsByTheHandGoesOnAfterARestartAndPlaysOnce) {
    const SceneObject& invitation = *Located("AC_Property_Brown_WorldCard_Terrain01").Find("Sign/Face/Ready");
    game.Play("[ wait: 1 ]");
    EXPECT_TRUE(invitation.IsActive());
    StartLesson();
    EXPECT_FALSE(invitation.IsActive()) << "what can't be tapped now doesn't ask for it";
    const UiRect& button = *Located("MissionMenuButton").GetRect();
    const Vector2 middle = Target::LookAtObject(Located("MissionMenuButton")).point;
    SceneObject& arrow = *Target::FindByPath("Pointers/Arrow");
    // The arrow's centre has the button's x and lies half of both heights away in y, so their
    // edges meet. With a button 100 high and an arrow 60 high the centres are 80 apart.
    EXPECT_NEAR(Target::LookAtObject(arrow).point.x, middle.x, 1);
    EXPECT_NEAR(Target::LookAtObject(arrow).point.y,
                middle.y + (button.Height() + arrow.GetRect()->Height()) / 2, 1);
    EXPECT_NE(Target::ReachObject(Located("CityLevelWidget")).problem, "");
    const UiRect& picture = *arrow.Find("Picture")->GetRect();
    // The resting size is checked first, so that the growth measured 0.2 seconds after the stray
    // tap can only come from that tap.
    EXPECT_EQ(picture.DrawScale(), 1);
    game.Play("[tap: [640, 300], wait: 0.2]");
    EXPECT_GT(picture.DrawScale(), 1.2f) << "a tap on something else shows where the lesson goes on";

    // Starts listening after the lesson has begun, so the count at the end covers its completion
    // and the later attempts to start it again.
    Spy<GameActionMessage> actions;
    // The restart comes in the middle of Tutorial_Point and the lesson must go on there. Were
    // Tutorial_Talk played again, its 500 coins would be paid twice and the total would be 1000.
    game.Play(R"(
        - restart:
        - { expect: tutorial, is: Tutorial_Point }
        - wait: 2
        - tap: { id: MissionMenuButtonBanner }
        - { play on: 30, until: tutorial completed Tutorial_Lesson, is: true }
        - { play on: 30, until: in city, is: true }
        - { expect: coins, is: 500 })");
    // The first pass tries the starting tap again in the same session, the second after a restart,
    // when the completion has to come from the save.
    for (const bool restarts : {false, true}) {
        if (restarts) game.Restart();
        Tap("CityLevelWidget");
        game.Play("[ wait: 0.5, { expect: tutorial, is: none, within: 0 } ]");
    }
    EXPECT_EQ(std::ranges::count(actions.Messages(), UniqueId("Tutorial_Lesson"), &GameActionMessage::Goal),
              1);
}

TEST_F(Tutorials, TheBackKeyAsksWhetherToLeaveTheGameAndTheLessonGoesOn) {
    StartLesson();
    // After two presses of the back key the question must still be there to be answered with No.
    // The lesson then has to stand where it stood, with its button still able to complete it.
    game.Play(R"(
        - back:
        - wait: 0.5
        - back:
        - tap: ConfirmationPopupView/Panel/Buttons/No
        - wait until gone: ConfirmationPopupView
        - { expect: tutorial, is: Tutorial_Point }
        - tap: { id: MissionMenuButton }
        - { play on: 30, until: tutorial completed Tutorial_Lesson, is: true })");
}

TEST_F(Tutorials, OneThatWaitsUnseenLeavesTheBackKeyToTheOpenWindow) {
    // With the build menu open, Tutorial_Later stays at its first step, which waits for
    // CityHudView. The back key therefore closes the menu and asks nothing; once the popup is
    // visible in the city, the same key brings the confirmation.
    game.Play("- tap: { id: BuildingSelectionButton }\n- { expect: open BuildMenuView, is: true }");
    game.Send(StartTutorialByIdMessage{.tutorialUniqueId = UniqueId("Tutorial_Later")});
    game.Play(R"(
        - { expect: tutorial, is: Tutorial_Waits_Unseen }
        - wait: 0.5
        - back:
        - { expect: open BuildMenuView, is: false }
        - { expect: open ConfirmationPopupView, is: false }
        - wait for: { text: "Welcome, Mayor" }
        - wait: 0.5
        - back:
        - wait for: ConfirmationPopupView)");
}

TEST_F(Tutorials, AHintStepsAsideForAWindowAndEndsWhenTheCityHasComeCloserAndTurned) {
    Tap("WealthValueWidget");
    // The popup gives way to the settings and comes back with the same text, so its step hasn't
    // ended. The pinch meets ZoomIn. The step after it asks for a turn of 15: a twist of 5 falls
    // short, and the twist of 30 ends the tutorial.
    game.Play(R"(
        - wait for: { text: "Welcome, Mayor" }
        - wait: 0.5
        - tap: TopBarView/Settings
        - wait for: SettingsView
        - wait until gone: { text: "Welcome, Mayor" }
        - wait: 0.5
        - back:
        - wait for: { text: "Welcome, Mayor" }
        - wait: 0.5
        - pinch: 1.5
        - wait for: { text: "Happy tenants" }
        - wait: 1
        - twist: 5
        - wait: 1
        - { expect: tutorial, is: Tutorial_Hints }
        - twist: 30
        - { expect: tutorial, is: none }
        - { expect: tutorial completed Tutorial_Later, is: true })");
}

TEST_F(Tutorials, WhoLearntSomethingBeforeThereWasALessonAboutItIsNotShownIt) {
    TutorialProgress progress;
    // Tutorial_Later isn't in this save. It counts as completed because the sequence of
    // Tutorial_Hint contains ForceSaveTutorial Tutorial_Later, and the steps of that kind are
    // applied for completed tutorials when the game loads.
    progress.AddCompleted(UniqueId("Tutorial_Hint"));
    KillAndRestartWith(progress);
    game.Play("- { expect: tutorial completed Tutorial_Later, is: true, within: 0 }");
}

TEST_F(Tutorials, SkippingGivesEverythingBackAndOnlyThoseOnDemandPlayAgain) {
    StartLesson();
    EXPECT_EQ(CanvasGroup::OpacityAt(Located("BottomHud")), 0);
    // Names a tutorial that isn't the current one, so it must change nothing: the skip button
    // tapped next still has to be there.
    game.Send(CancelCurrentTutorialMessage{.tutorialUniqueId = UniqueId("Tutorial_Abroad")});
    // Tutorial_Elsewhere is completed by the last step of Tutorial_Point, which the lesson hadn't
    // reached. Skipping must still carry that out, and must bring back the HUD and the input that
    // earlier steps took away.
    game.Play(R"(
        - wait: 0.2
        - tap: { id: TutorialPopupSkipButton }
        - wait until gone: Pointers/Arrow
        - { expect: tutorial completed Tutorial_Lesson, is: true }
        - { expect: tutorial completed Tutorial_Elsewhere, is: true }
        - wait: 1)");
    EXPECT_EQ(CanvasGroup::OpacityAt(Located("BottomHud")), 1);
    EXPECT_EQ(Target::ReachObject(Located("CityLevelWidget")).problem, "");

    // Both are requested in each round. The completed lesson must not start, so the one on demand
    // is what becomes current, and the second round shows that having been cancelled doesn't keep
    // it from playing again.
    for (int time = 0; time < 2; ++time) {
        game.Send(StartTutorialByIdMessage{.tutorialUniqueId = UniqueId("Tutorial_Lesson")});
        game.Send(StartTutorialByIdMessage{.tutorialUniqueId = UniqueId("Tutorial_OnDemand_Needs")});
        game.Play("- { expect: tutorial, is: Tutorial_Needs }");
        // Without an id the message cancels whichever tutorial is current.
        game.Send(CancelCurrentTutorialMessage{});
        game.Play("[ wait: 1, { expect: tutorial, is: none, within: 0 } ]");
        EXPECT_EQ(Target::ReachObject(Located("CityLevelWidget")).problem, "");
    }
}

TEST_F(Tutorials, EachWaitsForItsCityAndAJourneyCompletesNone) {
    // Tutorial_Abroad starts in London, so a request made in AC shows nothing there. It completes
    // after the journey, while the lesson begun in AC stays unfinished until the player is back.
    game.Send(StartTutorialByIdMessage{.tutorialUniqueId = UniqueId("Tutorial_Abroad")});
    game.Play("[ wait: 0.5, { expect: tutorial, is: none, within: 0 } ]");
    StartLesson();

    game.Travel("London");
    game.Play(R"(
        - { play on: 30, until: tutorial completed Tutorial_Abroad, is: true }
        - { expect: tutorial completed Tutorial_Lesson, is: false })");

    game.Travel("AC");
    game.Play("- { play on: 30, until: tutorial completed Tutorial_Lesson, is: true }");
}

TEST_F(Tutorials, StepsWaitForTimeCeremoniesTheBackgroundAndWhatHappenedBefore) {
    // Buys the lot before Tutorial_Waiting starts. Its step that waits for that purchase must
    // accept one made earlier, or the tutorial would never get to setting the gems to 7.
    game.Play(R"(
        - tap: { cell: [5, 0], lot: AC_Property_Brown_Terrain01 }
        - { expect: purchased AC_Property_Brown_Terrain01, is: true }
        - wait: 1
        - { play on: 30, until: in city, is: true }
        - note: coins)");
    TutorialServiceProvider& provider = *TutorialService::Instance()->GetFirstValidProvider();
    Tap("UpgradeButton");
    game.Wait(0.5);
    // Comes half a second into a delay of one second. The two seconds that follow would be more
    // than enough for the coin, so coins at 0 show that the ceremony holds the steps back.
    provider.HandleCeremonyStarted();
    game.Play("[ wait: 2, { expect: coins, is: 0, within: 0 } ]");
    provider.HandleCeremonyEnded();
    game.Play("[ { expect: coins, is: 1 }, wait: 1, { expect: tutorial, is: none, within: 0 } ]");
    // In the background the tutorial counts as neither current nor occurring, and it must not
    // block input.
    EXPECT_FALSE(provider.IsTutorialOccurring());
    EXPECT_EQ(Target::ReachObject(Located("CityLevelWidget")).problem, "");

    Tap("CityLevelWidget");  // starts nothing while one is in the background
    // A tap made during the pause isn't remembered: after resuming, the coins stay at 1. The same
    // tap made again lets the steps go on, and 1 + 10 gives 11.
    provider.Pause();
    Tap("OrvaneButton");
    provider.Resume();
    game.Play("[ wait: 0.5, { expect: coins, is: 1, within: 0 } ]");
    Tap("OrvaneButton");
    game.Play("[ { expect: gems, is: 7 }, { expect: coins, is: 11 }, { expect: tutorial, is: none } ]");

    const Vector3 lot = Located("AC_Property_Brown_WorldLocation_Terrain01").GetTransform().Position();
    // The camera step's argument 2;0 puts the marker two units from the lot.
    EXPECT_NEAR(glm::distance(provider.CameraMarker().GetTransform().Position(), lot), 2, 0.01);
}

TEST_F(Tutorials, ATapOnLastWordsReachesTheCityAndTheSecondHalfOfADoubleTapNothing) {
    // Taps bare coordinates instead of an id, so the touch lands on whatever lies on top there,
    // which may be the popup.
    const auto tapAt = [&](const Vector2& place) {
        game.Play(Format("- tap: [{0}, {1}]", place.x, place.y));
    };
    // Queues two tutorials that show the same text. Tutorial_Greeting speaks first and
    // Tutorial_Later follows, so waiting for the text again after a tap finds the second popup.
    const auto talk = [&] {
        Tap("CityProblemButton");
        game.Send(StartTutorialByIdMessage{.tutorialUniqueId = UniqueId("Tutorial_Later")});
        game.Play("[wait for: { text: \"Welcome, Mayor\" }, wait: 1]");
    };
    game.Play(R"(
        - tap: { cell: [5, 0], lot: AC_Property_Brown_Terrain01 }
        - wait: 1
        - { play on: 30, until: in city, is: true }
        - unlock: AC_Property_Brown_Terrain03
        - give: { coins: 5000 }
        - { drag: [900, 520], by: [-420, 60], rest: 0.3 }
        - wait: 1.5)");
    // Both points are taken before the talk begins, and they are used later as places to tap
    // through the popup.
    const Vector2 card = Target::LookAtObject(Located("AC_Property_Brown_WorldCard_Terrain03")).point;
    const Vector2 missions = Target::LookAtObject(Located("MissionMenuButton")).point;
    talk();
    // Two taps 0.2 seconds apart at different places: the lot must not be bought, the missions
    // must not open, and the second tap must not close the popup that has just followed. One later
    // tap on its own does both: it ends the talk and opens the missions.
    tapAt(card);
    game.Wait(0.2);
    tapAt(missions);
    game.Play(R"(
        - wait for: { text: "Welcome, Mayor" }
        - wait: 1
        - { expect: purchased AC_Property_Brown_Terrain03, is: false, within: 0 }
        - { expect: open MissionView, is: false, within: 0 })");
    tapAt(missions);
    game.Play(R"(
        - { expect: tutorial, is: none }
        - { tap if there: LeftBubble/Skip, within: 2 }  # the mission's people speak first
        - { expect: open MissionView, is: true })");
}

// The HUD is still there in the moment in which the next lesson begins.
TEST_F(Tutorials, AWindowThatATapOnLastWordsOpensHoldsUpTheNextLesson) {
    // Covers both ways for last words to end: in Tutorial_Later the popup is the last step, in
    // Tutorial_Greeting a CloseTutorialPopup still follows it.
    for (const char* talk : {"Tutorial_Later", "Tutorial_Greeting"}) {
        SCOPED_TRACE(talk);
        const Vector2 build = Target::LookAtObject(Located("BuildingSelectionButton")).point;
        game.Send(StartTutorialByIdMessage{.tutorialUniqueId = UniqueId(talk)});
        game.Send(StartTutorialByIdMessage{.tutorialUniqueId = UniqueId("Tutorial_OnDemand_Errand")});
        // Doubled braces reach the script as single ones; {0} and {1} take the button's position.
        // The errand waits for CityHudView, so its arrow may appear once the back key has closed
        // the build menu.
        game.Play(Format(R"(
            - wait for: {{ text: "Welcome, Mayor" }}
            - wait: 1
            - tap: [{0}, {1}]
            - {{ expect: open BuildMenuView, is: true }}
            - wait: 1
            - back:
            - {{ expect: in city, is: true }}
            - wait for: Pointers/Arrow
            - tap: {{ id: MissionMenuButton }}
            - {{ play on: 60, until: tutorial, is: none }}  # a citizen's story comes first
            - {{ play on: 30, until: in city, is: true }}
            - wait: 1)",
                         build.x, build.y));
    }
}

// The way to a mission's goal leads over the HUD to the build menu within a moment.
TEST_F(Tutorials, AScreenThatOpensJustAsALessonBeginsFreesThePlayerAndHoldsTheLessonUp) {
    // Kept for the whole loop, which works as long as nothing in it restarts the game.
    const TutorialUxManager& lesson = *game.GetWorld().FindFirst<TutorialUxManager>();
    // Opens the menu at different moments of the lesson's beginning, from the same frame as the
    // request (0) to long after it (150). The errand can be used in each round because tutorials
    // on demand play again after being cancelled.
    for (const int frames : {0, 1, 4, 9, 20, 45, 150}) {
        SCOPED_TRACE(frames);
        game.Send(StartTutorialByIdMessage{.tutorialUniqueId = UniqueId("Tutorial_OnDemand_Errand")});
        game.Step(frames);
        game.Send(BuildMenuViewEnter{});
        game.Play("[{ expect: open BuildMenuView, is: true }, wait: 1]");
        EXPECT_FALSE(lesson.IsShown());
        game.Play(R"(
            - tap: { id: CloseBuildMenuButton }
            - { expect: in city, is: true }
            - wait for: Pointers/Arrow)");
        // Back in the city the lesson has to block the rest of the screen again, not just show its
        // arrow.
        EXPECT_TRUE(lesson.IsShown());
        EXPECT_NE(Target::ReachObject(Located("CityLevelWidget")).problem, "");
        game.Send(CancelCurrentTutorialMessage{});
        game.Wait(1);
    }
}

TEST_F(Tutorials, AHintAboutTheCityIsUnseenWhereverElseThePlayerGoes) {
    game.Play(R"(
        - tap: { cell: [5, 0], lot: AC_Property_Brown_Terrain01 }
        - wait: 1
        - { play on: 30, until: in city, is: true }
        - unlock: AC_House_s1_Bungalow
        - give: { AC_House_s1_Bungalow: 1, coins: 1000 })");
    // One request serves all four ways: nothing here turns the camera, so the hint stays at its
    // step and has to reappear before each next way.
    game.Send(StartTutorialByIdMessage{.tutorialUniqueId = UniqueId("Tutorial_OnDemand_Turn")});
    for (const char* way :
         {"[tap: { id: MissionMenuButton }]", "[tap: { id: CityLevelWidget }]", "[tap: TopBarView/Settings]",
          "[tap: { id: BuildingSelectionButton }, wait: 1, tap: { id: AC_House_s1_MenuBuild_Bungalow }]"}) {
        SCOPED_TRACE(way);
        game.Play("[wait for: { text: Happy tenants }, wait: 1]");
        game.Play(way);
        game.Wait(2);
        EXPECT_FALSE(game.GetWorld().FindFirst<TutorialUxManager>()->IsShown());
        game.Play("[{ expect: tutorial, is: Tutorial_Turns }, { play on: 30, until: in city, is: true }]");
    }
}

TEST_F(Tutorials, ALessonOfTheShopThatCameTooLateWaitsForTheNextVisit) {
    // The shop isn't open, so the step that waits for it can't be met and the tutorial ends by
    // itself. It must leave the given button reachable and must not count as completed, or the
    // next call could not start it again.
    const auto comesTooLate = [&](const char* screen, const char* button) {
        SCOPED_TRACE(screen);
        Tap("PropertyCardMenuButton");
        game.Play("[{ expect: tutorial, is: Tutorial_Machines }, { expect: tutorial, is: none }, wait: 0.5]");
        EXPECT_EQ(Target::ReachObject(Located(button)).problem, "");
    };
    comesTooLate("the city", "CityLevelWidget");
    // The step that shows BottomHud again comes after the wait and wasn't reached, so giving up
    // has to undo the hiding itself.
    EXPECT_EQ(CanvasGroup::OpacityAt(Located("BottomHud")), 1) << "it had hidden that";
    game.Restart();
    comesTooLate("the city", "CityLevelWidget");
    game.Play("[tap: { id: BuildingSelectionButton }, wait: 1]");
    comesTooLate("the build menu", "CloseBuildMenuButton");
}

TEST_F(Tutorials, ALessonAboutTheScreenThatIsOpenGoesBeforeAHintThatWaitsUnseen) {
    game.Play(
        "[ settle: , complete: AC_Mission_S01_C01_E03_M02, { expect: tutorial, is: Tutorial_ShowLobby }, "
        "settle: ]");
    game.Send(StartTutorialByIdMessage{.tutorialUniqueId = UniqueId("Tutorial_OnDemand_Turn")});
    // The hint is already current when the auction house opens. The lesson about that screen takes
    // its place, and after the lobby is closed the hint is back at the same step, where a twist of
    // 30 exceeds the 15 it asks for.
    game.Play(R"(
        - wait for: { text: Happy tenants }
        - wait: 1
        - tap: { id: AuctionHouseButton }
        - { expect: tutorial, is: Tutorial_ShowAuction }
        - wait: 1
        - tap: { id: TutorialPopupContinueButton }
        - { expect: tutorial completed Tutorial_FTUE_Auction, is: true }
        - tap: Lobby/Close
        - wait for: { text: Happy tenants }
        - wait: 1
        - twist: 30
        - { play on: 30, until: tutorial, is: none })");
}

// While a rival leads, the hammer waits for what the lesson asks for.
TEST_F(Tutorials, TheFirstAuctionIsExplainedToItsEndWhateverHintsWaitInTheCity) {
    game.Play(R"(
        - settle:
        - give: { coins: 20000 }
        - complete: AC_Mission_S01_C01_E03_M02
        - { expect: tutorial, is: Tutorial_ShowLobby }
        - settle:)");
    // Tutorial_Nicety waits for BottomHud to open and Tutorial_OnDemand_Turn for a turn of the
    // camera. Leaving for the auction completes the first, so the second is the one to appear when
    // the player returns.
    for (const char* hint : {"Tutorial_Nicety", "Tutorial_OnDemand_Turn"})
        game.Send(StartTutorialByIdMessage{.tutorialUniqueId = UniqueId(hint)});
    game.Play(R"(
        - wait for: { text: "Welcome, Mayor" }
        - wait: 1
        - tap: { id: AuctionHouseButton }
        - { expect: tutorial, is: Tutorial_ShowAuction }
        - { expect: tutorial completed Tutorial_Nicety, is: true }  # coming back would end it
        - wait: 1
        - tap: { id: TutorialPopupContinueButton }
        - wait: 1
        - tap: Slot/Bid
        - { expect: tutorial, is: Tutorial_FirstBid }
        - wait: 2
        - tap: { id: AuctionHouseBidButton }
        - { expect: tutorial, is: Tutorial_AnswerBid, within: 60 }
        - wait: 1
        - tap: { id: AuctionHouseCloseButton }
        - tap: ConfirmationPopupView/Panel/Buttons/Yes
        - wait for: { text: Happy tenants })");
}

TEST_F(Tutorials, OneMadeNeedlessIsNeitherBegunNorFinished) {
    const TutorialServiceProvider& provider = *TutorialService::Instance()->GetFirstValidProvider();
    Spy<GameActionMessage> actions;
    // This tap starts two tutorials. Tutorial_Found_Known completes Tutorial_Known in its one
    // step, so the popup of Tutorial_Known must never come up.
    Tap("BuildConfirmButton");  // starts it, and tells that it is known
    game.Play(R"(
        - wait: 0.5
        - { expect: tutorial, is: none, within: 0 }
        - { expect: tutorial completed Tutorial_Known, is: true })");

    Tap("UpgradeButton");
    // Waits until Tutorial_Waiting has paid its first coin and gone to the background, so that the
    // next tap completes it there.
    game.StepUntil([&] { return provider.BackgroundTutorial() != nullptr; }, 5);
    Tap("AuctionHouseButton");
    EXPECT_FALSE(provider.BackgroundTutorial());
    // Would have let the background tutorial go on and pay 10 more. Coins at 1 show that it was
    // dropped.
    Tap("OrvaneButton");
    game.Play("[ wait: 1, { expect: tutorial, is: none, within: 0 }, { expect: coins, is: 1, within: 0 } ]");
    // Each is reported as completed once, though neither played to its end.
    for (const char* lesson : {"Tutorial_Known", "Tutorial_Waiting"})
        EXPECT_EQ(std::ranges::count(actions.Messages(), UniqueId(lesson), &GameActionMessage::Goal), 1);
}

TEST_F(Tutorials, OneThatTheTablesLackForAStartGoesOnWithTheNext) {
    TutorialProgress progress;
    // The tutorial is missing from the tables but its sequence is there, so the saved entry must
    // survive loading.
    progress.inProgressTutorials = {{UniqueId("Tutorial_Gone"), UniqueId("Tutorial_Talk")}};
    ExpectLog("\"Tutorial_Gone\" not found");
    KillAndRestartWith(progress);
    for (const bool restarts : {false, true}) {
        if (restarts) game.Restart();
        // Read anew in each pass, after the restart. The size is asserted because the next check
        // takes the first element.
        const auto& begun =
            TutorialService::Instance()->GetFirstValidProvider()->Progress().inProgressTutorials;
        ASSERT_EQ(begun.size(), 1u);
        EXPECT_EQ(begun[0].sequence, UniqueId("Tutorial_Talk"));
    }
}

TEST_F(Tutorials, APlayerCanOpenTheViewThatALessonWaitsFor) {
    Tap("LeaderboardButton");
    // Waiting for a view must not block the way to it: the player opens the build menu with an
    // ordinary tap, and the 3 gems show that the step has ended.
    game.Play(R"(
        - { expect: tutorial, is: Tutorial_Waits_Elsewhere }
        - note: gems
        - tap: { id: BuildingSelectionButton }
        - { expect: gems, rose by: 3 })");
}

TEST_F(Tutorials, ALostSequenceResetsANewcomer) {
    // Set up before the restart, because the reset is asked for while the progress loads.
    Spy<FetchGameResetData> resets;
    RestartInLostSequence();
    EXPECT_EQ(resets.Count(), 1u);
}

TEST_F(Tutorials, ALostSequenceCostsOthersOnlyItsTutorial) {
    // Feature_FinishedFTUE is what sets this player apart from the newcomer above. The broken
    // lesson counts as completed, Tutorial_Waiting goes on to its first coin, and no reset is
    // asked for.
    game.Play("[ unlock: Feature_FinishedFTUE, wait: 0.5, restart: ]");
    Spy<FetchGameResetData> resets;
    RestartInLostSequence();
    game.Play("[ { expect: tutorial completed Tutorial_Lesson, is: true }, { expect: coins, is: 1 } ]");
    EXPECT_EQ(resets.Count(), 0u);
}

TEST_F(Tutorials, ADelayKeepsTouchesAwayWhenSomebodyElseLiftsTheBlock) {
    const auto canTouch = [&] { return Target::ReachObject(Located("MissionMenuButton")).problem.empty(); };
    game.Wait(1);
    // Makes sure that the button can be reached at all; otherwise the last check would pass for
    // the wrong reason.
    ASSERT_TRUE(canTouch());
    Tap("UpgradeButton");
    game.Wait(0.4);
    // Lifts the block as another part of the game might. About 0.7 of the delay's one second have
    // passed at the check, so touches must still be kept away.
    game.Ask(GetInputBlockerProxyRequest{}).proxy->Unblock();
    game.Wait(0.3);
    EXPECT_FALSE(canTouch());
}
