#pragma once

#include <string>

#include "engine/base/date_time.h"
#include "engine/base/ordered_map.h"
#include "engine/device/device_service.h"
#include "engine/device/stand_in.h"

namespace Velmora {

struct NotificationChannel {
    std::string id;
    std::string title;
    std::string description;
};

struct DeviceNotification {
    std::string channel;
    std::string title;
    std::string text;
    std::string largeIcon;
    std::string smallIcon;
    DateTime deliveryTime;  // local
};

enum class NotificationStatus { Unavailable, Unknown, Scheduled, Delivered };

// Short texts that the device shows while the game isn't open. The ids are the game's own.
class DeviceNotifications : public DeviceService<DeviceNotifications> {
public:
    static std::unique_ptr<DeviceNotifications> MakeDefault();

    virtual void RequestAuthorization() {}  // for systems that ask the player first
    virtual void RegisterChannel(const NotificationChannel& channel) = 0;
    virtual void Schedule(int id, const DeviceNotification& notification) = 0;  // replaces one of this id
    virtual void Cancel(int id) = 0;
    virtual void CancelAll() = 0;
    virtual NotificationStatus Status(int id) const = 0;
};

// Shows nothing, but knows what it would have shown.
class LocalNotifications : public DeviceNotifications, public StandIn {
public:
    void RegisterChannel(const NotificationChannel& channel) override {
        Record("RegisterChannel " + channel.id);
    }
    void Schedule(int id, const DeviceNotification& notification) override;
    void Cancel(int id) override;
    void CancelAll() override;
    NotificationStatus Status(int id) const override;

    OrderedMap<int, DeviceNotification> scheduled;
};

}  // namespace Velmora
