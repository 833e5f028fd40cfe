#pragma once

#include <cstdint>
#include <string>

#include "core/actions/game_action_message.h"
#include "core/ids/unique_id.h"
#include "core/messaging/message.h"
#include "engine/base/date_time.h"
#include "engine/base/ordered_map.h"
#include "engine/base/ref.h"

namespace Velmora {

class SimulationProperty;

// --- rent ---

struct PropertyMoneyCollected : BroadcastMessage {
    std::uint64_t rentCollected = 0;
};

// Puts coins on a property, for the player to collect.
struct AddMoneyToPropertyWalletMessage : DirectMessage {
    UniqueId propertyUniqueId;
    std::uint64_t amountToAdd = 0;
};

// Every property banks what it has earned and works out its hourly rent anew.
struct UpdateRentProductionResponse : ResponseMessage {};
struct UpdateRentProductionRequest : RequestMessageFor<UpdateRentProductionResponse> {};

// Not answered when the property isn't in the loaded city.
struct RetrieveSimulationPropertyResponse : ResponseMessage {
    Ref<SimulationProperty> property;
};
struct RetrieveSimulationPropertyRequest : RequestMessageFor<RetrieveSimulationPropertyResponse> {
    UniqueId propertyId;
};

// --- metrics ---

// The loaded city has worked out its metrics anew.
struct CityMetricsUpdatedMessage : BroadcastMessage {};

struct CityRentCapacityProgressed : DirectMessage {
    UniqueId cityId;
    DateTime captureTime;
    OrderedMap<UniqueId, int> remainingTimePerProperty;  // seconds until its rent is full; -1 for never
};

// The last known figures of a city, loaded or not.
struct CityMetricsData {
    std::uint64_t wealth = 0;
    float efficiency = 0;
    float hourlyCurrencyProduction = 0;
    int population = 0;
    int level = 0;
    int tilesOccupied = 0;
    std::uint32_t ownedPropertyCardAmount = 0;
    std::uint32_t totalPropertyCardAmount = 0;
    std::uint32_t ownedUtilityCardAmount = 0;
    std::uint32_t totalUtilityCardAmount = 0;
    std::uint32_t ownedRailroadCardAmount = 0;
    std::uint32_t totalRailroadCardAmount = 0;
    DateTime rentProgressionCaptureTime = DateTime::Min().WithKind(DateTimeKind::Utc);
    OrderedMap<UniqueId, int> rentProgressionRemainingTimePerProperty;

    std::string LevelText() const;  // "1" at least
    std::string Print() const;      // for developers
};

// Answered once the saved metrics are loaded.
struct GetAllCityMetricsResponse : ResponseMessage {
    OrderedMap<UniqueId, CityMetricsData> cityMetricsData;

    int GetHighestCityLevel() const;  // logs an error when no city has a level
};
struct GetAllCityMetricsRequest : RequestMessageFor<GetAllCityMetricsResponse> {};

// --- game actions; a building is named by the extended id of its card ---

// Conditions see the goals [building, Level] with the values [1, level], and the property as context.
class BuildingPlacementActionMessage : public GameActionMessage {
public:
    BuildingPlacementActionMessage(const UniqueId& verb, const UniqueId& building, int buildingLevel,
                                   const UniqueId& property);
    static EvaluationParameters ParametersOf(const UniqueId& verb, const UniqueId& card, int level,
                                             const UniqueId& context);

    int buildingLevel;

protected:
    void BuildEvaluationParameters() override;
};

struct PlaceBuildingActionMessage : BuildingPlacementActionMessage {
    using BuildingPlacementActionMessage::BuildingPlacementActionMessage;
    static void Broadcast(MessageCommunicator& communicator, const UniqueId& building, int buildingLevel,
                          const UniqueId& property);
};
// The building has gone back to being a card. One in the player's hand still belongs to its city.
struct RemoveBuildingActionMessage : BuildingPlacementActionMessage {
    using BuildingPlacementActionMessage::BuildingPlacementActionMessage;
    static void Broadcast(MessageCommunicator& communicator, const UniqueId& building, int buildingLevel,
                          const UniqueId& property);
};

// Conditions see the goals [building, need, property] with the amount, and the property as context.
class SupplyNeedsActionMessage : public GameActionMessage {
public:
    static void Broadcast(MessageCommunicator& communicator, const UniqueId& building,
                          const UniqueId& needType, int needsAmount, const UniqueId& property);
    static EvaluationParameters ParametersOf(const UniqueId& building, const UniqueId& needType,
                                             double needsAmount, const UniqueId& property);

    double needsAmount = 0;

protected:
    void BuildEvaluationParameters() override;
};

}  // namespace Velmora
