#pragma once

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"
#include "engine/base/ordered_map.h"

namespace Velmora {

// The messages that open and close the world map are in navigation.h.

// Whether the player may travel, by the id of each city's travel entity: the city's id with the tag TravelAvailable.
using CityAvailability = OrderedMap<UniqueId, bool>;

struct DispatchCityAvailabilityStatus : BroadcastMessage {
    CityAvailability cityAvailabilityStatusDict;
};

struct WorldMapLoaded : DirectMessage {};
struct ShowGlobe : DirectMessage {};
struct HideGlobe : DirectMessage {};
struct TapLandmark : DirectMessage {
    UniqueId landmarkId;  // the city
};
struct LandmarkClosed : DirectMessage {};

}  // namespace Velmora
