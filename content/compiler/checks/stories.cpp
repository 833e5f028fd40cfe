/*
 * Plays the story missions of each city on paper and reports goals that can't be met with what the
 * story has given so far. Play sorts the missions by id and hands each to CheckMission with the
 * StoryTown of its city. There the goals are measured by MeasureGoal, the mission is completed,
 * and its rewards are tested against the town as it is then. The town carries its state from one
 * mission to the next, so the order of the missions and of these steps matters.
 */
#include <fmt/format.h>

#include <algorithm>
#include <optional>

#include "content/compiler/checks/checks.h"
#include "content/compiler/checks/story_town.h"

namespace Velmora::Authoring {

namespace {

using Towns = std::map<std::string, StoryTown>;

// A goal falls short when possible is less than wanted. The unit serves only the text of the
// problem.
struct Measure {
    double wanted, possible;
    std::string unit;
};

double Figure(const StoryTown& town, const std::string& name) {
    // Any name but the first two is answered with the rent.
    return name == "Wealth"       ? town.Wealth()
           : name == "Population" ? town.Population()
                                  : town.RentWithoutSupply();
}

// Nothing for goals that only take time or play, such as rent to collect or an auction to win.
std::optional<Measure> MeasureGoal(const Row& objective, const StoryTown& town, double wealthElsewhere) {
    const std::string verb = objective.Text("targetVerb");
    std::vector<std::string> goals = objective.Texts("targetGoal");
    std::vector<double> values = objective.Numbers("targetValue");
    // An objective may have fewer than two names or values. Filled up to two, the missing ones are
    // empty or 0, and the reads below stay within bounds. As goal refers into the vector, the
    // resizing has to come before it.
    goals.resize(2);
    values.resize(2);
    const std::string& goal = goals[0];
    // A missing or zero amount counts as 1, so such a goal still needs something to be there.
    const double amount = std::max(values[0], 1.0);
    // Counts the town's cards that fit the filter and have at least this level. For
    // UpgradeToLevel, values of 2 and 5 ask for two cards at level 5 or above; a least level of 0
    // asks just for enough cards.
    const auto count = [&](const std::string& filter, double leastLevel) {
        const auto counts = [&](const StoryTown::Card& card) { return card.level >= leastLevel; };
        return Measure{amount, static_cast<double>(std::ranges::count_if(town.Cards(filter), counts)),
                       "of " + goal};
    };

    if (verb == "Purchase") return count(goal, 0);
    if (verb == "OwnColor") return count("Property_" + goal, 0);
    // Lots get their levels at the auction house.
    if (verb == "IsPlaced" || verb == "UpgradeToLevel")
        return count(goal, goal.find("Property") == goal.npos ? values[1] : 0);
    if (verb == "SupplyNeeds")
        return Measure{amount, static_cast<double>(town.SuppliedHomes(goal, goals[1], values[1])), "homes"};
    // The amount goes in where SupplyNeeds passes its second value, so it isn't a number of homes
    // here; a single supplied home is enough.
    if (verb == "NeedExchange") {
        const std::string homes = objective.Texts("targetContext")[0];
        return Measure{1, static_cast<double>(town.SuppliedHomes(homes, goal, amount)), "homes"};
    }
    if (verb == "Upgrade" && goal.find("Property") == goal.npos) {
        // What is new since the last reward is the difference of two counts: 7 upgrades now and 4
        // before leave 3. Gain is measured in the same way.
        const int gained = town.Upgrades(goal) - town.BeforeLastReward().Upgrades(goal);
        return Measure{amount, static_cast<double>(gained), "new upgrades of " + goal};
    }
    if (verb == "Gain")
        return Measure{amount, Figure(town, goal) - Figure(town.BeforeLastReward(), goal), "new " + goal};
    if (verb == "CompleteMinigame")
        return Measure{1, static_cast<double>(town.Cards("Property_Utility").size()), "utilities"};
    if (verb != "Reach") return std::nullopt;
    // A city level is turned into the wealth it takes, so that it can be compared with what the
    // town has.
    if (goal == "CityLevel")
        return Measure{town.WealthNeededFor(static_cast<int>(amount)), town.Wealth(), "wealth"};
    if (goal == "Wealth") return Measure{amount, town.Wealth(), "wealth"};
    if (goal == "TotalWealth") return Measure{amount, town.Wealth() + wealthElsewhere, "wealth"};
    if (goal == "Population") return Measure{amount, town.Population(), "people"};
    if (goal == "HourlyCurrencyProduction") return Measure{amount, town.RentWithoutSupply(), "rent"};
    return std::nullopt;
}

// The news about a city's figures has a context of its own; that of a lot has all tags of its city.
bool CountsLotsToo(const Row& objective) {
    const std::string verb = objective.Text("targetVerb"), goal = objective.Texts("targetGoal")[0];
    const bool isFigure = goal == "Wealth" || goal == "Population" || goal == "HourlyCurrencyProduction";
    return isFigure && (verb == "Reach" || verb == "Gain") &&
           std::ranges::count(objective.Texts("targetContext"), "CityObjective") == 0;
}

// The levels of cards are reported for all cities at once.
bool CountsOtherCities(const Book& book, const Row& objective) {
    // A goal that names a thing of the book can't be mistaken for cards of other cities, and one
    // with a context is narrowed down already.
    return objective.Text("targetVerb") == "UpgradeToLevel" && !book.Find(objective.Texts("targetGoal")[0]) &&
           objective.Texts("targetContext")[0].empty();
}

// The part of the game that a goal is played in.
std::string FeatureOf(const std::string& verb, const std::string& goal) {
    static const std::map<std::string, std::string> features = {
        {"ChanceDrummet", "Feature_ChanceDrummet"}, {"CompleteMinigame", "Feature_Services"},
        {"OrvaneReward", "Feature_Orvane"},         {"Stillyard", "Feature_Stillyard"},
        {"TravelToCity", "Feature_Airport"},        {"WinAuction", "Feature_AuctionHouse"}};
    // The verb goes first; the goal is looked up only if the verb has no entry.
    const auto found = features.contains(verb) ? features.find(verb) : features.find(goal);
    return found == features.end() ? "" : found->second;
}

void CheckMission(const Book& book, const Thing& mission, StoryTown& town, const Towns& others,
                  double wealthElsewhere, Problems& problems) {
    for (const Row* objective : mission.Rows("MissionObjectiveInfos")) {
        const Thing* feature =
            book.Find(FeatureOf(objective->Text("targetVerb"), objective->Texts("targetGoal")[0]));
        if (feature && !town.IsOpen(*feature)) {
            problems.push_back(
                {objective->PlaceOf("targetVerb"),
                 fmt::format("{}: {} may still be closed when this begins", mission.id, feature->id)});
        }
        if (CountsLotsToo(*objective)) {
            problems.push_back(
                {objective->PlaceOf("targetVerb"),
                 mission.id + ": without \"in CityObjective\" it hears of each lot instead of the city"});
        }
        if (CountsOtherCities(book, *objective)) {
            problems.push_back({objective->PlaceOf("targetVerb"),
                                fmt::format("{}: without \"in {}\" the cards of other cities count as well",
                                            mission.id, CityOf(mission.id))});
        }
        // A goal may name something of another city.
        const std::string city = CityOf(objective->Texts("targetGoal")[0]);
        // If the goal's city isn't among the others, as in the first pass, when there are none,
        // the mission's own town is measured instead.
        const auto other = city == CityOf(mission.id) ? others.end() : others.find(city);
        const std::optional<Measure> measure =
            MeasureGoal(*objective, other == others.end() ? town : other->second, wealthElsewhere);
        if (measure && measure->possible < measure->wanted) {
            problems.push_back({objective->PlaceOf("targetVerb"),
                                fmt::format("{} needs {} {}, but the story has led to only {}", mission.id,
                                            measure->wanted, measure->unit, measure->possible)});
        }
        // The goals and rewards that follow are judged with this level reached, even if the wealth
        // for it was just reported as too little. Otherwise one shortfall could bring up more
        // problems behind it.
        if (measure && objective->Texts("targetGoal")[0] == "CityLevel")
            town.ReachLevel(static_cast<int>(objective->Numbers("targetValue")[0]));
    }
    // Goals are measured before this and rewards tested after it, so that the rewards meet the
    // town as the finished mission leaves it.
    town.Complete(mission);

    bool hasCurrency = false;
    for (const Row* reward : mission.Rows("PackedContent")) {
        const Thing* given = book.Find(reward->Text("cardUniqueId"));
        if (!given) continue;
        // One reward whose id begins with "Resource_" is enough. Those that the book doesn't have
        // were skipped above and don't count.
        hasCurrency |= given->id.starts_with("Resource_");
        if (!town.IsOpen(*given)) {
            problems.push_back(
                {reward->PlaceOf("cardUniqueId"),
                 fmt::format("{}: {} is still locked when this is given", mission.id, given->id)});
        }
    }
    if (!hasCurrency) problems.push_back({mission.place, mission.id + " gives no currency"});
}

// Plays every city's story to its end; `others` are the cities as they stand then.
Towns Play(const Book& book, const Towns& others, Problems& problems) {
    std::map<std::string, const Thing*> missions;  // their ids sort in the order of the story
    for (const Thing& thing : book.things) {
        if (book.kinds.Is(thing.kind, "storyMission")) missions[thing.id] = &thing;
    }
    std::map<std::string, double> wealthElsewhere;
    for (const auto& [city, town] : others) {
        // Each town's wealth is added to all cities but its own. With 10, 20 and 30, the first
        // city gets 50, the second 40 and the third 30.
        for (const auto& [other, unused] : others)
            wealthElsewhere[other] += other == city ? 0 : town.Wealth();
    }
    Towns towns;
    for (const auto& [id, mission] : missions) {
        const std::string city = CityOf(id);
        // The town is built at the first mission of its city; later missions find it as the
        // earlier ones left it.
        StoryTown& town = towns.try_emplace(city, book, city).first->second;
        CheckMission(book, *mission, town, others, wealthElsewhere[city], problems);
    }
    return towns;
}

}  // namespace

void CheckStories(const Book& book, Problems& problems) {
    // A goal for all cities together needs to know how far the other stories lead.
    Problems ofFirstPass;
    // The inner call runs first and has no other cities to look at, so its shortfalls may be false
    // and are dropped with ofFirstPass. The outer one measures against the towns at the end of
    // their stories, and its problems are the ones reported.
    Play(book, Play(book, {}, ofFirstPass), problems);
}

}  // namespace Velmora::Authoring
