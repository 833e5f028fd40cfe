/*
 * Checks how content conditions gather progress, survive restarts and announce their completion.
 * The first two tests play a whole game from small tables and drive it with actions and frame
 * steps, while spies count the messages sent. The last one feeds a ConditionStorage directly,
 * without a game.
 */
#include <gmock/gmock.h>

#include "messages/content_access.h"
#include "simulation/access/condition_storage.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/testing/progression.h"

using namespace Velmora;
using namespace Velmora::ProgressionTest;

namespace {

int CountFor(const Spy<UnlockabilitySatisfied>& unlocks, std::string_view id) {
    return std::ranges::count_if(unlocks.Messages(), [&](const auto& unlock) {
        return unlock->gameEntity->ContentId() == UniqueId(id);
    });
}

TEST(ContentAccess, EvaluatesFiveActionsAFrameAndKeepsTheProgress) {
    PlayedGame game({.tables =
                         "cityObjective Global_CityObjective:\n"
                         "  {goals: Tap Pack, gives: {$gems: 1}, ConditionInfo: {when: Open Pack 20}}"});
    const auto opened = [] {
        return ContentAvailabilityService::GetConditionSet(Tags::ContentAvailable,
                                                           UniqueId("Global_CityObjective"))
            ->ProgressValue();
    };
    const auto running = [&] {
        const auto missions = game.Ask(GetMissionsRequest{.contentId = UniqueId("CityObjective")}).missions;
        return (*missions)[MissionStatus::InProgress].size();
    };
    game.Wait(1);
    for (int i = 0; i < 12; ++i) Act<Tags::Open>("Pack");
    // Stops at the first frame with progress, so the samples below begin with the first batch of
    // the 12 opens: 5, then 10, then 12, and 12 again once nothing is left.
    game.StepUntil([&] { return opened() > 0; });
    std::vector<double> progress;
    for (int frame = 0; frame < 4; ++frame, game.Step()) progress.push_back(opened());
    EXPECT_THAT(progress, testing::ElementsAre(5, 10, 12, 12));

    game.Restart();
    EXPECT_EQ(opened(), 12);
    EXPECT_EQ(running(), 2u);
    Spy<AvailabilitySatisfied> available;
    Act<Tags::Open>("Pack", 8);
    // The first 8 bring the restored 12 to the target of 20. The second 8 must not announce the
    // objective again.
    Act<Tags::Open>("Pack", 8);
    game.Wait(0.2);
    EXPECT_EQ(available.Count(), 1u);
    EXPECT_EQ(running(), 3u);
}

TEST(ContentAccess, UnlocksACardOnceAndForGood) {
    constexpr auto Shed = "AC_House_s1_Shed", Hut = "AC_House_s1_Hut";
    PlayedGame game({.tables = R"(
house AC_House_s1_Shed: {needs: [Food], footprint: [O], opens: [GameStart, Reach CityLevel 3 in AC]}
house AC_House_s1_Hut: {needs: [Food], footprint: [O], opens: Reach CityLevel 9 in AC}
)"});
    Spy<UnlockabilitySatisfied> unlocks;
    const auto build = [&] { return game.Ask(RequestEntities({UniqueId(Shed), UniqueId(Hut)})).content; };
    const auto shed = game.Ask(RequestEntities({UniqueId(Shed)})).content.at(0);
    build();
    const auto& lock = shed->Require<UnlockabilityModule>();
    std::string missing;
    EXPECT_TRUE(lock.TryGetFirstUnsatisfiedConditionDescription(missing));
    EXPECT_EQ(missing, "CARD_IN_PACKS_AT");
    EXPECT_EQ(lock.GetTargetValue<Tags::Reach>(UniqueId("CityLevel")), 3);

    // Neither of these may unlock the Shed: level 2 is too low, and level 3 is reached in Paris
    // while the condition asks for AC.
    Act<Tags::Reach>("CityLevel", 2);
    Act<Tags::Reach>("CityLevel", 3, "Paris");
    game.Wait(0.2);
    EXPECT_FALSE(lock.Satisfied());
    Act<Tags::Reach>("CityLevel", 3);
    Act<Tags::Reach>("CityLevel", 3);
    game.StepUntil([&] { return lock.Satisfied(); });

    // The Hut waits for level 9, which the test never reaches, so just this message can open it.
    // It sends no UnlockabilitySatisfied, hence the count of 0 at the end.
    game.Send(ForceUnlock{.gameEntityId = UniqueId(Hut)});
    game.Wait(0.5);
    game.KillAndRestart();
    build();
    // Reaching the level again after the restart must leave the Shed's count at 1.
    Act<Tags::Reach>("CityLevel", 3);
    game.Wait(0.2);
    EXPECT_TRUE(IsUnlocked(Shed));
    EXPECT_TRUE(IsUnlocked(Hut));
    EXPECT_EQ(CountFor(unlocks, Shed), 1);
    EXPECT_EQ(CountFor(unlocks, Hut), 0);
}

TEST(ConditionStorage, CountsAnActionOnceForASetThatWaitsForItTwice) {
    ConditionSet::ConditionList conditions;
    // Both conditions wait for the same verb, with targets 2 and 3.
    for (const double target : {2, 3}) {
        conditions.push_back(std::make_unique<Condition>(UniqueId("Open")));
        conditions.back()->AddValue(target);
    }
    ConditionStorage storage;
    storage.Add({UniqueId("AC_Gate"),
                 std::make_shared<ConditionSet>(std::move(conditions), ConditionSatisfactionType::Additive)});
    std::vector<std::size_t> satisfied;
    for (int i = 0; i < 4; ++i)
        satisfied.push_back(storage.TrySatisfy(EvaluationParameters(UniqueId("Open"), {}, 1)).size());
    // The third open meets the larger target and returns the set once; the fourth returns nothing.
    // If an open were counted once for each condition, two opens would make 4 and finish the set
    // too early.
    EXPECT_THAT(satisfied, testing::ElementsAre(0, 0, 1, 0));
}

}  // namespace
