#pragma once

#include <array>

#include "core/actions/game_action_message.h"
#include "engine/base/ordered_map.h"

namespace Velmora {

// Verb, goal and context of an action that waits to be sent.
struct GameActionKey {
    std::array<UniqueId, 3> ids;
    bool operator==(const GameActionKey&) const = default;
};

}  // namespace Velmora

template <>
struct std::hash<Velmora::GameActionKey> {
    std::size_t operator()(const Velmora::GameActionKey& key) const {
        std::size_t hash = 0;
        for (const auto& id : key.ids) hash = hash * 31 + std::hash<Velmora::UniqueId>()(id);
        return hash;
    }
};

namespace Velmora {

// Holds back actions that are reported over and over while the city is being worked out. Once a frame has
// passed without any report, each is sent once, with the last value:
//
//   cache.Cache<Tags::Reach, Tags::Wealth>(Communicator(), {city}, wealth);
class GameActionCache {
public:
    template <Tag... tags>
    void Cache(MessageCommunicator& communicator, std::initializer_list<UniqueId> ids, double targetValue) {
        GameActionKey key;
        std::size_t place = 0;
        ((key.ids.at(place++) = UniqueId::Create<tags>()), ...);
        for (const UniqueId& id : ids) key.ids.at(place++) = id;
        Cache(communicator, key, targetValue);
    }
    void CacheUpdate();  // at the end of every frame

private:
    struct CacheRequest {
        Ref<MessageCommunicator> communicator;
        double targetValue = 0;
    };
    void Cache(MessageCommunicator& communicator, const GameActionKey& key, double targetValue);

    OrderedMap<GameActionKey, CacheRequest> requestsCached;
    bool hasReceivedMessages = false;
};

}  // namespace Velmora
