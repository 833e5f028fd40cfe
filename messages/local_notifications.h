#pragma once

#include <cstdint>
#include <string_view>

#include "core/messaging/message.h"
#include "engine/base/date_time.h"

namespace Velmora {

// Also the device's own ids, so it has each kind once at most.
namespace NotificationId {
inline constexpr std::int32_t TEST = 0, DAILY_BONUS = 1, NO_LOGIN_3_DAYS = 2, NO_LOGIN_7_DAYS = 3,
                              NO_LOGIN_28_DAYS = 4, FREE_PACK_AVAILABLE = 5, ALL_PROPERTIES_FULL = 6,
                              STILLYARD_AVAILABLE = 7, CITY_PROBLEM_ONGOING = 8,
                              NOTIFICATION_VURUVODIR_START = 9, NOTIFICATION_VURUVODIR_END = 10, Count = 11;
std::string_view GetString(std::int32_t id);  // for developers
}  // namespace NotificationId

// The player's switch, kept in the preferences. It is on at first.
inline constexpr const char* NOTIFICATION_AUTHORIZATION_STATUS_KEY = "NotificationAuthorizationStatus";
bool AreNotificationsActivated();

// What a notification of the device is based on has changed: it is scheduled anew.
struct UpdateLocalNotificationMessage : DirectMessage {
    std::int32_t notificationId = 0;
};
struct UnscheduleLocalNotificationMessage : DirectMessage {
    std::int32_t notificationId = 0;
};

// From the game store: the free pack of the player's city has been taken, and comes back after this time.
struct StoreFreePackResting : BroadcastMessage {
    TimeSpan timeRemaining;
};
struct AskForStoreFreePack : BroadcastMessage {};  // for who comes later: the store says it again

struct ActivateNotifications : DirectMessage {};  // schedules nothing by itself
struct DeactivateNotifications : DirectMessage {};
struct CancelAllNotifications : DirectMessage {};  // the switch stays as it is

}  // namespace Velmora
