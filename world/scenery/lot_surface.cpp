/*
 * Shapes the ground of a lot when its object is created. OnCreated makes the border and cover
 * meshes, hands them to the VisualGrid and sizes two box colliders by them. AddCells then fills
 * the grid with a tile for each cell and, between some tiles that are neighbours from west to
 * east, a half tile with a tree or shrub. The object needs a BoxCollider and a VisualGrid with a
 * parent property. Chance is seeded from the lot's position, so the same lot grows the same
 * plants.
 */
#include "world/scenery/lot_surface.h"

#include <map>

#include "core/scene/transform_extensions.h"
#include "core/space/layer_utils.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/graphics/shapes/model_builder.h"
#include "engine/maths/random.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/space/collider.h"
#include "world/visual_city/visual_cell_data.h"
#include "world/visual_city/visual_grid.h"
#include "world/visual_city/visual_property.h"

namespace Velmora {

namespace {

constexpr float BorderWidth = 0.2f;
constexpr float PlantedShare = 0.55f, TreeShare = 0.75f;  // trees grow in the north, where they hide no house

// Makes one box for each straight run of edge cells on each of the four sides, holes included. For
// three cells in a row and out = +z the run goes from x = 0 to 2, the middle lies at x = 1, z =
// 0.6, and the box is 3 + 2 * 0.2 = 3.4 long, so that its ends close the corners.
std::shared_ptr<Mesh> MakeBorder(const std::vector<WorldCellData>& cells, const Color& color) {
    const auto has = [&](const Vector3Int& cell) {
        return std::ranges::find(cells, cell, &WorldCellData::cellPosition) != cells.end();
    };
    ModelBuilder model;
    model.Bevel(0.04f).Paint(color);
    for (const Vector3Int out :
         {Vector3Int(0, 0, 1), Vector3Int(1, 0, 0), Vector3Int(0, 0, -1), Vector3Int(-1, 0, 0)}) {
        const Vector3Int along(out.z, 0, -out.x);
        const auto isEdge = [&](const Vector3Int& cell) { return has(cell) && !has(cell + out); };
        for (const WorldCellData& cell : cells) {
            const Vector3Int first = cell.cellPosition;
            // Starts only at the first cell of a run, or the same stretch would be boxed once for
            // each of its cells.
            if (!isEdge(first) || isEdge(first - along)) continue;
            Vector3Int last = first;
            while (isEdge(last + along)) last += along;
            const Vector3 middle = Vector3(first + last) / 2.0f + Vector3(out) * (0.5f + BorderWidth / 2);
            // Two of the four directions give a negative along, hence the abs.
            const Vector3 length =
                glm::abs(Vector3(last - first + along) + Vector3(along) * (2 * BorderWidth));
            model.Box(middle - Up * 0.08f, length + glm::abs(Vector3(out)) * BorderWidth + Up * 0.14f);
        }
    }
    return model.Build("Border", 0);
}

std::shared_ptr<Mesh> MakeCover(const GridFootprint& shape) {
    ModelBuilder model;
    model.Paint(White);
    for (const GridLine& line : shape.lines)
        model.Plate({static_cast<float>(line.x + line.End()) / 2, 0, line.y}, {line.length, 1});
    return model.Build("Cover", 0);
}

}  // namespace

void LotSurface::OnCreated() {
    VisualGrid& grid = *Object().Get<VisualGrid>();
    const std::shared_ptr<Mesh> border = MakeBorder(shape.Cells(), color), cover = MakeCover(shape);
    grid.SetShape(border, cover);
    grid.ParentProperty()->BorderRenderer()->mesh = border;

    BoxCollider& box = *Object().Get<BoxCollider>();
    // The cover is flat, so the box is 0.5 high, and lowering its centre by half of that puts its
    // top level with the cover.
    box.SetCenter(cover->GetBounds().center - Up * 0.25f);
    box.SetSize(cover->GetBounds().Size() + Up * 0.5f);
    AddCells();
    // Who taps its frame means the lot as well, but nothing can be built there.
    SceneObject& frame = CreateEmptyChild(grid.ParentProperty()->BorderRenderer()->Object(), "Frame");
    frame.SetLayer(LayerUtils::LAYER_PROPERTYCARD);
    BoxCollider& frameBox = frame.Add<BoxCollider>();
    frameBox.SetCenter(border->GetBounds().center);
    frameBox.SetSize(border->GetBounds().Size());
}

void LotSurface::AddCells() const {
    VisualGrid& grid = *Object().Get<VisualGrid>();
    // The grouper rewrites the queue of the tiles' material, so each lot needs its own.
    const std::shared_ptr<Material> material = tile->Get<MeshRenderer>()->materials.front()->MakeInstance();
    // Sorted by x and then z, so the random draws below come in the same order whatever the order
    // of the cells.
    std::map<std::pair<int, int>, Ref<VisualCellData>> tiles;
    for (const WorldCellData& cell : shape.Cells()) {
        SceneObject& object = tile->Instantiate(&Object());
        object.GetTransform().SetLocalPosition(cell.cellPosition);
        object.Get<MeshRenderer>()->materials = {material};
        const Ref<VisualCellData> data = object.Get<VisualCellData>();
        data->SetCellPos(cell.cellPosition);
        grid.AddCell(*data);
        tiles[{cell.cellPosition.x, cell.cellPosition.z}] = data;
    }
    // After the tiles, since they go by what those show.
    const Vector3 place = GetTransform().Position();
    Random random(std::lround(place.x * 131 + place.z));
    for (const auto& [cell, west] : tiles) {
        const auto east = tiles.find({cell.first + 1, cell.second});
        const bool isNorth = !tiles.contains({cell.first, cell.second + 1});
        // The draw comes first, so each tile uses up one number even at the eastern edge, where
        // nothing grows for want of a second tile.
        if (random.Value() > (isNorth ? TreeShare : PlantedShare) || east == tiles.end()) continue;
        SceneObject& object = halfTile->Instantiate(&Object());
        object.GetTransform().SetLocalPosition(Vector3(west->CellPos()) +
                                               Vector3(0.5f, 0, random.Range(-0.2f, 0.2f)));
        Plant(object, isNorth, random);
        VisualHalfCellData& half = *object.Get<VisualHalfCellData>();
        half.SetCellPos(west->CellPos());
        half.SetNeighbour(CellNeighbour::West, west);
        half.SetNeighbour(CellNeighbour::East, east->second);
        grid.AddCell(half);
    }
}

// The list that is picked from must hold at least one mesh.
void LotSurface::Plant(SceneObject& place, bool isNorth, Random& random) const {
    const auto& plants = isNorth ? trees : shrubs;
    MeshRenderer& plant = *place.GetBelow<MeshRenderer>(Include::Inactive);
    plant.mesh = plants.at(static_cast<std::size_t>(random.Range(0, static_cast<int>(plants.size()))));
    place.GetTransform().SetLocalAngles({0, 90.0f * static_cast<float>(random.Range(0, 4)), 0});
    place.GetTransform().SetLocalScale(Vector3(random.Range(0.8f, 1.05f)));
}

void LotSurface::Describe(Description& surface) {
    using Self = LotSurface;
    // OnCreated and its helpers read all six, so they need their values before it runs.
    surface.Add<&Self::shape, &Self::color, &Self::tile, &Self::halfTile, &Self::trees, &Self::shrubs>();
}

}  // namespace Velmora
