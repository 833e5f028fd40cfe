/*
 * Keeps one list of named recipes and builds a mesh from one on demand. MakeModel searches the
 * list as it is at that moment, so a recipe must be added before its name is asked for.
 */
#include "art/modelling/models.h"

#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/graphics/shapes/model_builder.h"

namespace Velmora {

namespace {

std::deque<ModelRecipe>& Recipes() {
    // Made at the first call, so it is ready whatever the order of static initialization, and kept
    // on the heap for good, so no static destructor finds it gone.
    static auto& recipes = *new std::deque<ModelRecipe>;
    return recipes;
}

}  // namespace

void AddModels(std::vector<ModelRecipe> recipes) {
    for (ModelRecipe& recipe : recipes) {
        // Checked one at a time, so a name repeated within one batch throws too; the recipes ahead
        // of it stay added.
        if (std::ranges::count(Recipes(), recipe.name, &ModelRecipe::name))
            throw ArgumentError("There are two models \"" + recipe.name + "\"");
        Recipes().push_back(std::move(recipe));
    }
}

const std::deque<ModelRecipe>& ModelRecipes() {
    return Recipes();
}

std::shared_ptr<Mesh> MakeModel(std::string_view name, int detail) {
    ModelBuilder model(detail);
    const auto found = std::ranges::find(ModelRecipes(), name, &ModelRecipe::name);
    if (found != ModelRecipes().end()) {
        found->build(model);
    } else {
        WriteLog(LogSeverity::Error, "There is no model \"" + std::string(name) + "\"");
        model.Paint(Color::FromHex(0xFF00C8)).Box({0, 0, 0}, {0.9f, 0.9f, 0.9f});
    }
    return model.Build(std::string(name));
}

}  // namespace Velmora
