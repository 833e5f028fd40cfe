/*
 * Drives a gauge beyond its end and checks that the full state shows only once the fill is
 * completed.
 */
#include "spare/ui/widgets/level_gauge.h"
#include "ui/testing/widget_test.h"

namespace Velmora {
namespace {

using LevelGauges = WidgetTest;

TEST_F(LevelGauges, TellWhenTheyAreFull) {
    SceneObject& bar = Author(R"(
name: Bar
components:
  - Image
  - Label
  - LevelGauge: { levelText: ., progressionFill: ., upgradeIndicator: Arrow, progressionColor: Blue, filledColor: Gold }
children: [ name: Arrow ]
)");
    const auto level = bar.Get<LevelGauge>();
    level->SetUpgradeProgression(0);
    // 1.4 is more than full. After three steps the arrow is still off; completing turns it on and
    // changes the colour.
    level->TweenUpgradeProgression(1.4f);
    game.Step(3);
    EXPECT_FALSE(bar.Find("Arrow")->IsActive());
    level->CompleteFillTween();
    EXPECT_EQ(bar.Get<Image>()->GetColor(), Palette::Gold);
    EXPECT_TRUE(bar.Find("Arrow")->IsActive());
}

}  // namespace
}  // namespace Velmora
