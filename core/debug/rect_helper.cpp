/*
 * Cuts rectangles into pieces by changing the source in place: each cut answers a piece and leaves
 * the rest for the next one. The splits first turn weights or proportions into lengths, measured
 * on the uncut source, and then call Truncate once for each part. A negative length tells Truncate
 * to leave an axis whole, which is how the variants for one axis share its code.
 */
#include "core/debug/rect_helper.h"

#include <algorithm>
#include <cmath>

#include "engine/base/error.h"

namespace Velmora::RectHelper {

namespace {

constexpr float Whole = -1;

// Counts 0 as positive, unlike glm::sign, so that Inflate also moves an edge at 0 and grows an
// empty rectangle.
float Sign(float value) {
    return value >= 0 ? 1.0f : -1.0f;
}

Rect TrimAxis(Rect& source, int axis, float length) {
    // Kept between 0 and what is there; a negative length cuts nothing here.
    const float cut = std::max(0.0f, std::min(source.size[axis], length));
    Rect piece = source;
    source.size[axis] = std::max(0.0f, source.size[axis] - cut);
    piece.size[axis] = cut;
    // Uses the length already shortened: 30 off a source from 0 to 100 leaves 0 to 70, and the
    // piece starts at 70.
    piece.position[axis] = source.position[axis] + source.size[axis];
    return piece;
}

void SplitByHelpers(Rect& source, std::span<SplitHelper> helpers, bool splitWidth, bool splitHeight) {
    Vector2 sum(0);
    for (const SplitHelper& helper : helpers) sum += helper.size;
    // An axis whose sizes add up to 0 isn't split, so its scale, a division by zero, is never
    // used.
    splitWidth = splitWidth && sum.x > 0;
    splitHeight = splitHeight && sum.y > 0;
    // Has to be taken before the loop, where Truncate shrinks the source. A width of 200 for sizes
    // 1 and 3 has a scale of 50, which gives 50 and 150.
    const Vector2 scale = source.size / sum;
    for (SplitHelper& helper : helpers) {
        helper.rect = Truncate(source, splitWidth ? scale.x * helper.size.x : Whole,
                               splitHeight ? scale.y * helper.size.y : Whole);
    }
}

}  // namespace

Rect Truncate(Rect& source, float width, float height) {
    Rect piece = source;
    const Vector2 wanted(width, height);
    for (int axis = 0; axis < 2; axis++) {
        if (wanted[axis] < 0) continue;
        // Never more than is left: asking for 150 of 100 gives 100 and leaves an empty source.
        piece.size[axis] = std::min(wanted[axis], std::max(0.0f, source.size[axis]));
        source.size[axis] -= piece.size[axis];
        source.position[axis] += piece.size[axis];
    }
    return piece;
}
Rect TruncateX(Rect& source, float width) {
    return Truncate(source, width, Whole);
}
Rect TruncateY(Rect& source, float height) {
    return Truncate(source, Whole, height);
}
Rect TrimX(Rect& source, float width) {
    return TrimAxis(source, 0, width);
}
Rect TrimY(Rect& source, float height) {
    return TrimAxis(source, 1, height);
}
void Trim(Rect& rect, float width, float height) {
    rect.size = glm::max(rect.size - Vector2(width, height), Vector2(0));
}

// With both lists each part is cut off both axes, so the parts run diagonally: 100 by 100 with
// weights {1, 1} each way gives one square of 50 at (0, 0) and one at (50, 50).
std::vector<Rect> Split(Rect& source, std::vector<float> widths, std::vector<float> heights) {
    if (!widths.empty() && !heights.empty() && widths.size() != heights.size()) {
        throw ArgumentError("A split needs as many widths as heights");
    }
    ConvertWeightsIntoRealSizes(source.size.x, widths);
    ConvertWeightsIntoRealSizes(source.size.y, heights);
    std::vector<Rect> parts;
    for (std::size_t i = 0; i < std::max(widths.size(), heights.size()); i++) {
        parts.push_back(
            Truncate(source, widths.empty() ? Whole : widths[i], heights.empty() ? Whole : heights[i]));
    }
    return parts;
}
std::vector<Rect> SplitX(Rect& source, std::vector<float> widths) {
    return Split(source, std::move(widths), {});
}
std::vector<Rect> SplitY(Rect& source, std::vector<float> heights) {
    return Split(source, {}, std::move(heights));
}
std::vector<Rect> SplitX(Rect& source, int count) {
    // A negative count would turn into a huge size; it gives no parts instead.
    return SplitX(source, std::vector<float>(std::max(count, 0), 1));
}
std::vector<Rect> SplitY(Rect& source, int count) {
    return SplitY(source, std::vector<float>(std::max(count, 0), 1));
}

// Weights {1, -100, 3} in a size of 500 have 400 free for 4 shares and become 100, 100 and 300. In
// a size of 52 their sum of 104 doesn't fit, so all are halved to 0.5, 50 and 1.5.
float ConvertWeightsIntoRealSizes(float size, std::vector<float>& weights) {
    float total = 0, fixed = 0, shares = 0;
    for (const float weight : weights) {
        total += std::abs(weight);
        (weight < 0 ? fixed : shares) += std::abs(weight);
    }
    const bool tooSmall = size <= total && total > 0;
    const float scale = tooSmall ? std::max(size, 0.0f) / total : 1;
    for (float& weight : weights) {
        if (tooSmall) {
            weight = std::abs(weight) * scale;
        } else if (weight < 0) {
            weight = -weight;
        } else if (shares > 0) {
            weight *= (size - fixed) / shares;
        }
    }
    return scale;
}

void Split(Rect& source, std::span<SplitHelper> helpers) {
    SplitByHelpers(source, helpers, true, true);
}
void SplitX(Rect& source, std::span<SplitHelper> helpers) {
    SplitByHelpers(source, helpers, true, false);
}
void SplitY(Rect& source, std::span<SplitHelper> helpers) {
    SplitByHelpers(source, helpers, false, true);
}

Rect Inflate(const Rect& rect, const Vector2& size) {
    Rect inflated;
    for (int axis = 0; axis < 2; axis++) {
        const float position = rect.position[axis], length = rect.size[axis];
        // Moves the near edge out by the size, and the length grows by twice that: position 10 and
        // length 20, inflated by 2, become 8 and 24.
        inflated.position[axis] = Sign(position) * (std::abs(position) - size[axis]);
        inflated.size[axis] = Sign(length) * (std::abs(length) + 2 * size[axis]);
    }
    return inflated;
}

Vector2 Distance(const Rect& rect, const Vector2& point) {
    const Vector2 fromCenter = point - rect.Center();
    // 0 on an axis where the point is within the rectangle. From 0 to 100, a point at 130 gives 30
    // and one at -20 gives -20.
    const Vector2 outside = glm::max(glm::abs(fromCenter) - rect.size * 0.5f, Vector2(0));
    return outside * glm::sign(fromCenter);
}

}  // namespace Velmora::RectHelper
