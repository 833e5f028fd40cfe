/*
 * Feeds raw finger and back button events into the input layer and compares the gestures that come
 * out. Each callback appends its word to one shared string, so the last line checks the order of
 * the gestures as well as their values.
 */
#include "engine/rendering/display.h"
#include "spare/store/framework/input/input_system.h"
#include "spare/store/framework/testing/framework_test.h"

namespace Velmora {
namespace {

using SpareInput = FrameworkTest;

TEST_F(SpareInput, TouchesBecomeGestures) {
    Input& input = game->application.Get<Input>();
    InputSystem& gestures = game->application.Get<InputSystem>();
    gestures.holdThreshold = gestures.dragThreshold = 10;
    gestures.holdInterval = 1;
    std::string log;
    gestures.onTouch.Add([&](Vector2) { log += "touch "; });
    gestures.onHold.Add([&] { log += "hold "; });
    gestures.onDrag.Add([&](Vector2 from, Vector2 to) { log += Format("drag{0} ", to.x - from.x); });
    gestures.onMultiTouch.Add([&](Vector2, Vector2) { log += "two "; });
    gestures.onMultiDrag.Add(
        [&](Vector2, Vector2, float pinch, float angle) { log += Format("{0:0.0}/{1:0} ", pinch, angle); });
    gestures.onMultiTouchEnd.Add([&] { log += "one "; });
    gestures.onTouchEnd.Add([&] { log += "end "; });
    game->application.Get<AndroidInputMonitor>().onBackButtonPressed.Add([&] { log += "back"; });

    input.Press(0, {100, 100});
    // Five units stay under the threshold of 10, so the finger counts as resting.
    input.Move(0, {105, 100});
    Run(3);
    input.Move(0, {200, 100});
    Run(0.2);
    input.Press(1, {300, 100});
    Run(0.2);
    // The fingers go from 100 apart to 100 plus a tenth of the display height, hence pinch 0.1,
    // and from level to upright, hence 90.
    input.Move(1, {200, 200 + game->application.Get<Display>().Size().y / 10});
    input.Lift(1);
    Run(0.3);
    input.Lift(0);
    Run(0.2);
    input.HoldBack(true);
    Run(0.2);
    EXPECT_EQ(log, "touch hold drag95 two 0.1/90 one two end back");
}

}  // namespace
}  // namespace Velmora
