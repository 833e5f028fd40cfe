/*
 * Plays whole games and checks what the building on screen does in them: how it is held, moved,
 * turned, set down and put to sleep, that two buildings with one model keep looks of their own,
 * and what stands in for a missing model. The helpers read colours and keywords from the renderers
 * rather than from the building's own fields. Each test is a single run, in which a check relies
 * on the state that the steps before it have left.
 */
#include <gtest/gtest.h>

#include "core/constants/consts_shader.h"
#include "engine/assets/assets.h"
#include "engine/assets/template.h"
#include "engine/rendering/display.h"
#include "engine/rendering/impulse_source.h"
#include "world/buildings/visual_building_instance.h"
#include "world/city/tests/city_game.h"
#include "world/props/prop_batchable_controller.h"
#include "world/props/visual_prop_instance.h"
#include "world/visual_city/visual_cell_data.h"
#include "world/visual_city/visual_property.h"
#include "world/visuals/visual_asset_data.h"

namespace Velmora {
namespace {

using Game = CityGame;

// The visual sits on the same object as the world building. It is dereferenced unchecked, so the
// building must have one.
VisualBuildingInstance& Visual(const Ref<WorldBuildingInstance>& building) {
    return *building->Object().Get<VisualBuildingInstance>();
}

// The first material of the first renderer speaks for the whole model.
bool Has(VisualBuildingInstance& building, std::string_view keyword) {
    const auto renderers = building.Asset()->CenteredTransform()->GetAll<MeshRenderer>();
    return renderers.at(0)->materials.at(0)->IsKeywordEnabled(keyword);
}

// As a whole, since it can't stand where it is.
bool IsRed(VisualBuildingInstance& building) {
    const auto renderers = building.Asset()->CenteredTransform()->GetAll<MeshRenderer>();
    const Color tint = renderers.at(0)->values.GetColor(ConstsShader::SHADER_PLACEMENT_COLOR);
    // A tint with an alpha of 0 counts as none, however red it is.
    return tint.a > 0 && tint.r > tint.g;
}

// Compares green with red instead of asking for an exact colour, so the shades of the tiles can be
// changed without touching the tests.
int ValidTiles(const Ref<WorldBuildingInstance>& building) {
    return static_cast<int>(
        std::ranges::count_if(building->Object().GetAllBelow<VisualCellData>(), [](const auto& tile) {
            const Color color = tile->Renderers()[0]->values.GetColor(ConstsShader::COLOR_PROP);
            return color.g > color.r;
        }));
}

TEST(VisualBuilding, HoversTurnsLandsAndFallsAsleep) {
    Game game;
    game.Settle();
    game.Wait(1.5);
    const RenderState& look = game.GetApplication().Get<Display>().GetRenderer();
    // The keyword is global, so it must be off while no building is held; the end of the test
    // looks at it again.
    EXPECT_FALSE(look.globalKeywords.IsEnabled(ConstsShader::SHADER_PLACEMENT_KEYWORD));

    game.TakeInHand(Game::Bakery);
    const Ref<WorldBuildingInstance> bakery = game.InHand();
    VisualBuildingInstance& visual = Visual(bakery);
    game.HoldOver(Game::Home, {2, 2});  // one cell on the cottage
    EXPECT_EQ(visual.VisualState(), BuildingState::Ghost);
    // The tiles are judged one by one, so three of the four stay valid, while a single bad one
    // turns the whole model red.
    EXPECT_EQ(ValidTiles(bakery), 3);
    EXPECT_TRUE(IsRed(visual));
    // In the hand the model floats above the ground, and its base plate and props are hidden.
    EXPECT_GT(visual.Asset()->CenteredTransform()->GetTransform().Position().y, 0.05f);
    EXPECT_FALSE(visual.Asset()->Object().Find("BasePlate")->IsActive());
    EXPECT_FALSE(bakery->Object().GetBelow<VisualPropInstance>()->PropVisual()->IsActive());
    EXPECT_EQ(look.globalValues.GetFloat(ConstsShader::SHADER_PLACEMENT_ALPHA), 1);

    // It lags behind, and leans meanwhile.
    bakery->MoveBuildingToPosition(game.Plot(Game::Home).CellToWorld({4, 0, 1}));
    // The world building is at its new place at once, so after these few steps the object must
    // still be more than 0.3 short of it.
    game.Step(5);
    EXPECT_GT(glm::distance(bakery->GetTransform().Position(), bakery->Position()), 0.3f);
    // An upright model has an up of (0, 1, 0); a y below 0.999 is a tilt of more than about 2.6
    // degrees.
    EXPECT_LT(visual.Asset()->CenteredTransform()->GetTransform().GetUp().y, 0.999f);
    game.Wait(1);
    EXPECT_EQ(ValidTiles(bakery), 4);
    EXPECT_FALSE(IsRed(visual));

    game.Tell(BuildingPlacementRotate{});
    EXPECT_TRUE(visual.IsRotating());
    // A turn takes ROTATION_TIME, which is 0.5, so this sees it through.
    game.Wait(0.6);
    EXPECT_NEAR(bakery->GetTransform().Angles().y, 90, 0.1f);

    game.Tell(BuildingPlacementPlaceAttempt{});
    const char* dustPath = "Visuals/Effects/Active parent/VFX_Placement_Building_Width2_Length2(Clone)/Dust";
    // The dust comes from DoPlacementAction. ChangeState calls that at once only if no placement
    // clip could be played, so here it has to wait for the landing.
    EXPECT_FALSE(game.GetWorld().Find(dustPath)) << "it is still in the air";
    game.StepUntil([&] { return game.GetWorld().Find(dustPath) != nullptr; }, 1);
    const Vector3 middle = bakery->FootprintCenterWorld();
    EXPECT_LT(glm::distance(game.GetWorld().Find(dustPath)->GetTransform().Position(), middle), 0.2f);
    game.Step(2);
    EXPECT_NE(game.GetApplication().Get<Impulses>().PushAt(middle), Vector3(0));
    // The landing also asks the lot for its reaction, which shows in the playback state of the
    // lot's controller.
    EXPECT_EQ(visual.Property()->GetPropBatchableController()->GetPlaybackState(),
              BatchableController::PlaybackState::Autonomous);

    game.Wait(2);
    EXPECT_FALSE(game.GetWorld().Find(dustPath));
    // With the landing over no reason to stay awake is left, so the building has disabled itself.
    EXPECT_FALSE(visual.IsEnabled());
    EXPECT_LT(glm::distance(visual.Asset()->CenteredTransform()->GetTransform().Position(), middle), 0.02f);
    EXPECT_TRUE(bakery->Object().GetBelow<VisualPropInstance>()->PropVisual()->IsActive());
    // The props that were hidden in the hand must be back at exactly their full size.
    EXPECT_EQ(bakery->Object().GetBelow<VisualPropInstance>()->GetTransform().LocalScale(), Vector3(1));
    EXPECT_FALSE(look.globalKeywords.IsEnabled(ConstsShader::SHADER_PLACEMENT_KEYWORD));
}

TEST(VisualBuilding, ItsLooksAreItsOwn) {
    // The bungalow is given the cottage's model, so a look that was written to anything the two
    // share would show on both.
    Game game({.assets = {{"BuildingVisual/AC_House_s1_Bungalow.template.yaml",
                           "{template: City/Building, components: [BuildingModel: {model: Cottage}]}"}}});
    game.Settle();
    game.Build(Game::Bungalow, Game::Home, {4, 1});
    game.Wait(1);
    VisualBuildingInstance &cottage = Visual(game.Building(Game::Cottage)),
                           &twin = Visual(game.Building(Game::Bungalow));
    // One locked and one unlocked building in the same game show that the keyword is set for each
    // by itself.
    EXPECT_TRUE(Has(Visual(game.Building("AC_Decoration_s3_Lighthouse")), ConstsShader::LOCKED_KEYWORD));
    EXPECT_FALSE(Has(cottage, ConstsShader::LOCKED_KEYWORD));

    cottage.StartNeedHighlight(0.3f);
    twin.StartNeedHighlight(0.3f);
    // Both highlights are to last 0.3, so after the wait of 0.5 below only the selection can keep
    // the cottage's up.
    cottage.Select(true);
    game.Step(3);
    EXPECT_TRUE(Has(twin, ConstsShader::HIGHLIGHT_KEYWORD));
    game.Wait(0.5);
    EXPECT_TRUE(Has(cottage, ConstsShader::HIGHLIGHT_KEYWORD));
    EXPECT_FALSE(Has(twin, ConstsShader::HIGHLIGHT_KEYWORD));
    cottage.Select(false);
    game.Step(2);
    EXPECT_FALSE(Has(cottage, ConstsShader::HIGHLIGHT_KEYWORD));
    // The material asset itself must stay as it was, although the locked lighthouse has the
    // keyword on.
    const auto shared = game.GetApplication().Get<Assets>().Get<Material>("Materials/Standard");
    EXPECT_FALSE(shared->IsKeywordEnabled(ConstsShader::LOCKED_KEYWORD));

    // A second model gets the clips too.
    cottage.SetUniqueId(UniqueId(Game::Bakery));
    // The new id calls for another model, which needs time to arrive before a clip can be played
    // on it.
    game.Wait(0.5);
    cottage.ActivateSelectAnimation();
    game.Wait(0.2);
    // The selection clip lifts the model, so its height tells that the clip runs on the new one.
    EXPECT_GT(cottage.Asset()->CenteredTransform()->GetTransform().Position().y, 0.05f);
}

TEST(VisualBuilding, OneWithoutAModelIsBlocksOnItsFootprint) {
    // Adds a building to the tables without giving it a visual template, so something has to be
    // made up from its footprint.
    Game game({.tables = "business AC_Business_s1_Corner: {supplies: [Food], footprint: [OXX, X__]}"});
    game.Settle();
    game.Build("AC_Business_s1_Corner", Game::Second, {1, 1});
    const Ref<WorldBuildingInstance> corner = game.Building("AC_Business_s1_Corner");
    // The footprint is three cells wide and two long, but the effects exist only the other way
    // round, hence Width2_Length3. DoPlacementAction turns and shifts the effect, and the distance
    // below shows that it still lies on the middle of the footprint.
    const char* dustPath = "Visuals/Effects/Active parent/VFX_Placement_Building_Width2_Length3(Clone)/Dust";
    game.StepUntil([&] { return game.GetWorld().Find(dustPath) != nullptr; }, 1);
    EXPECT_LT(glm::distance(game.GetWorld().Find(dustPath)->GetTransform().Position(),
                            corner->FootprintCenterWorld()),
              0.2f);

    SceneObject& model = Visual(corner).Asset()->Object();
    EXPECT_EQ(model.Find("BasePlate")->ChildCount(), 2);
    const auto blocks = model.Find("AnimationRoot/CenteredRoot/MeshParent")->GetAllBelow<MeshRenderer>();
    // The loop below would pass without a single block, so their number is checked first.
    EXPECT_GE(blocks.size(), 2);
    for (const Ref<MeshRenderer>& block : blocks) {
        const Color color = block->values.GetColor(ConstsShader::COLOR_PROP);
        // Blue has to be at least as strong as red and green, whatever the shade.
        EXPECT_GE(color.b, std::max(color.r, color.g));
        // The layer must have reached the blocks themselves, not just the object of the building.
        EXPECT_EQ(block->Object().Layer(), LayerNumber("Building"));
    }
}

}  // namespace
}  // namespace Velmora
