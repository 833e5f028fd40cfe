/*
 * Checks the screen queries, the switching of the main camera, billboards and the ground
 * calculation, along with two facts about the layer masks at compile time. The fixture builds a
 * small scene with a camera above two colliders, and most expected numbers follow from its
 * heights. The ground test uses hits made by hand instead, so it depends on no real raycast.
 */
#include "core/space/camera_utilities.h"

#include <gtest/gtest.h>

#include "core/space/layer_utils.h"
#include "core/space/raycast_helper.h"
#include "core/testing/test_game.h"
#include "engine/rendering/display.h"

namespace Velmora {
namespace {

// The mask says city and the layer landmark, but both have to mean the same bit.
static_assert(LayerUtils::MASK_WORLD_MAP_CITY == LayerBit("WorldMapLandmark"));
static_assert((LayerUtils::MASK_ALL & (LayerBit("Doober") | LayerBit("UI") | LayerBit("UILoadingOverlay"))) ==
              0);

class CameraUtilitiesTest : public testing::Test {
protected:
    // The camera looks straight down from height 10, with the box 10 below it and the low one 15
    // below, behind the box.
    CameraUtilitiesTest() {
        camera.isMain = true;
        camera.GetTransform().SetPosition({0, 10, 0});
        camera.GetTransform().SetAngles({90, 0, 0});
        box.Object().SetLayer(LayerUtils::LAYER_BUILDING);
        low.Object().SetLayer(LayerUtils::LAYER_GRID);
        low.GetTransform().SetPosition({0, -5, 0});
    }

    // Declared first because the members below are made from it, and members are initialized in
    // the order of their declaration.
    TestGame game;
    Camera& camera = game.Add<Camera>("Camera");
    BoxCollider& box = game.Add<BoxCollider>("Box");
    BoxCollider& low = game.Add<BoxCollider>("Low");
    const Vector2 middle = game.application.Get<Display>().Size() * 0.5f;
};

TEST_F(CameraUtilitiesTest, RaysStartAtThePointOfTheScreen) {
    using namespace CameraUtilities;
    EXPECT_EQ(RaycastFromInput(middle).collider, Ref<Collider>(&box));
    EXPECT_EQ(RaycastFromInput(middle, {.layer = LayerUtils::MASK_GRID}).collider, Ref<Collider>(&low));
    Ray ray;
    // Nothing lies within 5, yet the ray is filled in.
    EXPECT_FALSE(RaycastFromInput(middle, {.distance = 5}, ray));
    EXPECT_NEAR(ray.direction.y, -1, 1e-5f);
    EXPECT_EQ(RaycastAllFromInput(middle).size(), 2u);

    const Vector3 ground = ScreenToGround(middle + Vector2(100, 0), nullptr, 5);
    EXPECT_GT(ground.x, 0.5f);
    EXPECT_EQ(ground.y, 0);
    // Height 5 is 5 below the camera and height 0 is 10 below, so the same slanted ray gets twice
    // as far sideways.
    EXPECT_NEAR(ScreenToGround(middle + Vector2(100, 0)).x, ground.x * 2, 1e-3f);
}

TEST_F(CameraUtilitiesTest, TheMainCameraComesBack) {
    using namespace CameraUtilities;
    // Nothing has been disabled yet, so there is no camera to bring back.
    EXPECT_THROW(EnableMainCamera(), MissingTargetError);
    DisableMainCamera();
    EXPECT_FALSE(GetCamera());
    EXPECT_THROW(RaycastFromInput(middle), MissingTargetError);
    EnableMainCamera();
    EXPECT_TRUE(GetCamera());
}

TEST_F(CameraUtilitiesTest, BillboardsFaceTheCamera) {
    CameraUtilities::RenderAsBillboard(box.Object(), {1, 2, 1});
    EXPECT_LT(glm::distance(box.GetTransform().GetForward(), Vector3(0, -1, 0)), 1e-4f);
    EXPECT_LT(glm::distance(box.GetTransform().LocalScale(), Vector3(10, 20, 10)), 1e-3f);
}

TEST_F(CameraUtilitiesTest, GroundPositionsFollowTheRay) {
    const Ray slanted{{-10, 10, 0}, {1, -1, 0}};
    RaycastInfo info{slanted, std::vector<RaycastHit>(32)};
    Vector3 ground{1, 1, 1};
    // Without an argument the height is that of the object that was hit; with one it is the
    // argument.
    const auto find = [&](auto... height) {
        return RaycastHelper::GetGroundPosition(height..., info, LayerUtils::LAYER_GRID,
                                                LayerUtils::LAYER_GRID_FAILSAFE, ground);
    };
    EXPECT_FALSE(find());
    // The old (1, 1, 1) is overwritten by the point of the empty hit, even on failure.
    EXPECT_EQ(ground, Vector3(0, 0, 0));
    info.hits[LayerUtils::LAYER_GRID_FAILSAFE] = {.point = {-2, 2, 0}, .collider = &box};
    EXPECT_TRUE(find(-3.0f));
    EXPECT_EQ(ground, Vector3(3, -3, 0));
    info.hits[LayerUtils::LAYER_GRID] = {.point = {-1, 1, 0}, .collider = &low};
    // The main layer wins now: from (-1, 1, 0) down to -5 takes 6 steps, so x becomes -1 + 6 = 5.
    EXPECT_TRUE(find());  // down to where the lot's object is
    EXPECT_EQ(ground, Vector3(5, -5, 0));
    info.ray.direction = {1, 0, 0};
    EXPECT_FALSE(find());  // never gets there
    EXPECT_EQ(ground, Vector3(-1, 1, 0));
    EXPECT_THROW(info[-1], IndexError);
}

}  // namespace
}  // namespace Velmora
