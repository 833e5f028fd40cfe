/*
 * Checks which taps a blocked screen lets through, when the block ends, and what windows do to
 * prompts and lists. The fixture builds a canvas whose full-size button counts clicks, with the
 * list, the target and the blocker over it. The tests send messages, step the game and look at the
 * result, often by tapping just inside and outside an expected edge. A click means that the touch
 * got through.
 */
#include "ui/blocking/input_blocker.h"

#include <gtest/gtest.h>

#include "core/testing/test_game.h"
#include "engine/input/input.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/ui/canvas.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/scroll_view.h"
#include "ui/views/rect_extensions.h"
#include "ui/widgets/animated_call_to_action.h"

namespace Velmora {
namespace {

// A screen one and a half times the canvas, filled by a button, with a target of 300 by 90 pixels in its middle.
struct InputBlockerTest : testing::Test {
    InputBlockerTest() {
        game.application.Get<Display>().Open({.kind = WindowKind::None, .width = 1920, .height = 1080});
        SceneObject& root = game.application.GetWorld().Create("Canvas");
        root.Add<UiRect>();
        root.Add<Canvas>();
        SceneObject& ground = CreateStretched("Ground", root);
        ground.Add<Image>();
        ground.Add<Button>().clicked.Add([this] { ++clicks; });
        list = &CreateStretched("List", root).Add<ScrollView>();
        target = &CreateStretched("Target", list->Object());
        Reset(*target->GetRect(), AnchorModes::Center);
        target->GetRect()->SetSize({200, 60});
        blocker = &InputBlocker::CreateIn(root);
        game.Step();
    }
    bool TapClicks(const Vector2& point) {
        game.application.Get<Input>().Press(0, point);
        game.application.Get<Input>().Lift(0);
        game.Step(3);
        // Taking the count back to zero keeps each tap apart from the next. Two clicks from one
        // tap also give false.
        return std::exchange(clicks, 0) == 1;
    }
    InputWindowId OpenWindow(Ref<SceneObject> on) {
        return game.Ask(CreateInputWindowRequest{.transform = on}).inputWindowID;
    }
    template <class T>
    void Tell(T message = {}) {
        game.Send(Synchronous(message));
    }

    TestGame game;
    Ref<ScrollView> list;
    Ref<SceneObject> target;
    Ref<InputBlocker> blocker;
    int clicks = 0;
};

TEST_F(InputBlockerTest, LetsTouchesThroughItsWindowsOnly) {
    EXPECT_TRUE(TapClicks({960, 540}));
    Tell<DisableAllInputsMessage>();
    EXPECT_FALSE(TapClicks({960, 540}));
    OpenWindow(target);
    // In pixels the target reaches 150 to each side of 960 and 45 above and below 540, so edges
    // lie at 810 and 585. Each pair of taps stands half a pixel to either side of one.
    EXPECT_TRUE(TapClicks({810.5f, 540}));
    EXPECT_FALSE(TapClicks({809.5f, 540}));
    EXPECT_TRUE(TapClicks({960, 584.5f}));
    EXPECT_FALSE(TapClicks({960, 585.5f}));
    target->Destroy();
    EXPECT_FALSE(TapClicks({960, 540}));

    game.Add<Camera>().isMain = true;
    SceneObject& house = game.application.GetWorld().Create("House");
    house.GetTransform().SetPosition({0, 0, 10});
    OpenWindow(&house);
    // An object in the world gets its window from where the main camera shows it. The edge lies
    // between 107 and 109 pixels from the middle.
    EXPECT_TRUE(TapClicks({960 + 107, 540 - 107}));
    EXPECT_FALSE(TapClicks({960 + 109, 540}));
}

TEST_F(InputBlockerTest, AWindowOnAButtonTakesInWhatHangsOutOfItButNoOtherButton) {
    // An offset of 200 is 300 pixels on this screen, so the banners centre on 1260 and 660, clear
    // of the target, which ends at 1110 and 810.
    const auto hang = [&](float offset) -> SceneObject& {
        SceneObject& banner = CreateStretched("Banner", *target);
        Reset(*banner.GetRect(), AnchorModes::Center);
        banner.GetRect()->SetSize({100, 60});
        banner.GetRect()->SetAnchoredPosition({offset, 0});
        banner.Add<Image>();
        return banner;
    };
    target->Add<Button>().clicked.Add([this] { ++clicks; });
    hang(200);
    hang(-200).Add<Button>().clicked.Add([this] { ++clicks; });
    game.Step();
    Tell<DisableAllInputsMessage>();
    EXPECT_FALSE(TapClicks({1260, 540}));
    OpenWindow(target);
    EXPECT_TRUE(TapClicks({1260, 540}));
    EXPECT_FALSE(TapClicks({660, 540}));
    EXPECT_FALSE(TapClicks({1260, 700}));
}

TEST_F(InputBlockerTest, APromptRestsWhileItsObjectCannotBeTappedAlsoUnderANewBlocker) {
    auto& prompt = target->Add<AnimatedCallToAction>();
    prompt.restInterval = 0;
    prompt.StartLoopingPrompt();
    const auto moves = [&] {
        game.Step(20);  // it looks four times a second
        return game.application.StepUntil([&] { return target->GetTransform().LocalScale() != Vector3(1); },
                                          60);
    };
    for (int life = 0; life < 2; ++life) {
        EXPECT_TRUE(moves());
        Tell<DisableAllInputsMessage>();
        EXPECT_FALSE(moves());
        OpenWindow(target);
        EXPECT_TRUE(moves());
        // Disabling everything again also ends the window opened before, so the prompt has to rest
        // once more.
        Tell<DisableAllInputsMessage>();
        EXPECT_FALSE(moves());
        // The parent is read before the blocker is destroyed. The second round then shows that the
        // same prompt obeys the new blocker.
        SceneObject& root = *blocker->Object().Parent();
        blocker->Object().Destroy();
        game.Step();
        blocker = &InputBlocker::CreateIn(root);
    }
}

TEST_F(InputBlockerTest, IsReleasedByItsLastSourceAfterTimeAndFrames) {
    const auto isBlocking = [&] { return blocker->GetScreenBlocker().IsBlocking(); };
    blocker->Block();
    Tell<DisableAllInputsMessage>();
    blocker->Unblock();
    game.Step(30);
    EXPECT_TRUE(isBlocking());
    Tell<HideInputBlockerMessage>();
    EXPECT_FALSE(isBlocking());
    Tell<ShowInputBlockerMessage>();

    // The countdown needs 7 / 30 s and a frame count that falls from 7 to below zero. Frames of 1
    // s use up the time at once, so the eighth frame decides; frames of 0.01 s pass 0.233 s only
    // at the 24th.
    for (const auto& [frameLength, frames] : {std::pair(1.0, 8), {0.01, 24}}) {
        Tell<DisableAllInputsMessage>();
        Tell<EnableAllInputsMessage>();
        game.Step(frames - 1, frameLength);
        EXPECT_TRUE(isBlocking());
        game.Step(1, frameLength);
        EXPECT_FALSE(isBlocking());
    }
}

TEST_F(InputBlockerTest, HoldsAListWhileAnyWindowIsOnItAndLeavesItAsItWas) {
    // Both starting values are tried, since putting back a fixed value would pass with one of
    // them.
    for (const bool scrollsSideways : {true, false}) {
        list->horizontal = scrollsSideways;
        const InputWindowId first = OpenWindow(target), second = OpenWindow(target);
        Tell(RemoveInputWindowMessage{.inputWindowID = first});
        EXPECT_FALSE(list->horizontal);
        Tell(RemoveInputWindowMessage{.inputWindowID = second});
        EXPECT_EQ(list->horizontal, scrollsSideways);
    }
}

}  // namespace
}  // namespace Velmora
