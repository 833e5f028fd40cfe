/*
 * Keeps an ordered list of trackers in which notices mark the steps and tasks stand behind the
 * notice under which they were reported. Tasks and notices alike enter through AddTrackedTask,
 * which updates an entry, inserts beside it or appends. A new notice first closes the open one and
 * then takes unfinished tasks along behind itself.
 */
#include "services/loading/loading_task_list.h"

namespace Velmora {

template <class Condition>
int LoadingTaskList::LastIndexOf(const Condition& condition) const {
    // Searches from the end, so a task with several entries is met at its latest. The size is cast
    // before 1 is taken off: an empty list starts at -1 and skips the loop.
    for (int i = static_cast<int>(trackers.size()) - 1; i >= 0; --i) {
        if (condition(trackers[i])) return i;
    }
    return -1;
}

void LoadingTaskList::AddTrackedTask(const LoadingTaskTracker& report) {
    const int known = LastIndexOf([&](const auto& tracker) { return tracker.IsSameTask(report); });
    const int relative =
        LastIndexOf([&](const auto& tracker) { return tracker.MainTask() == report.MainTask(); });
    const int notice = LastIndexOf([](const auto& tracker) { return tracker.MainTask().isNotice; });
    const bool isGroup = report.MainTask().isGroup;
    const auto insertAfter = [&](int index) { trackers.insert(trackers.begin() + index + 1, report); };

    if (known >= 0) {
        const bool wasFinished = trackers[known].IsFinished();
        // With Texts finished at 0 and a notice at 1, a new report of Texts goes to 2. A group
        // falls through to the next branch and stays beside its old entry.
        if (wasFinished && known < notice && !isGroup) {
            trackers.push_back(report);  // once more, in a later step
        } else if (wasFinished && !report.IsFinished()) {
            insertAfter(known);
        } else {
            trackers[known].Update(report);
        }
    } else if (relative >= 0 && (relative > notice || isGroup)) {
        insertAfter(relative);  // parts of one task stand together
    } else {
        trackers.push_back(report);
    }
}

void LoadingTaskList::BeginNotice(LoadingTaskType notice) {
    // Has to come before lastNotice is overwritten, or the new notice would be closed and the old
    // one left open.
    CloseLastNotice();
    lastNotice = notice;
    // An open notice shows as work going on, but doesn't hold the game.
    AddTrackedTask({notice, LoadingTrackingStatus::StartedLoading});
    AddTrackedTask({notice, LoadingTrackingStatus::PostProcessing});
    if (!firstNotice) firstNotice = notice;
    MoveUnfinishedAfterLastNotice();
}

void LoadingTaskList::EndNotice(LoadingTaskType notice) {
    CloseLastNotice();
    AddTrackedTask({notice, LoadingTrackingStatus::Finished});
    MoveUnfinishedAfterLastNotice();
}

void LoadingTaskList::CloseLastNotice() {
    // The exchange empties lastNotice, so a second call does nothing.
    if (const LoadingTaskType last = std::exchange(lastNotice, {}))
        AddTrackedTask({last, LoadingTrackingStatus::Finished});
}

void LoadingTaskList::MoveUnfinishedAfterLastNotice() {
    const int first = LastIndexOf([&](const auto& tracker) { return tracker.MainTask() == firstNotice; });
    if (first < 0) return;
    // Taken before the loop, because the loop itself appends: continuations must not be visited
    // again.
    const std::size_t newest = trackers.size() - 1;  // the notice that came just now
    for (std::size_t i = first; i < newest; ++i) {
        if (trackers[i].IsFinished()) continue;
        // A copy, made before Finish changes the entry and push_back may move the vector.
        const auto continuation = LoadingTaskTracker::ContinuationOf(trackers[i]);
        trackers[i].Finish(continuation, true);
        trackers.push_back(continuation);
    }
}

void LoadingTaskList::ClearTaskTracking() {
    firstNotice = {};
    std::erase_if(trackers, [](const auto& tracker) { return tracker.IsFinished(); });
}

LoadingTrackingStatus LoadingTaskList::LowestStatus() const {
    // An empty list therefore counts as Finished and holds nobody.
    auto lowest = LoadingTrackingStatus::Finished;
    for (const auto& tracker : trackers) lowest = std::min(lowest, tracker.Status());
    return lowest;
}

double LoadingTaskList::Progress() const {
    double sum = 0;
    // The 1 makes a new entry count even if its status and step progress are 0.
    for (const auto& tracker : trackers) sum += 1 + static_cast<int>(tracker.Status()) + tracker.stepProgress;
    return sum;
}

}  // namespace Velmora
