/*
 * Predicts what a change to the town would do to rent and missions without touching the town. A
 * plan copies which buildings stand on each owned lot and at which level; Without and WithUpgraded
 * return altered copies, and Score adds up rent and progress from such a list. Only the lists are
 * sketched: free cells are still read from the real lots, so a plan can't tell that a removed
 * building would leave a gap. Objectives are held as plain pointers, so a plan is meant for use at
 * once.
 */
#include "app/player/town_plan.h"

#include <numeric>

#include "app/player/observe.h"
#include "simulation/modules/building/footprint_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/missions/mission_objective.h"
#include "simulation/modules/needs/need_module.h"
#include "simulation/modules/needs/production_modules.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"
#include "world/grid/grid_footprint.h"

namespace Velmora {

namespace {

template <class TModule>
std::span<const NeedDependency> NeedsOf(const GameEntity& card) {
    const auto* module = card.GetModule<TModule>();
    return module ? std::span(module->GetNeedDependencies()) : std::span<const NeedDependency>();
}

// An objective without a goal accepts everything.
bool Covers(const UniqueId& goal, const UniqueId& id) {
    return goal.IsEmpty() || id.Is(goal);
}

// The place where most sides of the building touch a neighbour or the edge: it leaves the largest gaps.
std::optional<Vector3Int> SnuggestCell(const WorldProperty& lot, const GameEntity& card, int rotation) {
    const auto isFree = [&](const Vector3Int& position) { return lot.IsFree(position); };
    const auto& lifted = Observe::City().Lifted();
    std::optional<Vector3Int> best;
    // Starting below zero lets a place without any contact win if there is no better one.
    int mostContacts = -1;
    for (const WorldCellData& cell : lot.Cells()) {
        const Vector3Int& anchor = cell.cellPosition;
        std::vector<Vector3Int> covered;
        for (const Vector2Int& offset : card.Require<FootprintModule>().Footprint())
            covered.push_back(FootprintCell(anchor, offset, rotation));
        if (!std::ranges::all_of(covered, isFree)) continue;
        // A building isn't picked up to be put back.
        if (lifted && lifted->propertyId == lot.GetUniqueId() && lifted->cell == anchor) continue;
        // Covered cells are all free here, so sides between two parts of the building add nothing.
        // A building of two cells in an empty corner, lying along one edge, gets 2 contacts for
        // the corner cell and 1 for the other, 3 in all.
        int contacts = 0;
        for (const Vector3Int& part : covered) {
            for (const Vector3Int side : {Vector3Int(1, 0, 0), {-1, 0, 0}, {0, 0, 1}, {0, 0, -1}})
                contacts += !isFree(part + side);
        }
        // Of equally snug places the first one stays.
        if (contacts <= mostContacts) continue;
        mostContacts = contacts;
        best = anchor;
    }
    return best;
}

}  // namespace

TownPlan::TownPlan() : objectives(Observe::OpenObjectives()) {
    for (const auto& [id, plot] : Observe::City().GetPropertiesDictionary()) {
        if (!plot->IsPropertyOwned() || plot->Cells().empty()) continue;
        Lot& lot = lots.emplace_back(plot);
        for (const auto& building : plot->Buildings())
            lot.buildings.push_back({building->Entity(), building->Entity()->Require<CardModule>().Level()});
    }
}

TownPlan TownPlan::Without(const GameEntityPtr& card) const {
    TownPlan plan = *this;
    for (Lot& lot : plan.lots)
        std::erase_if(lot.buildings, [&](const Building& building) { return building.card == card; });
    return plan;
}

TownPlan TownPlan::WithUpgraded(const GameEntityPtr& card) const {
    TownPlan plan = *this;
    for (Lot& lot : plan.lots) {
        // The comparison adds 1 for the upgraded card and 0 for the rest.
        for (Building& building : lot.buildings) building.level += building.card == card;
    }
    return plan;
}

// Puts the card on one lot at a time, scores the whole town and takes it off again, so each site
// is judged alone. Room isn't checked; SitesFor does that afterwards.
std::vector<TownPlan::Site> TownPlan::WishfulSitesFor(const GameEntityPtr& card) const {
    std::vector<Site> sites;
    TownPlan plan = *this;
    for (Lot& lot : plan.lots) {
        lot.buildings.push_back({card, card->Require<CardModule>().Level()});
        sites.push_back({lot.plot, {0, 0, 0}, 0, plan.Score()});
        lot.buildings.pop_back();
    }
    return sites;
}

std::vector<TownPlan::Site> TownPlan::SitesFor(const GameEntityPtr& card) const {
    std::vector<Site> sites;
    for (const Site& site : WishfulSitesFor(card)) {
        // The unturned building is tried first, and the first rotation that fits ends the search.
        // A lot yields one site at most, and none if neither fits.
        for (const int rotation : {0, BuildingPlacementHandle::ROTATION_STEP}) {
            const auto cell = SnuggestCell(*site.lot, *card, rotation);
            if (!cell) continue;
            sites.push_back({site.lot, *cell, rotation, site.score});
            break;
        }
    }
    // Where it makes no difference, a business goes where there is room for customers, and the rest fills gaps.
    const int roominess = card->GetModule<ProvideNeedModule>() ? 1 : -1;
    // With equal scores and lots of 10 and 4 free tiles, a business sorts by 10 and 4 and gets the
    // larger lot; other buildings sort by -10 and -4 and get the smaller.
    std::ranges::stable_sort(sites, std::greater(), [&](const Site& site) {
        return std::pair(site.score,
                         roominess * (std::ssize(site.lot->Cells()) - site.lot->TotalBuiltTiles()));
    });
    return sites;
}

TownScore TownPlan::Score() const {
    TownScore score;
    for (const Lot& lot : lots) score.rent += RentOf(lot);
    for (const MissionObjective* objective : objectives) score.mission += ProgressOf(*objective);
    return score;
}

int TownPlan::SupplyOf(const Lot& lot, const UniqueId& need) {
    int supply = 0, businesses = 0, boost = 0;
    for (const auto& [card, level] : lot.buildings) {
        if (const auto* decoration = card->GetModule<ProductionBoostModule>())
            boost += ValueForLevel(decoration->Data(), level);
        for (const NeedDependency& provided : NeedsOf<ProvideNeedModule>(*card)) {
            if (provided.data->NeedUniqueIdT() != need) continue;
            supply += ValueForLevel(*provided.data, level);
            ++businesses;
        }
    }
    // Boosts apply once for each provider of the need on the lot. Two providers of 3 and 5 with a
    // boost of 2 supply 8 + 2 * 2 = 12.
    return supply + businesses * boost;
}

double TownPlan::RentOf(const Lot& lot) {
    double rent = 0;
    for (const auto& [card, level] : lot.buildings) {
        const auto* profit = card->GetModule<ResidentialProfitModule>();
        if (!profit) continue;
        int wanted = 0, supplied = 0;
        for (const NeedDependency& need : NeedsOf<ConsumeNeedModule>(*card)) {
            const int points = ValueForLevel(*need.data, level);
            wanted += points;
            // Supply is capped need by need, so plenty of one can't make up for a lack of another.
            // Wanting 4 and 6 with supplies of 10 and 3 gives 4 + 3 = 7 of 10, a share of 0.7.
            // Homes don't use supply up: each one sees all that its lot offers.
            supplied += std::min(points, SupplyOf(lot, need.data->NeedUniqueIdT()));
        }
        // A home without needs gets a share of 0, which also avoids dividing by zero.
        rent += profit->GetRent(level, wanted > 0 ? static_cast<float>(supplied) / wanted : 0);
    }
    return rent;
}

// These verbs ask for so many buildings of a kind, each with so much of something.
double TownPlan::ProgressOf(const MissionObjective& objective) const {
    const std::string& verb = objective.TargetVerb().RawValue();
    // "NeedExchange" names the need first, and the homes as the place.
    const bool isExchange = verb == "NeedExchange", isSupply = isExchange || verb == "SupplyNeeds";
    if (verb != "IsPlaced" && verb != "UpgradeToLevel" && !isSupply) return 0;
    // Values below 1 are raised to 1, as count and amount are divisors further down.
    const double first = std::max(objective.TargetValues().First(), 1.0);
    const double count = isExchange ? 1 : first;
    const double amount = isExchange ? first : std::max(EntryOrDefault(objective.TargetValues(), 1), 1.0);
    const UniqueId buildings = isExchange ? objective.TargetContext() : objective.TargetGoal();
    const UniqueId wanted = isExchange ? objective.TargetGoal() : EntryOrDefault(objective.TargetGoals(), 1);

    std::vector<double> shares;
    for (const Lot& lot : lots) {
        for (const auto& [card, level] : lot.buildings) {
            if (!Covers(buildings, card->Require<CardModule>().GetExtendedId())) continue;
            // For placing and upgrading, the level is what is measured. For supply it starts at 0
            // and adds up the covered needs, each capped at what the home wants.
            int has = isSupply ? 0 : level;
            for (const NeedDependency& need : NeedsOf<ConsumeNeedModule>(*card)) {
                const UniqueId& id = need.data->NeedUniqueIdT();
                if (isSupply && Covers(wanted, id))
                    has += std::min(ValueForLevel(*need.data, level), SupplyOf(lot, id));
            }
            // One that is done is worth more than two halves.
            shares.push_back(std::pow(std::min(has / amount, 1.0), 2));
        }
    }
    std::ranges::sort(shares, std::greater());
    // Cuts off surplus buildings, or fills up with zeros for those still to come, which is why the
    // best are sorted to the front. If 3 are asked for and the shares are 1 and 0.25, the result
    // is 1.25 / 3, about 0.42.
    shares.resize(static_cast<std::size_t>(count));
    return std::accumulate(shares.begin(), shares.end(), 0.0) / count;
}

}  // namespace Velmora
