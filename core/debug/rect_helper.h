#pragma once

#include <span>
#include <vector>

#include "engine/maths/shapes.h"

// Laying out developer screens: cutting strips off a rectangle until nothing is left.
//
//   const auto columns = RectHelper::SplitX(row, {1, RectHelper::FixedSize(100), 3});
namespace Velmora::RectHelper {

// Cut a piece off the lower end and answer it; the source keeps the rest. Of a negative length the piece has
// the source's whole length, and the source keeps that too.
Rect Truncate(Rect& source, float width, float height);
Rect TruncateX(Rect& source, float width);
Rect TruncateY(Rect& source, float height);
// The same at the upper end.
Rect TrimX(Rect& source, float width);
Rect TrimY(Rect& source, float height);
void Trim(Rect& rect, float width, float height);  // only makes it smaller

// Parts by weight: a weight is a share of the free space, a FixedSize a length. All shrink alike when there
// is too little space. What isn't cut off stays in the source.
constexpr float FixedSize(float size) {
    return -size;
}
std::vector<Rect> Split(Rect& source, std::vector<float> widths, std::vector<float> heights);
std::vector<Rect> SplitX(Rect& source, std::vector<float> widths);
std::vector<Rect> SplitY(Rect& source, std::vector<float> heights);
std::vector<Rect> SplitX(Rect& source, int count);
std::vector<Rect> SplitY(Rect& source, int count);
// Turns weights into lengths; answers by how much they had to shrink, or 1.
float ConvertWeightsIntoRealSizes(float size, std::vector<float>& weights);

// Parts in proportion to their sizes, one record each.
struct SplitHelper {
    SplitHelper() = default;
    SplitHelper(const Vector2& size) : size(size) {}
    SplitHelper(float size) : size(size) {}

    Rect rect;
    Vector2 size{0, 0};
};
void Split(Rect& source, std::span<SplitHelper> helpers);
void SplitX(Rect& source, std::span<SplitHelper> helpers);
void SplitY(Rect& source, std::span<SplitHelper> helpers);

// Grown on every side, or shrunk by a negative size. Made for the screen, where positions aren't negative.
Rect Inflate(const Rect& rect, const Vector2& size);
inline Rect Inflate(const Rect& rect, float size) {
    return Inflate(rect, Vector2(size));
}
inline Rect InflateX(const Rect& rect, float size) {
    return Inflate(rect, Vector2(size, 0));
}
inline Rect InflateY(const Rect& rect, float size) {
    return Inflate(rect, Vector2(0, size));
}

// How far a point lies outside of a rectangle on each axis, with its direction.
Vector2 Distance(const Rect& rect, const Vector2& point);

}  // namespace Velmora::RectHelper
