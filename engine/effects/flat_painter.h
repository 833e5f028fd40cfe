#pragma once

#include <cstdint>
#include <span>

#include "engine/graphics/texture.h"
#include "engine/maths/color.h"

namespace Velmora {

struct FlatCorner {
    Vector3 place{0, 0, 0};
    Vector2 uv{0, 0};  // within the sprite, from 0 to 1
    Color color;
};

// A point of a line; width and colour run on evenly to the next one.
struct LinePoint {
    Vector3 place{0, 0, 0};
    float width = 1;
    Color color;
};

// Takes flat pieces, in the world or as a part of a canvas. All places are those of the world.
class FlatPainter {
public:
    virtual ~FlatPainter() = default;

    // How a piece has to lie to be seen from the front.
    const Vector3& Right() const { return right; }
    const Vector3& Up() const { return up; }
    Vector3 ToEye(const Vector3& place) const;

    virtual void AddTriangles(std::span<const FlatCorner> corners, std::span<const std::uint32_t> order) = 0;
    // By its middle and the ways from there to its right and upper edge.
    void AddQuad(const Vector3& middle, const Vector3& halfRight, const Vector3& halfUp, const Color& color);
    // A band that always shows its full width.
    void AddLine(std::span<const LinePoint> points, bool hasRoundEnds = false);

protected:
    FlatPainter(const Vector3& right, const Vector3& up) : right(right), up(up) {}
    void SetEye(const Vector3& place) { eye = place; }  // without one everything is seen straight on

private:
    void AddEnd(const LinePoint& point, const Vector3& side, const Vector3& outwards);

    Vector3 right, up;
    std::optional<Vector3> eye;
};

}  // namespace Velmora
