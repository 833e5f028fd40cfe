#pragma once

#include "features/auction/rooms/room.h"

namespace Velmora {

// The computer bidders of a room. All their draws come from the room's seed.
namespace BotController {

inline constexpr std::string_view BOT_ID_PREFIX = "Bot-";

void GenerateBotAndActions(Room& room, const RoomAiBehaviour& behaviour,
                           const std::vector<std::string>& pictures);
void LoadAiSystem(Room& room, const RoomAiBehaviour& behaviour, std::vector<BotStatus> storedBots);

// Lets the bots act, rebuilds the histories and moves the end. `now` is the auction clock; bids from beyond the
// game's clock wait.
void UpdateBotAi(Room& room, std::uint64_t now, std::uint64_t gameTime);

}  // namespace BotController

}  // namespace Velmora
