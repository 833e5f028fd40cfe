/*
 * Works out how far a player can have come in one city of the book: which cards are open, what
 * level the copies given so far pay for, and the wealth, people and rent that follow. The
 * constructor sets the city levels that the journey there takes, and Complete adds a mission with
 * its reward. The totals keep nothing between calls: they ask Cards, which runs LevelOf and
 * through it IsOpen, so an answer holds only for the missions and levels entered before the call.
 */
#include "content/compiler/checks/story_town.h"

#include <algorithm>

#include "core/ids/unique_id.h"

namespace Velmora::Authoring {

StoryTown::StoryTown(const Book& book, std::string city) : book(book), city(std::move(city)) {
    levels[this->city] = 1;
    ReadWayTo(this->city);
}

// Who has come here has the city levels that the journey wants.
void StoryTown::ReadWayTo(const std::string& destination) {
    const Thing* travel = book.Find(destination + "_TravelAvailable");
    if (!travel) return;
    for (const Row* condition : travel->Rows("ConditionInfo")) {
        const std::string from = condition->Text("targetContext");
        const int wanted = static_cast<int>(condition->Number("targetValue"));
        // Going on only when a level rises ends the walk even if two cities want each other. If
        // this city wants level 5 of A, and A wants level 3 of this city, A rises to 5, this city
        // from 1 to 3, and the next look at A finds 5 and stops.
        if (condition->Text("targetVerb") != "Reach" || levels[from] >= wanted) continue;
        levels[from] = wanted;
        ReadWayTo(from);
    }
}

double StoryTown::Card::At(const Row* row, std::string_view field) const {
    const std::vector<double> values = row ? row->Numbers(field) : std::vector<double>();
    // Levels count from 1, so level 3 reads values[2]. A list shorter than the level gives 0, not
    // its last entry.
    return level <= std::ssize(values) ? values[level - 1] : 0;
}

void StoryTown::Complete(const Thing& mission) {
    completed.insert(mission.id);
    // Only the newest reward can be taken back, so the one before it is forgotten here. Rows for
    // the same card add up: 2 copies and 3 copies are kept as 5.
    lastReward.clear();
    for (const Row* reward : mission.Rows("PackedContent"))
        lastReward[reward->Text("cardUniqueId")] += reward->Number("quantity");
    for (const auto& [id, quantity] : lastReward) copies[id] += quantity;
}

StoryTown StoryTown::BeforeLastReward() const {
    StoryTown before = *this;
    // The mission stays completed and the levels stay reached; only the cards go back. The copy
    // keeps lastReward as well, so asking it for its own BeforeLastReward would subtract the same
    // cards twice.
    for (const auto& [id, quantity] : lastReward) before.copies[id] -= quantity;
    return before;
}

bool StoryTown::IsOpen(const Thing& card) const {
    const std::vector<const Row*> conditions = card.Rows("ConditionInfo");
    const auto isMet = [&](const Row* condition) {
        const std::string verb = condition->Text("targetVerb");
        if (verb == "Reach") {
            const auto reached = levels.find(condition->Text("targetContext"));
            return reached != levels.end() && condition->Number("targetValue") <= reached->second;
        }
        // A verb other than Reach and Complete counts as met, so it can't keep a card closed where
        // all conditions are needed.
        return verb != "Complete" || completed.contains(condition->Text("targetGoal"));
    };
    const Row* together = card.First("ConditionSatisfactionTypeInfo");
    const bool isAnyEnough = together && together->Text("satisfactionType") == "Communicative";
    // A card without conditions is open under all_of, but closed under any_of, which finds nothing
    // that is met.
    return isAnyEnough ? std::ranges::any_of(conditions, isMet) : std::ranges::all_of(conditions, isMet);
}

// The first copy is the building itself, and the others pay for its levels; a lot needs none.
int StoryTown::LevelOf(const Thing& card) const {
    const Row* building = card.First("BuildingInfos");
    if ((!building && !card.First("PropertyInfos")) || !card.id.starts_with(city + "_") || !IsOpen(card))
        return 0;
    if (!building) return 1;
    // A building that stands in the city from the start counts as one more copy.
    double left = (copies.contains(card.id) ? copies.at(card.id) : 0) + book.standing.contains(card.id);
    const Row* prices = card.First("UpgradeCardCostPerLevel");
    const std::vector<double> costs = prices ? prices->Numbers("upgradeCardCostList") : std::vector<double>();
    int level = 0;
    // The first round takes the copy for the building itself, and costs[0] then pays for level 2.
    // With costs of 2 and 4, five copies leave 4 after level 1 and 2 after level 2, too few for
    // the next 4, so the level is 2. Past the end of the list a level costs one copy.
    for (double cost = 1; cost <= left && level < building->Number("maxLevel"); ++level) {
        left -= cost;
        cost = level < std::ssize(costs) ? costs[level] : 1;
    }
    return level;
}

std::vector<StoryTown::Card> StoryTown::Cards(const std::string& filter) const {
    std::vector<Card> cards;
    const Thing* named = book.Find(filter);
    for (const Thing& thing : book.things) {
        // If the filter is the id of a thing, the others get level 0 here without a look at their
        // conditions or copies.
        const int cardLevel = named && named != &thing ? 0 : LevelOf(thing);
        if (cardLevel == 0) continue;
        UniqueId id(thing.id);
        // The tier becomes a tag for the comparison below, so that a filter can ask for it: tier 3
        // adds Rarity3.
        if (const std::string tier = thing.First("BasicInfos")->Text("tier"); tier != "0")
            id.AddTags("Rarity" + tier);
        if (named || filter.empty() || id.Is(UniqueId(filter))) cards.push_back({&thing, cardLevel});
    }
    return cards;
}

double StoryTown::Wealth() const {
    double wealth = 0;
    for (const Card& card : Cards("Building"))
        wealth += card.thing->First("BuildingInfos")->Number("baseWealth") * card.level;
    for (const Card& lot : Cards("Property")) {
        wealth += lot.At(lot.thing->First("PropertyWealthPerLevel"), "wealthList");
        for (const Row* price : lot.thing->Rows("PackedContent")) {
            if (price->Text("cardUniqueId") == "Resource_Soft_Currency") wealth += price->Number("quantity");
        }
    }
    return wealth;
}

double StoryTown::WealthNeededFor(int cityLevel) const {
    for (const Thing& thing : book.things) {
        const Row* step = thing.First("CityLevelData");
        // The wealth that leads to a level stands in the row of the level before it: for level 5
        // this reads the row of level 4.
        if (step && thing.id.starts_with(city + "_") && step->Number("level") == cityLevel - 1)
            return step->Number("totalWealthRequired");
    }
    return 0;
}

double StoryTown::Population() const {
    double people = 0;
    for (const Card& home : Cards("Residential"))
        people += home.At(home.thing->First("BasePopulationPerLevel"), "populationList");
    return people;
}

double StoryTown::RentWithoutSupply() const {
    double rent = 0, factor = 1;
    for (const Card& home : Cards("Residential"))
        rent += home.At(home.thing->First("ResidentialProfitData"), "minProductionPerLevel");
    // Bonuses are added before they multiply the rent: 0.1 and 0.2 give a factor of 1.3.
    for (const Card& lot : Cards("Property"))
        factor += lot.At(lot.thing->First("PropertyRentBonusPerLevel"), "rentBonusList");
    return rent * factor;
}

double StoryTown::Card::Points(const std::string& need) const {
    for (const Row* row : thing->Rows("NeedData")) {
        if (row->Text("needUniqueId") == need) return At(row, "valuePerLevel");
    }
    return 0;
}

int StoryTown::SuppliedHomes(const std::string& homes, const std::string& need, double amount) const {
    double supply = 0;
    for (const Card& business : Cards("Business")) supply += business.Points(need);
    // Each home is held against the whole supply, which is not divided among them. With businesses
    // that give 3 and 4, a home that asks for 5 counts for an amount of 5, but one that asks for 8
    // doesn't count for 8, since min(8, 7) is 7.
    return static_cast<int>(std::ranges::count_if(
        Cards(homes), [&](const Card& home) { return std::min(home.Points(need), supply) >= amount; }));
}

int StoryTown::Upgrades(const std::string& filter) const {
    int upgrades = 0;
    // The first level is the building itself, so a card at level 3 stands for two upgrades.
    for (const Card& card : Cards(filter)) upgrades += card.level - 1;
    return upgrades;
}

}  // namespace Velmora::Authoring
