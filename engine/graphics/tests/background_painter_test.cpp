/*
 * Follows five pictures through the painter by counting prepared ones and those whose texture has
 * grown from width 1 to 2.
 */
#include "engine/graphics/background_painter.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/app/application.h"

namespace Velmora {
namespace {

TEST(BackgroundPainter, PreparesOnePictureAtATimeUnlessAllAreWaitedFor) {
    Application application;
    BackgroundPainter& painter = application.Get<BackgroundPainter>();
    int prepared = 0;
    std::vector<std::shared_ptr<Texture>> textures;
    for (int i = 0; i < 5; ++i) {
        textures.push_back(std::make_shared<Texture>("Picture", Bitmap(1, 1)));
        // The outer function counts the preparation and returns the one that paints.
        BackgroundPainter::AddPrepared(textures.back(), [&prepared] {
            ++prepared;
            return [] { return Bitmap(2, 2); };
        });
    }
    const auto painted = [&] { return std::ranges::count(textures, 2, &Texture::Width); };
    EXPECT_EQ(prepared, 0);
    while (painted() < 2) {
        painter.Advance(false);
        // At most one picture may be prepared and still unpainted.
        ASSERT_LE(prepared, painted() + 1);
        std::this_thread::yield();
    }
    textures.pop_back();  // nobody wants it any more
    painter.Advance(true);
    EXPECT_EQ(painted(), 4);
    // The dropped fifth texture was never prepared, although this call waited for all that were
    // left.
    EXPECT_EQ(prepared, 4);
}

}  // namespace
}  // namespace Velmora
