#pragma once

#include "core/messaging/message.h"

namespace Velmora {

struct UIInputDisabledBroadcast : BroadcastMessage {};
struct UIInputEnabledBroadcast : BroadcastMessage {};

// Asks the player whether to leave the game.
struct CloseApplicationPopupRequest : DirectMessage {};

// Sent around that question and by tutorials; nobody handles them.
struct CacheUIInputDirectMessage : DirectMessage {};
struct RestoreUIInputDirectMessage : DirectMessage {};
struct EnableAllUIDirect : DirectMessage {};
struct DisableAllUIDirect : DirectMessage {};

}  // namespace Velmora
