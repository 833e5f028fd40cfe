/*
 * Gives visual instances their ids and compares the sprites they then show, which come from
 * different folders depending on the widget and the id.
 */
#include "spare/ui/visuals/visual_instances.h"

#include "engine/ui/sprites.h"
#include "ui/testing/widget_test.h"

namespace Velmora {
namespace {

using SpareVisuals = WidgetTest;

TEST_F(SpareVisuals, ComeFromTheirOwnFolders) {
    const auto shown = [&](UiVisualInstance& instance, std::string_view id) {
        bool hasCome = false;
        instance.onAssigned.Add([&](UiVisualInstance&) { hasCome = true; });
        instance.SetUniqueId(UniqueId(id));
        game.StepUntil([&] { return hasCome; });
        // The handler refers to hasCome, which ends with this call, so it must not stay behind.
        instance.onAssigned.Clear();
        return instance.VisualData()->GetBelow<Image>()->GetSprite();
    };
    auto& big = Author("{ name: Big, components: [ UiRect ] }").Add<BigCardVisualInstance>();
    EXPECT_EQ(shown(big, "AC_Business_s1_Bakery"), FindSprite("Portraits/Bakery"));
    EXPECT_EQ(shown(big, "AC_House_s1_Unbuilt"), FindSprite("Large/House"));
    // An empty id takes the visual away, without waiting.
    big.SetUniqueId({});
    EXPECT_FALSE(big.VisualData());

    auto& logo = Author("{ name: Logo, components: [ UiRect ] }").Add<NarrativeLogoVisualInstance>();
    EXPECT_EQ(shown(logo, "AC_Mission_S01_C01"), FindSprite("Large/Mission"));
}

}  // namespace
}  // namespace Velmora
