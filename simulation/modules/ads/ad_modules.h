#pragma once

#include <vector>

#include "simulation/entities/module.h"

namespace Velmora {

struct AdExtraReward;
struct VideoAdCooldownTimer;

// How long an ad rests after it was watched.
class VideoAdCooldownModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override;
    const VideoAdCooldownTimer& CooldownTimer() const { return *cooldownTimer; }

private:
    TableRow<VideoAdCooldownTimer> cooldownTimer;
};

// What a card pack offers on top for watching an ad.
class AdExtraRewardModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override;
    ModuleInitResult Initialize(const CompositeContent& content) override;

    bool IsEmpty() const { return adExtraRewardIds.empty(); }
    const std::vector<UniqueId>& AdExtraRewardIds() const { return adExtraRewardIds; }

private:
    TableRows<AdExtraReward> adExtraRewards;
    std::vector<UniqueId> adExtraRewardIds;
};

}  // namespace Velmora
