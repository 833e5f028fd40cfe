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

// A question about the player's data. The provider that knows the answer gives it; without one there is none.
struct GameDataResponseMessage : ResponseMessage {};
struct GameDataRequestMessage : RequestMessageFor<GameDataResponseMessage> {
    MessageId MessageID() const override { return ConvertToId(TypeOf<GameDataRequestMessage>()); }
};

struct GetSessionGameDataResponse : GameDataResponseMessage {
    std::string sessionId;    // "AC"
    UniqueId lastCityOpened;  // the session may be another place than a city
};
struct GetSessionGameDataRequest : GameDataRequestMessage {
    std::shared_ptr<GetSessionGameDataResponse> GetResponse() const {
        return std::static_pointer_cast<GetSessionGameDataResponse>(RequestMessage::GetResponse());
    }

protected:
    std::shared_ptr<ResponseMessage> CreateNewResponse() const override {
        return Create<GetSessionGameDataResponse>();
    }
};

// The scenes of a city are there.
struct SessionDebugAvailable : DirectMessage {
    std::string sessionContext;
};

}  // namespace Velmora
