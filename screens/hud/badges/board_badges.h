/*
 * Three badges that share the availability of NotificationIconHandler and differ in how they learn
 * it. The first watches the clock, and the other two rely on messages alone.
 */
#pragma once

#include "core/update/update_messages.h"
#include "screens/hud/badges/popup_event_service.h"

namespace Velmora {

// A card can be drawn.
class ChanceDrummetPopupEventServiceProvider : public NotificationIconHandler, public IUpdatable {
public:
    void UpdateNotification() override;
    void OnRegularUpdate() override;

private:
    void Init() override;
    void WaitFor(std::int64_t nextDrawTimestamp);
    void SetRegisteredForUpdate(bool value);

    // Matches the last message sent about updates, so it may change only in
    // SetRegisteredForUpdate.
    bool isRegisteredForUpdate = false;
    // In seconds since the epoch, as it is compared with UtcNowEpochSeconds.
    std::int64_t chanceDrummetAvailabilityTimestamp = 0;
};

// The wheel's free spin is unused.
class StillyardPopupEventServiceProvider : public NotificationIconHandler {
public:
    void UpdateNotification() override;

private:
    void Init() override;
};

// Today's reward waits.
class OrvanePopupEventServiceProvider : public NotificationIconHandler {
public:
    void UpdateNotification() override;

private:
    void Init() override;
};

}  // namespace Velmora
