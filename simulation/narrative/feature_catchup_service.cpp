/*
 * Tells the game again, after loading, which features and cities the player has already unlocked,
 * and passes on new unlocks as they happen. Loading notices trigger requests whose answers are
 * kept in three optionals; once the map intro is finished, CatchUp needs all three. It hands
 * completed missions to the availability service and then announces the open cities. Those cities
 * are also remembered, so that the later city report can announce them again.
 */
#include "simulation/narrative/feature_catchup_service.h"

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "messages/content_access.h"
#include "messages/evaluation_reports.h"
#include "messages/game_session.h"
#include "messages/tutorial_proxy.h"
#include "messages/world_map_intro.h"
#include "simulation/access/content_availability_service.h"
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
    // Dropping the old answers lets CatchUp notice one that did not arrive, instead of working
    // with data from the previous context.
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
    // This broadcast carries the session context along with the id, whereas BroadcastUnlock sends
    // the id alone.
    On<AvailabilitySatisfied>([this](const AvailabilitySatisfied& available) {
        if (IsFeature(available.gameEntity))
            GameActionMessage::Broadcast<Tags::Unlock>(Communicator(),
                                                       {available.gameEntity->ContentId(), context});
    });
    // Repeats the cities that CatchUp has collected; before it has run there are none to send.
    On<UnlockCityReportBroadcast>([this] {
        for (const UniqueId& id : unlockedCities) BroadcastUnlock(id);
    });
}

void FeatureCatchupService::BroadcastUnlock(const UniqueId& id) {
    GameActionMessage::Broadcast<Tags::Unlock>(Communicator(), {id});
}

void FeatureCatchupService::CatchUp() {
    std::string missing;
    // Collects the names into one message, for example "TutorialProxy, NarrativeProgression", so a
    // single log entry shows everything that is absent.
    const auto require = [&](bool isThere, const std::string& name) {
        if (!isThere) missing += (missing.empty() ? "" : ", ") + name;
    };
    require(tutorialProxy.has_value(), "TutorialProxy");
    require(featureEntities.has_value(), "FeatureEntities");
    require(narrativeProgressions.has_value(), "NarrativeProgression");
    // Must come before the optionals are dereferenced below.
    if (!missing.empty())
        return DebugTools::LogError("Could not retrieve all dependencies. Missing dependencies: {0}",
                                    missing);

    const Ref<ITutorialProxy>& tutorial = *tutorialProxy;
    // A response can have arrived with a null proxy, so the pointer is tested apart from the
    // optional. During a tutorial, or before its process is ready, this run ends without
    // announcing anything.
    if (!tutorial || tutorial->IsTutorialOccurring() || !tutorial->IsTutorialProcessReady()) return;
    // The tag is tested first, so only mission ids reach the progression lookup; other goals count
    // as not completed.
    ContentAvailabilityService::Instance()->CatchUp(
        [this](const UniqueId& goal) { return goal.Is(Tags::Mission) && IsMissionAlreadyCompleted(goal); },
        context);
    for (const GameEntityPtr& entity : *featureEntities) {
        const auto* lock = entity->GetModule<UnlockabilityModule>();
        // The request matched on tags, so entities of other types, without a lock module or still
        // locked are passed over here.
        if (entity->Type() != GameEntityTypes::Cities || !lock || !lock->Satisfied()) continue;
        unlockedCities.insert(entity->ContentId());
        BroadcastUnlock(entity->ContentId());
    }
}

// Dereferences narrativeProgressions, so it may run only after CatchUp has checked that they are
// there. A mission whose context has no progression for the player counts as not completed.
bool FeatureCatchupService::IsMissionAlreadyCompleted(const UniqueId& missionId) const {
    const NarrativeProgressionData mission = StaticNarrative::MissionIdToProgressionData(missionId);
    const auto player = narrativeProgressions->find(mission.context);
    return player != narrativeProgressions->end() &&
           StaticNarrative::IsMissionCompleted(mission, player->second);
}

}  // namespace Velmora
