/*
 * Checks what a batch makes of sprites, text and rectangles: how they are grouped for drawing, how
 * clips cut them and how a sprite's border stretches. The tests read the groups, vertices and
 * indices directly, so no window is needed.
 */
#include "engine/graphics/canvas_batch.h"

#include <gtest/gtest.h>

#include "engine/graphics/font.h"
#include "engine/graphics/material.h"

namespace Velmora {
namespace {

std::shared_ptr<Texture> Picture(const char* name) {
    return std::make_shared<Texture>(name, Bitmap(8, 8, {255, 255, 255, 255}));
}

TEST(CanvasBatch, PicturesTextAndGreyedThingsShareADrawCall) {
    const auto font = Font::Load("content/fonts/Quicksand-Bold.ttf");
    const auto a = Picture("a"), b = Picture("b");
    auto grey = std::make_shared<Material>("Interface");
    grey->SetFloat("_Saturation", 0);
    CanvasBatch batch;
    // Textures and materials alternate on purpose: a batch that began a new group at each change
    // would end up with many.
    for (int i = 0; i < 10; ++i) {
        batch.AddSprite(Sprite::Whole(a), {{0, 0}, {10, 10}});
        batch.AddText(*font, "Rent", {0, 0}, 20, {.outlineColor = Black, .outlineWidth = 0.05f});
        batch.SetMaterial(grey);
        batch.AddSprite(Sprite::Whole(b), {{0, 0}, {10, 10}});
        batch.SetMaterial(nullptr);
    }
    EXPECT_EQ(batch.Groups().size(), 1u);
    EXPECT_FALSE(batch.IsStale());
    // Changing a material after it was used makes the batch out of date, though nothing was added
    // to it.
    grey->SetFloat("_Saturation", 1);
    EXPECT_TRUE(batch.IsStale());

    for (const char* name : {"c", "d"}) batch.AddSprite(Sprite::Whole(Picture(name)), {{0, 0}, {10, 10}});
    EXPECT_EQ(batch.Groups().size(), 2u);  // one more than a group can hold
}

TEST(CanvasBatch, ClipsCutPlacesPicturesAndEachOther) {
    CanvasBatch batch;
    batch.SetTransform(glm::translate(Matrix4(1), Vector3(100, 0, 0)));
    // Clips are given before the transform: together they leave x 5 to 10, which the shift by 100
    // turns into 105 to 110.
    batch.PushClip(Rect{{0, 0}, {10, 10}});
    batch.PushClip(Rect{{5, 0}, {10, 10}});
    batch.AddSprite(Sprite::Whole(Picture("a")), {{0, 0}, {20, 20}});
    // Would push the upper bound beyond 110 if the second clip replaced the first instead of
    // narrowing it.
    batch.AddRect({{11, 0}, {5, 5}}, White);  // inside the second only
    Vector2 low(1e9f), high(-1e9f), uvLow(1e9f), uvHigh(-1e9f);
    // Goes by the indices, so that only corners in use by a triangle count.
    for (const auto index : batch.Indices()) {
        const CanvasVertex& corner = batch.Vertices()[index];
        low = glm::min(low, Vector2(corner.position));
        high = glm::max(high, Vector2(corner.position));
        uvLow = glm::min(uvLow, corner.uv);
        uvHigh = glm::max(uvHigh, corner.uv);
    }
    EXPECT_EQ(low, Vector2(105, 0));
    EXPECT_EQ(high, Vector2(110, 10));
    // The cut starts 5 into a width of 20, hence 0.25, and ends at 10, hence 0.5.
    EXPECT_EQ(uvLow, Vector2(0.25f, 0));
    EXPECT_EQ(uvHigh, Vector2(0.5f, 0.5f));
    batch.PopClip();
    batch.PopClip();
    // Both clips are gone, so a third call has nothing to take off.
    EXPECT_THROW(batch.PopClip(), StateError);
}

TEST(CanvasBatch, BordersKeepTheirSizeUntilTheyMeet) {
    Sprite panel = Sprite::Whole(Picture("panel"));
    panel.border = {3, 3, 3, 3};
    CanvasBatch batch;
    // Two borders of 3 need 6 but have 4, so each shrinks to 2.
    batch.AddSprite(panel, {{0, 0}, {100, 4}});
    EXPECT_FLOAT_EQ(batch.Vertices()[5].position.y, 2);  // both borders share the height of 4
    batch.Clear();
    batch.AddSprite(panel, {{0, 0}, {100, 50}});
    EXPECT_FLOAT_EQ(batch.Vertices()[5].position.x, 3);
    // The right border keeps its 3 as well: 100 - 3 = 97.
    EXPECT_FLOAT_EQ(batch.Vertices()[10].position.x, 97);
}

}  // namespace
}  // namespace Velmora
