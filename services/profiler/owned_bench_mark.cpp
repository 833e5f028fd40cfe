/*
 * Passes a benchmark to the profiler and abandons it when its owner goes.
 */
#include "services/profiler/owned_bench_mark.h"

#include "services/profiler/performance_profiler.h"

namespace Velmora {

OwnedBenchMark::~OwnedBenchMark() {
    if (benchMark) benchMark->Abandon();
}

void OwnedBenchMark::Start(std::shared_ptr<BenchMark> newBenchMark) {
    if (benchMark) return;
    benchMark = std::move(newBenchMark);
    PerformanceProfiler::StartBenchMark(benchMark);
}

void OwnedBenchMark::Stop() const {
    // Goes by id, so others running under the same id end too.
    if (benchMark) PerformanceProfiler::StopBenchMark(benchMark->Id());
}

}  // namespace Velmora
