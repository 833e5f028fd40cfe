#pragma once

#include <deque>

#include "core/actions/evaluation_parameters.h"
#include "core/services/service_communicator_behaviour.h"
#include "simulation/access/content_access_service_provider.h"
#include "simulation/conditions/evaluation_report_aggregator.h"

namespace Velmora {

struct ConditionEvaluationReport;

// Knows what is unlocked and what is available. Ask an entity's UnlockabilityModule or AvailabilityModule, and
// subscribe to messages/content_access.h for changes.
class ContentAvailabilityService final
    : public ServiceCommunicatorBehaviour<ContentAvailabilityService, ContentAccessServiceProvider> {
public:
    static constexpr int MAX_EVALUATION_PER_FRAMES = 5;

    // The first set of a content counts; later entities of the same content share it.
    static void RegisterEntity(Tag accessType, const std::shared_ptr<GameEntity>& entity,
                               const std::shared_ptr<ConditionSet>& set);
    // nullptr for a content of which no entity was built yet. The first form logs that as an error.
    static ConditionSet* GetConditionSet(Tag accessType, const UniqueId& contentId);
    static ConditionSet* FindConditionSet(Tag accessType, const UniqueId& contentId);

    // After an update, or a kill between the two saves, content can wait for something that lies behind the player.
    void CatchUp(const std::function<bool(const UniqueId& goal)>& isReached, const UniqueId& context);

    void OnUpdate() override;

private:
    void SetupCommunicatorCallback() override;
    void Clean() override;
    void OnRecordsLoaded(const LoadDataResponse& response);
    void OnConditionEvaluationReport(const ConditionEvaluationReport& report);
    void Evaluate(const EvaluationParameters& parameters);
    void EvaluateGameActions();
    void HandlePendingEvaluationReports();

    bool canRequestEvaluationReports = false;
    bool hasCityRisen = false;  // and its lots weren't handed over yet
    EvaluationReportAggregator reportAggregator{ReportFor::Unlocks};
    std::deque<EvaluationParameters> queuedGameActions;
};

}  // namespace Velmora
