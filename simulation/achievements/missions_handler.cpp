/*
 * Keeps the missions behind the achievements in one list per status and moves them along as the
 * player acts. Actions and reports advance those in progress; a met one goes to PendingReward, and
 * claiming it moves it to Completed and pays the rewards. Until LoadData has run, actions are
 * postponed and claims refused, since progress has to build on the saved records. Changes mark the
 * owning provider for saving and are announced with a notification. Loading and saving use one
 * record per category.
 */
#include "simulation/achievements/missions_handler.h"

#include <algorithm>

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "core/save/save_messages.h"
#include "core/services/service_provider.h"
#include "messages/achievements.h"
#include "schema/save/missions/achievement_save.h"
#include "simulation/conditions/condition_set.h"
#include "simulation/entities/game_entity.h"
#include "simulation/missions/mission_rules.h"
#include "simulation/missions/mission_saves.h"
#include "simulation/modules/rewards/reward_module.h"

namespace Velmora {

namespace {

using enum MissionStatus;

// Each category has a type of record of its own. A mission is saved in the first that its id belongs to.
void ForEachRecord(const auto& visit) {
    // Loading and saving both walk this list, so they agree on the record types and their order.
    // The type is passed as a template argument because the category id alone can't tell it.
    visit.template operator()<GroupAppSave<Global_AchievementGroupSave>>(ConstsFilter::Global);
    visit.template operator()<GroupAppSave<AC_AchievementGroupSave>>(ConstsFilter::AtlanticCity);
    visit.template operator()<GroupAppSave<Paris_AchievementGroupSave>>(ConstsFilter::Paris);
    visit.template operator()<GroupAppSave<London_AchievementGroupSave>>(ConstsFilter::London);
}

}  // namespace

MissionsHandler::MissionsHandler(const UniqueId& id, MessageCommunicator& communicator,
                                 ServiceProviderBase& ownerProvider, ContextTest isContextValid,
                                 std::function<int()> countAchievementsToClaim)
    : uniqueId(id),
      communicator(communicator),
      ownerProvider(ownerProvider),
      isContextValid(std::move(isContextValid)),
      countAchievementsToClaim(std::move(countAchievementsToClaim)) {}

void MissionsHandler::TryAddMission(const GameEntityPtr& entity) {
    if (!MissionRules::IsMission(*entity)) return;
    // A mission already in a list keeps its status, so an entity that arrives twice isn't added
    // again.
    for (const MissionStatus status : MissionLists::Statuses) {
        if (MissionRules::Find(missions[status], entity->ContentId())) return;
    }
    missions[MissionRules::IsOpen(*entity) ? InProgress : Unavailable].push_back(entity);
}

GameEntityPtr MissionsHandler::GetMissionGameEntityByIdAndStatus(const UniqueId& id,
                                                                 MissionStatus status) const {
    return MissionRules::Find(missions[status], id);
}

bool MissionsHandler::IsMissionCompleted(const UniqueId& id) const {
    return MissionRules::Find(missions[Completed], id) != nullptr;
}

bool MissionsHandler::HasMissionPendingReward(const UniqueId& id) const {
    return MissionRules::Find(missions[PendingReward], id) != nullptr;
}

// --- progress ---

void MissionsHandler::RefreshMissions(const EvaluationParameters& action) {
    // Kept for LoadData to replay, because the records would otherwise replace what the action had
    // changed.
    if (!isLoaded) return postponedActions.push_back(action);
    RefreshMissionsWithReport({&action, 1});
    // Collects over several actions: once set, the flag stays set until RequestDueReports clears
    // it, so many actions between two updates cost one request.
    areReportsDue |= MissionRules::NeedsReportAfter(missions[InProgress], action.TargetVerb());
}

void MissionsHandler::RequestDueReports() {
    if (std::exchange(areReportsDue, false)) BuildAndSendCachedReports();
}

void MissionsHandler::RefreshMissionsWithReport(std::span<const EvaluationParameters> lines) {
    // Reports that come before loading are dropped, not postponed, as LoadData asks for new ones
    // at its end.
    if (!isLoaded || lines.empty()) return;
    for (const EvaluationParameters& line : lines) CheckForCompletedMissions(line);
    SendNotification();
}

void MissionsHandler::CheckForCompletedMissions(const EvaluationParameters& action) {
    MissionLists::List concerned;
    // Works on a copy, because Move takes missions out of the InProgress list during the loop
    // below. Missions of another city are left out here and make no progress.
    std::ranges::copy_if(missions[InProgress], std::back_inserter(concerned), [&](const auto& mission) {
        return MissionRules::ObjectivesOf(*mission).CanChangeWith(action) &&
               isContextValid(mission->ContentId());
    });
    for (const GameEntityPtr& mission : concerned) {
        if (MissionRules::Advance(*mission, action, communicator)) ownerProvider.MarkAsNeedsSaving();
        if (MissionRules::ObjectivesOf(*mission).result.IsMet())
            MissionRules::Move(missions, mission->ContentId(), InProgress, PendingReward);
    }
}

void MissionsHandler::DebugCompleteMission(const UniqueId& id) {
    // Move gives null when the mission isn't in progress, and then nothing changes.
    const GameEntityPtr mission = MissionRules::Move(missions, id, InProgress, PendingReward);
    if (!mission) return;
    // Brings the objectives in line with the new status; otherwise the mission would wait for its
    // reward with unmet objectives.
    MissionRules::ObjectivesOf(*mission).MakeSatisfied();
    ownerProvider.MarkAsNeedsSaving();
    SendNotification();
}

void MissionsHandler::RequestReportForMissions(const UniqueId& verb) {
    // The verb just decides whether to ask; the request then covers the whole InProgress list.
    if (MissionRules::HasObjectiveWithVerb(missions[InProgress], verb)) BuildAndSendCachedReports();
}

void MissionsHandler::BuildAndSendCachedReports() {
    MissionRules::RequestReports(missions[InProgress], reportAggregator);
}

void MissionsHandler::SendNotification() {
    communicator.Broadcast(UpdateAchievementsNotification{
        .claimableAchievementsCount = static_cast<int>(missions[PendingReward].size()),
        .achievementsToClaim = countAchievementsToClaim()});
}

// --- claims ---

bool MissionsHandler::ClaimRewards(const UniqueId& id) {
    // Moving the mission first makes the claim unique: a second call no longer finds it in
    // PendingReward and returns false before paying.
    const GameEntityPtr mission =
        isLoaded ? MissionRules::Move(missions, id, PendingReward, Completed) : nullptr;
    if (!mission) return false;
    SendNotification();
    ownerProvider.MarkAsNeedsSaving();
    PayRewards(*mission);
    return true;
}

void MissionsHandler::PayRewards(const GameEntity& mission) {
    const auto& rewards = mission.Require<RewardModule>();
    int rewardCount = 0;
    // The preload is sent before the grant, and just when there is at least one pack to open.
    if (const int packs = RewardUtils::GetNumPackToOpen(rewards, rewardCount); packs > 0)
        communicator.Send(Synchronous(PreloadCardPackOpeningCeremony{.numPacksToOpen = packs}));
    // The reward service keeps the container back if the id has the tag Mission, so the grant has to follow it.
    communicator.Send(Synchronous(rewards.GetRewardRequest()));
    communicator.Send(Synchronous(GrantAvailableReward{.rewardId = mission.ContentId()}));
    // Reports the first reward alone as collected: with gems and a pack, in that order, it names
    // the gems. The check guards front() against an empty list.
    if (!rewards.Rewards().empty())
        GameActionMessage::Broadcast<Tags::Collect>(communicator, {rewards.Rewards().front().id});
}

// --- records ---

void MissionsHandler::RetrieveAchievementLoadableData(AppSaveList& saves) const {
    // Hands out empty records under the same id that RetrieveSaveData uses.
    ForEachRecord(
        [&]<class Record>(const UniqueId&) { saves.push_back(std::make_shared<Record>(uniqueId)); });
}

void MissionsHandler::LoadData(const LoadDataResponse& response) {
    // Empties the lists, so that Restore can put the missions back under their saved status.
    MissionLists::List unhandledMissions = MissionRules::TakeAll(missions);
    ForEachRecord([&]<class Record>(const UniqueId& category) {
        // What Restore returns is kept by category and appended to the next save, which is built
        // from the lists and would lose it otherwise.
        absent[category] = MissionEntries::Restore(response.Get<Record>().data.achievementSaves,
                                                   unhandledMissions, missions);
    });
    // All of a new player's, and those that an update has brought.
    for (const GameEntityPtr& mission : unhandledMissions) TryAddMission(mission);

    isLoaded = true;
    // Replays through CheckForCompletedMissions, not RefreshMissions, so that any number of
    // postponed actions ends in the single notification below.
    for (const EvaluationParameters& action : std::exchange(postponedActions, {}))
        CheckForCompletedMissions(action);
    SendNotification();
    BuildAndSendCachedReports();
}

void MissionsHandler::RetrieveSaveData(AppSaveList& saves) const {
    // Saving before the records are applied would write missions without their saved progress.
    if (!isLoaded) return;
    // A copy to take missions out of, so that each lands in one record at most and the real lists
    // stay untouched.
    MissionLists unsaved = missions;
    ForEachRecord([&]<class Record>(const UniqueId& category) {
        const auto record = std::make_shared<Record>(uniqueId);
        for (const MissionStatus status : MissionLists::Statuses) {
            // The exchange empties the list while its old content is walked, and missions of other
            // categories are put back for the next pass. One that belongs to Paris alone is put
            // back by the Global and Atlantic City passes, saved by the Paris pass, and never seen
            // by London's.
            for (const GameEntityPtr& mission : std::exchange(unsaved[status], {})) {
                if (mission->ContentId().Is(category))
                    MissionEntries::Add(*record, record->data.achievementSaves, status, *mission);
                else
                    unsaved[status].push_back(mission);
            }
        }
        if (const auto left = absent.find(category); left != absent.end())
            std::ranges::copy(left->second, std::back_inserter(record->data.achievementSaves));
        saves.push_back(record);
    });
    // What is left belongs to none of the categories; it is logged and not saved.
    for (const GameEntityPtr& mission : MissionRules::TakeAll(unsaved)) {
        DebugTools::LogError("<MissionHandler> Unable to find a suitable Achievement Save Group for {0}.",
                             mission->ContentId());
    }
}

}  // namespace Velmora
