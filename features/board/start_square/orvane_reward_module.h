#pragma once

#include <functional>
#include <utility>

#include "schema/database/orvane_reward_infos_v2.h"
#include "simulation/entities/module.h"

namespace Velmora {

// The rewards that one day of the week may bring.
class OrvaneRewardModuleV2 final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(orvaneRewardInfosV2); }

    const TableRows<OrvaneRewardInfosV2>& Candidates() const { return orvaneRewardInfosV2; }
    // The ids of the reward and of the one after a video, drawn by weight from those that both exist. Empty when there
    // are none.
    std::pair<UniqueId, UniqueId> GetDailyReward(const std::function<bool(const UniqueId&)>& exists) const;

private:
    TableRows<OrvaneRewardInfosV2> orvaneRewardInfosV2;
};

}  // namespace Velmora
