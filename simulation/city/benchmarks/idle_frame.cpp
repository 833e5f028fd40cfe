/*
 * Measures the time and the allocations of the city simulation and the buffs at rest, after a
 * setup that is kept out of the figures.
 */
#include <benchmark/benchmark.h>

#include "app/testing/allocations.h"
#include "simulation/buffs/buff_service.h"
#include "simulation/city/testing/test_city.h"
#include "simulation/modules/property/property_module.h"

namespace Velmora {

namespace {

// Thirty frames of the model in which nothing happens, on ten plots. They should allocate nothing, and cost the
// same with 300 buildings as with 30.
void IdleFrames(benchmark::State& state) {
    PlayedGame game;
    std::vector<std::string> plots;
    for (const GameEntityPtr& lot :
         game.Ask(RequestEntities({UniqueId("AC_Property")}, TagMatchResultType::MatchFull)).content) {
        const bool takesBuildings = !lot->Require<PropertyModule>().IsRentBonusGenerator();
        if (takesBuildings && plots.size() < 10) plots.push_back(lot->ContentId().RawValue());
    }
    TestCity city(game, plots);
    city.Finish();
    const GameEntityPtr house = TestCity::Card(game, "AC_House_s1_Cottage");
    // Deals the buildings out in turn, so 30 make three to a plot and 300 make thirty.
    for (int i = 0; i < state.range(0); ++i)
        city[plots[i % plots.size()]].RegisterBuilding(TestCity::Building(house));
    // Lets the work that the new buildings cause settle before counting.
    game.Step(60);

    SimulationWorldService& simulation = *SimulationWorldService::Instance();
    BuffService& buffs = *BuffService::Instance();
    std::size_t allocated = 0;
    for (auto _ : state) {
        const std::size_t before = AllocationCount();
        for (int frame = 0; frame < 30; ++frame) {
            simulation.BeforeUpdate();
            simulation.OnUpdate();
            simulation.OnLateUpdate();
            buffs.BeforeUpdate();
        }
        // The regular updates run once for the thirty frames, not in each of them.
        simulation.OnRegularUpdate();
        buffs.OnRegularUpdate();
        allocated += AllocationCount() - before;
    }
    state.counters["allocations"] = static_cast<double>(allocated);
}
// The allocation counter is a sum over the iterations, so a fixed number of them keeps two runs
// comparable.
BENCHMARK(IdleFrames)->Arg(30)->Arg(300)->Iterations(20000);

}  // namespace

}  // namespace Velmora
