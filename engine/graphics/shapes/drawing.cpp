/*
 * Describes flat shapes as functions of distance and paints them into a bitmap with smooth edges.
 * Making, moving or joining shapes only wraps closures around copies of other closures, so nothing
 * is worked out until a Drawing asks about a point. Fill and Blur give Draw a small paint
 * function, Draw hands it distances in pixels, and Blend lays the colour over what is there. Calls
 * therefore go from back to front, with Finish last.
 */
#include "engine/graphics/shapes/drawing.h"

#include "engine/graphics/shapes/palette.h"

namespace Velmora {

namespace {

Vector2 Rotate(const Vector2& point, float degrees) {
    const float angle = glm::radians(degrees), c = std::cos(angle), s = std::sin(angle);
    return {point.x * c - point.y * s, point.x * s + point.y * c};
}

}  // namespace

Shape Shape::Circle(const Vector2& center, float radius) {
    return Shape([=](const Vector2& p) { return glm::length(p - center) - radius; });
}

// The core shrinks by the rounding and is grown by it again, so the outer size stays. Rounding
// stops at half the shorter side: 57 by 51 with 28.5 gets 25.5.
Shape Shape::Box(const Vector2& center, const Vector2& size, float rounding) {
    rounding = std::min({rounding, size.x / 2, size.y / 2});
    const Vector2 half = size * 0.5f - rounding;
    return Shape([=](const Vector2& p) {
        const Vector2 q = glm::abs(p - center) - half;
        return glm::length(glm::max(q, Vector2(0))) + std::min(std::max(q.x, q.y), 0.0f) - rounding;
    });
}

Shape Shape::Line(const Vector2& from, const Vector2& to, float width) {
    const Vector2 along = to - from;
    // Avoids a division by zero when both ends are the same point, which then gives a round dot.
    const float square = std::max(glm::dot(along, along), 1e-6f);
    return Shape([=](const Vector2& p) {
        const float share = std::clamp(glm::dot(p - from, along) / square, 0.0f, 1.0f);
        return glm::length(p - from - along * share) - width / 2;
    });
}

Shape Shape::Polygon(std::span<const Vector2> corners, float rounding) {
    return Shape([points = std::vector<Vector2>(corners.begin(), corners.end()), rounding](const Vector2& p) {
        float nearest = 1e18f;
        bool inside = false;
        for (std::size_t i = 0, k = points.size() - 1; i < points.size(); k = i++) {
            const Vector2 a = points[i], along = points[k] - a, way = p - a;
            const float square = std::max(glm::dot(along, along), 1e-9f);
            const Vector2 apart = way - along * std::clamp(glm::dot(way, along) / square, 0.0f, 1.0f);
            nearest = std::min(nearest, glm::dot(apart, apart));
            // Counts the edges that a ray to the right crosses; an odd number means inside. The
            // first test also rules out along.y being 0 before the division.
            if ((a.y > p.y) != (points[k].y > p.y) && p.x < a.x + along.x * (p.y - a.y) / along.y)
                inside = !inside;
        }
        return (inside ? -1.0f : 1.0f) * std::sqrt(nearest) - rounding;
    });
}

// Corners alternate between tips and notches, beginning with a tip straight up. Polygon grows
// outward by the rounding, so it is taken off first: radius 31 with rounding 2 puts the corners at
// 29.
Shape Shape::Star(const Vector2& center, float radius, int points, float inner, float rounding) {
    std::vector<Vector2> corners;
    for (int i = 0; i < points * 2; ++i) {
        const float length = (i % 2 ? inner : 1.0f) * (radius - rounding);
        corners.push_back(center +
                          Rotate({0, length}, 180.0f * static_cast<float>(i) / static_cast<float>(points)));
    }
    return Polygon(corners, rounding);
}

Shape Shape::Arc(const Vector2& center, float radius, float from, float to, float width) {
    // The arc is turned until its middle lies on the x axis, then folded in half, so one end
    // stands for both. From 110 to 390 gives half 140 and middle 250.
    const float half = (to - from) / 2, middle = (from + to) / 2;
    const Vector2 end = Rotate({radius, 0}, half);
    return Shape([=](const Vector2& p) {
        Vector2 q = Rotate(p - center, -middle);
        q.y = std::abs(q.y);
        const float angle = glm::degrees(std::atan2(q.y, q.x));
        return (angle <= half ? std::abs(glm::length(q) - radius) : glm::length(q - end)) - width / 2;
    });
}

Shape Shape::Moved(const Vector2& by) const {
    return Shape([self = *this, by](const Vector2& p) { return self(p - by); });
}

Shape Shape::Turned(float degrees, const Vector2& around) const {
    return Shape([self = *this, degrees, around](const Vector2& p) {
        return self(Rotate(p - around, -degrees) + around);
    });
}

Shape Shape::Grown(float by) const {
    return Shape([self = *this, by](const Vector2& p) { return self(p) - by; });
}

Shape Shape::Outline(float width) const {
    return Shape([self = *this, width](const Vector2& p) { return std::abs(self(p)) - width / 2; });
}

Shape operator|(const Shape& a, const Shape& b) {
    return Shape([a, b](const Vector2& p) { return std::min(a(p), b(p)); });
}

Shape operator&(const Shape& a, const Shape& b) {
    return Shape([a, b](const Vector2& p) { return std::max(a(p), b(p)); });
}

Shape operator-(const Shape& a, const Shape& b) {
    // Minimum, maximum and a change of sign never make the distance change faster than before,
    // which the block test in Draw depends on.
    return Shape([a, b](const Vector2& p) { return std::max(a(p), -b(p)); });
}

Drawing::Drawing(const Vector2Int& pixels, float pixelsPerUnit)
    : bitmap(pixels.x, pixels.y), scale(pixelsPerUnit) {}

void Drawing::Blend(int x, int y, const Color& color, float share) {
    const float alpha = color.a * share;
    // Also keeps sum above 0 for the division below.
    if (alpha <= 0) return;
    Color32& pixel = bitmap.At(x, y);
    const Color below = pixel;
    // With alpha 0.5 over a pixel of 0.5, sum is 0.75 and part 0.67, so the new colour weighs
    // twice as much as the old.
    const float sum = alpha + below.a * (1 - alpha), part = alpha / sum;
    Color mixed = Lerp(below, color, part);
    mixed.a = sum;
    pixel = mixed;
}

// Distances change by no more than the way one goes, so one look at the middle of a block settles most
// blocks.
template <class Paint>
void Drawing::Draw(const Shape& shape, float reach, const Paint& paint) {
    constexpr int block = 8;
    for (int top = 0; top < bitmap.Height(); top += block) {
        for (int left = 0; left < bitmap.Width(); left += block) {
            const Vector2 middle = Vector2(left + block / 2, top + block / 2) / scale - margin;
            // A block's corner is about 5.7 pixels from its middle, so a radius of 6 covers it;
            // the extra 1 below leaves room for the smoothed edge.
            const float distance = shape(middle) * scale, radius = block * 0.75f;
            if (distance > radius + reach + 1) continue;
            const bool whole = distance < -radius - reach - 1;
            for (int y = top; y < std::min(top + block, bitmap.Height()); ++y) {
                for (int x = left; x < std::min(left + block, bitmap.Width()); ++x) {
                    const Vector2 point = (Vector2(x, y) + 0.5f) / scale - margin;
                    paint(x, y, point, whole ? -1e6f : shape(point) * scale);
                }
            }
        }
    }
}

Drawing& Drawing::Fill(const Shape& shape, const Color& top, const Color& bottom) {
    // The colours run over the height of the whole picture, not of the shape, so a small shape
    // shows only a part of the range.
    const float height = static_cast<float>(bitmap.Height()) / scale;
    Draw(shape, 0, [&](int x, int y, const Vector2& point, float distance) {
        Blend(x, y, Lerp(bottom, top, point.y / height), std::clamp(0.5f - distance, 0.0f, 1.0f));
    });
    return *this;
}

Drawing& Drawing::Blur(const Shape& shape, const Color& color, float softness) {
    const float reach = softness * scale;
    Draw(shape, reach, [&](int x, int y, const Vector2&, float distance) {
        // The fade is centred on the edge: full at reach pixels inside, half on the edge, gone at
        // reach outside. Softness must be above 0, as it divides here.
        const float share = std::clamp(0.5f - distance / (2 * reach), 0.0f, 1.0f);
        Blend(x, y, color, share * share * (3 - 2 * share));
    });
    return *this;
}

Drawing& Drawing::Sticker(const Shape& shape, const Color& color, float edge) {
    if (edge > 0) Fill(shape.Grown(edge), Shaded(color, 0.6f));
    Fill(shape, Lightened(color, 0.12f), Shaded(color, 0.05f));
    // The shape made smaller by 3, without its copy 4 lower, leaves a thin gleam along the upper
    // edges.
    Fill(shape.Grown(-3) - shape.Grown(-3).Moved({0, -4}), Color{1, 1, 1, 0.45f});
    return *this;
}

Bitmap Drawing::Finish() const {
    Bitmap result = bitmap;
    Vector4 sum(0);
    for (const Color32& pixel : result.Pixels())
        sum += Vector4(pixel.r, pixel.g, pixel.b, 1) * static_cast<float>(pixel.a);
    if (sum.w <= 0) return result;
    // Colours were weighted by alpha and w holds the sum of the alphas, so this gives the mean
    // visible colour. An entirely clear picture has left already.
    sum /= sum.w;
    const Color32 mean(static_cast<std::uint8_t>(sum.x), static_cast<std::uint8_t>(sum.y),
                       static_cast<std::uint8_t>(sum.z), 0);
    for (int y = 0; y < result.Height(); ++y) {
        for (int x = 0; x < result.Width(); ++x) {
            if (bitmap.At(x, y).a > 0) continue;
            result.At(x, y) = mean;
            for (int i = 0; i < 9; ++i) {
                const int nearX = std::clamp(x + i % 3 - 1, 0, result.Width() - 1),
                          nearY = std::clamp(y + i / 3 - 1, 0, result.Height() - 1);
                // Reads the untouched bitmap, not result, so colours spread by one pixel only;
                // clear pixels farther away keep the mean.
                const Color32& near = bitmap.At(nearX, nearY);
                if (near.a > 0) result.At(x, y) = {near.r, near.g, near.b, 0};
            }
        }
    }
    return result;
}

}  // namespace Velmora
