/*
 * Computes box backgrounds pixel by pixel and builds GUI styles around them, kept by key in a
 * Storage that the application holds. Each CreateStyle ends in Cached, which asks Get for the key
 * and runs its maker only when nothing is found, then names the result and hands it to Store.
 * Apart from the plain copy, the makers take border and padding from an SdfBox. Where a box is
 * drawn, CreateTexture must get the same box and border, or the unstretched rim wouldn't fit the
 * picture.
 */
#include "core/debug/gui_style_helper.h"

#include <map>

#include "engine/app/application.h"
#include "engine/graphics/texture.h"

namespace Velmora::GUIStyleHelper {

namespace {

constexpr float PIXEL_PADDING = 1;
constexpr float TEXT_PADDING = 2;

struct Storage {
    // A map leaves its entries in place, so references handed out stay good while other styles are
    // added. The transparent comparison finds a string_view without building a string.
    std::map<std::string, GuiStyle, std::less<>> styles;
};

Edges SameOnAllSides(float size) {
    // The fraction goes after the pixel is added: 2.5 gives 5, and 0 still gives 3.
    const float whole = std::trunc(size + PIXEL_PADDING) + TEXT_PADDING;
    return {whole, whole, whole, whole};
}

// How far a point lies outside of a box around the origin; negative inside.
float Distance(const Vector2& point, const BoxStyle& box) {
    const float roundness = box.roundness.value_or(0);
    // With a size of 12 and a roundness of 2, the point (13, 0) is (3, -10) beyond the inner box,
    // which makes 3 + 0 - 2 = 1.
    const Vector2 beyond = glm::abs(point) - (box.size - roundness);
    return glm::length(glm::max(beyond, Vector2(0))) + std::min(std::max(beyond.x, beyond.y), 0.0f) -
           roundness;
}

// 0 within the box, rising to 1 outside of it.
float OutsideBox(float distance, const BoxStyle& box) {
    // Without a bevel even the smallest positive distance is fully outside, which makes a hard
    // edge. With a bevel of 2, a distance of 1 gives 0.5.
    if (!box.bevel) return std::clamp(std::ceil(distance), 0.0f, 1.0f);
    return std::clamp(*box.bevel > 0 ? distance / *box.bevel : distance, 0.0f, 1.0f);
}

// 0 on the border, 1 away from it. The border's size must be set, as it is read unchecked. It
// reaches to both sides of the outline: a size of 1 covers distances from -1 to 1.
float OutsideBorder(float distance, const BorderStyle& border) {
    const float beyond = std::abs(distance) - *border.size;
    const float bevel = border.bevel.value_or(0);
    return bevel > 0 ? std::clamp(beyond, 0.0f, bevel) / bevel : std::ceil(std::clamp(beyond, 0.0f, 1.0f));
}

std::shared_ptr<Texture> Gradient(BuiltinBackground kind, int width) {
    Bitmap pixels(width, 1);
    for (int x = 0; x < width; ++x) {
        // A single pixel gets 0, which avoids a division by zero; five pixels get 0, 0.25, 0.5,
        // 0.75 and 1.
        const float share = width > 1 ? static_cast<float>(x) / static_cast<float>(width - 1) : 0;
        Color color = Clear;
        if (kind == BuiltinBackground::GradientHue) color = ColorFromHsv({share, 1, 1});
        if (kind == BuiltinBackground::GradientSaturation) color = White.WithAlpha(share);
        if (kind == BuiltinBackground::GradientValue) color = {share, share, share};
        pixels.At(x, 0) = color;
    }
    return std::make_shared<Texture>("Gradient", std::move(pixels), TextureOptions{.mipmaps = false});
}

GuiStyle PlainStyle(const Color& textColor, const SdfBox& box) {
    GuiStyle style;
    style.normal.textColor = textColor;
    style.border = box.RectOffset();
    style.padding = box.Padding();
    style.alignment = Alignment::MiddleCenter;
    return style;
}

}  // namespace

Vector2 SdfBox::RenderSize() const {
    // Leaves room for whatever reaches past the box. A size of 12 with a bevel of 2 and a border
    // of 1 has a rim of 2, so the texture is (12 + 2 + 1) * 2 = 30 pixels wide.
    const float rim = std::max(0.0f, std::max(std::ceil(BorderWidth()), box.bevel.value_or(0)));
    return (box.size + rim + PIXEL_PADDING) * 2.0f;
}

Edges SdfBox::RectOffset() const {
    return SameOnAllSides(
        std::max(2 * BorderWidth(), box.roundness.value_or(0) + box.bevel.value_or(0) + BorderWidth()));
}

Edges SdfBox::Padding() const {
    return SameOnAllSides(
        std::max(2 * BorderWidth(), box.roundness.value_or(0) / 2 + box.bevel.value_or(0) + BorderWidth()));
}

std::shared_ptr<Texture> CreateTexture(const BoxStyle& box, const BorderStyle& border) {
    const Vector2 size = SdfBox{box, border}.RenderSize();
    Bitmap pixels(static_cast<int>(std::ceil(size.x)), static_cast<int>(std::ceil(size.y)));
    for (int y = 0; y < pixels.Height(); ++y) {
        for (int x = 0; x < pixels.Width(); ++x) {
            // Measured from the middle of the pixel to the middle of the texture, since Distance
            // expects a box around the origin.
            const float distance = Distance(Vector2(x, y) + 0.5f - size / 2.0f, box);
            Color color = Lerp(box.color, Clear, OutsideBox(distance, box));
            // The border comes second, so that it covers the box's edge.
            if (border.size) color = Lerp(border.color, color, OutsideBorder(distance, border));
            pixels.At(x, y) = color;
        }
    }
    return std::make_shared<Texture>("Box", std::move(pixels),
                                     TextureOptions{.smooth = false, .mipmaps = false});
}

// ---------------------------------------------------------------------------------------------------------

GuiStyle* Get(std::string_view key) {
    auto& styles = Application::Current().Get<Storage>().styles;
    const auto found = styles.find(key);
    return found == styles.end() ? nullptr : &found->second;
}

GuiStyle& Store(std::string_view key, GuiStyle style) {
    // A known key has its style replaced in place, so those who hold a reference see the new one.
    return Application::Current().Get<Storage>().styles[std::string(key)] = std::move(style);
}

namespace {

template <class Make>
GuiStyle& Cached(std::string_view key, const Make& make) {
    if (GuiStyle* known = Get(key)) return *known;
    GuiStyle style = make();
    style.name = key;
    return Store(key, std::move(style));
}

}  // namespace

GuiStyle& CreateStyle(std::string_view key, const Color& textColor) {
    return Cached(key, [&] { return PlainStyle(textColor, {}); });
}

GuiStyle& CreateStyle(std::string_view key, const Color& textColor, const BoxStyle& box,
                      const BorderStyle& border) {
    return Cached(key, [&] {
        GuiStyle style = PlainStyle(textColor, {box, border});
        style.normal.background = CreateTexture(box, border);
        return style;
    });
}

GuiStyle& CreateStyle(std::string_view key, const Color& textColor, const Color& background) {
    // Half a size of 1 plus the spare pixel makes a texture of 4 by 4, whose outer ring stays
    // clear.
    return CreateStyle(key, textColor, BoxStyle(background, 1));
}

GuiStyle& CreateStyle(std::string_view key, const Color& textColor, const Color& background,
                      const Color& border) {
    // The border lies one pixel to each side of the outline, so the line is two pixels wide in a
    // texture of 10 by 10.
    return CreateStyle(key, textColor, BoxStyle(background, 3), {border, 1});
}

GuiStyle& CreateStyle(std::string_view key, const Color& textColor, BuiltinBackground background, int width) {
    return Cached(key, [&] {
        GuiStyle style = PlainStyle(textColor, {});
        style.normal.background = Gradient(background, width);
        return style;
    });
}

GuiStyle& CreateStyle(std::string_view key, const GuiStyle& other) {
    // Copied when the key is first asked for; later changes to the other style don't reach this
    // one.
    return Cached(key, [&] { return other; });
}

GuiStyle& CreateStyle(std::string_view key, const GuiStyle& other, const Color& textColor,
                      const BoxStyle& box, const BorderStyle& border) {
    return Cached(key, [&] {
        GuiStyle style = other;
        // Border and padding have to follow the new box, as those of the other style were measured
        // for its own background.
        style.normal = {CreateTexture(box, border), textColor};
        style.border = SdfBox{box, border}.RectOffset();
        style.padding = SdfBox{box, border}.Padding();
        return style;
    });
}

}  // namespace Velmora::GUIStyleHelper
