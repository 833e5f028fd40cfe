#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "core/testing/test_game.h"
#include "core/time/time_service.h"
#include "engine/assets/assets.h"
#include "engine/assets/template.h"
#include "world/props/clock_prop.h"
#include "world/props/prop_batchable_controller.h"
#include "world/props/visual_prop_instance.h"
#include "world/registration.h"

namespace Velmora {
namespace {

TEST(Props, AWaveReachesEachInItsTimeAndLeavesItAtRest) {
    RegisterWorldRoom();
    TestGame game;
    Assets& assets = game.application.Get<Assets>();
    assets.Add("Hop",
               BatchableAnimation::Read(
                   TextNode::Parse("positions: {0: [0, 0, 0], 0.25: [0, 1, 0], 0.51: [0, 0, 0]}", "hop"),
                   "PlacementReaction"));
    const TextNode text = TextNode::Parse(R"(
name: City
components: [PropBatchableController: { localAnimations: [Hop] }]
children:
  - name: Lot
    components: [PropBatchableController]
    children:
      - { name: Near, components: [VisualPropInstance] }
      - name: House
        components: [PropBatchableController]
        children: [{ name: Far, position: [19, 2, 0], components: [VisualPropInstance] }]
  - name: Other
    components: [PropBatchableController]
    children: [{ name: Prop, components: [VisualPropInstance] }]
)",
                                          "city");
    SceneObject& city = game.application.GetWorld().Adopt(ReadObject(text, TemplatesOf(assets)));
    game.Step(2);
    const UniqueId hop("PlacementReaction");
    const auto controller = [&](const char* path) { return city.Find(path)->Get<PropBatchableController>(); };
    const auto height = [&](const char* path) { return city.Find(path)->GetTransform().Position().y; };
    controller(".")->RegisterAnimationId(hop);

    controller("Lot")->PlayAnimation(hop, {0, 2, 0}, 19);
    game.Step(20);
    EXPECT_GT(height("Lot/Near"), 0.5f);
    controller("Lot/House")->PlayAnimation(hop);  // driven from above
    controller("Other")->PlayAnimation(hop);      // the same animation, a second time
    game.Step(15);
    EXPECT_GT(height("Other/Prop"), 0.5f);
    EXPECT_EQ(height("Lot/House/Far"), 2);
    game.Step(40);
    EXPECT_GT(height("Lot/House/Far"), 2.5f);
    game.Step(30);
    EXPECT_EQ(height("Lot/Near") + height("Other/Prop") + height("Lot/House/Far"), 2);

    controller("Lot/House")->PlayAnimation(hop);
    game.Step(15);
    EXPECT_GT(height("Lot/House/Far"), 2.5f);
    city.Find("Lot/House/Far")->Destroy();
    game.Step(30);
}

TEST(Props, AreHandedOutOverSeveralFramesAndClocksTellTheTime) {
    ExpectLog("The library AC_Spare has the prop Twin twice");
    PlayedGame game({.assets = {{"PropsLibrary/AC_Spare.props.yaml", R"(items:
        - { name: Twin, replacement: Props/Lamp }
        - { name: Twin, replacement: Props/Bench }
        - { name: Later, replacement: Props/Bench }
        - { name: Spare, replacement: Props/Bench, enabled: false })"}}});
    game.Wait(0.5);
    SceneObject& yard = game.GetWorld().Create("Yard");
    yard.Add<PropBatchableController>();
    for (int i = 0; i < 121; ++i)
        game.GetWorld()
            .Create("Prop", &yard)
            .Add<VisualPropInstance>()
            .SetUniqueId(UniqueId(i == 0 ? "Spare" : "Later"));
    const auto filled = [&] { return yard.CountBelow() - 122; };
    game.StepUntil([&] { return filled() > 0; });
    for (const int count : {51, 102, 120, 120}) {
        EXPECT_EQ(filled(), count);
        game.Step();
    }

    const Ref<ClockProp> clock = game.GetWorld().FindFirst<ClockProp>();
    ASSERT_TRUE(clock);
    game.Time().Advance(
        (TimeSpan::FromHours(24 + 15.75) + TimeSpan::FromSeconds(30) - TimeService::CurrentTime().TimeOfDay())
            .TotalSeconds());
    game.Step(35);
    for (const auto& [hand, degrees] : {std::pair("Hour", 90), {"Minute", 270}, {"Second", 180}})
        EXPECT_NEAR(clock->Object().Find(hand)->GetTransform().LocalAngles().y, degrees, 0.1) << hand;
}

}  // namespace
}  // namespace Velmora
