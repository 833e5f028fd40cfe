#pragma once

#include "core/messaging/message.h"

namespace Velmora {

// The device put the game to sleep, or woke it.
struct ApplicationPausedBroadcast : BroadcastMessage {};
struct ApplicationUnpausedBroadcast : BroadcastMessage {};

}  // namespace Velmora
