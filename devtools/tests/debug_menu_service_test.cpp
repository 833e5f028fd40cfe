/*
 * Tries the debug menu through touches, typed text and a robot's script, then compares what the
 * gui shows and what the services hold. The fixture registers a page with a button, a counter and
 * 40 lines, enough to make its column scroll. MenuDriver steps the game and finds notes by their
 * text, so the tests depend on the exact labels, including the "> " of open titles and the "+" of
 * sections.
 */
#include "devtools/menu/debug_menu_service.h"

#include <gtest/gtest.h>

#include "core/log/debug_tools.h"
#include "core/registration.h"
#include "core/testing/test_game.h"
#include "devtools/testing/menu_driver.h"
#include "engine/robot/robot.h"
#include "messages/shop.h"

namespace Velmora {
namespace {

struct TestPage : DebugMenuPage {
    TestPage() : DebugMenuPage("Test page") {}
    void Draw(DebugMenuContext& context) override {
        // The button's answer counts as 0 or 1. As it is added before the label is made, the label
        // shows the new number in the same pass.
        clicks += context.AddButton("Press");
        context.AddLabel(Format("{0} clicks", clicks));
        for (int i = 0; i < 40; ++i) context.AddLabel(Format("Line {0}", i));
    }
    void OnGUI(DebugMenuContext&) override { ++calls; }
    int clicks = 0, calls = 0;
};

struct DebugMenuServiceTest : testing::Test {
    // Leads to the page Test page in Folder in the notebook Test, as OpenPage walks it; the
    // doubled and the last slash add no step. The body runs after all members are made, so page is
    // already there.
    DebugMenuServiceTest() { DebugMenuService::Set("TEST:Test//Folder/", page); }
    void OpenPage() { menu.Open({"Test", "Folder", "Test page"}); }
    // The text must be on show, because what Find gives is used without a check.
    const Rect& Place(std::string_view text) const { return menu.gui.Find(text)->rect; }

    // Stands first because members are made in this order: the room has to be registered before
    // the game is built, and the driver needs the game.
    const bool isRegistered = (RegisterCoreRoom(), true);
    TestGame game;
    MenuDriver menu;
    std::shared_ptr<TestPage> page = std::make_shared<TestPage>();
    Ref<DebugMenuService> service = DebugMenuService::Instance();
};

TEST_F(DebugMenuServiceTest, ARobotPressesAButtonAndReadsTheResult) {
    EXPECT_EQ(PlayScript(R"(
- key: F1
- tap: { menu: Test }
- tap: { menu: Folder }
- tap: { menu: Test page }
- tap: { menu: Press }
- wait for: { menu: 1 clicks }
- tap: { menu: X }
- wait until gone: { menu: Test }
)"),
              "");
    EXPECT_EQ(page->clicks, 1);
    EXPECT_FALSE(service->IsOpen());
}

TEST_F(DebugMenuServiceTest, ThreeFingersOpenItAndTheGameForgetsThem) {
    for (const int finger : {0, 1, 2}) menu.input.Press(finger, {800, 100 + finger});
    menu.Step(7);
    EXPECT_TRUE(service->IsOpen());
    // No finger was lifted, so the touches are gone only because the opened menu took them from
    // the game.
    EXPECT_TRUE(menu.input.Touches().empty());
}

TEST_F(DebugMenuServiceTest, AClosedMenuCostsNextToNothing) {
    menu.input.Press(0, {800, 100});
    menu.input.Move(0, {800, 200});
    // Leaves out the calls made before the measurement. The ten steps below may then make up to
    // ten calls each, 100 in all.
    page->calls = 0;
    menu.Step(10);
    EXPECT_LE(page->calls, 10 * 10);
}

TEST_F(DebugMenuServiceTest, SearchHidesOtherNotebooks) {
    OpenPage();
    menu.Click(*std::ranges::find(menu.gui.Notes(), GuiNote::Kind::TextField, &GuiNote::kind));
    // Small letters find the title "Folder", so its notebook stays while Core disappears.
    menu.input.Type("folder");
    menu.Step(3);
    EXPECT_TRUE(menu.Shows("> Test"));
    EXPECT_FALSE(menu.Shows("Core"));
    menu.Click("CLR");
    EXPECT_TRUE(menu.Shows("Core"));
}

TEST_F(DebugMenuServiceTest, ColumnsScrollAndMirrorAndTextChangesItsSize) {
    OpenPage();
    const Vector2 inside(service->ScreenRect().Center().x, 100);
    const float before = Place("Line 9").position.y;
    menu.input.Press(0, inside);
    menu.input.Move(0, inside + Vector2(0, 50));
    menu.Step(3);
    // The finger went 50 down and the line is expected 50 further up: the column scrolls against
    // the finger.
    EXPECT_EQ(Place("Line 9").position.y, before - 50);
    menu.input.Lift(0);
    menu.Step(2);

    const float height = Place("Line 9").size.y;
    menu.Click("A-");
    menu.Click("A-");
    EXPECT_LT(Place("Line 9").size.y, height);

    for (int i = 0; i < 4; ++i) menu.Click(">");
    EXPECT_EQ(service->ScreenRect().size.x, 960);
    menu.Click(">>");
    EXPECT_EQ(service->TitlesRect().Max().x, 1600);
    // After mirroring, the titles end at the right edge of the screen, 1600, and the page ends
    // where they begin.
    EXPECT_EQ(service->ScreenRect().Max().x, service->TitlesRect().position.x);
    menu.Click("T-");
    EXPECT_TRUE(menu.Shows("TEST"));
}

TEST_F(DebugMenuServiceTest, PagesOfTheCoreShowAndChangeIt) {
    // Subscribes to a message so that the page of live communicators has an entry with a known
    // owner.
    struct Listener : CommunicatorBehaviour {
        void SetupCommunicatorCallback() override {
            On<OnToggleDebugShopConnectionMessage>([] {});
        }
    };
    game.Add<Listener>("Shop");
    menu.Open({"Core", "Live communicators"});
    const std::string text = menu.Text();
    const std::size_t name = text.find("+OnToggleDebugShopConnectionMessage");
    // Must stop here if the name is missing, as substr throws for a start beyond the end.
    ASSERT_NE(name, text.npos) << text;
    // The button's line may go on after the name, so the whole line up to its end is cut out and
    // clicked.
    menu.Click(text.substr(name, text.find('\n', name) - name));
    EXPECT_TRUE(menu.Shows("Owner: Shop"));

    menu.Click("> Live communicators");
    menu.Click("Services");
    menu.Click("+MessageService");
    menu.Click("[ON] LocalMessageServiceProvider (priority 0)");
    EXPECT_FALSE(game.application.GetWorld().FindFirst<LocalMessageServiceProvider>()->IsEnabled());

    menu.Click("> Core");
    menu.Click("Tools");
    menu.Click("Debug Log Level");
    menu.Click("Verbose");
    EXPECT_EQ(DebugTools::GetLogLevel(), LogLevel::Verbose);
    // The level is held outside the fixture and would otherwise stay Verbose for the tests that
    // follow.
    DebugTools::SetLogLevel(LogLevel::Normal);
}

}  // namespace
}  // namespace Velmora
