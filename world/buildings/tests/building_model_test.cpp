/*
 * Checks the building templates against the footprint table: each building listed there needs a
 * visual with a model name that no other building uses, and recipes of the footprint's size for
 * both model and portrait.
 */
#include "world/buildings/building_model.h"

#include <gtest/gtest.h>

#include <set>

#include "app/testing/played_game.h"
#include "art/modelling/models.h"
#include "engine/assets/assets.h"
#include "engine/assets/template.h"
#include "schema/database/building_footprint.h"
#include "schema/tables/database_container.h"

namespace Velmora {
namespace {

// By building, in cells.
std::map<std::string, Vector2Int> FootprintSizes(Assets& assets) {
    const auto table = std::static_pointer_cast<BuildingFootprintDatabase>(DatabaseUnpackerHelper::TryUnpack(
        *assets.Get<ProtocolDatabaseContainer>("DatabaseBundle/BuildingFootprintDatabase")));
    std::map<std::string, Vector2Int> sizes;
    for (const BuildingFootprint& row : table->list) {
        // Counts the entries before the first match, or the whole list if there is none, since
        // find then returns the end.
        const auto width = std::ranges::find(row.footprintBlockList, "") - row.footprintBlockList.begin();
        Vector2Int& size = sizes.try_emplace(row.uniqueId, 0).first->second;
        // A building has several rows, so the size grows with them: a width of 2 at positionY 0
        // and of 3 at positionY 1 make 3 by 2.
        size = glm::max(size, Vector2Int(width, row.positionY + 1));
    }
    return sizes;
}

// That each model stays within the cells it claims is tested with the models.
TEST(BuildingModel, EveryBuildingHasOneOfItsOwnThatFitsItsFootprint) {
    PlayedGame game;
    Assets& assets = game.GetApplication().Get<Assets>();
    std::set<std::string> taken;
    for (const auto& [building, cells] : FootprintSizes(assets)) {
        SCOPED_TRACE(building);
        ASSERT_TRUE(assets.Has<Template>("BuildingVisual/" + building));
        const auto visual = assets.Get<Template>("BuildingVisual/" + building);
        const Ref<BuildingModel> model = visual->Get<BuildingModel>();
        ASSERT_TRUE(model);
        EXPECT_TRUE(taken.insert(model->Model()).second) << model->Model() << " is another building's";
        for (const std::string& name : {model->Model(), model->Portrait()}) {
            const auto recipe = std::ranges::find(ModelRecipes(), name, &ModelRecipe::name);
            // Has to be an ASSERT, since the next line reads through the iterator.
            ASSERT_NE(recipe, ModelRecipes().end()) << name;
            EXPECT_EQ(recipe->cells, cells);
        }
    }
    // With an empty table the loop would check nothing and still pass.
    EXPECT_FALSE(taken.empty());
}

}  // namespace
}  // namespace Velmora
