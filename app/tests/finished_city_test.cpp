/*
 * Finishes three cities and looks at each from four sides and at five zooms, 60 views in all, none
 * of which may need more than 100 draw calls. The camera turns by 90 degrees after each round of
 * zooms.
 */
#include <gtest/gtest.h>

#include "world/scenery/testing/large_city.h"

namespace Velmora {
namespace {

TEST(FinishedCities, NeedFewDrawCallsFromEverySide) {
    constexpr int Sides = 4;
    PlayedGame game;
    const TemporaryFolder pictures;
    for (const char* city : {"London", "Paris", "AC"}) {
        game.Play(Format("- {{ finish city: {0}, without story: }}", city));
        // The count of buildings keeps an empty city from passing.
        game.Play(R"(
- restart:
- { expect: buildings, at least: 20 }
- { play on: 60, until: in city, is: true }
)");
        Display& display = game.GetApplication().Get<Display>();  // a new one after each restart
        // A headless game needs this offscreen window before it can draw and count.
        display.Open({.kind = WindowKind::Offscreen, .width = 320, .height = 180});
        game.Step(2);
        Transform& eye = Camera::Main()->GetTransform();
        for (int side = 0; side < Sides; ++side) {
            for (const float zoom : {100.0f, 70.0f, 42.0f, 25.0f, 13.0f}) {
                ZoomTo(zoom);
                display.SaveScreenshot(pictures / "city.png");
                EXPECT_LE(display.GetRenderer().Statistics().drawCalls, 100)
                    << city << " at " << zoom << ", side " << side;
            }
            eye.SetRotation(FromEuler({0, 360.0f / Sides, 0}) * eye.Rotation());
        }
    }
}

}  // namespace
}  // namespace Velmora
