/*
 * Turns the start, the completion and the skipping of tutorial sequences into analytics events.
 * Each constructor hands its event name and parameters to AnalyticsEvent and keeps no state of its
 * own. The names and keys are plain strings that the compiler can't check, so a change to one
 * changes the data that is sent.
 */
#pragma once

#include "core/analytics/analytics_event.h"

namespace Velmora {

struct AnalyticsTutoSequenceStarted : AnalyticsEvent {
    AnalyticsTutoSequenceStarted(std::string sequence, int playTimeSinceLastSequence)
        : AnalyticsEvent("tutoSequenceStarted", {{"sequenceString", std::move(sequence)},
                                                 {"playTimeSinceLastSequence", playTimeSinceLastSequence}}) {}
};

struct AnalyticstutoSequenceCompleted : AnalyticsEvent {
    AnalyticstutoSequenceCompleted(std::string sequence, int playTimeInSequence)
        : AnalyticsEvent("tutoSequenceCompleted", {{"sequenceString", std::move(sequence)},
                                                   {"playTimeInSequence", playTimeInSequence}}) {}
};

// The key stepStringSkippedTo is sent with an empty string, as the constructor takes no value for
// it.
struct AnalyticsTutoStepSkipped : AnalyticsEvent {
    AnalyticsTutoStepSkipped(std::string sequence, std::string step, int stepNumber,
                             int playTimeSinceLastStep, int playTimeInSequence)
        : AnalyticsEvent("tutoStepSkipped", {{"sequenceString", std::move(sequence)},
                                             {"stepString", std::move(step)},
                                             {"stepNumber", stepNumber},
                                             {"stepStringSkippedTo", std::string()},
                                             {"playTimeSinceLastStep", playTimeSinceLastStep},
                                             {"playTimeInSequence", playTimeInSequence}}) {}
};

}  // namespace Velmora
