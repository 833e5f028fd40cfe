#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/gui/gui_style.h"

// Styles for developer tools, without any picture file: each background is a box with round corners, a soft
// edge (bevel) and a border, computed into a small texture that keeps its rim when it is stretched. A style
// is made once for each key and shared by all who ask for it.
//
//   const BoxStyle box(White, 12, 2, 2);
//   GuiStyle& button = GUIStyleHelper::CreateStyle("Cheats.Button", Black, box, {Black, 1});
namespace Velmora::GUIStyleHelper {

struct BorderStyle {
    Color color = Clear;
    std::optional<float> size;
    std::optional<float> bevel;
};

struct BoxStyle {
    BoxStyle() = default;
    BoxStyle(const Color& color, float size, std::optional<float> roundness = {},
             std::optional<float> bevel = {})
        : BoxStyle(color, Vector2(size), roundness, bevel) {}
    BoxStyle(const Color& color, const Vector2& size, std::optional<float> roundness = {},
             std::optional<float> bevel = {})
        : color(color), size(size), roundness(roundness), bevel(bevel) {}

    Color color = Clear;
    Vector2 size{1, 1};  // half its width and height, in pixels
    std::optional<float> roundness;
    std::optional<float> bevel;
};

struct SdfBox {
    BoxStyle box;
    BorderStyle border;

    Vector2 RenderSize() const;  // of the texture
    Edges RectOffset() const;    // what isn't stretched
    Edges Padding() const;

private:
    float BorderWidth() const { return border.size.value_or(0) + border.bevel.value_or(0); }
};

std::shared_ptr<Texture> CreateTexture(const BoxStyle& box, const BorderStyle& border = {});

// A known key answers its style as it is, whatever else is asked for.
GuiStyle& CreateStyle(std::string_view key, const Color& textColor);
GuiStyle& CreateStyle(std::string_view key, const Color& textColor, const BoxStyle& box,
                      const BorderStyle& border = {});
GuiStyle& CreateStyle(std::string_view key, const Color& textColor, const Color& background);
GuiStyle& CreateStyle(std::string_view key, const Color& textColor, const Color& background,
                      const Color& border);

enum class BuiltinBackground { GradientHue, GradientSaturation, GradientValue, MAX };
GuiStyle& CreateStyle(std::string_view key, const Color& textColor, BuiltinBackground background, int width);

// Like another style in everything else.
GuiStyle& CreateStyle(std::string_view key, const GuiStyle& other);
GuiStyle& CreateStyle(std::string_view key, const GuiStyle& other, const Color& textColor,
                      const BoxStyle& box, const BorderStyle& border = {});

GuiStyle* Get(std::string_view key);
GuiStyle& Store(std::string_view key, GuiStyle style);

}  // namespace Velmora::GUIStyleHelper
