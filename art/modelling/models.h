#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/mesh.h"

namespace Velmora {

class ModelBuilder;

// The models of the city, made in code: "Cottage", "Grandhotel", "Fountain", "RoundTree" and so on. Their
// middle stands on the middle of their footprint. Scenes name them as the meshes "Models/Cottage" and, with
// fewer triangles, "FarModels/Cottage".
struct ModelRecipe {
    std::string name;
    Vector2Int cells;  // the footprint they fit on
    std::function<void(ModelBuilder& model)> build;
    bool turnsAroundHub = false;  // a part of another model: its origin is the hub, not the ground
};

// Each file in art/models/ calls this in its one function: houses.cpp in RegisterHousesModels(), which the
// build finds. Throws for a name that is taken.
void AddModels(std::vector<ModelRecipe> recipes);

const std::deque<ModelRecipe>& ModelRecipes();

// Detail 1 gives a coarse one, to be seen from afar. An unknown name is logged and gives a plain pink block.
std::shared_ptr<Mesh> MakeModel(std::string_view name, int detail = 0);

}  // namespace Velmora
