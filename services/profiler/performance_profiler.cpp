/*
 * Decides which benchmarks are measured, then sends and keeps their results. OnAwake takes the
 * settings saved last time, and a later broadcast replaces and saves them. A benchmark whose id
 * and player are selected enters inProcessList, counts frames through OnUpdate, and leaves through
 * StopBenchMark or at shutdown; Finish then sends its figures and puts it in completedList. The
 * report functions turn either list into lines with semicolons.
 */
#include "services/profiler/performance_profiler.h"

#include <strings.h>

#include <sstream>

#include "core/analytics/analytics_message.h"
#include "core/ids/consts_filter.h"
#include "core/text/string_extensions.h"
#include "core/util/sampling.h"
#include "engine/base/log.h"
#include "engine/device/device.h"
#include "engine/files/preferences.h"
#include "messages/analytics_events.h"
#include "messages/backend.h"
#include "messages/city_levels.h"
#include "messages/player.h"

namespace Velmora {

namespace {

constexpr const char* KEY_USER_SAMPLE = "PP_Analytics_User_Sample";
constexpr const char* KEY_BENCHMARKS = "PP_Analytics_BenchMarks";
constexpr const char* DefaultBenchMarkIds = "FirstLoading,FirstCutscene,FirstCameraTravelling";
constexpr float NO_USER_SUPPORTED = 0, ALL_USER_SUPPORTED = 1;
constexpr int SamplingBits = 60;
constexpr std::size_t MostCompleted = 100;

std::vector<std::string> SplitAtCommas(const std::string& text) {
    std::vector<std::string> names;
    std::istringstream stream(text);
    // An empty text gives no names at all, and "a,,b" gives an empty one in the middle, which
    // ParseId refuses.
    for (std::string name; std::getline(stream, name, ',');) names.push_back(name);
    return names;
}

std::optional<BenchMarkId> ParseId(const std::string& name) {
    for (const BenchMarkId id : EnumValues<BenchMarkId>()) {
        if (strcasecmp(EnumName(id).c_str(), name.c_str()) == 0) return id;
    }
    return std::nullopt;
}

}  // namespace

void PerformanceProfiler::SetupCommunicatorCallback() {
    On(&PerformanceProfiler::OnSettings);
    On<PlayerSessionOpen>([this](const PlayerSessionOpen& session) {
        activeCity = session.context;
        // The answers arrive in the handlers below. Until then cityLevel and playerId keep what
        // they had.
        Send(CityLevelAndWealthRequest{.cityId = ConstsFilter::CurrentCity});
        Send(BackendPlayerInfoRequest{});
    });
    On<CityLevelAndWealthResponse>(
        [this](const CityLevelAndWealthResponse& city) { cityLevel = city.level; });
    On<CityLevelUpdateMessage>([this](const CityLevelUpdateMessage& city) { cityLevel = city.level; });
    On<BackendPlayerInfoResponse>(
        [this](const BackendPlayerInfoResponse& player) { playerId = player.playerId; });
}

void PerformanceProfiler::OnAwake() {
    const Preferences& preferences = Application::Current().Get<Preferences>();
    // Without saved settings the share is 0, so nothing is measured until a broadcast raises it.
    ApplySettings(preferences.GetFloat(KEY_USER_SAMPLE, NO_USER_SUPPORTED),
                  SplitAtCommas(preferences.GetText(KEY_BENCHMARKS, DefaultBenchMarkIds)));
}

void PerformanceProfiler::OnSettings(const PerformanceProfilerSettingsBroadcast& settings) {
    ApplySettings(settings.userSampler, settings.benchMarks);
    Preferences& preferences = Application::Current().Get<Preferences>();
    preferences.SetFloat(KEY_USER_SAMPLE, settings.userSampler);
    // The names are saved as they came, those that couldn't be parsed too, so the next start
    // reports them again.
    preferences.SetText(KEY_BENCHMARKS, StringExtensions::Concatenate(settings.benchMarks, ","));
    preferences.Save();
}

void PerformanceProfiler::ApplySettings(float share, const std::vector<std::string>& names) {
    analyticsUserSample = share;
    // New settings replace the old ones; ids that are no longer named stop being measured.
    supportedIds.clear();
    for (const std::string& name : names) {
        if (const std::optional<BenchMarkId> id = ParseId(name))
            supportedIds.push_back(*id);
        else
            DebugTools::LogError("Cannot parse this benchMarkId({0}) received from the backend", name);
    }
}

// Whoever isn't known yet takes part, or no first loading would ever be measured.
bool PerformanceProfiler::IsPlayerSelected() const {
    // This must come before the test for an unknown player, who would otherwise take part even at
    // a share of 0.
    if (analyticsUserSample <= NO_USER_SUPPORTED) return false;
    // A share of 0.25 takes the players whose rate is above 0.75.
    return playerId.empty() || Sampling::GetPlayerSpecificTestRate(playerId, SamplingBits) >
                                   ALL_USER_SUPPORTED - analyticsUserSample;
}

void PerformanceProfiler::StartBenchMark(std::shared_ptr<BenchMark> benchMark) {
    const Ref<PerformanceProfiler> profiler = Instance();
    // A benchmark that is turned down is never started or listed, so stopping it later finds
    // nothing and sends nothing.
    if (!profiler || !profiler->IsPlayerSelected() ||
        std::ranges::count(profiler->supportedIds, benchMark->Id()) == 0)
        return;
    benchMark->Start();
    profiler->inProcessList.push_back(std::move(benchMark));
}

void PerformanceProfiler::StopBenchMark(BenchMarkId id) {
    const Ref<PerformanceProfiler> profiler = ExistingInstance();
    if (!profiler) return;
    BenchMarks& running = profiler->inProcessList;
    // Abandoned ones go first, since one with the same id would otherwise be reported along with
    // the one that really ends.
    std::erase_if(running, std::mem_fn(&BenchMark::IsAbandoned));
    // Backwards, so that erasing an entry doesn't move those still to be looked at. Finish comes
    // before the erasing because it works on a reference into the list.
    for (std::size_t i = running.size(); i-- > 0;) {
        if (running[i]->Id() != id) continue;
        profiler->Finish(running[i], "Standard");
        running.erase(running.begin() + static_cast<std::ptrdiff_t>(i));
    }
}

void PerformanceProfiler::Finish(const std::shared_ptr<BenchMark>& benchMark, const char* context) {
    // Duration and frame rate hold only after this.
    benchMark->Stop();
    const Device& device = Application::Current().Get<Device>();
    // The name that its owner gave a computer is private, so the model goes out as the name too.
    AnalyticsMessage::Send(std::make_shared<AnalyticsPerformanceBenchMarkComplete>(
        EnumName(benchMark->Id()), static_cast<float>(benchMark->DurationMilliseconds()),
        static_cast<float>(benchMark->Fps()), device.graphicsName, device.model, device.model,
        device.identifier, context));
    // The list keeps the latest 100; the oldest makes room.
    if (completedList.size() == MostCompleted) completedList.erase(completedList.begin());
    completedList.push_back(benchMark);
}

void PerformanceProfiler::OnUpdate() {
    // Dropped before the count, so that an abandoned benchmark gets no more frames.
    std::erase_if(inProcessList, std::mem_fn(&BenchMark::IsAbandoned));
    for (const auto& benchMark : inProcessList) benchMark->Update();
}

void PerformanceProfiler::OnDestroyed() {
    // The entry is removed only after Finish, which still refers to it.
    for (; !inProcessList.empty(); inProcessList.pop_back())
        Finish(inProcessList.back(), "InterruptedByShutdown");
}

namespace PerformanceProfilerReportGenerator {

std::string GetCSVBenchMarkReport(const PerformanceProfiler::BenchMarks& benchMarks) {
    std::string text;
    for (const BenchMarkReportKey key : EnumValues<BenchMarkReportKey>()) text += EnumName(key) + ";";
    text += "\n";
    for (const auto& benchMark : benchMarks) {
        // This stops a benchmark that is still running.
        BenchMarkReport report = benchMark->GetReportData();
        // A column that the benchmark didn't fill becomes an empty cell, so every row keeps the
        // order and number of the heading's columns.
        for (const BenchMarkReportKey key : EnumValues<BenchMarkReportKey>()) text += report[key] + ";";
        text += "\n";
    }
    return text;
}

std::string GetCSVBenchMarkCompletedReport() {
    return GetCSVBenchMarkReport(PerformanceProfiler::Instance()->GetBenchMarksCompleted());
}

// Asking for this report ends the measurements in it. They stay in the list, but count no more
// frames, and a later StopBenchMark sends the duration up to this moment.
std::string GetCSVBenchMarkInProcessReport() {
    return GetCSVBenchMarkReport(PerformanceProfiler::Instance()->GetBenchMarksInProcess());
}

void SendCSVBenchMarkCompletedReport() {
    WriteLog(LogSeverity::Info, GetCSVBenchMarkCompletedReport());
}

}  // namespace PerformanceProfilerReportGenerator

}  // namespace Velmora
