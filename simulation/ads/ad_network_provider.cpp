/*
 * Plays rewarded video ads and turns the events of the ad library into the outcome calls of the
 * base class. OnPlayVideoAd clears what the last video left behind and waits in a routine until an
 * ad is available. A video that closes after its reward succeeds at once, and one that closes
 * without it gets a short wait, as the reward may still follow. The two flags and closeWait carry
 * this from event to event, so they describe one video at a time.
 */
#include "simulation/ads/ad_network_provider.h"

#include "core/analytics/analytics_message.h"
#include "core/log/debug_tools.h"
#include "core/synchronization/synchronization_messages.h"
#include "engine/device/device.h"
#include "engine/device/rewarded_ads.h"
#include "services/analytics/attribution_events.h"
#include "services/settings/service_settings.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/player/economy_events.h"

namespace Velmora {
namespace {

constexpr char PLACEMENT_NAME_NULL[] = "NULL_PLACEMENT";
constexpr char LogTag[] = "[AdNetwork]";
constexpr int ACCEPTABLE_ERRORS[] = {509, 1023, 6};  // not the player's fault: they are rewarded anyway
constexpr double LateRewardSeconds = 0.25;

}  // namespace

void AdNetworkVideoAdServiceProvider::Initialize(const std::string& playerId) {
    const bool isAndroid = Application::Current().Get<Device>().platform == DevicePlatform::Android;
    const std::string appKey = ServiceSetting("ads", isAndroid ? "appKeyAndroid" : "appKeyiOS");
    RewardedAds::Current().Start(appKey, playerId);
    RegisterToAdNetworkEvents();
    // A failure here is only logged, and ads are played all the same.
    AdQuality::Current().Start(appKey, [](const std::string& failure, const std::string& message) {
        DebugTools::LogError("adQualitySdkInitFailed {0} message: {1}", failure, message);
    });
}

void AdNetworkVideoAdServiceProvider::RegisterToAdNetworkEvents() {
    // Removing the handlers first keeps a repeated call from adding them a second time.
    UnregisterToAdNetworkEvents();  // each city's loading comes here
    RewardedAds& ads = RewardedAds::Current();
    ads.opened.Add(this, &AdNetworkVideoAdServiceProvider::OnOpened);
    ads.impression.Add(this, &AdNetworkVideoAdServiceProvider::OnImpression);
    ads.rewarded.Add(this, &AdNetworkVideoAdServiceProvider::OnRewarded);
    ads.closed.Add(this, &AdNetworkVideoAdServiceProvider::OnClosed);
    ads.showFailed.Add(this, &AdNetworkVideoAdServiceProvider::OnShowFailed);
}

void AdNetworkVideoAdServiceProvider::UnregisterToAdNetworkEvents() {
    RewardedAds& ads = RewardedAds::Current();
    ads.opened.RemoveAll(this);
    ads.impression.RemoveAll(this);
    ads.rewarded.RemoveAll(this);
    ads.closed.RemoveAll(this);
    ads.showFailed.RemoveAll(this);
}

void AdNetworkVideoAdServiceProvider::OnPauseChanged(bool isPaused) {
    RewardedAds::Current().SetPaused(isPaused);
}

void AdNetworkVideoAdServiceProvider::OnPlayVideoAd() {
    // Both routines are stopped as well: a wait left from the last video would otherwise report
    // its outcome during this one.
    wasRewarded = wasClosed = false;
    closeWait.Stop();
    playRoutine.Stop();
    playRoutine =
        StartRoutine(*this, ShowWhenAvailable(CurrentAd() ? CurrentAd()->Require<InfoModule>().Name() : ""));
}

// The name is taken by value, because the routine outlives the caller's temporary string. The loop
// waits a frame before its first check, and goes on until an ad is available or playRoutine is
// stopped.
Routine AdNetworkVideoAdServiceProvider::ShowWhenAvailable(std::string placement) {
    do {
        co_await NextFrame();
    } while (!RewardedAds::Current().IsAvailable());
    RewardedAds::Current().Show(placement);
}

void AdNetworkVideoAdServiceProvider::OnOpened() {
    // The resume message carries the same type name, so the two belong together.
    Send(PauseSynchronization{.pausedBy = std::string(TypeNameOf(*this))});
}

void AdNetworkVideoAdServiceProvider::ResumeSynchronizing() {
    Send(ResumeSynchronization{.resumedBy = std::string(TypeNameOf(*this))});
}

void AdNetworkVideoAdServiceProvider::OnImpression(std::optional<double> revenue) {
    if (!revenue) return;
    // The name is known only between the reward and the closing, so an impression outside that
    // time is sent with the null name.
    const std::string placement = placementName.value_or(PLACEMENT_NAME_NULL);
    AnalyticsMessage::Send(std::make_shared<AnalyticsAdRevenue>(
        *revenue, -1, ServiceSetting("ads", "provider"), placement, placement));
}

void AdNetworkVideoAdServiceProvider::OnRewarded(const AdPlacement& placement) {
    ResumeSynchronizing();
    // Only a warning: the reward counts even when the current ad is gone.
    if (!CurrentAd()) DEV_LOG_WARNING(Format("{0} - currentAdvertisementEntity is null", LogTag));
    AnalyticsMessage::Send(std::make_shared<AttributionViewAdd>());
    AnalyticsMessage::Send(std::make_shared<AnalyticsVideoAdViewed>(AdIdForAnalytics(), ""));
    wasRewarded = true;
    placementName = placement.name;
    // The video has closed already. A reward after 0.1 seconds stops the wait and succeeds at
    // once. One after 0.4 seconds finds wasClosed set, and success follows the earlier report of
    // no success.
    if (wasClosed || closeWait.IsRunning()) {
        closeWait.Stop();
        ProcessRewardedVideoAdClosedEvent();
    }
}

void AdNetworkVideoAdServiceProvider::OnClosed() {
    closeWait.Stop();
    if (wasRewarded) return ProcessRewardedVideoAdClosedEvent();
    // The outcome is left open for 0.25 seconds, in which OnRewarded can still turn it into a
    // success.
    closeWait = StartRoutine(*this, WaitForLateReward());
}

Routine AdNetworkVideoAdServiceProvider::WaitForLateReward() {
    co_await Seconds(LateRewardSeconds);
    ProcessRewardedVideoAdClosedEvent();
}

void AdNetworkVideoAdServiceProvider::ProcessRewardedVideoAdClosedEvent() {
    wasClosed = true;
    placementName.reset();
    // Needed here too, since a video closed without a reward has not resumed synchronization yet.
    ResumeSynchronizing();
    wasRewarded ? OnPlayVideoAdSuccess() : OnPlayVideoAdNotSucceeded();
}

void AdNetworkVideoAdServiceProvider::OnShowFailed(int code, const std::string& description) {
    placementName.reset();
    AnalyticsMessage::Send(std::make_shared<AnalyticsVideoAdViewed>(AdIdForAnalytics(), description));
    const std::string error = Format("error code: {0}, description: {1}", code, description);
    // Code 509 is in the list, so it is logged and the player is rewarded. A code outside it, such
    // as 510, ends in failure.
    if (std::ranges::count(ACCEPTABLE_ERRORS, code) == 0) {
        return OnPlayVideoAdFailure(Format("{0} - Rewarded video failed: {1}", LogTag, error));
    }
    DebugTools::LogErrorWithAnalytics(ErrorCode::AdFailed,
                                      Format("{0} - Rewarded player in spite of {1}", LogTag, error));
    OnPlayVideoAdSuccess();
}

}  // namespace Velmora
