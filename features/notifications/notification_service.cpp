/*
 * Stores the player's switch for reminders and passes messages on to the provider. Requests to
 * plan or withdraw a single reminder go through the active lambda, which gives null while the
 * switch is off, so they are then dropped. Cancelling everything works whatever the switch says.
 */
#include "features/notifications/notification_service.h"

#include "engine/files/preferences.h"
#include "features/notifications/local_notification_service_provider.h"
#include "messages/city_problems.h"
#include "messages/local_notifications.h"

namespace Velmora {

namespace {

void SetActivated(bool isActivated) {
    Preferences& preferences = Application::Current().Get<Preferences>();
    preferences.SetInt(NOTIFICATION_AUTHORIZATION_STATUS_KEY, isActivated);
    preferences.Save();
}

}  // namespace

void NotificationService::OnCreated() {
    // Reminders are on by default, but only while no value is stored. A stored 0 is the player's
    // choice and survives the next start.
    if (!Application::Current().Get<Preferences>().Has(NOTIFICATION_AUTHORIZATION_STATUS_KEY))
        SetActivated(true);
}

void NotificationService::SetupCommunicatorCallback() {
    const auto active = [this] { return AreNotificationsActivated() ? GetFirstValidProvider() : nullptr; };
    const auto cancelAll = [this] {
        // Reaches all valid providers, whereas the requests below go to the first one.
        for (auto& provider : GetAllValidProviders()) provider.CancelAll();
    };
    On<GameLoadingFinishedNotice>([active] {
        if (auto* provider = active()) provider->RescheduleAllNotifications();
    });
    On<UpdateLocalNotificationMessage>([active](const UpdateLocalNotificationMessage& message) {
        if (auto* provider = active()) provider->ScheduleNotification(message.notificationId);
    });
    On<UnscheduleLocalNotificationMessage>([active](const UnscheduleLocalNotificationMessage& message) {
        if (auto* provider = active()) provider->UnScheduleNotificationWithID(message.notificationId);
    });
    On<CityProblemNotificationDelayResponse>([active](const CityProblemNotificationDelayResponse& message) {
        if (auto* provider = active()) provider->ScheduleCityProblemNotificationAjustedTime(message.delay);
    });
    // Plans nothing by itself; reminders return with the next request or finished loading.
    On<ActivateNotifications>([] { SetActivated(true); });
    On<DeactivateNotifications>([cancelAll] {
        // Switched off first, so that nothing can be planned again while the reminders are being
        // cancelled.
        SetActivated(false);
        cancelAll();
    });
    On<CancelAllNotifications>(cancelAll);
}

}  // namespace Velmora
