#pragma once

#include <optional>

#include "messages/entities.h"
#include "messages/world_map.h"

namespace Velmora {

struct CityMetricsData;

// What the globe and the screen over it say about a city.
namespace CityStatus {

GameEntityByIdRequestFor<GameEntityByIdResponse> RequestTravelEntities();
CityAvailability ReadAvailability(const GameEntityByIdResponse& travelEntities);
std::optional<bool> IsAvailable(const CityAvailability& availability,
                                const UniqueId& city);  // none: not listed
bool IsUnvisited(const CityAvailability& availability, const UniqueId& city, const CityMetricsData& metrics);
int CountFullProperties(const CityMetricsData& metrics);  // whose rent has reached its capacity by now

}  // namespace CityStatus

}  // namespace Velmora
