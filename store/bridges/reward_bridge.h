#pragma once

#include "store/bridges/bridge.h"
#include "store/database/store_enums.h"

namespace Velmora {

struct RewardData {
    StoreRewardType type = StoreRewardType::None;  // a currency or Card
    std::string uniqueId;                          // of a card
    std::uint64_t quantity = 0;
};

class PackedReward {
public:
    void Add(StoreRewardType type, std::uint64_t quantity, std::string uniqueId = {}) {
        rewards.push_back({type, std::move(uniqueId), quantity});
    }
    const std::vector<RewardData>& Rewards() const { return rewards; }

private:
    std::vector<RewardData> rewards;
};

// The game's answer: which entries have arrived, and which it couldn't grant.
struct PackedRewardOutcome {
    std::vector<RewardData> granted;
    std::vector<RewardData> failed;
};
using OnPackedRewardSent = std::function<void(const PackedRewardOutcome&)>;

class RewardBridgeConnector : public BridgeConnector {
public:
    virtual void SendOpenCardPackMessage(const std::string& cardPackId) = 0;
    virtual void SendPackedReward(const PackedReward& rewards, OnPackedRewardSent done) = 0;
};

class RewardBridge : public Bridge<RewardBridge, RewardBridgeConnector> {
public:
    void SendOpenCardPackMessage(const std::string& cardPackId);  // for missions and tutorials
    void SendPackedRewardSynchronous(const PackedReward& rewards, OnPackedRewardSent done);
};

}  // namespace Velmora
