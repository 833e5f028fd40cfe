/*
 * Walks through the debug menu of a game in progress, notebook by notebook, and presses the
 * enabled buttons and toggles that its pages show. MenuTour opens a notebook or page by a click on
 * its title, presses what the column offers, goes down into the pages below and closes each one on
 * the way back. Controls are handed to the driver as functions that look them up, because a press
 * can change what is on show. In the end the test demands more than 100 presses and a game that is
 * playable again.
 */
#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "devtools/testing/menu_driver.h"
#include "engine/base/log.h"
#include "engine/base/regex.h"
#include "engine/rendering/display.h"
#include "engine/robot/robot_words.h"
#include "services/loading/loading_process_service.h"

namespace Velmora {
namespace {

// Opens every page by touches and presses what is on it. VELMORA_PICTURES names a folder for a picture of each.
class MenuTour {
public:
    static const char* Pictures() { return std::getenv("VELMORA_PICTURES"); }
    explicit MenuTour(PlayedGame& game) : game(game) {}

    void Visit(DebugMenuNotebook& notebook) {
        SetOpen(notebook, true);
        // Held as a list of its own with shared ownership, so that the loop and the pages in it
        // outlast a press that changes the notebook.
        const auto pages = notebook.Pages();
        for (const auto& page : pages) {
            // The list is flat. This picks the pages one step below a page without a parent;
            // deeper ones are reached by the recursion in the other Visit.
            if (page->Parent() && !page->Parent()->Parent()) Visit(*page, pages);
        }
        SetOpen(notebook, false);
    }

    int pressCount = 0;

private:
    using Finder = std::function<const GuiNote*()>;

    void Visit(DebugMenuPage& page, const std::vector<std::shared_ptr<DebugMenuPage>>& pages) {
        SCOPED_TRACE(page.Address());
        SetOpen(page, true);
        PressAll(page);
        for (const auto& below : pages) {
            if (below->Parent().get() == &page) Visit(*below, pages);
        }
        SetOpen(page, false);
        // A button may have taken the game to another city. Going back to AC lets the next page
        // start from the same place.
        if (RobotWords::FindValue("city")().Text() == "AC") return;
        game.Travel("AC");
    }

    void PressAll(const DebugMenuPage& page) {
        // Lists have a button for each card or mission: the first of them stand for the rest.
        const std::size_t most = std::getenv("VELMORA_LONG_TESTS") ? 150 : 8;
        static const Regex endsTheGame(
            "(?i)restart|reset|quit|crash|exception|delete|wipe|fake error|log .*error|\\(priority ");
        static const Regex needsTyping("^Create buff$");
        static const Regex isSwitch("Enable|Toggle|Switch on|\\[(ON|OFF)\\]");
        TakePicture(page, "");
        // A page below another one shares the column with what that one shows.
        for (std::size_t i = 0; !page.Parent()->Parent() && i < std::min(Controls().size(), most); ++i) {
            // Copied, because the note may be gone after the press while the text is still needed.
            // Skipped controls use up positions too: with a limit of 8, two skipped ones leave at
            // most six to press.
            const std::string text = Controls()[i]->text;
            if (text.starts_with('-') || endsTheGame.IsMatch(text) || needsTyping.IsMatch(text)) continue;
            WriteLog(LogSeverity::Info, "Pressing " + page.Title() + ": " + text);
            const auto press = [&] {
                // Finds the control by its position, not by its text, which may have changed with
                // the first press. If the list has become shorter, null stands for a control that
                // is gone.
                Click([&] { return i < Controls().size() ? Controls()[i] : nullptr; });
                // A press may start a loading, so the next one waits until the game can be played
                // again.
                game.StepUntil([] { return LoadingProcessService::Instance()->IsPlayable(); }, 300);
            };
            press();
            // A second press puts a switch back. The text is the one from before, so "[ON] ..."
            // still counts as a switch after its label has turned to "[OFF] ...".
            if (isSwitch.IsMatch(text)) press();
            ++pressCount;
        }
        TakePicture(page, " used");
    }

    void TakePicture(const DebugMenuPage& page, const std::string& state) {
        if (!Pictures()) return;
        // An address such as Core/Tools with the state " used" becomes "Core_Tools used.png", one
        // file instead of a file in a folder.
        std::string name = page.Address() + state + ".png";
        std::ranges::replace(name, '/', '_');
        game.GetApplication().Get<Display>().SaveScreenshot(Path(Pictures()) / name);
    }

    // Also those that are scrolled out of sight.
    std::vector<const GuiNote*> ControlsIn(const Rect& column) const {
        std::vector<const GuiNote*> notes;
        for (const GuiNote& note : gui.Notes()) {
            const bool isControl = note.kind == GuiNote::Kind::Button || note.kind == GuiNote::Kind::Toggle;
            const float x = note.rect.position.x;
            // Only the left edge counts, and the right end of the column is excluded: in a column
            // from 0 to 640 a note at 640 belongs to the next one. The pointers lead into the
            // gui's notes and hold only while that list stays as it is.
            if (isControl && note.isEnabled && x >= column.position.x && x < column.Max().x)
                notes.push_back(&note);
        }
        return notes;
    }
    std::vector<const GuiNote*> Controls() const { return ControlsIn(menu->ScreenRect()); }

    void SetOpen(DebugMenuContent& content, bool isOpen) {
        // A click turns the state round, so content that is already as wanted must not be clicked.
        if (content.ShowContent() == isOpen) return;
        // An open title has "> " before it: "Core" is clicked to open and "> Core" to close.
        const std::string text = (isOpen ? "" : "> ") + content.Title();
        const bool isTitle = content.GetTitleField().IsTitle();
        // A page may be named like its notebook, which stands above it.
        const bool isNotebook = dynamic_cast<DebugMenuNotebook*>(&content) != nullptr;
        Click([&]() -> const GuiNote* {
            const GuiNote* found = nullptr;
            for (const GuiNote* note : isTitle ? ControlsIn(menu->TitlesRect()) : Controls()) {
                // A notebook keeps the first match and a page takes the last, so of two notes with
                // the same text the page gets the lower one.
                if (note->text == (isTitle ? text : content.Title()) && !(found && isNotebook)) found = note;
            }
            return found;
        });
        EXPECT_EQ(content.ShowContent(), isOpen) << content.Title();
    }

    void Click(const Finder& find) {
        if (const GuiNote* const note = driver.ScrollTo(find)) driver.Click(*note);
    }

    // The order of these members matters: the driver is made from the game, and gui refers into
    // the driver.
    PlayedGame& game;
    MenuDriver driver{game.GetApplication()};
    Gui& gui = driver.gui;
    Ref<DebugMenuService> menu = DebugMenuService::Instance();
};

TEST(AllPages, OpenInAGameInProgressAndTheirButtonsLogNoError) {
    PlayedGame game({.width = 1600, .height = 900, .draws = MenuTour::Pictures() != nullptr});
    // F1 comes last, since the tour clicks in a menu that must already be open.
    game.Play(
        "- include: screens/build_menu/tests/build_and_collect.play.yaml\n- unlock level: 8\n- key: F1\n- "
        "frames: 3");
    MenuTour tour(game);
    const auto notebooks = game.GetApplication().Get<DebugNotebooks>().All();
    for (const auto& notebook : notebooks) tour.Visit(*notebook);
    // Guards against a tour that finds hardly any controls and so passes without having tried
    // them.
    EXPECT_GT(tour.pressCount, 100);
    game.WaitUntilPlayable();
}

}  // namespace
}  // namespace Velmora
