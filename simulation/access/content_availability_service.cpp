/*
 * Stands between the game's messages and the access providers, and passes registrations, queries,
 * actions and loaded records on to them. Game actions are queued and evaluated in small portions
 * per update, while report lines are evaluated as they come in. The loading notices lead to Init,
 * StartContextLoading and ResetContextLoading; the first load response also opens the way for
 * evaluation reports, which OnUpdate then collects from the providers.
 */
#include "simulation/access/content_availability_service.h"

#include "core/actions/game_action_message.h"
#include "core/log/debug_tools.h"
#include "messages/cards.h"
#include "messages/city_levels.h"
#include "messages/content_access.h"
#include "messages/evaluation_reports.h"

namespace Velmora {

void ContentAvailabilityService::RegisterEntity(Tag accessType, const std::shared_ptr<GameEntity>& entity,
                                                const std::shared_ptr<ConditionSet>& set) {
    const auto service = Instance();
    if (!service) return;
    // The results can be ignored: a bucket refuses a content that it knows or that lies outside
    // its context, so asking on after one has accepted does no harm.
    for (auto& provider : service->GetAllProviders()) provider.RegisterEntity(accessType, entity, set);
}

ConditionSet* ContentAvailabilityService::FindConditionSet(Tag accessType, const UniqueId& contentId) {
    const auto service = ExistingInstance();
    if (!service) return nullptr;
    for (auto& provider : service->GetAllProviders()) {
        // The first provider that knows the content answers; the dispatcher keeps the default,
        // which returns nullptr.
        if (ConditionSet* set = provider.GetConditionSet(accessType, contentId)) return set;
    }
    return nullptr;
}

ConditionSet* ContentAvailabilityService::GetConditionSet(Tag accessType, const UniqueId& contentId) {
    ConditionSet* set = FindConditionSet(accessType, contentId);
    if (!set) DebugTools::LogError("{0} ConditionSet not found for {1}", accessType, contentId);
    return set;
}

void ContentAvailabilityService::SetupCommunicatorCallback() {
    On<GameLoadingPrerequisiteNotice>([this] {
        for (auto& provider : GetAllValidProviders()) provider.Init();
    });
    On<GameLoadingGameplayNotice>([this] {
        for (auto& provider : GetAllValidProviders()) provider.StartContextLoading();
    });
    On<GameLoadingChangeContextNotice>([this] {
        for (auto& provider : GetAllValidProviders()) provider.ResetContextLoading();
    });
    SaveOnMandatorySave();
    On(&ContentAvailabilityService::OnRecordsLoaded);
    On<GameActionMessage>([this](const GameActionMessage& action) {
        queuedGameActions.push_back(action.GetEvaluationParameters());
    });
    On(&ContentAvailabilityService::OnConditionEvaluationReport);
    On<CityLevelUp>([this] { hasCityRisen = true; });
    On<ForceUnlock>([this](const ForceUnlock& unlock) {
        for (auto& provider : GetAllValidProviders()) provider.OnForceUnlock(unlock.gameEntityId);
    });
}

void ContentAvailabilityService::Clean() {
    for (auto& provider : GetAllValidProviders()) provider.ResetContextLoading();
    queuedGameActions.clear();
    hasCityRisen = false;
}

void ContentAvailabilityService::OnRecordsLoaded(const LoadDataResponse& response) {
    bool isWaiting = false;
    for (auto& provider : GetAllValidProviders()) {
        provider.LoadData(response.Records(), Communicator());
        // One provider that still waits is enough to hold back the Finished status. If a response
        // brings only one of two records, the status is sent after a later response has brought
        // the other.
        isWaiting |= provider.IsAwaitingRecords();
    }
    // Before the first response, sets may still lack their saved progress, and reports would be
    // built from that state.
    canRequestEvaluationReports = true;
    // The buckets' requests are one task to the loading process.
    if (!isWaiting) {
        TaskLoadingMessage::SendStatusUpdate<ContentAvailabilityService, LoadDataRequest>(
            LoadingTrackingStatus::Finished);
    }
}

void ContentAvailabilityService::OnUpdate() {
    EvaluateGameActions();
    if (canRequestEvaluationReports) HandlePendingEvaluationReports();
}

void ContentAvailabilityService::Evaluate(const EvaluationParameters& parameters) {
    for (auto& provider : GetAllProviders()) provider.TrySatisfy(parameters, Communicator());
}

void ContentAvailabilityService::CatchUp(const std::function<bool(const UniqueId&)>& isReached,
                                         const UniqueId& context) {
    for (auto& provider : GetAllValidProviders()) provider.CatchUp(isReached, context, Communicator());
}

// Normally takes up to five actions, so twelve queued ones need three updates: 5, 5 and 2. The
// flag is read again on each pass, so a rise reported during Evaluate lifts the limit at once.
void ContentAvailabilityService::EvaluateGameActions() {
    // All at once when the city rises, or its level could be saved without its lots.
    for (int i = 0; (i < MAX_EVALUATION_PER_FRAMES || hasCityRisen) && !queuedGameActions.empty(); ++i) {
        // Copied, because pop_front destroys the element. Popping before Evaluate also keeps an
        // action that is queued meanwhile behind those already waiting.
        const EvaluationParameters action = queuedGameActions.front();
        queuedGameActions.pop_front();
        Evaluate(action);
    }
    // The lots that are open when the city rises are the player's for nothing. A loading reports the level that was
    // reached long ago, and gives none.
    if (hasCityRisen && queuedGameActions.empty()) {
        // Cleared before sending, so that one rise hands over the lots once.
        hasCityRisen = false;
        Send(MarkUnlockedPropertiesAsPurchasedMessage{});
    }
}

void ContentAvailabilityService::OnConditionEvaluationReport(const ConditionEvaluationReport& report) {
    for (const EvaluationParameters& line : report.payloads) Evaluate(line);
}

void ContentAvailabilityService::HandlePendingEvaluationReports() {
    for (auto& provider : GetAllValidProviders()) {
        // A bucket lowers its flag while building, so it is scanned again only after a
        // registration or a load.
        if (provider.NeedsEvaluationReport()) provider.BuildCachedReports(reportAggregator);
    }
    reportAggregator.SendCachedReports();
}

}  // namespace Velmora
