#include "devtools/menu/debug_menu_service.h"

#include <gtest/gtest.h>

#include "core/log/debug_tools.h"
#include "core/register_components.h"
#include "core/testing/test_game.h"
#include "engine/assets/assets.h"
#include "engine/gui/gui.h"
#include "engine/input/input.h"
#include "engine/rendering/display.h"
#include "engine/ui/ui_assets.h"

namespace Velmora {
namespace {

struct TestPage : DebugMenuPage {
    TestPage() : DebugMenuPage("Test page") {}
    void Draw(DebugMenuContext& context) override {
        clicks += context.AddButton("Press");
        context.AddLabel(Format("{0} clicks", clicks));
        for (int i = 0; i < 40; ++i) context.AddLabel(Format("Line {0}", i));
    }
    void OnGUI(DebugMenuContext&) override { ++calls; }
    int clicks = 0, calls = 0;
};

// Plays with the menu as a developer would.
struct DebugMenuServiceTest : testing::Test {
    DebugMenuServiceTest() {
        RegisterCoreComponents();
        game.application.Get<Display>().GetWindow().SetSize(1600, 900);
        AddUiAssets(game.application.Get<Assets>(), "content/fonts");
        AddDeveloperMenu();
        DebugMenuService::Set("TEST:Test//Folder/", page);
    }

    void Open() {
        input.Type({.key = WindowKey::F1});
        game.Step(3);
        ASSERT_TRUE(menu->IsOpen());
    }
    void Click(std::string_view text) {
        const GuiNote* note = gui.Find(text);
        ASSERT_TRUE(note) << text;
        input.Press(0, gui.TouchPoint(*note));
        game.Step();
        input.Lift(0);
        game.Step(3);
    }
    void OpenPage() {
        Open();
        Click("Test");
        Click("Folder");
        Click("Test page");
    }

    TestGame game;
    Gui& gui = game.application.Get<Gui>();
    Input& input = game.application.Get<Input>();
    std::shared_ptr<TestPage> page = std::make_shared<TestPage>();
    Ref<DebugMenuService> menu = DebugMenuService::Instance();
};

TEST_F(DebugMenuServiceTest, AButtonOfAPageIsPressed) {
    OpenPage();
    Click("Press");
    EXPECT_TRUE(gui.Find("1 clicks"));
    Click("X");
    EXPECT_TRUE(gui.Notes().empty());
}

TEST_F(DebugMenuServiceTest, ThreeFingersOpenItAndTheGameForgetsThem) {
    for (const int finger : {0, 1, 2}) input.Press(finger, {800, 100 + finger});
    game.Step(2);
    EXPECT_TRUE(menu->IsOpen());
    game.Step(5);
    EXPECT_TRUE(menu->IsOpen());
    EXPECT_TRUE(input.Touches().empty());
}

TEST_F(DebugMenuServiceTest, AClosedMenuCostsNextToNothing) {
    page->calls = 0;
    game.Step(10);
    EXPECT_LE(page->calls, 10 * 10);
    input.Press(0, {800, 100});
    input.Move(0, {800, 200});
    page->calls = 0;
    game.Step(2);
    EXPECT_LE(page->calls, 2 * 10);
}

TEST_F(DebugMenuServiceTest, SearchHidesOtherNotebooks) {
    OpenPage();
    const GuiNote* field = &*std::ranges::find(gui.Notes(), GuiNote::Kind::TextField, &GuiNote::kind);
    input.Press(0, gui.TouchPoint(*field));
    game.Step();
    input.Lift(0);
    game.Step();
    input.Type("folder");
    game.Step(3);
    EXPECT_TRUE(gui.Find("> Test"));
    EXPECT_FALSE(gui.Find("Core"));
    Click("CLR");
    EXPECT_TRUE(gui.Find("Core"));
}

TEST_F(DebugMenuServiceTest, ColumnsScrollAndMirrorAndTextChangesItsSize) {
    OpenPage();
    const Vector2 inside(menu->ScreenRect().Center().x, 100);
    const float before = gui.Find("Line 9")->rect.position.y;
    input.Press(0, inside);
    game.Step();
    input.Move(0, inside + Vector2(0, 50));
    game.Step(2);
    EXPECT_EQ(gui.Find("Line 9")->rect.position.y, before - 50);
    input.Lift(0);
    game.Step(2);

    const float height = gui.Find("Line 9")->rect.size.y;
    Click("A-");
    Click("A-");
    EXPECT_LT(gui.Find("Line 9")->rect.size.y, height);

    const float width = menu->ScreenRect().size.x;
    for (int i = 0; i < 4; ++i) Click(">");
    EXPECT_EQ(menu->ScreenRect().size.x, 960);
    EXPECT_GT(menu->ScreenRect().size.x, width);
    Click(">>");
    EXPECT_EQ(menu->TitlesRect().Max().x, 1600);
    EXPECT_EQ(menu->ScreenRect().Max().x, menu->TitlesRect().position.x);
    Click("T-");
    EXPECT_TRUE(gui.Find("TEST"));
}

TEST_F(DebugMenuServiceTest, PagesOfTheCoreShowAndChangeIt) {
    Open();
    Click("Core");
    Click("Live communicators");
    Click("Services");
    Click("+MessageService");
    EXPECT_TRUE(gui.Find("[ON] LocalMessageServiceProvider (priority 0)"));
    Click("> Live communicators");
    Click("> Services");
    Click("> Core");
    Click("Tools");
    Click("Debug Log Level");
    Click("Verbose");
    EXPECT_EQ(DebugTools::GetLogLevel(), LogLevel::Verbose);
    DebugTools::SetLogLevel(LogLevel::Normal);
}

}  // namespace
}  // namespace Velmora
