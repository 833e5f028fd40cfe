#pragma once

#include <map>
#include <string>

#include "core/ids/unique_id.h"
#include "engine/base/date_time.h"

namespace Velmora {

// The backend and the analytics know them by their names.
enum class BenchMarkId {
    FirstLoading,
    FirstCutscene,
    FirstCameraTravelling,
    InitialLoading,
    Loading,
    CameraTravelling,
    PeepStoryCutScene,
    OpenMinigame,
    EndMinigame,
    BuildingPlacement
};

// The columns of a report.
enum class BenchMarkReportKey { Timestamp, BenchMarkId, Duration, Fps, City, CityLevel, MiniGameId };
using BenchMarkReport = std::map<BenchMarkReportKey, std::string>;

// How long one moment of the game took, and at what frame rate.
class BenchMark {
public:
    explicit BenchMark(BenchMarkId id) : id(id) {}
    virtual ~BenchMark() = default;

    BenchMarkId Id() const { return id; }
    void Start();
    void Update();  // once a frame
    virtual void Stop();
    // Its moment will never end, so the profiler drops it without a report.
    void Abandon() { isAbandoned = true; }
    bool IsAbandoned() const { return isAbandoned; }

    // These hold once it has stopped.
    double DurationMilliseconds() const { return (endTime - startTime).TotalMilliseconds(); }
    double Fps() const;

    BenchMarkReport GetReportData();  // ends the measurement

protected:
    virtual void GenerateReport(BenchMarkReport& report) const;
    bool IsRunning() const { return isRunning; }

private:
    const BenchMarkId id;
    DateTime startTime, endTime;  // UTC, so that a change of the clocks adds no hour
    std::uint64_t frameCount = 0;
    bool isRunning = false;
    bool isAbandoned = false;
};

// Also tells where the player was at its end.
class VelmoraBenchMark : public BenchMark {
public:
    using BenchMark::BenchMark;
    void Stop() override;

protected:
    void GenerateReport(BenchMarkReport& report) const override;

private:
    UniqueId city;
    int cityLevel = 0;
};

class CutSceneBenchMark : public VelmoraBenchMark {
public:
    CutSceneBenchMark(BenchMarkId id, const UniqueId& cutSceneId)
        : VelmoraBenchMark(id), cutSceneId(cutSceneId) {}
    const UniqueId cutSceneId;
};

class MiniGameBenchMark : public VelmoraBenchMark {
public:
    MiniGameBenchMark(BenchMarkId id, const UniqueId& miniGameId)
        : VelmoraBenchMark(id), miniGameId(miniGameId) {}
    const UniqueId miniGameId;
};

}  // namespace Velmora
