/*
 * Builds the model of every recipe and compares its bounds with the cells it claims, its lowest
 * point with the ground and its coarse version with the full one.
 */
#include "art/modelling/models.h"

#include <gtest/gtest.h>

#include "art/registration.h"

namespace Velmora {
namespace {

TEST(ModelRecipes, FitTheirFootprintsAndStandOnTheGround) {
    RegisterArtRoom();
    const float hanging = 0.12f;  // leaves and eaves
    ASSERT_FALSE(ModelRecipes().empty());
    for (const ModelRecipe& recipe : ModelRecipes()) {
        SCOPED_TRACE(std::string(recipe.name));
        const Bounds bounds = MakeModel(recipe.name)->GetBounds();
        // Models are centred on their cells: one that is 2 cells wide may reach from -1.12 to
        // 1.12.
        EXPECT_LE(bounds.Max().x, static_cast<float>(recipe.cells.x) / 2 + hanging);
        EXPECT_GE(bounds.Min().x, -static_cast<float>(recipe.cells.x) / 2 - hanging);
        EXPECT_LE(bounds.Max().z, static_cast<float>(recipe.cells.y) / 2 + hanging);
        EXPECT_GE(bounds.Min().z, -static_cast<float>(recipe.cells.y) / 2 - hanging);
        if (!recipe.turnsAroundHub) EXPECT_NEAR(bounds.Min().y, 0, 0.04f);
        // The coarser model may be as large as the full one, but not larger.
        EXPECT_LE(MakeModel(recipe.name, 1)->Indices().size(), MakeModel(recipe.name)->Indices().size());
    }
}

}  // namespace
}  // namespace Velmora
