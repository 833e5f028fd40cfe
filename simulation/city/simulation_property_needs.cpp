/*
 * Matches supply and demand among the buildings of one property and passes the result on.
 * MatchNeeds groups the needs by their id into pools, and each pool then writes the supplied
 * values back into the needs of its buildings. Messages, reports and debug texts read those pools
 * and needs, so after a change to the building list a matching must run before they are right. The
 * change messages depend on a dirty flag in the need, while the reports give the current value
 * regardless of it. Previews run the same matching on a second property that shares the building
 * objects.
 */
#include "core/actions/game_action_cache.h"
#include "core/ids/consts_filter.h"
#include "engine/base/enum.h"
#include "messages/city.h"
#include "simulation/city/simulation_property.h"
#include "simulation/modules/cards/card_module.h"

namespace Velmora {

// Decorations strengthen the businesses, whose supply then fills the residences.
void SimulationProperty::MatchNeeds() {
    // The sum must be complete before the second loop applies it, because a decoration late in the
    // list also strengthens a business early in it.
    decorationBonus = 0;
    for (const auto& building : buildings) decorationBonus += building->GetDecorationBonus();

    // The pools are emptied but stay in the map, so a need that no building has any more remains
    // as an empty pool.
    for (auto& [id, pool] : needPools) pool.Clear();
    for (const auto& building : buildings) {
        building->ApplyDecorationBonus(decorationBonus);
        // The index goes into the pool instead of a pointer to the need;
        // SimulationPropertyNeedEntry::Need looks it up again through the building.
        for (std::size_t index = 0; index < building->Needs().size(); ++index) {
            needPools[building->Needs()[index].GetUniqueId()].AddBuilding(building, index);
        }
    }
    // This waits until the last building has joined, since a residence may stand in the list
    // before the business that supplies it.
    for (auto& [id, pool] : needPools) pool.Distribute();
}

float SimulationProperty::TotalNeedsSatisfaction() const {
    // With nothing required the result is 0, not 1, which also avoids a division by zero. The
    // casts keep the fraction: 15 of 20 gives 0.75.
    return totalNeedsRequired > 0
               ? static_cast<float>(totalNeedsSupplied) / static_cast<float>(totalNeedsRequired)
               : 0;
}

void SimulationProperty::CalculateNeedDistribution() {
    // No building is passed because no single change is being judged here, unlike in
    // TemporaryRegistration.
    needDistribution.Evaluate(buildings, nullptr, BuildingEvaluatedStatus::Initialization);
}

// --- for the missions ---

void SimulationProperty::BroadcastNeedsMessages() {
    for (const auto& [id, pool] : needPools) {
        for (const auto& residence : pool.NeedEntryResidences()) {
            // The flag is read but not cleared. SendNeedExchangeGameActionMessages clears it, so
            // where both run for one change, this one has to come first or it finds nothing to
            // tell.
            if (!residence.Need().IsCurrentValueDirty()) continue;
            SupplyNeedsActionMessage::Broadcast(Communicator(), residence.building->Card().GetExtendedId(),
                                                id, static_cast<int>(residence.Need().NeedCurrentValue()),
                                                uniqueId);
        }
    }
}

void SimulationProperty::SendNeedExchangeGameActionMessages() {
    for (const auto& building : buildings) {
        for (SimulationNeed& need : building->Needs()) {
            if (!need.IsCurrentValueDirty()) continue;
            MessageCache().Cache<Tags::NeedExchange>(Communicator(),
                                                     {need.GetUniqueId(), building->Card().GetExtendedId()},
                                                     need.NeedCurrentValue());
            // From here on the need is skipped until its value becomes dirty again.
            need.MarkAsReported();
        }
    }
}

// Reports 0 for the needs and for their total. It takes the building itself and doesn't search the
// list, so it also works for one that has already left the property.
void SimulationProperty::SendNeedExchangeNotFulFilledGameActionMessage(const SimulationBuilding& building) {
    const UniqueId card = building.Card().GetExtendedId();
    for (const SimulationNeed& need : building.Needs()) {
        MessageCache().Cache<Tags::NeedExchange>(Communicator(), {need.GetUniqueId(), card}, 0);
    }
    MessageCache().Cache<Tags::NeedExchange>(Communicator(), {ConstsFilter::Need, card}, 0);
}

// Clean needs are included too: whoever asks wants the present state, not the latest change.
void SimulationProperty::FillSupplyNeedsReport(std::vector<EvaluationParameters>& payloads) const {
    for (const auto& [id, pool] : needPools) {
        for (const auto& residence : pool.NeedEntryResidences()) {
            payloads.push_back(
                SupplyNeedsActionMessage::ParametersOf(residence.building->Card().GetExtendedId(), id,
                                                       residence.Need().NeedCurrentValue(), uniqueId));
        }
    }
}

void SimulationProperty::FillBuildingNeedExchangeReport(const UniqueId& verb,
                                                        std::vector<EvaluationParameters>& payloads) const {
    for (const auto& building : buildings) {
        const UniqueId card = building->Card().GetExtendedId();
        for (const SimulationNeed& need : building->Needs()) {
            payloads.emplace_back(verb, need.GetUniqueId(), need.NeedCurrentValue(), card);
        }
        // After the single needs comes their total, under the general need id in place of a
        // particular one.
        payloads.emplace_back(verb, ConstsFilter::Need, building->TotalNeedFulfilled(), card);
    }
}

// --- previews ---

void SimulationProperty::CopyBuildingsAndNeighbourhoodTo(SimulationProperty& destination) const {
    destination.neighbourhood = neighbourhood;
    // This copies pointers, not buildings. A matching on the destination therefore refills the
    // needs of the same objects that this property uses; TemporaryRecalculation on this property
    // fills them again from its own list.
    destination.buildings = buildings;
    destination.needDistribution.Clear();
    // Gives the copy a starting distribution, against which a later TemporaryRegistration can show
    // differences.
    destination.CalculateNeedDistribution();
}

void SimulationProperty::TemporaryRecalculation() {
    MatchNeeds();
    CalculateNeedDistribution();
}

void SimulationProperty::TemporaryRegistration(const std::shared_ptr<SimulationBuilding>& building,
                                               BuildingEvaluatedStatus status) {
    const std::shared_ptr<SimulationBuilding> changed = building;  // the argument may lie in the list
    if (status == BuildingEvaluatedStatus::Addition) buildings.push_back(changed);
    if (status == BuildingEvaluatedStatus::Deletion) {
        // A building that isn't in the list is passed over, and the matching below still runs on
        // the unchanged list.
        if (const auto found = std::ranges::find(buildings, changed); found != buildings.end())
            buildings.erase(found);
    }
    MatchNeeds();
    needDistribution.Evaluate(buildings, changed.get(), status);
}

// --- for developers ---

std::string SimulationProperty::PrintDebugReview() const {
    std::string text = Format("- PROPERTY: '{0}'{1}\n", uniqueId, needPools.empty() ? ": Nothing." : "");
    for (const auto& [id, pool] : needPools) {
        text += Format("-- Need '{0}': Consumed = {1}, Provided = {2}\n", id, pool.NeedConsumed(),
                       pool.NeedProvided());
    }
    return text;
}

std::string SimulationProperty::PrintDebugReviewPerBuilding() const {
    std::string text = "NEED REVIEW PER BUILDING\n\n";
    for (const auto& building : buildings) {
        text += Format("BUILDING {0}, TYPE : {1}\n", building->GetUniqueId(),
                       EnumName(building->BuildingNeedUsage()));
        for (const SimulationNeed& need : building->Needs()) {
            text += Format("Need {0} Current : {1} / {2}\n", need.GetUniqueId(), need.NeedCurrentValue(),
                           need.NeedTotalMaxValue());
        }
        text += "\n" + std::string(61, '-') + "\n";
    }
    return text;
}

}  // namespace Velmora
