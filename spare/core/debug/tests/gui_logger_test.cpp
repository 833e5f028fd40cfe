/*
 * Runs a GUILogger limited to three lines inside a test game and reads the labels it drew back
 * from the notes of the Gui.
 */
#include <gtest/gtest.h>

#include "core/testing/test_game.h"
#include "engine/assets/assets.h"
#include "engine/gui/gui.h"
#include "engine/ui/ui_assets.h"
#include "spare/core/debug/gui_logger.h"

namespace Velmora {
namespace {

TEST(GUILogger, KeepsItsLastLines) {
    TestGame game;
    AddUiAssets(game.application.Get<Assets>(), "content/fonts");
    GUILogger log(3);
    const auto warning = log.AddTintPrefix("[W]", {1, 1, 0});
    Gui& gui = game.application.Get<Gui>();
    gui.drawing.Add([&](Gui&) { log.OnGUI(gui, {{0, 0}, {400, 300}}); });
    const auto shown = [&] {
        // OnGUI counts new lines only at the end of a Draw pass, so they need a further step to be
        // drawn.
        game.Step(2);
        std::string text;
        for (const GuiNote& note : gui.Notes()) {
            if (note.kind == GuiNote::Kind::Label) text += note.text + "|";
        }
        return text;
    };
    for (const char* line : {"1", "2", "3"}) log.Log(std::string_view(line));
    log.Log(warning, "4");
    // Only "[W]" is cut from "[W] 4", so the space after it stays and makes two behind "002>".
    EXPECT_EQ(shown(), "000> 2|001> 3|002>  4|");
    log.Log(std::vector<std::string>{"5", "6"});
    EXPECT_EQ(shown(), "000> 5|001> 6|");
    log.Log(std::vector<std::string>{"a", "b", "c", "d"});  // more than fit
    EXPECT_EQ(shown(), "000> b|001> c|002> d|");
}

}  // namespace
}  // namespace Velmora
