/*
 * Runs the part that tutorial steps share: their setup, exit condition, end and the search for a
 * target. The factory picks a class by the row's tag and calls Setup before it hands the step out;
 * Execute then starts it. A located step sends a request, remembers it in awaited, and goes on in
 * OnReceiveResponse, where it ends, or asks again if the object has vanished. End moves the
 * sequence on once, however often it is called.
 */
#include "features/tutorials/steps/tutorial_step.h"

#include "core/log/debug_tools.h"
#include "features/tutorials/steps/step_kinds.h"
#include "features/tutorials/tutorial_messages.h"
#include "features/tutorials/tutorial_service_provider.h"
#include "messages/locations.h"
#include "schema/database/tutorials/tutorial_step_infos.h"
#include "simulation/conditions/condition_set.h"

namespace Velmora {

// Has to run before anything else: the row and the provider are dereferenced without a test by
// nearly every other method.
void TutorialStep::Setup(const TutorialStepInfoContainer& container, TutorialServiceProvider& provider,
                         bool canBeSkipped) {
    tutorialStepInfo = container.tutorialStepInfo;
    exitCondition = container.exitCondition;
    tutorialServiceProvider = &provider;
    canSkip = canBeSkipped;
}

void TutorialStep::Execute(bool isStarting) {
    // Set before OnExecute, because a step may call End from within it, and End chooses its way by
    // this flag.
    isTheFirstStep = isStarting;
    OnExecute();
}

bool TutorialStep::Evaluate(const EvaluationParameters& parameters) {
    // Without a condition the answer is false, which means that there is nothing to meet and not
    // that the step must stay.
    if (!exitCondition) return false;
    // The result is read after this call, so that it reflects the given parameters.
    exitCondition->TrySatisfy(parameters);
    return exitCondition->result.Satisfied();
}

bool TutorialStep::EvaluateEntranceState(const std::string& state) const {
    // The whole string has to match. An empty context, which HasNoEntranceDependency reports,
    // equals only an empty state.
    return tutorialStepInfo->entranceContext == state;
}

void TutorialStep::End() {
    // The flag is set and its old value tested in one go, so a second call, or one made while the
    // sequence moves on, can't skip a step.
    if (std::exchange(hasEnded, true)) return;
    // The start that runs a first step has to return before the sequence moves on.
    if (isTheFirstStep)
        Communicator().Send(DequeueNextTutorialStep{});
    else
        tutorialServiceProvider->DequeueNextTutorialStep();
}

UniqueId TutorialStep::Id() const {
    return tutorialStepInfo->TutorialStepT();
}
const std::string& TutorialStep::StepTarget() const {
    return tutorialStepInfo->tutorialStepTarget;
}
const std::string& TutorialStep::StepValue() const {
    return tutorialStepInfo->tutorialStepValue;
}
float TutorialStep::StepQuantity() const {
    return tutorialStepInfo->tutorialStepQuantity;
}
bool TutorialStep::HasNoEntranceDependency() const {
    return tutorialStepInfo->entranceContext.empty();
}
MessageCommunicator& TutorialStep::Communicator() const {
    return tutorialServiceProvider->Communicator();
}

void UniqueIdLocatedTutorialStep::Locate(const UniqueId& id) {
    const auto request = Message::Create(GetUniqueIdLocationRequest{.uniqueId = id});
    // Remembered before it is sent, so that the response is recognised even if it comes during
    // Send. A repeated search replaces the older request, whose late answer is then ignored.
    awaited = request;
    Communicator().Send(request);
}

void UniqueIdLocatedTutorialStep::OnReceiveResponse(const ResponseMessage& response) {
    // Without this test an answer meant for an earlier step would end this one.
    if (!IsAwaited(response)) return;
    const auto& location = *response.As<GetUniqueIdLocationResponse>();
    // An id that finds nothing is logged and the step ends all the same, so the lesson doesn't get
    // stuck. Of several objects only the first is used.
    if (location.uniqueIdLocationList.empty())
        DebugTools::LogError("{0} Couldn't find target for {1}", TypeNameOf(*this), location.uniqueId);
    else if (const Ref<SceneObject>& first = location.uniqueIdLocationList.front())
        OnReceiveUniqueIdLocation(location.uniqueId, *first);
    else
        return Locate(location.uniqueId);  // destroyed while the response was on its way
    End();
}

namespace {

struct StepFactory {
    Tag parentTag;
    std::unique_ptr<TutorialStep> (*create)();
};

// Gives each step class a plain function of the same type, which the table can hold as a pointer.
template <class TStep>
std::unique_ptr<TutorialStep> Make() {
    return std::make_unique<TStep>();
}

}  // namespace

std::unique_ptr<TutorialStep> TutorialStepFactory::CreateTutorialStep(
    const TutorialStepInfoContainer& container, TutorialServiceProvider& provider, bool canSkip,
    const UniqueId& tutorialId) {
    // The first parent tag that fits wins, so if one tag lay below another, the narrower one would
    // have to stand first.
    static const StepFactory allFactories[] = {
        {Tags::TutorialInputTag, Make<InputControlTutorialStep>},
        {Tags::TutorialViewControlTag, Make<TutorialViewControlTutorialStep>},
        {Tags::TutorialArrowTag, Make<TutorialArrowControlStep>},
        {Tags::TutorialGestureTag, Make<TutorialGestureControlStep>},
        {Tags::TutorialUITag, Make<TutorialUxControlStep>},
        {Tags::TutorialInventoryTag, Make<InventoryControlTutorialStep>},
        {Tags::ClearAllTutorialElements, Make<TutorialClearControlStep>},
        {Tags::TutorialCameraTag, Make<TutorialCameraControlStep>},
        {Tags::TutorialAuctionHouseTag, Make<TutorialAuctionHouseStep>},
        {Tags::BackgroundTutorialControlTag, Make<BackgroundTutorialControlStep>},
        {Tags::TutorialSaveTag, Make<TutorialSaveStep>},
        {Tags::RepositionUiTag, Make<RepositionCardControlStep>},
        {Tags::HighlightTag, Make<TutorialHighlightUIElementStep>},
    };
    const UniqueId id = container.tutorialStepInfo->TutorialStepT();
    for (const auto& [parentTag, create] : allFactories) {
        // A row's tag may lie below the parent tag; which tag it is exactly is for the step to
        // find out with IsTutorialStepId.
        if (!id.Is(parentTag)) continue;
        std::unique_ptr<TutorialStep> step = create();
        step->Setup(container, provider, canSkip);
        return step;
    }
    DebugTools::LogError(
        "[TutorialStepFactory] Tutorial step of type \"{0}\" does not exist. TutorialStep is empty somewhere "
        "in this tutorial id ({1})",
        id, tutorialId);
    return nullptr;
}

}  // namespace Velmora
