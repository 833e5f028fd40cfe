/*
 * Stores the day of a save and upgrades older records by one version per call, first the day and
 * then the reward ids; other versions stay unchanged.
 */
#include "schema/save/orvane/orvane_save.h"

#include "core/ids/unique_id.h"

namespace Velmora {

void OrvaneSave::SetDay(DateTime today) {
    saveTimeStamp = Timestamp::FromDateTime(today.Date().WithKind(DateTimeKind::Utc));
}

void OrvaneSave::Upgrade(std::uint32_t from, DateTime today) {
    if (from == 1) {
        rewardTypes.clear();
        // Days of a month start at 1, so anything less means that none was saved.
        if (dayWhenLastSaved < 1) {
            SetDay(today);
        } else if (dayWhenLastSaved != today.Day()) {
            SetDay(today.AddDays(-1));  // so that a new day starts
        }
    } else if (from == 2) {
        const auto useHash = [](RewardSave& reward) {
            // The id must be made before its text is cleared below.
            const UniqueId id(reward.ObsoleteId);
            reward.hashId = id.GetHashCode();
            reward.ObsoleteId.clear();
            return id;
        };
        for (auto& [day, reward] : orvaneRewards) {
            // Kept because the pack test below needs the id after its text is gone.
            const auto id = reward.singleReward ? useHash(*reward.singleReward) : UniqueId();
            if (!reward.doubleReward) continue;
            useHash(*reward.doubleReward);
            // Twice a card pack is a better pack, not two.
            if (id.Is(Tags::Pack)) reward.doubleReward->value = 1;
        }
    } else {
        return;
    }
    version = from + 1;
}

}  // namespace Velmora
