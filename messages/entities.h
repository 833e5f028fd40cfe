#pragma once

#include <memory>
#include <vector>

#include "core/messaging/content_by_id_messages.h"

namespace Velmora {

class GameEntity;
using GameEntityPtr = std::shared_ptr<GameEntity>;

// Asks the template service for new entities. An id without a name stands for all content that has its tags;
// ids without content are left out of the response. Whoever receives the entities owns them.
struct GameEntityByIdResponse : ContentByIdResponse<GameEntityPtr> {};
struct GameEntityByIdRequest : ContentByIdRequest {
    using Family = GameEntityByIdRequest;
    using Response = GameEntityByIdResponse;
};

// The same with a response of its own, so that each question of a service has its own handler.
template <class TResponse>
struct GameEntityByIdRequestFor : GameEntityByIdRequest {
    using Response = TResponse;
};

//   struct LevelEntities : GameEntityByIdResponse {};
//   Send(RequestEntities<LevelEntities>({ConstsFilter::CityLevel}, TagMatchResultType::MatchFull));
template <class TResponse = GameEntityByIdResponse>
GameEntityByIdRequestFor<TResponse> RequestEntities(std::vector<UniqueId> ids,
                                                    TagMatchResult match = TagMatchResultType::Equal) {
    GameEntityByIdRequestFor<TResponse> request;
    request.Init(match);
    request.UniqueIds() = std::move(ids);
    return request;
}

}  // namespace Velmora
