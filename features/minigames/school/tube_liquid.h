#pragma once

#include <array>

#include "engine/ui/graphic.h"

namespace Velmora {

// The liquid in a tube whose inside is this rectangle, with a round bottom. Its layers stay level and keep their
// amounts however the tube is turned, and its surface sloshes.
class TubeLiquid : public Graphic {
public:
    using Layers = std::array<Color, 4>;

    TubeLiquid() : Graphic(false) {}

    void SetLayers(const Layers& value) { Change(layers, value); }
    float Fill() const { return fill; }  // in sections, from 0 to 4
    void SetFill(float value) { Change(fill, value); }
    void Slosh(float degreesPerSecond) { sloshSpeed += degreesPerSecond; }

    // How far the tube has to be turned for so much liquid to reach its lip.
    float PouringAngle(float sections) const;
    Vector3 SurfacePosition() const;  // in the world, of an upright tube

    void OnUpdate() override;
    static void Describe(Description& liquid);

protected:
    void Paint(CanvasBatch& batch, const Color& color) override;

private:
    Layers layers;
    float fill = 0;
    float slosh = 0, sloshSpeed = 0;  // of the surface against the level, in degrees
};

}  // namespace Velmora
