/*
 * Works out which icons an event shows: the need, the building it stands over, the number, the
 * turn and the targets of its trails. Placing, selecting and removing read a finished report, in
 * which the trigger is the building concerned. Arriving and leaving have no such report, so
 * Preview makes one on a scratch lot and Moved reads it. In each case Neighbours picks the
 * buildings at the other end by type. Nothing is kept between calls, and an empty list means that
 * there is nothing to show.
 */
#include "features/citizens/needs/need_effects.h"

#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "world/buildings/visual_building_instance.h"
#include "world/city/need_distribution_report.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_property.h"

namespace Velmora {

namespace {

using Effects = std::vector<NeedEffect>;
using enum GameEntityTypes;

// A building of a report, beside the trigger.
struct Neighbour {
    Ref<WorldBuildingInstance> instance;
    Vector3 position;
    // Points into the report, so a neighbour must not outlive the report it was taken from.
    const BuildingNeedDistribution& record;
};

// Raises the footprint's centre by half of extents.y: with 4 the icon stands 2 higher. Without a
// visual it stays at the footprint. Equal results for the same building matter, as the service
// compares positions to find an icon in the same place.
Vector3 GetBuildingWorldPosition(const WorldBuildingInstance& building) {
    const auto visual = building.Object().Get<VisualBuildingInstance>();
    return building.FootprintCenterWorld() + Vector3(0, visual ? visual->AssetBounds().extents.y / 2 : 0, 0);
}

std::vector<Neighbour> Neighbours(const NeedDistributionReport& report, GameEntityTypes type) {
    std::vector<Neighbour> found;
    for (const auto& [building, record] : report.data) {
        // The trigger is left out even if its type matches, since it would otherwise count as its
        // own neighbour.
        if (building && building != report.buildingTrigger && building->Entity()->Type() == type)
            found.push_back({building, GetBuildingWorldPosition(*building), record});
    }
    return found;
}

// Null if the report has no trigger or no record for it; the callers then show nothing. The
// pointer is valid as long as the report.
const BuildingNeedDistribution* OwnRecord(const NeedDistributionReport& report) {
    const auto own = report.data.find(report.buildingTrigger);
    return !report.buildingTrigger || own == report.data.end() ? nullptr : &own->second;
}

// Gives each need its turn, in the order in which they are first asked for.
class Turns {
public:
    int Of(const UniqueId& need) {
        // The size is read before the insertion, and a known need keeps its number. Asking for A,
        // B, A gives 0, 1, 0.
        return turns.try_emplace(need, static_cast<int>(turns.size())).first->second;
    }

private:
    OrderedMap<UniqueId, int> turns;
};

// Over a business whose goods nobody near it takes, or a decoration without businesses.
Effects Useless(WorldBuildingInstance& building) {
    const Vector3 position = GetBuildingWorldPosition(building);
    // A decoration gets a single icon without a need. A business gets one for each of its goods,
    // in turn, with the value 0.
    if (building.Entity()->Type() == Decoration) return {{0, {}, position, 0}};
    Effects effects;
    for (const SimulationNeed& goods : building.GetValidSimulation()->Needs())
        effects.push_back({static_cast<int>(effects.size()), goods.GetUniqueId(), position, 0});
    return effects;
}

// The icon stands over the business and sends a trail to each home whose value for that need has
// changed.
Effects BusinessPlaced(const NeedDistributionReport& report, const BuildingNeedDistribution& own) {
    Effects effects;
    for (const auto& [need, supply] : own.PreviousNeedValues()) {
        // The turn counts the icons kept so far. If nobody takes B out of A, B and C, then A has
        // turn 0 and C has turn 1, without a pause between them.
        NeedEffect effect{static_cast<int>(effects.size()), need,
                          GetBuildingWorldPosition(*report.buildingTrigger), supply};
        for (const Neighbour& home : Neighbours(report, Residential)) {
            const int* difference = home.record.DiffValues().TryGetValue(need);
            if (difference && *difference != 0)
                effect.targets.push_back(
                    {home.instance, home.position, true, home.record.MaxNeedsReached()[need]});
        }
        if (!effect.targets.empty()) effects.push_back(std::move(effect));
    }
    return effects.empty() ? Useless(*report.buildingTrigger) : effects;
}

// Here the icons stand over the businesses and the trails fly to the new home. Businesses that
// supply the same need share a turn.
Effects ResidentialPlaced(const NeedDistributionReport& report, const BuildingNeedDistribution& own) {
    const NeedTargetLocation home{report.buildingTrigger, GetBuildingWorldPosition(*report.buildingTrigger)};
    Effects effects;
    Turns turns;
    for (const auto& [need, filled] : own.PreviousNeedValues()) {
        // A need of which the home gets nothing has no icon, even if a business on the lot lists
        // it.
        if (filled == 0) continue;
        for (const Neighbour& business : Neighbours(report, Business)) {
            // The number is what the business supplies, not how much of it the home has filled. A
            // need gets its turn only once a supplier is found.
            if (const int* supply = business.record.PreviousNeedValues().TryGetValue(need))
                effects.push_back({turns.Of(need), need, business.position, *supply, {home}});
        }
    }
    return effects;
}

Effects DecorationPlaced(const NeedDistributionReport& report, const BuildingNeedDistribution& own) {
    const int* bonus = own.PreviousNeedValues().TryGetValue(ConstsFilter::ProductionBoost);
    // Without a production boost in its record there is nothing to tell. With a boost but no
    // business to receive it, the icon for a useless building is shown instead.
    if (!bonus) return {};
    NeedEffect effect{0, {}, GetBuildingWorldPosition(*report.buildingTrigger), *bonus};
    // One icon serves the whole lot, with a trail to each business.
    for (const Neighbour& business : Neighbours(report, Business))
        effect.targets.push_back({business.instance, business.position, true});
    if (effect.targets.empty()) return Useless(*report.buildingTrigger);
    return {effect};
}

Ref<WorldBuildingInstance> FindBuildingInList(const WorldProperty& lot, const GameEntity& entity) {
    for (const Ref<WorldBuildingInstance>& building : lot.Buildings()) {
        // The scratch lot knows only simulation buildings. The shared entity, compared by address,
        // leads back to the building in the world.
        if (&*building->Entity() == &entity) return building;
    }
    DebugTools::LogError("Could not find building with Entity {0} in property {1}", entity.ContentId(),
                         lot.LayerBelow()->GetUniqueId());
    return nullptr;
}

// The records of a scratch lot in which the building has come, and perhaps gone again. That lot shares the real
// buildings, so their needs are put back before anybody else can read them.
NeedDistributionReport Preview(WorldBuildingInstance& building, const WorldProperty& lot, bool leaves) {
    const auto& moved = building.GetValidSimulation();
    // The calculation starts from rebuilt needs, not from what the building had at its last place.
    moved->RebuildNeeds();
    SimulationProperty scratch;
    lot.LayerBelow()->CopyBuildingsAndNeighbourhoodTo(scratch);
    scratch.TemporaryRegistration(moved, BuildingEvaluatedStatus::Addition);
    // A building can only go if it has come before. The second step makes the records tell of the
    // loss instead of the gain.
    if (leaves) scratch.TemporaryRegistration(moved, BuildingEvaluatedStatus::Deletion);

    NeedDistributionReport report{.buildingTrigger = &building};
    for (const auto& neighbour : scratch.Buildings()) {
        const auto* record = scratch.NeedDistribution().TryGetNeedDistribution(*neighbour->Entity());
        // The moved building gets no record in this report, so OwnRecord would find none. Moved
        // reads only the neighbours.
        if (!record || neighbour == moved) continue;
        if (const auto instance = FindBuildingInList(lot, *neighbour->Entity()))
            report.data.try_emplace(instance, *record);
    }
    // This undoes the addition, and must come after the records were copied into the report. When
    // the building leaves, the step above has done it already.
    if (!leaves) scratch.TemporaryRegistration(moved, BuildingEvaluatedStatus::Deletion);
    return report;
}

Effects Moved(WorldBuildingInstance& building, const WorldProperty& lot, bool leaves) {
    // The report needs a name of its own, because the neighbours in the loop refer to its records.
    const NeedDistributionReport report = Preview(building, lot, leaves);
    const SimulationBuilding& moved = *building.GetValidSimulation();
    const GameEntityTypes type = building.Entity()->Type();
    Effects effects;
    Turns turns;
    for (const Neighbour& other : Neighbours(report, type == Business ? Residential : Business)) {
        if (type == Business) {
            // The turns are shared by the homes of the lot, so two homes that gain the same need
            // show it at the same time.
            for (const auto& [need, difference] : other.record.DiffValues()) {
                if (difference != 0) effects.push_back({turns.Of(need), need, other.position, difference});
            }
        } else if (type == Residential && !leaves) {
            // A home shows what the businesses could supply for each need it wants. When a home
            // leaves, it takes nothing from them, so no branch applies.
            for (const SimulationNeed& wanted : moved.Needs()) {
                const UniqueId need = wanted.GetUniqueId();
                if (const int* supply = other.record.PreviousNeedValues().TryGetValue(need))
                    effects.push_back({turns.Of(need), need, other.position, *supply});
            }
        } else if (type == Decoration && other.record.HasChanged()) {
            // A bonus of 10 shows as 10 where the decoration arrives and as -10 where it leaves.
            const auto bonus = static_cast<int>(moved.GetDecorationBonus());
            effects.push_back({0, {}, other.position, leaves ? -bonus : bonus});
        }
    }
    // Only an arrival can be useless. For a home an empty list is enough, and a lot that loses
    // nothing shows nothing.
    if (type != Residential && !leaves && effects.empty()) return Useless(building);
    return effects;
}

}  // namespace

Effects NeedEffects::OfPlacing(const NeedDistributionReport& report) {
    const BuildingNeedDistribution* own = OwnRecord(report);
    if (!own) return {};
    const GameEntityTypes type = own->Building()->Type();
    if (type == Business) return BusinessPlaced(report, *own);
    if (type == Residential) return ResidentialPlaced(report, *own);
    // Any type other than the two above is treated as a decoration, and shows nothing if it has no
    // production boost.
    return DecorationPlaced(report, *own);
}

// Always the supply, over the buildings at the other end.
Effects NeedEffects::OfSelecting(const NeedDistributionReport& report) {
    const BuildingNeedDistribution* own = OwnRecord(report);
    if (!own) return {};
    const GameEntityTypes type = own->Building()->Type();
    Effects effects;
    int turn = 0;
    for (const auto& [need, value] : own->PreviousNeedValues()) {
        for (const Neighbour& other : Neighbours(report, type == Business ? Residential : Business)) {
            // A decoration's own value is shown over each business, without a need and in the
            // first turn.
            if (type == Decoration)
                effects.push_back({0, {}, other.position, value});
            else if (const int* theirs = other.record.PreviousNeedValues().TryGetValue(need))
                effects.push_back({turn, need, other.position, type == Business ? value : *theirs});
        }
        // Counts each need of the selected building, even one without an icon. If no neighbour
        // shares B out of A, B and C, the icons have the turns 0 and 2.
        ++turn;
    }
    return effects;
}

// Turns are counted anew for each home. If one home loses A and B and another only B, then B has
// turn 1 over the first and turn 0 over the second.
Effects NeedEffects::OfRemovingBusiness(const NeedDistributionReport& report) {
    Effects effects;
    for (const Neighbour& home : Neighbours(report, Residential)) {
        int turn = 0;
        for (const auto& [need, difference] : home.record.DiffValues()) {
            if (difference != 0) effects.push_back({turn++, need, home.position, difference});
        }
    }
    return effects;
}

Effects NeedEffects::OfRemovingDecoration(const NeedDistributionReport& report) {
    Effects effects;
    for (const Neighbour& business : Neighbours(report, Business)) {
        const auto& differences = business.record.DiffValues();
        effects.push_back(
            {0, {}, business.position, differences.Count() > 0 ? (*differences.begin()).second : 0});
    }
    return effects;
}

Effects NeedEffects::OfArriving(WorldBuildingInstance& building, const WorldProperty& lot) {
    return Moved(building, lot, false);
}

Effects NeedEffects::OfLeaving(WorldBuildingInstance& building, const WorldProperty& lot) {
    return Moved(building, lot, true);
}

}  // namespace Velmora
