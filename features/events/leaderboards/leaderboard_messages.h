#pragma once

#include <memory>
#include <vector>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"

namespace Velmora {

class LeaderboardController;
class LocalLeaderboardData;

// Answered when the controller has its sources, which may be never.
struct LeaderboardControllerRegistered : ResponseMessage {
    bool success = false;
    std::shared_ptr<LeaderboardController> controller;
};
struct RegisterLeaderboardController : RequestMessageFor<LeaderboardControllerRegistered> {
    std::shared_ptr<LeaderboardController> controller;
};

struct UnregisterLeaderboardController : DirectMessage {
    std::vector<std::shared_ptr<LeaderboardController>> controllers;
};

struct RegisterLeaderboardData : DirectMessage {
    std::shared_ptr<LocalLeaderboardData> localData;
};

// Takes the place of the old score.
struct UpdatePlayerScore : DirectMessage {
    UniqueId leaderboardId;
    std::int64_t score = 0;
};

// From developer pages.
struct AddVuruvodirRent : BroadcastMessage {
    int amount = 0;
};
struct ShowLeaderboardClaimCeremony : BroadcastMessage {};

}  // namespace Velmora
