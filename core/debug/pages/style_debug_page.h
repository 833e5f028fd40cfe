/*
 * Lets one of the menu's styles be picked from a grid and edited with sliders. The inspector works
 * on the style itself through a pointer, so the page changes its own look as well.
 */
#pragma once

#include "core/debug/debug_menu_page.h"
#include "core/debug/style_inspectors.h"

namespace Velmora {

// The menu's own styles, to be changed on the spot.
class StyleDebugPage : public DebugMenuPage {
public:
    StyleDebugPage() : DebugMenuPage("Menu styles") {}

    void Draw(DebugMenuContext& context) override {
        const DebugMenuStyle& style = context.Style();
        // In the same order as the names in the grid below, whose answer is the index into this
        // array.
        GuiStyle* const styles[] = {style.button, style.toggle, style.inputField, style.titles[0],
                                    style.labels[0]};
        inspector.style =
            styles[context.AddSelectionGrid("style", {"Button", "Toggle", "Input", "Title", "Label"})];
        // Only after the style is set, since the inspector dereferences it unchecked.
        context.Draw(inspector);
    }

private:
    struct Inspector : DebugField {
        void OnGUI(DebugMenuContext& context) override { StyleDebug::DrawStyleDebug(context, *style); }
        GuiStyle* style = nullptr;
    };
    Inspector inspector;
};

}  // namespace Velmora
