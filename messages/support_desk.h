#pragma once

#include <string>

#include "core/messaging/message.h"

namespace Velmora {

// Each is carried out once the support desk has started.
struct OpenSupportDeskHelp : DirectMessage {};
struct OpenSupportDeskFAQ : DirectMessage {};
struct OpenSupportDeskFeedback : DirectMessage {};
struct OpenSupportDeskDeleteRequest : DirectMessage {
    std::string playerID;
};

// Hands the desk what travels with every ticket.
struct SetupSupportDeskCustomFields : BroadcastMessage {};

}  // namespace Velmora
