/*
 * Keeps notifications in memory by id and works out from the application's clock, at the moment of
 * asking, whether one would have been shown.
 */
#include "engine/device/device_notifications.h"

#include "engine/base/format.h"

namespace Velmora {

std::unique_ptr<DeviceNotifications> DeviceNotifications::MakeDefault() {
    return std::make_unique<LocalNotifications>();
}

void LocalNotifications::Schedule(int id, const DeviceNotification& notification) {
    Record(Format("Schedule {0}", id));
    scheduled.insert_or_assign(id, notification);
}

void LocalNotifications::Cancel(int id) {
    Record(Format("Cancel {0}", id));
    scheduled.erase(id);
}

void LocalNotifications::CancelAll() {
    Record("CancelAll");
    scheduled.clear();
}

// Delivery times are local, so the clock's UTC is converted before comparing. Delivered ones stay
// in the map until cancelled, and then become Unknown.
NotificationStatus LocalNotifications::Status(int id) const {
    const auto found = scheduled.find(id);
    if (found == scheduled.end()) return NotificationStatus::Unknown;
    const DateTime now = DateTime(Application::Current().GetClock().UtcTicks(), DateTimeKind::Utc).ToLocal();
    return found->second.deliveryTime <= now ? NotificationStatus::Delivered : NotificationStatus::Scheduled;
}

}  // namespace Velmora
