#include <gtest/gtest.h>

#include "world/scenery/testing/large_city.h"

namespace Velmora {
namespace {

TEST(FinishedCity, NeedsFewDrawCalls) {
    PlayedGame game;
    game.Play(R"(
- { finish city: AC, without story: }
- restart:
- { expect: city level, is: 10 }
- { expect: buildings, at least: 48 }
- { play on: 60, until: in city, is: true }
)");
    Display& display = game.GetApplication().Get<Display>();
    display.Open({.kind = WindowKind::Offscreen, .width = 320, .height = 180});
    game.Step(2);
    const TemporaryFolder pictures;
    for (const float zoom : {13.0f, 42.0f, 70.0f, 100.0f}) {
        ZoomTo(zoom);
        display.SaveScreenshot(pictures / "city.png");
        EXPECT_LE(display.GetRenderer().Statistics().drawCalls, 100) << "at " << zoom;
    }
}

}  // namespace
}  // namespace Velmora
