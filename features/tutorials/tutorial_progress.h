/*
 * Holds what has to outlive a session: which tutorials are done, begun or waiting, where the
 * current one stands, and how much time has passed. The provider changes TutorialProgress while
 * playing, and TutorialAppSave translates it to and from the saved form.
 */
#pragma once

#include <vector>

#include "core/ids/unique_id.h"
#include "core/time/time_elapsed_counter.h"
#include "data/save/protocol_app_save.h"
#include "schema/save/tutorial/tutorial_save.h"

namespace Velmora {

// All that is saved of the tutorials.
struct TutorialProgress {
    // The order matters: on loading, the first entry that is still known resumes at its sequence,
    // and later ones start over.
    struct InProgress {
        UniqueId tutorial;
        UniqueId sequence;  // empty until the first one starts
    };
    struct Queued {
        UniqueId context;
        UniqueId tutorial;
    };

    bool IsCompleted(const UniqueId& tutorial) const;
    void AddCompleted(const UniqueId& tutorial);
    void RemoveInProgress(const UniqueId& tutorial);

    std::vector<UniqueId> completedTutorialIds;
    std::vector<InProgress> inProgressTutorials;
    std::vector<Queued> queuedTutorials;  // only on their way to or from a record

    UniqueId lastTutorialSequenceCompleted, currentTutorialSequence, currentTutorialStep;
    TimeElapsedCounter playTimeSinceLastSequence, playTimeInSequence, playTimeSinceLastStep,
        playTimeSinceHintTriggered;
};

class TutorialAppSave : public ProtocolAppSave<TutorialSave> {
public:
    // Has to be called before loading, since Upgrade passes this context on to older data.
    void SetContext(const UniqueId& context) { currentContext = context; }
    void AddToSave(const TutorialProgress& progress);
    void LoadTo(TutorialProgress& progress) const;
    void Upgrade(std::uint32_t previous, std::uint32_t) override { data.Upgrade(previous, currentContext); }

private:
    UniqueId currentContext;
};

}  // namespace Velmora
