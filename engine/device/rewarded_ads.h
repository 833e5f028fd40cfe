#pragma once

#include <optional>
#include <string>

#include "engine/base/event.h"
#include "engine/device/device_service.h"
#include "engine/device/stand_in.h"

namespace Velmora {

struct AdPlacement {
    std::string name;
    std::string rewardName;
    int rewardAmount = 0;
};

// Videos that players watch for a reward. Closed and rewarded may come in either order.
class RewardedAds : public DeviceService<RewardedAds> {
public:
    static std::unique_ptr<RewardedAds> MakeDefault();

    virtual void Start(const std::string& appKey, const std::string& userId) = 0;
    virtual bool IsAvailable() const = 0;
    virtual void Show(const std::string& placement) = 0;
    virtual void SetPaused(bool paused) = 0;

    Event<std::optional<double>> impression;  // what it earned, if known
    Event<const AdPlacement&> rewarded;
    Event<int, const std::string&> showFailed;  // code and description
    Event<> opened;
    Event<> closed;
};

// Watches over the quality of the ads.
class AdQuality : public DeviceService<AdQuality> {
public:
    static std::unique_ptr<AdQuality> MakeDefault();
    using OnFailure = std::function<void(const std::string& failure, const std::string& message)>;
    virtual void Start(const std::string& appKey, OnFailure failure) = 0;
};

// There is always a next video, which ends after its delay.
class LocalRewardedAds : public RewardedAds, public StandIn {
public:
    bool isAvailable = true;
    bool closesBeforeReward = false;
    std::optional<std::pair<int, std::string>> failure;

    // The one that players get has a sheet shown in place of the video, and ends when the sheet says so.
    bool showsSheet = false;
    Event<const std::string&> sheetWanted;  // with the placement
    void EndSheet(const std::string& placement, bool wasWatched);

    void Start(const std::string& appKey, const std::string& userId) override;
    bool IsAvailable() const override { return isAvailable; }
    void Show(const std::string& placement) override;
    void SetPaused(bool paused) override { Record(paused ? "Pause" : "Resume"); }
};

class LocalAdQuality : public AdQuality, public StandIn {
public:
    std::optional<std::pair<std::string, std::string>> failure;
    void Start(const std::string& appKey, OnFailure onFailure) override;
};

}  // namespace Velmora
