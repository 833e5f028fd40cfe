/*
 * Turns a list of points, given as seen from the object, into one line in world places for the
 * painter. The setters store a value and ask for a redraw, and Paint then builds the whole line
 * anew. The two ends stay where they are, while a point between them gives way to a small curve.
 */
#include "engine/effects/line_renderer.h"

#include "engine/effects/flat_painter.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

void LineRenderer::SetPoints(std::vector<Vector3> newPoints) {
    points = std::move(newPoints);
    Redraw();
}

void LineRenderer::SetWidth(float value) {
    width = value;
    Redraw();
}

void LineRenderer::SetColor(const Color& value) {
    color = value;
    Redraw();
}

// Corners are rounded, as everything is in this game.
void LineRenderer::Paint(FlatPainter& painter) {
    constexpr int Pieces = 5;
    const float seenWidth = width * std::abs(GetTransform().WorldScale().x);
    std::vector<LinePoint> line;
    const auto add = [&](const Vector3& point) {
        line.push_back({GetTransform().PointToWorld(point), seenWidth, color});
    };
    for (std::size_t i = 0; i < points.size(); ++i) {
        if (i == 0 || i + 1 == points.size()) {
            add(points[i]);
            continue;
        }
        // Cuts a corner by three quarters of the width, but at most by half the way to its
        // neighbour, so that two corners can't overlap: width 0.1 takes 0.075 from a way of 1, but
        // 0.05 from a way of 0.1.
        const auto towards = [&](const Vector3& other) {
            const Vector3 way = other - points[i];
            const float length = glm::length(way);
            return length > 0 ? points[i] + way * std::min(width * 0.75f / length, 0.5f) : points[i];
        };
        const Vector3 from = towards(points[i - 1]), to = towards(points[i + 1]);
        for (int piece = 0; piece <= Pieces; ++piece) {
            const float share = static_cast<float>(piece) / Pieces;
            // Mixing twice gives a quadratic curve from one cut to the other, pulled towards the
            // corner.
            add(glm::mix(glm::mix(from, points[i], share), glm::mix(points[i], to, share), share));
        }
    }
    painter.AddLine(line, true);
}

void LineRenderer::Describe(Description& line) {
    FlatShape::Describe(line);
    line.Add("points", &LineRenderer::Points, &LineRenderer::SetPoints);
    line.Add("width", &LineRenderer::Width, &LineRenderer::SetWidth);
    line.Add("color", &LineRenderer::GetColor, &LineRenderer::SetColor);
}

}  // namespace Velmora
