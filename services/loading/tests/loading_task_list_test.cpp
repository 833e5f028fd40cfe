/*
 * Feeds reports and notices to a bare LoadingTaskList and compares the trackers, in order and as
 * text, with what should stand there. No game runs: the empty structs serve only as task types,
 * which the Report helpers turn into reports of a whole task or of one part. BeginNotice and
 * EndNotice mark the steps between them.
 */
#include "services/loading/loading_task_list.h"

#include <gmock/gmock.h>

#include "core/loading/loading_messages.h"
#include "engine/app/application.h"

namespace Velmora {
namespace {

using enum LoadingTrackingStatus;
using testing::ElementsAre;

struct Texts {};
struct Roads {};
struct North {};
struct South {};
// The base class is what makes this task a group.
struct Models : IGroupLoadingTask {};

class LoadingTasks : public testing::Test {
protected:
    template <class TTask>
    void Report(LoadingTrackingStatus status) {
        tasks.AddTrackedTask({LoadingTaskOf<TTask>(), status});
    }
    template <class TTask, class TPart>
    void Report(LoadingTrackingStatus status) {
        tasks.AddTrackedTask({LoadingTaskOf<TTask>(), LoadingTaskOf<TPart>(), status});
    }
    // One text holds task, part and status, so a single comparison covers both order and state.
    std::vector<std::string> List() const {
        std::vector<std::string> texts;
        for (const auto& tracker : tasks.Trackers()) texts.push_back(tracker.ToString());
        return texts;
    }

    // Declared ahead of tasks, so it is made first and destroyed last.
    Application application;
    LoadingTaskList tasks;
};

TEST_F(LoadingTasks, TheLowestStatusCounts) {
    EXPECT_EQ(tasks.LowestStatus(), Finished);
    tasks.BeginNotice(LoadingTaskOf<GameLoadingGameplayNotice>());
    EXPECT_EQ(tasks.LowestStatus(), PostProcessing) << "a notice holds nobody";
    Report<Texts>(StartedLoading);
    Report<Roads>(HasLoadedMain);
    EXPECT_EQ(tasks.LowestStatus(), StartedLoading);
    // Roads is further on at HasLoadedMain, so Texts alone decides the lowest status.
    Report<Texts>(HasLoadedPrerequisite);
    EXPECT_EQ(tasks.LowestStatus(), HasLoadedPrerequisite);
    EXPECT_TRUE(tasks.Trackers()[1].IsBlockerTask()) << "it did block once";
}

TEST_F(LoadingTasks, PartsOfATaskStandTogetherWithinAStep) {
    Report<Roads, North>(StartedLoading);
    Report<Texts>(StartedLoading);
    // Roads was last seen at 0 and no notice stands behind it, so South goes to 1 and pushes Texts
    // to 2.
    Report<Roads, South>(StartedLoading);
    EXPECT_THAT(List(), ElementsAre("Roads > North - StartedLoading", "Roads > South - StartedLoading",
                                    "Texts - StartedLoading"));
}

TEST_F(LoadingTasks, ATaskBeginsAnewInALaterStep) {
    Report<Texts>(Finished);
    Report<Models>(Finished);
    tasks.BeginNotice(LoadingTaskOf<GameLoadingGameplayNotice>());
    // The old entry is finished and lies before the notice, so this one is appended.
    Report<Texts>(StartedLoading);
    Report<Models>(StartedLoading);  // a group stays where it is
    EXPECT_THAT(List(), ElementsAre("Texts - Finished", "Models - Finished", "Models - StartedLoading",
                                    "GameLoadingGameplayNotice - PostProcessing", "Texts - StartedLoading"));
}

TEST_F(LoadingTasks, UnfinishedTasksGoOnInTheNextStep) {
    tasks.BeginNotice(LoadingTaskOf<GameLoadingGameplayNotice>());
    Report<Texts>(LoadingMain);
    Report<Roads>(LoadingPrerequisite);
    // The gameplay notice is closed and the new one lands at 3. Texts and Roads, open at 1 and 2,
    // are finished there and go on at 4 and 5.
    tasks.BeginNotice(LoadingTaskOf<GameLoadingFinalizeNotice>());
    EXPECT_THAT(List(), ElementsAre("GameLoadingGameplayNotice - Finished", "Texts - Finished",
                                    "Roads - Finished", "GameLoadingFinalizeNotice - PostProcessing",
                                    "Texts - LoadingMain", "Roads - LoadingPrerequisite"));
    EXPECT_TRUE(tasks.Trackers()[1].IsMovedTask());
    EXPECT_TRUE(tasks.Trackers()[4].IsMovedBookend());

    // Reaches the entry at 4, because the search for a known task starts from the end.
    Report<Texts>(Finished);
    // Roads is still open and moves once more, behind this last notice, from where clearing keeps
    // it.
    tasks.EndNotice(LoadingTaskOf<GameLoadingFinishedNotice>());
    tasks.ClearTaskTracking();
    EXPECT_THAT(List(), ElementsAre("Roads - LoadingPrerequisite")) << "clearing forgets no open task";
}

}  // namespace
}  // namespace Velmora
