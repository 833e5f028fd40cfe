#include <gtest/gtest.h>

#include <set>

#include "app/testing/played_game.h"
#include "engine/base/format.h"
#include "engine/maths/random.h"
#include "engine/robot/target.h"
#include "engine/scene/world.h"
#include "features/tutorials/ux/tutorial_pointers.h"
#include "features/tutorials/ux/tutorial_ux_manager.h"
#include "messages/tutorials.h"

using namespace Velmora;

namespace {

// Looks on while lessons are played, and tries what they point at all over, as soon as it rests.
class PointingWatch {
public:
    void Look() {
        const Ref<TutorialUxManager> lesson =
            Application::Current().GetWorld().FindFirst<TutorialUxManager>();
        if (!lesson || !lesson->IsShown()) return;
        for (const auto* pointers :
             {&lesson->Gestures().ActiveGestures(), &lesson->Arrows().ActiveArrows()}) {
            for (const TutorialPointer& pointer : *pointers) Look(pointer);
        }
    }

    std::set<std::string> tried, problems;

private:
    void Look(const TutorialPointer& pointer) {
        constexpr int RestingFrames = 8, Points = 60;
        if (!pointer.target || !pointer.object->IsActive()) return;
        const std::string path = pointer.target->Path();
        const Target::Sight sight = Target::ReachObject(*pointer.target);
        if (path != lastPath || !sight.problem.empty() || glm::distance(sight.point, lastPoint) > 1)
            frames = 0;
        lastPath = path, lastPoint = sight.point;
        if (++frames < RestingFrames || !tried.insert(path).second) return;
        for (int i = 0; i < Points; ++i) {
            const std::string problem = Target::Aim(sight, random).problem;
            if (!problem.empty()) problems.insert(path + ": " + problem);
        }
    }

    Random random{1};
    std::string lastPath;
    Vector2 lastPoint{0, 0};
    int frames = 0;
};

const std::pair<int, std::vector<const char*>> LessonsOfLevels[] = {
    {3, {"Auction", "Orvane"}}, {4, {"Stillyard"}}, {5, {"Vuruvodir"}}, {6, {"ChanceDrummet"}}};

struct Pointing : testing::TestWithParam<std::pair<int, int>> {};

}  // namespace

TEST_P(Pointing, WhateverALessonPointsAtReactsWhereverItIsSeen) {
    if (!std::getenv("VELMORA_LONG_TESTS")) GTEST_SKIP() << "only in long runs";
    PointingWatch watch;
    PlayedGame game({.prepare =
                         [&](Application& application) {
                             application.At(FrameStep::FrameEnd).Add([&] { watch.Look(); });
                         },
                     .width = GetParam().first,
                     .height = GetParam().second,
                     .playsTutorials = true});
    game.Send(StartTutorialByIdMessage{.tutorialUniqueId = UniqueId("Tutorial_FTUE_Welcome")});
    game.Play("- { play on: 900, until: tutorial completed Tutorial_Upgrade, is: true }");
    for (const auto& [level, lessons] : LessonsOfLevels) {
        game.Play(Format("[ settle:, unlock level: {0}, play on: 8 ]", level));
        for (const char* lesson : lessons) {
            game.Play(Format("- {{ play on: 200, until: tutorial completed Tutorial_FTUE_{0}, is: true }}",
                             lesson));
        }
    }
    EXPECT_EQ(watch.problems, std::set<std::string>());
    EXPECT_GE(watch.tried.size(), 10u);
    EXPECT_TRUE(std::ranges::any_of(watch.tried, [](const std::string& path) {
        return path.ends_with("WorldLocation");
    })) << "the first lot";
}

INSTANTIATE_TEST_SUITE_P(Screens, Pointing,
                         testing::Values(std::pair(1280, 720), std::pair(1024, 768), std::pair(1600, 720)));
