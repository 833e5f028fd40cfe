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

// The player quits or travels, or the game starts anew, after one more save. This comes synchronously, while everything
// still works: whoever owes the player what isn't saved pays it now.
struct SessionEndsNotice : BroadcastMessage {};

// A question about the player's data. The provider that knows the answer gives it; without one there is none.
struct GameDataResponseMessage : ResponseMessage {};
struct GameDataRequestMessage : RequestMessageFor<GameDataResponseMessage> {
    using Family = GameDataRequestMessage;
};

struct GetSessionGameDataResponse : GameDataResponseMessage {
    std::string sessionId;    // "AC"
    UniqueId lastCityOpened;  // the session may be another place than a city
};
struct GetSessionGameDataRequest : GameDataRequestMessage {
    using Response = GetSessionGameDataResponse;
};

// The scenes of a city are there.
struct SessionDebugAvailable : DirectMessage {
    std::string sessionContext;
};

}  // namespace Velmora
