/*
 * Connects the message bus to the provider, which holds the tutorial state. Loading runs in
 * stages: the gameplay notice asks for the record and the proxies, the finalize notice asks for
 * tutorials and layouts, and the tutorials in turn name the sequences to fetch. Once those arrive,
 * the saved tutorials can be resumed. During play, game actions, control messages and step
 * responses go straight through to the provider.
 */
#include "features/tutorials/tutorial_service.h"

#include "core/actions/game_action_message.h"
#include "messages/analytics.h"
#include "messages/ceremonies.h"
#include "messages/evaluation_reports.h"
#include "messages/game_session.h"
#include "messages/input_blocking.h"
#include "messages/locations.h"
#include "messages/navigation.h"
#include "messages/tutorial_control.h"
#include "messages/tutorials.h"
#include "simulation/modules/access/unlockability_module.h"

namespace Velmora {

namespace {

using Provider = TutorialServiceProvider;

template <class TSubTask>
void Report(LoadingTrackingStatus status) {
    TaskLoadingMessage::SendStatusUpdate<TutorialService, TSubTask>(status);
}

// Tag requests with a partial match can return entities of other kinds, so the replies are cut
// down to the expected template. Without this, a later Require could meet an entity that lacks the
// module.
std::vector<GameEntityPtr> WithTemplate(std::vector<GameEntityPtr> entities, const UniqueId& templateId) {
    std::erase_if(entities, [&](const GameEntityPtr& entity) { return entity->TemplateId() != templateId; });
    return entities;
}

}  // namespace

// Looks the provider up when a message arrives, not when subscribing, so the order of registration
// doesn't matter. Without a valid provider the message is dropped.
template <class T, class Handler>
void TutorialService::ToProvider(Handler handler) {
    On<T>([this, handler](const T& message) {
        Provider* const provider = GetFirstValidProvider();
        if (!provider) return;
        // Chosen at compile time. A handler that accepts the message gets it, while one such as
        // Provider::Pause is called with the provider alone.
        if constexpr (std::is_invocable_v<Handler, Provider&, const T&>)
            std::invoke(handler, *provider, message);
        else
            std::invoke(handler, *provider);
    });
}

void TutorialService::SetupCommunicatorCallback() {
    SubscribeToLoading();
    SubscribeToSteps();

    // A game action can both end the current step and start a tutorial.
    ToProvider<GameActionMessage>(
        [](Provider& provider, const auto& action) { provider.Evaluate(action.GetEvaluationParameters()); });
    // Report lines go to the exit condition alone, so they can finish a step but don't start a
    // tutorial from here.
    ToProvider<ConditionEvaluationReport>([](Provider& provider, const auto& report) {
        for (const EvaluationParameters& line : report.payloads) provider.EvaluateExitCondition(line);
    });
    ToProvider<StartTutorialByIdMessage>([](Provider& provider, const auto& start) {
        provider.StartTutorialByUniqueId(start.tutorialUniqueId);
    });
    ToProvider<CancelCurrentTutorialMessage>([](Provider& provider, const auto& cancel) {
        provider.CancelOngoingTutorial(cancel.tutorialUniqueId);
    });
    ToProvider<SkipCurrentTutorialMessage>(&Provider::SkipCurrentTutorial);
    ToProvider<PauseTutorialProcess>(&Provider::Pause);
    ToProvider<ResumeTutorialProcess>(&Provider::Resume);
    ToProvider<ActiveCeremonyStarted>(&Provider::HandleCeremonyStarted);
    ToProvider<AllCeremoniesCompleted>(&Provider::HandleCeremonyEnded);
    ToProvider<TutorialProxyRequest>(
        [this](Provider& provider, const auto& request) { Reply(request, {.tutorialProxy = &provider}); });
    ToProvider<GetUxStateProxyResponse>(
        [](Provider& provider, const auto& response) { provider.SetUxStateProxy(response.proxy); });
    // Shared by the answer to our own request and the notice of a new blocker, so a blocker that
    // appears after the request reaches the provider too.
    const auto setBlocker = [](Provider& provider, const auto& message) {
        provider.SetInputBlockerProxy(message.proxy);
    };
    ToProvider<GetInputBlockerProxyResponse>(setBlocker);
    ToProvider<InputBlockerInstantiated>(setBlocker);
}

void TutorialService::SubscribeToSteps() {
    ToProvider<DequeueNextTutorialStep>(&Provider::DequeueNextTutorialStep);
    ToProvider<EnableCeremonyOverride>([](Provider& provider) { provider.SetCeremonyOverride(true); });
    ToProvider<DisableCeremonyOverride>([](Provider& provider) { provider.SetCeremonyOverride(false); });
    ToProvider<WaitForDelayRequest>(
        [](Provider& provider, const auto& request) { provider.Waits().WaitForDelay(request); });
    ToProvider<WaitForViewOpenedRequest>(
        [](Provider& provider, const auto& request) { provider.Waits().WaitForViewOpened(request); });
    ToProvider<WaitForViewClosedRequest>(
        [](Provider& provider, const auto& request) { provider.Waits().WaitForViewClosed(request); });
    // A step that waits for another type of response needs that type added here, or the answer
    // won't reach it through this service.
    OnAny<GetUniqueIdLocationResponse, CreateInputWindowResponse, OpenTutorialPopupViewResponse,
          CloseTutorialPopupViewResponse, WaitShopInitializeResponse, WaitAuctionHouseInitializeResponse,
          WaitForDelayResponse, WaitForViewOpenedResponse, WaitForViewClosedResponse,
          WaitForGameStoreViewReadyResponse, WaitForGachaRewardSummaryResponse, LockScrollersResponse,
          UnlockScrollersResponse>([this](const ResponseMessage& response) {
        if (Provider* const provider = GetFirstValidProvider())
            provider->ReceiveTutorialStepResponse(response);
    });
}

// --- loading ---

void TutorialService::SubscribeToLoading() {
    SaveOnMandatorySave();
    ToProvider<GameLoadingPrerequisiteNotice>([](Provider& provider) { provider.SetIsLoading(true); });
    ToProvider<GameSessionOpen>(
        [](Provider& provider, const auto& open) { provider.ContextLoadingStarted(open.sessionContext); });
    On<GameLoadingGameplayNotice>(&TutorialService::OnGameplayNotice);
    OnLoadResponse(&TutorialService::OnRecordsLoaded);
    // The tutorials, sequences and layouts are requested with response types of their own, which
    // leaves this plain one for the feature asked for in OnGameplayNotice. An empty reply leaves
    // the pointer null, and OnSequences then doesn't ask for a reset.
    On<GameEntityByIdResponse>([this](const GameEntityByIdResponse& response) {
        finishedFtueFeature = response.content.empty() ? nullptr : response.content.front();
    });
    On<GameLoadingFinalizeNotice>(&TutorialService::OnFinalizeNotice);
    ToProvider<GameEntityProcessTutorials>(std::bind_front(&TutorialService::OnTutorials, this));
    ToProvider<TutorialStepEntitiesResponse>(std::bind_front(&TutorialService::OnSequences, this));
    ToProvider<GameEntityProcessTutorialLayouts>([](Provider& provider, const auto& response) {
        provider.SetTutorialLayouts(WithTemplate(response.content, TutorialTemplates::Layout()));
        Report<GameEntityProcessTutorialLayouts>(LoadingTrackingStatus::Finished);
    });
    ToProvider<GameLoadingFinishedNotice>(&Provider::ContextLoadingFinished);
    ToProvider<GameLoadingChangeContextNotice>(&Provider::Clean);
}

// A new provider counts as loading until SaveLoaded clears the flag.
void TutorialService::OnRegister(TutorialServiceProvider& provider) {
    provider.SetIsLoading(true);
    provider.SetCommunicator(Communicator());
}

void TutorialService::OnGameplayNotice() {
    SendRequestForLoading();
    Send(GetUxStateProxyRequest{});
    Send(GetInputBlockerProxyRequest{});
    Send(RequestEntities({UniqueId::Create<Tags::Feature, Tags::FinishedFTUE>()},
                         TagMatchResultType::MatchFull));
}

void TutorialService::OnRecordsLoaded(const LoadDataResponse& response) {
    if (Provider* const provider = GetFirstValidProvider())
        provider->SaveLoaded(response.Get<TutorialAppSave>());
}

// Loading is reported as started for both tasks before the requests go out, so a quick reply can't
// report the end before the beginning. Without a provider neither is reported, since the handlers
// that report the end wouldn't run.
void TutorialService::OnFinalizeNotice() {
    if (!GetFirstValidProvider()) return;
    Report<GameEntityProcessTutorials>(LoadingTrackingStatus::StartedLoading);
    Report<GameEntityProcessTutorialLayouts>(LoadingTrackingStatus::StartedLoading);
    Send(RequestEntities<GameEntityProcessTutorials>({UniqueId::Create<Tags::Tutorial>()},
                                                     TagMatchResultType::MatchPartial));
    Send(RequestEntities<GameEntityProcessTutorialLayouts>({UniqueId::Create<Tags::TutorialLayout>()},
                                                           TagMatchResultType::MatchPartial));
}

void TutorialService::OnTutorials(Provider& provider, const GameEntityProcessTutorials& response) {
    provider.SetTutorials(WithTemplate(response.content, TutorialTemplates::Tutorial()));
    std::vector<UniqueId> sequences;
    for (const GameEntityPtr& tutorial : provider.AllTutorials()) {
        for (const UniqueId& id : tutorial->Require<TutorialSequenceModule>().GetUniqueIds()) {
            // Tutorials may share a sequence. Those with A, B and B, C lead to a single request
            // for A, B, C.
            if (std::ranges::find(sequences, id) == sequences.end()) sequences.push_back(id);
        }
    }
    // The tutorial task isn't finished yet: OnSequences reports its end once the steps have come
    // too.
    Send(RequestEntities<TutorialStepEntitiesResponse>(std::move(sequences)));
}

void TutorialService::OnSequences(Provider& provider, const TutorialStepEntitiesResponse& response) {
    const std::vector<GameEntityPtr> sequences = WithTemplate(response.content, TutorialTemplates::Steps());
    // The modules have to be filled before the saved tutorials are resumed, because both the
    // search for lessons and the new queues go through FindStepModule. Each tutorial gets the full
    // list and picks its own by id.
    for (const GameEntityPtr& tutorial : provider.AllTutorials())
        tutorial->Require<TutorialSequenceModule>().StoreModules(sequences);

    // A newcomer who has lost the thread has little else to lose, and is best served by a new start.
    if (!provider.InitTutorialsAndSequencesFromSave() && finishedFtueFeature &&
        !finishedFtueFeature->Require<UnlockabilityModule>().Satisfied())
        Broadcast(FetchGameResetData{});
    // Reported even when a reset has been asked for, so this task doesn't hold up loading.
    Report<GameEntityProcessTutorials>(LoadingTrackingStatus::Finished);
}

}  // namespace Velmora
