#pragma once

#include "core/ids/unique_id.h"
#include "world/visuals/visual_asset_data.h"

namespace Velmora {

// Stands in for a building without a model: stacks of blocks on its footprint, in a colour that tells its type.
class DefaultBuildingVisualAssetData : public VisualAssetData {
public:
    void OnUpdate() override;
    static void Describe(Description& asset);

private:
    void RefreshBasePlate();
    void GenerateBuilding(const std::vector<Bounds>& footprintBounds, const UniqueId& building);

    Ref<SceneObject> defaultMeshObject;  // a block of size 1 with its origin at the bottom
    // By level: how square it is, then its least and its greatest share of the level below.
    std::array<Vector3, 5> horizontalScaleRange{
        {{1, 0.8f, 0.95f}, {1, 0.7f, 0.9f}, {0.8f, 0.5f, 0.7f}, {0.5f, 0.2f, 0.5f}, {0.2f, 0.1f, 0.3f}}};
    std::array<Vector2, 5> verticalScaleRange{{{1, 2}, {2, 3}, {2, 4}, {5, 6}, {7, 8}}};
    bool basePlateRebuilt = false;
};

}  // namespace Velmora
