/*
 * Carries the start square from loading to claiming, mostly by answering messages. Loading is a
 * chain: the prerequisite notice requests the reward entities, their arrival requests the packs
 * they name, the finalize notice asks which features are open, and the finished notice checks the
 * saved week and asks for city metrics. The metrics' arrival draws a week if one is lacking. From
 * then on OnUpdate watches for a new day, and a claim passes through the reward handler and the
 * clock handler, which share this provider's progress.
 */
#include "features/board/start_square/orvane_service_provider.h"

#include "core/ids/consts_filter.h"
#include "core/loading/loading_messages.h"
#include "core/log/debug_tools.h"
#include "messages/backend.h"
#include "messages/board_status.h"
#include "messages/ceremonies.h"
#include "messages/content_access.h"
#include "messages/entities.h"
#include "messages/world_map_intro.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/card_packs/card_pack_module.h"

namespace Velmora {

namespace {

// The three responses add nothing to their base; separate types let the handlers below tell apart
// the answers to three similar requests.
struct GameEntityOrvaneRewardResponse : GameEntityByIdResponse {};
struct GameEntityOrvaneFeatureResponse : GameEntityByIdResponse {};
struct GameEntityCardPackResponse : GameEntityByIdResponse {};

UniqueId OrvaneAdId() {
    return UniqueId::Create<Tags::Ad, Tags::Orvane>();
}

}  // namespace

void OrvaneServiceProvider::SetupCommunicatorCallback() {
    On<OrvaneDisplayDoubleRewardsPopupDataSetup>(
        [this](const auto& setup) { displayDoubleRewardsPopup = setup.displayDoubleRewardsPopup; });
    On<GameLoadingPrerequisiteNotice>([this] {
        // The entities are kept after the first load, so a later loading round does not request
        // them again.
        if (rewardHandler.HasContent()) return;
        Send(RequestEntities<GameEntityOrvaneRewardResponse>({ConstsFilter::OrvaneReward},
                                                             TagMatchResultType::MatchFull));
    });
    On<GameEntityOrvaneRewardResponse>([this](const auto& response) {
        // CardPackIds reads the entities set here, so this has to come before the request.
        rewardHandler.SetRewardEntities(response.content);
        Send(RequestEntities<GameEntityCardPackResponse>(rewardHandler.CardPackIds()));
    });
    On<GameEntityCardPackResponse>(
        [this](const auto& response) { rewardHandler.SetCardPacks(response.content); });
    // By now the player's progress is loaded, so the features know whether they are open.
    On<GameLoadingFinalizeNotice>([this] {
        Send(RequestEntities<GameEntityOrvaneFeatureResponse>(
            {ConstsFilter::OrvaneFeature, ConstsFilter::WatchAdOrvane}, TagMatchResultType::MatchExact));
    });
    On<GameEntityOrvaneFeatureResponse>([this](const auto& response) {
        // Features already open at loading are noted quietly, without a ceremony or an extra
        // reward.
        for (const GameEntityPtr& feature : response.content)
            if (feature->Require<UnlockabilityModule>().Satisfied()) OnFeature(*feature, false);
    });
    On<GameLoadingFinishedNotice>([this] {
        adsHandler->UpdateVideoAdStatus(OrvaneAdId());
        // With one that is gone, the week is drawn again.
        erase_if(progress.generatedRewards, [this](const auto& day) {
            // A day is dropped when either of its two rewards is a pack that cannot be found;
            // money always passes. Losing one day makes the week incomplete, and EnsureWeek then
            // redraws all seven, not just the gap.
            return !rewardHandler.Exists(day.second.singleReward.id) ||
                   !rewardHandler.Exists(day.second.doubleReward.id);
        });
        // Asked for after the clean-up, since the response is what leads to EnsureWeek.
        Send(GetAllCityMetricsRequest{});
    });
    On<GetAllCityMetricsResponse>([this](const GetAllCityMetricsResponse& response) {
        metrics = response;
        EnsureWeek();
    });

    On<UnlockabilitySatisfied>([this](const auto& unlock) { OnFeature(*unlock.gameEntity, true); });
    On<MapIntroFinished>([this] {
        if (isUnlocked && HasAvailableReward()) QueueCeremony();
    });
    On<QueueOrvaneCeremony>(&OrvaneServiceProvider::QueueCeremony);

    On<OrvaneProviderProxyRequest>([this](const auto& request) {
        Send(GetAllCityMetricsRequest{});  // for the week that the coming claim may begin
        Reply(request, {.provider = this});
    });
    On<OrvaneRemainingTimeRequest>([this](const auto& request) {
        Reply(request, {.remainingTime = OrvaneClockHandler::GetRemainingTime()});
    });
    On<OrvaneAvailableRewardRequest>(
        [this](const auto& request) { Reply(request, {.hasAvailableReward = HasAvailableReward()}); });
}

// Handles both features, at loading and when one opens during play. The video feature only sets
// its flag; the square itself opens once, and further calls for it change nothing. If it has just
// opened, the player gets a reward at once instead of waiting for the next day.
void OrvaneServiceProvider::OnFeature(const GameEntity& entity, bool hasJustOpened) {
    if (ConstsFilter::WatchAdOrvane.Match(entity.ContentId()).MatchExactly())
        isWatchAdForOrvaneAvailable = true;
    if (isUnlocked || !ConstsFilter::OrvaneFeature.Match(entity.ContentId()).MatchExactly()) return;
    isUnlocked = true;
    if (!hasJustOpened) return;
    progress.dayHasReset = true;
    MarkAsNeedsSaving();
    QueueCeremony();
}

// Asks for fresh metrics before the screen is queued, so a week drawn for it can use the current
// city level.
void OrvaneServiceProvider::QueueCeremony() {
    Send(GetAllCityMetricsRequest{});
    Send(EnqueueCeremony{.ceremony = std::make_shared<OrvaneCeremony>()});
}

void OrvaneServiceProvider::OnUpdate() {
    // Until the save has arrived, progress holds defaults that say nothing about the player's last
    // day.
    if (isLoaded) clockHandler.CheckForDayReset();
}

// Does nothing while all seven days are present, so amounts stay as drawn even if the city level
// rises during the week. Without metrics the week is drawn for level 1.
void OrvaneServiceProvider::EnsureWeek() {
    if (rewardHandler.HasWholeWeek()) return;
    if (!metrics) DebugTools::LogError("[OrvaneServiceProvider] Unassigned City metrics");
    rewardHandler.GenerateRewardSelection(metrics ? metrics->GetHighestCityLevel() : 1);
    MarkAsNeedsSaving();
}

std::vector<OrvaneReward> OrvaneServiceProvider::GetRewards() {
    EnsureWeek();
    std::vector<OrvaneReward> rewards;
    // EnsureWeek has made sure of all seven keys, so at() finds each. Following DAY_NAMES makes
    // position in the vector equal to dayIndex.
    for (const char* day : OrvaneRewardHandler::DAY_NAMES)
        rewards.push_back(progress.generatedRewards.at(day));
    return rewards;
}

std::uint64_t OrvaneServiceProvider::ShownQuantity(const Reward& reward) const {
    // A pack's own value is 1, so its card count is shown instead. For money no pack is found and
    // the value itself is used.
    const GameEntityPtr pack = rewardHandler.FindCardPack(reward.id);
    return pack ? pack->Require<CardPackModule>().GetBaseCardCount() : reward.value;
}

bool OrvaneServiceProvider::HasAvailableVideo() const {
    return adsHandler->IsAdAvailable(OrvaneAdId());
}

void OrvaneServiceProvider::WatchAd(std::function<void(bool)> onAdWatched) {
    adsHandler->SendPlayVideoAdRequest(OrvaneAdId(), std::move(onAdWatched));
}

// The order matters: the claim moves the day on, the clock handler then closes the day, and the
// callback runs when HasAvailableReward is already false. After a seventh claim the week is still
// empty during the callback; GetRewards would draw it on demand, and otherwise EnsureWeek does so
// at the end.
void OrvaneServiceProvider::ClaimCurrentReward(const Reward& reward,
                                               const std::function<void()>& onRewardClaimed) {
    rewardHandler.ClaimReward(reward);
    clockHandler.HandleRewardClaimed();
    MarkAsNeedsSaving();
    if (onRewardClaimed) onRewardClaimed();
    EnsureWeek();
}

void OrvaneServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    // Saving before loading would write default progress over the player's own.
    if (!isLoaded) return;
    const auto save = NewSave<OrvaneAppSave>();
    save->AddToSave(progress);
    saves.push_back(save);
}

void OrvaneServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    saves.push_back(NewSave<OrvaneAppSave>());
}

bool OrvaneServiceProvider::ReceiveLoadedData(AppSave& save) {
    const auto* record = dynamic_cast<OrvaneAppSave*>(&save);
    // A save of another type is not ours; false says it was not taken.
    if (!record) return false;
    // Assigns into the existing object, so the references held by both handlers stay valid.
    progress = record->Load();
    isLoaded = true;
    // Checked at once, so a day that began since the last save counts before the first update.
    clockHandler.CheckForDayReset();
    return true;
}

}  // namespace Velmora
