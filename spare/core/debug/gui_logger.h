#pragma once

#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/format.h"
#include "engine/gui/gui_style.h"
#include "engine/maths/shapes.h"

namespace Velmora {

class Gui;

// A text log on the screen, which any developer tool can own. It keeps the last lines, and colours those that
// begin with a known prefix.
class GUILogger {
public:
    struct TintPrefix {
        std::string value;
        Color color = White;
        const std::string& ToString() const { return value; }
    };

    explicit GUILogger(std::size_t maxLogMemory);

    void Log(std::string_view line);
    void Log(const TintPrefix& prefix, std::string_view line) { Log(prefix.value + " " + std::string(line)); }
    template <class First, class... Rest>
    void Log(std::string_view format, const First& first, const Rest&... rest) {
        Log(std::string_view(Format(format, first, rest...)));
    }
    void Log(const std::vector<std::string>& batch);  // leaves room for one more line
    void ClearLog() { lines.clear(); }

    TintPrefix AddTintPrefix(std::string value, const Color& color);
    void ClearTintPrefix(std::string_view value);
    void ClearAllTintPrefix() { tintPrefixes.clear(); }
    TintPrefix GetTintPrefix(int index) const;  // white for none

    void OnGUI(Gui& gui, const Rect& window);

private:
    struct Line {
        int prefix;  // -1 for none
        std::string text;
    };

    const std::size_t maxLogMemory;
    std::deque<Line> lines;
    std::vector<TintPrefix> tintPrefixes;
    float widestLine = 0;
    std::size_t maxOutputLines = 1;
    bool stickyScroll = true;
    Vector2 scrollPosition{0, 0};
    GuiStyle *styleText, *styleBackground;
};

}  // namespace Velmora
