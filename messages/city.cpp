/*
 * Turns city figures into text and a highest level, and builds the game actions for placing or
 * removing a building and for supplying needs. A static Broadcast fills an action with its ids,
 * verb first, and sends it. BuildEvaluationParameters later reads those ids back by position and
 * passes them to the static ParametersOf, which can also be called without a message. The order in
 * which ids are added must therefore match the Item indices read later.
 */
#include "messages/city.h"

#include <algorithm>

#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"

namespace Velmora {

// A city without a level yet holds 0 and shows as "1"; level 7 shows as "7".
std::string CityMetricsData::LevelText() const {
    return std::to_string(std::max(level, 1));
}

// The numbers in braces are argument positions, so a new figure needs both a placeholder and an
// argument in the same place. The level and the occupied tiles are not printed.
std::string CityMetricsData::Print() const {
    return Format(
        "-- City Metrics -- \nWealth: {0}\nEfficiency: {1}\nHourlyCurrencyProduction: {2}\nPopulation: {3}"
        "\nOwned property cards: {4}\nTotal property cards: {5}\nOwned utilities: {6}\nTotal utilities: {7}"
        "\nOwned railroads: {8}\nTotal railroads: {9}",
        wealth, efficiency, hourlyCurrencyProduction, population, ownedPropertyCardAmount,
        totalPropertyCardAmount, ownedUtilityCardAmount, totalUtilityCardAmount, ownedRailroadCardAmount,
        totalRailroadCardAmount);
}

int GetAllCityMetricsResponse::GetHighestCityLevel() const {
    int highest = 0;
    for (const auto& [city, metrics] : cityMetricsData) highest = std::max(highest, metrics.level);
    // Reached with an empty map as well as when every level is 0. The caller then still gets 0, so
    // it must cope with a level below 1.
    if (highest == 0)
        DebugTools::LogException<KeyError>("Could not find the highest city level in the city metrics.");
    return highest;
}

BuildingPlacementActionMessage::BuildingPlacementActionMessage(const UniqueId& verb, const UniqueId& building,
                                                               int buildingLevel, const UniqueId& property)
    : buildingLevel(buildingLevel) {
    // Item counts from after the verb: 0 is the building, 1 the Level tag, 2 the property. The
    // level's number is no id and travels in buildingLevel.
    for (const UniqueId& id : {verb, building, UniqueId::Create<Tags::Level>(), property}) Add(id);
}

EvaluationParameters BuildingPlacementActionMessage::ParametersOf(const UniqueId& verb, const UniqueId& card,
                                                                  int level, const UniqueId& context) {
    EvaluationParameters parameters(verb, card, 1, context);
    // The 1 given above belongs to the card and this value to Level: a level 3 building yields [1,
    // 3]. The address is built last, once the goals are in.
    parameters.AddGoal(UniqueId::Create<Tags::Level>()).AddValue(level).BuildConditionAddress();
    return parameters;
}

void BuildingPlacementActionMessage::BuildEvaluationParameters() {
    evaluationParameters = ParametersOf(Verb(), Item(0), buildingLevel, Item(2));
}

void PlaceBuildingActionMessage::Broadcast(MessageCommunicator& communicator, const UniqueId& building,
                                           int buildingLevel, const UniqueId& property) {
    communicator.Broadcast(
        PlaceBuildingActionMessage(ConstsFilter::Place, building, buildingLevel, property));
}

void RemoveBuildingActionMessage::Broadcast(MessageCommunicator& communicator, const UniqueId& building,
                                            int buildingLevel, const UniqueId& property) {
    communicator.Broadcast(
        RemoveBuildingActionMessage(ConstsFilter::Remove, building, buildingLevel, property));
}

void SupplyNeedsActionMessage::Broadcast(MessageCommunicator& communicator, const UniqueId& building,
                                         const UniqueId& needType, int needsAmount,
                                         const UniqueId& property) {
    SupplyNeedsActionMessage action;
    action.needsAmount = needsAmount;
    // Same layout as for placement, with the need type at Item 1 instead of the Level tag.
    for (const UniqueId& id : {ConstsFilter::SupplyNeeds, building, needType, property}) action.Add(id);
    communicator.Broadcast(std::move(action));
}

EvaluationParameters SupplyNeedsActionMessage::ParametersOf(const UniqueId& building,
                                                            const UniqueId& needType, double needsAmount,
                                                            const UniqueId& property) {
    EvaluationParameters parameters(ConstsFilter::SupplyNeeds, building, needsAmount, property);
    // The property is both a goal and the context, so conditions can match it either way.
    parameters.AddGoal(needType, property).BuildConditionAddress();
    return parameters;
}

void SupplyNeedsActionMessage::BuildEvaluationParameters() {
    evaluationParameters = ParametersOf(Item(0), Item(1), needsAmount, Item(2));
}

}  // namespace Velmora
