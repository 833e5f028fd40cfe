/*
 * Builds quads and lines from coloured triangles and hands them to AddTriangles, which the derived
 * painters supply. A line becomes a band turned to the eye, with two corners for each point that
 * is kept; AddEnd puts half a disc on either end if wanted.
 */
#include "engine/effects/flat_painter.h"

namespace Velmora {

namespace {

Vector3 DirectionOf(const Vector3& way) {
    const float length = glm::length(way);
    // Too short a way gives zero, not a division by nearly nothing; AddLine looks for that zero.
    return length > 1e-6f ? way / length : Vector3(0);
}

}  // namespace

Vector3 FlatPainter::ToEye(const Vector3& place) const {
    // Without an eye the direction is the same everywhere: right (1, 0, 0) and up (0, 1, 0) give
    // (0, 0, -1).
    return eye ? DirectionOf(*eye - place) : glm::cross(up, right);
}

void FlatPainter::AddQuad(const Vector3& middle, const Vector3& halfRight, const Vector3& halfUp,
                          const Color& color) {
    const FlatCorner corners[] = {{middle - halfRight - halfUp, {0, 0}, color},
                                  {middle - halfRight + halfUp, {0, 1}, color},
                                  {middle + halfRight + halfUp, {1, 1}, color},
                                  {middle + halfRight - halfUp, {1, 0}, color}};
    static constexpr std::uint32_t order[] = {0, 1, 2, 0, 2, 3};
    AddTriangles(corners, order);
}

void FlatPainter::AddLine(std::span<const LinePoint> points, bool hasRoundEnds) {
    constexpr float Sharpest = 0.35f;  // pointed corners would stick out without end
    std::vector<LinePoint> line;
    for (const LinePoint& point : points) {
        // Two neighbouring points at one place have no direction between them, so the later one is
        // dropped.
        if (line.empty() || !AlmostEqual(point.place, line.back().place)) line.push_back(point);
    }
    if (line.size() < 2) return;

    std::vector<FlatCorner> corners;
    std::vector<std::uint32_t> order;
    Vector3 before(0), first(0), last(0);
    for (std::size_t i = 0; i < line.size(); ++i) {
        const LinePoint& point = line[i];
        const Vector3 eyeward = ToEye(point.place);
        const bool isLast = i + 1 == line.size();
        const Vector3 after =
            isLast ? before : DirectionOf(glm::cross(line[i + 1].place - point.place, eyeward));
        if (i == 0) before = after;
        Vector3 side = DirectionOf(before + after);
        // A line that turns straight back makes before and after cancel out.
        if (side == Vector3(0)) side = after;
        if (i == 0) first = side;
        last = side;
        // At a bend the corners move outwards so that the band keeps its width: at a right angle
        // the dot product is 0.71 and half a width of 1 becomes 1.41. Sharpest stops this at 2.86
        // times.
        const Vector3 half = side * (point.width / 2 / std::max(glm::dot(side, after), Sharpest));
        const float share = static_cast<float>(i) / static_cast<float>(line.size() - 1);
        corners.push_back({point.place - half, {share, 0}, point.color});
        corners.push_back({point.place + half, {share, 1}, point.color});
        before = after;
        if (isLast) continue;
        const auto at = static_cast<std::uint32_t>(i * 2);
        order.insert(order.end(), {at, at + 1, at + 3, at, at + 3, at + 2});
    }
    AddTriangles(corners, order);
    if (!hasRoundEnds) return;
    AddEnd(line.front(), first, DirectionOf(line[0].place - line[1].place));
    AddEnd(line.back(), last, DirectionOf(line.back().place - line[line.size() - 2].place));
}

void FlatPainter::AddEnd(const LinePoint& point, const Vector3& side, const Vector3& outwards) {
    constexpr std::uint32_t Pieces = 8;
    std::vector<FlatCorner> corners{{point.place, {0, 0.5f}, point.color}};
    std::vector<std::uint32_t> order;
    // A fan of eight triangles around the middle, from side over outwards to the opposite of side.
    for (std::uint32_t i = 0; i <= Pieces; ++i) {
        const float angle = glm::radians(180.0f) * static_cast<float>(i) / Pieces;
        const Vector3 way = side * std::cos(angle) + outwards * std::sin(angle);
        corners.push_back({point.place + way * (point.width / 2), {0, 0.5f}, point.color});
        if (i > 0) order.insert(order.end(), {0u, i, i + 1});
    }
    AddTriangles(corners, order);
}

}  // namespace Velmora
