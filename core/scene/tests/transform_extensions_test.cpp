/*
 * Tries the helpers for scene objects, canvas groups and the fader in a small test game. Steps of
 * known length drive whatever needs time, so each expectation can be worked out from the number of
 * frames. The tests also end things halfway, by destroying a component or killing a tween, and
 * check that nothing happens afterwards.
 */
#include "core/scene/transform_extensions.h"

#include <gmock/gmock.h>

#include "core/testing/test_game.h"
#include "core/ui/canvas_group_extensions.h"
#include "core/ui/ui_fader.h"
#include "engine/scene/description.h"
#include "engine/space/collider.h"
#include "engine/text/text_node.h"

namespace Velmora {
namespace {

TEST(TransformExtensions, WalkTheTree) {
    TestGame game;
    SceneObject& root = game.application.GetWorld().Create("Root");
    SceneObject& a = CreateEmptyChild(root, "A");
    SceneObject& b = CreateEmptyChild(root, "B", false);
    SceneObject& c = CreateEmptyChild(a, "C");
    EXPECT_FALSE(b.IsActiveSelf());
    std::vector<Ref<SceneObject>> all;
    GatherChildrenOrdered(root, all);
    // The order is level by level: both children of the root come before C, which is a grandchild.
    EXPECT_THAT(all, testing::ElementsAre(&root, &a, &b, &c));
    all.clear();
    GatherChildrenOrdered(root, all, false);
    EXPECT_THAT(all, testing::ElementsAre(&c, &b, &a, &root));

    EXPECT_EQ(CountParents(&root), 0);
    EXPECT_EQ(CountParents(&c), 2);
    // The object to stop at isn't counted itself, and it is the direct parent here, so nothing is
    // left to count.
    EXPECT_EQ(CountParents(&c, &a), 0);
    EXPECT_EQ(CountParents(nullptr), 0);
    EXPECT_TRUE(HasGivenParent(c, root));
    EXPECT_FALSE(HasGivenParent(c, c));

    b.Add<BoxCollider>();
    c.Add<BoxCollider>();
    // Without the flag only the root's own colliders go, and it has none, so b keeps its collider.
    // With the flag even the inactive b is cleared.
    ClearComponents<Collider>(root);
    EXPECT_TRUE(b.Get<BoxCollider>());
    ClearComponents<Collider>(root, true);
    EXPECT_FALSE(b.Get<BoxCollider>() || c.Get<BoxCollider>());
    ClearAllChildren(root);
    EXPECT_EQ(root.ChildCount(), 0);
}

TEST(TransformExtensions, CountTimeAndFrames) {
    TestGame game;
    float elapsed = 0;
    int times = 0;
    for (int frame = 0; frame < 10; ++frame) {
        game.Step(1, 0.4);
        // The call that finds more than 1 resets the count and doesn't add its own frame, so a
        // round takes four frames: it is true in the 4th and the 8th of the ten.
        times += FrequencyUpdate(elapsed, 1);
    }
    EXPECT_EQ(times, 2);  // 0.4, 0.8, 1.2, now, 0.4, ...

    auto& layout = game.Add<BoxCollider>();
    DisableNextFrame(layout);
    game.Step();
    EXPECT_FALSE(layout.IsEnabled());
    auto& gone = game.Add<BoxCollider>();
    DisableNextFrame(gone);
    // The object goes before the routine wakes up, which must then leave the component alone.
    gone.Object().Destroy();
    game.Step(2);
}

TEST(CanvasGroupExtensions, ShowHideAndFade) {
    using namespace CanvasGroupExtensions;
    TestGame game;
    auto& group = game.Add<CanvasGroup>();
    Hide(group);
    // Hide leaves the input flags as they are; HideCompletely clears them too.
    EXPECT_TRUE(group.interactable);
    HideCompletely(group);
    EXPECT_FALSE(group.interactable || group.blocksTouches);
    SetState(group, true);
    EXPECT_TRUE(group.interactable && group.blocksTouches);
    EXPECT_EQ(group.Opacity(), 1);

    int finished = 0;
    FadeOut(group, 0.2f, [&] { ++finished; });
    // Two steps of 0.1 fill the 0.2 seconds except for rounding; by the third the callback must
    // have come.
    game.Step(2, 0.1);
    EXPECT_NEAR(group.Opacity(), 0, 1e-5f);
    game.Step(1, 0.1);
    EXPECT_EQ(finished, 1);
    // A killed fade doesn't call back, so finished stays at 1 to the end.
    FadeIn(group, 0.2f, [&] { ++finished; }).Kill();
    FadeIn(group, 0.2f);
    game.Step(3, 0.1);
    EXPECT_EQ(group.Opacity(), 1);
    EXPECT_EQ(finished, 1);
}

TEST(UIFader, FadesItsGroupAndEndsWithIt) {
    TestGame game;
    auto& fader = game.Add<UIFader>();
    auto& group = fader.Object().Add<CanvasGroup>();
    FieldContext context{&fader.Object()};
    // Fills the fields from text, with the fader's object as the context, so that "." leads to the
    // CanvasGroup on the same object.
    fader.ClassType().GetDescription().Read(
        static_cast<Component*>(&fader),
        TextNode::Parse("{ canvasGroup: ., fadeTweenDuration: 0.2 }", "fader"), context, "UIFader");
    fader.PlayFadeOutTween();
    game.Step(3, 0.1);
    EXPECT_EQ(group.Opacity(), 0);
    fader.PlayFadeInTween();
    // Destroys only the component, just after the fade began. The group lives on and must not
    // reach full opacity.
    game.application.GetWorld().Destroy(fader);
    game.Step(3, 0.1);
    EXPECT_LT(group.Opacity(), 1);
}

}  // namespace
}  // namespace Velmora
