/*
 * Keeps the lists of completed and started tutorials, and copies them with the current position
 * and timers into a save record and back. AddToSave appends to the record's lists, so it expects a
 * fresh record, while LoadTo empties the progress before filling it. The two have to stay mirror
 * images: a field written in one and not read in the other is lost on the next load.
 */
#include "features/tutorials/tutorial_progress.h"

#include "features/tutorials/tutorial_modules.h"

namespace Velmora {

bool TutorialProgress::IsCompleted(const UniqueId& tutorial) const {
    return std::ranges::find(completedTutorialIds, tutorial) != completedTutorialIds.end();
}

// Keeps the list free of duplicates, so callers may report the same tutorial repeatedly.
void TutorialProgress::AddCompleted(const UniqueId& tutorial) {
    if (!IsCompleted(tutorial)) completedTutorialIds.push_back(tutorial);
}

void TutorialProgress::RemoveInProgress(const UniqueId& tutorial) {
    std::erase_if(inProgressTutorials, [&](const InProgress& entry) { return entry.tutorial == tutorial; });
}

void TutorialAppSave::AddToSave(const TutorialProgress& progress) {
    for (const UniqueId& id : progress.completedTutorialIds) {
        // On-demand tutorials are left out, so that the player can ask for them again after a
        // load.
        if (!IsOnDemand(id)) data.completedTutorialIds.push_back(SaveUniqueId(id));
    }
    for (const auto& [context, tutorial] : progress.queuedTutorials) {
        TutorialQueueSave& entry = data.queuedTutorials.emplace_back();
        // The field names don't match what they carry: tutorial holds the context and
        // tutorialSequence the tutorial. LoadTo reads them in the same order, so change both sides
        // together.
        entry.tutorial = context.RawValue();
        entry.tutorialSequence = tutorial.RawValue();
    }
    for (const auto& [tutorial, sequence] : progress.inProgressTutorials) {
        TutorialInProgressSave& entry = data.inProgressTutorials.emplace_back();
        entry.tutorial = SaveUniqueId(tutorial);
        entry.tutorialSequence = SaveUniqueId(sequence);
    }
    data.lastTutorialSequenceCompletedUniqueId = SaveUniqueId(progress.lastTutorialSequenceCompleted);
    data.currentTutorialSequenceUniqueId = SaveUniqueId(progress.currentTutorialSequence);
    data.currentTutorialStepUniqueId = SaveUniqueId(progress.currentTutorialStep);
    data.playTimeInSequence = progress.playTimeInSequence.SecondsElapsed();
    data.playTimeSinceLastSequence = progress.playTimeSinceLastSequence.SecondsElapsed();
    data.playTimeSinceLastStep = progress.playTimeSinceLastStep.SecondsElapsed();
    data.playTimeSinceHintTriggered = progress.playTimeSinceHintTriggered.SecondsElapsed();
}

void TutorialAppSave::LoadTo(TutorialProgress& progress) const {
    progress = {};
    progress.lastTutorialSequenceCompleted = RetrieveUniqueId(data.lastTutorialSequenceCompletedUniqueId);
    progress.currentTutorialSequence = RetrieveUniqueId(data.currentTutorialSequenceUniqueId);
    progress.currentTutorialStep = RetrieveUniqueId(data.currentTutorialStepUniqueId);
    // Each counter goes on from the saved seconds: one saved at 90 starts again at 90.
    progress.playTimeInSequence.Start(data.playTimeInSequence);
    progress.playTimeSinceLastSequence.Start(data.playTimeSinceLastSequence);
    progress.playTimeSinceLastStep.Start(data.playTimeSinceLastStep);
    progress.playTimeSinceHintTriggered.Start(data.playTimeSinceHintTriggered);
    // Going through AddCompleted drops duplicates that the record may hold.
    for (const std::int32_t hash : data.completedTutorialIds) progress.AddCompleted(RetrieveUniqueId(hash));
    for (const TutorialQueueSave& entry : data.queuedTutorials)
        progress.queuedTutorials.push_back({UniqueId(entry.tutorial), UniqueId(entry.tutorialSequence)});
    for (const TutorialInProgressSave& entry : data.inProgressTutorials)
        progress.inProgressTutorials.push_back(
            {RetrieveUniqueId(entry.tutorial), RetrieveUniqueId(entry.tutorialSequence)});
}

}  // namespace Velmora
