#pragma once

#include "engine/routine/routine.h"
#include "simulation/ads/video_ad_service_provider.h"

namespace Velmora {

struct AdPlacement;

// Shows ads through the device's RewardedAds, and makes one outcome of its events. A watched video is both
// rewarded and closed, in either order.
class AdNetworkVideoAdServiceProvider : public VideoAdServiceProvider {
public:
    void Initialize(const std::string& playerId) override;
    void OnPauseChanged(bool isPaused) override;

private:
    void OnSoftRestart() override { UnregisterToAdNetworkEvents(); }
    void RegisterToAdNetworkEvents();
    void UnregisterToAdNetworkEvents();

    void OnPlayVideoAd() override;
    Routine ShowWhenAvailable(std::string placement);

    void OnOpened();
    void OnImpression(std::optional<double> revenue);
    void OnRewarded(const AdPlacement& placement);
    void OnClosed();
    void OnShowFailed(int code, const std::string& description);
    Routine WaitForLateReward();
    void ProcessRewardedVideoAdClosedEvent();
    void ResumeSynchronizing();

    RoutineHandle playRoutine;
    RoutineHandle closeWait;
    bool wasRewarded = false;
    bool wasClosed = false;
    std::optional<std::string> placementName;  // of the reward, until the video is closed
};

}  // namespace Velmora
