#include <benchmark/benchmark.h>

#include <ctime>

#include "app/game.h"
#include "engine/base/log.h"
#include "engine/base/ordered_map.h"
#include "services/loading/loading_process_service.h"

namespace Velmora {
namespace {

// The notice that was sent last names the step that the game is in.
std::string CurrentStep() {
    std::string step = "Boot";
    const Ref<LoadingProcessService> loading = LoadingProcessService::ExistingInstance();
    if (!loading) return step;
    for (const LoadingTaskTracker& task : loading->Tasks().Trackers()) {
        if (task.MainTask().isNotice) step = task.MainTask().type->Name();
    }
    return step;
}

// From the start of the program to the moment when the player can begin: frames and CPU time of each step.
void StartToPlayable(benchmark::State& state) {
    SetLogPrinted(false);
    struct Share {
        int frames = 0;
        double milliseconds = 0;
    };
    OrderedMap<std::string, Share> steps;
    for (auto _ : state) {
        std::clock_t last = std::clock();
        Game game(Options::Parse({"--headless", "--until", "playable"}));
        game.GetApplication().At(FrameStep::Free).Add([&] {
            const std::clock_t now = std::clock();
            Share& share = steps[CurrentStep()];
            ++share.frames;
            share.milliseconds +=
                1000.0 * static_cast<double>(now - std::exchange(last, now)) / CLOCKS_PER_SEC;
        });
        if (game.Run() != 0) state.SkipWithError("The game didn't become playable");
    }
    const auto runs = static_cast<double>(state.iterations());
    std::string report;
    for (const auto& [step, share] : steps) {
        report +=
            Format("{0}: {1:0} frames, {2:0.0} ms\n", step, share.frames / runs, share.milliseconds / runs);
    }
    state.SetLabel("\n" + report);
}
BENCHMARK(StartToPlayable)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Velmora
