/*
 * Tests gauges, tabs and prompts on objects that are authored from template text, so that the
 * reading of their fields is tested along with their behaviour. The gauge and the tabs are checked
 * right after each call, while the prompt is watched over many steps of the application.
 */
#include "engine/graphics/shapes/palette.h"
#include "engine/ui/tests/ui_test.h"
#include "ui/registration.h"
#include "ui/widgets/animated_call_to_action.h"
#include "ui/widgets/gauges.h"
#include "ui/widgets/selection_tabs.h"

namespace Velmora {
namespace {

struct WidgetsTest : UiTest {
    // The components are registered before a test authors a template that names them.
    WidgetsTest() { RegisterUiRoom(); }
};

TEST_F(WidgetsTest, AGaugeTakesTheColourOfItsValue) {
    // The tiers are deliberately out of order, 1, 0.3, 0.7, so the colours come out right only if
    // loading sorts them.
    SceneObject& bar = Author(R"(
name: Bar
components:
  - CanvasGroup
  - Image
  - GatedGauge:
      canvasGroup: .
      gaugeImage: .
      gatedGaugeTiers: [ { gaugeColor: Go, maxPercentage: 1 }, { gaugeColor: Red, maxPercentage: 0.3 }, { gaugeColor: Yellow, maxPercentage: 0.7 } ]
)");
    using namespace Palette;
    // The order of the values matters. A limit belongs to its own tier, so 0.3 is still red; 1.2
    // lies above all tiers and must keep the yellow that 0.31 left, which is why the green of 1.0
    // comes last.
    for (const auto& [value, color] :
         {std::pair(0.25f, Red), {0.3f, Red}, {0.31f, Yellow}, {1.2f, Yellow}, {1.0f, Go}}) {
        bar.Get<GatedGauge>()->SetGaugeValue(value);
        EXPECT_EQ(bar.Get<Image>()->GetColor(), color) << value;
    }
}

TEST_F(WidgetsTest, OneTabIsOpenAtATime) {
    SceneObject& tabs = Author(R"(
name: Tabs
components: [ SelectionTabContainer: { selectionTabs: [A, B], selectTabOnAwake: true } ]
children:
  - { name: A, components: [ SelectionTab: { componentsToActivate: [Page] } ], children: [ name: Page ] }
  - name: B
    components: [ SelectionTab: { componentsToActivate: [Page] }, Button: { clicked: ".:SelectionTab.SelectTab" } ]
    children: [ name: Page ]
)");
    const auto open = [&] {
        return std::pair(tabs.Find("A/Page")->IsActive(), tabs.Find("B/Page")->IsActive());
    };
    EXPECT_EQ(open(), std::pair(true, false));
    // The second click meets a tab that is already open, and its page must stay shown.
    for (int click = 0; click < 2; ++click) {
        tabs.Find("B")->Get<Button>()->Click();
        EXPECT_EQ(open(), std::pair(false, true));
    }
    tabs.Get<SelectionTabContainer>()->DeselectCurrentTab();
    EXPECT_EQ(open(), std::pair(false, false));
    // After the deselection no tab is current, so B can be selected again although it was the last
    // one open.
    tabs.Get<SelectionTabContainer>()->SelectTab(1);
    EXPECT_EQ(open(), std::pair(false, true));
}

TEST_F(WidgetsTest, APromptRestsLoopsAndLeavesNoTrace) {
    for (const std::string option : {"PopTwice", "SquishStretch", "Shake", "Bounce", "SlowScale"}) {
        SCOPED_TRACE(option);
        SceneObject& sign = Author(
            "{ name: Sign, position: [5, 6, 0], components: [ AnimatedCallToAction: { restInterval: 1, "
            "callToActionOption: " +
            option + " } ] }");
        const Matrix4 rest = sign.GetTransform().LocalMatrix();
        // Compares the whole local matrix, so a change of position, rotation or scale counts as a
        // movement.
        const auto moves = [&] { return sign.GetTransform().LocalMatrix() != rest; };
        sign.Get<AnimatedCallToAction>()->StartPrompt();  // before its start
        EXPECT_FALSE(application.StepUntil(moves, 55));
        Step(180);
        // Movement that is still seen after the 180 steps above shows that a prompt asked for
        // before the start loops.
        EXPECT_TRUE(application.StepUntil(moves, 180));
        sign.Get<AnimatedCallToAction>()->StopPrompt();
        // Tells two things at once: the prompt has stopped, and the sign is back exactly where it
        // rested, since any other pose would count as a movement.
        EXPECT_FALSE(application.StepUntil(moves, 180));
        sign.Get<AnimatedCallToAction>()->StartPrompt();
        Step(70);
        // This prompt was started and not stopped, so the stopping is left to OnDestroyed.
        sign.Destroy();
    }
}

}  // namespace
}  // namespace Velmora
