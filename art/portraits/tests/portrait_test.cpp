/*
 * Paints portraits of two models and a doll with the scene's own lights out, then scans the pixels
 * to check that each subject nearly fills its square, stays off the edges and is bright.
 */
#include "art/portraits/portrait.h"

#include <gtest/gtest.h>

#include "art/doll/doll.h"
#include "art/modelling/models.h"
#include "art/registration.h"
#include "engine/app/application.h"
#include "engine/graphics/background_painter.h"
#include "engine/rendering/display.h"

namespace Velmora {
namespace {

TEST(Portrait, FillsItsSquareUncutInALightOfItsOwn) {
    RegisterArtRoom();
    Application application;
    Display& display = application.Get<Display>();
    display.Open({.kind = WindowKind::Offscreen, .width = 64, .height = 64});
    Lighting& night = display.GetRenderer().lighting;
    // With sun and ambient light off, the bright pixels counted below have to come from light that
    // the portrait brings along.
    night.sunEnabled = false;
    night.ambientIntensity = 0;

    for (const auto& model :
         {MakeModel("Lighthouse"), MakeModel("Bungalow"), MakeDoll({.hat = HatStyle::Boater})}) {
        const Sprite portrait = DrawPortrait("Portrait", [&] { return model; }, {26, -32});
        application.Get<BackgroundPainter>().Advance(true);
        const Bitmap& picture = portrait.texture->Pixels();
        // The limits start crossed over, so the first solid pixel sets both; an empty picture
        // leaves a negative extent, which fails below.
        Vector2Int low(PortraitPixels), high(0);
        int bright = 0;
        for (int y = 0; y < PortraitPixels; ++y) {
            for (int x = 0; x < PortraitPixels; ++x) {
                if (picture.At(x, y).a < 128) continue;
                low = glm::min(low, {x, y});
                high = glm::max(high, {x, y});
                bright += picture.At(x, y).r > 180;
            }
        }
        EXPECT_GT(std::min(low.x, low.y), 0) << model->Name();
        EXPECT_LT(std::max(high.x, high.y), PortraitPixels - 1) << model->Name();
        // Only the longer side has to fill the square, as a subject may be tall and narrow.
        EXPECT_GT(std::max(high.x - low.x, high.y - low.y), PortraitPixels * 0.9) << model->Name();
        EXPECT_GT(bright, 5000) << model->Name();
    }
    EXPECT_FALSE(night.sunEnabled);
}

}  // namespace
}  // namespace Velmora
