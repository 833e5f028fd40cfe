/*
 * A page of checkboxes, each of which brings up one kind of menu field below it. Draw lays out the
 * boxes and the ticked samples on every call, while the fields, being members, keep their state
 * between calls. The texture inspector takes another path: Draw only notes the current frame, and
 * OnGUI shows the inspector if the noted frame is still the current one. So Draw has to run before
 * OnGUI within a frame.
 */
#pragma once

#include "core/debug/debug_menu_page.h"
#include "core/debug/style_inspectors.h"
#include "engine/gui/gui.h"

namespace Velmora {

// Tries the kinds of fields.
class DebugMenuTestPage : public DebugMenuPage {
public:
    explicit DebugMenuTestPage(std::string title = "Debug menu test") : DebugMenuPage(std::move(title)) {}

    void Draw(DebugMenuContext& context) override {
        // While the container is closed nothing below runs, so the frame isn't noted either and
        // the inspector disappears with the rest.
        if (!container.Draw(context, "Debug page")) return;
        // The order matters: the checkbox is drawn in any case, the sample only when it is ticked.
        if (IsTicked(testTitle, context) && titleField.Draw(context))
            titleEntry.Draw(context, "This title is working");
        if (IsTicked(testCategory, context) && categoryField.Draw(context))
            categoryEntry.Draw(context, "This category is working");
        if (IsTicked(testToggle, context)) {
            toggle.Draw(context, toggle.toggled);
            if (toggle.toggled) toggleEntry.Draw(context, "This toggle is ON");
        }
        if (IsTicked(testFloatSlider, context)) floatSlider.Draw(context);
        if (IsTicked(testIntSlider, context)) intSlider.Draw(context);
        if (IsTicked(showTextureDebug, context))
            textureDebugFrame = Application::Current().GetClock().FrameCount();
    }

    // The inspector has a place of its own on the screen.
    void OnGUI(DebugMenuContext& context) override {
        // Comparing frames instead of keeping a flag means nobody has to switch the inspector off
        // when the page is no longer drawn.
        if (textureDebugFrame == Application::Current().GetClock().FrameCount())
            TextureDebug::DrawTextureDebug(context);
    }

private:
    class TestField : public DebugField {
    public:
        explicit TestField(std::string text) : text(std::move(text)) {}
        bool Visible() const { return visible; }
        void OnGUI(DebugMenuContext& context) override {
            const GuiStyle& style = *context.Style().toggle;
            context.GetGui().Toggle(context.GetGui().Place(text, style), visible, text, style);
        }

    private:
        bool visible = false;
        std::string text;
    };

    static bool IsTicked(TestField& field, DebugMenuContext& context) {
        // Drawn before it is read, so that a click handled here already counts for this call.
        context.Draw(field);
        return field.Visible();
    }

    CategoryField container, categoryField;
    TitleField titleField;
    LabelField titleEntry, categoryEntry, toggleEntry;
    ToggleField toggle{"This test toggle"};
    FloatSliderField floatSlider{"Float slider", {-10, 10, 0}};
    IntSliderField intSlider{"Int slider", {-10, 10, 0}};
    TestField testTitle{"Test title"}, testCategory{"Test category"}, testToggle{"Test toggle"},
        testFloatSlider{"Test float slider"}, testIntSlider{"Test int slider"},
        showTextureDebug{"Show texture debug"};
    // No frame has been noted yet.
    int textureDebugFrame = -1;
};

}  // namespace Velmora
