/*
 * Tests numbers that steer chance and choice: lower bounds against upper ones, weights, and the
 * city levels that rows are meant for. CheckChances first goes through the rows of a thing,
 * testing the bounds of each and noting which row types have weights or level ranges. Those are
 * then judged type by type, since a sum or a gap shows only when the rows of a type are seen
 * together.
 */
#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "content/compiler/checks/checks.h"

namespace Velmora::Authoring {

// Fields that come in pairs, whatever the row: minLevel and maxLevel, cityLevelMin and cityLevelMax.
static std::string Upper(const std::string& field) {
    // A leading "min" is tried first. Otherwise the first "Min" is replaced where it stands, and
    // what follows it is kept.
    if (field.starts_with("min")) return "max" + field.substr(3);
    const std::size_t place = field.find("Min");
    return place == std::string::npos ? "" : field.substr(0, place) + "Max" + field.substr(place + 3);
}

static void CheckRanges(const Thing& thing, const Row& row, Problems& problems) {
    for (const auto& [field, value] : row.fields.entries) {
        const Node* upper = row.fields.Find(Upper(field));
        if (upper && value.IsNumber() && upper->IsNumber() && value.Number() > upper->Number()) {
            problems.push_back(
                {value.place, fmt::format("{}: {} is above {}", thing.id, field, Upper(field))});
        }
    }
}

static void CheckWeights(const Thing& thing, const std::string& type, const std::string& field,
                         Problems& problems) {
    const std::vector<const Row*> rows = thing.Rows(type);
    double sum = 0;
    for (const Row* row : rows) {
        const double weight = row->Number(field);
        // Written as a negation so that a NaN is reported as well, which would pass a test for
        // weight < 0. The test of the sum below works the same way.
        if (!(weight >= 0))
            problems.push_back({row->PlaceOf(field), thing.id + ": a weight can't be negative"});
        sum += weight;
    }
    if (!rows.empty() && !(sum > 0))
        problems.push_back(
            {rows[0]->fields.place, fmt::format("{}: the weights of {} add up to nothing", thing.id, type)});
}

// Rows that serve a range of city levels each leave none out.
static void CheckLevelRanges(const Thing& thing, const std::string& type, Problems& problems) {
    std::vector<const Row*> rows = thing.Rows(type);
    std::ranges::stable_sort(rows, {}, [](const Row* row) { return row->Number("cityLevelMin"); });
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const double first = rows[i]->Number("cityLevelMin");
        // The first range may start at 1 or lower, and each later one right after the end of the
        // row before it. After 1 to 5, a row from 6 is fine, but one from 7 leaves out level 6.
        if (i == 0 ? first > 1 : first > rows[i - 1]->Number("cityLevelMax") + 1) {
            problems.push_back(
                {rows[i]->PlaceOf("cityLevelMin"),
                 fmt::format("{}: {} leaves out the levels before {}", thing.id, type, first)});
        }
    }
}

void CheckChances(const Book& book, Problems& problems) {
    for (const Thing& thing : book.things) {
        std::map<std::string, std::string> weighted;  // row type and its field of weights
        std::set<std::string> leveled;
        for (const Row& row : thing.rows) {
            CheckRanges(thing, row, problems);
            for (const char* field : {"weight", "fillerWeight"}) {
                if (row.fields.Find(field)) weighted[row.type] = field;
            }
            // One row with both fields is enough to have all rows of its type tested for gaps.
            if (row.fields.Find("cityLevelMin") && row.fields.Find("cityLevelMax")) leveled.insert(row.type);
        }
        for (const auto& [type, field] : weighted) {
            if (type != "AuctionWeights") CheckWeights(thing, type, field, problems);
        }
        for (const char* single : {"BracketDefinition", "DrawData"}) leveled.erase(single);  // one range each
        for (const std::string& type : leveled) CheckLevelRanges(thing, type, problems);
    }
}

}  // namespace Velmora::Authoring
