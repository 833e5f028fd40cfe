#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/graphics/mesh.h"

namespace Velmora {

// The models of the city, made in code: "Cottage", "Grandhotel", "Fountain", "RoundTree" and so on. Their
// middle stands on the middle of their footprint. An unknown name is logged and gives a plain pink block.
struct ModelRecipe {
    std::string_view name;
    Vector2Int cells;  // the footprint they fit on
    void (*build)(class ModelBuilder& model);
};

const std::vector<ModelRecipe>& ModelRecipes();
std::shared_ptr<Mesh> MakeModel(std::string_view name,
                                int detail = 0);  // 1 for a coarse one, to be seen from afar

}  // namespace Velmora
