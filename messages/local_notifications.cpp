/*
 * Gives developers a readable name for a notification id, and reads the player's switch from the
 * preferences.
 */
#include "messages/local_notifications.h"

#include "engine/app/application.h"
#include "engine/files/preferences.h"

namespace Velmora {

std::string_view NotificationId::GetString(std::int32_t id) {
    // Looked up by position, so the order must follow the ids. A surplus name doesn't compile, but
    // a missing one leaves an empty text at the end.
    constexpr std::string_view Names[Count] = {"Test",
                                               "Daily Bonus",
                                               "No Login 3 Days",
                                               "No Login 7 Days",
                                               "No Login 28 Days",
                                               "Free Pack Available",
                                               "All Properties Full",
                                               "Stillyard Available",
                                               "City Problem Ongoing",
                                               "Vuruvodir will start soon",
                                               "Vuruvodir ends. Get your rewards"};
    return id >= 0 && id < Count ? Names[id] : "Unknown notificationId";
}

bool AreNotificationsActivated() {
    // The default of 1 applies until a choice is stored; a stored value other than 1 counts as
    // off.
    return Application::Current().Get<Preferences>().GetInt(NOTIFICATION_AUTHORIZATION_STATUS_KEY, 1) == 1;
}

}  // namespace Velmora
