/*
 * Shows the state of the tutorials in the debug menu and lets a developer stop the active one or
 * force another to start. Draw reads everything from the provider on each call, from the running
 * tutorials to the completed, known and queued ones. DrawDetails follows a sequence in progress,
 * while DrawSequences lists the steps a tutorial is set up with, running or not. Indents, colours
 * and categories act through local objects, so a line moved out of their scope changes its look or
 * place.
 */
#include "features/tutorials/debug/tutorial_menu_page.h"

#include "messages/input_blocking.h"
#include "messages/tutorial_control.h"
#include "schema/database/tutorials/tutorial_step_infos.h"

namespace Velmora {

namespace {

// Tells only whether the step has an exit condition, not which one.
std::string StepText(const TutorialStep& step) {
    return Format("{0}: {1} [ExitCond: {2}]", step.Id(), step.StepTarget(), step.ExitCondition() != nullptr);
}

void DrawSequences(const GameEntity& tutorial, bool isCompleted, DebugMenuContext& context) {
    // INACTIVE here means that the tutorial has been completed, not just that it isn't running.
    context.AddLabel(isCompleted ? "Sequences: (INACTIVE)" : "Sequences:");
    const auto& sequences = tutorial.Require<TutorialSequenceModule>();
    for (const UniqueId& id : sequences.GetUniqueIds()) {
        context.AddLabel(Format("- {0}", id));
        const TutorialStepModule* const steps = sequences.FindStepModule(id);
        // A sequence without a step module keeps its heading but lists no steps.
        if (!steps) continue;
        const auto indent = context.DoIndent(1);
        for (const auto& [row, exitCondition] : steps->TutorialSteps())
            context.AddLabel(
                Format("{0}: {1} {2}", row->tutorialStep, row->tutorialStepTarget, row->tutorialStepValue));
    }
}

}  // namespace

void TutorialMenuPage::Draw(TutorialServiceProvider& provider, DebugMenuContext& context) {
    if (context.AddButton("Stop Active Tutorial")) {
        provider.StopTutorial();
        // A tutorial can be cut off at any step, so inputs are enabled and the UI is shown again
        // in case that step had held them back.
        provider.Communicator().Send(EnableAllInputsMessage{});
        provider.Communicator().Broadcast(ShowAllUIComponents{});
    }

    context.AddLabel("Current Active Tutorial");
    {
        const auto indent = context.DoIndent(1);
        const auto& current = provider.CurrentTutorial();
        context.AddLabel(current ? "Current tutorial: " + current->Id().RawValue() : "No current tutorial");
        if (current) DrawDetails(*current, context);
        if (const auto& background = provider.BackgroundTutorial()) {
            context.AddLabel("Background tutorial: " + background->Id().RawValue());
            // Details are drawn only while the category is open.
            if (const auto all = context.AddCategory("Show all informations"))
                DrawDetails(*background, context);
        } else {
            context.AddLabel("No background tutorial");
        }
    }

    if (const auto completed = context.AddCategory("Completed tutorials")) {
        for (const UniqueId& id : provider.Progress().completedTutorialIds) context.AddLabel(id.RawValue());
    }
    if (const auto all = context.AddCategory("All Tutorials")) {
        for (const GameEntityPtr& tutorial : provider.AllTutorials()) {
            const std::string& id = tutorial->ContentId().RawValue();
            const auto category = context.AddCategory(id);
            if (!category) continue;
            // The caption is the same for each tutorial, so the id goes into the first argument to
            // tell the buttons apart.
            if (context.AddButton("Force " + id, "Force Start Tutorial"))
                provider.ForceEnqueueTutorial(tutorial);
            DrawSequences(*tutorial, provider.Progress().IsCompleted(tutorial->ContentId()), context);
        }
    }
    if (const auto queues = context.AddCategory("Tutorial queue per context")) {
        // The heading is the context that the queue is kept under, and each line ends with the
        // tutorial's own context, so the two can be compared.
        for (const auto& [city, queue] : provider.TutorialQueuePerContext()) {
            context.AddLabel("Context: " + city.RawValue());
            for (const auto& tutorial : queue)
                context.AddLabel(Format("{0} - {1}", tutorial->Id(),
                                        tutorial->Entity()->Require<TutorialModule>().Context()));
        }
    }
}

void TutorialMenuPage::DrawDetails(const TutorialSequenceQueue& tutorial, DebugMenuContext& context) {
    const TutorialSequence* const sequence = tutorial.CurrentTutorialSequence();
    // Without a current step there is nothing to index from, so no details are shown.
    if (!sequence || !sequence->GetCurrentStep()) return;
    const auto& steps = sequence->Steps();
    // Used as the number of steps started, not as an index. With 3 of 5 started, the label says "3
    // / 5", the history holds steps[0] and steps[1], the current step comes from the sequence, and
    // the next one is steps[3].
    const std::size_t started = sequence->GetCurrentStepIndex();
    context.AddLabel("Current Sequence: " + sequence->Id().RawValue());
    context.AddLabel(Format("Step #: {0} / {1}", started, steps.size()));
    if (context.AddButton("History", showTutorialHistory ? "Hide history" : "Show history"))
        showTutorialHistory = !showTutorialHistory;
    // Written as i + 1 < started because started - 1 would wrap around at 0.
    for (std::size_t i = 0; showTutorialHistory && i + 1 < started; ++i) {
        const auto grey = context.DoColor({0.6f, 0.6f, 0.6f, 1});
        context.AddLabel(Format("{0:00} - {1}", i, StepText(*steps[i])));
    }
    {
        const auto green = context.DoColor({0, 1, 0, 1});
        context.AddLabel("Step: " + StepText(*sequence->GetCurrentStep()));
    }
    // On the last step started equals the size, so there is no next entry to read and dashes are
    // shown.
    if (showTutorialHistory)
        context.AddLabel("Next: " + (started < steps.size() ? steps[started]->Id().RawValue() : "----"));
}

}  // namespace Velmora
