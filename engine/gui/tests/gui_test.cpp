/*
 * Tests Gui through a whole application: handlers put up controls, fingers and keys are fed into
 * Input, and frames are stepped so that they take effect. Places to click come from the notes of
 * the last frame, so a test steps once before it looks anything up.
 */
#include "engine/gui/gui.h"

#include <gtest/gtest.h>

#include "engine/app/application.h"
#include "engine/graphics/font.h"
#include "engine/input/input.h"
#include "engine/rendering/display.h"

namespace Velmora {
namespace {

struct GuiTest : testing::Test, Tracked {
    GuiTest() {
        application.Get<Display>().GetWindow().SetSize(400, 300);
        style.font = Font::Load("content/fonts/Debug/consola.ttf");
        style.fontSize = 20;
    }
    void Show(std::function<void()> content) {
        gui.drawing.Add(this, [content](Gui&) { content(); });
    }

    // Input hands on one step of a finger per frame, so press, move and lift get a frame each. It
    // counts from the bottom, hence the 300 of the window's height.
    void Touch(const Vector2& from, const Vector2& to) {  // from the upper left corner
        input.Press(0, {from.x, 300 - from.y});
        application.Step(0.1);
        input.Move(0, {to.x, 300 - to.y});
        application.Step(0.1);
        input.Lift(0);
        application.Step(0.1);
    }
    // The assertion leaves only this function when nothing is found; the test itself goes on.
    void Click(std::string_view text) {
        const GuiNote* note = gui.Find(text);
        ASSERT_TRUE(note) << text;
        Touch(note->rect.Center(), note->rect.Center());
    }

    Application application;
    Gui& gui = application.Get<Gui>();
    Input& input = application.Get<Input>();
    GuiStyle style;
};

TEST_F(GuiTest, RowsAndColumnsShareTheRoom) {
    Show([&] {
        gui.BeginArea({{100, 0}, {200, 300}});
        gui.BeginRow();
        gui.Space(20);
        gui.Button("A", style);
        gui.Button("B", style);
        gui.EndGroup();
        gui.Label("below", style);
        gui.EndArea();
    });
    application.Step(0.1);
    const Rect a = gui.Find("A")->rect, b = gui.Find("B")->rect, below = gui.Find("below")->rect;
    // The area begins at 100 and the space takes 20. The 180 that are left go to A and B in equal
    // parts, so B ends at 300, the area's right side.
    EXPECT_EQ(a.position, Vector2(120, 0));
    EXPECT_EQ(b.Max().x, 300);
    EXPECT_EQ(a.size, b.size);
    EXPECT_EQ(below.position, Vector2(100, a.Max().y));
    EXPECT_EQ(below.size.x, 200);
}

TEST_F(GuiTest, TouchesOnItReachNothingElse) {
    int clicks = 0, inGame = 0;
    Show([&] {
        gui.BeginArea({{0, 0}, {100, 300}});
        clicks += gui.Button("More", style);
        gui.isEnabled = false;
        // Weighs 100 so that a click on the disabled button can't pass for one on the other.
        clicks += 100 * gui.Button("Never", style);
        gui.EndArea();
    });
    application.At(FrameStep::Update).Add([&] { inGame += static_cast<int>(input.Touches().size()); });
    application.Step(0.1);
    Click("More");
    Click("Never");
    Touch({50, 5}, {50, 200});  // drags, which is no click
    Touch({50, 290}, {350, 290});
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(inGame, 0);
    Touch({350, 290}, {50, 5});  // began in the game and stays there
    // One each for the frames in which the touch begins, moves and ends.
    EXPECT_EQ(inGame, 3);
    EXPECT_EQ(clicks, 1);
}

TEST_F(GuiTest, ScrolledContentIsTouchedWhereItIsSeen) {
    Vector2 offset(0);
    std::string clicked;
    Show([&] {
        gui.BeginArea({{0, 0}, {100, 60}});
        gui.BeginScroll(offset, gui.verticalBar, gui.horizontalBar);
        for (const char* text : {"1", "2", "3", "4", "5", "6"}) {
            if (gui.Button(text, style)) clicked += text;
        }
        gui.EndScroll();
        gui.EndArea();
    });
    application.Step(0.1);
    EXPECT_FALSE(gui.Find("6")) << "out of sight";
    // Goes on far below the 60 pixels of the area, to scroll as far as it will go.
    Touch({95, 1}, {95, 100});  // the bar's thumb
    application.Step(0.1);
    EXPECT_GT(offset.y, 0);
    Click("6");
    EXPECT_EQ(clicked, "6");
}

TEST_F(GuiTest, FieldsTakeTextAndSlidersFollowTheFinger) {
    std::string text = "a", other;
    float value = 0;
    Show([&] {
        gui.TextField({{0, 0}, {100, 30}}, text, style);
        gui.TextField({{0, 40}, {100, 30}}, other, style);
        gui.Slider({{0, 100}, {200, 30}}, value, 0, 10, gui.horizontalBar, gui.horizontalThumb);
    });
    application.Step(0.1);
    input.Type("nobody listens");
    application.Step(0.1);
    Click("a");
    // Two bytes in UTF-8, so Backspace has to remove the whole character, not one byte, for the
    // text to become "ab".
    input.Type("ü");
    input.Type({.key = WindowKey::Backspace});
    input.Type("b");
    application.Step(0.1);
    EXPECT_EQ(text, "ab");
    EXPECT_EQ(other, "");
    // Ends far to the right of the slider's 200 pixels, where the value has to stop at 10.
    Touch({10, 110}, {1000, 110});
    EXPECT_EQ(value, 10);
}

}  // namespace
}  // namespace Velmora
