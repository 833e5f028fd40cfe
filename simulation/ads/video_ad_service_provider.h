#pragma once

#include "core/services/provider_communicator_behaviour.h"
#include "core/time/countdown_timer.h"
#include "engine/base/event.h"
#include "engine/base/ordered_map.h"
#include "messages/entities.h"
#include "messages/video_ads.h"

namespace Velmora {

class VideoAdAppSave;

// The work around an ad, whatever network shows it: the ads, their rewards and their cooldowns.
class VideoAdServiceProvider : public ProviderCommunicatorBehaviour {
public:
    virtual void Initialize(const std::string& playerId) = 0;
    void StoreGameEntities(const std::vector<GameEntityPtr>& entities);  // those that are ads

    VideoAdStatus GetVideoAdStatus(const UniqueId& ad);
    std::shared_ptr<CountdownTimer> GetCooldownTimer(const UniqueId& ad) const;
    const OrderedMap<UniqueId, GameEntityPtr>& AdvertisementEntities() const { return advertisementEntities; }

    // Returns whether there is such an ad.
    bool PlayVideoAd(const UniqueId& ad, const UniqueId& source,
                     std::shared_ptr<const CountdownTimer> cooldownOverride = nullptr);
    void PlayDebugVideoAd(const UniqueId& source);  // with whatever ad is current, or none
    Event<bool> outcome;                            // whether the ad counts as watched

    // How a video ended. Only a success ends the current ad, so a reward that comes late is still granted.
    void OnPlayVideoAdSuccess();
    void OnPlayVideoAdNotSucceeded() { outcome(false); }
    void OnPlayVideoAdFailure(std::string_view error);

    int Priority() const override { return 0; }
    void Clean() override;
    void RetrieveSaveData(AppSaveList& saves) override;
    void RetrieveLoadableData(AppSaveList& saves) override;
    void LoadData(const VideoAdAppSave& save);

protected:
    virtual void OnPlayVideoAd() = 0;
    const GameEntityPtr& CurrentAd() const { return currentAdvertisementEntity; }
    std::string AdIdForAnalytics() const;

private:
    void OnIdentificationRequested(ServiceIdentificationAction action) override;
    void GrantReward(const GameEntity& ad);
    void ApplyCooldown(const GameEntity& ad);
    void StartCooldown(const UniqueId& ad, std::int64_t seconds);

    OrderedMap<UniqueId, GameEntityPtr> advertisementEntities;
    OrderedMap<UniqueId, std::shared_ptr<CountdownTimer>> adsOnCooldown;

    GameEntityPtr currentAdvertisementEntity;
    UniqueId adSource;
    std::shared_ptr<const CountdownTimer> cooldownTimerOverride;
};

}  // namespace Velmora
