/*
 * Joins the rows of a bracket and looks up what a final position in it wins.
 */
#include "simulation/modules/events/event_modules.h"

#include "schema/rows/lookup.h"
#include "schema/rows/rewards.h"

namespace Velmora {

void BracketModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(bracketDefinition);
    identifier.Join(rewardPerBracketRanks);
}

StaticList10<Reward> BracketModule::GetReward(int playerPosition) const {
    StaticList10<Reward> rewards;
    // The first row whose span from rankMin to rankMax holds the position decides, so later rows
    // that overlap it have no effect. A position outside the spans wins an empty list.
    if (const auto row = FirstHolding(playerPosition, rewardPerBracketRanks, &RewardPerBracketRank::rankMin,
                                      &RewardPerBracketRank::rankMax)) {
        for (const RankReward& reward : RewardsOf(*row)) rewards.Add(Reward{reward.id, reward.quantity});
    }
    return rewards;
}

}  // namespace Velmora
