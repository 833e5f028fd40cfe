#pragma once

#include <functional>
#include <memory>

#include "core/ids/unique_id.h"
#include "core/services/service_provider.h"

namespace Velmora {

class ConditionSet;
class EvaluationParameters;
class EvaluationReportAggregator;
class GameEntity;
class MessageCommunicator;

// What the ContentAvailabilityService asks of the dispatcher and of the buckets. An access type is
// Tags::ContentAvailable or Tags::ContentUnlockable.
class ContentAccessServiceProvider : public ServiceProviderBehaviour {
public:
    int Priority() const override { return 0; }

    virtual void Init() {}
    virtual void StartContextLoading() {}
    virtual void ResetContextLoading() {}
    virtual void LoadData(const AppSaveList& saves, MessageCommunicator& communicator) {}
    virtual bool IsAwaitingRecords() const { return false; }

    // Returns whether it has taken the set.
    virtual bool RegisterEntity(Tag accessType, const std::shared_ptr<GameEntity>& entity,
                                const std::shared_ptr<ConditionSet>& set) = 0;
    virtual ConditionSet* GetConditionSet(Tag accessType, const UniqueId& contentId) const { return nullptr; }

    virtual void TrySatisfy(const EvaluationParameters& parameters, MessageCommunicator& communicator) {}
    // Unlocks what only waits for goals that were reached before it came to wait for them.
    virtual void CatchUp(const std::function<bool(const UniqueId& goal)>& isReached, const UniqueId& context,
                         MessageCommunicator& communicator) {}
    virtual void OnForceUnlock(const UniqueId& contentId) {}
    virtual void BuildCachedReports(EvaluationReportAggregator& aggregator) {}
    bool NeedsEvaluationReport() const { return needsEvaluationReport; }

    // The context that a content belongs to, such as its city; with an access type, the id of its record.
    static UniqueId GetContentId(const UniqueId& contentId, Tag accessType = {});

protected:
    void OnIdentificationRequested(ServiceIdentificationAction action) override;

    bool needsEvaluationReport = false;
};

}  // namespace Velmora
