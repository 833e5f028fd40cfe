/*
 * Runs the achievements feature between the message system and the provider's TasksHandler. At
 * first the service listens for kill switches alone; the matching one adds the subscriptions for
 * loading and play. Loading requests the achievement entities, follows up with tier missions that
 * were not among them, and applies the saved records. During play, actions, reports and claims are
 * passed on to the handler. A data request is split into one request per category, and its reply
 * waits until each category has answered.
 */
#include "simulation/achievements/achievements_service.h"

#include "core/actions/game_action_message.h"
#include "core/analytics/analytics_message.h"
#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "messages/backend.h"
#include "messages/ceremonies.h"
#include "messages/evaluation_reports.h"
#include "messages/game_session.h"
#include "messages/progression_analytics.h"
#include "simulation/achievements/achievement_localization_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/missions/mission_rules.h"
#include "simulation/modules/missions/task_modules.h"

namespace Velmora {

UniqueId AchievementsServiceProvider::ProviderId() {
    return ConstsFilter::Achievements;
}

const std::vector<UniqueId>& AchievementsServiceProvider::FiltersToUse() {
    static const std::vector<UniqueId> filters = {ConstsFilter::Global, ConstsFilter::AtlanticCity,
                                                  ConstsFilter::Paris, ConstsFilter::London};
    return filters;
}

UniqueId AchievementsServiceProvider::GetAchievementCategory(const UniqueId& id) {
    return ConstsFilter::ExtractId(FiltersToUse(), id);
}

void AchievementsServiceProvider::Initialize(MessageCommunicator& communicator) {
    // Built here because it needs the communicator, which the service hands over in OnRegister.
    // Tasks() dereferences the optional, so it must not be called earlier.
    tasksHandler.emplace(ProviderId(), communicator, *this,
                         [this](const UniqueId& missionId) { return IsContextValid(missionId); });
}

bool AchievementsServiceProvider::IsContextValid(const UniqueId& missionId) const {
    // Global missions count in any city, the others when the open city's id matches theirs at
    // least partially.
    return missionId.Is(Tags::Global) || currentCityId.Match(missionId).MatchPartially();
}

void AchievementsServiceProvider::ClaimTaskRewards(const UniqueId& taskId, int tier) {
    // A claim that the handler refuses sends no analytics, so a repeated claim isn't reported
    // twice.
    if (!Tasks().ClaimRewards(taskId, tier)) return;
    AnalyticsMessage::Send(std::make_shared<AnalyticsAchievementTierRewardsClaimed>(
        taskId.RawValue(), tier, GetAchievementCategory(taskId).RawValue()));
}

// --- the service ---

AchievementsServiceProvider& AchievementsService::Provider() const {
    // For handlers that can't work without a provider: it throws instead of returning null.
    // OnUpdate asks GetFirstValidProvider itself, as it also runs when there is none.
    auto* provider = GetFirstValidProvider();
    if (!provider) throw StateError("AchievementsService has no provider");
    return *provider;
}

void AchievementsService::SetupCommunicatorCallback() {
    On(&AchievementsService::OnKillSwitches);
}

void AchievementsService::OnKillSwitches(const KillSwitchStatusesBroadcast& statuses) {
    const KillSwitch wanted{AchievementsServiceProvider::ProviderId().RawValue(), true};
    // Name and value both have to match, so a switch that is listed as false leaves the feature
    // dormant and a later broadcast can still start it. The flag keeps a repeated broadcast from
    // subscribing the handlers twice. Nothing here turns the feature off again.
    if (isFeatureActive || std::ranges::count(statuses.killSwitches, wanted) == 0) return;
    isFeatureActive = true;
    SubscribeToLoading();
    SubscribeToPlay();
}

void AchievementsService::SubscribeToLoading() {
    On<GameSessionOpen>([this](const GameSessionOpen& open) { Provider().SetCityId(open.sessionContext); });
    On<GameLoadingPrerequisiteNotice>([this] {
        // The records, which the next step loads, can only be applied to missions that are there.
        TaskLoadingMessage::SendStatusUpdate<AchievementsService>(LoadingTrackingStatus::StartedLoading);
        Provider().Tasks().Missions().AwaitRecords();
        RequestAchievementEntities({ConstsFilter::Achievement}, TagMatchResultType::MatchPartial);
    });
    On(&AchievementsService::OnEntities);
    LoadOn<GameLoadingGameplayNotice>(&AchievementsService::OnRecordsLoaded);
    SaveOnMandatorySave();
}

void AchievementsService::SubscribeToPlay() {
    On<GameActionMessage>([this](const GameActionMessage& action) {
        Provider().Tasks().Missions().RefreshMissions(action.GetEvaluationParameters());
    });
    On<ConditionEvaluationReport>([this](const ConditionEvaluationReport& report) {
        Provider().Tasks().Missions().RefreshMissionsWithReport(report.payloads);
    });
    On<RequestMissionReport>([this](const RequestMissionReport& request) {
        Provider().Tasks().Missions().RequestReportForMissions(request.missionType);
    });
    // For the unlocks and tutorials that wait for the feature.
    On<CutsceneViewExit>([this] {
        GameActionMessage::Broadcast<Tags::KillSwitchActivated, Tags::Achievements>(Communicator());
    });

    On(&AchievementsService::OnDataRequest);
    On<AchievementEntriesByUniqueIdRequest>([this](const AchievementEntriesByUniqueIdRequest& request) {
        Provider().Tasks().RequestAchievementEntriesForUniqueId(request);
    });
    On<AchievementLocalizationResponse>([this](const AchievementLocalizationResponse& response) {
        Provider().Tasks().OnAchievementLocalizationResponseReceived(response);
    });
    On(&AchievementsService::OnCategory);
    On<ClaimAchievementRewards>([this](const ClaimAchievementRewards& claim) {
        Provider().ClaimTaskRewards(claim.achievementId, claim.claimableTier);
    });
    On<AchievementRewardsClaimed>([this](const AchievementRewardsClaimed& claimed) {
        Provider().Tasks().UpdateTaskWithNewTier(claimed.achievementId, claimed.claimableTier);
    });
}

void AchievementsService::RequestAchievementEntities(std::vector<UniqueId> ids, TagMatchResult match) {
    // Counted before sending, so that an answer arriving during Send would already find its
    // request in the count.
    ++openEntityRequests;
    Send(RequestEntities(std::move(ids), match));
}

void AchievementsService::OnEntities(const GameEntityByIdResponse& response) {
    TasksHandler& tasks = Provider().Tasks();
    std::vector<UniqueId> tiers;
    for (const GameEntityPtr& entity : response.content) {
        if (entity->Type() == GameEntityTypes::Mission) tasks.Missions().TryAddMission(entity);
        // Missions are added whether open or not, and TryAddMission sorts them by status. Tasks
        // that aren't open are left out, and their tiers aren't requested.
        if (entity->Type() != GameEntityTypes::Task || !MissionRules::IsOpen(*entity)) continue;
        tasks.AddTask(entity);
        for (const UniqueId& tier : entity->Require<TaskContentModule>().TierMissions()) {
            // Those with the tag are in this response already.
            if (ConstsFilter::Achievement.Match(tier).MatchFail()) tiers.push_back(tier);
        }
    }
    // Has to come before the decrement below. With one request open, asking for tiers makes 2,
    // this response brings it to 1, and the tiers' response to 0, which reports Finished. In the
    // other order the count would touch 0 while the tiers were still on their way.
    if (!tiers.empty()) RequestAchievementEntities(std::move(tiers), TagMatchResultType::MatchFull);
    if (--openEntityRequests == 0)
        TaskLoadingMessage::SendStatusUpdate<AchievementsService>(LoadingTrackingStatus::Finished);
}

void AchievementsService::OnDataRequest(const AchievementsDataRequest& request) {
    // One data request at a time, because entriesByCategory gathers the answers for a single one.
    // A second is logged and dropped.
    if (dataRequest) {
        return DebugTools::LogError(
            "[AchievementsService] AchievementsDataRequest already in process. This should never happen.");
    }
    // Stored before the category requests go out, since OnCategory replies to it.
    dataRequest = Keep(request);
    for (const UniqueId& category : AchievementsServiceProvider::FiltersToUse())
        Send(AchievementEntriesByUniqueIdRequest{.filterId = category});
}

void AchievementsService::OnCategory(const AchievementEntriesByUniqueIdResponse& response) {
    const auto& categories = AchievementsServiceProvider::FiltersToUse();
    entriesByCategory[response.filterId] = response.achievementsEntries;
    // The size counts distinct categories, as a repeated answer overwrites its own entry. With
    // four categories, the first three answers end here.
    if (entriesByCategory.size() < categories.size()) return;

    AchievementsDataResponse data;
    // Filled in the order of FiltersToUse, whatever order the answers came in.
    for (const UniqueId& category : categories)
        data.achievementEntriesByCategory[category] = std::move(entriesByCategory.at(category));
    entriesByCategory.clear();
    // The exchange clears dataRequest, so that the next request is accepted, while the returned
    // pointer keeps this one alive during the reply.
    Reply(*std::exchange(dataRequest, nullptr), std::move(data));
}

}  // namespace Velmora
