/*
 * Runs the sequences of the two city level gauges on a small scene and checks their callbacks,
 * texts and images. Make builds the scene for either widget and destroys the one before it, so the
 * first gauge is gone once the second is made.
 */
#include <gtest/gtest.h>

#include "engine/ui/image.h"
#include "spare/screens/hud/city_level_gauge.h"
#include "ui/testing/widget_test.h"
#include "ui/text/localized_text.h"

namespace Velmora {
namespace {

struct CityLevelGauges : WidgetTest {
    template <class T>
    T& Make() {
        if (widget) widget->Destroy();
        // The type's name is written into the scene, so both widgets must have links with these
        // four names.
        widget = &Author("name: Gauge\ncomponents: [ UiRect, " + std::string(TypeName<T>()) + R"(: {
  levelNumberText: Level, gaugeFill: Fill, gaugeFillGlow: Glow, shineVFX: [Shine] } ]
children:
  - { name: Level, components: [ UiRect, LocalizedText: { key: GENERIC_NUMBER, performAutoLocalization: false } ] }
  - { name: Fill, components: [ UiRect, Image ] }
  - { name: Glow, components: [ UiRect, Image ] }
  - { name: Shine, components: [ UiRect, Image ] }
)");
        game.Step();
        return *widget->Get<T>();
    }
    bool Shows(const char* part) const { return widget->Find(part)->Get<Image>()->IsActiveAndEnabled(); }

    Ref<SceneObject> widget;
};

TEST_F(CityLevelGauges, FillAndBeginTheNextLevel) {
    auto& wealth = Make<CityLevelWealthWidget>();
    wealth.SetCityLevel(3);
    bool hasGained = false;
    int announced = 0;
    wealth.ShowWealthGainSequence(0.5f, [&] { hasGained = true; });
    game.Wait(0.1);
    wealth.ShowLevelUpSequence([&](int level) { announced = level; });
    EXPECT_TRUE(hasGained);
    EXPECT_FLOAT_EQ(widget->Find("Fill")->Get<Image>()->FillAmount(), 0.5f);
    // Long enough for the whole sequence: level 3 becomes 4, the bar is empty again and the shine
    // is hidden.
    game.Wait(4);
    EXPECT_EQ(announced, 4);
    EXPECT_EQ(widget->Find("Level")->Get<LocalizedText>()->Text(), "4");
    EXPECT_EQ(wealth.CurrentWealthBarFill(), 0);
    EXPECT_TRUE(Shows("Fill") && Shows("Glow") && !Shows("Shine"));

    // Destroyed in the middle of a level-up, it still reports the level.
    auto& experience = Make<CityLevelExperienceWidget>();
    experience.ShowLevelUpSequence([&](int level) { announced = level; });
    widget->Destroy();
    game.Wait(0.1);
    // The earlier gauge left 4 in here, so a 1 can come from this callback alone.
    EXPECT_EQ(announced, 1);
}

}  // namespace
}  // namespace Velmora
