/*
 * Checks the two widgets on authored objects: a label changes its style on call and back, and an
 * object shrinks to its viewport's share of the reference screen. Each case builds its own small
 * screen and lets the game run before it reads a scale, because ScaleFitInViewport sets it in
 * OnStart.
 */
#include "spare/store/views/widgets/decorations.h"
#include "engine/ui/label.h"
#include "engine/ui/ui_rect.h"
#include "ui/testing/widget_test.h"

namespace Velmora {
namespace {

using StoreDecorations = WidgetTest;

TEST_F(StoreDecorations, AnObjectShrinksWithItsViewportAndATextSwapsItsStyle) {
    SceneObject& root = Author(R"(
name: Half
components: [ UiRect: { size: [640, 720] } ]
children:
  - name: Viewport
    components: [ UiRect: { at: Fill } ]
    children:
      - { name: Wide, components: [ UiRect, ScaleFitInViewport: { parentViewport: .., fitWidth: true } ] }
      - { name: High, components: [ UiRect, ScaleFitInViewport: { parentViewport: .., fitHeight: true } ] }
  - name: Tab
    components:
      - UiRect
      - Label: { style: Body }
      - FontMaterialSwap: { textLabel: ., regularTextMaterial: Body, selectedTextMaterial: Title }
)");
    game.Wait(0.1);
    // The viewport fills 640 of the reference's 1280 units, hence 0.5; the height isn't looked at.
    EXPECT_FLOAT_EQ(root.Find("Viewport/Wide")->GetTransform().LocalScale().x, 0.5f);
    EXPECT_FLOAT_EQ(root.Find("Viewport/High")->GetTransform().LocalScale().x, 1);

    root.GetBelow<FontMaterialSwap>()->SetSelectedMaterial();
    // The font size shows which style is on: 36 is Title's and 22 is Body's.
    EXPECT_EQ(root.GetBelow<Label>()->FontSize(), 36);
    root.GetBelow<FontMaterialSwap>()->SetRegularMaterial();
    EXPECT_EQ(root.GetBelow<Label>()->FontSize(), 22);
}

TEST_F(StoreDecorations, ALabelSwapsItsStyleAndContentShrinksWithItsViewport) {
    SceneObject& tab = Author(R"({ name: Tab, components: [UiRect, Label: { style: Strong },
        FontMaterialSwap: { textLabel: ".", regularTextMaterial: Strong, selectedTextMaterial: OnDark }] })");
    // Kept before the swap, so that the way back can be compared with what the label started with.
    const auto regular = tab.Get<Label>()->Style();
    tab.Get<FontMaterialSwap>()->SetSelectedMaterial();
    EXPECT_NE(tab.Get<Label>()->Style(), regular);
    tab.Get<FontMaterialSwap>()->SetRegularMaterial();
    EXPECT_EQ(tab.Get<Label>()->Style(), regular);

    // The screen is half as wide as the reference, and higher.
    for (const auto& [fit, scale] : {std::pair("fitWidth", 0.5f), std::pair("fitHeight", 1.0f)}) {
        // Only the named side is asked for. The height's share is above 1 here and is capped,
        // since content is never enlarged.
        SceneObject& screen =
            Author(std::string(R"({ name: Screen, components: [UiRect: { size: [640, 900] }],
            children: [{ name: Viewport, components: [UiRect: { at: Fill }], children: [{ name: Content,
            components: [UiRect, ScaleFitInViewport: { parentViewport: "..", )") +
                   fit + ": true }] }] }] }");
        game.Step(2);
        EXPECT_NEAR(screen.Find("Viewport/Content")->GetTransform().LocalScale().x, scale, 0.001f) << fit;
    }
}

}  // namespace
}  // namespace Velmora
