/*
 * Looks up every icon of the sheet by name and counts pixels within its field of the page, to
 * catch icons that are blank or cut off.
 */
#include "engine/graphics/shapes/icons.h"

#include <gtest/gtest.h>

#include "art/registration.h"

namespace Velmora {
namespace {

TEST(IconSheet, EveryIconShowsSomethingAndFitsItsField) {
    RegisterArtRoom();
    IconSheet icons;
    ASSERT_FALSE(IconSheet::Names().empty());
    for (const auto name : IconSheet::Names()) {
        SCOPED_TRACE(std::string(name));
        const Sprite& icon = icons.Get(name);
        const Bitmap& page = icon.texture->Pixels();
        // Solid counts nearly opaque pixels, cut those on the outermost ring that are more than
        // half opaque; a faint edge passes.
        int solid = 0, cut = 0;
        for (int y = 0; y < static_cast<int>(icon.size.y); ++y) {
            for (int x = 0; x < static_cast<int>(icon.size.x); ++x) {
                const bool edge = x == 0 || y == 0 || x == static_cast<int>(icon.size.x) - 1 ||
                                  y == static_cast<int>(icon.size.y) - 1;
                // x and y count within the icon, so its position is added to reach the page.
                const int alpha =
                    page.At(static_cast<int>(icon.position.x) + x, static_cast<int>(icon.position.y) + y).a;
                solid += alpha > 200;
                cut += edge && alpha > 128;
            }
        }
        if (name != "Gloss") EXPECT_GT(solid, 500);
        if (name != "Fade" && name != "Awning") EXPECT_EQ(cut, 0);  // these go on beyond their edge
    }
}

}  // namespace
}  // namespace Velmora
