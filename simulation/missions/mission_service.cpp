/*
 * Connects the mission groups to the rest of the game: messages are handed on to the registered
 * groups, and requests are answered from what the groups hold. Loading has a fixed order: a
 * group's entities are requested and given to SetMissions, and only then is the record requested,
 * if the group keeps one, and given to LoadData. Groups that still wait for a record are in
 * loadPendingProviders, from which the loading status is worked out.
 */
#include "simulation/missions/mission_service.h"

#include "core/actions/game_action_message.h"
#include "messages/content_access.h"
#include "messages/evaluation_reports.h"
#include "simulation/entities/game_entity.h"
#include "simulation/missions/mission_saves.h"
#include "simulation/narrative/narrative_mission_service_provider.h"

namespace Velmora {

// A type of its own, so that OnMissionEntities receives the answers to these requests and not
// those to other lookups by id. The header declares it, so it can't be in the unnamed namespace.
struct MissionEntitiesResponse : GameEntityByIdResponse {};

namespace {

struct MissionEntitiesRequest : GameEntityByIdRequestFor<MissionEntitiesResponse> {
    Ref<MissionServiceProvider> requestingProvider;
};

}  // namespace

NarrativeMissionServiceProvider* MissionService::CurrentEpisode() const {
    // The first narrative group that isn't over is taken, in the order of the providers.
    for (auto& group : GetAllValidProviders()) {
        auto* episode = dynamic_cast<NarrativeMissionServiceProvider*>(&group);
        if (episode && !episode->IsOver()) return episode;
    }
    return nullptr;
}

void MissionService::SetupCommunicatorCallback() {
    SubscribeToLoading();
    SubscribeToRequests();
    SaveOnMandatorySave();
    // MissionRules::Advance sends this without naming a mission or a group, so all groups are
    // marked.
    On<InvokeMissionSaveDirect>([this] {
        for (auto& group : GetAllValidProviders()) group.MarkAsNeedsSaving();
    });

    On<GameActionMessage>([this](const GameActionMessage& action) {
        for (auto& group : GetAllValidProviders()) group.RefreshMissions(action.GetEvaluationParameters());
    });
    On<ConditionEvaluationReport>([this](const ConditionEvaluationReport& report) {
        for (auto& group : GetAllValidProviders()) group.RefreshMissionsWithReport(report.payloads);
    });
    On<RequestMissionReport>([this](const RequestMissionReport& request) {
        for (auto& group : GetAllValidProviders()) group.RequestReportForMissions(request.missionType);
    });
    // One handler serves both messages. Neither is enough alone, as MissionServiceProvider checks
    // all access modules of the mission before it starts it.
    const auto onAccessSatisfied = [this](const ContentAccessSatisfied& access) {
        for (auto& group : GetAllValidProviders()) group.OnAccessSatisfied(access.gameEntity->ContentId());
    };
    On<AvailabilitySatisfied>(onAccessSatisfied);
    On<UnlockabilitySatisfied>(onAccessSatisfied);

    On<MissionUnlockRewardRequest>([this](const MissionUnlockRewardRequest& request) { Reply(request, {}); });
    // The id goes to all groups. CompleteMission does nothing in those where no such mission waits
    // for its reward.
    On<StoreAvailableRewardResponse>([this](const StoreAvailableRewardResponse& collected) {
        for (auto& group : GetAllValidProviders()) group.CompleteMission(collected.rewardSource);
    });
}

void MissionService::SubscribeToRequests() {
    On<GetMissionsRequest>([this](const GetMissionsRequest& request) {
        for (auto& group : GetAllValidProviders()) {
            // Leaves the handler, so the empty reply below is sent only when no group has the id.
            if (group.GetUniqueId() == request.contentId)
                return Reply(request, {.missions = group.GetMissions()});
        }
        Reply(request, {});
    });
    On<GetNarrativeMissionsRequest>([this](const GetNarrativeMissionsRequest& request) {
        const auto* episode = CurrentEpisode();
        Reply(request, {.missions = episode ? episode->GetMissions() : nullptr});
    });
    On<GetNarrativeMissionProxyRequest>([this](const GetNarrativeMissionProxyRequest& request) {
        Reply(request, {.narrativeMissionProxy = Ref<NarrativeMissionServiceProvider>(CurrentEpisode())});
    });
    On<GetNarrativePeepStoryRequest>([this](const GetNarrativePeepStoryRequest& request) {
        const auto* episode = CurrentEpisode();
        // Without a current episode everything counts as complete, even when there is no narrative
        // group at all.
        Reply(request, {.peepStoryId = episode ? episode->GetNarrativePeepStory() : UniqueId(),
                        .allMissionsComplete = !episode});
    });
}

// --- loading ---

void MissionService::SubscribeToLoading() {
    On<GameLoadingPrerequisiteNotice>([this] {
        // The first notice loads the groups that have registered so far, and repeated notices do
        // nothing. Groups that register later are loaded by OnRegister, which looks at the same
        // flag.
        if (std::exchange(canLoadProviders, true)) return;
        for (auto& group : GetAllValidProviders()) Initialize(group);
    });
    On<GameLoadingFinalizeNotice>([this] {
        isFinalizing = true;
        ReportLoading();
    });
    On<GameLoadingFinishedNotice>([this] { isFinalizing = false; });
    On(&MissionService::OnMissionEntities);
    OnLoadResponse(&MissionService::OnRecordsLoaded);
}

void MissionService::OnRegister(MissionServiceProvider& group) {
    if (canLoadProviders) Initialize(group);
}

void MissionService::OnUnregister(MissionServiceProvider& group) {
    // A group that leaves before its record arrives would otherwise keep loading from finishing,
    // and its pointer would stay in the list.
    StopWaitingFor(group);
}

void MissionService::Initialize(MissionServiceProvider& group) {
    MissionEntitiesRequest request;
    request.Init(TagMatchResultType::MatchFull, group.GetUniqueId());
    request.requestingProvider = &group;
    Send(std::move(request));
    // Only groups with a record hold up loading.
    if (group.CanSaveMissionStatus()) loadPendingProviders.push_back(&group);
    ReportLoading();
}

void MissionService::OnMissionEntities(const MissionEntitiesResponse& response) {
    const auto& group = response.RequestAs<MissionEntitiesRequest>().requestingProvider;
    if (!group) return;
    group->SetMissions(response.content);
    // Requested only now, because LoadData places missions that SetMissions must have listed
    // before.
    if (group->CanSaveMissionStatus()) SendRequestForLoading(&*group);
}

void MissionService::OnRecordsLoaded(const LoadDataResponse& response) {
    const auto& record = response.Get<MissionGroupAppSave>();
    for (auto& group : GetAllValidProviders()) {
        if (group.GetUniqueId() != record.Owner()) continue;
        group.LoadData(record.data);
        StopWaitingFor(group);
    }
}

void MissionService::StopWaitingFor(const MissionServiceProvider& group) {
    if (std::erase(loadPendingProviders, &group) > 0) ReportLoading();
}

void MissionService::ReportLoading() {
    using enum LoadingTrackingStatus;
    // An empty list counts before isFinalizing. With two groups pending, the status is
    // HasLoadedPrerequisite before the finalize notice and LoadingPrerequisite after it, and the
    // second record to arrive makes it Finished.
    TaskLoadingMessage::SendStatusUpdate<MissionService>(loadPendingProviders.empty() ? Finished
                                                         : isFinalizing               ? LoadingPrerequisite
                                                                        : HasLoadedPrerequisite);
}

}  // namespace Velmora
