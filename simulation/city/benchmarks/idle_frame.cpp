#include <benchmark/benchmark.h>

#include <cstdlib>
#include <new>

#include "simulation/buffs/buff_service.h"
#include "simulation/city/testing/test_city.h"
#include "simulation/modules/property/property_module.h"

static thread_local std::size_t allocations = 0;

void* operator new(std::size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void* operator new(std::size_t size, const std::nothrow_t&) noexcept {
    ++allocations;
    return std::malloc(size);
}
void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}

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
    for (int i = 0; i < state.range(0); ++i)
        city[plots[i % plots.size()]].RegisterBuilding(TestCity::Building(house));
    game.Step(60);

    SimulationWorldService& simulation = *SimulationWorldService::Instance();
    BuffService& buffs = *BuffService::Instance();
    std::size_t allocated = 0;
    for (auto _ : state) {
        const std::size_t before = allocations;
        for (int frame = 0; frame < 30; ++frame) {
            simulation.BeforeUpdate();
            simulation.OnUpdate();
            simulation.OnLateUpdate();
            buffs.BeforeUpdate();
        }
        simulation.OnRegularUpdate();
        buffs.OnRegularUpdate();
        allocated += allocations - before;
    }
    state.counters["allocations"] = static_cast<double>(allocated);
}
BENCHMARK(IdleFrames)->Arg(30)->Arg(300)->Iterations(20000);

}  // namespace

}  // namespace Velmora
