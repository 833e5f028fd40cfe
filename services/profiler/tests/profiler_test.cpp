/*
 * Plays whole games against a local backend and checks which benchmarks reach the analytics
 * client. The settings come from the backend's title data, and a client installed in prepare
 * collects what is sent. The tests cover a changing share over several starts, a measurement cut
 * short by a restart, and the sample place computed from a player's id.
 */
#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "core/loading/loading_messages.h"
#include "core/util/sampling.h"
#include "engine/device/local_backend_client.h"
#include "engine/device/outside_services.h"
#include "engine/testing/expect_log.h"
#include "messages/backend.h"
#include "services/profiler/performance_profiler.h"

namespace Velmora {
namespace {

using Texts = std::vector<std::string>;

// Keeps the event of a finished benchmark as its id and context in one text, so that a test can
// compare whole lists in order.
struct BenchMarkClient : LocalAnalyticsClient {
    void Send(const AnalyticsRecord& record, bool) override {
        if (record.name != "performanceBenchMarkComplete") return;
        std::map<std::string, AnalyticsValue> values(record.parameters.begin(), record.parameters.end());
        arrived.push_back(std::get<std::string>(values["benchMarkId"]) + " " +
                          std::get<std::string>(values["benchMarkContext"]));
    }
    Texts arrived;
};

void Measure(BenchMarkId id) {
    PerformanceProfiler::StartBenchMark(std::make_shared<VelmoraBenchMark>(id));
}

TEST(Profiler, TheBackendChoosesWhoIsMeasuredFromTheNextStartOn) {
    BenchMarkClient* client = nullptr;
    int share = 1;
    // Runs again for each start and reads share by reference, so the 0 set further down reaches
    // the last restart. The lower-case buildingplacement must still match BuildingPlacement.
    PlayedGame game({.prepare = [&](Application&) {
        client = &AnalyticsClient::Use<BenchMarkClient>();
        BackendClient::Use<LocalBackendClient>().titleData["PerformanceProfilerSettings"] =
            R"({"benchMarks": ["InitialLoading", "buildingplacement"], "userSample": )" +
            std::to_string(share) + "}";
    }});
    const std::string place = R"(
        - tap if there: { id: BuildingSelectionButton }
          within: 2
        - press: Card AC_House_s1_Bungalow
        - { move by: [30, 130], rest: 0.3 }
        - move by: [0, 290]
        - { expect: building in hand, is: AC_House_s1_Bungalow }
        - lift:
        - wait: 1
        - back:
        - wait: 1)";
    game.Play(
        "- own: AC_Property_Brown_Terrain01\n- give: { AC_House_s1_Bungalow: 1, coins: 5000 }\n"
        "- finish ceremonies:");
    // The settings arrive too late for the loading that is already running, so InitialLoading
    // isn't measured in the first start.
    EXPECT_EQ(client->arrived, Texts());

    game.Restart();
    game.Play(place);
    EXPECT_EQ(client->arrived, Texts({"InitialLoading Standard", "BuildingPlacement Standard"}));
    const std::string report = PerformanceProfilerReportGenerator::GetCSVBenchMarkCompletedReport();
    EXPECT_TRUE(report.starts_with("Timestamp;BenchMarkId;Duration;Fps;City;CityLevel;MiniGameId;\n"));
    // City AC at level 1, then an empty MiniGameId and the separator that ends the row.
    EXPECT_TRUE(report.ends_with(";AC;1;;\n")) << report;
    EXPECT_NEAR(PerformanceProfiler::Instance()->GetBenchMarksCompleted().back()->Fps(), 60, 1);

    // What runs when the share falls is still reported, also when the profiler goes.
    Measure(BenchMarkId::BuildingPlacement);
    ExpectLog("Cannot parse this benchMarkId(Lunch)");
    game.Broadcast(PerformanceProfilerSettingsBroadcast{.benchMarks = {"Lunch", "BuildingPlacement"}});
    game.Step(2);
    // The broadcast leaves the sample at its default, so this one is ignored and just the one
    // started before it remains to be interrupted.
    Measure(BenchMarkId::BuildingPlacement);
    client->arrived.clear();
    PerformanceProfiler::Instance()->Object().Destroy();
    game.Step(3);
    EXPECT_EQ(client->arrived, Texts({"BuildingPlacement InterruptedByShutdown"}));

    share = 0;
    game.Restart();
    game.Play(place);
    EXPECT_EQ(client->arrived, Texts());
}

TEST(Profiler, AFilmCutShortByARestartIsNotReportedWithTheNextOne) {
    BenchMarkClient* client = nullptr;
    PlayedGame game(
        {.prepare =
             [&](Application&) {
                 client = &AnalyticsClient::Use<BenchMarkClient>();
                 BackendClient::Use<LocalBackendClient>().titleData["PerformanceProfilerSettings"] =
                     R"({"benchMarks": ["FirstCutscene"], "userSample": 1})";
             },
         .playsIntros = true});
    game.Play("- wait for: VideoView/Skip");
    // The film begins after the settings have come, so it is measured in the first start already.
    EXPECT_EQ(PerformanceProfiler::Instance()->GetBenchMarksInProcess().size(), 1);

    game.Broadcast(GameLoadingNeedRestart{});
    game.WaitUntilPlayable();
    game.Play("- tap: VideoView/Skip\n- wait for: CutsceneView/Skip");
    EXPECT_EQ(client->arrived, Texts({"FirstCutscene Standard"}));
}

TEST(Profiler, APlayersIdGivesHisPlaceInTheSample) {
    // The place is the lowest bits of the hexadecimal id divided by their largest value. AB080
    // with 8 bits gives 0x80, 128 of 255; fff with 10 bits gives 1023 of 1023; in the last case
    // the leading F falls outside the 60 bits. An id that is too short or not hexadecimal gives
    // -1.
    const std::tuple<const char*, int, float> cases[] = {
        {"AB080", 8, 128.0f / 255},    {"fff", 10, 1}, {"80", 8, -1}, {"", 8, -1}, {"0x8", 8, -1},
        {"F800000000000000", 60, 0.5f}};
    for (const auto& [id, bits, rate] : cases)
        EXPECT_FLOAT_EQ(Sampling::GetPlayerSpecificTestRate(id, bits), rate) << id;
}

}  // namespace
}  // namespace Velmora
