#pragma once

#include <memory>
#include <vector>

#include "engine/maths/color.h"
#include "engine/scene/component.h"
#include "world/grid/grid_footprint.h"

namespace Velmora {

class Mesh;
class Random;
class Template;

// Fits the VisualGrid on its object to the shape of a lot: tiles, what grows between them until they are built on,
// the border, the cover and the box that a dragged building feels.
class LotSurface : public Component {
public:
    void OnCreated() override;
    static void Describe(Description& surface);

private:
    void AddCells() const;
    void Plant(SceneObject& place, bool isNorth, Random& random) const;

    GridFootprint shape;
    Color color;  // of its neighbourhood
    std::shared_ptr<Template> tile, halfTile;
    std::vector<std::shared_ptr<Mesh>> trees, shrubs;  // the more often one is named, the more there are
};

}  // namespace Velmora
