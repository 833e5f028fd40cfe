#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/ui/graphic.h"

namespace Velmora {

using Polyline = std::vector<Vector2>;

Polyline WithRoundCorners(const Polyline& line, float radius);
// The first share of a line's length. Its last point is the place that has been reached.
Polyline BeginningOf(const Polyline& line, float share);

// Base of pieces that are drawn anew as they change: wires, pipes, routes. Places are seen from the pivot.
class StrokeGraphic : public Graphic {
protected:
    StrokeGraphic() : Graphic(false) {}

    virtual void PaintStrokes() = 0;

    // For PaintStrokes.
    void Stroke(const Polyline& line, float width, const Color& color);  // with flat ends
    void Halo(const Polyline& line, float width, const Color& color);
    void Picture(const std::string& sprite, const Vector2& middle, const Vector2& size,
                 const Color& color = White, float borderScale = 1);
    void Dot(const Vector2& middle, float width, const Color& color) {
        Picture("Circle", middle, Vector2(width), color);
    }

private:
    void Paint(CanvasBatch& target, const Color& color) final;
    void Ribbon(const Sprite& profile, const Polyline& line, float width, const Color& color);
    const Sprite& SpriteOf(const std::string& name);

    CanvasBatch* batch = nullptr;  // while it paints
    Color shade;
    std::map<std::string, Sprite> sprites;
};

}  // namespace Velmora
