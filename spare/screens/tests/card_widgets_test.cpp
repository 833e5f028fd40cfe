/*
 * Builds small widgets from scene text, calls their setters and checks what the player would see.
 * Most checks go through one fixture, which gives each widget the same named texts and images to
 * link to, and replaces the widget at each Make. A reference from an earlier Make must therefore
 * not be used after the next one. The last test writes its own scene, since it needs a template
 * for its items.
 */
#include <gtest/gtest.h>

#include "core/ids/consts_filter.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "messages/entities.h"
#include "simulation/city/simulation_need.h"
#include "simulation/entities/game_entity.h"
#include "spare/screens/cards/card_parts.h"
#include "spare/screens/cards/placeholder_cards.h"
#include "spare/screens/missions/mission_parts.h"
#include "spare/screens/selection/need_icon_item.h"
#include "ui/libraries/sprite_library.h"
#include "ui/testing/widget_test.h"
#include "ui/text/localized_text.h"
#include "ui/widgets/small_widgets.h"

namespace Velmora {

namespace {

struct SpareWidgets : WidgetTest {
    // The widget's links can name the texts A to F and the images X, Y and Z.
    template <class T>
    T& Make(const std::string& components) {
        // The caller's text lands inside the list of components, so it can hold several of them,
        // separated by commas, and each can link to the children by name or to the widget itself
        // with a dot.
        std::string text =
            "name: Widget\ncomponents: [ UiRect, CanvasGroup, " + components + " ]\nchildren:\n";
        for (const std::string name : {"A", "B", "C", "D", "E", "F"}) {
            // Each text carries a CanvasGroup too, so that one child can stand for a text and for
            // a group.
            text += "  - { name: " + name + ", components: [ UiRect, CanvasGroup, LocalizedText: " +
                    "{ key: GENERIC_NUMBER, performAutoLocalization: false } ] }\n";
        }
        for (const std::string name : {"X", "Y", "Z"})
            text += "  - { name: " + name + ", components: [ UiRect, Image ] }\n";
        if (widget) widget->Destroy();
        widget = &Author(text);
        game.Step();
        return *widget->Get<T>();
    }
    template <class T = LocalizedText>
    T& Part(const char* name) {
        return *widget->Find(name)->Get<T>();
    }
    // Names the images that show, in the order X, Y, Z. An image without a link stays on, so its
    // letter is in the result too.
    std::string ShownImages() {
        std::string shown;
        for (const char* name : {"X", "Y", "Z"}) shown += Part<Image>(name).IsActiveAndEnabled() ? name : "";
        return shown;
    }
    GameEntityPtr Entity(const char* id) { return game.Ask(RequestEntities({UniqueId(id)})).content.at(0); }

    Ref<SceneObject> widget;
};

TEST_F(SpareWidgets, ThePartsOfACardShowWhatTheyAreGiven) {
    Make<LockIconGroup>(
        "LockIconGroup: { lockedPadlock: X, lockedGreyscalePadlock: Y }, "
        "LockGroup: { lockIconGroup: . }, LockReasonText: { text: A }")
        .SetLockedByCardCount();
    // Z is linked to nothing here, so YZ means that the plain padlock X was hidden and the
    // greyscale one, Y, was kept.
    EXPECT_EQ(ShownImages(), "YZ");
    widget->Get<LockGroup>()->Hide();
    widget->Get<LockReasonText>()->SetText("GENERIC_NOT_IMPLEMENTED");
    EXPECT_FALSE(widget->IsActive());
    EXPECT_EQ(Part("A").Text(), "Not yet");

    Make<LockedControlGroup>(
        "LockedControlGroup: { canvasGroup: ., stateElements: "
        "[ { state: Owned, background: X }, { state: Unlockable, background: Y } ] }")
        .SetCardState(PropertyLockState::Unlockable);
    // Of the two state elements the one for Unlockable keeps its background Y, and the one for
    // Owned loses X.
    EXPECT_EQ(ShownImages(), "YZ");

    auto& level = Make<LevelUpControlGroup>(
        "LevelUpControlGroup: { canvasGroup: ., levelText: A, levelGauge: X, fullGaugeColor: \"#FFFFFF\" }, "
        "CopiesGivenControlGroup: { canvasGroup: ., copiesMultiplierText: B }, RewardTag: { rewardText: C }");
    level.SetLevel(7);
    level.SetGauge(0.5f);
    // The full colour is white, so the gauge must have another one at half and take white at 1.
    EXPECT_NE(Part<Image>("X").GetColor(), White);
    level.SetGauge(1);
    EXPECT_EQ(Part<Image>("X").GetColor(), White);
    widget->Get<CopiesGivenControlGroup>()->SetCopiesGiven(3);
    // The reward text stays disabled until an amount is set.
    EXPECT_FALSE(Part("C").IsEnabled());
    widget->Get<RewardTag>()->SetRewardAmount(1200);
    EXPECT_TRUE(Part("C").IsEnabled());
    EXPECT_EQ(Part("A").Text() + " " + Part("B").Text() + " " + Part("C").Text(), "7 3 1,200");

    // The arguments don't come in the order of the texts: 2500 is the wealth in C, 75 the
    // satisfaction in B, 12 the population in D and 1800 the money in A. The key and its "10" make
    // the bonus text in E. F takes no argument and shows the same "Not yet" as the key
    // GENERIC_NOT_IMPLEMENTED did above.
    Make<PropertyStatsControlGroup>(
        "PropertyStatsControlGroup: { canvasGroup: ., moneyGenerationText: A, satisfactionText: B, "
        "wealthText: C, "
        "populationText: D, neighbourhoodBonusText: E, moneyCapText: F, neighbourhoodBonusIcon: X }")
        .SetStats(2500, 75, 12, 1800, "GENERIC_NUMBER", "10");
    std::string stats;
    for (const char* name : {"A", "B", "C", "D", "E", "F"}) stats += Part(name).Text() + "|";
    EXPECT_EQ(stats, "1,800|75|2,500|12|10|Not yet|");

    const GameEntityPtr cottage = Entity("AC_House_s1_Cottage");
    Make<ResourceCard>("ResourceCard: { label: A }").Initialize(cottage, CardContext::LockedLandmark);
    EXPECT_EQ(Part("A").Text(), "AC_House_s1_Cottage");

    // The need is provided, with a maximum of 40. A and B serve as group and as text at once, so
    // the group A must be transparent while the text B reads 40.
    SimulationNeed need({.usage = NeedUsage::Provide}, 40);
    Make<NeedIconItem>(
        "NeedIconItem: { iconInstance: ., needFillBar: X, consumeGroup: A, provideGroup: B, "
        "consumeText: A, provideText: B }, CardVisualInstance")
        .Refresh(need);
    EXPECT_EQ(Part<CanvasGroup>("A").Opacity(), 0);
    EXPECT_EQ(Part("B").Text(), "40");
}

TEST_F(SpareWidgets, ButtonsTakeATapOnlyWhenTheyShould) {
    int taps = 0;
    auto& upgrade = Make<UpgradeControlGroup>(
        "Button, UpgradeControlGroup: { canvasGroup: ., levelUpPriceText: A, upgradeButton: ., "
        "blocksRaycasts: true, interactable: true }");
    upgrade.AddButtonCallback([&] { ++taps; });
    upgrade.SetVisible(true);
    game.Play("- tap: Widget");
    upgrade.SetVisible(false);
    // This tap goes to a point of the screen and not to a name. It must not reach the hidden
    // button, so the count stays at 1.
    game.Play("- tap: [640, 360]");
    EXPECT_EQ(taps, 1);

    auto& collect = Make<CollectButton>(
        "Button, CollectButton: { buttonText: A, collectLocKey: HUD_BUILD, inProgressLocKey: HUD_LOTS }");
    collect.onClick = [&] { ++taps; };
    // The count is 1 from the button above. Both statuses get a tap, and 2 at the end means that
    // one of them was let through.
    for (const MissionStatus status : {MissionStatus::InProgress, MissionStatus::PendingReward}) {
        collect.SetStatus(status);
        game.Play("- tap: Widget");
    }
    EXPECT_EQ(taps, 2);

    // The toggle starts with its inactive object Y, and a tap on the widget swaps it for X. No
    // Button is among the components.
    Make<Component>("DoubleObjectToggle: { activeSceneObject: X, inactiveSceneObject: Y }");
    EXPECT_EQ(ShownImages(), "YZ");
    game.Play("- tap: Widget");
    EXPECT_EQ(ShownImages(), "XZ");
}

TEST_F(SpareWidgets, ARewardGroupWaitsForItsIconsAndLeavesMissionsOut) {
    widget = &Author(R"(
name: Rewards
components: [ UiRect, RewardGroup: { rewardItemTemplate: Item } ]
children: [ { template: Interface/Reward, name: Item, active: false } ]
)");
    auto& group = *widget->Get<RewardGroup>();
    auto& icons = widget->Add<SpriteLibraryInstance>();
    group.SetRewards({{ConstsFilter::ResourceSoftCurrency, 500},
                      {UniqueId("AC_Mission_S01_C01_E01_M01"), 1},
                      {UniqueId("AC_Pack_Random_VS1"), 1}},
                     icons);
    // The icons get their id after the rewards were set, so the group has to wait for them before
    // it can fill.
    icons.SetUniqueId(UniqueId(SpriteLibraryConsts::Reward));
    game.Wait(0.5);
    // Three rewards went in; the mission makes no item, which leaves two.
    EXPECT_EQ(widget->GetAllBelow<RewardItem>().size(), 2u);
}

}  // namespace

}  // namespace Velmora
