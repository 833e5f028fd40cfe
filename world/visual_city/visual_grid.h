#pragma once

#include <memory>
#include <vector>

#include "engine/scene/component.h"
#include "world/grid/simple_grid.h"
#include "world/visual_city/visual_color_setup.h"

namespace Velmora {

class MaterialValues;
class Mesh;
class MeshRenderer;
class VisualCellData;
class VisualProperty;
class WorldProperty;

// The tiles of a lot and the cover that hides them until it is owned. A dragged building snaps to it.
class VisualGrid : public Component, public ISimpleGrid, public IDetectable {
public:
    // For whoever lays out the lot, before its first frame. Cells are refreshed in the order of adding.
    void SetShape(std::shared_ptr<Mesh> borderMesh, std::shared_ptr<Mesh> coverMesh);
    void AddCell(VisualCellData& cell);

    const std::vector<Ref<VisualCellData>>& Cells() const { return cells; }
    const std::shared_ptr<Mesh>& BorderMesh() const { return border; }
    const Ref<VisualProperty>& ParentProperty() const { return parentProperty; }

    void Init(WorldProperty& plot, const VisualColorSetup& colors);
    void ApplyColors(const VisualColorSetup& colors);
    void SetCoverMode(bool isCovered);
    void ApplyCoverBlock(const MaterialValues& block);
    void RefreshStatus();

    SceneObject& GridObject() const override { return Object(); }
    Quaternion Rotation() const override;
    Vector3Int WorldToCell(const Vector3& position) const override {
        return simpleGrid.WorldToCell(position);
    }
    Vector3 CellToWorld(const Vector3Int& cell) const override { return simpleGrid.CellToWorld(cell); }
    void SetDetectedState(bool detected) override;

    void OnCreated() override { simpleGrid.Init(GetTransform()); }
    void OnStart() override;

    static void Describe(Description& grid);

private:
    bool HasCover() const;

    Ref<VisualProperty> parentProperty;
    Ref<MeshRenderer> cellCover;
    std::vector<Ref<VisualCellData>> cells;
    std::shared_ptr<Mesh> border;

    SimpleGrid simpleGrid;
    Ref<WorldProperty> worldProperty;
    bool isDetected = false;
};

}  // namespace Velmora
