#pragma once

#include <array>
#include <vector>

#include "engine/gui/gui_style.h"

namespace Velmora {

class Gui;

// The look of the developer menu. Its letters follow the size of the screen: so many lines are to fit.
class DebugMenuStyle {
public:
    static constexpr int TITLE_COUNT = 3, CATEGORY_COUNT = 8, PAGE_INDEX = 2;

    explicit DebugMenuStyle(const Gui& gui);

    static std::shared_ptr<Font> LoadFont();  // all letters as wide as each other
    void VerifyFontSize(const Vector2& screen);
    float LineHeight() const { return lineHeight; }

    struct TextSettings {
        int fontSize = 10;
        int linePadding = 20;
        int validLineCount = 15;  // that fit the screen
    };
    TextSettings settings;

    // Shared, see GUIStyleHelper. They stay where they are.
    GuiStyle *background, *close, *extend, *inputField, *button, *toggle;
    std::array<GuiStyle*, TITLE_COUNT + CATEGORY_COUNT> titles;  // closed, open, then categories by depth
    std::array<GuiStyle*, 6> labels;                             // left, centre, right; the same in bold
    std::array<GuiStyle*, 2> sliders;                            // bar, thumb
    std::array<GuiStyle*, 3> progressBars;                       // background, fill, square
    GuiStyle verticalScrollbar, horizontalScrollbar;

private:
    struct GUIStyleProxy {
        GuiStyle* style;
        float fontSizeMultiplier;
    };
    GuiStyle* Manage(GuiStyle& style, float fontSizeMultiplier = 1);
    void MakeTitles();
    void MakeProgressBars();
    void MakeLabels();
    void MakeToggle();
    void MakeSliders();

    std::shared_ptr<Font> font;
    float fontLineHeight;
    float lineHeight = 80;
    int currentFontSize = 0;
    std::vector<GUIStyleProxy> proxies;
};

}  // namespace Velmora
