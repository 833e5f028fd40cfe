/*
 * Two inspectors made of sliders. One edits the numbers of a box, kept in the application, and
 * shows the texture that GUIStyleHelper computes from them along with code to copy. The other
 * writes straight into the edges of a given style. Both go through Slider, which changes the value
 * it is given and snaps it to a step.
 */
#include "core/debug/style_inspectors.h"

#include "core/debug/debug_menu_context.h"
#include "core/debug/gui_style_helper.h"
#include "engine/app/application.h"
#include "engine/base/format.h"
#include "engine/graphics/texture.h"
#include "engine/gui/gui.h"

namespace Velmora {

namespace {

// Kept for the whole run.
struct TextureDebugData {
    float zoomLevel = 10;
    double seconds = 0.4;  // until the preview is made anew
    std::shared_ptr<Texture> texture;
    float size = 24;
    float roundness = 0, bevel = 0, borderSize = 0, borderBevel = 0;  // 0 is none
};

void Slider(DebugMenuContext& context, std::string_view text, float& value, float least, float most,
            float step = 1) {
    Gui& gui = context.GetGui();
    const DebugMenuStyle& style = context.Style();
    gui.Label(text, *style.labels[0]);
    gui.Slider(gui.Place({style.sliders[1]->SizeOf({})}), value, least, most, *style.sliders[0],
               *style.sliders[1]);
    // With a step of 0.5, 3.3 becomes 3.5. This happens on every call, whether or not the slider
    // was moved.
    value = std::nearbyint(value / step) * step;
}

void OptionalSlider(DebugMenuContext& context, std::string_view title, float& value, float step) {
    // The title drops the fraction, so 2.5 is shown as 2.
    Slider(context, Format("{0} {1}", title, static_cast<int>(value)), value, 0, 32, step);
}

// The exact comparison works because Slider has snapped the value. None differs from 0: a box
// without a bevel has a hard edge, while a bevel of 0 still fades over one pixel.
std::optional<float> Optional(float value) {
    return value == 0 ? std::nullopt : std::optional(value);
}

std::string Code(float value) {
    return value == 0 ? "null" : ToText(value);
}

}  // namespace

void TextureDebug::DrawTextureDebug(DebugMenuContext& context) {
    Gui& gui = context.GetGui();
    auto& data = Application::Current().Get<TextureDebugData>();
    const Vector2 screen = gui.ScreenSize();
    const float width = std::floor(screen.x / 3);
    // The right third of the screen: at a width of 1920 it starts at 1280 and is 640 wide.
    const Rect panel{{screen.x - width, 0}, {width, screen.y}};
    gui.Label(panel, {}, *context.Style().background);
    gui.BeginArea(panel);
    Slider(context, Format("Zoom level {0}", data.zoomLevel), data.zoomLevel, 1, 10);
    // Counted in the drawing pass alone, as this runs for other passes too and would count the
    // same frame again. Unscaled time keeps it going when the game is slowed down or paused.
    if (gui.Pass() == GuiPass::Draw) data.seconds -= Application::Current().GetClock().UnscaledDeltaTime();
    if (data.seconds < 0) {
        data.seconds = 0.4;
        // Dropping the texture makes the code below the sliders compute it again, with their
        // newest values. Doing so at intervals spares a computation of every pixel on each call.
        data.texture = nullptr;
    }
    Slider(context, Format("SIZE {0} / {1}", static_cast<int>(data.size), static_cast<int>(data.size)),
           data.size, 1, 32);
    OptionalSlider(context, "Roudness", data.roundness, 1);
    OptionalSlider(context, "Bevel", data.bevel, 0.5f);
    OptionalSlider(context, "Border size", data.borderSize, 0.5f);
    OptionalSlider(context, "Border bevel", data.borderBevel, 1);
    if (!data.texture) {
        data.texture =
            GUIStyleHelper::CreateTexture({White, data.size, Optional(data.roundness), Optional(data.bevel)},
                                          {Black, Optional(data.borderSize), Optional(data.borderBevel)});
    }
    // The 8 are a frame of 4 on each side. A size of 24 with nothing else gives a texture of 50
    // pixels, so at zoom 10 the preview asks for 508.
    Rect preview = gui.Place({data.texture->Size() * data.zoomLevel + 8.0f, false});
    preview.size = Vector2(std::min(preview.size.x, preview.size.y));
    gui.Fill(preview, {0, 1, 1});
    preview = {preview.position + 4.0f, preview.size - 8.0f};
    // Shows through wherever the texture is clear, which makes its soft edge and spare rim
    // visible.
    gui.Fill(preview, {1, 0, 1});
    gui.Picture(preview, data.texture);
    gui.Label("Style code", *context.Style().labels[0]);
    gui.Label(Format("var myBoxStyle = new GUIStyleHelper.BoxStyle(Color.white, {0}, {1}, {2});\n", data.size,
                     Code(data.roundness), Code(data.bevel)) +
                  "var myBorderStyle = new GUIStyleHelper.BorderStyle(Color.white, " + Code(data.borderSize) +
                  ", " + Code(data.borderBevel) + ");",
              *context.Style().labels[0]);
    gui.EndArea();
}

void StyleDebug::DrawStyleDebug(DebugMenuContext& context, GuiStyle& style) {
    constexpr float Most = 40;
    // Pointers into the style, so that moving a slider takes effect at once.
    const std::pair<const char*, Edges*> groups[] = {
        {"Border", &style.border}, {"Overflow", &style.overflow}, {"Padding", &style.padding}};
    for (const auto& [name, edges] : groups) {
        const std::string title = Format("{0} left {1}, right {2}, top {3}, bottom {4}", name, edges->left,
                                         edges->right, edges->top, edges->bottom);
        bool isFirst = true;
        for (float* edge : {&edges->left, &edges->right, &edges->top, &edges->bottom}) {
            // The title names all four edges, so it stands above the first slider only. The step
            // of 1 turns fractional edges into whole ones as soon as they are shown.
            Slider(context, isFirst ? title : "", *edge, -Most, Most);
            isFirst = false;
        }
    }
}

}  // namespace Velmora
