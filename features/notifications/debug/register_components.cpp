/*
 * Adds a debug page for local notifications, with buttons to cancel, authorize and send a demo,
 * followed by two lists. The first list shows what the provider has in its map, the second what
 * the device reports for each id, so the two can be compared. Cancelling goes over the bus, while
 * the demo goes straight to the device.
 */
#include "core/debug/debug_notebook.h"
#include "core/time/time_service.h"
#include "engine/device/device_notifications.h"
#include "features/notifications/local_notification_service_provider.h"
#include "messages/local_notifications.h"

namespace Velmora {

namespace {

class NotificationsMenuPage : public DebugMenuPageOf<LocalNotificationServiceProvider> {
public:
    NotificationsMenuPage() : DebugMenuPageOf("Local Notifications Debug") {}

    void Draw(LocalNotificationServiceProvider& provider, DebugMenuContext& context) override {
        if (context.AddButton("Clear all Scheduled Notifications")) Bus().Send(CancelAllNotifications{});
        if (context.AddButton("Request Local Notification Authorization"))
            DeviceNotifications::Current().RequestAuthorization();
        if (context.AddButton("Schedule Demo Local Notification")) {
            // The demo never enters the provider's map. It therefore doesn't appear under
            // "Scheduled", OnUpdate doesn't withdraw it when it comes due, and the player's switch
            // isn't asked.
            GameNotification{.id = NotificationId::TEST,
                             .body = "This is a Debug Notification scheduled via the in-game tools",
                             .deliveryTime = TimeService::CurrentTime() + TimeSpan::FromMinutes(1)}
                .SendToDevice();
        }
        const auto& active = provider.ActiveNotifications();
        if (const auto list = context.AddCategory(
                "Scheduled", Format("Current Scheduled Notifications: {0}", active.size()))) {
            for (const auto& [id, notification] : active) {
                context.AddLabel(Format("[{0}] {1}", id, NotificationId::GetString(id)));
                // Held in a variable so that it lives through the three labels below and ends
                // before the next notification's heading.
                const auto indent = context.DoIndent(2);
                context.AddLabel("Title: " + notification.title);
                context.AddLabel("Body: " + notification.body);
                context.AddLabel("Delivery Time: " + notification.deliveryTime.ToString("G"));
            }
        }
        if (const auto list = context.AddCategory("Notification statuses on device: ")) {
            // Goes through every id from 0 to Count - 1, including those for which the provider
            // has nothing planned.
            for (int id = 0; id < NotificationId::Count; ++id)
                context.AddLabel(Format("{0} - {1} | status: {2}", id, NotificationId::GetString(id),
                                        EnumName(DeviceNotifications::Current().Status(id))));
        }
    }
};

}  // namespace

void RegisterFeaturesNotificationsDebugComponents() {
    RegisterDebugPages<NotificationsMenuPage>("TOOL:Tools");
}

}  // namespace Velmora
