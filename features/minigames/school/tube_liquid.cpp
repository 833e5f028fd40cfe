/*
 * Draws the liquid by cutting the outline of the tube's inside with straight lines. Amounts become
 * areas, and a search finds the level beneath which that area lies, so layers keep their amounts
 * at any tilt. The work is done in the tube's own coordinates: the outline stays fixed and the
 * direction of up turns instead. OnUpdate swings the slosh angle like a damped spring, and Paint
 * adds it to the tilt of the surface.
 */
#include "features/minigames/school/tube_liquid.h"

#include "engine/app/application.h"
#include "engine/graphics/shapes/palette.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/ui_rect.h"

namespace Velmora {

namespace {

using Outline = std::vector<Vector2>;  // convex

constexpr float ShareOfAFullTube = 0.87f;  // the rest is air
constexpr float SurfaceWidth = 5;
constexpr float SloshStiffness = 170, SloshDamping = 5.5f;

// The corners run from the top right to the top left, then along the half circle from left to
// right. PouringAngle relies on the second being the left lip.
Outline Inside(const Rect& rect) {
    constexpr int Steps = 12;
    const float radius = rect.size.x / 2;
    const Vector2 middle = rect.position + radius;
    Outline outline{rect.position + rect.size, rect.position + Vector2(0, rect.size.y)};
    for (int i = 0; i <= Steps; ++i) {
        const float angle = glm::radians(180.0f * static_cast<float>(i) / Steps);
        outline.push_back(middle - radius * Vector2(std::cos(angle), std::sin(angle)));
    }
    return outline;
}

// The direction of the sky within a tube that is turned counterclockwise.
Vector2 UpAt(float degrees) {
    return {std::sin(glm::radians(degrees)), std::cos(glm::radians(degrees))};
}

// Walks round the edges, keeps the corners at or under the level, and adds a point where an edge
// crosses it. With one end 3 under and the other 1 over, that point lies 3/4 of the way along. A
// corner exactly on the level isn't added twice, and a level beneath the whole outline gives an
// empty part.
Outline Below(const Outline& outline, const Vector2& up, float level) {
    Outline part;
    for (std::size_t i = 0; i < outline.size(); ++i) {
        const Vector2 &a = outline[i], &b = outline[(i + 1) % outline.size()];
        const float overA = a.x * up.x + a.y * up.y - level, overB = b.x * up.x + b.y * up.y - level;
        if (overA <= 0) part.push_back(a);
        if (overA * overB < 0) part.push_back(a + (b - a) * (overA / (overA - overB)));
    }
    return part;
}

Outline Above(const Outline& outline, const Vector2& up, float level) {
    return Below(outline, -up, -level);
}

float Area(const Outline& outline) {
    float twice = 0;
    for (std::size_t i = 0; i < outline.size(); ++i) {
        const Vector2 &a = outline[i], &b = outline[(i + 1) % outline.size()];
        twice += a.x * b.y - a.y * b.x;
    }
    // The sign depends on which way round the corners run, so it is dropped.
    return std::abs(twice) / 2;
}

float AreaOfSections(const Outline& inside, float sections) {
    // For an inside of 1000, two sections cover 1000 * 0.87 * 2 / 4 = 435.
    return Area(inside) * ShareOfAFullTube * sections / 4;
}

// Where between two values a condition begins to hold.
template <class Condition>
float Bisect(float low, float high, const Condition& holds) {
    // The condition must be false up to some point and true after it. Twelve halvings narrow 92
    // degrees to about 0.02.
    for (int i = 0; i < 12; ++i) (holds((low + high) / 2) ? high : low) = (low + high) / 2;
    return (low + high) / 2;
}

float LevelOf(const Outline& inside, const Vector2& up, float sections) {
    const float area = AreaOfSections(inside, sections);
    const auto height = [&](const Vector2& point) { return glm::dot(point, up); };
    const auto [lowest, highest] = std::ranges::minmax(inside, {}, height);
    // The area beneath a level grows as the level rises, which is what the search needs; the
    // outline's lowest and highest corners bound it.
    return Bisect(height(lowest), height(highest),
                  [&](float level) { return Area(Below(inside, up, level)) >= area; });
}

// Light from the left makes it round.
void PaintPart(CanvasBatch& batch, const Outline& part, const Rect& rect, const Color& color) {
    if (part.size() < 3) return;
    const Color light = Lightened(color, 0.14f), dark = Shaded(color, 0.14f);
    std::vector<CanvasVertex> corners;
    std::vector<std::uint32_t> order;
    for (const Vector2& point : part) {
        const Color shade = Lerp(light, dark, (point.x - rect.position.x) / rect.size.x);
        corners.push_back({.position = {point, 0}, .color = shade.WithAlpha(color.a)});
    }
    // A fan from the first corner covers the part because it is convex: five corners give 0-1-2,
    // 0-2-3 and 0-3-4.
    for (std::uint32_t i = 2; i < part.size(); ++i) order.insert(order.end(), {0, i - 1, i});
    batch.AddTriangles(nullptr, corners, order);
}

}  // namespace

void TubeLiquid::Paint(CanvasBatch& batch, const Color& color) {
    // Also keeps the top layer's index below from becoming -1.
    if (fill <= 0) return;
    const Rect rect = GetRect().LocalRect();
    const Outline inside = Inside(rect);
    const float angle = GetTransform().Angles().z;
    // The seams between layers follow the tilt alone; the slosh tips just the surface.
    const Vector2 up = UpAt(angle), surfaceUp = UpAt(angle + slosh);
    const float surface = LevelOf(inside, surfaceUp, fill);
    const Outline liquid = Below(inside, surfaceUp, surface);

    // From the top down, each layer painted over those above it, so that no seam shows.
    const int top = std::min(static_cast<int>(std::ceil(fill)), 4) - 1;
    PaintPart(batch, liquid, rect, layers[top] * color);
    for (int layer = top - 1; layer >= 0; --layer) {
        // The part painted above already reaches down through a layer of the same colour.
        if (layers[layer] == layers[layer + 1]) continue;
        const float level = LevelOf(inside, up, static_cast<float>(layer + 1));
        PaintPart(batch, Below(liquid, up, level), rect, layers[layer] * color);
    }
    PaintPart(batch, Above(liquid, surfaceUp, surface - SurfaceWidth), rect,
              Lightened(layers[top], 0.45f) * color);
}

float TubeLiquid::PouringAngle(float sections) const {
    const Outline inside = Inside(GetRect().LocalRect());
    const float area = AreaOfSections(inside, sections);
    const Vector2 lip = inside[1];
    // The line through the lip bounds what the glass can hold, and that shrinks as it turns. The
    // first angle that holds no more than the liquid is where pouring begins. It is found for one
    // side, and the caller mirrors it.
    return Bisect(0, 92, [&](float angle) {
        return Area(Below(inside, UpAt(angle), glm::dot(lip, UpAt(angle)))) <= area;
    });
}

Vector3 TubeLiquid::SurfacePosition() const {
    const Rect rect = GetRect().LocalRect();
    return GetTransform().PointToWorld(
        {rect.position.x + rect.size.x / 2, LevelOf(Inside(rect), {0, 1}, fill), 0});
}

void TubeLiquid::OnUpdate() {
    if (std::abs(slosh) < 0.1f && std::abs(sloshSpeed) < 1) return Change(slosh, 0.0f);
    // After a long frame, a full step would throw the spring further out instead of calming it.
    const float seconds =
        std::min(static_cast<float>(Application::Current().GetClock().DeltaTime()), 1 / 30.0f);
    sloshSpeed -= (slosh * SloshStiffness + sloshSpeed * SloshDamping) * seconds;
    Change(slosh, slosh + sloshSpeed * seconds);
}

void TubeLiquid::Describe(Description& liquid) {
    using Self = TubeLiquid;
    Graphic::Describe(liquid);
    liquid.Add<&Self::layers, &Self::fill>();
}

}  // namespace Velmora
