#pragma once

#include <string>
#include <vector>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"
#include "engine/base/ordered_map.h"
#include "messages/rewards.h"

namespace Velmora {

enum class TaskState { InProgress, Claimable, Completed };

// One row of the achievements screen: an achievement at its current tier.
struct TaskEntry {
    UniqueId taskId;
    int currentTaskTier = 1;  // from 1
    int maxTaskTier = 0;
    int objectiveNumerator = 0;
    int objectiveDenominator = 1;
    std::string titleLocalizationKey;
    std::string descriptionLocalizationKey;
    std::vector<std::string> descriptionParameters;
    TaskState taskState = TaskState::InProgress;
    std::vector<Reward> rewards;
    std::string taskType;  // "RepeatOpenPack"
};

// Not answered while the backend has the feature switched off. One request at a time.
struct AchievementsDataResponse : ResponseMessage {
    // By Global, AC, Paris and London; claimable rows first, completed ones last.
    OrderedMap<UniqueId, std::vector<TaskEntry>> achievementEntriesByCategory;
};
struct AchievementsDataRequest : RequestMessageFor<AchievementsDataResponse> {};

// One category of them.
struct AchievementEntriesByUniqueIdResponse : ResponseMessage {
    UniqueId filterId;
    std::vector<TaskEntry> achievementsEntries;
};
struct AchievementEntriesByUniqueIdRequest : RequestMessageFor<AchievementEntriesByUniqueIdResponse> {
    UniqueId filterId;
};

// Does nothing unless that tier is claimable.
struct ClaimAchievementRewards : DirectMessage {
    UniqueId achievementId;
    int claimableTier = 0;
};
struct AchievementRewardsClaimed : BroadcastMessage {
    UniqueId achievementId;
    int claimableTier = 0;
};
// The row of an achievement after a claim.
struct UpdateAchievementDisplay : DirectMessage {
    TaskEntry achievementEntry;
};

struct UpdateAchievementsNotification : BroadcastMessage {
    int claimableAchievementsCount = 0;  // tiers, of which an achievement may have several
    int achievementsToClaim = 0;         // as the screen counts them
};

}  // namespace Velmora
