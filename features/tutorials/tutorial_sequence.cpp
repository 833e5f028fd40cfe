/*
 * Plays a tutorial as a queue of sequences, each a row of steps. A sequence starts a step, waits
 * for its exit condition or its end, then starts the next; after the last step it tells its queue,
 * which moves to the next sequence or asks the provider to stop the tutorial. The calls nest:
 * steps that are passed over can carry one Start through several sequences to the end. Code after
 * such a call must not count on the tutorial still being current.
 */
#include "features/tutorials/tutorial_sequence.h"

#include <ranges>

#include "core/actions/evaluation_parameters.h"
#include "core/log/debug_tools.h"
#include "features/tutorials/tutorial_service_provider.h"
#include "schema/database/tutorials/tutorial_sequence_infos.h"

namespace Velmora {

TutorialSequence::TutorialSequence(TutorialStepModule& stepModule, TutorialSequenceQueue& tutorial,
                                   TutorialServiceProvider& provider, bool canBeSkipped)
    : id(stepModule.Owner().ContentId()), tutorial(tutorial), provider(provider) {
    // Builds new exit conditions before the steps take them, so a sequence played once before
    // doesn't begin with conditions already met.
    stepModule.ResetModule();
    for (const TutorialStepInfoContainer& container : stepModule.TutorialSteps()) {
        // The factory may return no step; that row is left out, and step numbers count just the
        // steps that were made.
        if (auto step =
                TutorialStepFactory::CreateTutorialStep(container, provider, canBeSkipped, tutorial.Id()))
            steps.push_back(std::move(step));
    }
}

void TutorialSequence::Evaluate(const EvaluationParameters& parameters) {
    TutorialStep* const step = GetCurrentStep();
    if (!step || !step->Evaluate(parameters)) return;
    // Whoever has done what was asked for may be on another screen now.
    if (!parameters.TargetGoal().Is(Tags::TutorialPopup)) provider.Waits().Place().Leave();
    DequeueNextStep(false);
}

bool TutorialSequence::WaitsAgain() const {
    // The number of started steps is also the index of the one after the current. With started at
    // 2, the search begins at steps[2], the third step.
    return std::ranges::any_of(steps | std::views::drop(started),
                               [](const auto& step) { return step->ExitCondition() != nullptr; });
}

void TutorialSequence::DequeueNextTutorialStep() {
    // Expects a started step. One with an exit condition isn't over when its own work ends;
    // Evaluate moves on once the condition is met.
    if (GetCurrentStep()->ExitCondition())
        provider.AwaitExitCondition();
    else
        DequeueNextStep(false);
}

void TutorialSequence::DequeueNextStep(bool isFirstStep) {
    if (!provider.CanProcessEventQueue()) return;
    while (true) {
        // With 3 steps, started is 3 while the last one runs, so the next call finds the sequence
        // over. Input is then let through instead of being blocked for a further step.
        const bool isOver = started == std::ssize(steps);
        provider.BlockInput(!isOver);
        if (TutorialStep* const finished = GetCurrentStep()) provider.OnStepFinished(*finished);
        if (isOver) return tutorial.OnTutorialSequenceDone();

        TutorialStep& step = *steps[started++];
        // The entrance state is checked just before the step would start, against the screen as it
        // is then. A step that doesn't fit is passed over, and the loop tries the next.
        if (!step.HasNoEntranceDependency() && !step.EvaluateEntranceState(provider.CurrentUxState()))
            continue;
        provider.OnStepStarted(step);
        return step.Execute(isFirstStep);
    }
}

TutorialSequenceQueue::TutorialSequenceQueue(GameEntityPtr tutorial, int startingSequenceIndex,
                                             TutorialServiceProvider& provider)
    : entity(std::move(tutorial)), provider(provider) {
    // The parameter has been moved from, so the body reads entity. That member is set before any
    // sequence is built, because the sequences ask this queue for its Id.
    const auto& module = entity->Require<TutorialSequenceModule>();
    // A starting index of 2 skips the first two table rows. The sequences before it aren't built
    // at all.
    for (const auto& row : module.TutorialSequenceInfoData() | std::views::drop(startingSequenceIndex)) {
        if (TutorialStepModule* const steps = module.FindStepModule(UniqueId(row->tutorialSequenceId)))
            sequences.push_back(std::make_unique<TutorialSequence>(*steps, *this, provider, row->canSkip));
        else
            DebugTools::LogError("The tutorial {0} lacks its sequence {1}", Id(), row->tutorialSequenceId);
    }
}

const TutorialStep* TutorialSequenceQueue::FirstStep() const {
    return sequences.empty() || sequences[0]->Steps().empty() ? nullptr : sequences[0]->Steps()[0].get();
}

// Sequences that haven't started have a count of 0, so WaitsAgain looks at all their steps.
bool TutorialSequenceQueue::IsAtLastWords() const {
    return current && !current->WaitsAgain() &&
           std::ranges::none_of(sequences | std::views::drop(next),
                                [](const auto& sequence) { return sequence->WaitsAgain(); });
}

void TutorialSequenceQueue::OnTutorialSequenceDone() {
    provider.OnSequenceFinished(current->Id());
    ExecuteNextSequence();
}

void TutorialSequenceQueue::ExecuteNextSequence() {
    // next is the index after the current sequence, so reaching the size means that the last one
    // has ended.
    if (next == sequences.size()) {
        current = nullptr;
        return provider.StopTutorial();
    }
    current = sequences[next++].get();
    // The hook comes first, since a sequence whose steps are all passed over ends inside its start.
    provider.OnSequenceStarted(Id(), current->Id());
    current->Start();
}

}  // namespace Velmora
