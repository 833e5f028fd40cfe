#pragma once

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"

namespace Velmora {

class ITooltip;

struct ShowTooltipMessage : DirectMessage {
    UniqueId uniqueId;
};
struct HideTooltipMessage : DirectMessage {};

// Answered by a call of the tooltip's Assign.
struct GetTooltipsHandleMessage : DirectMessage {
    Ref<ITooltip> tooltip;
};

// While they are disabled, requests to show and hide are dropped. An open tooltip stays until the next touch.
struct EnableTooltipsMessage : DirectMessage {};
struct DisableTooltipsMessage : DirectMessage {};

// Sent before a detailed tooltip opens, and by the HUD itself.
struct CloseBurgerMenu : BroadcastMessage {};

}  // namespace Velmora
