/*
 * Plays taps on two tooltip buttons and checks which bubble is open after them. The steps build on
 * each other: what an earlier step left open decides what the next tap does.
 */
#include "ui/testing/widget_test.h"
#include "ui/tooltips/tooltip_components.h"

namespace Velmora {
namespace {

struct TooltipsTest : WidgetTest {
    // The names must differ, since the object's name becomes the id that the tooltip is registered
    // under.
    SceneObject& AddTooltip(const std::string& name, int x) {
        return Author(Format(R"(
template: Interface/IconButton
name: {0}
components:
  - UiRect: {{ position: [{1}, 200] }}
  - DetailedTooltipComponent:
      toggleTooltipButton: .
      tooltipBubble: Tooltip
      textField1: Tooltip/Title
      textField2: Tooltip/Text
      textField1LocId: INTERFACE_NEW
      textField2LocId: INTERFACE_HELP
      parentLayoutGroup: Tooltip/Rows
      rowTemplate: Interface/TooltipRow
      imagesWithLoclizedTextData: [ {{ spriteUniqueId: Wealth, textLocId: GENERIC_FREE }}, {{ spriteUniqueId: Rent, textLocId: INTERFACE_NEW }} ]
children: [ template: Interface/Tooltip ]
)",
                             name, x));
    }
    void Tap(const std::string& target) { game.Play("- tap: " + target + "\n- frames: 4"); }
    static bool IsOpen(const SceneObject& button) { return button.Find("Tooltip")->IsActiveSelf(); }
};

TEST_F(TooltipsTest, OneIsOpenUntilTheNextTouch) {
    SceneObject& first = AddTooltip("FirstHelp", -200);
    SceneObject& second = AddTooltip("SecondHelp", 200);
    // Gives the last tap a target that is no tooltip button.
    Author("{ name: Ground, components: [ UiRect, Touchable ] }");
    game.Wait(0.3);
    Tap("FirstHelp");
    EXPECT_TRUE(IsOpen(first));
    // The rows are made in the callback of the icon library, so the test waits for their text.
    game.Play("- wait for: { text: Free, in: FirstHelp/Tooltip/Rows }");
    Tap("SecondHelp");
    EXPECT_FALSE(IsOpen(first));
    EXPECT_TRUE(IsOpen(second));

    Tap("SecondHelp");  // its own button closes it, for good
    EXPECT_FALSE(IsOpen(second));
    Tap("SecondHelp");
    EXPECT_TRUE(IsOpen(second));

    // The touch still closes the second bubble, because the input receiver calls the provider
    // directly. Just the message that would open the first is refused.
    game.Send(DisableTooltipsMessage{});
    Tap("FirstHelp");
    EXPECT_FALSE(IsOpen(first) || IsOpen(second));
    game.Send(EnableTooltipsMessage{});

    Tap("FirstHelp");
    // Disabling unregisters the tooltip, which closes it, and enabling registers it again without
    // opening it.
    first.SetActive(false);
    first.SetActive(true);
    EXPECT_FALSE(IsOpen(first));
    // A tap as its screen goes is no error.
    game.Step(4);
    first.Get<Button>()->Click();
    first.SetActive(false);
    game.Step(2);
    first.SetActive(true);
    Tap("FirstHelp");
    EXPECT_TRUE(IsOpen(first));
    // Destroying the open tooltip must leave the handle able to open another.
    first.Destroy();
    Tap("SecondHelp");
    EXPECT_TRUE(IsOpen(second));
    Tap("Ground");
    EXPECT_FALSE(IsOpen(second));
}

}  // namespace
}  // namespace Velmora
