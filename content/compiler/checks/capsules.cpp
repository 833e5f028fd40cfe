/*
 * Looks for capsules of the store whose promises to a player don't hold. CheckCapsules loads the
 * store's tables, has CheckReplacements compare numbers of cards, and then follows each capsule of
 * a known city from its content lines to their card sets. A StoryTown brought to the level of sale
 * tells which cards are open by then, so it has to reach that level before a set is tested. Tables
 * and references that can't be found are passed over without a report.
 */
#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <set>

#include "content/compiler/checks/checks.h"
#include "content/compiler/checks/story_town.h"

namespace Velmora::Authoring {

namespace {

// A table of the store: rows by their uid, which others also call by their name.
class StoreTable {
public:
    // A missing table, or one without "Data", leaves the rows empty, and Find then answers null to
    // whatever it is asked.
    StoreTable(const std::map<std::string, Node>& tables, const std::string& name) {
        const auto table = tables.find(name);
        const Node* data = table == tables.end() ? nullptr : table->second.Find("Data");
        if (data) rows = data->entries;
    }

    const std::vector<Entry>& Rows() const { return rows; }
    // The first row that fits by key or by name wins. The result points into this table's own
    // rows, so it is good only as long as the table lives.
    const Node* Find(const std::string& reference) const {
        const auto found = std::ranges::find_if(rows, [&](const Entry& row) {
            const Node* name = row.value.Find("Name");
            return row.key == reference || (name && name->text == reference);
        });
        return found == rows.end() ? nullptr : &found->value;
    }

private:
    std::vector<Entry> rows;
};

std::vector<Node> ListOf(const Node& row, std::string_view field) {
    const Node* value = row.Find(field);
    return value ? value->items : std::vector<Node>();
}

// The city level from which on a capsule is on sale.
int LevelOfSale(const Node& capsule, const std::string& city, const StoreTable& requirements) {
    // Without a fitting requirement the capsule is on sale from level 1, and of several the
    // highest counts. For "AC", rows of the type "ACLevel" with 5 and 8 give 8; rows of other
    // types don't matter.
    int level = 1;
    for (const Node& reference : ListOf(capsule, "Requirements")) {
        const Node* requirement = requirements.Find(reference.text);
        if (requirement && requirement->TextOf("RequirementType") == city + "Level")
            level = std::max(level, static_cast<int>(requirement->Find("NumberLow")->Number()));
    }
    return level;
}

// The stars of a set such as "CARDSET_AC_S3_NEW[25]"; 0 without any.
int StarsOf(const std::string& set) {
    // The "_S3" in the example gives 3. The count goes upwards, so a name with two such marks
    // yields the lower one.
    for (int stars = 1; stars <= 5; ++stars) {
        if (set.find(fmt::format("_S{}", stars)) != std::string::npos) return stars;
    }
    return 0;
}

// Besides the stars, a set may want a kind of building: "CARDSET_AC_S3_HOTEL[25]".
bool IsOfItsKind(const Thing& card, const std::string& set) {
    static const std::map<std::string, std::string> kinds = {{"_HOUSE", "_House_"},
                                                             {"_HOTEL", "_Hotel_"},
                                                             {"_BUSINESS", "_Business_"},
                                                             {"_DECORATION", "_Decoration_"}};
    // A mark that the set lacks asks for nothing, so a set without any of the four takes every
    // card. With "_HOTEL" in the set, the card's id needs "_Hotel_".
    return std::ranges::all_of(kinds, [&](const auto& kind) {
        return set.find(kind.first) == std::string::npos || card.id.find(kind.second) != std::string::npos;
    });
}

// The odds name sets by their stars alone. Where all have the same, the screen promises a card instead.
bool HaveOddsThatLookTheSame(const std::vector<Node>& sets) {
    std::set<int> stars;
    for (const Node& set : sets) stars.insert(StarsOf(set.text));
    // Stars of 3, 3 and 4 are two kinds for three sets, so two of them look alike and the result
    // is true. It is false for 3 and 4, which differ, and for 3 and 3, where no odds tell sets
    // apart.
    return stars.size() > 1 && stars.size() < sets.size();
}

// A mission's cards stand in for those of a line, and the screen has promised a number of them.
void CheckReplacements(const std::map<std::string, Node>& store, const StoreTable& capsules,
                       Problems& problems) {
    const StoreTable replacements(store, "GameStoreContentOverrideData");
    for (const auto& [uid, replacement] : replacements.Rows()) {
        const std::size_t cards = ListOf(replacement, "Items").size();
        for (const Node& name : ListOf(replacement, "CardPackNames")) {
            const Node* capsule = capsules.Find(name.text);
            if (!capsule) continue;
            for (const Node& line : ListOf(*capsule, "ItemContent")) {
                // "Name:3" promises three cards, a line without a colon just one. Where no colon
                // is found, substr(0, npos) takes the whole line as the name.
                const std::size_t colon = line.text.find(':');
                if (line.text.substr(0, colon) != replacement.TextOf("ContentName")) continue;
                const std::string promised = colon == std::string::npos ? "1" : line.text.substr(colon + 1);
                // Compared as text, so the number has to be written plainly: "3" fits three items,
                // "03" doesn't.
                if (promised == std::to_string(cards)) continue;
                problems.push_back(
                    {name.place, fmt::format("{} promises {} cards, not {}", name.text, promised, cards)});
            }
        }
    }
}

}  // namespace

void CheckCapsules(const Book& book, const std::map<std::string, Node>& store, Problems& problems) {
    const StoreTable capsules(store, "GameStoreCardPackData"), contents(store, "GameStoreContentData"),
        requirements(store, "GameStoreRequirementsData"), switches(store, "GameStoreConfig");
    CheckReplacements(store, capsules, problems);
    // From the store's names of cities to those that card ids and requirement types begin with.
    // Capsules whose city isn't listed here are skipped.
    const std::map<std::string, std::string> cities = {
        {"AtlanticCity", "AC"}, {"London", "London"}, {"Paris", "Paris"}};
    for (const auto& [uid, capsule] : capsules.Rows()) {
        const auto named = cities.find(capsule.TextOf("City"));
        if (named == cities.end()) continue;
        const std::string& city = named->second;
        // Each capsule gets a town of its own, so the level that one is sold at can't open cards
        // for the next.
        StoryTown town(book, city);
        town.ReachLevel(LevelOfSale(capsule, city, requirements));
        // The first city's players are there before the capsules open.
        const Node* config = switches.Find("Main");
        const Node* opening = config && city == "AC" ? config->Find("CardPackStoreUnlockLevel") : nullptr;
        if (opening) town.ReachLevel(static_cast<int>(opening->Number()));

        for (const Node& line : ListOf(capsule, "ItemContent")) {
            const Node* content = contents.Find(line.text.substr(0, line.text.find(':')));
            if (!content || content->TextOf("RewardType") != "CardGacha") continue;
            const std::vector<Node> sets = ListOf(*content, "Items");
            if (HaveOddsThatLookTheSame(sets)) {
                problems.push_back({line.place, fmt::format("{}: two sets of {} have the same stars",
                                                            capsule.TextOf("Name"), line.text)});
            }
            for (const Node& set : sets) {
                const int stars = StarsOf(set.text);
                // A card has to pass all five tests: it is a building, of this city, with the
                // set's stars as its tier, of the set's kind, and open in the town at the level of
                // sale.
                const auto isInSet = [&](const Thing& card) {
                    return card.First("BuildingInfos") && card.id.starts_with(city + "_") &&
                           card.First("BasicInfos")->Number("tier") == stars && IsOfItsKind(card, set.text) &&
                           town.IsOpen(card);
                };
                // A set without stars in its name can't be matched with a tier and is passed over.
                // For the others, one open card is enough.
                if (stars == 0 || std::ranges::any_of(book.things, isInSet)) continue;
                problems.push_back({line.place, fmt::format("{} is sold before any card of {} is open",
                                                            capsule.TextOf("Name"), set.text)});
            }
        }
    }
}

}  // namespace Velmora::Authoring
