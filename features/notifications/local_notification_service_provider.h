/*
 * Keeps the planned reminders in a map by id, next to the copies handed to the device. The public
 * methods plan, replace or withdraw by id, and the private handlers do so when answers from the
 * shop, the city or the races arrive. The map is the provider's own record, so changes have to
 * reach both it and the device.
 */
#pragma once

#include <map>

#include "core/services/provider_communicator_behaviour.h"
#include "engine/base/date_time.h"
#include "features/notifications/notification_service.h"
#include "messages/shop_timers.h"

namespace Velmora {

struct GetEventGameplayControllerResponse;
struct WorldCityResponse;

// A plain value: changing a field does not reach the device until SendToDevice is called.
struct GameNotification {
    static constexpr const char* NOTIFICATION_TITLE = "FENDRAKE RAVOST";

    std::int32_t id = 0;
    std::string title = NOTIFICATION_TITLE;
    std::string body;
    std::int32_t badge = 0;  // its place in the order of delivery, from 1
    DateTime deliveryTime;   // local

    void SendToDevice() const;  // replaces one of the same id
};

// Knows the text and the time of each reminder. While the game runs, those that come due are withdrawn.
class LocalNotificationServiceProvider
    : public ProviderFor<NotificationService, LocalNotificationServiceProvider,
                         ProviderCommunicatorBehaviour> {
public:
    void RescheduleAllNotifications();
    void ScheduleNotification(std::int32_t id);
    void ScheduleCityProblemNotificationAjustedTime(TimeSpan delay);
    void UnScheduleNotificationWithID(std::int32_t id);
    void CancelAll();
    // The live map, not a copy. OnUpdate and CancelAll may erase entries, so don't keep iterators
    // across them.
    const std::map<std::int32_t, GameNotification>& ActiveNotifications() const {
        return activeNotifications;
    }

    int Priority() const override { return 0; }
    void OnCreated() override;
    void OnUpdate() override;

protected:
    void SetupCommunicatorCallback() override;

private:
    void OnFreePackStatus(const ShopTimedItemStatusBroadcast& status);
    void OnCity(const WorldCityResponse& response);
    void OnRentRace(const GetEventGameplayControllerResponse& response);
    void Schedule(std::int32_t id, const char* textKey, DateTime deliveryTime);
    void RenumberBadges();

    std::map<std::int32_t, GameNotification> activeNotifications;
    // Starting from Available, a first broadcast of OnCooldown already counts as a change.
    ShopTimedItemStatus previousPackStatus = ShopTimedItemStatus::Available;
    // Empty until the store reports a resting pack. It isn't cleared afterwards, so compare it
    // with the current time before use.
    std::optional<DateTime> storeFreePackTime;
    int framesSinceCheck = 0;
};

}  // namespace Velmora
