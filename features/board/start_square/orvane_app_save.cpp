/*
 * Translates between OrvaneProgress, which the start square works with, and the stored save data.
 * AddToSave and Load mirror each other, so a field added to one needs its counterpart in the
 * other.
 */
#include "features/board/start_square/orvane_app_save.h"

#include <algorithm>

#include "core/time/time_service.h"

namespace Velmora {

void OrvaneAppSave::AddToSave(const OrvaneProgress& progress) {
    data.dayIndex = progress.dayIndex;
    data.dayHasReset = progress.dayHasReset;
    // Without a date the stored day is left as it is.
    if (progress.date) data.SetDay(*progress.date);
    const auto write = [this](const Reward& reward, auto& stored) {
        stored.emplace();
        stored->hashId = SaveUniqueId(reward.id);
        stored->value = reward.value;
    };
    for (const auto& [day, reward] : progress.generatedRewards) {
        write(reward.singleReward, data.orvaneRewards[day].singleReward);
        write(reward.doubleReward, data.orvaneRewards[day].doubleReward);
    }
}

OrvaneProgress OrvaneAppSave::Load() const {
    // The index selects one of seven rewards, so a stored 9 becomes 6 and a negative one 0.
    OrvaneProgress progress{.dayIndex = std::clamp(data.dayIndex, 0, 6), .dayHasReset = data.dayHasReset};
    if (data.saveTimeStamp) progress.date = ToDateTime(data.saveTimeStamp, {}).Date();
    const auto read = [](const auto& stored) {
        // A reward missing from the save loads as a default Reward.
        return stored ? Reward{RetrieveUniqueId(stored->hashId), stored->value} : Reward();
    };
    for (const auto& [day, reward] : data.orvaneRewards)
        progress.generatedRewards[day] = {read(reward.singleReward), read(reward.doubleReward)};
    return progress;
}

void OrvaneAppSave::Upgrade(std::uint32_t previous, std::uint32_t) {
    data.Upgrade(previous, TimeService::CurrentTime());
}

}  // namespace Velmora
