/*
 * Plays the achievement panel through a running game and checks what the player sees. Act and the
 * scripted steps make progress, then helpers read the live scene: the number on the world icon,
 * and the rows with their entries. The tests cover claiming without scrolling by hand, when the
 * number counts as news, and a pack opened while the panel is up.
 */
#include <gtest/gtest.h>

#include "engine/scene/world.h"
#include "engine/ui/control.h"
#include "engine/ui/scroll_view.h"
#include "screens/achievements/achievement_row.h"
#include "simulation/testing/progression.h"
#include "ui/text/localized_text.h"
#include "ui/views/base_view.h"
#include "ui/views/view_manager.h"

using namespace Velmora;
using namespace Velmora::ProgressionTest;

namespace {

SceneObject& At(ViewId view, std::string_view path) {
    return *ViewManager::Instance().GetView(view)->Object().Find(path);
}

// "Count 5" while the number on the way to the world map calls, "Known 5" when the player has been there.
std::string NumberOnWorld() {
    // Stays empty when neither icon is active, which is how a test expects no number at all.
    std::string seen;
    for (const char* name : {"Count", "Known"}) {
        SceneObject& icon = At(View::CityHudView, std::string("Tiles/World/") + name);
        if (icon.IsActive()) seen += Format("{0} {1}", name, icon.Find("Text")->Get<LocalizedText>()->Text());
    }
    return seen;
}

// The first row in full view that can be claimed.
AchievementRow* RowToClaim() {
    // Rows out of view are passed over, so a claim can only be found if the view itself has rolled
    // it into place.
    SceneObject& list = At(View::WorldMapHudView, "AchievementView/Panel/Body/List");
    for (const auto& row : list.Find("Viewport/Content")->GetAllBelow<AchievementRow>()) {
        if (row->Entry().taskState == TaskState::Claimable &&
            list.Get<ScrollView>()->Shows(*row->Object().GetRect()))
            return row.TryGet();
    }
    return nullptr;
}

TEST(AchievementView, ANumberLeadsToClaimsThatNeedNoScrolling) {
    PlayedGame game;
    game.Play("- unlock: [Feature_Airport, Feature_Achievements]\n- restart:\n- wait: 1");
    Act<Tags::Open>("AC_Pack_Random_VS1", 5);
    Act<Tags::WinAuction>("AC_Property_Brown_Terrain02", 10);  // two tiers
    Act<Tags::Collect>("Stillyard_TaxPayout");
    Act<Tags::Collect>("Chance", 3);
    Act<Tags::Collect>("Drummet", 3);
    game.Wait(1);
    EXPECT_EQ(NumberOnWorld(), "Count 5");

    game.Play(R"(
- tap: { id: AirportButton }
- wait for: { text: "5", in: Selection/Achievements/Badge }
- tap: { id: AchievementPanelButton }
- wait for: { text: "5", in: Tabs/Global/Badge }
- wait: 1
)");
    // Each round looks the row up again, since the last claim may have changed its state or moved
    // the list. The wait gives the update and the rolling time to finish.
    for (int claim = 0; claim < 5; ++claim) {
        AchievementRow* row = RowToClaim();
        ASSERT_TRUE(row) << claim;
        row->Object().Find("Claim")->Get<Button>()->Click();
        game.Wait(1.5);
    }
    game.Play("- back:\n- wait: 1\n- back:\n- { expect: in city, is: true }\n- wait: 1");
    EXPECT_EQ(NumberOnWorld(), "Known 1");
    game.Play("- restart:\n- wait: 1");
    EXPECT_EQ(NumberOnWorld(), "Known 1");
    // New progress after the visit has to turn the number from known back into a count.
    Act<Tags::Collect>("Stillyard", 3);
    game.Wait(1);
    EXPECT_EQ(NumberOnWorld(), "Count 2");
}

TEST(AchievementView, TheFirstNumberIsNewsForWhoKnowsTheMap) {
    PlayedGame game;
    game.Play("- unlock: Feature_Airport\n- restart:\n- wait: 1");
    Act<Tags::Open>("AC_Pack_Random_VS1", 5);
    game.Play("- tap: { id: AirportButton }\n- wait: 1\n- back:\n- { expect: in city, is: true }\n- wait: 1");
    // The map has been visited, but achievements are not unlocked yet, so there is no number to
    // show.
    EXPECT_EQ(NumberOnWorld(), "");
    game.Play("- unlock: Feature_Achievements\n- restart:\n- wait: 1");
    // The earlier visit must not make this first number a known one.
    EXPECT_EQ(NumberOnWorld(), "Count 1");
}

TEST(AchievementView, CountsAPackThatIsOpenedOverIt) {
    PlayedGame game;
    game.Play(R"(
- unlock: [Feature_Airport, Feature_Achievements]
- restart:
- wait: 1
- tap: { id: AirportButton }
- tap: { id: AchievementPanelButton }
- wait: 1
- drag: AchievementView/Panel/Body/List
  by: [0, 200]
- wait: 2)");
    const UiRect& rows =
        *At(View::WorldMapHudView, "AchievementView/Panel/Body/List/Viewport/Content").GetRect();
    const float place = rows.AnchoredPosition().y;
    // Without a scrolled list the last check would prove nothing: at 0, a jump to the top looks
    // the same as staying in place.
    ASSERT_GT(place, 0);
    const auto packsOpened = [] {
        for (const auto& row : At(View::WorldMapHudView, "AchievementView").GetAllBelow<AchievementRow>()) {
            if (row->Entry().taskId == UniqueId("Global_Achievement_Packs"))
                return row->Entry().objectiveNumerator;
        }
        // A missing row gives -1 both times, which fails the later comparison with before + 1
        // instead of passing unnoticed.
        return -1;
    };
    const int before = packsOpened();
    game.Play(R"(
- give: { AC_Pack_Random_VS1: 1 }
- { repeat: 30, steps: [ { tap if there: Main/Hurry }, { wait: 0.2 } ], until: Main/Claim }
- tap: Main/Claim
- wait until gone: CardPackOpening/Backdrop
- wait: 1)");
    // Reads the rows afresh, so this shows that the open panel took in the new count without being
    // closed.
    EXPECT_EQ(packsOpened(), before + 1);
    EXPECT_NEAR(rows.AnchoredPosition().y, place, 10) << "the player goes on where he was";
}

}  // namespace
