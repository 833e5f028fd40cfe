#pragma once

#include <vector>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"
#include "engine/base/date_time.h"

namespace Velmora {

// The railroads and utilities of the loaded city that are out of order, and so don't raise its rent.
struct ProblematicPropertiesMessage : DirectMessage {
    std::vector<UniqueId> problemsPropertyIds;
};

class CityProblemModule;

// The player has agreed to help: the problem's mini-game is about to load.
struct StartCityProblem : BroadcastMessage {
    std::shared_ptr<CityProblemModule> cityProblemModule;
};

struct CityProblemStartedBroadcast : BroadcastMessage {
    UniqueId propertyId;
};
struct CityProblemResolvedBroadcast : BroadcastMessage {
    UniqueId propertyId;
};

struct HasActiveCityProblemResponse : ResponseMessage {
    bool cityHasProblem = false;
};
struct HasActiveCityProblemRequest : RequestMessageFor<HasActiveCityProblemResponse> {};

struct PropertyCityProblemResponse : ResponseMessage {
    bool propertyHasProblem = false;
};
struct PropertyCityProblemRequest : RequestMessageFor<PropertyCityProblemResponse> {
    UniqueId propertyId;
};

// Between the city problems and the notifications of the device.
struct CityProblemNotificationDelayRequest : DirectMessage {};
struct CityProblemNotificationDelayResponse : DirectMessage {
    TimeSpan delay;  // the longest cooldown of the active problems
};
struct RefreshCityProblemDeviceNotificationSchedule : DirectMessage {};

struct FocusCameraOnActiveCityProblemDirect : DirectMessage {};
// As a tap on the property's sign does.
struct OpenCityProblemOfProperty : DirectMessage {
    UniqueId propertyId;
};

// The HUD ignores these two: its button follows the unlock of the services alone.
struct ShowCityProblemHudButtonDirect : DirectMessage {};
struct HideCityProblemHudButtonDirect : DirectMessage {};
// To the icon on the HUD.
struct RefreshCityProblemNotification : DirectMessage {};

}  // namespace Velmora
