#pragma once

#include <functional>
#include <span>

#include "engine/graphics/bitmap.h"
#include "engine/maths/shapes.h"

namespace Velmora {

// A flat shape, known by how far any point is from its edge (negative inside). Shapes combine: a | b is both
// together, a & b what they share, a - b is a without b.
class Shape {
public:
    using Distance = std::function<float(const Vector2&)>;
    explicit Shape(Distance distance) : distance(std::move(distance)) {}
    float operator()(const Vector2& point) const { return distance(point); }

    static Shape Circle(const Vector2& center, float radius);
    static Shape Box(const Vector2& center, const Vector2& size, float rounding = 0);
    static Shape Line(const Vector2& from, const Vector2& to, float width);  // with round ends
    static Shape Polygon(std::span<const Vector2> corners, float rounding = 0);
    static Shape Polygon(std::initializer_list<Vector2> corners, float rounding = 0) {
        return Polygon(std::span(corners.begin(), corners.size()), rounding);
    }
    static Shape Star(const Vector2& center, float radius, int points = 5, float inner = 0.5f,
                      float rounding = 3);
    static Shape Arc(const Vector2& center, float radius, float from, float to,
                     float width);  // degrees, against the clock from the right

    Shape Moved(const Vector2& by) const;
    Shape Turned(float degrees, const Vector2& around = {50, 50}) const;  // against the clock
    Shape Grown(float by) const;       // a negative number makes it smaller
    Shape Outline(float width) const;  // a band around the edge
    friend Shape operator|(const Shape& a, const Shape& b);
    friend Shape operator&(const Shape& a, const Shape& b);
    friend Shape operator-(const Shape& a, const Shape& b);

private:
    Distance distance;
};

// Draws shapes into a picture, smoothly. Icons are drawn on a field of 100 by 100, whatever their size in
// pixels; y points up.
class Drawing {
public:
    explicit Drawing(int pixels)
        : Drawing({pixels, pixels}, static_cast<float>(pixels) / (100 + 2 * Margin)) {
        margin = Margin;
    }
    Drawing(const Vector2Int& pixels, float pixelsPerUnit);

    Drawing& Fill(const Shape& shape, const Color& color) { return Fill(shape, color, color); }
    Drawing& Fill(const Shape& shape, const Color& top, const Color& bottom);
    // A soft shadow or glow of the shape.
    Drawing& Blur(const Shape& shape, const Color& color, float softness);

    // The look of the game's icons: a dark edge, a body that is lighter at the top, a gleam. Edge 0 has none.
    Drawing& Sticker(const Shape& shape, const Color& color, float edge = 5);

    // The finished picture. Clear pixels take the colour of their neighbours, so that no seam shows when it
    // is drawn smaller or larger.
    Bitmap Finish() const;

private:
    template <class Paint>
    void Draw(const Shape& shape, float reach, const Paint& paint);
    void Blend(int x, int y, const Color& color, float share);

    static constexpr float Margin = 4;  // around the field of an icon, for its dark edge

    Bitmap bitmap;
    float scale;
    float margin = 0;
};

}  // namespace Velmora
