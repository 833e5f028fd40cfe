/*
 * Keeps the known ads, grants their rewards and times when they may be played again. PlayVideoAd
 * makes an ad current and leaves the showing to the subclass through OnPlayVideoAd; the end of the
 * video comes back through one of the result methods, which report it by the outcome event. Saved
 * cooldowns may be loaded before the entities are known: LoadData starts timers for whatever ids
 * it finds, and StoreGameEntities limits those of the ads that it recognises.
 */
#include "simulation/ads/video_ad_service_provider.h"

#include <climits>

#include "core/log/debug_tools.h"
#include "schema/database/video_ad_cooldown_timer.h"
#include "simulation/ads/video_ad_app_save.h"
#include "simulation/ads/video_ad_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/ads/ad_modules.h"
#include "simulation/modules/rewards/reward_module.h"

namespace Velmora {
namespace {

constexpr int LongestForeignCooldown = 86400;  // what an ad may take over from the item that it belongs to

// A timer that is not running counts as 0, and fractions are dropped: 89.7 seconds give 89.
std::int64_t SecondsLeft(const CountdownTimer& timer) {
    return timer.IsRunning() ? static_cast<std::int64_t>(timer.TimeRemaining().TotalSeconds()) : 0;
}

}  // namespace

void VideoAdServiceProvider::OnIdentificationRequested(ServiceIdentificationAction action) {
    VideoAdService::ReceiveIdentificationFor(*this, action);
}

void VideoAdServiceProvider::StoreGameEntities(const std::vector<GameEntityPtr>& entities) {
    for (const GameEntityPtr& entity : entities) {
        if (entity->Type() != GameEntityTypes::Ads) continue;
        // An id that is already stored keeps its first entity.
        advertisementEntities.try_emplace(entity->ContentId(), entity);
        // A loaded cooldown may come from an override and be longer than the ad's own. With an own
        // cooldown of 300 the limit is 86400; with one of 172800 it is 172800.
        const auto* cooldown = entity->GetModule<VideoAdCooldownModule>();
        if (const auto timer = GetCooldownTimer(entity->ContentId()); timer && cooldown)
            timer->LimitTo(std::max<int>(LongestForeignCooldown, cooldown->CooldownTimer().cooldownTime));
    }
}

void VideoAdServiceProvider::Clean() {
    advertisementEntities.clear();
    adsOnCooldown.clear();
}

VideoAdStatus VideoAdServiceProvider::GetVideoAdStatus(const UniqueId& ad) {
    if (!advertisementEntities.contains(ad)) return VideoAdStatus::Unavailable;
    const auto timer = GetCooldownTimer(ad);
    if (timer && !timer->TimeReached()) return VideoAdStatus::OnCooldown;
    // Asking for the status also drops a finished timer, so it no longer goes into the save.
    adsOnCooldown.erase(ad);
    return VideoAdStatus::Available;
}

// Null means that no cooldown is recorded. Otherwise the caller shares the timer, and changing it
// changes the cooldown itself.
std::shared_ptr<CountdownTimer> VideoAdServiceProvider::GetCooldownTimer(const UniqueId& ad) const {
    return adsOnCooldown.contains(ad) ? adsOnCooldown.at(ad) : nullptr;
}

bool VideoAdServiceProvider::PlayVideoAd(const UniqueId& ad, const UniqueId& source,
                                         std::shared_ptr<const CountdownTimer> cooldownOverride) {
    if (!advertisementEntities.contains(ad)) return false;
    currentAdvertisementEntity = advertisementEntities.at(ad);
    adSource = source;
    // Overwritten on every play, so one ad's override cannot carry over to the next ad played
    // here.
    cooldownTimerOverride = std::move(cooldownOverride);
    OnPlayVideoAd();
    return true;
}

void VideoAdServiceProvider::PlayDebugVideoAd(const UniqueId& source) {
    adSource = source;
    OnPlayVideoAd();
}

std::string VideoAdServiceProvider::AdIdForAnalytics() const {
    // A given source wins over the ad's own id. Without a source or a current ad the result comes
    // from the empty source.
    const bool isAdItself = adSource.IsEmpty() && currentAdvertisementEntity;
    return (isAdItself ? currentAdvertisementEntity->ContentId() : adSource).RawValue();
}

void VideoAdServiceProvider::OnPlayVideoAdSuccess() {
    // The current ad is taken out before anything is granted, so a second success for the same
    // video neither pays again nor raises the outcome.
    const GameEntityPtr ad = std::exchange(currentAdvertisementEntity, nullptr);
    if (!ad) return;
    GrantReward(*ad);
    ApplyCooldown(*ad);
    MarkAsNeedsSaving();
    outcome(true);
}

void VideoAdServiceProvider::OnPlayVideoAdFailure(std::string_view error) {
    DebugTools::LogErrorWithAnalytics(ErrorCode::AdFailed, error);
    outcome(false);
}

void VideoAdServiceProvider::GrantReward(const GameEntity& ad) {
    const auto* rewards = ad.GetModule<RewardModule>();
    if (!rewards) return;
    int count = 0;
    if (const int packs = RewardUtils::GetNumPackToOpen(*rewards, count); packs > 0) {
        Send(Synchronous(PreloadCardPackOpeningCeremony{.numPacksToOpen = packs}));
    }
    Send(Synchronous(rewards->GetRewardRequest()));
}

void VideoAdServiceProvider::ApplyCooldown(const GameEntity& ad) {
    // A running cooldown is not started afresh: an ad with 100 seconds left keeps those 100.
    if (GetVideoAdStatus(ad.ContentId()) == VideoAdStatus::OnCooldown) return;
    // An override replaces the ad's own cooldown entirely, so one with no time left starts none,
    // even if the ad's own is 300. The cooldown module is required only when there is no override.
    const std::int64_t seconds = cooldownTimerOverride
                                     ? SecondsLeft(*cooldownTimerOverride)
                                     : ad.Require<VideoAdCooldownModule>().CooldownTimer().cooldownTime;
    if (seconds > 0) StartCooldown(ad.ContentId(), seconds);
}

void VideoAdServiceProvider::StartCooldown(const UniqueId& ad, std::int64_t seconds) {
    const auto timer = std::make_shared<CountdownTimer>();
    // The timer takes an int, so larger values are held at its maximum: 3000000000 becomes
    // 2147483647.
    timer->SetCountdownDuration(static_cast<int>(std::clamp<std::int64_t>(seconds, 0, INT_MAX)));
    adsOnCooldown.insert_or_assign(ad, timer);
}

void VideoAdServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    const auto save = NewSave<VideoAdAppSave>();
    // The end is saved as a point in time, so the cooldown runs on while the game is closed. With
    // 300 seconds left at 1000000, the save holds 1000300.
    for (const auto& [ad, timer] : adsOnCooldown) {
        save->data.cooldownTimers[save->SaveUniqueId(ad)] =
            TimeService::UtcNowEpochSeconds() + SecondsLeft(*timer);
    }
    saves.push_back(save);
}

void VideoAdServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    saves.push_back(NewSave<VideoAdAppSave>());
}

void VideoAdServiceProvider::LoadData(const VideoAdAppSave& save) {
    const std::int64_t now = TimeService::UtcNowEpochSeconds();
    for (const auto& [ad, end] : save.data.cooldownTimers) {
        // An end of 1000300 loaded at 1000200 leaves 100 seconds; loaded at 1000400 it gives 0
        // instead of a negative time.
        StartCooldown(AppSave::RetrieveUniqueId(ad), std::max<std::int64_t>(end, now) - now);
    }
}

}  // namespace Velmora
