#pragma once

#include <vector>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"
#include "engine/base/ref.h"

namespace Velmora {

class SceneObject;

// Where a named thing is, on the screen or in the world. Whatever a tutorial may point at registers while it is
// shown; elements of the interface do it with a UniqueIdentificationComponent.

struct RegisterUniqueIdLocationMessage : BroadcastMessage {
    UniqueId uniqueId;
    Ref<SceneObject> transform;

    static void Send(const UniqueId& id, Ref<SceneObject> object);  // does nothing for the empty id
};

struct UnregisterUniqueIdLocationMessage : BroadcastMessage {
    UniqueId uniqueId;
    Ref<SceneObject> transform;  // none: all objects of the id

    static void Send(const UniqueId& id, Ref<SceneObject> object = {});
};

// Answered as soon as something with that name, or with all of those tags, is registered; after 25 seconds
// with an empty list. Waits while a ceremony plays.
struct GetUniqueIdLocationResponse : ResponseMessage {
    UniqueId uniqueId;
    std::vector<Ref<SceneObject>> uniqueIdLocationList;  // earliest first
};
struct GetUniqueIdLocationRequest : RequestMessageFor<GetUniqueIdLocationResponse> {
    UniqueId uniqueId;
};

}  // namespace Velmora
