/*
 * Turns lines of points into textured ribbons for graphics that are redrawn as they change. Paint
 * keeps the batch and the colour for the length of one PaintStrokes call, and the drawing helpers
 * add their triangles and sprites to that batch, so they may be called only from there. The free
 * functions shape a line beforehand, by rounding its corners or cutting it to a share of its
 * length.
 */
#include "features/minigames/kit/stroke_graphic.h"

#include "engine/ui/sprites.h"

namespace Velmora {

namespace {

// Gives a direction of length 1, or zero for points that nearly coincide, which avoids a division
// by zero.
Vector2 Heading(const Vector2& from, const Vector2& to) {
    const float length = glm::distance(from, to);
    return length > 1e-3f ? (to - from) / length : Vector2(0);
}

}  // namespace

Polyline WithRoundCorners(const Polyline& line, float radius) {
    constexpr int Steps = 10;
    if (line.size() < 3) return line;
    Polyline round{line.front()};
    for (std::size_t i = 1; i + 1 < line.size(); ++i) {
        const Vector2 corner = line[i];
        // The curve begins and ends one radius away from the corner. A segment between two corners
        // should be at least twice the radius long, or their curves overlap.
        const Vector2 from = corner + Heading(corner, line[i - 1]) * radius;
        const Vector2 to = corner + Heading(corner, line[i + 1]) * radius;
        for (int step = 0; step <= Steps; ++step) {
            const float share = static_cast<float>(step) / Steps;
            // Mixing twice gives a quadratic curve that is pulled towards the corner without
            // touching it. Each corner is replaced by 11 points.
            round.push_back(glm::mix(glm::mix(from, corner, share), glm::mix(corner, to, share), share));
        }
    }
    round.push_back(line.back());
    return round;
}

Polyline BeginningOf(const Polyline& line, float share) {
    if (line.empty() || share >= 1) return line;
    float left = 0;
    // Here left becomes the length to keep. With two segments of 10 and a share of 0.75 it is 15:
    // the first segment stays whole, the second is cut at 5 / 10.
    for (std::size_t i = 1; i < line.size(); ++i) left += glm::distance(line[i - 1], line[i]) * share;
    Polyline part{line.front()};
    for (std::size_t i = 1; i < line.size() && left > 0; ++i) {
        const float length = glm::distance(line[i - 1], line[i]);
        part.push_back(length <= left ? line[i] : glm::mix(line[i - 1], line[i], left / length));
        left -= length;
    }
    return part;
}

void StrokeGraphic::Paint(CanvasBatch& target, const Color& color) {
    batch = &target;
    shade = color;
    PaintStrokes();
    batch = nullptr;
}

const Sprite& StrokeGraphic::SpriteOf(const std::string& name) {
    const auto [entry, isNew] = sprites.try_emplace(name);
    // The sprite is looked up only at the first use of its name. References into a std::map stay
    // valid when more names are added.
    if (isNew) entry->second = FindSprite(std::string_view(name));
    return entry->second;
}

void StrokeGraphic::Stroke(const Polyline& line, float width, const Color& color) {
    Ribbon(SpriteOf("Circle"), line, width, color);
}

void StrokeGraphic::Halo(const Polyline& line, float width, const Color& color) {
    Ribbon(SpriteOf("Glow"), line, width, color);
}

// A cut through the middle of a round sprite is drawn along the line, which gives it smooth edges.
void StrokeGraphic::Ribbon(const Sprite& profile, const Polyline& line, float width, const Color& color) {
    if (line.size() < 2) return;
    const Vector2 low = profile.UvMin(), high = profile.UvMax();
    const float middle = (low.x + high.x) / 2;
    const auto last = static_cast<std::uint32_t>(line.size() - 1);
    std::vector<CanvasVertex> corners;
    std::vector<std::uint32_t> order;
    for (std::uint32_t i = 0; i <= last; ++i) {
        // The sum of the directions to both neighbours, taken with opposite signs, is the mean
        // direction of travel. At either end the point is its own neighbour there, which adds
        // zero, so the only segment decides.
        const Vector2 along =
            Heading(Heading(line[i], line[i > 0 ? i - 1 : 0]), Heading(line[i], line[std::min(i + 1, last)]));
        const Vector2 across = Vector2(-along.y, along.x) * (width / 2);
        corners.push_back({.position = {line[i] - across, 0}, .uv = {middle, low.y}, .color = color * shade});
        corners.push_back(
            {.position = {line[i] + across, 0}, .uv = {middle, high.y}, .color = color * shade});
        // Each point adds two corners, joined to the previous two by two triangles: for i = 1
        // these are 0, 1, 2 and 1, 3, 2.
        if (i > 0) order.insert(order.end(), {2 * i - 2, 2 * i - 1, 2 * i, 2 * i - 1, 2 * i + 1, 2 * i});
    }
    batch->AddTriangles(profile.texture, corners, order);
}

void StrokeGraphic::Picture(const std::string& sprite, const Vector2& middle, const Vector2& size,
                            const Color& color, float borderScale) {
    batch->AddSprite(SpriteOf(sprite), {middle - size / 2.0f, size}, color * shade, borderScale);
}

}  // namespace Velmora
