#pragma once

#include <vector>

#include "engine/effects/flat_shape.h"

namespace Velmora {

// A coloured line through points that are seen from its object.
class LineRenderer : public FlatShape {
public:
    const std::vector<Vector3>& Points() const { return points; }
    void SetPoints(std::vector<Vector3> newPoints);

    float Width() const { return width; }
    void SetWidth(float value);
    const Color& GetColor() const { return color; }
    void SetColor(const Color& value);

    static void Describe(Description& line);

protected:
    void Paint(FlatPainter& painter) override;

private:
    std::vector<Vector3> points;
    float width = 0.1f;
    Color color;
};

}  // namespace Velmora
