/*
 * Measures the time between Start and Stop and counts the frames that Update is told of meanwhile.
 * GetReportData ends a measurement that still runs, then lets GenerateReport fill the columns, to
 * which a derived class adds its own.
 */
#include "services/profiler/bench_mark.h"

#include "engine/base/enum.h"
#include "services/profiler/performance_profiler.h"

namespace Velmora {

namespace {

DateTime Now() {
    return DateTime(Application::Current().GetClock().UtcTicks(), DateTimeKind::Utc);
}

}  // namespace

void BenchMark::Start() {
    startTime = Now();
    isRunning = true;
}

void BenchMark::Update() {
    if (isRunning) ++frameCount;
}

void BenchMark::Stop() {
    // A second Stop keeps the first end time.
    if (std::exchange(isRunning, false)) endTime = Now();
}

double BenchMark::Fps() const {
    const double seconds = (endTime - startTime).TotalSeconds();
    // 120 frames in 2 seconds give 60; a measurement without length gives 0 instead of a division
    // by zero.
    return seconds > 0 ? static_cast<double>(frameCount) / seconds : 0;
}

BenchMarkReport BenchMark::GetReportData() {
    Stop();
    BenchMarkReport report;
    GenerateReport(report);
    return report;
}

void BenchMark::GenerateReport(BenchMarkReport& report) const {
    report[BenchMarkReportKey::Timestamp] = startTime.ToLocal().ToString();
    report[BenchMarkReportKey::BenchMarkId] = EnumName(id);
    report[BenchMarkReportKey::Duration] = Format("{0}", DurationMilliseconds());
    report[BenchMarkReportKey::Fps] = Format("{0}", Fps());
}

void VelmoraBenchMark::Stop() {
    // Checked before the base class clears the flag, so a late second call can't replace the city
    // of the real end.
    if (!IsRunning()) return;
    BenchMark::Stop();
    if (const Ref<PerformanceProfiler> profiler = PerformanceProfiler::ExistingInstance()) {
        city = profiler->ActiveCity();
        cityLevel = profiler->CityLevel();
    }
}

void VelmoraBenchMark::GenerateReport(BenchMarkReport& report) const {
    BenchMark::GenerateReport(report);
    report[BenchMarkReportKey::City] = city.RawValue();
    report[BenchMarkReportKey::CityLevel] = std::to_string(cityLevel);
}

}  // namespace Velmora
