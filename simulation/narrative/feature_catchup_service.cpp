#include "simulation/narrative/feature_catchup_service.h"

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "messages/content_access.h"
#include "messages/evaluation_reports.h"
#include "messages/game_session.h"
#include "messages/tutorial_proxy.h"
#include "messages/world_map_intro.h"
#include "simulation/conditions/condition_set.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/narrative/narrative_progress.h"

namespace Velmora {

namespace {

bool IsFeature(const GameEntityPtr& entity) {
    return entity->ContentId().Is(Tags::Feature);
}

}  // namespace

void FeatureCatchupService::SetupCommunicatorCallback() {
    On<GameLoadingChangeContextNotice>([this] {
        tutorialProxy.reset();
        featureEntities.reset();
        narrativeProgressions.reset();
    });
    On<GameSessionOpen>([this](const GameSessionOpen& open) { context = open.sessionContext; });
    On<GameLoadingGameplayNotice>([this] {
        Send(RequestEntities({ConstsFilter::Feature, ConstsFilter::TravelAvailable},
                             TagMatchResultType::MatchFull));
    });
    On<GameLoadingFinalizeNotice>([this] {
        Send(TutorialProxyRequest{});
        Send(GetNarrativeProgressionRequest{});
    });
    On<TutorialProxyResponse>(
        [this](const TutorialProxyResponse& response) { tutorialProxy = response.tutorialProxy; });
    On<GameEntityByIdResponse>(
        [this](const GameEntityByIdResponse& response) { featureEntities = response.content; });
    On<GetNarrativeProgressionResponse>([this](const GetNarrativeProgressionResponse& response) {
        narrativeProgressions = response.progressions;
    });

    On<MapIntroFinished>(&FeatureCatchupService::CatchUp);
    On<UnlockabilitySatisfied>([this](const UnlockabilitySatisfied& unlocked) {
        if (IsFeature(unlocked.gameEntity)) BroadcastUnlock(unlocked.gameEntity->ContentId());
    });
    On<AvailabilitySatisfied>([this](const AvailabilitySatisfied& available) {
        if (IsFeature(available.gameEntity))
            GameActionMessage::Broadcast<Tags::Unlock>(Communicator(),
                                                       {available.gameEntity->ContentId(), context});
    });
    On<UnlockCityReportBroadcast>([this] {
        for (const UniqueId& id : unlockedCities) BroadcastUnlock(id);
    });
}

void FeatureCatchupService::BroadcastUnlock(const UniqueId& id) {
    GameActionMessage::Broadcast<Tags::Unlock>(Communicator(), {id});
}

void FeatureCatchupService::CatchUp() {
    std::string missing;
    const auto require = [&](bool isThere, const std::string& name) {
        if (!isThere) missing += (missing.empty() ? "" : ", ") + name;
    };
    require(tutorialProxy.has_value(), "TutorialProxy");
    require(featureEntities.has_value(), "FeatureEntities");
    require(narrativeProgressions.has_value(), "NarrativeProgression");
    if (!missing.empty())
        return DebugTools::LogError("Could not retrieve all dependencies. Missing dependencies: {0}",
                                    missing);

    const Ref<ITutorialProxy>& tutorial = *tutorialProxy;
    if (!tutorial || tutorial->IsTutorialOccurring() || !tutorial->IsTutorialProcessReady()) return;
    for (const GameEntityPtr& entity : *featureEntities) CatchUpOn(entity);
}

void FeatureCatchupService::CatchUpOn(const GameEntityPtr& entity) {
    const auto* unlockability = entity->GetModule<UnlockabilityModule>();
    ConditionSet* set = unlockability ? unlockability->GetConditionSet() : nullptr;
    if (!set) return;
    if (set->result.Satisfied()) {
        if (entity->Type() != GameEntityTypes::Cities) return;
        unlockedCities.insert(entity->ContentId());
        return BroadcastUnlock(entity->ContentId());
    }

    for (const auto& condition : set->Conditions()) {
        const UniqueId goal = condition->TargetGoal();
        if (goal.Is(Tags::Mission) && IsMissionAlreadyCompleted(goal))
            set->TrySatisfy(EvaluationParameters(condition->TargetVerb(), goal, 0, context));
    }
    if (!set->result.Satisfied()) return;
    unlockedCities.insert(entity->ContentId());
    if (!IsFeature(entity))
        BroadcastUnlock(entity->ContentId());  // that of a feature follows from the next line
    UnlockabilitySatisfied unlocked;
    unlocked.gameEntity = entity;
    Broadcast(std::move(unlocked));
}

bool FeatureCatchupService::IsMissionAlreadyCompleted(const UniqueId& missionId) const {
    const NarrativeProgressionData mission = StaticNarrative::MissionIdToProgressionData(missionId);
    const auto player = narrativeProgressions->find(mission.context);
    return player != narrativeProgressions->end() &&
           StaticNarrative::IsMissionCompleted(mission, player->second);
}

}  // namespace Velmora
