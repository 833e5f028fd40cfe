/*
 * Stateless functions that boil replies about entities and city metrics down to the few facts the
 * globe shows. ReadAvailability turns the reply to RequestTravelEntities into a map, which
 * IsAvailable and IsUnvisited look up; CountFullProperties needs the metrics alone.
 */
#include "world/globe/city_status.h"

#include "core/time/time_service.h"
#include "messages/city.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"

namespace Velmora {

GameEntityByIdRequestFor<GameEntityByIdResponse> CityStatus::RequestTravelEntities() {
    return RequestEntities({UniqueId::Create<Tags::TravelAvailable>()}, TagMatchResultType::MatchFull);
}

CityAvailability CityStatus::ReadAvailability(const GameEntityByIdResponse& travelEntities) {
    CityAvailability availability;
    for (const GameEntityPtr& entity : travelEntities.content) {
        if (entity->Type() == GameEntityTypes::Cities)
            availability[entity->ContentId()] = entity->Require<UnlockabilityModule>().Satisfied();
    }
    return availability;
}

std::optional<bool> CityStatus::IsAvailable(const CityAvailability& availability, const UniqueId& city) {
    // The tag goes onto a copy, so the caller's id stays as it is.
    const UniqueId key = UniqueId(city).AddTag(Tags::TravelAvailable);
    return availability.contains(key) ? std::optional(availability.at(key)) : std::nullopt;
}

bool CityStatus::IsUnvisited(const CityAvailability& availability, const UniqueId& city,
                             const CityMetricsData& metrics) {
    // A city that isn't listed counts as not available here, so it is never unvisited.
    return metrics.wealth == 0 && IsAvailable(availability, city).value_or(false);
}

int CityStatus::CountFullProperties(const CityMetricsData& metrics) {
    const DateTime now = TimeService::UtcNowTime();
    int count = 0;
    // A remaining time of -1 is never counted. Captured at 12:00 with 600 seconds left, a property
    // counts from just after 12:10.
    for (const auto& [property, seconds] : metrics.rentProgressionRemainingTimePerProperty)
        count += seconds != -1 && metrics.rentProgressionCaptureTime + TimeSpan::FromSeconds(seconds) < now;
    return count;
}

}  // namespace Velmora
