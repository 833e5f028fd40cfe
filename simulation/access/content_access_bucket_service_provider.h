#pragma once

#include <array>
#include <unordered_map>
#include <unordered_set>

#include "core/actions/evaluation_parameters.h"
#include "engine/base/ordered_map.h"
#include "simulation/access/condition_storage.h"
#include "simulation/access/content_access_service_provider.h"

namespace Velmora {

class ContentAccessAppSave;

// Evaluates and saves the conditions of one context: a city, the features, the tokens.
class ContentAccessBucketServiceProvider final : public ContentAccessServiceProvider {
public:
    static constexpr int MAX_CONDITION_PER_SAVE = 50;  // contents written to the next save in one frame

    struct Access {
        Tag type;
        ConditionStorage storage;
        std::size_t cachedCount = 0;  // how many of its contents cachedAppSaves has seen
    };

    void SetContextId(const UniqueId& id) { contextId = id; }
    const UniqueId& ContextId() const { return contextId; }
    const std::array<Access, 2>& ConditionBucket() const { return conditionBucket; }
    int Priority() const override { return 1; }

    bool RegisterEntity(Tag accessType, const std::shared_ptr<GameEntity>& entity,
                        const std::shared_ptr<ConditionSet>& set) override;
    ConditionSet* GetConditionSet(Tag accessType, const UniqueId& contentId) const override;
    void TrySatisfy(const EvaluationParameters& parameters, MessageCommunicator& communicator) override;
    void CatchUp(const std::function<bool(const UniqueId&)>& isReached, const UniqueId& context,
                 MessageCommunicator& communicator) override;
    void OnForceUnlock(const UniqueId& contentId) override;
    void BuildCachedReports(EvaluationReportAggregator& aggregator) override;
    // As if the player had met the conditions.
    void DebugMakeSatisfied(Tag accessType, const UniqueId& contentId);

    void StartContextLoading() override;
    void ResetContextLoading() override;
    void RetrieveLoadableData(AppSaveList& saves) override;
    void LoadData(const AppSaveList& saves, MessageCommunicator& communicator) override;
    bool IsAwaitingRecords() const override { return !savesAwaitingLoading.empty(); }
    void RetrieveSaveData(AppSaveList& saves) override;
    void Clean() override;
    void OnUpdate() override { BuildCachedSave(MAX_CONDITION_PER_SAVE); }

private:
    using Record = std::shared_ptr<ContentAccessAppSave>;

    static std::size_t IndexOf(Tag accessType) { return accessType == Tags::ContentAvailable ? 0 : 1; }
    void Announce(Tag accessType, const ConditionPair& pair, MessageCommunicator& communicator);
    void OnSoftRestart() override { Clean(); }

    // nullptr until the record is loaded; the first call asks for it.
    ContentAccessAppSave* LoadedRecord(const UniqueId& recordId);
    void RebuildCachedSave();
    void BuildCachedSave(std::size_t mostContents);
    void SaveCondition(const ConditionPair& pair);

    UniqueId contextId;
    std::array<Access, 2> conditionBucket = {{{Tags::ContentAvailable}, {Tags::ContentUnlockable}}};

    std::unordered_map<UniqueId, Record> contentAppSaves;  // as loaded
    AppSaveList loadableAppSaves;
    std::unordered_set<UniqueId> savesAwaitingLoading;
    // Until its records are there the bucket can't tell what was announced in an earlier run.
    std::vector<EvaluationParameters> postponedActions;
    OrderedMap<UniqueId, Record> cachedAppSaves;  // for the next save
};

}  // namespace Velmora
