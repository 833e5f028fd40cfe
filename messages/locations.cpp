/*
 * Broadcasts that a scene object takes on or gives up an id. Both senders drop an id of type None
 * first, so listeners get no such id from them.
 */
#include "messages/locations.h"

#include "core/messaging/message_service.h"

namespace Velmora {

void RegisterUniqueIdLocationMessage::Send(const UniqueId& id, Ref<SceneObject> object) {
    if (id.Type() == UniqueIdType::None) return;
    Bus().Broadcast(RegisterUniqueIdLocationMessage{.uniqueId = id, .transform = object});
}

void UnregisterUniqueIdLocationMessage::Send(const UniqueId& id, Ref<SceneObject> object) {
    if (id.Type() == UniqueIdType::None) return;
    Bus().Broadcast(UnregisterUniqueIdLocationMessage{.uniqueId = id, .transform = object});
}

}  // namespace Velmora
