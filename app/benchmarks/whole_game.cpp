// The whole game, each figure beside its baseline; docs/performance.md has the limits. "Planned" frames include all
// that a window needs except the graphics driver's work.

#include <benchmark/benchmark.h>

#include "app/benchmarks/own_process.h"
#include "app/debug/finish_city.h"
#include "app/game.h"
#include "app/testing/allocations.h"
#include "engine/base/log.h"

namespace Velmora {
namespace {

using Figures = std::vector<double>;

// Runs repeat frame for frame, so the least of some rounds leaves out only what other programs have disturbed.
constexpr int Rounds = 6;

// New begins without any data, Advanced with a copy of the folder that AdvancedPlayer returns.
enum class Player { New, Advanced };

// Turns a failed run into an exception. Game::Run ends by logging its reasons as an error, so the
// last error is the one worth passing on.
void RunToEnd(Game& game) {
    std::string lastError;
    const LogListener listener([&](const LogEntry& entry) {
        if (entry.severity == LogSeverity::Error) lastError = entry.text;
    });
    if (game.Run() != 0) throw StateError(lastError);
}

// Made once. VELMORA_ADVANCED_PLAYER names a folder that is ready.
Path AdvancedPlayer() {
    if (const char* ready = std::getenv("VELMORA_ADVANCED_PLAYER")) return ready;
    static const TemporaryFolder folder;
    // A static, so later calls reuse the folder. Should the making throw, the static stays unset
    // and the next call tries again.
    [[maybe_unused]] static const ProcessResult made = InOwnProcess([] {
        SetLogPrinted(false);
        AddFinishCityRobotStep();
        Game game({.data = Path(folder), .headless = true, .play = "app/debug/advanced_player.play.yaml"});
        RunToEnd(game);
        // Quit runs the last save, so the folder holds the finished city before anyone copies it.
        game.Quit();
        return Figures();
    });
    return folder;
}

// The folder is prepared in the parent, so that copying it, and making the advanced player the
// first time, stay out of the figures. Each call has its own copy; what one round writes can't
// reach the next.
ProcessResult Measure(Player player, bool plans, const std::function<Figures(const Options&)>& work) {
    const TemporaryFolder folder;
    if (player == Player::Advanced) CopyFolder(AdvancedPlayer(), folder / "data");
    return InOwnProcess([&] {
        SetLogPrinted(false);
        return work({.data = folder / "data", .headless = true, .untilPlayable = true, .plans = plans});
    });
}

// Takes the least of each figure on its own: {5, 2} and {4, 3} give {4, 2}, so the result may mix
// rounds. The first round fills the empty result. Later ones need the same number of figures, as
// they are compared by position.
void KeepLeast(ProcessResult& least, const ProcessResult& round) {
    if (least.figures.empty()) least = round;
    if (least.figures.size() != round.figures.size()) throw StateError("The rounds differ");
    for (std::size_t i = 0; i < least.figures.size(); ++i)
        least.figures[i] = std::min(least.figures[i], round.figures[i]);
}

// The two take turns, so that a busy minute of the machine hits both.
std::pair<ProcessResult, ProcessResult> MeasureBoth(bool plans,
                                                    const std::function<Figures(const Options&)>& work) {
    ProcessResult fresh, advanced;
    for (int round = 0; round < Rounds; ++round) {
        KeepLeast(fresh, Measure(Player::New, plans, work));
        KeepLeast(advanced, Measure(Player::Advanced, plans, work));
    }
    return {fresh, advanced};
}

// From an empty process to the first frame that can be played, with all threads.
void Start(benchmark::State& state) {
    const auto start = [](const Options& options) {
        Game game(options);
        RunToEnd(game);
        // A forked child's processor clock begins at zero, so no earlier reading has to be
        // subtracted.
        return Figures{ProcessSeconds()};
    };
    for (auto _ : state) {
        const auto [fresh, advanced] = MeasureBoth(state.range(0), start);
        state.counters["new ms"] = fresh.figures[0] * 1e3;
        state.counters["advanced ms"] = advanced.figures[0] * 1e3;
        state.counters["ratio"] = advanced.figures[0] / fresh.figures[0];
        state.counters["new MB"] = fresh.peakMegabytes;
        state.counters["advanced MB"] = advanced.peakMegabytes;
    }
}
// The range gives one run without plans and one with them. One iteration is enough, since
// MeasureBoth already repeats the work in twelve child processes.
BENCHMARK(Start)->ArgName("planned")->DenseRange(0, 1)->Iterations(1)->Unit(benchmark::kSecond);

// A minute at the HUD without a touch.
void IdleFrame(benchmark::State& state) {
    // At 60 frames a second, 20 seconds to settle and then the minute that is measured.
    constexpr int SettlingFrames = 1200, Frames = 3600;
    const auto idle = [&](const Options& options) {
        Game game(options);
        RunToEnd(game);
        // Steps the application directly, past Game::Step, so that the game's own work around a
        // frame isn't measured.
        for (int frame = 0; frame < SettlingFrames; ++frame) game.GetApplication().Step(1.0 / 60);
        // Under a popup or another screen the figures would belong to something other than the
        // HUD.
        if (RobotWords::FindValue("in city")().Text() != "true") throw StateError("Something covers the HUD");
        double allocatingFrames = 0;
        const std::size_t allocations = AllocationCount();
        const double start = ThreadSeconds();
        for (int frame = 0; frame < Frames; ++frame) {
            const std::size_t before = AllocationCount();
            game.GetApplication().Step(1.0 / 60);
            // Adds 1 for a frame with at least one allocation, however many it made; the total is
            // taken separately below.
            allocatingFrames += AllocationCount() != before;
        }
        return Figures{(ThreadSeconds() - start) / Frames, allocatingFrames,
                       static_cast<double>(AllocationCount() - allocations) / Frames};
    };
    for (auto _ : state) {
        const auto [fresh, finished] = MeasureBoth(state.range(0), idle);
        state.counters["new us"] = fresh.figures[0] * 1e6;
        state.counters["finished us"] = finished.figures[0] * 1e6;
        state.counters["ratio"] = finished.figures[0] / fresh.figures[0];
        state.counters["frames of 3600 that allocate"] = finished.figures[1];
        state.counters["allocations per frame"] = finished.figures[2];
        state.counters["new MB"] = fresh.peakMegabytes;
        state.counters["finished MB"] = finished.peakMegabytes;
    }
}
BENCHMARK(IdleFrame)->ArgName("planned")->DenseRange(0, 1)->Iterations(1)->Unit(benchmark::kSecond);

// Notes what each frame outside loading costs the main thread. What the robot does between frames doesn't count.
class TimedGame : public Game {
public:
    using Game::Game;

    void Step() override {
        const bool wasPlayable = IsPlayable();
        const double start = ThreadSeconds();
        Game::Step();
        const double seconds = ThreadSeconds() - start;
        // Frames that begin or end outside play are noted as 0 instead of being left out. That
        // keeps a frame's place in the list equal to its number and the lists of all rounds
        // comparable.
        frames.push_back(wasPlayable && IsPlayable() ? seconds : 0);
    }

    Figures frames;
};

// Plays the same script in several child processes, keeps the least time of each frame and then
// looks for frames that stand out from the median. No data folder is named, so each headless game
// gets a passing one.
void FirstHour(benchmark::State& state) {
    constexpr double Limit = 20;
    constexpr std::size_t Named = 8;
    const auto play = [] {
        SetLogPrinted(false);
        TimedGame game({.headless = true, .play = "features/tutorials/first_hour.play.yaml", .plans = true});
        RunToEnd(game);
        return game.frames;
    };
    for (auto _ : state) {
        ProcessResult least;
        for (int round = 0; round < Rounds; ++round) KeepLeast(least, InOwnProcess(play));
        std::vector<std::pair<double, std::size_t>> frames;
        for (std::size_t i = 0; i < least.figures.size(); ++i) {
            // Drops the frames outside play but keeps the number counted from 1, so that the label
            // can name the frame in the run.
            if (least.figures[i] > 0) frames.emplace_back(least.figures[i], i + 1);
        }
        // Slowest first: the worst frame is at the front, the median in the middle, and the label
        // takes its frames from the start. At least eight frames must be left for that.
        std::ranges::sort(frames, std::greater());
        const double median = frames[frames.size() / 2].first;
        state.counters["frames"] = static_cast<double>(frames.size());
        state.counters["median us"] = median * 1e6;
        state.counters["worst us"] = frames[0].first * 1e6;
        state.counters["ratio"] = frames[0].first / median;
        // The limit is relative, so it holds on slow and fast machines alike: with a median of 0.5
        // ms, frames above 10 ms count.
        state.counters["over the limit"] = static_cast<double>(
            std::ranges::count_if(frames, [&](const auto& frame) { return frame.first > Limit * median; }));
        state.counters["MB"] = least.peakMegabytes;
        std::string worst = "worst frames:";
        for (const auto& [seconds, number] : std::span(frames).first(Named))
            worst += Format(" {0} ({1:0.0} ms)", number, seconds * 1e3);
        state.SetLabel(worst);
    }
}
BENCHMARK(FirstHour)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace Velmora
