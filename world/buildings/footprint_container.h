#pragma once

#include <vector>

#include "engine/base/ref.h"
#include "engine/maths/color.h"

namespace Velmora {

class SceneObject;
class Template;
class VisualCellData;
class WorldBuildingInstance;

// The tiles below a building in the player's hand. They don't lag behind as it does: they show where it would
// land.
class FootprintContainer {
public:
    bool HasTiles() const { return static_cast<bool>(root); }
    void Generate(WorldBuildingInstance& building, const Template& tile);
    void Refresh(const WorldBuildingInstance& building, const Color& valid, const Color& invalid) const;
    void SetLayer(int layer) const;
    void Clear();

private:
    Ref<SceneObject> root;
    std::vector<Ref<VisualCellData>> cellDatas;  // in the order of the footprint's cells
};

}  // namespace Velmora
