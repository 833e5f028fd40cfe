/*
 * Works out from the game's model what the robot should do next in the city and where a building
 * can stand. NextWish finds the first unmet objective of the running missions, gathers everything
 * that could be bought, built or upgraded, and picks the best match. Wishes are gathered without
 * regard to the coins at hand; the caller compares the price. SitesFor serves twice: here it rules
 * out buildings without a free place, and for the caller it lists the places to try.
 */
#include "features/tutorials/robot/wishes.h"

#include "engine/app/application.h"
#include "engine/scene/world.h"
#include "simulation/cards/card_inventory_service.h"
#include "simulation/missions/mission_service.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/building/footprint_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/missions/mission_modules.h"
#include "simulation/modules/missions/mission_objective.h"
#include "simulation/narrative/narrative_mission_service_provider.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"

namespace Velmora {

namespace {

Ref<WorldCity> City() {
    return Application::Current().GetWorld().FindFirst<WorldCity>();
}

// The first unmet objective, in the order of the missions and of the objectives within them. Null
// if there is no service or episode, or if everything in progress is met.
const MissionObjective* OpenObjective() {
    const auto service = MissionService::ExistingInstance();
    const auto* episode = service ? service->CurrentEpisode() : nullptr;
    if (!episode) return nullptr;
    for (const GameEntityPtr& mission : (*episode)[MissionStatus::InProgress]) {
        for (const MissionObjective* objective : mission->Require<MissionObjectiveModule>().Objectives()) {
            if (!objective->result.IsMet()) return objective;
        }
    }
    return nullptr;
}

// A card that was already paid for costs nothing to place, which puts it ahead of the priced
// wishes of the same rank.
std::uint64_t PriceOf(const CardModule& card) {
    return card.WasPaidFor() ? 0 : card.ResourcePurchaseRequirements()[CurrencyType::SoftCurrency];
}

std::vector<Wish> AllWishes(const WorldCity& city) {
    std::vector<Wish> wishes;
    for (const auto& [id, lot] : city.GetPropertiesDictionary()) {
        const GameEntityPtr card = lot->Entity();
        // A lot is a wish only if it is unowned, has cells to build on and is unlocked.
        if (!lot->IsPropertyOwned() && !lot->Cells().empty() &&
            card->Require<UnlockabilityModule>().Satisfied())
            wishes.push_back({Wish::Kind::BuyLot, card, PriceOf(card->Require<CardModule>())});
    }
    for (const auto& [id, entity] :
         CardInventoryService::Instance()->FindInventory(city.GetUniqueId())->AllCards()) {
        const auto& card = entity->Require<CardModule>();
        if (!entity->GetModule<FootprintModule>() || card.CopiesCount() < 1 ||
            !entity->Require<UnlockabilityModule>().Satisfied())
            continue;
        const auto& upgrade = entity->Require<UpgradeModule>();
        // A card whose building isn't in the city can be built, given a free site; one that stands
        // there can only be upgraded, given a further level and enough copies.
        if (!city.TryGetBuildingById(id)) {
            if (!SitesFor(*entity).empty()) wishes.push_back({Wish::Kind::Build, entity, PriceOf(card)});
        } else if (!card.HasReachedMaxLevel() && upgrade.HasEnoughCardsToUpgrade(card)) {
            wishes.push_back({Wish::Kind::Upgrade, entity, upgrade.GetCurrencyCost(card, nullptr).finalCost});
        }
    }
    return wishes;
}

// Tells whether fulfilling the wish would advance the objective. The need for supplies is served
// by building any business, whatever the goal names.
bool Serves(const Wish& wish, const MissionObjective& objective) {
    const std::string& verb = objective.TargetVerb().RawValue();
    const UniqueId& card = wish.card->ContentId();
    if (verb == "SupplyNeeds")
        return wish.kind == Wish::Kind::Build && UniqueId::Match(Tags::Business, card).MatchFully();
    // Indexed by Wish::Kind, so the order must follow BuyLot, Build, Upgrade. CollectRent would
    // lie past the end; AllWishes doesn't produce it.
    const char* const verbs[] = {"Purchase", "IsPlaced", "UpgradeToLevel"};
    return verb == verbs[static_cast<int>(wish.kind)] && objective.TargetGoal().Match(card).MatchFully();
}

}  // namespace

// An objective to collect is answered before the city is looked at. Every other path needs a city
// in the scene.
std::optional<Wish> NextWish() {
    const MissionObjective* const objective = OpenObjective();
    if (objective && objective->TargetVerb().RawValue() == "Collect") return Wish{Wish::Kind::CollectRent};
    const std::vector<Wish> wishes = AllWishes(*City());
    if (wishes.empty()) return std::nullopt;
    return std::ranges::min(wishes, {}, [&](const Wish& wish) {
        // Pairs compare their first part first, and false sorts before true. A wish that serves
        // the objective at 900 gives (false, 900) and beats an unrelated one at 100 with (true,
        // 100). Without an objective the first part is true for all, and the price decides.
        return std::pair(!objective || !Serves(wish, *objective), wish.price);
    });
}

std::vector<BuildingSite> SitesFor(const GameEntity& card) {
    const std::vector<Vector2Int>& footprint = card.Require<FootprintModule>().Footprint();
    std::vector<BuildingSite> sites;
    std::vector<Ref<WorldProperty>> lots;
    for (const auto& [id, lot] : City()->GetPropertiesDictionary()) {
        if (lot->IsPropertyOwned()) lots.push_back(lot);
    }
    // A business serves only the houses of its own lot, so lots are filled one after the other.
    std::ranges::stable_sort(lots, std::greater(), &WorldProperty::TotalBuiltTiles);
    for (const Ref<WorldProperty>& lot : lots) {
        for (const WorldCellData& anchor : lot->Cells()) {
            // Each cell is tried as the anchor. A footprint of (0, 0) and (1, 0) at anchor (3, 2)
            // needs (3, 2) and (4, 2) to be empty. The footprint's y runs along the lot's z, and a
            // cell that isn't found lies outside the lot.
            const bool fits = std::ranges::all_of(footprint, [&](const Vector2Int& offset) {
                const WorldCellData* cell =
                    lot->FindCell(anchor.cellPosition + Vector3Int(offset.x, 0, offset.y));
                return cell && cell->cellState == CellState::Empty;
            });
            if (fits) sites.push_back({lot->GetUniqueId(), {anchor.cellPosition.x, anchor.cellPosition.z}});
        }
    }
    return sites;
}

std::vector<UniqueId> LotsWithBuildings() {
    std::vector<UniqueId> lots;
    for (const auto& [id, lot] : City()->GetPropertiesDictionary()) {
        if (lot->IsPropertyOwned() && !lot->Buildings().empty()) lots.push_back(id);
    }
    return lots;
}

}  // namespace Velmora
