/*
 * Checks three parts of drawing through a small running game: how the detail settings follow the
 * frame time, which render queue a pair of mesh and material is given, and how a group's materials
 * join those a renderer already has. The fixture owns the game and one shared Paint material,
 * which MakeRenderer gives to each renderer it adds. The tests then step the game or call the
 * helpers directly and read the results from the renderer's materials and settings.
 */
#include <gtest/gtest.h>

#include "core/testing/test_game.h"
#include "engine/assets/assets.h"
#include "engine/assets/template.h"
#include "engine/rendering/display.h"
#include "world/rendering/material_grouper.h"
#include "world/rendering/material_instance_orderer.h"
#include "world/rendering/rendering_service.h"

namespace Velmora {
namespace {

struct RenderingTest : testing::Test {
    MeshRenderer& MakeRenderer(std::shared_ptr<Mesh> mesh = std::make_shared<Mesh>()) {
        MeshRenderer& renderer = game.Add<MeshRenderer>();
        renderer.mesh = std::move(mesh);
        renderer.materials = {paint};
        return renderer;
    }
    int QueueOf(MeshRenderer& renderer, MaterialInstanceSettings settings) {
        // Registering changes the renderer's own material list, so the queue has to be read from
        // its front material afterwards and not from Paint.
        MaterialInstanceOrderer::Register(renderer, settings);
        return renderer.materials.front()->RenderQueue();
    }

    TestGame game;
    std::shared_ptr<Material> paint = std::make_shared<Material>("Standard", "Paint");
};

TEST_F(RenderingTest, DetailFollowsTheLengthOfFrames) {
    RenderingService& service = *RenderingService::Instance();
    // Held by reference, so each check below reads the setting as the last step left it.
    const float& lodBias = game.application.Get<Display>().GetRenderer().settings.lodBias;
    game.Step(7, 0.1);
    EXPECT_EQ(lodBias, 2) << "a few long frames say nothing yet";
    game.Step(6, 0.1);
    EXPECT_LT(lodBias, 2);
    game.Step(100, 0.1);
    EXPECT_NEAR(lodBias, 1, 0.01f);
    EXPECT_NEAR(service.CurrentFramerateBias().shadowBias, 0.3f, 0.01f);
    game.Step(1000, 1.0 / 60);
    EXPECT_EQ(lodBias, 2);
}

TEST_F(RenderingTest, EachPairOfMeshAndMaterialHasItsPlaceInTheOrder) {
    using enum MaterialInstanceSettings;
    const auto mesh = std::make_shared<Mesh>();
    MeshRenderer& first = MakeRenderer(mesh);
    MeshRenderer& twin = MakeRenderer(mesh);
    EXPECT_EQ(QueueOf(first, None), 2000);
    EXPECT_EQ(QueueOf(twin, None), 2000);
    EXPECT_EQ(first.materials, twin.materials);
    EXPECT_EQ(first.materials.front()->Name(), "Paint Q:2000");
    // The default argument makes a new mesh for each call, so this is a new pair and takes the
    // next place after 2000.
    EXPECT_EQ(QueueOf(MakeRenderer(), None), 2001);
    EXPECT_EQ(QueueOf(MakeRenderer(), AddFromEnd), 2449);
    EXPECT_EQ(QueueOf(MakeRenderer(), AddFromEnd), 2448);
    EXPECT_EQ(QueueOf(MakeRenderer(), BackgroundOpaque), 1000);
    MeshRenderer& shadow = MakeRenderer();
    shadow.shadows = ShadowCasting::Only;
    // A renderer that only casts shadows takes no new place: it gets 2000 although 2000 and 2001
    // are given out.
    EXPECT_EQ(QueueOf(shadow, None), 2000);
    // Places 2000 to 2449 make 450, four of which are taken by now, so this loop uses up the rest.
    for (int i = 0; i < 450; ++i) QueueOf(MakeRenderer(), None);
    EXPECT_EQ(QueueOf(MakeRenderer(), None), QueueOf(MakeRenderer(), None))
        << "the last place serves all others";

    Bus().Broadcast(GameLoadingChangeContextNotice{});
    game.Step(2);
    // After the change of context the count starts from 2000 again, even though it had run out
    // before.
    EXPECT_EQ(QueueOf(MakeRenderer(), None), 2000);
}

TEST_F(RenderingTest, GroupsOfMaterialsAreSwitchedOverAnObjectsOwn) {
    RegisterComponents<MaterialGrouper>();
    Assets& assets = game.application.Get<Assets>();
    const auto glow = std::make_shared<Material>("Standard", "Glow");
    glow->SetRenderQueue(2100);
    // The text below refers to this material by its asset name, so it is added before the text is
    // read.
    assets.Add("Glow", glow);
    const TextNode text = TextNode::Parse(
        "{ name: House, components: [ MaterialGrouper: { groups: [ { active: false, id: Selection, "
        "materials: "
        "[Glow] } ] } ] }",
        "house");
    MaterialGrouper& grouper =
        *game.application.GetWorld().Adopt(ReadObject(text, TemplatesOf(assets))).Get<MaterialGrouper>();
    MeshRenderer& wall = MakeRenderer();
    grouper.AddRenderer(wall);
    const auto apply = [&](const char* id, bool active) {
        grouper.SetStatus(UniqueId(id), active);
        grouper.ApplyActiveGroups();
        return wall.materials.size();
    };
    // The text defines no group called Removal, so the wall keeps just its own material.
    EXPECT_EQ(apply("Removal", true), 1u);
    EXPECT_EQ(apply("Selection", true), 2u);
    EXPECT_EQ(wall.materials.back(), glow);
    // Paint moves from 2000 to one place past Glow's 2100, and returns once the group is off.
    EXPECT_EQ(paint->RenderQueue(), 2101);
    EXPECT_EQ(apply("Selection", false), 1u);
    EXPECT_EQ(paint->RenderQueue(), 2000);
}

}  // namespace
}  // namespace Velmora
