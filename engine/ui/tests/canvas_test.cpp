/*
 * Checks when a canvas is drawn anew, what its batches then hold, and how missing templates and
 * pictures show up. The tests put objects below the root of the fixture and compare vertex colours
 * and the count of drawings instead of pixels. Errors that are meant to come are announced with
 * ExpectLog first, and cleared from errors once they are checked.
 */
#include "engine/ui/canvas.h"

#include "engine/animation/clip.h"
#include "engine/rendering/built_in_assets.h"
#include "engine/testing/expect_log.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/mask.h"
#include "engine/ui/sprites.h"
#include "engine/ui/stage_image.h"
#include "engine/ui/tests/ui_test.h"

namespace Velmora {
namespace {

struct CanvasTest : UiTest {
    Canvas& canvas = *root.Get<Canvas>();

    Image& AddImage(SceneObject& parent, const Color& color = White) {
        Image& image = AddRect(parent).Object().Add<Image>();
        image.SetColor(color);
        return image;
    }
    // The colours of what is drawn, in order.
    static std::vector<Color32> Colors(Canvas& canvas) {
        std::vector<Color32> colors;
        for (const CanvasBatch* batch : canvas.Batches()) {
            for (const CanvasVertex& corner : batch->Vertices()) {
                // Equal neighbours are folded into one entry, also across batches, so two white
                // images in a row would count as one colour.
                if (colors.empty() || colors.back() != corner.color) colors.push_back(corner.color);
            }
        }
        return colors;
    }
    bool IsRedrawnBy(const std::function<void()>& change) {
        // Brings the canvas up to date first, so that earlier changes don't count as the doing of
        // this one. The second call gives the change its chance to cause a drawing.
        canvas.Batches();
        const int before = canvas.TimesDrawn();
        change();
        canvas.Batches();
        return canvas.TimesDrawn() > before;
    }
};

TEST_F(CanvasTest, IsDrawnAnewOnlyAfterChanges) {
    Image& image = AddImage(root);
    Image& other = AddImage(root, Black);
    SceneObject& object = image.Object();
    EXPECT_FALSE(IsRedrawnBy([&] { Step(3); }));
    // White is the colour it already has, so this is no change.
    EXPECT_FALSE(IsRedrawnBy([&] { image.SetColor(White); }));
    EXPECT_TRUE(IsRedrawnBy([&] { image.SetColor(Black); }));
    EXPECT_TRUE(IsRedrawnBy([&] { object.GetTransform().SetLocalScale({2, 2, 1}); }));
    EXPECT_TRUE(IsRedrawnBy([&] { object.SetLastSibling(); }));
    EXPECT_TRUE(IsRedrawnBy([&] { object.SetActive(false); }));
    EXPECT_TRUE(IsRedrawnBy([&] { other.SetEnabled(false); }));
    // It has been inactive since the line with SetActive, yet its removal still counts.
    EXPECT_TRUE(IsRedrawnBy([&] { object.Destroy(); }));
    EXPECT_FALSE(IsRedrawnBy([&] { root.Add<CanvasGroup>().SetOpacity(0.5f); }));  // fades as a whole
}

TEST_F(CanvasTest, GroupsMultiply) {
    UiRect& panel = AddRect(root);
    panel.Object().Add<CanvasGroup>().SetOpacity(0.5f);
    Image& image = AddImage(panel.Object());
    image.Object().Add<CanvasGroup>().SetOpacity(0.5f);
    // Both groups halve the opacity: 0.5 * 0.5 * 255 is 63.75, which rounds to 64.
    EXPECT_EQ(Colors(canvas), std::vector<Color32>({{255, 255, 255, 64}}));
    panel.Object().Get<CanvasGroup>()->interactable = false;
    EXPECT_FALSE(CanvasGroup::AllAt(image.Object(), &CanvasGroup::interactable));
    EXPECT_TRUE(CanvasGroup::AllAt(image.Object(), &CanvasGroup::blocksTouches));
}

TEST_F(CanvasTest, AnInnerCanvasKeepsItsPlaceAndItsPicture) {
    AddImage(root, Color::FromHex(0x000001));
    UiRect& inner = AddRect(root);
    Canvas& innerCanvas = inner.Object().Add<Canvas>();
    Image& image = AddImage(inner.Object(), Color::FromHex(0x000002));
    AddImage(root, Color::FromHex(0x000003));

    EXPECT_EQ(canvas.Batches().size(), 2u);  // below and above the inner one
    EXPECT_EQ(Colors(canvas), std::vector<Color32>({{0, 0, 1}, {0, 0, 3}}));
    EXPECT_EQ(Colors(innerCanvas), std::vector<Color32>({{0, 0, 2}}));
    // The image belongs to the inner canvas, so the outer one, whose drawings are counted here,
    // keeps its own.
    EXPECT_FALSE(IsRedrawnBy([&] { image.SetColor(White); }));
}

TEST_F(CanvasTest, AuthoredMovementIsSeen) {
    Image& image = AddImage(root);
    image.Object().Add<CanvasGroup>();
    const auto clip = std::make_shared<const Clip>(Clip::Read(TextNode::Parse(R"(
moves: { .: { UiRect.position.x: { 0: 0, 1: 100 }, UiRect.size: { 0: [0, 0], 1: [40, 20] },
              CanvasGroup.opacity: { 0: 0, 1: 1 }, Image.color.r: { 0: 0, 1: 1 }, Image.fillAmount: { 0: 0, 1: 1 } } }
)",
                                                                              "test"),
                                                              "Appear"));
    EXPECT_TRUE(IsRedrawnBy([&] { ApplyClip(image.Object(), clip, 0.5f); }));
    EXPECT_EQ(image.GetRect().AnchoredPosition().x, 50);
    EXPECT_EQ(image.GetRect().Size(), Vector2(20, 10));
    // Halfway through the clip the red and the opacity of the group are both 0.5, and 127.5 rounds
    // to 128. Green and blue are not in the clip and stay at 255.
    EXPECT_EQ(Colors(canvas), std::vector<Color32>({{128, 255, 255, 128}}));
}

TEST_F(CanvasTest, ACanvasBelowAPlainObjectIsPartOfTheOneAbove) {
    UiRect& panel = AddRect(root);
    panel.Object().Add<Mask>();
    Canvas& inner = AddRect(world.Create("Folder", &panel.Object())).Object().Add<Canvas>();
    AddImage(inner.Object());
    EXPECT_FALSE(inner.IsOutermost());
    EXPECT_TRUE(IsRedrawnBy([&] { inner.SetEnabled(false); }));
    EXPECT_THROW(world.Destroy(panel), ArgumentError) << "all that is on its object needs it";
}

// Else one would show the figures of another.
TEST_F(CanvasTest, NoTwoStagesShareAPlace) {
    const auto stage = std::make_shared<Template>(std::make_unique<SceneObject>("Stage"));
    std::set<float> places;
    for (int i = 0; i < 101; ++i) {
        SceneObject& object = AddRect(root).Object();
        // Kept inactive until the template is set, as OnEnabled puts up no stage without one.
        object.SetActive(false);
        StageImage& image = object.Add<StageImage>();
        image.stage = stage;
        object.SetActive(true);
        // All images stay alive, so none gives its place back. Places lie 200 apart along x, and
        // two images on the same one would leave the set an entry short.
        places.insert(image.Stage()->GetTransform().Position().x);
    }
    EXPECT_EQ(places.size(), 101u);
}

TEST_F(CanvasTest, AMissingTemplateIsToldAndSeen) {
    ExpectLog("There is no Template 'No/Such'");
    AddBuiltInAssets(application.Get<Assets>());
    SceneObject& object = Author("{ name: A, children: [ { template: No/Such, name: B } ] }");
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_NE(errors[0].find("test:1: There is no Template 'No/Such'"), std::string::npos) << errors[0];
    // The child is there in spite of the missing template, with an image that makes the gap
    // visible.
    EXPECT_TRUE(object.Find("B")->Get<Image>());
    errors.clear();
}

TEST_F(CanvasTest, AMissingPictureIsToldOnceAndSeen) {
    ExpectLog("There is no Sprite 'No/Such'");
    SceneObject& object = Author("{ name: A, components: [ Image: { sprite: No/Such } ] }");
    FindSprite("No/Such");
    // Two lookups give one error. Author read the field first, so the message carries the place
    // test:1, and the direct call after it adds nothing.
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_EQ(errors[0], "test:1: There is no Sprite 'No/Such'");
    EXPECT_TRUE(object.Get<Image>()->GetSprite());
    errors.clear();
}

}  // namespace
}  // namespace Velmora
