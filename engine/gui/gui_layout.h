#pragma once

#include <limits>
#include <memory>
#include <vector>

#include "engine/maths/shapes.h"

namespace Velmora {

// What a control wants of the row or column that it stands in.
struct GuiSpace {
    Vector2 size{0, 0};
    bool growsWide = true;   // takes its share of what is free
    bool growsHigh = false;  //
    float mostWidth = std::numeric_limits<float>::max();
};

// How much of a scroll view's content can be seen at once: its size without the bars that it needs.
Vector2 GuiViewSize(const Vector2& whole, const Vector2& content, float barWidth, bool alwaysShowsBars);

// Rows and columns for Gui. The first pass over all calls collects how much room everything wants; later
// ones, with the same calls, hear where it is.
class GuiLayout {
public:
    void Begin(bool collects);

    void BeginArea(const Vector2& size);  // a column
    void BeginRow() { Open(Kind::Row); }
    void BeginColumn() { Open(Kind::Column); }
    struct Scroll {
        Rect rect;
        Vector2 content;
    };
    Scroll BeginScroll(float barWidth);  // a column on as much room as there is
    void End();

    Rect Add(const GuiSpace& space);

private:
    enum class Kind { Control, Row, Column, Area, Scroll };
    struct Part {
        Kind kind;
        GuiSpace space;
        Rect rect;
        Vector2 content{0, 0};  // of a scroll view
        float barWidth = 0;
        std::vector<std::unique_ptr<Part>> parts;
        std::size_t next = 0;
    };
    Part& Next(Kind kind);
    Part& Open(Kind kind);
    static void Measure(Part& part);
    static void Arrange(Part& part, const Rect& rect);

    bool isCollecting = true;
    Part screen{Kind::Area, {}, {}};
    std::vector<Part*> open;
};

}  // namespace Velmora
