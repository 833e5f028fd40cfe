/*
 * Measures how long ConditionStorage takes to offer one action to its conditions, when ten match
 * it and the number of others grows.
 */
#include <benchmark/benchmark.h>

#include "simulation/access/condition_storage.h"
#include "simulation/conditions/condition_set.h"

namespace Velmora {

namespace {

void AddWaiting(ConditionStorage& storage, const UniqueId& id, const UniqueId& verb, const UniqueId& goal) {
    ConditionSet::ConditionList conditions;
    conditions.push_back(std::make_unique<Condition>(verb));
    conditions.back()->AddGoal(goal);
    conditions.back()->AddValue(1000);
    storage.Add(
        {id, std::make_shared<ConditionSet>(std::move(conditions), ConditionSatisfactionType::Additive)});
}

// One action that ten conditions wait for, among so many that it doesn't concern. 50 is the baseline; 5,000 may
// cost 1.5 times as much.
void GameAction_AmongOtherConditions(benchmark::State& state) {
    const UniqueId reach("Reach"), cityLevel("CityLevel");
    ConditionStorage storage;
    for (int i = 0; i < state.range(0); ++i) {
        const UniqueId lot("AC_Property_Brown_Terrain" + std::to_string(i));
        // The odd lots share the action's verb but not its goal, so looking at the verb alone
        // would not rule them out.
        AddWaiting(storage, lot, i % 2 ? reach : UniqueId("Purchase"), lot);
        // Gives ten matches for either size: every 5th of 50, every 500th of 5,000. The size must
        // be at least 10, or the step becomes 0 and the remainder is undefined.
        if (i % (state.range(0) / 10) == 0)
            AddWaiting(storage, UniqueId("AC_House_Home" + std::to_string(i)), reach, cityLevel);
    }
    const EvaluationParameters action(reach, cityLevel, 3, UniqueId("AC"));
    for (auto _ : state) benchmark::DoNotOptimize(storage.TrySatisfy(action));
}
BENCHMARK(GameAction_AmongOtherConditions)->Arg(50)->Arg(5000);

}  // namespace

}  // namespace Velmora
