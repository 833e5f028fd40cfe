#pragma once

#include <span>

#include "core/debug/debug_menu_page.h"
#include "services/loading/loading_process_service.h"

namespace Velmora {

// A stretch of real time, in seconds.
struct LoadingTrackerTimeRange {
    double start = 0;
    double end = 0;
    double Duration() const { return std::max(0.0, end - start); }
};

// Tasks of loading that stand for one, as a bar; below its name, when each of them ran.
class LoadingTaskTrackerField : public ProgressBarField {
public:
    void Draw(DebugMenuContext& context, std::span<const LoadingTaskTracker> tasks,
              const LoadingTrackerTimeRange& shownRange);
    void OnGUI(DebugMenuContext& context) override;

private:
    std::string duration;  // empty for a notice
    std::vector<LoadingTrackerTimeRange> times;
    LoadingTrackerTimeRange range;  // of the whole bar; empty draws no times
};

// What loading did, is doing and waits for.
class TrackedTaskPage : public DebugMenuPageOf<LoadingProcessService> {
public:
    TrackedTaskPage() : DebugMenuPageOf("Loading tasks") {}
    void Draw(LoadingProcessService& service, DebugMenuContext& context) override;

private:
    enum class RangeDraw { None, PerSection, Total };
    void DrawOptions(DebugMenuContext& context);
    void DrawBars(std::span<const LoadingTaskTracker> tasks, const LoadingTrackerTimeRange& total,
                  DebugMenuContext& context);

    bool collapseSimilar = true;
    bool showOverallTime = false;
    RangeDraw rangeDraw = RangeDraw::Total;
};

}  // namespace Velmora
