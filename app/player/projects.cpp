/*
 * Chooses the next purchase, upgrade or move in the present city. NextCityProject gathers
 * candidates for lots and buildings, adds moves that free a lot if no candidate serves the
 * mission, strikes out what is ruled out for now, and ranks the rest. Buildings are judged with a
 * TownPlan: each change is scored on a sketch and compared with the score of the town as it
 * stands. Nothing is carried out or remembered here, so each call starts from the current state of
 * cards, missions and coins.
 */
#include "app/player/projects.h"

#include "app/player/observe.h"
#include "app/player/town_plan.h"
#include "core/ids/consts_filter.h"
#include "simulation/cards/card_inventory_service.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/missions/mission_objective.h"
#include "simulation/modules/property/property_module.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"

namespace Velmora {

namespace {

using Kind = CityProject::Kind;

// A building with a base wealth of 100 that lifts the town's rent from 50 to 80 is worth 100 + 2 *
// 30 = 160.
constexpr double HoursOfRent = 2;
// At a rent of 1000 a move that doesn't help the mission has to bring more than 1040. Smaller
// gains leave the building where it is.
constexpr double WorthMoving = 0.04;  // of the city's rent
// Mission scores are sums of floating point shares, so a difference up to this size counts as
// none.
constexpr double Noticeable = 1e-6;

const auto& CardsOfCity() {
    return CardInventoryService::Instance()->FindInventory(Observe::City().GetUniqueId())->AllCards();
}

// Discounts are left out: they may have run out by the time of the tap.
std::optional<std::uint64_t> UpgradePrice(const GameEntity& entity) {
    const auto& card = entity.Require<CardModule>();
    const auto& upgrade = entity.Require<UpgradeModule>();
    // No price means that cards are missing. That is different from a price of 0, which is an
    // upgrade for free.
    if (!upgrade.HasEnoughCardsToUpgrade(card)) return std::nullopt;
    return upgrade.GetCurrencyCost(card, nullptr).finalCost;
}

void AddLotProjects(std::vector<CityProject>& projects) {
    for (const auto& [id, lot] : Observe::City().GetPropertiesDictionary()) {
        const GameEntityPtr entity = lot->Entity();
        if (!entity->Require<UnlockabilityModule>().Satisfied()) continue;
        const auto& card = entity->Require<CardModule>();
        const double wealth = entity->Require<PropertyModule>().GetWealth(1);
        if (!lot->IsPropertyOwned()) {
            if (card.CopiesCount() < card.CardPurchaseRequirement()) continue;  // its deed is missing
            // The doubled sum favours new lots over most spending of equal price: with a price of
            // 500 and a wealth of 100 the worth is 1200, or about 2.4 for each coin.
            const std::uint64_t price = PurchasePrice(card);
            const bool isAskedFor = IsAskedFor("Purchase", card) || IsAskedFor("OwnColor", card);
            projects.push_back({Kind::BuyLot, entity, price, isAskedFor, 2 * (price + wealth)});
        } else if (const auto price = UpgradePrice(*entity)) {
            projects.push_back(
                {Kind::UpgradeLot, entity, *price, IsAskedFor("UpgradeToLevel", card), wealth});
        }
    }
}

// Compares the town as it stands with one sketch for each possible change. Cards that don't stand
// in the city can be built; those that do can be upgraded, moved, or both, as separate candidates.
void AddBuildingProjects(std::vector<CityProject>& projects) {
    const WorldCity& city = Observe::City();
    const TownPlan plan;
    const TownScore now = plan.Score();
    const auto add = [&](Kind kind, const GameEntityPtr& card, std::uint64_t price, const TownScore& then,
                         bool isAskedFor = false) {
        // A move leaves the building's own wealth as it was, so only the change in rent counts for
        // it.
        const double wealth = kind == Kind::Move ? 0 : card->Require<BuildingModule>().GetBaseWealth();
        projects.push_back({kind, card, price, isAskedFor || then.mission > now.mission + Noticeable,
                            wealth + HoursOfRent * (then.rent - now.rent)});
    };

    for (const auto& [id, entity] : CardsOfCity()) {
        const auto& card = entity->Require<CardModule>();
        if (!entity->GetModule<BuildingModule>() || !entity->Require<UnlockabilityModule>().Satisfied())
            continue;
        const Ref<WorldBuildingInstance> building = city.TryGetBuildingById(id);
        if (!building) {
            if (card.CopiesCount() < 1) continue;
            const auto sites = plan.SitesFor(entity);
            // Sites come best first, so the front one decides. Scores compare the mission before
            // the rent. A dear building has to improve the town, while others are built even if
            // they bring nothing yet.
            if (!sites.empty() && (sites.front().score > now || !IsDear(*entity)))
                add(Kind::Build, entity, PurchasePrice(card), sites.front().score);
            continue;
        }
        if (!building->Property()->IsPropertyOwned()) continue;
        if (const auto price = UpgradePrice(*entity))
            add(Kind::Upgrade, entity, *price, plan.WithUpgraded(entity).Score(),
                IsAskedFor("Upgrade", card));

        // The building is taken out of the sketch first, or it would count twice at its new site.
        // Staying on the same lot is among the sites too, and as it scores about the same as now,
        // it leads to no move below unless one is asked for.
        const auto sites = plan.Without(entity).SitesFor(entity);
        if (sites.empty()) continue;
        const TownScore& moved = sites.front().score;
        // The mission wants the move itself, whatever it does to the rent. The worth may be
        // negative, so of several such moves the one that loses least rent ranks highest.
        if (IsAskedFor("Move", card) || IsAskedFor("Remove", card))
            projects.push_back({Kind::Move, entity, 0, true, moved.rent - now.rent});
        else if (moved.mission > now.mission + Noticeable ||
                 (moved.mission > now.mission - Noticeable && moved.rent > now.rent * (1 + WorthMoving)))
            add(Kind::Move, entity, 0, moved);
    }
}

// The lot on which some building would serve the mission if it fitted; of several the one with most room.
Ref<WorldProperty> LotInTheWay(const TownPlan& plan) {
    const double now = plan.Score().mission;
    const auto room = [](const WorldProperty& lot) {
        return std::ssize(lot.Cells()) - lot.TotalBuiltTiles();
    };
    Ref<WorldProperty> best;
    for (const auto& [id, entity] : CardsOfCity()) {
        if (!entity->GetModule<BuildingModule>() || entity->Require<CardModule>().CopiesCount() < 1 ||
            !entity->Require<UnlockabilityModule>().Satisfied())
            continue;
        // A card that already stands somewhere is taken out of the sketch first, so that it isn't
        // counted at two places.
        for (const TownPlan::Site& site : plan.Without(entity).WishfulSitesFor(entity)) {
            if (site.score.mission > now + Noticeable && (!best || room(*site.lot) > room(*best)))
                best = site.lot;
        }
    }
    return best;
}

// Offers to move buildings off the lot that the mission needs. A building stays if the mission
// score drops without it, if its supplies are asked for, or if no other lot has a place for it.
// The worth is its number of tiles, so the largest goes first.
void AddMovesThatMakeRoom(std::vector<CityProject>& projects) {
    const TownPlan plan;
    const Ref<WorldProperty> lot = LotInTheWay(plan);
    if (!lot) return;
    for (const auto& building : lot->Buildings()) {
        const TownPlan without = plan.Without(building->Entity());
        const bool isWanted = without.Score().mission < plan.Score().mission - Noticeable ||
                              IsAskedFor("SupplyNeeds", building->Entity()->Require<CardModule>());
        const auto isElsewhere = [&](const TownPlan::Site& site) { return site.lot != lot; };
        if (!isWanted && std::ranges::any_of(without.SitesFor(building->Entity()), isElsewhere))
            projects.push_back(
                {Kind::Move, building->Entity(), 0, true, double(building->TilesCount()), true});
    }
}

// An objective to reach an amount of coins would be set back by spending them.
bool IsSavingUp() {
    const MissionObjective* const reach = Observe::OpenObjective("Reach");
    return reach && reach->TargetGoal() == ConstsFilter::ResourceSoftCurrency;
}

}  // namespace

std::uint64_t PurchasePrice(const CardModule& card) {
    return card.WasPaidFor() ? 0 : card.ResourcePurchaseRequirements()[CurrencyType::SoftCurrency];
}

bool IsAskedFor(std::string_view verb, const CardModule& card) {
    return std::ranges::any_of(Observe::OpenObjectives(), [&](const MissionObjective* objective) {
        return objective->TargetVerb().RawValue() == verb && card.GetExtendedId().Is(objective->TargetGoal());
    });
}

// A building that was paid for has a price of 0 and so is never dear, however many stars it has.
bool IsDear(const GameEntity& card) {
    constexpr int Stars = 4;
    return PurchasePrice(card.Require<CardModule>()) > 0 && card.Require<InfoModule>().Tier() >= Stars;
}

PricesInCity PricesOfAllThatIsOpen() {
    PricesInCity prices;
    const auto add = [&](std::uint64_t price) {
        prices.sum += price;
        prices.highest = std::max(prices.highest, price);
    };
    for (const auto& [id, entity] : CardsOfCity()) {
        const auto& card = entity->Require<CardModule>();
        if (!entity->Require<UnlockabilityModule>().Satisfied()) continue;
        const bool isBuilding = entity->GetModule<BuildingModule>() != nullptr;
        // A building counts as present when it stands in the city, a lot when its card was
        // purchased. Lots still to be bought add nothing.
        if (isBuilding ? bool(Observe::City().TryGetBuildingById(id)) : card.Purchased())
            add(UpgradePrice(*entity).value_or(0));
        else if (isBuilding && card.CopiesCount() > 0)
            add(PurchasePrice(card));
    }
    return prices;
}

std::optional<CityProject> NextCityProject(const std::vector<GameEntityPtr>& notToMove) {
    std::vector<CityProject> projects;
    AddLotProjects(projects);
    AddBuildingProjects(projects);
    // If a candidate already serves the mission, there is no need to clear a lot. Moves that make
    // room count as serving it themselves, so they outrank other projects once they are added.
    if (std::ranges::none_of(projects, &CityProject::servesMission)) AddMovesThatMakeRoom(projects);
    std::erase_if(projects, [&](const CityProject& project) {
        return project.kind == Kind::Move && std::ranges::count(notToMove, project.card) > 0;
    });
    // Free projects stay, since they don't touch the savings, and so does what the mission asks
    // for.
    if (IsSavingUp())
        std::erase_if(projects,
                      [](const CityProject& project) { return project.price > 0 && !project.servesMission; });
    // The maximum of an empty range is undefined, so this has to come before the ranking.
    if (projects.empty()) return std::nullopt;

    const std::uint64_t coins = Observe::Number("coins");
    // The tuple is compared from left to right: a mission project that the coins cover, a free
    // lot, a mission project to save up for, then anything affordable. Ties go to the highest
    // worth per coin, or to the lowest price if the coins don't suffice. With 100 coins, a worth
    // of 500 for 99 coins gives 500 / 100 = 5 and loses to a free move worth 8. The added 1 keeps
    // a price of 0 from dividing by zero.
    return std::ranges::max(projects, {}, [&](const CityProject& project) {
        const bool isGift = project.kind == Kind::BuyLot && project.price == 0;
        const bool isAffordable = project.price <= coins;
        const double price = static_cast<double>(project.price);
        return std::tuple(project.servesMission && isAffordable, isGift, project.servesMission, isAffordable,
                          isAffordable ? project.worth / (price + 1) : -price);
    });
}

}  // namespace Velmora
