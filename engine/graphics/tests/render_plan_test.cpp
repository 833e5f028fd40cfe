/*
 * Checks which draw calls a plan makes from a list of items, without a renderer or a window. Each
 * test fills the list of the fixture, plans it for a camera at z = -50 that looks towards positive
 * z, and reads the calls, parts or instances. The list keeps plain pointers, so meshes, materials
 * and values must outlive the planning.
 */
#include "engine/graphics/render_plan.h"

#include <gtest/gtest.h>

#include "engine/graphics/mesh.h"

namespace Velmora {
namespace {

// Gives a new mesh each time, so two results count as different meshes even though their shape is
// the same.
std::shared_ptr<Mesh> Triangle(float size = 1) {
    return std::make_shared<Mesh>(
        "Triangle",
        std::vector<Vertex>{{.position = {0, 0, 0}}, {.position = {0, size, 0}}, {.position = {size, 0, 0}}},
        std::vector<std::uint32_t>{0, 1, 2});
}

struct RenderPlanTest : testing::Test {
    const MaterialValues noValues;
    const ShaderKeywords noKeywords;
    RenderList list;
    CameraView camera{.position = {0, 0, -50}};

    Matrix4 At(float x, float z) { return glm::translate(Matrix4(1), Vector3(x, 0, z)); }
    // Plans the list afresh, so a test can add items or change the camera between two counts.
    std::size_t Calls() { return RenderPlan(list, noValues, noKeywords).PlanCamera(camera).calls.size(); }
};

TEST_F(RenderPlanTest, DifferentMeshesOfOneLookShareACall) {
    Material paint("Standard"), same("Standard"), water("Water");
    std::vector<std::shared_ptr<Mesh>> meshes;
    // Has its full size from the start, because the list points at its elements and growing would
    // move them.
    std::vector<MaterialValues> colors(30);
    for (int i = 0; i < 30; ++i) {
        meshes.push_back(Triangle());
        colors[static_cast<std::size_t>(i)].SetColor("_Color", {0.01f * static_cast<float>(i), 0, 0});
        // Two material objects with the same shader take turns, and each item has its own colour.
        // Neither may split the call.
        list.Add(DrawItem{.mesh = meshes.back().get(),
                          .material = i % 2 ? &paint : &same,
                          .values = &colors[static_cast<std::size_t>(i)],
                          .matrix = At(0, 0)});
    }
    EXPECT_EQ(Calls(), 1u);
    list.Add(DrawItem{.mesh = meshes[0].get(), .material = &water});
    EXPECT_EQ(Calls(), 2u);
    // Mirrored things show their other side and need a call of their own.
    list.Add(DrawItem{
        .mesh = meshes[0].get(), .material = &paint, .matrix = glm::scale(Matrix4(1), Vector3(-1, 1, 1))});
    EXPECT_EQ(Calls(), 3u);
}

TEST_F(RenderPlanTest, OnlyWhatIsInSightIsSentAndManyCopiesGetACallOfTheirOwn) {
    Material paint("Standard");
    const auto house = Triangle(), shop = Triangle(), tree = Triangle();
    for (const float x : {0.0f, 2.0f, 500.0f})
        list.Add(DrawItem{.mesh = house.get(), .material = &paint, .matrix = At(x, 0)});
    list.Add(DrawItem{.mesh = shop.get(), .material = &paint});
    for (int i = 0; i < 20; ++i) list.Add(DrawItem{.mesh = tree.get(), .material = &paint});
    RenderPlan plan(list, noValues, noKeywords);
    const auto& calls = plan.PlanCamera(camera).calls;
    ASSERT_EQ(calls.size(), 2u);
    EXPECT_TRUE(calls[0].isPooled);
    // Two houses and the shop. The house at x = 500 is out of sight, and the 20 trees fill the
    // other call as copies.
    EXPECT_EQ(calls[0].partCount, 3u);
    EXPECT_EQ(calls[1].instanceCount, 20u);
}

TEST_F(RenderPlanTest, ClearThingsAreDrawnFromBackToFrontOrByOrder) {
    Material glass("Ghost");
    const auto mesh = Triangle();
    list.Add(DrawItem{.mesh = mesh.get(), .material = &glass, .matrix = At(0, 0)});
    list.Add(DrawItem{.mesh = mesh.get(), .material = &glass, .matrix = At(0, 20), .sortingOrder = 1});
    list.Add(DrawItem{.mesh = mesh.get(), .material = &glass, .matrix = At(0, 10)});
    RenderPlan plan(list, noValues, noKeywords);
    plan.PlanCamera(camera);
    ASSERT_EQ(plan.instances.size(), 3u);
    // The w of the third row is the z of the item. Seen from -50, z = 10 is farther than 0 and
    // comes first. The item at 20 is farthest of all, but its sorting order of 1 puts it last.
    EXPECT_EQ(plan.instances[0].rows[2].w, 10);
    EXPECT_EQ(plan.instances[1].rows[2].w, 0);
    EXPECT_EQ(plan.instances[2].rows[2].w, 20);
}

TEST_F(RenderPlanTest, LeavesOutWhatTheCameraDoesNotShow) {
    Material paint("Standard");
    const auto mesh = Triangle();
    list.Add(DrawItem{.mesh = mesh.get(), .material = &paint, .matrix = At(0, -60)});  // behind
    list.Add(DrawItem{.mesh = mesh.get(), .material = &paint, .matrix = At(500, 0)});  // beside
    list.Add(DrawItem{.mesh = mesh.get(), .material = &paint, .layer = 5});            // other layer
    list.Add(DrawItem{.mesh = mesh.get(), .material = &paint, .shadows = ShadowCasting::Only});
    list.Add(DrawItem{.mesh = nullptr, .material = &paint});
    camera.layerMask = 1;
    EXPECT_EQ(Calls(), 0u);
    // The mask has one bit for each layer, so 1 shows layer 0 and 1 << 5 shows layer 5, where just
    // one item waits.
    camera.layerMask = 1 << 5;
    EXPECT_EQ(Calls(), 1u);
}

TEST_F(RenderPlanTest, WhatLooksSmallIsCoarseAndSoIsItsShadow) {
    Material paint("Standard");
    const auto tree = Triangle(), coarse = Triangle();
    tree->SetCoarse(coarse);
    for (const float z : {-45.0f, 0.0f})
        list.Add(DrawItem{.mesh = tree.get(), .material = &paint, .matrix = At(0, z)});
    RenderPlan plan(list, noValues, noKeywords);
    plan.fineFrom = 100;
    plan.PlanCamera(camera);
    // Adds to the same plan, so the parts of the camera and of the shadows stand in one list. The
    // camera's own matrix serves as that of the shadows, which keeps both trees within it.
    plan.PlanShadows(camera, camera.ProjectionMatrix() * camera.ViewMatrix());
    // Two trees, once for the camera and once for the shadows.
    ASSERT_EQ(plan.parts.size(), 4u);
    for (std::size_t i = 0; i < plan.parts.size(); ++i) {
        // The trees stand at z = -45 and 0, which is 5 and 50 away from the camera, so the sign of
        // z tells them apart.
        const bool isNear = plan.instances[i].rows[2].w < 0;
        EXPECT_EQ(plan.parts[i].mesh, isNear ? tree.get() : coarse.get()) << i;
    }
}

TEST_F(RenderPlanTest, ValuesOfTheRendererWinOverGlobalOnesAndTheMaterials) {
    Material tile("Tile");
    const int built = ShaderPropertyId("TileBuiltAlpha");
    tile.SetFloat(built, 0.25f);
    MaterialValues global, own;
    const auto mesh = Triangle();
    list.Add(DrawItem{.mesh = mesh.get(), .material = &tile, .values = &own});
    // Makes a new plan each time, while the list still points at the same values, so what is set
    // between two calls is seen.
    auto drawn = [&] {
        RenderPlan plan(list, global, noKeywords);
        plan.PlanCamera(camera);
        return plan.instances.at(0).values[2].x;
    };
    EXPECT_EQ(drawn(), 0.25f);
    global.SetFloat(built, 0.5f);
    EXPECT_EQ(drawn(), 0.5f);
    own.SetFloat(built, 1);
    EXPECT_EQ(drawn(), 1);
}

}  // namespace
}  // namespace Velmora
