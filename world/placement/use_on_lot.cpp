/*
 * Scores how much the new building of a card would help on a given lot. The score is the rent gain
 * if there is one, measured by registering the building on a scratch copy of the lot and comparing
 * the rent with and without it. If the gain is not positive, a small constant is given when the
 * lot has a building of the matching need usage, otherwise zero.
 */
#include "world/placement/use_on_lot.h"

#include <algorithm>

#include "engine/maths/rounding.h"
#include "simulation/city/simulation_city.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/needs/production_modules.h"
#include "world/city/world_property.h"

namespace Velmora {

namespace {

// Where nobody wants for anything, the next homes may.
constexpr float UseForLaterHomes = 0.5f;

int RentOf(const SimulationProperty& lot, float cityFactor) {
    int rent = 0;
    for (const auto& building : lot.Buildings()) {
        if (building->ProfitModule() && building->IsUnlocked())
            rent += building->ProfitModule()->GetRent(building->Card().Level(),
                                                      building->GetNeedsFilledPercentage());
    }
    // Rounded once on the total, so fractions from the city factor do not pile up per building.
    return Round<int>(cityFactor * static_cast<float>(rent));
}

}  // namespace

int RentGainOnLot(const std::shared_ptr<GameEntity>& card, const WorldProperty& lot) {
    const float factor = lot.LayerBelow()->Neighbourhood()->City()->GetRentBonusFactor();
    const auto building = std::make_shared<SimulationBuilding>();
    building->Init(card, 0);
    SimulationProperty scratch;  // it shares the lot's buildings, which must be left as they were
    lot.LayerBelow()->CopyBuildingsAndNeighbourhoodTo(scratch);
    // Both readings come from the same scratch lot, so they differ only by this building.
    scratch.TemporaryRegistration(building, BuildingEvaluatedStatus::Addition);
    const int with = RentOf(scratch, factor);
    scratch.TemporaryRegistration(building, BuildingEvaluatedStatus::Deletion);
    return with - RentOf(scratch, factor);
}

float UseOnLot(const std::shared_ptr<GameEntity>& card, const WorldProperty& lot) {
    // A gain is a whole number, so even the smallest, 1, ranks above UseForLaterHomes at 0.5.
    if (const int gain = RentGainOnLot(card, lot); gain > 0) return static_cast<float>(gain);
    const NeedUsage served =
        card->Type() == GameEntityTypes::Decoration ? NeedUsage::Provide : NeedUsage::Consume;
    const bool servesAny = std::ranges::any_of(lot.LayerBelow()->Buildings(), [&](const auto& neighbour) {
        return neighbour->BuildingNeedUsage() == served;
    });
    return servesAny ? UseForLaterHomes : 0;
}

}  // namespace Velmora
