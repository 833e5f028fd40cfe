/*
 * Checks how the levels of each city follow one another and what they give. CheckLevelUnlocks
 * compares the cards that a level lists with those that open at it, while CheckCities tests the
 * order of the levels, the wealth they ask for and what they pay out. Both rest on OpensWith and
 * IsPresented, which decide what a level opens and what is shown for it. CheckCities depends on
 * the order of the book, as a level's number must fit its place among those of its city.
 */
#include <fmt/format.h>

#include <map>
#include <set>

#include "content/compiler/checks/checks.h"

namespace Velmora::Authoring {

// Whether a card opens with this level of the city, and waits for nothing else.
static bool OpensWith(const Thing& card, const std::string& city, double level) {
    // A card with a second condition doesn't count, even if one of the two is this level, since
    // the level alone wouldn't open it.
    const std::vector<const Row*> conditions = card.Rows("ConditionInfo");
    return conditions.size() == 1 && conditions[0]->Text("targetContext") == city &&
           conditions[0]->Number("targetValue") == level;
}

// Cards, and the parts of the game that have a name. A landmark is presented by its lot.
static bool IsPresented(const Book& book, const Thing& thing) {
    // A FeatureCeremony row settles the matter by the thing's kind, and its UpgradeInfos are no
    // longer asked for.
    if (thing.First("FeatureCeremony"))
        return book.kinds.Is(thing.kind, "feature") && !book.kinds.Is(thing.kind, "plainFeature");
    return thing.First("UpgradeInfos") && !thing.First("LandmarkInfos");
}

// A level presents just what it opens.
static void CheckUnlocks(const Book& book, const Thing& step, const std::string& city, double level,
                         Problems& problems) {
    std::set<std::string> listed;
    for (const Row* row : step.Rows("PackedContent")) listed.insert(row->Text("cardUniqueId"));
    for (const Thing& card : book.things) {
        if (!IsPresented(book, card)) continue;
        // Listed and opened, or neither of the two, is right; the mixed cases are the problems.
        // Listed ids that aren't presented cards, such as currency, are left to CheckCities.
        if (listed.contains(card.id) == OpensWith(card, city, level)) continue;
        problems.push_back(
            {card.place,
             fmt::format("{} {} the unlocks of {}", card.id,
                         listed.contains(card.id) ? "doesn't belong in" : "is missing in", step.id)});
    }
}

// The wealth of the lots that a city is given when it reaches a level.
static double GiftedWealth(const Book& book, const std::string& city, double level) {
    double wealth = 0;
    for (const Thing& lot : book.things) {
        const Row* values = lot.First("PropertyWealthPerLevel");
        if (!values || values->Numbers("wealthList").empty() || !OpensWith(lot, city, level)) continue;
        // A lot counts with the wealth of its first level, and the soft currency in its
        // PackedContent is added. A list that starts with 100 and a quantity of 20 make 120.
        wealth += values->Numbers("wealthList")[0];
        for (const Row* price : lot.Rows("PackedContent")) {
            if (price->Text("cardUniqueId") == "Resource_Soft_Currency") wealth += price->Number("quantity");
        }
    }
    return wealth;
}

void CheckLevelUnlocks(const Book& book, Problems& problems) {
    for (const Thing& step : book.things) {
        if (const Row* data = step.First("CityLevelData"))
            CheckUnlocks(book, step, CityOf(step.id), data->Number("level"), problems);
    }
}

void CheckCities(const Book& book, Problems& problems) {
    std::map<std::string, std::vector<const Thing*>> levels;
    for (const Thing& thing : book.things) {
        // The steps keep the order of the book and aren't sorted, so that a level out of place
        // shows up below.
        if (thing.First("CityLevelData")) levels[CityOf(thing.id)].push_back(&thing);
    }
    for (const auto& [city, steps] : levels) {
        double before = 0;
        for (std::size_t i = 0; i < steps.size(); ++i) {
            const Thing& step = *steps[i];
            const Row& data = *step.First("CityLevelData");
            const double wealth = data.Number("totalWealthRequired");
            const auto problem = [&](const std::string& text) {
                problems.push_back({step.place, step.id + ": " + text});
            };

            if (data.Number("level") != i + 1) problem(fmt::format("here stands level {}", i + 1));
            // Up to the last level, the wealth has to grow. If the level before ends at 100 and
            // this one at 150, gifts worth 50 on reaching it would complete it at once. The first
            // level has none before it and is spared that test.
            if (i + 1 == steps.size()) {
                if (wealth != 0) problem("the last level has no end, so its wealth is 0");
            } else if (wealth <= before) {
                problem("needs more wealth than the level before");
            } else if (i > 0 && before + GiftedWealth(book, city, i + 1) >= wealth) {
                problem("its gifts alone complete it");
            }
            for (const Row* reward : step.Rows("PackedContent")) {
                const std::string id = reward->Text("cardUniqueId");
                // What the level opens is only presented.
                const Thing* card = book.Find(id);
                if (card && IsPresented(book, *card)) continue;
                if (id != "Resource_Soft_Currency" && id != "Resource_Hard_Currency")
                    problem("a city level pays out soft and hard currency only");
            }
            before = wealth;
        }
    }
}

}  // namespace Velmora::Authoring
