#pragma once

#include <memory>
#include <vector>

#include "features/tutorials/steps/tutorial_step.h"

namespace Velmora {

class TutorialSequenceQueue;

// Runs the steps of one sequence in order. Touches are blocked from one step to the next, and let through while
// a step waits for its exit condition.
class TutorialSequence {
public:
    TutorialSequence(TutorialStepModule& stepModule, TutorialSequenceQueue& tutorial,
                     TutorialServiceProvider& provider, bool canBeSkipped);

    const UniqueId& Id() const { return id; }
    const std::vector<std::unique_ptr<TutorialStep>>& Steps() const { return steps; }
    TutorialStep* GetCurrentStep() const { return started > 0 ? steps[started - 1].get() : nullptr; }
    int GetCurrentStepIndex() const { return started; }  // from 1
    bool WaitsAgain() const;                             // whether a later step has an exit condition

    // Called again, it gives up the current step.
    void Start() { DequeueNextStep(true); }
    void Evaluate(const EvaluationParameters& parameters);
    void DequeueNextTutorialStep();  // after the current step has ended

private:
    void DequeueNextStep(bool isFirstStep);

    const UniqueId id;
    TutorialSequenceQueue& tutorial;
    TutorialServiceProvider& provider;
    std::vector<std::unique_ptr<TutorialStep>> steps;
    int started = 0;
};

// A tutorial at work, or waiting for its turn: its sequences from a given one on.
class TutorialSequenceQueue {
public:
    TutorialSequenceQueue(GameEntityPtr entity, int startingSequenceIndex, TutorialServiceProvider& provider);

    const UniqueId& Id() const { return entity->ContentId(); }
    const GameEntityPtr& Entity() const { return entity; }
    TutorialSequence* CurrentTutorialSequence() const { return current; }
    TutorialStep* CurrentStep() const { return current ? current->GetCurrentStep() : nullptr; }
    const TutorialStep* FirstStep() const;  // of all that are left; nullptr when there is none
    // Whether all is said and done with the current step.
    bool IsAtLastWords() const;
    // Whether it only tidies up after itself.
    bool IsLearnt() const { return IsAtLastWords() && CurrentStep() && !CurrentStep()->ExitCondition(); }

    void Start() { ExecuteNextSequence(); }
    void OnTutorialSequenceDone();

private:
    void ExecuteNextSequence();

    const GameEntityPtr entity;
    TutorialServiceProvider& provider;
    std::vector<std::unique_ptr<TutorialSequence>> sequences;
    std::size_t next = 0;
    TutorialSequence* current = nullptr;
};

}  // namespace Velmora
