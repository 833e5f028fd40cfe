#pragma once

#include <cstdint>

#include "core/messaging/message.h"

namespace Velmora {

namespace NotificationId {
inline constexpr std::int32_t ALL_PROPERTIES_FULL = 6;
}

// What a notification of the device is based on has changed: it is scheduled anew.
struct UpdateLocalNotificationMessage : DirectMessage {
    std::int32_t notificationId = 0;
};

}  // namespace Velmora
