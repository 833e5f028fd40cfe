#pragma once

#include <memory>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"

namespace Velmora {

class GameEntity;

// The conditions of a content have just been met. Sent once, and not again after loading. The entity is the
// first one that was built for that content: compare by its id.
struct ContentAccessSatisfied : BroadcastMessage {
    using BaseOnly = ContentAccessSatisfied;
    std::shared_ptr<GameEntity> gameEntity;
};
struct AvailabilitySatisfied : ContentAccessSatisfied {};
struct UnlockabilitySatisfied : ContentAccessSatisfied {};

// Unlocks a content whatever its conditions say. Nothing is broadcast.
struct ForceUnlock : DirectMessage {
    UniqueId gameEntityId;
};

}  // namespace Velmora
