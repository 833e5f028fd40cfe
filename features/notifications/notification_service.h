#pragma once

#include "core/services/service_communicator_behaviour.h"

namespace Velmora {

class LocalNotificationServiceProvider;

// Keeps the player's switch, and passes on what features ask for. The provider knows when each reminder is due.
class NotificationService
    : public ServiceCommunicatorBehaviour<NotificationService, LocalNotificationServiceProvider> {
public:
    void OnCreated() override;

protected:
    void SetupCommunicatorCallback() override;
};

}  // namespace Velmora
