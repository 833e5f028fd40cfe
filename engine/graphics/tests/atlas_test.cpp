/*
 * Checks how an atlas places pictures on its pages, and that a page gets its pixels only with the
 * first paste.
 */
#include <gtest/gtest.h>

#include <map>

#include "engine/base/error.h"
#include "engine/graphics/atlas.h"
#include "engine/maths/shapes.h"

namespace Velmora {
namespace {

TEST(Atlas, PicturesLieApartAndFillItsPages) {
    Atlas atlas("Test", 256);
    // Mixes squares, flat strips and a tall picture; 252 is the widest that fits a page of 256
    // with 2 pixels free on each side.
    const std::vector<Vector2Int> sizes = {{30, 30}, {30, 30}, {100, 20}, {30, 30}, {60, 124}, {252, 12}};
    std::map<Texture*, std::vector<Rect>> pages;
    double area = 0;
    for (int i = 0; i < 120; ++i) {
        const Sprite sprite = atlas.Reserve(sizes[i % sizes.size()]);
        const Rect place(sprite.position, sprite.size);
        EXPECT_GE(place.Min().x, 2);
        EXPECT_GE(place.Min().y, 2);
        EXPECT_LE(place.Max().x, 254);
        EXPECT_LE(place.Max().y, 254);
        for (const Rect& other : pages[sprite.texture.get()])
            EXPECT_FALSE(Grown(place, 4).Overlaps(other)) << "picture " << i;
        pages[sprite.texture.get()].push_back(place);
        area += sprite.size.x * sprite.size.y;
    }
    // Over all pages, more than half of the surface must be in use, which also counts a last page
    // that is barely begun.
    EXPECT_GT(area / (256.0 * 256.0 * static_cast<double>(pages.size())), 0.5);
    // One pixel wider than fits.
    EXPECT_THROW(atlas.Reserve({253, 10}), ArgumentError);
}

TEST(Atlas, APageTakesNoMemoryBeforeAPictureIsPasted) {
    Atlas atlas("Test", 64);
    const Sprite first = atlas.Reserve({8, 8}), second = atlas.Reserve({8, 8});
    EXPECT_TRUE(first.texture->Pixels().IsEmpty());
    EXPECT_EQ(first.texture->Size(), Vector2(64));
    first.texture->Paste(Bitmap(8, 8, {200, 0, 0}), 2, 2);
    EXPECT_EQ(first.texture->Pixels().At(2, 2), Color32(200, 0, 0));
    // The paste went through the first sprite, yet the second sees pixels: both share a page,
    // whose untouched part is white and transparent.
    EXPECT_EQ(second.texture->Pixels().At(30, 30), Color32(255, 255, 255, 0));
}

}  // namespace
}  // namespace Velmora
