/*
 * Follows a text as it is revealed letter by letter, and taps two links to see that only the web
 * address reaches the device.
 */
#include "spare/ui/text/label_effects.h"
#include "engine/device/device.h"
#include "ui/testing/widget_test.h"

namespace Velmora {
namespace {

using LabelEffects = WidgetTest;

TEST_F(LabelEffects, TypeTheTextAndOpenOnlyWebLinks) {
    SceneObject& typed =
        Author("{ name: Typed, components: [ Label: { text: <s>abc</s> }, TextRevealAnimationComponent ] }");
    const auto reveal = typed.Get<TextRevealAnimationComponent>();
    reveal->StartAnimation();
    game.Step(1, 0.2);
    // 0.2 is four times the default interval, yet one frame shows one letter; the tags don't
    // count.
    EXPECT_EQ(typed.Get<Label>()->ShownText(), "a");
    game.StepUntil([&] { return reveal->IsAnimationFinished(); }, 1);
    EXPECT_EQ(typed.Get<Label>()->ShownText(), "abc");

    for (const std::string address : {"https://example.org/terms", "file:///secret"}) {
        SceneObject& link = Author("{ name: Link, components: [ Label: { text: '<link=\"" + address +
                                   "\">Terms</link>' }, HyperlinkOpener ] }");
        // The refused address is expected in the log.
        if (address.starts_with("file")) ExpectLog("file:///secret");
        game.Play("- tap: [640, 360]");
        // The next link is tapped at the same point.
        link.Destroy();
    }
    EXPECT_EQ(game.GetApplication().Get<Device>().openedAddresses,
              std::vector<std::string>{"https://example.org/terms"});
}

}  // namespace
}  // namespace Velmora
