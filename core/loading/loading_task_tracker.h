#pragma once

#include <limits>
#include <string>

#include "engine/base/type.h"

namespace Velmora {

// How far a loading task is. The game goes on to its next step once every task has reached
// HasLoadedPrerequisite.
enum class LoadingTrackingStatus {
    Nothing,
    StartedLoading,
    LoadingPrerequisite,
    HasLoadedPrerequisite,
    LoadingMain,
    HasLoadedMain,
    PostProcessing,
    Finished
};

// Marks a task whose parts stay together in the list of tasks through all steps.
class IGroupLoadingTask {
public:
    virtual ~IGroupLoadingTask() = default;
};

// What the loading process needs to know of the type that a task goes by.
struct LoadingTaskType {
    const Type* type = nullptr;
    bool isNotice = false;
    bool isGroup = false;

    bool operator==(const LoadingTaskType& other) const { return type == other.type; }
    explicit operator bool() const { return type != nullptr; }
};

// One task in one step of loading.
class LoadingTaskTracker {
public:
    LoadingTaskTracker(LoadingTaskType mainTask, LoadingTrackingStatus status)
        : LoadingTaskTracker(mainTask, {}, status) {}
    LoadingTaskTracker(LoadingTaskType mainTask, LoadingTaskType subTask, LoadingTrackingStatus status);
    // The same task going on in the next step.
    static LoadingTaskTracker ContinuationOf(const LoadingTaskTracker& other);

    const LoadingTaskType& MainTask() const { return mainTask; }
    const LoadingTaskType& SubTask() const { return subTask ? subTask : mainTask; }
    bool IsSameTask(const LoadingTaskTracker& other) const {
        return mainTask == other.mainTask && subTask == other.subTask;
    }

    LoadingTrackingStatus Status() const { return status; }
    void SetStatus(LoadingTrackingStatus newStatus);
    LoadingTrackingStatus MinimumStatus() const { return minimumStatus; }
    float stepProgress = 0;  // within the status, 0 to 1

    double Start() const { return timeMarker; }
    double End() const;
    double Duration() const;
    bool IsFinished() const { return status == LoadingTrackingStatus::Finished; }
    bool IsMovedTask() const { return moveStatus == MoveStatus::WasMoved; }
    bool IsMovedBookend() const { return moveStatus == MoveStatus::IsBookend; }
    bool IsBlockerTask() const { return minimumStatus < LoadingTrackingStatus::HasLoadedPrerequisite; }

    void Finish(const LoadingTaskTracker& next, bool isMoved);
    void Update(const LoadingTaskTracker& report);  // a later report of this task
    std::string ToString() const;

private:
    enum class MoveStatus { None, WasMoved, IsBookend };
    static constexpr double Open = std::numeric_limits<double>::lowest();

    LoadingTaskType mainTask;
    LoadingTaskType subTask;
    LoadingTrackingStatus minimumStatus;
    LoadingTrackingStatus status;
    double timeMarker;
    double timeBookend;
    MoveStatus moveStatus = MoveStatus::None;
};

}  // namespace Velmora
