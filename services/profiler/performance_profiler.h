#pragma once

#include <memory>
#include <vector>

#include "core/messaging/communicator_behaviour.h"
#include "core/services/service_singleton.h"
#include "services/profiler/bench_mark.h"

namespace Velmora {

struct PerformanceProfilerSettingsBroadcast;

// Measures chosen moments of the game for a share of the players, and sends each result as an analytics event.
// The backend names the share and the moments; the device remembers them, for what comes before the next login.
//
//   PerformanceProfiler::StartBenchMark(std::make_shared<VelmoraBenchMark>(BenchMarkId::Loading));
//   PerformanceProfiler::StopBenchMark(BenchMarkId::Loading);
class PerformanceProfiler : public WithCommunicator<AbstractSingleton<PerformanceProfiler>> {
public:
    using BenchMarks = std::vector<std::shared_ptr<BenchMark>>;

    // Ignores a benchmark that isn't enabled for this player.
    static void StartBenchMark(std::shared_ptr<BenchMark> benchMark);
    // Stops and reports all that run under this id, the latest first.
    static void StopBenchMark(BenchMarkId id);

    const BenchMarks& GetBenchMarksInProcess() const { return inProcessList; }
    const BenchMarks& GetBenchMarksCompleted() const { return completedList; }  // the latest hundred
    const UniqueId& ActiveCity() const { return activeCity; }
    int CityLevel() const { return cityLevel; }

    void OnUpdate() override;
    void OnDestroyed() override;

private:
    void SetupCommunicatorCallback() override;
    void OnAwake() override;
    void OnSettings(const PerformanceProfilerSettingsBroadcast& settings);
    void ApplySettings(float share, const std::vector<std::string>& names);
    bool IsPlayerSelected() const;
    void Finish(const std::shared_ptr<BenchMark>& benchMark, const char* context);

    BenchMarks inProcessList, completedList;
    std::vector<BenchMarkId> supportedIds;
    float analyticsUserSample = 0;
    std::string playerId;
    UniqueId activeCity;
    int cityLevel = 0;
};

// The same as a table with ";" between the columns. A benchmark that is in a report measures no further.
namespace PerformanceProfilerReportGenerator {
std::string GetCSVBenchMarkReport(const PerformanceProfiler::BenchMarks& benchMarks);
std::string GetCSVBenchMarkCompletedReport();
std::string GetCSVBenchMarkInProcessReport();
void SendCSVBenchMarkCompletedReport();  // to the log
}  // namespace PerformanceProfilerReportGenerator

}  // namespace Velmora
