#include "art/modelling/models.h"

#include <gtest/gtest.h>

#include "art/demos/city_block.h"
#include "art/registration.h"
#include "engine/graphics/render_plan.h"

namespace Velmora {
namespace {

TEST(ModelRecipes, FitTheirFootprintsAndStandOnTheGround) {
    RegisterArtRoom();
    const float hanging = 0.12f;  // leaves and eaves
    for (const ModelRecipe& recipe : ModelRecipes()) {
        SCOPED_TRACE(std::string(recipe.name));
        const Bounds bounds = MakeModel(recipe.name)->GetBounds();
        EXPECT_LE(bounds.Max().x, static_cast<float>(recipe.cells.x) / 2 + hanging);
        EXPECT_GE(bounds.Min().x, -static_cast<float>(recipe.cells.x) / 2 - hanging);
        EXPECT_LE(bounds.Max().z, static_cast<float>(recipe.cells.y) / 2 + hanging);
        EXPECT_GE(bounds.Min().z, -static_cast<float>(recipe.cells.y) / 2 - hanging);
        EXPECT_NEAR(bounds.Min().y, 0, 0.04f);
        EXPECT_LT(MakeModel(recipe.name, 1)->Indices().size(), MakeModel(recipe.name)->Indices().size());
    }
}

TEST(CityBlock, NeedsFewDrawCalls) {
    RegisterArtRoom();
    const CityBlock city;
    EXPECT_GE(city.BuildingCount(), 200);
    RenderList list;
    city.AddTo(list);
    const MaterialValues noValues;
    const ShaderKeywords noKeywords;
    for (const float zoom : {13.0f, 30.0f, 55.0f}) {
        RenderPlan plan(list, noValues, noKeywords);
        const CameraView camera = CityBlock::Camera({1280, 720}, {0, 0, 0}, 30, zoom);
        const std::size_t seen = plan.PlanCamera(camera).calls.size();
        const Matrix4 everywhere = glm::scale(Matrix4(1), Vector3(0.001f));
        EXPECT_LE(seen + plan.PlanShadows(camera, everywhere).calls.size(), 100u);
    }
}

}  // namespace
}  // namespace Velmora
