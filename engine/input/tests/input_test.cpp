/*
 * Plays fingers, mouse and keys into the input and reads back, frame by frame, what a game would
 * see. Calls on Input itself act like an automatic player, while window events go through the
 * Display and so also cover their translation into fingers, back key and text. Each test reports
 * first and then steps the application, because the lists of touches and keys change with the
 * frame and not with the call.
 */
#include "engine/input/input.h"

#include <gtest/gtest.h>

#include "engine/app/application.h"
#include "engine/graphics/window.h"
#include "engine/rendering/display.h"

namespace Velmora {
namespace {

// Googletest builds this anew for each test, so no finger or key is left over from another one.
struct InputTest : testing::Test {
    Application application;
    // Comes from application, so it has to be declared after it.
    Input& input = application.Get<Input>();
    using Kind = WindowEvent::Kind;

    // "-1 Began 10,10; ..." after a frame.
    std::string Step() {
        application.Step(0.1);
        std::string text;
        for (const Touch& touch : input.Touches()) {
            // In the order of TouchPhase, whose value is the index: a phase that is put in between
            // there needs its name here.
            constexpr const char* phases[] = {"Began", "Moved", "Stationary", "Ended", "Cancelled"};
            text += (text.empty() ? "" : "; ") + std::to_string(touch.finger) + " " +
                    phases[static_cast<int>(touch.phase)] + " " +
                    std::to_string(static_cast<int>(touch.position.x)) + "," +
                    std::to_string(static_cast<int>(touch.position.y));
        }
        return text;
    }
    void Report(WindowEvent event) { application.Get<Display>().input(event); }
    void Mouse(Kind kind, const Vector2& position, bool control = false, bool alt = false) {
        Report({.kind = kind,
                .isMouse = true,
                .pointer = 1,
                .position = position,
                .control = control,
                .alt = alt});
    }
};

// Six calls before the first step fill five frames. The two moves melt into one of 20 pixels, but
// a press and a lift each keep a frame of their own.
TEST_F(InputTest, EachPhaseLastsAFrame) {
    input.Press(0, {10, 10});
    input.Move(0, {20, 10});
    input.Move(0, {30, 10});
    input.Lift(0);
    input.Press(0, {50, 50});  // quicker than frames: nothing is lost
    input.Lift(0);
    EXPECT_EQ(Step(), "0 Began 10,10");
    EXPECT_EQ(Step(), "0 Moved 30,10");
    EXPECT_EQ(input.Touches()[0].delta, Vector2(20, 0));
    EXPECT_EQ(Step(), "0 Ended 30,10");
    EXPECT_EQ(Step(), "0 Began 50,50");
    EXPECT_EQ(Step(), "0 Ended 50,50");
    EXPECT_EQ(Step(), "");
    input.Move(0, {60, 60});  // a finger in the air
    EXPECT_EQ(Step(), "");
}

TEST_F(InputTest, TheMouseIsAFingerAndHasHelpers) {
    Mouse(Kind::PointerMove, {5, 5});
    EXPECT_EQ(Step(), "");
    Mouse(Kind::PointerDown, {100, 100}, true);
    EXPECT_EQ(Step(), "-1 Began 100,100; -2 Began 640,360");
    // Control is no longer reported here, yet the second finger ends in the same frame as the
    // mouse.
    Mouse(Kind::PointerUp, {100, 100});
    EXPECT_EQ(Step(), "-1 Ended 100,100; -2 Ended 640,360");
    Mouse(Kind::PointerDown, {120, 100}, false, true);
    // Mirrored at the line y = 360 of a screen 720 high: 720 - 100 = 620, while x stays.
    EXPECT_EQ(Step(), "-1 Began 120,100; -3 Began 120,620");
    Mouse(Kind::PointerUp, {120, 100}, false, true);
    EXPECT_EQ(Step(), "-1 Ended 120,100; -3 Ended 120,620");
    EXPECT_EQ(Step(), "");
}

// Wherever it begins, and whether Control comes late or leaves early.
TEST_F(InputTest, ControlTurnsByTheWayOfTheMouse) {
    for (const Vector2& start : {Vector2(640, 360), Vector2(300, 360), Vector2(900, 650)}) {
        // Both read the first two touches, so they work only while the mouse and its second finger
        // are in the list. The sum is twice the middle, which is enough to see that it stays put.
        const auto arm = [&] { return input.Touches()[1].position - input.Touches()[0].position; };
        const auto middle = [&] { return input.Touches()[1].position + input.Touches()[0].position; };
        Mouse(Kind::PointerDown, start);
        Step();
        Mouse(Kind::PointerMove, start, true);
        Step();
        const Vector2 armBefore = arm(), middleBefore = middle();
        for (int step = 1; step <= 8; ++step) {
            // Control is let go from the fourth move on, and the turn must go on regardless.
            Mouse(Kind::PointerMove, start + Vector2(step * 40, 0), step < 4);
            Step();
            EXPECT_NEAR(glm::distance(middle(), middleBefore), 0, 0.01f);
        }
        // Eight moves of 40 pixels, 320 in all, turn the arm by 45 degrees counterclockwise. The
        // root of 0.5 is both sine and cosine of that angle, so the length must stay the same too.
        EXPECT_NEAR(glm::distance(arm(), Vector2(-armBefore.y, armBefore.x) * std::sqrt(0.5f) +
                                             armBefore * std::sqrt(0.5f)),
                    0, 0.1f);
        Mouse(Kind::PointerUp, start);
        // The first step delivers the end, the second empties the list, so that the next start
        // finds its touches at 0 and 1 again.
        Step();
        Step();
    }
}

TEST_F(InputTest, FingersOfTheSystemGetSmallNumbers) {
    Report({.kind = Kind::PointerDown, .pointer = 7000000001, .position = {1, 1}});
    Report({.kind = Kind::PointerDown, .pointer = 7000000002, .position = {2, 2}});
    EXPECT_EQ(Step(), "0 Began 1,1; 1 Began 2,2");
    Report({.kind = Kind::PointerUp, .pointer = 7000000001, .position = {1, 1}});
    EXPECT_EQ(Step(), "0 Ended 1,1; 1 Stationary 2,2");
    Report({.kind = Kind::PointerDown, .pointer = 7000000003, .position = {3, 3}});
    // Number 0 is free again and is given to the new finger, but the list goes by arrival, so
    // finger 1 now stands first.
    EXPECT_EQ(Step(), "1 Stationary 2,2; 0 Began 3,3");
}

TEST_F(InputTest, LostFocusEndsAllTouches) {
    input.Press(0, {10, 10});
    input.Press(1, {20, 20});
    input.HoldBack(true);
    Step();
    EXPECT_TRUE(input.IsBackHeld());
    // Nothing here calls HoldBack(false): losing the focus alone has to let go of the back key.
    application.ReportFocus(false);
    EXPECT_EQ(Step(), "0 Cancelled 10,10; 1 Cancelled 20,20");
    EXPECT_FALSE(input.IsBackHeld());
    input.Move(0, {11, 11});
    input.Lift(0);
    EXPECT_EQ(Step(), "");
    application.ReportFocus(true);
    input.Press(0, {30, 30});
    EXPECT_EQ(Step(), "0 Began 30,30");
}

TEST_F(InputTest, EscapeIsTheBackKeyAndOthersType) {
    // Down and up arrive before the same step, yet back is held for one whole frame and let go in
    // the next.
    Report({.kind = Kind::KeyDown, .key = WindowKey::Escape});
    Report({.kind = Kind::KeyUp, .key = WindowKey::Escape});
    Report({.kind = Kind::KeyDown, .key = 'a'});
    Report({.kind = Kind::Text, .text = "a"});
    Step();
    EXPECT_TRUE(input.IsBackHeld());
    // The key and its text are two entries in the order they came; Escape adds none.
    ASSERT_EQ(input.Keys().size(), 2u);
    EXPECT_EQ(input.Keys()[1].text, "a");
    Step();
    EXPECT_FALSE(input.IsBackHeld());
    EXPECT_TRUE(input.Keys().empty());
}

}  // namespace
}  // namespace Velmora
