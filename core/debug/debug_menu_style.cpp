/*
 * Builds the styles of the menu out of box textures and keeps their letters in step with the
 * screen. The constructor needs the font first, and the titles before the toggle, which starts
 * from the closed title and takes its width. Styles passed through Manage get the font and are
 * listed in proxies, the list that VerifyFontSize goes through. The scrollbars and sliders stay
 * out of it.
 */
#include "core/debug/debug_menu_style.h"

#include "core/debug/gui_style_helper.h"
#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/base/enum.h"
#include "engine/base/format.h"
#include "engine/graphics/font.h"
#include "engine/graphics/texture.h"
#include "engine/gui/gui.h"
#include "engine/maths/rounding.h"

namespace Velmora {

using namespace GUIStyleHelper;

namespace {

constexpr char ContextKey[] = "DebugMenuService.DebugMenuContext";
constexpr int FontSize = 16;  // that the text settings go by

std::string Key(std::string_view suffix) {
    return ContextKey + std::string(suffix);
}

Color FromHsv(float degrees, float saturation, float value) {
    return ColorFromHsv({degrees / 360, saturation, value});
}

// Alpha stays as it is and nothing is clamped here: palePink starts with a red of 1 and ends at
// 1.2.
Color Scaled(const Color& color, float factor) {
    return {color.r * factor, color.g * factor, color.b * factor, color.a};
}

struct BoxLook {
    Color textColor;
    Color color;
    float bevel;
};

// A control with a box for each of normal, hover and active.
GuiStyle& BoxedStyle(std::string_view key, Alignment alignment, const BoxLook (&looks)[3], float size,
                     float roundness, const BorderStyle& border) {
    const auto box = [&](const BoxLook& look) { return BoxStyle(look.color, size, roundness, look.bevel); };
    GuiStyle& style = CreateStyle(key, looks[0].textColor, box(looks[0]), border);
    style.alignment = alignment;
    style.hover = {CreateTexture(box(looks[1]), border), looks[1].textColor};
    style.active = {CreateTexture(box(looks[2]), border), looks[2].textColor};
    return style;
}

}  // namespace

std::shared_ptr<Font> DebugMenuStyle::LoadFont() {
    Assets& assets = Application::Current().Get<Assets>();
    constexpr char name[] = "Debug/consola";
    return assets.Has<Font>(name) ? assets.Get<Font>(name) : Font::Load(name);
}

DebugMenuStyle::DebugMenuStyle(const Gui& gui) : font(LoadFont()) {
    // A font with a line height of 1.17 gives round(18.72) = 19, and the padding of 20 makes a
    // line of 39.
    fontLineHeight = std::round(font->LineHeight() * FontSize);
    lineHeight = fontLineHeight + static_cast<float>(settings.linePadding);

    background =
        Manage(CreateStyle(Key(".Background"), Black, BoxStyle(Black.WithAlpha(0.8f), 3), {Black, 1}));
    const Color paleBlue = FromHsv(207, 0.1f, 1), palePink = Scaled(FromHsv(355, 0.19f, 1), 1.2f);
    const BorderStyle black{Black, 1};
    close = Manage(BoxedStyle(Key(".Close"), Alignment::MiddleCenter,
                              {{Black, White, 2},
                               {White, FromHsv(354, 0.92f, 0.9f), 1},
                               {White, Scaled(FromHsv(355, 0.53f, 0.94f), 1.2f), 1}},
                              12, 2, black),
                   2);
    extend = Manage(BoxedStyle(Key(".Extend"), Alignment::MiddleCenter,
                               {{Black, White, 2}, {Black, paleBlue, 1}, {Black, palePink, 1}}, 12, 2, black),
                    2);
    inputField =
        Manage(BoxedStyle("DebugMenuService.InputField", Alignment::MiddleLeft,
                          {{Black, {0.5f, 0.5f, 0.5f}, 2}, {Black, paleBlue, 1}, {Black, palePink, 1}}, 12, 2,
                          black),
               1.5f);
    MakeTitles();
    MakeProgressBars();
    MakeLabels();
    MakeToggle();
    MakeSliders();
    button = Manage(BoxedStyle(Key(".Button"), Alignment::MiddleLeft,
                               {{White, FromHsv(0, 0, 0.14f), 2},
                                {White, FromHsv(240, 0.01f, 0.22f), 1},
                                {White, FromHsv(210, 0.01f, 0.39f), 1}},
                               12, 2, {White, 1}));
    button->onNormal = button->active;  // chosen in a grid
    // Copies, so the thickness that VerifyFontSize sets leaves the bars of the gui as they were.
    verticalScrollbar = gui.verticalBar;
    horizontalScrollbar = gui.horizontalBar;
    // Comes last because it sizes only what Manage has listed by now. currentFontSize is still 0
    // and the computed size at least 1, so this first call always gets past the early return. A
    // style managed later would wait for the next change of size.
    VerifyFontSize(gui.ScreenSize());
}

GuiStyle* DebugMenuStyle::Manage(GuiStyle& style, float fontSizeMultiplier) {
    style.font = font;
    proxies.push_back({&style, fontSizeMultiplier});
    return &style;
}

void DebugMenuStyle::MakeTitles() {
    for (std::size_t i = 0; i < titles.size(); ++i) {
        Color color = i == 0 ? FromHsv(240, 0.43f, 0.6f) : FromHsv(24, 0.8f, 0.8f);
        float size = 12, roundness = 8;
        if (i >= PAGE_INDEX) {
            // Titles 2 to 10 stand for depths 0 to 8, and deeper ones get darker and less round.
            // Depth 3 has the hue 13 + 399 = 412, which wraps to 52, a share of 0.7, a value of
            // 0.51 and a roundness of 4.2.
            const float depth = static_cast<float>(i - PAGE_INDEX), share = 1 - depth / 10;
            // Far apart on the circle, so that neighbours differ.
            color = FromHsv(std::fmod(13 + 133 * depth, 360.0f), 0.43f, 0.3f + 0.3f * share);
            size = 10;
            roundness = 6 * share;
        }
        titles[i] = Manage(
            BoxedStyle(Format("{0}.Title[{1}]", ContextKey, i), Alignment::MiddleLeft,
                       {{White, color, 2}, {White, Scaled(color, 1.2f), 2}, {White, Scaled(color, 0.6f), 2}},
                       size, roundness, {}));
    }
}

void DebugMenuStyle::MakeProgressBars() {
    const BoxStyle boxes[] = {{{0.5f, 0.5f, 0.5f}, 12, 2, 2}, {White, 12, 2, 2}, {White, 12, 0, 0}};
    for (int i = 0; i < 3; ++i) {
        // The multiplier of 0 makes VerifyFontSize fall back to FontSize, so these stay at 16 on
        // every screen.
        progressBars[i] = Manage(CreateStyle(Format("{0}.ProgressBar{1}", ContextKey, i), Black, boxes[i],
                                             {i == 1 ? Clear : Black, 1}),
                                 0);
        progressBars[i]->alignment = Alignment::MiddleLeft;
    }
}

void DebugMenuStyle::MakeLabels() {
    const Alignment alignments[] = {Alignment::MiddleLeft, Alignment::MiddleCenter, Alignment::MiddleRight};
    for (int i = 0; i < 6; ++i) {
        const Alignment alignment = alignments[i % 3];
        GuiStyle& label = CreateStyle(
            Format("{0}.{1}.{2}", ContextKey, EnumName(alignment), i < 3 ? "Normal" : "Bold"), White);
        label.alignment = alignment;
        label.isBold = i >= 3;
        label.readsTags = true;
        // Half above and half below add up to the linePadding that lineHeight includes. The
        // division is between ints, so 20 gives 10 and 21 would too. It is read once, here: a
        // later change of the setting doesn't reach the labels.
        const float padding = static_cast<float>(settings.linePadding / 2);
        label.padding = {.bottom = padding, .top = padding};
        labels[i] = Manage(label);
    }
}

void DebugMenuStyle::MakeToggle() {
    const Color off{0.6f, 0.1f, 0.1f}, on{0.4f, 0.7f, 0.4f};
    const auto look = [](const Color& color, const Color& border) {
        return GuiStyle::Look{CreateTexture(BoxStyle(color, 10, 3, 2), {border, 1}), White};
    };
    GuiStyle& style = CreateStyle(Key(".Toggle"), *titles[0]);
    // The box stands at the left end, the text beside it.
    const float width = static_cast<float>(titles[0]->active.background->Width());
    // The left border and the left padding share one width and have to change together, or the
    // text no longer starts where the box ends.
    style.border = {.left = width, .bottom = 6, .right = 0, .top = 6};
    style.padding = {.left = width};
    style.overflow = {.bottom = 3, .top = 3};
    style.normal = look(Scaled(off, 0.4f), Scaled(off, 1.2f));
    style.onNormal = look(on, Scaled(on, 0.6f));
    style.hover = look(Scaled(off, 0.7f), Scaled(off, 1.2f));
    style.onHover = look(Scaled(on, 1.2f), Scaled(on, 0.6f));
    // While pressed, the toggle shows the fill of the state it would change to, but keeps the
    // border of the one it is in. onActive does the same the other way round.
    style.active = look(Scaled(on, 1.2f), Scaled(off, 1.2f));
    style.onActive = look(Scaled(off, 0.7f), Scaled(on, 0.6f));
    toggle = Manage(style);
}

void DebugMenuStyle::MakeSliders() {
    GuiStyle& bar = CreateStyle(Key(".sliders[0]"), White, BoxStyle(Black, 6, 2, 2), {White, 0.5f});
    bar.overflow = {.left = -2, .right = -2};
    bar.padding.top = bar.padding.bottom = -1;
    const Color grey{0.5f, 0.5f, 0.5f};
    GuiStyle& thumb =
        BoxedStyle(Key(".sliders[1]"), Alignment::MiddleCenter,
                   {{White, grey, 2}, {White, Scaled(grey, 1.2f), 2}, {White, Scaled(grey, 0.6f), 2}}, 10, 6,
                   {White, 1, 1});
    thumb.border = {.left = 7, .right = 7};
    thumb.padding = {.left = 20, .bottom = 13, .right = 20, .top = 13};
    sliders = {&bar, &thumb};
}

void DebugMenuStyle::VerifyFontSize(const Vector2& screen) {
    // Both bars go by the width, 48 for a screen 1920 wide, and are set before the early return,
    // so they follow the screen even when the letters keep their size.
    verticalScrollbar.fixedWidth = horizontalScrollbar.fixedHeight = std::round(screen.x * 0.025f);
    // By the shorter side: on a phone held upright, letters made for its height would leave no room for
    // words.
    const float side = std::min(screen.x, screen.y);
    // With a side of 1080 and a fontLineHeight of 19, 1080 / 19 / 15 * 10 is about 37.9, so the
    // size is 38. The lower limit of 1 covers a screen that is tiny or has no size yet.
    const int size =
        std::max(1, Round<int>(side / fontLineHeight / static_cast<float>(settings.validLineCount) *
                               static_cast<float>(settings.fontSize)));
    if (size == currentFontSize) return;
    currentFontSize = size;
    for (const GUIStyleProxy& proxy : proxies) {
        // Halves go to the even number in the default rounding mode: at size 15 the input field's
        // 22.5 becomes 22.
        const float scaled = std::nearbyint(static_cast<float>(size) * proxy.fontSizeMultiplier);
        proxy.style->fontSize = scaled > 0 ? scaled : FontSize;
    }
}

}  // namespace Velmora
