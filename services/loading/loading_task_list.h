#pragma once

#include <vector>

#include "core/loading/loading_task_tracker.h"

namespace Velmora {

// Everything that loading has to do, in the order in which it began: what the services report, and between
// their tasks the notices that started them.
class LoadingTaskList {
public:
    void AddTrackedTask(const LoadingTaskTracker& report);
    void BeginNotice(LoadingTaskType notice);
    void EndNotice(LoadingTaskType notice);
    void ClearTaskTracking();  // what is finished goes

    // Loading goes on to the next step when this has come to HasLoadedPrerequisite.
    LoadingTrackingStatus LowestStatus() const;
    // Changes with every step that a task makes.
    double Progress() const;
    const std::vector<LoadingTaskTracker>& Trackers() const { return trackers; }

private:
    void CloseLastNotice();
    void MoveUnfinishedAfterLastNotice();
    template <class Condition>
    int LastIndexOf(const Condition& condition) const;

    std::vector<LoadingTaskTracker> trackers;
    LoadingTaskType firstNotice;  // of this run
    LoadingTaskType lastNotice;   // still open
};

}  // namespace Velmora
