#pragma once

#include <memory>

#include "engine/maths/color.h"
#include "engine/scene/component.h"
#include "world/grid/grid_footprint.h"

namespace Velmora {

class Template;

// Fits the VisualGrid on its object to the shape of a lot: tiles, flowers between some of them, the border,
// the cover and the box that a dragged building feels.
class LotSurface : public Component {
public:
    void OnCreated() override;
    static void Describe(Description& surface);

private:
    void AddCells() const;

    GridFootprint shape;
    Color color;  // of its neighbourhood
    std::shared_ptr<Template> tile, halfTile;
};

}  // namespace Velmora
