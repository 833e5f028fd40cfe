/*
 * Checks that what lessons point at can really be used, and that lessons start, give way and count
 * as done when they should. PointingWatch looks on at the end of each frame while the long test
 * plays, and gathers the paths it tried and the problems it met; the test reads both afterwards.
 * The shorter tests play one situation each, with blocked input, signs under the bubble, another
 * city or a player who finds things alone.
 */
#include <gtest/gtest.h>

#include <set>

#include "app/testing/played_game.h"
#include "core/actions/game_action_message.h"
#include "engine/base/format.h"
#include "engine/maths/random.h"
#include "engine/robot/target.h"
#include "engine/scene/world.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "features/tutorials/ux/tutorial_pointers.h"
#include "features/tutorials/ux/tutorial_ux_manager.h"
#include "messages/input_blocking.h"
#include "messages/tutorials.h"
#include "screens/hud/avoids_hud.h"
#include "ui/views/rect_extensions.h"
#include "ui/views/view_manager.h"

using namespace Velmora;

namespace {

// Looks on while lessons are played, and tries what they point at all over, as soon as it rests.
class PointingWatch {
public:
    // Called once a frame. It does nothing while no lesson is shown, and passes on both gestures
    // and arrows, since either may point at something to tap.
    void Look() {
        const Ref<TutorialUxManager> lesson =
            Application::Current().GetWorld().FindFirst<TutorialUxManager>();
        if (!lesson || !lesson->IsShown()) return;
        for (const auto* pointers :
             {&lesson->Gestures().ActiveGestures(), &lesson->Arrows().ActiveArrows()}) {
            for (const TutorialPointer& pointer : *pointers) Look(pointer);
        }
    }

    // Paths that were tried, each once, and what went wrong with them. An empty set of problems
    // means something only if tried isn't empty.
    std::set<std::string> tried, problems;

private:
    void Look(const TutorialPointer& pointer) {
        constexpr int RestingFrames = 8, Points = 60;
        // The target may have been destroyed, or the pointer hidden with it, and neither can be
        // aimed at.
        if (!pointer.target || !pointer.object->IsActive()) return;
        const std::string path = pointer.target->Path();
        const Target::Sight sight = Target::ReachObject(*pointer.target);
        // A new path, a problem or a move of more than 1 since the last look starts the count
        // again, so nothing is tried while it still slides into place.
        if (path != lastPath || !sight.problem.empty() || glm::distance(sight.point, lastPoint) > 1)
            frames = 0;
        lastPath = path, lastPoint = sight.point;
        // The eighth look in a row at a resting target goes on; the seven before it return. The
        // path is entered only then, so one that never came to rest doesn't count as tried.
        if (++frames < RestingFrames || !tried.insert(path).second) return;
        // Aims at 60 random points of what can be seen, because a part of it may be covered while
        // its middle is free. The same problem at several points is kept once.
        for (int i = 0; i < Points; ++i) {
            const std::string problem = Target::Aim(sight, random).problem;
            if (!problem.empty()) problems.insert(path + ": " + problem);
        }
    }

    // A fixed seed, so that the points are the same in each run.
    Random random{1};
    std::string lastPath;
    Vector2 lastPoint{0, 0};
    int frames = 0;
};

// After those of the first minutes, which are played as they come. A mission starts each of these.
struct Lesson {
    int level;  // that opens what it is about
    const char* mission;
    const char* tutorial;
};
// The rows are played from top to bottom in one game. The first one unlocks level 2, completes
// AC_Mission_S01_C01_E02_M01 and waits for Tutorial_FTUE_GameStore.
constexpr Lesson LaterLessons[] = {
    {2, "C01_E02_M01", "FTUE_GameStore"}, {2, "C01_E02_M02", "FTUE_TurnAround"},
    {2, "C01_E02_M03", "FTUE_Orvane"},    {5, "C02_E01_M02", "FTUE_Stillyard"},
    {4, "C01_E03_M02", "FTUE_Lobby"},     {5, "C01_E03_M03", "FTUE_Vuruvodir"},
    {5, "C02_E01_M03", "FTUE_Services"},  {6, "C02_E02_M01", "FTUE_ChanceDrummet"}};

// The pair is the width and height of the screen.
struct Pointing : testing::TestWithParam<std::pair<int, int>> {};

}  // namespace

TEST_P(Pointing, WhateverALessonPointsAtReactsWhereverItIsSeen) {
    if (!std::getenv("VELMORA_LONG_TESTS")) GTEST_SKIP() << "only in long runs";
    // Declared before the game, so that it is destroyed after it: the callback holds a reference
    // to it and may run as long as the game does.
    PointingWatch watch;
    PlayedGame game({.prepare =
                         [&](Application& application) {
                             // At the end of a frame everything has been moved and laid out, so
                             // the sight matches what the player sees.
                             application.At(FrameStep::FrameEnd).Add([&] { watch.Look(); });
                         },
                     .width = GetParam().first,
                     .height = GetParam().second,
                     .playsTutorials = true});
    // The first lesson is started by hand, since this game is set up without the intros.
    game.Send(StartTutorialByIdMessage{.tutorialUniqueId = UniqueId("Tutorial_FTUE_Welcome")});
    game.Play("- { play on: 900, until: tutorial completed Tutorial_Upgrade, is: true }");
    for (const auto& [level, mission, tutorial] : LaterLessons) {
        game.Play(Format(R"(
            - settle:
            - unlock level: {0}
            - complete: AC_Mission_S01_{1}
            - {{ play on: 200, until: tutorial completed Tutorial_{2}, is: true }})",
                         level, mission, tutorial));
    }
    // Some steps are tapped only if they are there, because the lesson of the auction house may
    // have been seen by then or not.
    game.Play(R"(
        - run errand: capsules  # the first visit may end with the lesson about the machines
        - run errand: capsules
        - { expect: tutorial completed Tutorial_FirstCapsule, is: true }
        - give: { coins: 1000000 }
        - tap: { id: AuctionHouseButton }
        - { expect: auction, is: Lobby }
        - tap if there: { id: TutorialPopupContinueButton }
          within: 3
        - wait: 1
        - tap: Slot/Bid
        - { play on: 60, until: tutorial completed Tutorial_FirstAuction, is: true })");
    // Compared with an empty set and not just tested for emptiness, so that a failure prints the
    // problems.
    EXPECT_EQ(watch.problems, std::set<std::string>());
    // Guards against a run that passes because the watch never saw anything to try.
    EXPECT_GE(watch.tried.size(), 10u);
    // The first lot lies in the city and not in the interface, so this shows that targets of that
    // kind were tried too.
    EXPECT_TRUE(std::ranges::any_of(watch.tried, [](const std::string& path) {
        return path.ends_with("WorldLocation");
    })) << "the first lot";
}

// The whole run is repeated for each of these sizes, a wide, a narrower and a very wide screen,
// since the layout decides what covers what.
INSTANTIATE_TEST_SUITE_P(Screens, Pointing,
                         testing::Values(std::pair(1280, 720), std::pair(1024, 768), std::pair(1600, 720)));

TEST(Lessons, HearWhoTapsWhatTheyAreAboutToAskFor) {
    // The way to the next step blocks the whole tap, or only its end.
    for (const int frames : {10, 18}) {
        SCOPED_TRACE(frames);
        PlayedGame game({.playsTutorials = true});
        game.Send(StartTutorialByIdMessage{.tutorialUniqueId = UniqueId("Tutorial_FTUE_Welcome")});
        // The tap comes 10 or 18 frames after the button, before the next step has asked for it.
        // The lesson has to remember it and go on to the words of the host.
        game.Play(Format(R"(
            - wait for: {{ id: TutorialPopupContinueButton }}
            - wait: 1
            - tap: {{ id: TutorialPopupContinueButton }}
            - frames: {0}
            - {{ tap: [72, 75], hold: 0.05 }}
            - {{ wait for: {{ text: I am Rosa }}, within: 3 }})",
                         frames));
    }
}

TEST(Lessons, DontHearTheSecondTapOfADoubleOnWhatComesToLieThere) {
    PlayedGame game({.playsTutorials = true});
    game.Play("- settle:");
    const TutorialUxManager& lesson = *game.GetWorld().FindFirst<TutorialUxManager>();
    // In the first round the thing is there when the tap comes; in the second it appears only
    // afterwards. The same tap may count in the first case alone.
    for (const bool layThere : {true, false}) {
        SCOPED_TRACE(layThere);
        SceneObject& thing = CreateStretched("Thing", ViewManager::Instance().LayerObject(Layer::Overlay));
        thing.Add<Image>();
        int clicks = 0;
        thing.Add<Button>().clicked.Add(&thing, [&] { ++clicks; });
        // Inactive in the second round, so that the tap goes to an empty place.
        thing.SetActive(layThere);
        game.Send(DisableAllInputsMessage{});
        game.Play("- wait: 0.5\n- { tap: [640, 300], hold: 0.05 }\n- wait: 0.2");
        // Nothing may be clicked while input is blocked, whether the thing is there or not.
        EXPECT_EQ(clicks, 0);
        thing.SetActive(true);
        // The arrow makes the thing what the lesson points at, before the input is freed.
        lesson.Arrows().CreateArrow(thing, {}, UniqueId("Bottom"));
        game.Send(EnableAllInputsMessage{});
        game.Play("- wait: 1");
        // The tap made during the block is delivered late to a thing that lay there, which gives 1
        // click, and is dropped for one that came later, which leaves 0.
        EXPECT_EQ(clicks, layThere ? 1 : 0);
        lesson.Arrows().RemoveArrows();
        thing.Destroy();
        // A few frames let the destroyed thing go before the next round makes another of the same
        // name.
        game.Step(5);
    }
}

TEST(Lessons, SignsOfLotsVanishWhereTheHostSpeaksAndComeBack) {
    PlayedGame game({.playsTutorials = true});
    const auto signs = [&](const Rect& area) {
        int count = 0;
        for (const Ref<AvoidsHud>& sign : game.GetWorld().FindAll<AvoidsHud>()) {
            const Ref<SceneObject> face = sign->Object().Find("Face");
            // Adds 1 for a sign whose face is there, switched on and inside the area, and 0
            // otherwise. The face is tested first, since a sign may have none.
            count += face && face->IsActive() && area.Overlaps(face->GetRect()->ScreenArea());
        }
        return count;
    };
    game.Send(StartTutorialByIdMessage{.tutorialUniqueId = UniqueId("Tutorial_OnDemand_Needs")});
    game.Play("- wait for: { id: TutorialPopupContinueButton }\n- wait: 1");
    // Kept as a plain area, so that the same part of the screen can be searched again when the
    // bubble has gone.
    const Rect area = Target::FindByPath("Popup/Panel/Bubble")->GetRect()->ScreenArea();
    EXPECT_EQ(signs(area), 0);
    game.Play("- tap: { id: TutorialPopupContinueButton }\n- wait: 1");
    game.Play("- tap: { id: TutorialPopupContinueButton }\n- wait: 2");
    // Without this check the test would also pass in a place where there are no signs at all.
    EXPECT_GT(signs(area), 0);
}

TEST(Lessons, WhoGoesToLondonRightAwayIsShownTheAuctionHouseAndTheWheelThere) {
    PlayedGame game({.playsTutorials = true});
    game.Travel("London");
    // The auction house is still locked at level 2, and a mission of London brings its lesson.
    // That counts as done under both names, so the lesson of the first city won't come again
    // later. The wheel follows in the same way and is unlocked by its own mission.
    game.Play(R"(
        - settle:
        - unlock level: 2
        - { expect: unlocked Feature_AuctionHouse, is: false }
        - complete: London_Mission_S01_C01_E01_M04
        - { expect: tutorial, is: Tutorial_ShowLobby }
        - settle:
        - { expect: tutorial completed Tutorial_SecondCityLobby, is: true }
        - { expect: tutorial completed Tutorial_FTUE_Lobby, is: true }
        - { expect: unlocked Feature_Stillyard, is: false }
        - complete: London_Mission_S01_C01_E02_M02
        - { expect: tutorial, is: Tutorial_ShowWheel }
        - { expect: unlocked Feature_Stillyard, is: true }
        - settle:
        - { expect: tutorial completed Tutorial_FTUE_Stillyard, is: true })");
}

TEST(Lessons, HowToMoveTheCityIsSaidOnceAndGoesWithTheNextWindow) {
    PlayedGame game({.playsTutorials = true});
    // One mission starts two lessons in a row. The settings window ends the first, and on the way
    // back the second is shown at once; a twist of the city completes that one.
    game.Play(R"(
        - settle:
        - unlock level: 2
        - complete: AC_Mission_S01_C01_E02_M02
        - { expect: tutorial, is: Tutorial_LookAround }
        - wait: 3
        - tap: TopBarView/Settings
        - wait for: SettingsView
        - wait: 0.5
        - back:
        - { expect: tutorial, is: Tutorial_TurnAround }
        - wait: 3
        - twist: 40
        - { expect: tutorial, is: none }
        - { expect: tutorial completed Tutorial_FTUE_TurnAround, is: true })");
}

TEST(Lessons, WhatThePlayerFoundByHimselfIsNotShownAgain) {
    PlayedGame game({.playsTutorials = true});
    // No lesson is running here: the pinch and the twist alone have to mark their lessons as
    // completed, and neither may start one.
    game.Play(R"(
        - { expect: tutorial completed Tutorial_FTUE_LookAround, is: false }
        - pinch: 1.5
        - { expect: tutorial completed Tutorial_FTUE_LookAround, is: true }
        - { expect: tutorial completed Tutorial_FTUE_TurnAround, is: false }
        - twist: 40
        - { expect: tutorial completed Tutorial_FTUE_TurnAround, is: true }
        - { expect: tutorial, is: none })");

    using Actions = GameActionMessage;
    struct Find {
        std::shared_ptr<GameActionMessage> action;
        const char* lesson;
    };
    // The names follow "Tutorial_" directly, which is why most carry FTUE_ and Upgrade doesn't.
    const Find found[] = {
        {Actions::Create<Tags::Purchase>({UniqueId("AC_Property_Brown_Terrain03")}), "FTUE_SecondLot"},
        {Actions::Create<Tags::Upgrade>({UniqueId("AC_House_s1_Cottage")}, 1), "Upgrade"},
        {Actions::Create<Tags::Collect>({UniqueId("OrvaneReward")}), "FTUE_Orvane"},
        {Actions::Create<Tags::Open>({UniqueId("AuctionHouseMenu")}), "FTUE_Lobby"},
        {Actions::Create<Tags::Tap>({UniqueId("StillyardEnter")}), "FTUE_Stillyard"},
        {Actions::Create<Tags::Tap>({UniqueId("CityProblemButton")}), "FTUE_Services"},
        {Actions::Create<Tags::Tap>({UniqueId("ChanceDrummetButton")}), "FTUE_ChanceDrummet"}};
    // Even while the lesson has begun, and points at another way.
    for (const auto& [action, lesson] : found) {
        SCOPED_TRACE(lesson);
        game.Send(StartTutorialByIdMessage{.tutorialUniqueId = UniqueId(std::string("Tutorial_") + lesson)});
        // With no time allowed, the check looks once and doesn't wait. It shows that starting the
        // lesson didn't complete it, so that the completion below can only come from the action.
        game.Play(Format("- wait: 0.5\n- {{ expect: tutorial completed Tutorial_{0}, is: false, within: 0 }}",
                         lesson));
        // The action is broadcast as if the player had done it, without a tap. The lesson has to
        // be completed and also to leave the screen.
        game.Broadcast(*action);
        game.Play(Format(
            "- {{ expect: tutorial completed Tutorial_{0}, is: true }}\n- {{ expect: tutorial, is: none }}",
            lesson));
    }
    // There another lesson begins.
    game.Broadcast(*Actions::Create<Tags::Tap>({UniqueId("StoreButton")}));
    // Only the completion is checked, since a lesson is on the screen again by now.
    game.Play("- { expect: tutorial completed Tutorial_FTUE_GameStore, is: true }");
}
