#include "art/modelling/models.h"
#include "engine/assets/assets.h"

namespace Velmora {

void RegisterArtAssets(Assets& assets) {
    for (const ModelRecipe& model : ModelRecipes()) {
        assets.AddMaker<Mesh>("Models/" + model.name, [&model, &assets] {
            auto mesh = MakeModel(model.name);
            // Made along with it, behind a loading screen: the first look at a city needs dozens at once.
            mesh->SetCoarse(assets.Get<Mesh>("FarModels/" + model.name));
            return mesh;
        });
        assets.AddMaker<Mesh>("FarModels/" + model.name, [&model] { return MakeModel(model.name, 1); });
    }
}

}  // namespace Velmora
