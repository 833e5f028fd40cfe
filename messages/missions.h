#pragma once

#include <array>
#include <memory>
#include <vector>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"
#include "engine/base/ref.h"
#include "messages/rewards.h"

namespace Velmora {

class GameEntity;

enum class MissionStatus { Unavailable, InProgress, PendingReward, Completed };

// The missions of one group by their status.
class MissionLists {
public:
    using List = std::vector<std::shared_ptr<GameEntity>>;
    static constexpr std::array Statuses = {MissionStatus::Unavailable, MissionStatus::InProgress,
                                            MissionStatus::PendingReward, MissionStatus::Completed};

    List& operator[](MissionStatus status) { return lists[static_cast<std::size_t>(status)]; }
    const List& operator[](MissionStatus status) const { return lists[static_cast<std::size_t>(status)]; }

private:
    std::array<List, Statuses.size()> lists;
};

// --- to the mission service ---

struct GetMissionsResponse : ResponseMessage {
    // The group's own lists: whoever keeps them sees later changes. nullptr when there is no such group.
    std::shared_ptr<const MissionLists> missions;
};
struct GetMissionsRequest : RequestMessageFor<GetMissionsResponse> {
    UniqueId contentId;  // of the group, such as ConstsFilter::CityObjective
};
// Those of the current episode of the story.
struct GetNarrativeMissionsRequest : RequestMessageFor<GetMissionsResponse> {};

// What screens may know of the current episode.
class INarrativeMissionProxy {
public:
    virtual UniqueId ContentId() const = 0;               // selects its missions
    virtual UniqueId NarrativeOwnerUniqueId() const = 0;  // the episode
    virtual int NumCompletedMissions() const = 0;
    virtual int NumTotalMissions() const = 0;

protected:
    ~INarrativeMissionProxy() = default;
};
struct GetNarrativeMissionProxyResponse : ResponseMessage {
    Ref<INarrativeMissionProxy> narrativeMissionProxy;  // goes when the episode is over
};
struct GetNarrativeMissionProxyRequest : RequestMessageFor<GetNarrativeMissionProxyResponse> {};

// The citizens' story that opens the running mission, or closes the one that waits for its claim.
struct GetNarrativePeepStoryResponse : ResponseMessage {
    UniqueId peepStoryId;
    bool allMissionsComplete = false;
};
struct GetNarrativePeepStoryRequest : RequestMessageFor<GetNarrativePeepStoryResponse> {};

struct InvokeMissionSaveDirect : DirectMessage {};
// Rewards whose ids are missions. They change nothing.
struct MissionUnlockRewardRequest : CollectRewardRequest {};

// Has missions and achievements with objectives of that verb ask for evaluation reports.
struct RequestMissionReport : BroadcastMessage {
    UniqueId missionType;
};

// --- from it ---

struct NewMissionsActivated : BroadcastMessage {};

}  // namespace Velmora
