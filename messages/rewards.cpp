/*
 * Implements how rewards are gathered in a buffer, merged by id, and published as a whole by
 * Build.
 */
#include "messages/rewards.h"

#include <algorithm>
#include <utility>

#include "engine/base/format.h"

namespace Velmora {

std::string Reward::ToString() const {
    // The closing brace is appended after formatting; an id that prints as gift with value 5 gives
    // {id:gift, value:5}.
    return Format("{{id:{0}, value:{1}", id, value) + "}";
}

void RewardBucket::Add(const UniqueId& rewardId, std::uint64_t quantity) {
    // Adding A 5, B 1, A 3 leaves A 8, B 1.
    const auto same = std::ranges::find(buffer, rewardId, &Reward::id);
    if (same != buffer.end())
        same->value += quantity;
    else
        buffer.push_back({rewardId, quantity});
}

void RewardBucket::Build() {
    // Replaces the content and empties the buffer, so a second Build with nothing added in between
    // leaves no content.
    content = std::exchange(buffer, {});
}

void RewardBucket::Clear() {
    content.clear();
    buffer.clear();
}

void IRewardContainer::Prepare(const UniqueId& source) {
    rewardSource = source;
    // Drops built and pending rewards alike, so call this before adding.
    bucket.Clear();
}

void IRewardContainer::AddRewards(std::span<const Reward> rewards) {
    for (const Reward& reward : rewards) AddReward(reward.id, reward.value);
}

}  // namespace Velmora
