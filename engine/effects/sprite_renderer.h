#pragma once

#include "engine/effects/flat_shape.h"

namespace Velmora {

// A picture that stands in the world. A hundred of its own units are one of the world.
class SpriteRenderer : public FlatShape {
public:
    static constexpr float UnitsPerWorldUnit = 100;

    Color color;

    static void Describe(Description& renderer);

protected:
    void Paint(FlatPainter& painter) override;
};

}  // namespace Velmora
