/*
 * Runs tweens inside a whole application, to check where they meet the frame, the destruction of
 * objects and routines. Each test makes its own application, whose steps drive both the tweens and
 * the routines that wait for them.
 */
#include "engine/animation/movement.h"

#include <gtest/gtest.h>

#include "engine/animation/object_tweens.h"
#include "engine/app/application.h"
#include "engine/scene/world.h"

namespace Velmora {
namespace {

class Bar : public Component {
public:
    void OnDestroyed() override {
        said += "destroyed ";
        // Completing here, while the hook runs, makes the tween's completion call come before the
        // object's remaining tweens are ended.
        gain.Complete();
    }
    Tween gain;
    static inline std::string said;
};

TEST(Movement, TweensMoveObjectsInTheirStepOfTheFrame) {
    Application application;
    SceneObject& object = application.GetWorld().Create("Card");
    MoveTo(object, Axis::X, 4, 1).SetEase(Ease::Linear);
    MoveTo(object, Axis::Y, 2, 0.5f).SetEase(Ease::Linear);
    // The turn takes the short way, 10 degrees backwards from 0 to 350, so half of it stands at
    // 355.
    TurnTo(object, FromEuler({0, 350, 0}), 1).SetEase(Ease::Linear);
    application.Step(0.5);
    EXPECT_TRUE(AlmostEqual(object.GetTransform().Position(), {2, 2, 0}));
    EXPECT_NEAR(object.GetTransform().Angles().y, 355, 0.01f);
}

TEST(Movement, DestructionHooksCompleteTheirTweensAndTheRestEndsRightAfter) {
    Application application;
    Bar::said.clear();
    SceneObject& object = application.GetWorld().Create("Bar");
    Bar& bar = object.Add<Bar>();
    SceneObject& child = application.GetWorld().Create("Child", &object);
    Bar& second = child.Add<Bar>();
    const auto say = [](const char* word) { return [word] { Bar::said += word; }; };
    bar.gain =
        GetTweens().NewSequence(&bar).AppendInterval(1).OnComplete(say("gained ")).OnKill(say("unblocked "));
    second.gain = GetTweens().NewSequence(&second).AppendInterval(1).OnComplete(say("second "));
    GetTweens().NewSequence(&bar).AppendInterval(9).OnComplete(say("never ")).OnKill(say("ended "));
    object.Destroy();
    // The parent's hook and all its tweens finish before the child's hook begins. The sequence of
    // 9 seconds is killed and not completed, hence "ended" without "never".
    EXPECT_EQ(Bar::said, "destroyed gained unblocked ended destroyed second ");
}

// The tween is copied into the routine, but the flag is a reference and has to outlive it.
Routine WaitForTween(Tween tween, bool& went) {
    co_await EndOf(tween);
    went = true;
}

TEST(Movement, RoutinesWaitForTweens) {
    Application application;
    bool went = false;
    StartRoutine(WaitForTween(GetTweens().DelayedCall(nullptr, 0.25f, [] {}), went));
    application.Step(0.2);
    application.Step(0.2);
    // After 0.4 seconds the call due at 0.25 is past, yet the routine goes on in the following
    // step.
    EXPECT_FALSE(went);
    application.Step(0.2);
    EXPECT_TRUE(went);
}

}  // namespace
}  // namespace Velmora
