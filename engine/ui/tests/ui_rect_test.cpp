/*
 * Checks where rectangles come to lie after being read from text, changed by setters, moved
 * through their transform, or carried along by a canvas that fits a new screen or camera. The
 * tests put rectangles below a canvas, mostly the fixture's root, and compare world or screen
 * corners with numbers worked out by hand. Setters are checked without a frame in between, while
 * changes of the screen or camera are followed by a step of the application first.
 */
#include "engine/ui/ui_rect.h"

#include "engine/rendering/camera.h"
#include "engine/ui/image.h"
#include "engine/ui/tests/ui_test.h"

namespace Velmora {
namespace {

// Corner 0 is the low left one and corner 2 the one across from it. Their difference is the size
// only while the rectangle isn't turned.
Rect WorldRect(const UiRect& rect) {
    const auto corners = rect.WorldCorners();
    return {Vector2(corners[0]), Vector2(corners[2] - corners[0])};
}

void ExpectRect(const UiRect& rect, const Vector2& low, const Vector2& high) {
    const Rect found = WorldRect(rect);
    EXPECT_NEAR(found.position.x, low.x, 0.01f);
    EXPECT_NEAR(found.position.y, low.y, 0.01f);
    EXPECT_NEAR(found.Max().x, high.x, 0.01f);
    EXPECT_NEAR(found.Max().y, high.y, 0.01f);
}

TEST_F(UiTest, AnchorsHoldPlacesAndStretch) {
    // For TopRight the pivot is the top right corner, held at 1280 - 16 = 1264 and 720 - 16 = 704;
    // the size reaches left and down from there to 1064 and 646. For WideBottom the size is added
    // to the stretched width: 1280 - 40 = 1240, centred from 20 to 1260.
    const struct {
        const char* rect;
        Vector2 low, high;
    } cases[] = {
        {"{ at: TopRight, position: [-16, -16], size: [200, 58] }", {1064, 646}, {1264, 704}},
        {"{ at: WideBottom, position: [0, 10], size: [-40, 60] }", {20, 10}, {1260, 70}},
        {"{ at: Fill, margin: [1, 2, 3, 4] }", {1, 2}, {1277, 716}},
        {"{ anchorMin: [0.25, 0], anchorMax: [0.75, 0.5], size: 0 }", {320, 0}, {960, 360}},
        {"{ size: [100, 50], pivot: [0, 1], position: [5, 5] }", {645, 315}, {745, 365}},
    };
    for (const auto& [rect, low, high] : cases) {
        SCOPED_TRACE(rect);
        SceneObject& object = Author("{ name: A, components: [ UiRect: " + std::string(rect) + " ] }");
        ExpectRect(*object.GetRect(), low, high);
        // The short forms "at" and "margin" copy nothing themselves, so the clone shows that the
        // fields they set are enough.
        ExpectRect(*Instantiate(object, &root).GetRect(), low, high);
    }
}

TEST_F(UiTest, ChangesCountAtOnceAndBelow) {
    UiRect& panel = AddRect(root, {400, 200});
    UiRect& filling = AddRect(panel.Object());
    filling.SetAnchor(UiAnchor::Fill);
    filling.SetOffsetMin({10, 10});
    filling.SetOffsetMax({-10, -10});
    panel.SetWidth(600);
    // The offsets leave 10 units on each side: 600 - 20 and 200 - 20.
    EXPECT_EQ(filling.Size(), Vector2(580, 180));
    // The anchors stay in the middle of the canvas at 640, 360, which now holds the low corner
    // instead of the centre.
    panel.SetPivot({0, 0});
    ExpectRect(panel, {640, 360}, {1240, 560});
    ExpectRect(filling, {650, 370}, {1230, 550});

    // Inactive objects, too.
    panel.Object().SetActive(false);
    panel.SetSize({100, 100});
    EXPECT_EQ(filling.Size(), Vector2(80, 80));
}

TEST_F(UiTest, TheTransformMovesTheRectangle) {
    UiRect& panel = AddRect(root, {400, 200});
    UiRect& card = AddRect(panel.Object());
    card.SetAnchor(UiAnchor::TopLeft);
    card.GetTransform().SetPosition({640, 360, 0});
    // The new place is the panel's pivot, so local 0, 0. The panel's top left corner lies at -200,
    // 100 from there, and the anchored position is the way back from it.
    EXPECT_EQ(card.AnchoredPosition(), Vector2(200, -100));
    panel.SetSize({800, 200});  // keeps its distance from the corner
    ExpectRect(card, {440, 260}, {540, 360});

    // Kept in its place in the world, or beside the new parent's anchors.
    UiRect& other = AddRect(root, {200, 200});
    other.SetAnchoredPosition({300, 0});
    // By default the world position is kept, so the anchored position has to change with the
    // parent.
    card.Object().SetParent(&other.Object());
    ExpectRect(card, {440, 260}, {540, 360});
    card.Object().SetParent(&panel.Object(), false);
    // The anchors hold the card at the panel's top left: half of 800 to the left and half of 200
    // up.
    EXPECT_EQ(Vector2(card.GetTransform().LocalPosition()), Vector2(-400, 100) + card.AnchoredPosition());
}

TEST_F(UiTest, CanvasesFitTheScreen) {
    UiRect& corner = AddRect(root);
    corner.SetAnchor(UiAnchor::TopRight);
    Canvas& canvas = *root.Get<Canvas>();
    // At 2560 by 720 the width is 2 times the canvas's 1280 units, the height 1 times its 720. A
    // matchHeight of 0 takes the first, 1 the second, and 0.5 gives 2^0.5 * 1^0.5, their geometric
    // mean.
    const struct {
        Vector2Int screen;
        float matchHeight, scale;
    } cases[] = {{{2560, 1440}, 0.5f, 2},
                 {{2560, 720}, 0, 2},
                 {{2560, 720}, 1, 1},
                 {{2560, 720}, 0.5f, std::sqrt(2.0f)}};
    for (const auto& [screen, matchHeight, scale] : cases) {
        canvas.matchHeight = matchHeight;
        SetScreen(screen.x, screen.y);
        EXPECT_FLOAT_EQ(canvas.Scale(), scale);
        ExpectRect(*root.GetRect(), {0, 0}, Vector2(screen));
        ExpectRect(corner, Vector2(screen) - 100 * scale, Vector2(screen));
    }
}

TEST_F(UiTest, CanvasesWithCamerasFillTheirView) {
    SetScreen(1600, 800);
    for (const bool orthographic : {true, false}) {
        for (const bool isBelow : {true, false}) {
            SceneObject& object = world.Create("Canvas");
            object.GetTransform().SetPosition({1000, 50, 3});
            SceneObject& eye = world.Create("Camera", isBelow ? &object : nullptr);
            Camera& camera = eye.Add<Camera>();
            camera.settings.orthographic = orthographic;
            Canvas& canvas = object.Add<Canvas>();
            canvas.space = CanvasSpace::Camera;
            canvas.camera = &camera;
            // Only a camera of its own is turned; one below the canvas keeps its angles relative
            // to it.
            if (!isBelow) eye.GetTransform().SetAngles({20, 50, 0});
            Step();
            const auto corners = object.GetRect()->WorldCorners();
            const Vector2 low(camera.WorldToScreen(corners[0])), high(camera.WorldToScreen(corners[2]));
            EXPECT_NEAR(low.x, 0, 0.1f);
            EXPECT_NEAR(low.y, 0, 0.1f);
            EXPECT_NEAR(high.x, 1600, 0.1f);
            EXPECT_NEAR(high.y, 800, 0.1f);
            // A canvas above its own camera is expected to keep one world unit for each of its
            // own.
            if (isBelow) {
                EXPECT_NEAR(glm::length(corners[2] - corners[1]), object.GetRect()->Width(), 0.1f);
            }

            UiRect& card = AddRect(object);
            card.SetAnchor(UiAnchor::TopRight);
            Vector2 local;
            // The card's pivot is its top right corner, so the corner of the screen must come out
            // as its local origin.
            ASSERT_TRUE(card.ScreenToLocal({1600, 800}, &camera, local));
            EXPECT_NEAR(local.x, 0, 0.1f);
            EXPECT_NEAR(local.y, 0, 0.1f);
            EXPECT_NEAR(card.LocalToScreen({0, 0}, &camera).x, 1600, 0.1f);
            // The card is 100 units wide, so 101 units from the right edge is just outside; the
            // height of 790 is within it.
            EXPECT_FALSE(card.Contains({1600 - 101 * canvas.Scale(), 790}, &camera));
            object.Destroy();
        }
    }
}

}  // namespace
}  // namespace Velmora
