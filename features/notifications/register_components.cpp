/*
 * Makes the local notification provider known to the engine as a component type.
 */
#include "engine/scene/component_type.h"
#include "features/notifications/local_notification_service_provider.h"

namespace Velmora {

void RegisterFeaturesNotificationsComponents() {
    RegisterComponents<LocalNotificationServiceProvider>();
}

}  // namespace Velmora
