/*
 * Measures what a queued broadcast costs beside plain function calls. Each pass handles 1000
 * messages and reports them as items, so the results compare per message.
 */
#include <benchmark/benchmark.h>

#include "core/services/service_communicator_behaviour.h"
#include "core/testing/test_game.h"

namespace Velmora {
namespace {

struct Ping : BroadcastMessage {};

class Listener : public CommunicatorBehaviour {
public:
    int heard = 0;
    void SetupCommunicatorCallback() override { On(&Listener::OnPing); }
    void OnPing(const Ping&) { ++heard; }
};

// Baseline: what a message can't do without.
void CallAndAllocate(benchmark::State& state) {
    int heard = 0;
    // Goes through std::function and a fresh shared pointer for each call, so the baseline pays
    // for one indirect call and one allocation.
    const std::function<void(const std::shared_ptr<Ping>&)> call = [&](const auto&) { ++heard; };
    for (auto _ : state) {
        for (int i = 0; i < 1000; ++i) call(std::make_shared<Ping>());
    }
    benchmark::DoNotOptimize(heard);
    state.SetItemsProcessed(state.iterations() * 1000);
}
BENCHMARK(CallAndAllocate);

// At most ten times the baseline for one receiver; for a hundred at most fifteen times a hundred plain calls.
void QueuedMessage(benchmark::State& state) {
    TestGame game;
    for (int i = 0; i < state.range(0); ++i) game.Add<Listener>();
    // Lets the new listeners settle before the timing starts.
    game.Step(2);
    MessageCommunicator& line = Bus();
    for (auto _ : state) {
        for (int i = 0; i < 1000; ++i) line.Broadcast(Ping{});
        // Delivery is part of the measured time. With 100 listeners a pass makes 100,000 calls but
        // still counts 1000 items.
        game.Step(1);
    }
    state.SetItemsProcessed(state.iterations() * 1000);
}
BENCHMARK(QueuedMessage)->Arg(1)->Arg(100);

void HundredPlainCalls(benchmark::State& state) {
    int heard = 0;
    const std::vector<std::function<void(const std::shared_ptr<Ping>&)>> calls(100,
                                                                               [&](const auto&) { ++heard; });
    // One message serves all calls, so nothing is allocated in the loop. Items are counted per
    // message here too, to match QueuedMessage with 100 listeners.
    const auto message = std::make_shared<Ping>();
    for (auto _ : state) {
        for (int i = 0; i < 1000; ++i) {
            for (const auto& call : calls) call(message);
        }
    }
    benchmark::DoNotOptimize(heard);
    state.SetItemsProcessed(state.iterations() * 1000);
}
BENCHMARK(HundredPlainCalls);

}  // namespace
}  // namespace Velmora
