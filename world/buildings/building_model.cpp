#include "world/buildings/building_model.h"

#include "art/modelling/models.h"
#include "engine/assets/field_kinds.h"
#include "engine/space/collider.h"
#include "world/visuals/visual_asset_data.h"

namespace Velmora {

void BuildingModel::OnLoaded() {
    if (model.empty()) return;  // the common template itself
    const auto recipe = std::ranges::find(ModelRecipes(), model, &ModelRecipe::name);
    if (recipe == ModelRecipes().end()) throw AssetError("There is no model '" + model + "'");
    const Vector2 size(recipe->cells);
    coarse->mesh = Application::Current().Get<Assets>().Get<Mesh>("FarModels/" + model);
    plate->GetTransform().SetLocalScale({size.x - Gap, PlateHeight, size.y - Gap});
    // Models are built around their middle; a building's origin is the middle of its first cell.
    const Vector3 middle(size.x / 2 - 0.5f, 0, size.y / 2 - 0.5f);
    plate->GetTransform().SetLocalPosition(middle);
    for (const Ref<MeshRenderer>& copy : {fine, coarse})
        copy->Object().Parent()->GetTransform().SetLocalPosition(middle);

    const float height = coarse->mesh->GetBounds().Max().y;
    BoxCollider& box =
        fine->Object().GetOrAdd<BoxCollider>();  // it moves along, so that a finger meets what it sees
    box.SetSize({size.x, height, size.y});
    box.SetCenter(Up * (height / 2));

    VisualAssetLodSet closeUp{.reference = AssetReference<Mesh>("Models/" + model), .renderer = fine};
    Object().Get<VisualAssetData>()->SetLodAssets({VisualAssetLodLoader({closeUp})});
}

void BuildingModel::Describe(Description& building) {
    using Self = BuildingModel;
    building.Add<&Self::model>();
    building.AddOptional<&Self::portrait>();
    building.Add<&Self::fine, &Self::coarse>();
    building.AddOptional<&Self::plate>();
}

}  // namespace Velmora
