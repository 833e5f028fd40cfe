/*
 * Records how one loading task moves through its statuses and when it started and ended. The
 * constructor stamps the start, Update takes over later reports, and Finish closes the entry at
 * the moment the next one starts. While no end is set, the current time stands in for it.
 */
#include "core/loading/loading_task_tracker.h"

#include "engine/app/application.h"
#include "engine/base/enum.h"
#include "engine/base/format.h"

namespace Velmora {

namespace {
double Now() {
    return Application::Current().GetClock().RealTime();
}
}  // namespace

LoadingTaskTracker::LoadingTaskTracker(LoadingTaskType mainTask, LoadingTaskType subTask,
                                       LoadingTrackingStatus status)
    : mainTask(mainTask),
      subTask(subTask),
      minimumStatus(status),
      status(status),
      timeMarker(Now()),
      timeBookend(status == LoadingTrackingStatus::Finished ? timeMarker : Open) {}

LoadingTaskTracker LoadingTaskTracker::ContinuationOf(const LoadingTaskTracker& other) {
    // The constructor stamps a new start and takes the current status as the minimum, so lower
    // statuses from the step before don't carry over.
    LoadingTaskTracker continuation(other.mainTask, other.subTask, other.status);
    continuation.stepProgress = other.stepProgress;
    continuation.moveStatus = MoveStatus::IsBookend;
    return continuation;
}

void LoadingTaskTracker::SetStatus(LoadingTrackingStatus newStatus) {
    status = newStatus;
    minimumStatus = std::min(minimumStatus, newStatus);
}

double LoadingTaskTracker::End() const {
    // Open is the lowest double, so a negative end means that none was set.
    return timeBookend < 0 ? Now() : timeBookend;
}

double LoadingTaskTracker::Duration() const {
    if (status == LoadingTrackingStatus::Nothing) return 0;
    return (IsFinished() ? timeBookend : Now()) - timeMarker;
}

void LoadingTaskTracker::Finish(const LoadingTaskTracker& next, bool isMoved) {
    status = LoadingTrackingStatus::Finished;
    timeBookend = next.timeMarker;
    if (isMoved) moveStatus = MoveStatus::WasMoved;
}

void LoadingTaskTracker::Update(const LoadingTaskTracker& report) {
    // The report's start is the end of this task. A task that goes from StartedLoading straight to
    // Finished keeps StartedLoading as its minimum.
    if (report.IsFinished())
        timeBookend = report.timeMarker;
    else
        minimumStatus = std::min(minimumStatus, report.status);
    status = report.status;
    stepProgress = report.stepProgress;
}

std::string LoadingTaskTracker::ToString() const {
    const std::string sub = subTask ? " > " + std::string(subTask.type->Name()) : "";
    return Format("{0}{1} - {2}", mainTask.type->Name(), sub, EnumName(status));
}

}  // namespace Velmora
