#pragma once

#include "core/ids/unique_id.h"
#include "messages/minigames.h"

namespace Velmora {

std::vector<Reward> TestRewards(std::uint64_t times = 1);

// Starts a game without a problem, for rewards that nobody pays.
void PlayForFun(const UniqueId& game, MinigameDifficulty difficulty);

// The robot's steps "play minigame" and "look at problem".
void AddMinigameHostSteps();

}  // namespace Velmora
