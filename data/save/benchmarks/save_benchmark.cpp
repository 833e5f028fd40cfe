/*
 * Measures what saving a large player costs the calling thread. One benchmark only serialises the
 * records and serves as the baseline; the other sends them through the whole save service on a
 * slow disk and keeps the longest game step. Both get their records from LargePlayer and report
 * times taken with ThreadSeconds, so sleeping and the work of other threads don't count.
 */
#include <benchmark/benchmark.h>

#include <time.h>

#include <chrono>
#include <thread>

#include "data/save/protocol_app_save.h"
#include "data/save/save_storage.h"
#include "data/save/tests/save_game.h"
#include "engine/files/temporary_folder.h"
#include "schema/save/card_inventory/inventory_save.h"
#include "schema/save/city_simulation/city_save.h"
#include "schema/save/missions/mission_save.h"

namespace Velmora {
namespace {

// Puts a number before the record's file name, so that many records of one type can go into the
// same save without sharing a name.
template <class Record>
struct Numbered : ProtocolAppSave<Record> {
    explicit Numbered(int number) : number(number) {}
    std::string Filename() const override {
        return std::to_string(number) + ProtocolAppSave<Record>::Filename();
    }
    int number;
};

// Three cities full of buildings, every card, and a long history: about a megabyte.
AppSaveList LargePlayer() {
    // Makes 3 * 2 + 300 = 306 records. The cities hold 3 * 200 * 60 = 36,000 buildings, the
    // inventories 3 * 800 = 2,400 cards and the mission groups 3,000 missions.
    AppSaveList saves;
    for (int city = 0; city < 3; ++city) {
        auto lots = std::make_shared<Numbered<CitySave>>(city);
        lots->data.propertyDatas.resize(200);
        for (auto& lot : lots->data.propertyDatas) {
            lot.uniqueId = 1'000'000'000;
            lot.buildingDatas.resize(60, BuildingSaveContent{});
            for (auto& building : lot.buildingDatas) {
                building.uniqueId = -1'000'000'000;
                building.X = building.Y = 12;
                building.rotation = 90;
            }
        }
        saves.push_back(lots);
        auto cards = std::make_shared<Numbered<InventorySave>>(city);
        cards->data.cards.resize(800);
        for (auto& card : cards->data.cards) {
            card.uniqueId = 1'500'000'000;
            card.level = 7;
            card.copyCount = 130;
        }
        saves.push_back(cards);
    }
    for (int i = 0; i < 300; ++i) {
        auto missions = std::make_shared<Numbered<MissionGroupSave>>(i);
        missions->data.missionSaves.resize(10);
        for (auto& mission : missions->data.missionSaves) mission.uniqueId = 1'700'000'000;
        saves.push_back(missions);
    }
    return saves;
}

constexpr auto pause = std::chrono::milliseconds(20);  // saves don't follow each other closely

// Of this thread alone, however busy the machine is.
double ThreadSeconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

// Baseline: what no save can do without. The last save stays in memory until the next one is there.
void SerialiseRecords(benchmark::State& state) {
    const AppSaveList player = LargePlayer();
    // Declared outside the loop so that it outlives a round.
    std::vector<RawSave> last;
    for (auto _ : state) {
        std::this_thread::sleep_for(pause);
        const double start = ThreadSeconds();
        std::vector<RawSave> next;
        for (const auto& save : player) {
            next.push_back({.format = RawSave::FormatType::Byte});
            save->TrySave(next.back());
        }
        // Frees the previous save, and does so before the time is taken, so that cost belongs to
        // the baseline.
        last = std::move(next);
        state.SetIterationTime(ThreadSeconds() - start);
    }
    std::size_t bytes = 0;
    // Added up after the loop, so the counter shows the size of one save and not the sum of all
    // rounds.
    for (const RawSave& save : last) bytes += save.Size();
    state.counters["bytes"] = static_cast<double>(bytes);
}
// UseManualTime makes the library report the values given to SetIterationTime instead of its own
// clock.
BENCHMARK(SerialiseRecords)->Unit(benchmark::kMicrosecond)->UseManualTime();

// Each flush takes 20 milliseconds. The sleep uses no processor time, so even on the game's thread
// it wouldn't lengthen a measured step.
struct SlowDisk : SaveDisk {
    void Flush(const Path&) override { std::this_thread::sleep_for(pause); }
};

// The longest frame of a whole save, on a slow disk: at most one and a half times the baseline.
void LongestFrameOfASave(benchmark::State& state) {
    const TemporaryFolder folder;
    SaveGame game(folder, std::make_unique<FreeTime>());
    // The disk is exchanged before the game starts to play, so the measured saves all meet the
    // slow one.
    game.application.Get<SaveStorage>().disk = std::make_unique<SlowDisk>();
    game.Play(1'000'000'000);
    const AppSaveList player = LargePlayer();
    for (auto _ : state) {
        auto request = Message::Create<SaveDataRequest>();
        request->appSaves = player;
        // The loop below runs until there is an answer. One left over from the last round would
        // end it at once, with a longest step of 0.
        game.diary.answers.clear();
        game.diary.Communicator().Send(request);
        double longest = 0;
        while (game.diary.answers.empty()) {
            const double start = ThreadSeconds();
            game.Step(1, 0);
            // Keeps the worst step and not the sum, because a player notices a single long frame,
            // not work that is spread over many.
            longest = std::max(longest, ThreadSeconds() - start);
        }
        // An answer other than exactly one "+" counts as a failure, so a broken save can't pass
        // for a fast one.
        if (game.diary.answers != "+") state.SkipWithError("The save failed");
        state.SetIterationTime(longest);
    }
}
BENCHMARK(LongestFrameOfASave)->Unit(benchmark::kMicrosecond)->UseManualTime();

}  // namespace
}  // namespace Velmora
