#pragma once

#include "messages/rewards.h"
#include "simulation/entities/module.h"

namespace Velmora {

struct CurrencyPerLevel;
struct ScalableRewardData;

// Rewards that grow with the city: a fixed amount or one by city level, times a multiplier.
class ScalableRewardModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override;
    ModuleInitResult Initialize(const CompositeContent& content) override;

    // One for each row, not merged.
    const std::vector<Reward>& GenerateRewards(int cityLevel);
    // Holds what was generated last.
    StoreAvailableRewardDirect GetRewardRequest() const;

private:
    struct Entry {
        TableRow<ScalableRewardData> data;
        TableRows<CurrencyPerLevel> levels;
    };
    Reward RewardOf(const Entry& entry, int cityLevel) const;

    TableRows<ScalableRewardData> rewardData;
    TableRows<CurrencyPerLevel> currencyPerLevel;
    std::vector<Entry> scalableRewardData;
    std::vector<Reward> generatedRewards;
};

}  // namespace Velmora
