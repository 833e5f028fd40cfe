/*
 * Answers questions about a city by appending payloads to a list that the caller owns; earlier
 * entries stay as they are. The goal of a request selects the figure, and its context selects
 * whether the city, its properties or its buildings supply it. No payload means that nothing
 * matched, which differs from a payload with the value 0. The city itself is only read.
 */
#include "simulation/city/city_reports.h"

#include "core/ids/consts_filter.h"
#include "messages/city.h"
#include "messages/evaluation_reports.h"
#include "simulation/city/simulation_city.h"
#include "simulation/city/simulation_property.h"
#include "simulation/modules/cards/card_module.h"

namespace Velmora {

namespace CityReports {

namespace {

// Unlike the figures of the city, those of properties want the very goal.
void AddPropertyToReachReport(const SimulationCity& city, const EvaluationReportBroadcast& request,
                              Payloads& payloads) {
    const UniqueId& verb = request.TargetVerb();
    const UniqueId& goal = request.targetGoal;
    const UniqueId& context = request.targetContext;
    // Takes owned properties under the requested context. Three of the figures are filed under the
    // context as asked, while wealth is filed under the property's own id, so its payloads can be
    // told apart.
    for (const auto& [id, property] : city.Properties()) {
        if (!id.Is(context) || !property->IsPropertyOwned()) continue;
        if (goal == ConstsFilter::HourlyCurrencyProduction) {
            payloads.emplace_back(verb, goal, property->HourlyCurrencyProduction(), context);
        } else if (goal == ConstsFilter::Population) {
            payloads.emplace_back(verb, goal, property->Population(), context);
        } else if (goal == ConstsFilter::TilesOccupied) {
            payloads.emplace_back(verb, goal, property->TilesOccupied(), context);
        } else if (goal == ConstsFilter::Wealth) {
            payloads.emplace_back(verb, goal, static_cast<double>(property->Wealth()), id);
        }
    }
}

// Appends one payload for each matching building instead of a sum. The payloads carry the
// requested context, which may stand for a whole group of buildings, and not the id of the single
// building.
void AddBuildingToReachReport(const SimulationCity& city, const EvaluationReportBroadcast& request,
                              Payloads& payloads) {
    for (const auto& [id, property] : city.Properties()) {
        if (!property->IsPropertyOwned()) continue;
        for (const auto& building : property->Buildings()) {
            if (!building->GetUniqueId().Is(request.targetContext)) continue;
            payloads.emplace_back(request.TargetVerb(), ConstsFilter::HourlyCurrencyProduction,
                                  building->RentPerHour(), request.targetContext);
        }
    }
}

}  // namespace

void GenerateReachMetricsReports(const SimulationCity& city, const EvaluationReportBroadcast& request,
                                 Payloads& payloads) {
    const UniqueId& context = request.targetContext;
    const bool isAboutProperties = context.Is(Tags::Property);
    // The metric has to fall under the goal, not the goal under the metric. A broad goal can
    // therefore fit several metrics, and the order of the branches below decides which one
    // answers.
    const auto asksFor = [&](const UniqueId& metric) { return metric.Is(request.targetGoal); };
    // A goal for the whole city hears the city's news, and not those of its lots, by this context.
    const UniqueId place = context.Is(Tags::CityObjective) ? city.ObjectiveContext() : city.GetUniqueId();
    const auto add = [&](const UniqueId& metric, double value) {
        payloads.emplace_back(request.TargetVerb(), metric, value, place);
    };

    if (asksFor(ConstsFilter::Wealth)) {
        add(ConstsFilter::Wealth, static_cast<double>(city.Wealth()));
        // Adds the lots to the city's figure whatever the context's kind. The helper compares the
        // goal exactly, so a goal that is merely broader than wealth gets the city's figure alone.
        AddPropertyToReachReport(city, request, payloads);
    } else if (asksFor(ConstsFilter::Efficiency)) {
        add(ConstsFilter::Efficiency, city.Efficiency());
    } else if (asksFor(ConstsFilter::Population)) {
        if (isAboutProperties) return AddPropertyToReachReport(city, request, payloads);
        add(ConstsFilter::Population, city.Population());
    } else if (asksFor(ConstsFilter::HourlyCurrencyProduction)) {
        if (isAboutProperties) return AddPropertyToReachReport(city, request, payloads);
        // A rarity or a building card asks for the rent of single buildings; other contexts get
        // the production of the whole city.
        if (ConstsFilter::HasRarity(context) || ConstsFilter::IsBuildingCard(context)) {
            return AddBuildingToReachReport(city, request, payloads);
        }
        add(ConstsFilter::HourlyCurrencyProduction, city.HourlyCurrencyProduction());
    } else if (asksFor(ConstsFilter::TilesOccupied)) {
        // There is no figure for the whole city here, so a context that isn't about properties
        // gets no payload.
        if (isAboutProperties) AddPropertyToReachReport(city, request, payloads);
    } else {
        if (asksFor(ConstsFilter::CityLevel)) {
            add(ConstsFilter::CityLevel, city.Level());
        } else if (asksFor(ConstsFilter::Property)) {
            FillOwnElementsReport(city, request, payloads);
        }
        // Stands outside the chain above, so a goal that covers auctions as well as the city level
        // or the properties gets both payloads.
        if (asksFor(ConstsFilter::WinAuction)) add(ConstsFilter::WinAuction, city.WinAuctionCount());
    }
}

// Counts the owned properties that the goal matches at least in part. The payload is added even
// when the count is 0, so the asker learns that none is owned.
void GenerateOwnColorMetricsReports(const SimulationCity& city, const EvaluationReportBroadcast& request,
                                    Payloads& payloads) {
    int count = 0;
    for (const auto& [id, property] : city.Properties()) {
        count += property->IsPropertyOwned() && request.targetGoal.Match(id).MatchPartially();
    }
    payloads.emplace_back(request.TargetVerb(), request.targetGoal, count, city.GetUniqueId());
}

void GenerateNeedExchangeReport(const SimulationCity& city, const EvaluationReportBroadcast& request,
                                Payloads& payloads) {
    // Ownership is not checked here; what a property adds is left to the property.
    for (const auto& [id, property] : city.Properties())
        property->FillBuildingNeedExchangeReport(request.TargetVerb(), payloads);
}

// Gives the number for the whole city and doesn't look at the request's context.
void FillOwnElementsReport(const SimulationCity& city, const EvaluationReportBroadcast& request,
                           Payloads& payloads) {
    payloads.emplace_back(request.TargetVerb(), ConstsFilter::Property, city.OwnedPropertiesCount());
}

void FillSupplyNeedsReport(const SimulationCity& city, const EvaluationReportBroadcast&, Payloads& payloads) {
    for (const auto& [id, property] : city.Properties()) property->FillSupplyNeedsReport(payloads);
}

void FillFullRentReport(const SimulationCity& city, const EvaluationReportBroadcast& request,
                        Payloads& payloads) {
    // While the city isn't earning, no property is reported, even one at its maximum.
    if (!city.IsEarning()) return;
    for (const auto& [id, property] : city.Properties()) {
        if (property->IsMaxRentCapacity())
            payloads.emplace_back(request.TargetVerb(), property->Card()->GetExtendedId(), 1);
    }
}

void FillPlacedElementsReport(const SimulationCity& city, const EvaluationReportBroadcast& request,
                              Payloads& payloads) {
    const auto isAskedIn = [&](const UniqueId& place) {
        // An empty context means anywhere.
        return request.targetContext.IsEmpty() || place.Is(request.targetContext);
    };
    // In the form of the action that placing broadcasts, so that one condition hears both.
    const auto add = [&](const CardModule& card, const UniqueId& place) {
        payloads.push_back(BuildingPlacementActionMessage::ParametersOf(
            request.TargetVerb(), card.GetExtendedId(), card.Level(), place));
    };

    for (const auto& [id, property] : city.Properties()) {
        // The place of a property is the city, whereas the place of a building is the property it
        // stands on. The two are therefore tested against the context separately.
        if (property->IsPropertyOwned() && id.Is(request.targetGoal) && isAskedIn(city.GetUniqueId())) {
            add(*property->Card(), city.GetUniqueId());
        }
        if (!isAskedIn(id)) continue;
        for (const auto& building : property->Buildings()) {
            // A landmark can be among the buildings while still locked, and then it doesn't count
            // as placed.
            if (building->IsLandmark() && !building->IsUnlocked()) continue;
            // Matches the extended id, which can carry more than the plain one, such as the rarity
            // in AC_House_s1_Rarity1_Rowhouse, so a goal may ask for a rarity.
            if (building->Card().GetExtendedId().Is(request.targetGoal)) add(building->Card(), id);
        }
    }
}

}  // namespace CityReports

}  // namespace Velmora
