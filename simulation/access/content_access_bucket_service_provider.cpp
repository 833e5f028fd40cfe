/*
 * Holds the condition sets of one context, split by access type, and takes them through
 * registration, actions, loading and saving. A registered set takes its progress from the record
 * of its context; while requested records are outstanding, actions are postponed, and LoadData
 * replays them. The sets that an action completes are announced by message. The next save is
 * prepared in cachedAppSaves over several frames, and RebuildCachedSave discards it when sets
 * change, so RetrieveSaveData only has to write what is left.
 */
#include "simulation/access/content_access_bucket_service_provider.h"

#include <limits>

#include "core/messaging/message_service.h"
#include "messages/content_access.h"
#include "simulation/access/content_access_app_save.h"
#include "simulation/conditions/condition_set.h"
#include "simulation/conditions/evaluation_report_aggregator.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

namespace {

template <class TMessage>
void BroadcastSatisfied(const ConditionPair& pair, MessageCommunicator& communicator) {
    TMessage message;
    message.gameEntity = pair.gameEntity;
    communicator.Broadcast(std::move(message));
}

}  // namespace

bool ContentAccessBucketServiceProvider::RegisterEntity(Tag accessType,
                                                        const std::shared_ptr<GameEntity>& entity,
                                                        const std::shared_ptr<ConditionSet>& set) {
    const UniqueId& contentId = entity->ContentId();
    ConditionStorage& storage = conditionBucket[IndexOf(accessType)].storage;
    // A known id keeps its first set, and an id outside this context is left for another bucket to
    // take.
    if (storage.Find(contentId) || !contentId.Is(contextId)) return false;

    const UniqueId recordId = GetContentId(contentId, accessType);
    storage.Add({contentId, set, entity, recordId});
    // While the record is still on its way, LoadedRecord returns nullptr and the set keeps its
    // present state. LoadData then finds the pair by its recordId and fills it in.
    if (auto* record = LoadedRecord(recordId)) record->LoadTo(contentId, *set);
    RebuildCachedSave();
    needsEvaluationReport = true;
    return true;
}

ConditionSet* ContentAccessBucketServiceProvider::GetConditionSet(Tag accessType,
                                                                  const UniqueId& contentId) const {
    const ConditionPair* pair = conditionBucket[IndexOf(accessType)].storage.Find(contentId);
    return pair ? pair->conditionSet.get() : nullptr;
}

// --- evaluation ---

void ContentAccessBucketServiceProvider::TrySatisfy(const EvaluationParameters& parameters,
                                                    MessageCommunicator& communicator) {
    if (IsAwaitingRecords()) return postponedActions.push_back(parameters);
    for (Access& access : conditionBucket) {
        for (const ConditionPair& pair : access.storage.TrySatisfy(parameters))
            Announce(access.type, pair, communicator);
    }
    RebuildCachedSave();
}

// Makes up the actions that the player performed too early for these sets. If a set waits for
// goals A and B and only A is reached, only an action for A is tried. Availability sets are left
// out.
void ContentAccessBucketServiceProvider::CatchUp(const std::function<bool(const UniqueId&)>& isReached,
                                                 const UniqueId& context, MessageCommunicator& communicator) {
    for (const ConditionPair& pair : conditionBucket[IndexOf(Tags::ContentUnlockable)].storage.Pairs()) {
        ConditionSet& set = *pair.conditionSet;
        if (set.result.Satisfied()) continue;
        for (const auto& condition : set.Conditions()) {
            const UniqueId goal = condition->TargetGoal();
            if (!condition->IsSatisfied() && isReached(goal))
                set.TrySatisfy(EvaluationParameters(condition->TargetVerb(), goal, 0, context));
        }
        // Checked after the loop over the conditions, so that a set with several of them is
        // announced once.
        if (set.result.Satisfied()) Announce(Tags::ContentUnlockable, pair, communicator);
    }
    RebuildCachedSave();
}

void ContentAccessBucketServiceProvider::Announce(Tag accessType, const ConditionPair& pair,
                                                  MessageCommunicator& communicator) {
    if (accessType == Tags::ContentAvailable)
        BroadcastSatisfied<AvailabilitySatisfied>(pair, communicator);
    else
        BroadcastSatisfied<UnlockabilitySatisfied>(pair, communicator);
    MarkAsNeedsSaving();
}

void ContentAccessBucketServiceProvider::OnForceUnlock(const UniqueId& contentId) {
    ConditionSet* set = GetConditionSet(Tags::ContentUnlockable, contentId);
    if (!set) return;
    // Sets the result directly instead of going through Announce, so no satisfied message is
    // broadcast from here.
    set->result.SetSatisfied(true);
    // The player may have paid for it.
    RebuildCachedSave();
    MarkAsNeedsSaving();
}

void ContentAccessBucketServiceProvider::DebugMakeSatisfied(Tag accessType, const UniqueId& contentId) {
    const ConditionPair* pair = conditionBucket[IndexOf(accessType)].storage.Find(contentId);
    if (!pair || pair->conditionSet->result.Satisfied()) return;
    pair->conditionSet->MakeSatisfied();
    Announce(accessType, *pair, Bus());
    RebuildCachedSave();
}

void ContentAccessBucketServiceProvider::BuildCachedReports(EvaluationReportAggregator& aggregator) {
    // RegisterEntity and LoadData raise the flag again when a set joins or takes on saved
    // progress.
    needsEvaluationReport = false;
    for (const Access& access : conditionBucket) {
        for (const ConditionPair& pair : access.storage.Pairs())
            aggregator.CheckAutocompleteConditions(*pair.conditionSet);
    }
}

// --- loading ---

ContentAccessAppSave* ContentAccessBucketServiceProvider::LoadedRecord(const UniqueId& recordId) {
    // The first call finds an empty pointer, stores an unloaded record and queues it for loading;
    // later calls find that record and don't queue it twice. Whether it is loaded is told by
    // savesAwaitingLoading, not by the pointer.
    Record& record = contentAppSaves[recordId];
    if (!record) {
        record = std::make_shared<ContentAccessAppSave>(recordId);
        savesAwaitingLoading.insert(recordId);
        loadableAppSaves.push_back(record);
        MarkAsNeedsLoading();
    }
    return savesAwaitingLoading.contains(recordId) ? nullptr : record.get();
}

void ContentAccessBucketServiceProvider::StartContextLoading() {
    // Called for the request alone; the returned pointer isn't needed. Both records are asked for
    // even if no content has registered yet.
    for (const Access& access : conditionBucket) LoadedRecord(GetContentId(contextId, access.type));
}

// The registered sets stay, but SaveCondition passes over them until their records have been
// loaded again.
void ContentAccessBucketServiceProvider::ResetContextLoading() {
    contentAppSaves.clear();
    loadableAppSaves.clear();
    savesAwaitingLoading.clear();
}

void ContentAccessBucketServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    for (auto& record : std::exchange(loadableAppSaves, {})) saves.push_back(std::move(record));
}

void ContentAccessBucketServiceProvider::LoadData(const AppSaveList& saves,
                                                  MessageCommunicator& communicator) {
    for (const auto& save : saves) {
        const auto record = std::dynamic_pointer_cast<ContentAccessAppSave>(save);
        // The response may hold records of other owners. Erasing the id both checks that this
        // bucket waits for the record and makes sure that it is applied once per request.
        if (!record || !savesAwaitingLoading.erase(record->Owner())) continue;
        // Takes the place of the record made for the request; SaveCondition copies its entries
        // into the next save.
        contentAppSaves[record->Owner()] = record;
        for (const Access& access : conditionBucket) {
            for (const ConditionPair& pair : access.storage.Pairs()) {
                if (pair.recordId == record->Owner()) record->LoadTo(pair.contentId, *pair.conditionSet);
            }
        }
        RebuildCachedSave();
        needsEvaluationReport = true;
    }
    // The list is taken out before the replay, because TrySatisfy postpones again while another
    // record is missing. With two records awaited and three actions postponed, the arrival of the
    // first puts all three back into the fresh list, in their order.
    for (const auto& action : std::exchange(postponedActions, {})) TrySatisfy(action, communicator);
}

// --- saving ---

void ContentAccessBucketServiceProvider::RebuildCachedSave() {
    // Records and counts have to be reset together: a count left above 0 would keep the contents
    // before it out of the new records.
    cachedAppSaves.clear();
    for (Access& access : conditionBucket) access.cachedCount = 0;
}

// Both access types share the budget. With 30 and 40 contents and a budget of 50, the first call
// writes 30 and 20, the next one the last 20, and further calls do nothing until a rebuild.
void ContentAccessBucketServiceProvider::BuildCachedSave(std::size_t mostContents) {
    for (Access& access : conditionBucket) {
        const auto& pairs = access.storage.Pairs();
        for (; mostContents > 0 && access.cachedCount < pairs.size(); --mostContents)
            SaveCondition(pairs[access.cachedCount++]);
    }
}

void ContentAccessBucketServiceProvider::SaveCondition(const ConditionPair& pair) {
    // Without the loaded record, a new one would lose the contents that aren't registered in this run.
    const auto loaded = contentAppSaves.find(pair.recordId);
    // A content skipped here still counts as cached. It gets its turn again because LoadData
    // starts the cache over when the record arrives.
    if (loaded == contentAppSaves.end() || savesAwaitingLoading.contains(pair.recordId)) return;

    Record& record = cachedAppSaves[pair.recordId];
    // A new record starts with the loaded entries, and each registered content then puts its
    // current state over its own. The loaded record itself stays unchanged for the next rebuild.
    if (!record) {
        record = std::make_shared<ContentAccessAppSave>(pair.recordId);
        record->AddToSave(*loaded->second);
    }
    record->AddToSave(pair.contentId, *pair.conditionSet);
}

void ContentAccessBucketServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    // Lifts the limit per frame, so that contents OnUpdate hasn't reached yet aren't missing from
    // the save.
    BuildCachedSave(std::numeric_limits<std::size_t>::max());
    for (const auto& [recordId, record] : cachedAppSaves) saves.push_back(record);
}

void ContentAccessBucketServiceProvider::Clean() {
    for (Access& access : conditionBucket) access.storage = {};
    postponedActions.clear();
    ResetContextLoading();
    RebuildCachedSave();
}

}  // namespace Velmora
