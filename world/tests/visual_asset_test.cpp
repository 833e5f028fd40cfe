/*
 * Drives a visual asset through its life in a running game: falling asleep when idle, streaming
 * levels of detail, playing full body and additive clips, and measuring its colliders. The fixture
 * reads the Tower text into the game's world and keeps a reference to its VisualAssetData. Most
 * tests call Init first, then step the game in exact fractions of a second and compare positions
 * or weights with values worked out by hand. The streaming and collider tests do without Init.
 */
#include <gtest/gtest.h>

#include "core/testing/test_game.h"
#include "engine/animation/animator.h"
#include "engine/assets/assets.h"
#include "engine/assets/template.h"
#include "engine/rendering/built_in_assets.h"
#include "engine/rendering/camera.h"
#include "world/animation/animator_parameters.h"
#include "world/registration.h"
#include "world/visuals/visual_asset_data.h"

namespace Velmora {
namespace {

constexpr double Frame = 1.0 / 64;  // whose sums are exact

// A model with three levels of detail, of which the two finer ones are streamed.
constexpr const char* Tower = R"(
name: Tower
components:
  - VisualAssetData:
      lodGroup: .
      copies: [Near, Far]
      streamed: [{ levels: [{ mesh: Tower/Fine, renderer: Near/Fine }, { mesh: Tower/Middle, renderer: Near/Middle }] }]
  - LodGroup:
      levels:
        - { screenHeight: 0.5, renderers: [Near/Fine] }
        - { screenHeight: 0.1, renderers: [Near/Middle] }
        - { screenHeight: 0.01, renderers: [Far/Coarse] }
children:
  - name: Near
    components: [VisualAssetLodReference: { animationTransforms: [., Fine], renderers: [Fine, Middle] }]
    children:
      - { name: Fine, components: [MeshRenderer: { materials: [Materials/Standard] }] }
      - { name: Middle, components: [MeshRenderer: { materials: [Materials/Standard] }] }
  - name: Far
    components: [VisualAssetLodReference: { animationTransforms: [., Coarse], renderers: [Coarse] }]
    children:
      - { name: Coarse, components: [MeshRenderer: { mesh: Shapes/Cube, materials: [Materials/Standard] }] }
)";

class VisualAssetTest : public testing::Test {
protected:
    VisualAssetTest() {
        // The initialiser of a static local runs once per process, while the fixture is built anew
        // for each test, so the types are registered a single time.
        static const bool registered = [] {
            RegisterComponents<Animator, LodGroup, MeshRenderer>();
            RegisterWorldRoom();
            return true;
        }();
        EXPECT_TRUE(registered);
        Assets& assets = game.application.Get<Assets>();
        // Has to come before the streamed meshes are made, because their makers copy Shapes/Cube.
        // Each copy is a mesh object of its own.
        AddBuiltInAssets(assets);
        for (const char* name : {"Tower/Fine", "Tower/Middle"})
            assets.AddMaker<Mesh>(
                name, [&assets] { return std::make_shared<Mesh>(*assets.Get<Mesh>("Shapes/Cube")); });
        const TextNode text = TextNode::Parse(Tower, "Tower");
        asset =
            game.application.GetWorld().Adopt(ReadObject(text, TemplatesOf(assets))).Get<VisualAssetData>();
    }

    // Steps until the asset disables itself and returns the number of frames that took: 0 if it
    // already sleeps, -1 if it is still awake after 100. The check comes before the step, so a
    // result of 6 means that the sixth update put it to sleep.
    int AwakeFrames() {
        for (int frame = 0; frame < 100; ++frame) {
            if (!asset->IsEnabled()) return frame;
            game.Step(1, Frame);
        }
        return -1;
    }
    std::size_t LevelCount() { return asset->Object().Get<LodGroup>()->Levels().size(); }
    // Joins the names of the renderers that have a mesh, are enabled and are not left out by their
    // level. An empty result means that nothing is drawn, and two levels drawn at once would give
    // a joined name such as FineMiddle, which matches no expectation.
    std::string Shown() {
        std::string shown;
        for (const auto& renderer : asset->Object().GetAllBelow<MeshRenderer>()) {
            if (renderer->mesh && renderer->IsEnabled() && !renderer->isLeftOut) shown += renderer->Name();
        }
        return shown;
    }
    static std::shared_ptr<const Clip> MakeClip(const std::string& text) {
        return std::make_shared<Clip>(Clip::Read(TextNode::Parse(text, "clip"), "clip"));
    }

    TestGame game;
    Ref<VisualAssetData> asset;
};

TEST_F(VisualAssetTest, FallsAsleepInItsSixthIdleUpdate) {
    asset->Init(nullptr);
    EXPECT_GT(AwakeFrames(), 6) << "its levels of detail are settled first";
    EXPECT_FALSE(asset->Object().Get<Animator>()->IsEnabled());
    asset->WakeUp();
    EXPECT_TRUE(asset->Object().Get<Animator>()->IsEnabled());
    // With the levels settled the first time, waking costs just the six idle updates.
    EXPECT_EQ(AwakeFrames(), 6);
}

TEST_F(VisualAssetTest, StreamsWhatTheDeviceMayShow) {
    AwakeFrames();
    // Only Coarse names its mesh in the text, so it is the one level left until a finer limit lets
    // the other two be streamed.
    EXPECT_EQ(LevelCount(), 1u);
    EXPECT_EQ(Shown(), "Coarse");

    asset->SetMaxLod(0);
    AwakeFrames();
    EXPECT_EQ(LevelCount(), 3u);
    Camera& camera = game.Add<Camera>();
    camera.isMain = true;
    // The model covers less of the screen the farther the camera stands, passing the thresholds
    // 0.5, 0.1 and 0.01 in turn. At 500 it is below the last one and nothing is drawn; the return
    // to 5 shows that it comes back from there, and leaves the camera where Middle is expected.
    for (const auto& [distance, expected] :
         {std::pair(1.5f, "Fine"), {5.0f, "Middle"}, {50.0f, "Coarse"}, {500.0f, ""}, {5.0f, "Middle"}}) {
        camera.GetTransform().SetPosition({0, 0, -distance});
        game.Step();
        EXPECT_EQ(Shown(), expected) << distance;
    }

    asset->SetMaxLod(1);
    AwakeFrames();
    EXPECT_EQ(LevelCount(), 2u);
    // A level above the limit loses its mesh as well as its place in the group.
    EXPECT_FALSE(asset->Object().Find("Near/Fine")->Get<MeshRenderer>()->mesh);
    asset->SetMaxLod(5);
    AwakeFrames();
    // The camera still stands 5 away, where Middle was drawn before. A limit beyond the last level
    // leaves Coarse in place.
    EXPECT_EQ(Shown(), "Coarse");
}

TEST_F(VisualAssetTest, AFullBodyClipFadesInAndOut) {
    asset->Init(nullptr);
    // The clip holds Near at height 8 throughout, so the measured height is 8 times the weight of
    // the clip.
    const int clip =
        asset->AddFullBodyClip(MakeClip("{ length: 2, moves: { Near: { position.y: { 0: 8, 2: 8 } } } }"));
    asset->PlayBlendTree(clip, 0.125f);
    const auto height = [this] { return asset->Object().Find("Near")->GetTransform().LocalPosition().y; };
    // The clip names only Near. Near and Far each list themselves first among their animation
    // transforms, and this reading shows whether Far follows.
    const auto farHeight = [this] { return asset->Object().Find("Far")->GetTransform().LocalPosition().y; };
    // The blend of 0.125 seconds lasts 8 frames of 1/64, so 4 frames give half the weight: 8 * 0.5
    // = 4.
    game.Step(4, Frame);
    EXPECT_FLOAT_EQ(height(), 4);
    game.Step(60, Frame);
    EXPECT_FLOAT_EQ(height(), 8);
    EXPECT_FLOAT_EQ(farHeight(), 8) << "the other levels of detail go along";
    // Now 124 frames have passed, or 1.9375 of 2 seconds. The 0.0625 left are half of the blend,
    // so the weight is back at 0.5.
    game.Step(60, Frame);
    EXPECT_FLOAT_EQ(height(), 4);
    EXPECT_TRUE(asset->IsEnabled()) << "it stood still for a second, but has to go on";
    // Frame 130 lies past the end of the clip at frame 128, so the weight is 0 and no clip is
    // active.
    game.Step(6, Frame);
    EXPECT_FLOAT_EQ(height(), 0);
    const auto graph = asset->Object().Get<VisualPlayableGraph>();
    EXPECT_EQ(graph->ActiveFullBodyClip(), -1);
    EXPECT_FALSE(graph->IsEnabled());
    // Just one clip was added, so index 7 names none and is refused with an exception.
    EXPECT_THROW(asset->PlayBlendTree(7, 0), IndexError);
}

TEST_F(VisualAssetTest, BlendsAreCutToTheClipAndOthersMayComeMeanwhile) {
    asset->Init(nullptr);
    const auto graph = asset->Object().Get<VisualPlayableGraph>();
    asset->AddFullBodyClip(MakeClip("{ length: 1, moves: { Near: { position.y: { 0: 0, 1: 1 } } } }"));
    // A blend of 3 seconds does not fit into a clip of 1, so it is cut to 0.5 each way. Uncut, the
    // weight after 32 frames would be only 0.5 / 3, about 0.17.
    asset->PlayBlendTree(0, 3);
    game.Step(32, Frame);
    EXPECT_FLOAT_EQ(graph->FullBodyWeight(), 1) << "half of the clip to come, half of it to go";
    asset->AddFullBodyClip(MakeClip("{ length: 1 }"));
    asset->AddAdditiveClip(MakeClip("{ length: 1, loop: true }"));
    game.Step(1, Frame);
    // At frame 33 the clip stands at 33/64 and its weight has dropped to 31/32, which gives a
    // height of about 0.4995. Had adding the clips restarted it, the height would be near 0.
    EXPECT_GT(asset->Object().Find("Near")->GetTransform().LocalPosition().y, 0.45f) << "it plays on";
    asset->PlayBlendTree(1, 0);
    game.Step(8, Frame);
    EXPECT_EQ(graph->FullBodyWeight(), 0) << "without a blend nothing is seen";
}

TEST_F(VisualAssetTest, AdditiveClipsGoOnTopOfTheAuthoredPose) {
    // The authored pose, x 5 for the root and y 1 for Near, has to be set before Init. The state
    // below pulls both to 100, so the checks can tell the sources apart.
    asset->Object().GetTransform().SetLocalPosition({5, 0, 0});
    asset->Object().Find("Near")->GetTransform().SetLocalPosition({0, 1, 0});
    const auto state = MakeClip(
        "{ length: 9, loop: true, moves: { Near: { position.y: { 0: 100 } }, .: { position.x: { 0: 100 } } } "
        "}");
    auto controller = std::make_shared<AnimatorController>();
    controller->states = {{.name = "State", .hash = AnimatorHash("State"), .clip = state}};
    controller->parameters = {{.name = "IsBusy",
                               .hash = AnimatorHash("IsBusy"),
                               .kind = AnimatorController::Parameter::Kind::Bool}};
    asset->Init(controller);
    EXPECT_TRUE(asset->IsReady());
    game.Step(2, Frame);
    const Transform& near = asset->Object().Find("Near")->GetTransform();
    EXPECT_FLOAT_EQ(near.LocalPosition().y, 100) << "without clips of its own the animator's states show";

    asset->AddAdditiveClip(MakeClip("{ length: 1, moves: { Near: { position.y: { 0: 4, 1: 6 } } } }"));
    game.Step(80, Frame);
    // After 1.25 seconds the clip, which does not loop, rests on its last key. It adds its change
    // since the first key, 6 - 4 = 2, to the authored height of 1; the state's 100 no longer
    // counts.
    EXPECT_FLOAT_EQ(near.LocalPosition().y, 3);
    EXPECT_FLOAT_EQ(asset->GetTransform().LocalPosition().x, 5) << "who owns it says where it stands";

    AnimatorPropertyBool isBusy{"IsBusy"};
    isBusy.SetValue(true);
    asset->Apply(isBusy);
    // The animator hands back a bool as a number, so true reads as 1.
    EXPECT_EQ(asset->Object().Get<Animator>()->Get("IsBusy"), 1);
}

TEST_F(VisualAssetTest, KnowsTheSpaceItTakes) {
    asset->CacheColliders();
    EXPECT_EQ(asset->GetBounds(), (Bounds{{0.5f, 0, 0.5f}, {0.5f, 0, 0.5f}})) << "one cell";
    asset->Object().Add<BoxCollider>();
    asset->Object().Find("Far")->Add<BoxCollider>().SetCenter({3, 0, 0});
    asset->CacheColliders();
    // The boxes are one unit wide, centred at 0 and 3, so along x they reach from -0.5 to 3.5.
    EXPECT_EQ(asset->GetBounds().Size(), Vector3(4, 1, 1));
    asset->SetCollidersLayer(7);
    EXPECT_EQ(asset->Object().Find("Far")->Layer(), 7);
}

}  // namespace
}  // namespace Velmora
