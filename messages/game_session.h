#pragma once

#include <string>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"

namespace Velmora {

// A game session is the city in which the player is.
struct GameDataLoaded : BroadcastMessage {};
struct GameSessionOpen : GameDataLoaded {
    UniqueId sessionContext;  // "AC"
};
struct GameSessionClose : GameDataLoaded {};
struct ChangeGameSession : BroadcastMessage {
    std::string newSessionId;  // the city to open
};

// The scenes of a city are there.
struct SessionDebugAvailable : DirectMessage {
    std::string sessionContext;
};

}  // namespace Velmora
