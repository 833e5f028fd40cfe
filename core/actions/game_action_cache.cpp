/*
 * Keeps one entry for each key with its latest value, and sends them all in the first CacheUpdate
 * with no report since the one before.
 */
#include "core/actions/game_action_cache.h"

#include "core/messaging/message_service.h"

namespace Velmora {

void GameActionCache::Cache(MessageCommunicator& communicator, const GameActionKey& key, double targetValue) {
    requestsCached.try_emplace(key, CacheRequest{&communicator}).first->second.targetValue = targetValue;
    hasReceivedMessages = true;
}

void GameActionCache::CacheUpdate() {
    if (std::exchange(hasReceivedMessages, false)) return;
    // The map is emptied before anything is sent, so a receiver may report new actions without
    // disturbing this loop.
    for (const auto& [key, request] : std::exchange(requestsCached, {})) {
        // What reported it may be gone; it happened all the same.
        MessageCommunicator& communicator = request.communicator ? *request.communicator : Bus();
        GameActionMessage::Broadcast(communicator, {key.ids[0], key.ids[1], key.ids[2]}, request.targetValue);
    }
}

}  // namespace Velmora
