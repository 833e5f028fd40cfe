#pragma once

#include <vector>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"
#include "messages/feature_views.h"

namespace Velmora {

enum class MinigameDifficulty { Easy, Medium, Hard };

// The rewards are only shown. Whoever asks for the game pays them, on MinigameWonBroadcast.
struct PlayMinigameDirectMessage : DirectMessage {
    UniqueId minigameID;
    std::vector<Reward> rewards;
    std::vector<Reward> doubleRewards;
    MinigameDifficulty difficulty = MinigameDifficulty::Easy;
};

struct FinishMinigameDirectMessage : DirectMessage {};

// At most twice a visit: the second win follows an advertisement.
struct MinigameWonBroadcast : BroadcastMessage {
    UniqueId minigameId;
};

struct OnMinigameLostDirectMessage : DirectMessage {
    UniqueId minigameId;
};

}  // namespace Velmora
