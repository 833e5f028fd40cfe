/*
 * Checks the figures of cards and lots against each other: lists with a value for each level,
 * pairs of lists where one bounds the other, and the footprints of buildings. CheckCards goes
 * through the book twice, because a footprint is measured against the smallest lot of its city,
 * and that is known only after all lots were seen. The helpers share nothing but the problems they
 * add to.
 */
#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "content/compiler/checks/checks.h"

namespace Velmora::Authoring {

// Lists with one entry for each level of a card.
static const std::vector<std::pair<std::string, std::string>> levelLists = {
    {"BasePopulationPerLevel", "populationList"},
    {"NeedData", "valuePerLevel"},
    {"NeighbourhoodUpgradePerLevel", "bonusList"},
    {"ProductionBoostData", "bonusPerLevel"},
    {"PropertyRentBonusPerLevel", "rentBonusList"},
    {"PropertyRentGenerationTimeSpanPerLevel", "rentGenerationTimeSpanList"},
    {"PropertyWealthPerLevel", "wealthList"},
    {"ResidentialProfitData", "maxProductionPerLevel"},
    {"ResidentialProfitData", "minProductionPerLevel"},
    {"UpgradeCardCostPerLevel", "upgradeCardCostList"},
    {"UpgradeCostPerLevel", "upgradeCostList"},
};

// BuildingInfos is asked before PropertyInfos. A result of 0 stands for a card without levels, for
// which CheckCards leaves out CheckLevels.
static int MaxLevel(const Thing& card) {
    for (const char* type : {"BuildingInfos", "PropertyInfos"}) {
        if (const Row* row = card.First(type)) return static_cast<int>(row->Number("maxLevel"));
    }
    return 0;
}

static void CheckLevels(const Thing& card, Problems& problems) {
    const int maxLevel = MaxLevel(card);
    for (const auto& [type, field] : levelLists) {
        for (const Row* row : card.Rows(type)) {
            const std::vector<double> values = row->Numbers(field);
            // The upgrade ceremony also shows what the step after the next will cost.
            const std::size_t wanted = maxLevel + (field == "upgradeCardCostList" ? 1 : 0);
            const auto problem = [&](const std::string& text) {
                problems.push_back({row->PlaceOf(field), fmt::format("{}: {} {}", card.id, field, text)});
            };
            // With a top level of 10, a list needs 10 values and upgradeCardCostList 11.
            // CheckCards calls this only for a top level above 0, so the wanted size can't wrap
            // around to a huge unsigned number.
            if (values.size() != wanted) problem(fmt::format("has {} values, not {}", values.size(), wanted));
            // Zeros further on in the list are let through. The test for an empty list has to come
            // first, as there is no values[0] then.
            if (!values.empty() && values[0] == 0) problem("begins with 0");
            if (std::ranges::any_of(values, [](double value) { return value < 0; })) problem("falls below 0");
        }
    }
}

// Both lists belong to the card; at no level may the second be below the first.
static void CheckPair(const Thing& card, const char* lowerType, const char* lowerField, const char* upperType,
                      const char* upperField, Problems& problems) {
    const Row* lower = card.First(lowerType);
    const Row* upper = card.First(upperType);
    if (!lower || !upper) return;
    const std::vector<double> least = lower->Numbers(lowerField), most = upper->Numbers(upperField);
    // Only levels that both lists have are compared, and equal values are fine. Index 0 is level
    // 1, hence the i + 1 in the text.
    for (std::size_t i = 0; i < std::min(least.size(), most.size()); ++i) {
        if (least[i] <= most[i]) continue;
        problems.push_back({upper->PlaceOf(upperField), fmt::format("{}: {} is below {} at level {}", card.id,
                                                                    upperField, lowerField, i + 1)});
    }
}

static void CheckBuilding(const Thing& building, double smallestLot, Problems& problems) {
    int anchors = 0, cells = 0;
    for (const Row* line : building.Rows("BuildingFootprint")) {
        // An O counts as anchor and as cell, a _ as neither. A line of O, X and _ has one anchor
        // and two cells.
        for (const std::string& cell : line->Texts("footprintBlockList")) {
            if (cell == "O") ++anchors;
            if (cell != "_") ++cells;
        }
    }
    const Place place = building.First("BuildingFootprint")
                            ? building.First("BuildingFootprint")->fields.place
                            : building.place;
    if (anchors != 1) problems.push_back({place, building.id + ": the footprint needs one O"});
    // A smallest lot of 0 means that no lot with a size is known for the city, so there is nothing
    // to compare with.
    if (cells > smallestLot && smallestLot > 0)
        problems.push_back({place, building.id + " is larger than the smallest lot of its city"});
}

void CheckCards(const Book& book, Problems& problems) {
    std::map<std::string, double> smallestLots;
    for (const Thing& thing : book.things) {
        const Row* lot = thing.First("PropertyInfos");
        if (!lot || lot->Number("size") == 0) continue;
        // The first lot of a city sets the starting value. A plain lookup would start at 0, and
        // std::min would leave it there. Lots of 12 and 9 give 9.
        double& smallest = smallestLots.try_emplace(CityOf(thing.id), lot->Number("size")).first->second;
        smallest = std::min(smallest, lot->Number("size"));
    }
    for (const Thing& thing : book.things) {
        if (MaxLevel(thing) > 0) CheckLevels(thing, problems);
        CheckPair(thing, "ResidentialProfitData", "minProductionPerLevel", "ResidentialProfitData",
                  "maxProductionPerLevel", problems);
        CheckPair(thing, "AuctionBidMinPrice", "bidMinimumValue", "AuctionBidContentPrice", "bidContentValue",
                  problems);
        // For a city without lots the lookup adds a 0, which CheckBuilding takes as no limit.
        if (thing.First("BuildingInfos")) CheckBuilding(thing, smallestLots[CityOf(thing.id)], problems);
    }
}

}  // namespace Velmora::Authoring
