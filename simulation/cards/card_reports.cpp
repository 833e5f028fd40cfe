/*
 * Turns the content of one inventory into figures: payloads for a report under evaluation, Reach
 * actions for a card's yields, a badge count and a sum of wealth. The broadcast argument of Fill
 * serves only to pick the overload, and each overload appends to the payloads already in the
 * report. StatsOf feeds both the Reach report and the Reach actions, so the two agree on what a
 * card yields. No state is kept between calls, and the inventory is only read.
 */
#include "simulation/cards/card_reports.h"

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/needs/need_module.h"
#include "simulation/modules/needs/production_modules.h"

namespace Velmora::CardReports {
namespace {

// Something that a card yields at its level.
struct Stat {
    UniqueId id;
    int value;
};

// Needs first.
std::vector<Stat> StatsOf(const GameEntity& entity) {
    // Needs, profit and boost are all read at the card's own level; a module that the card lacks
    // adds no entry.
    const int level = entity.Require<CardModule>().Level();
    std::vector<Stat> stats;
    for (const auto* module : entity.GetAllModulesFromAny<INeedDependent>()) {
        for (const NeedDependency& need : module->GetNeedDependencies()) {
            stats.push_back({need.data->NeedUniqueIdT(), ValueForLevel(*need.data, level)});
        }
    }
    if (const auto* profit = entity.GetModule<ResidentialProfitModule>()) {
        stats.push_back({ConstsFilter::MaxHourlyCurrencyProduction, profit->GetMaxProductionForLevel(level)});
    }
    if (const auto* boost = entity.GetModule<ProductionBoostModule>()) {
        stats.push_back({ConstsFilter::ProductionBoost, ValueForLevel(boost->Data(), level)});
    }
    return stats;
}

}  // namespace

IInventory::Cards PurchasedProperties(const Inventory& inventory) {
    IInventory::Cards purchased;
    for (const GameEntityPtr& entity : inventory.CardPerTypes().at(GameEntityTypes::Property)) {
        if (entity->Require<CardModule>().Purchased()) purchased.push_back(entity);
    }
    return purchased;
}

void Fill(ConditionEvaluationReport& report, const OwnReportBroadcast&, const Inventory& inventory) {
    for (const GameEntityPtr& entity : inventory.FindAll(report.goal)) {
        const auto& card = entity->Require<CardModule>();
        if (!card.Purchased()) continue;
        // A purchased card without copies still counts as one owned: 0 copies report 1, 3 copies
        // report 3.
        report.payloads.emplace_back(report.verb, card.GetExtendedId(), std::max(card.CopiesCount(), 1),
                                     inventory.CityId());
    }
}

void Fill(ConditionEvaluationReport& report, const PurchaseReportBroadcast&, const Inventory& inventory) {
    // The goal is no filter here: each purchased property goes in, with a count of 1 whatever its
    // copies.
    for (const GameEntityPtr& entity : PurchasedProperties(inventory)) {
        const auto& card = entity->Require<CardModule>();
        report.payloads.emplace_back(report.verb, card.GetExtendedId(), 1, inventory.CityId());
    }
}

void Fill(ConditionEvaluationReport& report, const UpgradeToLevelReportBroadcast&,
          const Inventory& inventory) {
    // Cards that aren't purchased are reported too, at the level they have.
    for (const GameEntityPtr& entity : inventory.FindAll(report.goal)) {
        const auto& card = entity->Require<CardModule>();
        report.payloads.emplace_back(report.verb, card.GetExtendedId(), card.Level(), inventory.CityId());
    }
}

// Here the context names the cards.
void Fill(ConditionEvaluationReport& report, const ReachReportBroadcast&, const Inventory& inventory) {
    for (const GameEntityPtr& entity : inventory.FindAll(report.context)) {
        for (const auto& [id, value] : StatsOf(*entity)) {
            if (!report.goal.Match(id).MatchExactly()) continue;
            report.payloads.emplace_back(report.verb, id, value,
                                         entity->Require<CardModule>().GetExtendedId());
            // One payload per card at most: the first stat that matches the goal exactly ends the
            // search, in the order of StatsOf.
            break;
        }
    }
}

void SendCardStatsGameActionMessages(MessageCommunicator& communicator, const GameEntity& entity) {
    const UniqueId& card = entity.Require<CardModule>().GetExtendedId();
    for (const auto& [id, value] : StatsOf(entity)) {
        GameActionMessage::Broadcast<Tags::Reach>(communicator, {id, card}, value);
    }
}

// An unplaced building adds 1 at most, as the comparison becomes an int, while a placed one adds
// its whole token count. An unplaced one with 5 copies and a placed one with 2 tokens give 1 + 2 =
// 3.
int NewBuildingsAndUpgradesCount(const Inventory& inventory) {
    int count = 0;
    for (const GameEntityPtr& entity : inventory.FindAll(ConstsFilter::Building)) {
        const int placed = entity->Require<BuildingModule>().BuildingInstanceCount();
        const auto& card = entity->Require<CardModule>();
        // Copies that pay for no upgrade would keep the badge up for good.
        count +=
            placed > 0 ? entity->Require<UpgradeModule>().GetUpgradeTokenCount(card) : card.CopiesCount() > 0;
    }
    return count;
}

std::uint64_t RemovedBuildingWealth(const Inventory& inventory) {
    std::uint64_t wealth = 0;
    for (const auto& [id, entity] : inventory.AllCards()) {
        const auto* building = entity->GetModule<BuildingModule>();
        // AllCards isn't limited to buildings, hence the null test before the module is asked for
        // its instances.
        if (building && building->BuildingInstanceCount() == 0 &&
            entity->Require<CardModule>().WasPaidFor()) {
            wealth += building->GetWealth();
        }
    }
    return wealth;
}

}  // namespace Velmora::CardReports
