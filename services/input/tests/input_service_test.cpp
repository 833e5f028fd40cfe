/*
 * Plays fingers and the wheel through a small game, frame by frame, and checks which layer gets
 * which reports. Two recorders listen: one on the camera's layer, which stands for the ground, and
 * one on a layer over the building's collider. Input is queued first and takes effect with the
 * next Step, so the number of steps between two calls is part of what a test says. The tests cover
 * taps and holds, hand-overs between layers, hits on buildings, two fingers, the wheel and
 * receivers that vanish.
 */
#include "services/input/input_service.h"

#include <gtest/gtest.h>

#include "core/space/layer_utils.h"
#include "core/testing/test_game.h"
#include "engine/assets/assets.h"
#include "engine/graphics/window.h"
#include "engine/rendering/built_in_assets.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/rendering/lod_group.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/ui/canvas.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/ui_rect.h"
#include "services/input/input_providers.h"

namespace Velmora {
namespace {

// Locks on building colliders. Its priority puts it above the camera's layer, so a press on the
// block goes here first.
struct BlockLayer : ColliderInputLayer {
    BlockLayer() : ColliderInputLayer({LayerUtils::LAYER_BUILDING}) {}
    int Priority() const override { return 10; }
};

// Keeps a copy of each report it is fed. The hits inside are a pointer to the service's live ones,
// so a copy doesn't preserve them.
template <class TLayer>
struct Recorder : InputReceiver<TLayer> {
    Recorder() { this->SetEnabled(true); }
    void ProcessInput(const InputReport& report) override { reports.push_back(report); }
    // Stays registered but no longer counts as active, which is what ContinueGesture looks for
    // before it hands a gesture down.
    void GiveUp() { this->active = false; }

    std::vector<InputReport> reports;
};

// A block in the middle of the screen, and nothing around it.
struct InputServiceTest : testing::Test {
    static constexpr Vector2 OnBlock{640, 360};
    static constexpr Vector2 Beside{200, 200};

    InputServiceTest() {
        game.Add<TouchInputServiceProvider>();
        Camera& camera = game.Add<Camera>();
        camera.isMain = true;
        camera.GetTransform().SetPosition({0, 0, -10});
        game.Add<BoxCollider>().Object().SetLayer(LayerUtils::LAYER_BUILDING);
        game.Step();
    }

    // Each helper plays one frame. Where two fingers must act in the same frame, the first goes
    // straight to input and the second through the helper.
    void Press(int finger, const Vector2& place) { input.Press(finger, place), game.Step(); }
    void Move(int finger, const Vector2& place) { input.Move(finger, place), game.Step(); }
    void Lift(int finger) { input.Lift(finger), game.Step(); }

    // The game comes first so that it is there before the recorders enable themselves and is
    // destroyed after them.
    TestGame game;
    Input& input = game.application.Get<Input>();
    Recorder<CameraInputLayer> ground;
    Recorder<BlockLayer> block;
};

TEST_F(InputServiceTest, TellsTapsFromHoldsAndDrags) {
    const struct {
        int frames;
        float detour;
        HoldState expected;
    } cases[] = {
        {10, 20, HoldState::Holding | HoldState::ShortTap},
        {30, 20, HoldState::Holding},
        {50, 20, HoldState::Holding | HoldState::LongTap},
        {10, 32, HoldState::None},  // 2.5 % of the screen, even though the finger comes back
    };
    for (const auto& [frames, detour, expected] : cases) {
        Press(0, Beside);
        // The finger goes out and back, so the end position alone can't tell a drag from a hold.
        // With a screen 1280 wide, 20 is about 1.6 % and 32 is 2.5 %.
        Move(0, Beside + Vector2(detour, 0));
        Move(0, Beside);
        game.Step(frames);
        Lift(0);
        EXPECT_EQ(ground.reports.back().status, TouchStatus::End);
        EXPECT_EQ(ground.reports.back().hold.holdState, expected) << frames << " " << detour;
    }
}

TEST_F(InputServiceTest, ASlowFrameMakesNoLongPressOfATap) {
    for (const int frames : {0, 1, 2}) {
        Press(0, Beside);
        game.Step(frames, 0.9);
        // Not the helper, which would play this frame at the usual length. With two frames
        // between, three long ones of 0.9 follow the press, and it must still be a tap.
        input.Lift(0);
        game.Step(1, 0.9);
        EXPECT_TRUE(ground.reports.back().hold.HasShortTapped()) << frames;
        game.Step();
    }
}

TEST_F(InputServiceTest, WhatFloatsOverTheCityTakesTapsAndLetsDragsThrough) {
    Canvas& canvas = game.Add<Canvas>();
    SceneObject& bubble = game.application.GetWorld().Create("Bubble", &canvas.Object());
    bubble.Add<UiRect>();
    bubble.Add<Image>();
    bubble.Add<FloatsOverCity>();
    int clicks = 0;
    bubble.Add<Button>().clicked.Add([&] { ++clicks; });
    game.Step();
    Press(0, OnBlock);
    Lift(0);
    game.Step();
    EXPECT_EQ(clicks, 1);
    EXPECT_TRUE(ground.reports.empty());

    // With the block inactive, a gesture that the bubble lets go can reach the ground.
    // ContinueGesture hands down by at most one layer a frame, and the moves below supply the
    // frames for that.
    block.GiveUp();
    Press(0, OnBlock);
    Move(0, OnBlock + Vector2(30, 0));
    Move(0, OnBlock + Vector2(50, 0));
    Move(0, OnBlock + Vector2(60, 0));
    // The finger returns to where it began, yet neither the button nor the ground may take this
    // for a tap: the hold was cancelled at the hand-over.
    Move(0, OnBlock);
    Lift(0);
    EXPECT_EQ(clicks, 1);
    ASSERT_GE(ground.reports.size(), 3u);
    EXPECT_EQ(ground.reports[0].status, TouchStatus::Begin);
    EXPECT_FALSE(ground.reports.back().hold.HasShortTapped());

    game.Step();
    ground.reports.clear();
    game.application.Get<Display>().input(
        WindowEvent{.kind = WindowEvent::Kind::Wheel, .position = OnBlock, .wheel = {0, 2}});
    game.Step(10);
    EXPECT_FALSE(ground.reports.empty());

    // Two fingers turn the city even when only one has met the bubble.
    ground.reports.clear();
    input.Press(0, OnBlock);
    Press(1, Beside);
    // The fingers move in opposite directions, so the line between them turns.
    for (const float way : {10.0f, 20.0f, 30.0f}) {
        input.Move(0, OnBlock + Vector2(0, way));
        Move(1, Beside - Vector2(0, way));
    }
    EXPECT_TRUE(std::ranges::any_of(
        ground.reports, [](const InputReport& report) { return report.multiTouch.twistAngle != 0; }));
    EXPECT_EQ(clicks, 1);
}

TEST_F(InputServiceTest, OfTwoBuildingsTheFingerMeansTheOneThatIsSeen) {
    Assets& assets = game.application.Get<Assets>();
    AddBuiltInAssets(assets);
    World& world = game.application.GetWorld();
    // Far enough to the side that a cube there misses the ray through the middle of the screen.
    const Vector3 aside(5, 0, 0);
    struct Building {
        float depth;  // of its box
        Vector3 walls, plate;
    };
    const auto build = [&](const Building& building) -> SceneObject& {
        // The collider sits on the body alone, and the plate is the body's sibling. A hit on the
        // plate is thus found only by way of the LodGroup above.
        SceneObject& whole = game.Add<LodGroup>().Object();
        const auto addCube = [&](const Vector3& place, SceneObject& parent) {
            SceneObject& cube = world.Create("Cube", &parent);
            cube.Add<MeshRenderer>().mesh = assets.Get<Mesh>("Shapes/Cube");
            cube.GetTransform().SetPosition(place);
        };
        SceneObject& body = world.Create("Body", &whole);
        body.SetLayer(LayerUtils::LAYER_BUILDING);
        body.Add<BoxCollider>().SetSize({1, 1, building.depth});
        addCube(building.walls, body);
        addCube(building.plate, whole);
        return whole;
    };
    const struct {
        const char* what;
        Building nearBox, seen;
    } cases[] = {
        {"walls before walls", {8, {0, 0, 3}, aside}, {2, {0, 0, 0}, aside}},
        {"a plate, seen through the corner of a box", {8, aside, aside}, {2, aside, {0, 0, 0}}},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        SceneObject& other = build(each.nearBox);
        SceneObject& seen = build(each.seen);
        game.Step();
        Press(0, OnBlock);
        const RaycastInfo& hits = InputService::RaycastHits()[InputRaycast::MainCursor];
        // The fixture's own block lies under the finger too, but it has no mesh and so drops out
        // as air.
        EXPECT_EQ(hits.hits[LayerUtils::LAYER_BUILDING].collider->Object().Parent(), &seen);
        Lift(0);
        other.Destroy(), seen.Destroy();
        game.Step();
    }
}

TEST_F(InputServiceTest, AGestureStaysWithTheLayerThatItBeganOn) {
    Press(0, OnBlock);
    Move(0, Beside);
    Lift(0);
    // Begin, Active and End all reach the block, although the finger has left it by the second
    // report.
    EXPECT_EQ(block.reports.size(), 3);
    EXPECT_TRUE(ground.reports.empty());

    block.reports.clear();
    Canvas& canvas = game.Add<Canvas>();
    SceneObject& button = game.application.GetWorld().Create("Button", &canvas.Object());
    button.Add<UiRect>();
    // Without FloatsOverCity the image keeps the gesture, even when it turns into a drag.
    button.Add<Image>();
    game.Step();
    Press(0, OnBlock);
    Move(0, Beside);
    Lift(0);
    EXPECT_TRUE(block.reports.empty());
    EXPECT_TRUE(ground.reports.empty());
}

TEST_F(InputServiceTest, ALayerThatGivesUpHandsTheWholeGestureDown) {
    Press(0, OnBlock);
    Move(0, OnBlock + Vector2(40, 0));
    block.GiveUp();
    Move(0, OnBlock + Vector2(50, 0));
    Move(0, OnBlock + Vector2(60, 0));

    EXPECT_EQ(block.reports.back().status, TouchStatus::End);
    // The frame of the hand-over brings the Begin and the next one an Active. The delta of 60 runs
    // from the press, not from the 50 where the ground took over.
    ASSERT_EQ(ground.reports.size(), 2);
    EXPECT_EQ(ground.reports[0].status, TouchStatus::Begin);
    EXPECT_EQ(ground.reports[1].Cursor().Delta(), Vector2(60, 0));
}

TEST_F(InputServiceTest, TwoFingersPinchTwistOrDrag) {
    const struct {
        Vector2 first, second;
        float pinch, twist;
        Vector2 drag;
    } cases[] = {
        {{-36, 0}, {36, 0}, 0.1f, 0, {0, 0}},
        {{100, -100}, {-100, 100}, 0, 90, {0, 0}},
        {{0, 30}, {0, 30}, 0, 0, {0, 30}},
        {{0, 0}, {1, 0}, 0, 0, {0.5f, 0}},
    };
    const Vector2 first = OnBlock, second = OnBlock + Vector2(200, 0);
    for (const auto& step : cases) {
        input.Press(0, first);
        Press(1, second);
        input.Move(0, first + step.first);
        Move(1, second + step.second);
        const InputMultiTouchReport report = ground.reports.back().multiTouch;
        EXPECT_NEAR(report.pinchRatio, step.pinch, 1e-4);
        EXPECT_NEAR(report.twistAngle, step.twist, 1e-2);
        EXPECT_EQ(report.cursor.Delta(), step.drag);
        // Both lift in one frame, so no finger is left over to begin a gesture of its own.
        input.Lift(0);
        Lift(1);
    }
    EXPECT_TRUE(block.reports.empty());
}

TEST_F(InputServiceTest, NeitherTheRestOfAPinchNorACancelledFingerTaps) {
    // With 0 the second finger lifts in the very next frame and begins nothing. With 3 it begins a
    // new gesture whose hold is cancelled from the start.
    for (const int framesBetween : {0, 3}) {
        input.Press(0, Beside);
        Press(1, OnBlock);
        game.Step(30);
        Lift(0);
        game.Step(framesBetween);
        Lift(1);
        game.Step();
    }
    Press(0, Beside);
    EXPECT_EQ(ground.reports.back().status, TouchStatus::Begin);
    input.CancelAll();
    game.Step();

    EXPECT_EQ(ground.reports.back().status, TouchStatus::End);
    // The finger left of the pinch rests on the block, so its reports may land there instead of on
    // the ground.
    for (const auto* reports : {&ground.reports, &block.reports}) {
        for (const InputReport& report : *reports) EXPECT_FALSE(report.hold.HasShortTapped());
    }
}

TEST_F(InputServiceTest, TheWheelPinches) {
    for (const float notches : {2.0f, -8.0f}) {
        ground.reports.clear();
        game.application.Get<Display>().input(
            WindowEvent{.kind = WindowEvent::Kind::Wheel, .position = OnBlock, .wheel = {0, notches}});
        // The pinch is spread over several frames, so the ratios are summed: 2 notches give 0.12
        // and -8 give -0.48.
        game.Step(60);
        float spread = 0;
        for (const InputReport& report : ground.reports) {
            spread += report.multiTouch.pinchRatio;
            EXPECT_FALSE(report.hold.IsHolding());
        }
        EXPECT_NEAR(spread, notches * 0.06f, 0.01f);
        EXPECT_EQ(ground.reports.back().status, TouchStatus::End);
    }
}

TEST_F(InputServiceTest, ReceiversMayGoInMidGesture) {
    auto other = std::make_unique<Recorder<BlockLayer>>();
    block.SetEnabled(false);
    Press(0, OnBlock);
    // This was the layer's last active receiver. The finger is still down, so the next frame hands
    // the gesture to the ground with a single Begin.
    other.reset();
    game.Step();
    EXPECT_EQ(ground.reports.size(), 1);

    block.SetEnabled(true);
    Bus().Broadcast(GameLoadingChangeContextNotice{});
    // The finger is still down here, so these frames also run a gesture with the receivers
    // switched off.
    game.Step(2);
    EXPECT_FALSE(block.IsEnabled());
    EXPECT_FALSE(ground.IsEnabled());
}

}  // namespace
}  // namespace Velmora
