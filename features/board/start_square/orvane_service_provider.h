/*
 * Owns the start square's progress and offers it to the screen through OrvaneProviderProxy. The
 * clock handler and the reward handler work on that same progress by reference, so a change made
 * by one is seen by the other and by the getters here.
 */
#pragma once

#include <optional>

#include "features/board/board_provider.h"
#include "features/board/start_square/orvane_clock_handler.h"
#include "features/board/start_square/orvane_reward_handler.h"
#include "messages/city.h"
#include "simulation/ads/ads_handler.h"

namespace Velmora {

// The start square: one reward a day, along a week of seven. It is the same in all cities.
class OrvaneServiceProvider final : public BoardProvider, public OrvaneProviderProxy {
public:
    OrvaneClockHandler& ClockHandler() { return clockHandler; }
    bool IsUnlocked() const { return isUnlocked; }

    int CurrentRewardIndex() const override { return progress.dayIndex; }
    // GetRewards draws a missing week first and returns seven entries, while loading clamps
    // dayIndex to 0 to 6 and claiming wraps it, so the index fits.
    OrvaneReward CurrentReward() override { return GetRewards()[progress.dayIndex]; }
    std::vector<OrvaneReward> GetRewards() override;
    std::uint64_t ShownQuantity(const Reward& reward) const override;
    bool HasAvailableReward() const override { return progress.dayHasReset; }
    bool HasAvailableVideo() const override;
    // Both are needed: the switch received by message and the opened video feature.
    bool AreDoubleRewardsAvailable() const override {
        return displayDoubleRewardsPopup && isWatchAdForOrvaneAvailable;
    }
    void WatchAd(std::function<void(bool)> onAdWatched) override;
    void ClaimCurrentReward(const Reward& reward, const std::function<void()>& onRewardClaimed) override;

    // The ads handler exists from here until OnDestroyed, so video calls belong between the two.
    void OnCreated() override { adsHandler.emplace("OrvaneServiceProvider"); }
    void OnUpdate() override;
    void OnDestroyed() override { adsHandler.reset(); }
    void RetrieveSaveData(AppSaveList& saves) override;
    void RetrieveLoadableData(AppSaveList& saves) override;
    bool ReceiveLoadedData(AppSave& save) override;

private:
    void SetupCommunicatorCallback() override;
    void OnFeature(const GameEntity& entity, bool hasJustOpened);
    void QueueCeremony();
    void EnsureWeek();

    // Must stay above the handlers: they keep references to it, and members are built in this
    // order and destroyed in reverse.
    OrvaneProgress progress;
    OrvaneClockHandler clockHandler{progress};
    OrvaneRewardHandler rewardHandler{progress};
    std::optional<AdsHandler> adsHandler;
    // Empty until the first response arrives; later responses replace it.
    std::optional<GetAllCityMetricsResponse> metrics;
    bool isLoaded = false, isUnlocked = false;
    bool displayDoubleRewardsPopup = false;  // the backend's switch
    bool isWatchAdForOrvaneAvailable = false;
};

}  // namespace Velmora
