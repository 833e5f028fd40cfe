/*
 * Runs the checks of the book and holds two of them: that ids are read back as written and can be
 * told apart, and that links lead somewhere. CheckIds judges the form of each id first and leaves
 * misread ones out of the comparison of tags. CheckLinks gathers the rows of the whole book before
 * it follows a link, so a link may point to something that comes later.
 */
#include <fmt/format.h>

#include <map>
#include <set>

#include "content/compiler/checks/checks.h"
#include "core/ids/tag_bank.h"
#include "core/ids/unique_id.h"

namespace Velmora::Authoring {

// The checks add to the same problems, and what one finds doesn't keep the next from running.
// CheckStories, CheckLevelUnlocks and CheckCapsules aren't run from here and have to be called on
// their own.
void Check(const Book& book, Problems& problems) {
    CheckIds(book, problems);
    CheckLinks(book, problems);
    CheckCards(book, problems);
    CheckCities(book, problems);
    CheckActions(book, problems);
    CheckRewards(book, problems);
    CheckChances(book, problems);
    CheckEvents(book, problems);
    CheckTutorials(book, problems);
}

// Cards get up to two tags more while the game runs.
static constexpr int MostTags = 8;

static void CheckForm(const Thing& thing, Problems& problems) {
    const UniqueId id(thing.id);
    const auto& tags = id.GetTagContainer().Tags();
    const auto problem = [&](const std::string& text) {
        problems.push_back({thing.place, thing.id + ": " + text});
    };

    // The tests below ask the id as UniqueId has read it. If that differs from the text, they
    // would judge another id, so the function ends here.
    if (id.RawValue() != thing.id) return problem("the game reads this id as \"" + id.RawValue() + "\"");
    if (thing.named && id.Type() != UniqueIdType::Name)
        problem("needs a name of its own; all parts of this one are tags");
    if (tags.Count() > MostTags) problem(fmt::format("an id has at most {} tags", MostTags));
    // This concerns ids with a city among their tags. They may begin with the city or with the Ad
    // tag.
    if (id.Is(Tags::CityName) && !TagBank::TagMatches(Tags::CityName, tags[0]) && tags[0] != Tags::Ad)
        problem("the city comes first");
    const bool progress = thing.conditions == "Unlockability" || thing.conditions == "Availability";
    if (progress && thing.First("ConditionInfo") && !id.Is(Tags::ISessionTag))
        problem("its conditions need a city, feature, event, token or promotion in the id");
}

void CheckIds(const Book& book, Problems& problems) {
    std::map<std::int32_t, std::string> hashes;
    std::vector<UniqueId> ids, filters;
    for (const Thing& thing : book.things) {
        CheckForm(thing, problems);
        const UniqueId id(thing.id);
        // emplace keeps the first id of a hash, and later ones are reported against it. Different
        // ids can share a 32-bit hash, and an id that is used twice is caught here as well.
        const auto [known, isNew] = hashes.emplace(id.GetHashCode(), thing.id);
        if (!isNew)
            problems.push_back(
                {thing.place, thing.id + " can't be told from " + known->second + " in saved games"});
        // Past this line an id is spelled just like that of its thing, so the book.Find in the
        // loop below can look up its place by the raw value.
        if (id.RawValue() != thing.id) continue;
        ids.push_back(id);
        if (id.Type() != UniqueIdType::Name) filters.push_back(id);
    }
    // An id of tags alone finds everything that has them.
    for (const UniqueId& filter : filters) {
        for (const UniqueId& id : ids) {
            if (id == filter || !id.Is(filter)) continue;
            // The id of an ad ends with that of the thing that it plays for.
            if (id.RawValue().starts_with("Ad_") && id.RawValue().ends_with(filter.RawValue())) continue;
            problems.push_back(
                {book.Find(id.RawValue())->place,
                 fmt::format("Who asks for {} gets {}, too", filter.RawValue(), id.RawValue())});
        }
    }
    for (const Node& id : book.wanted) {
        if (!book.Find(id.text))
            problems.push_back({id.place, "The game asks for " + id.text + ", which is missing"});
    }
    for (Tag single : {Tags::GameSettings, Tags::BotSettings, Tags::PeepThoughtsFeature}) {
        const Thing* first = nullptr;
        for (const Thing& thing : book.things) {
            if (!UniqueId(thing.id).Is(single)) continue;
            // The first thing with the tag is accepted, and each later one is reported.
            if (first)
                problems.push_back(
                    {thing.place, fmt::format("{}: only one thing may be {}", thing.id, single.Name())});
            first = &thing;
        }
    }
}

void CheckLinks(const Book& book, Problems& problems) {
    std::set<std::pair<std::string, std::string>> rows;
    for (const Thing& thing : book.things) {
        for (const Row& row : thing.rows) rows.emplace(row.type, row.Text("uniqueId"));
    }
    const auto leads = [&](const std::string& id, const std::string& targets) {
        const Thing* named = book.Find(id);
        for (std::size_t start = 0; start < targets.size();) {
            // Targets are parted by spaces, and one that fits is enough. The last word has no
            // space behind it, so the end of the text closes it: "A B" gives A from 0 to 1 and B
            // from 2 to 3, and then start is 4 and the loop ends.
            const std::size_t end = std::min(targets.find(' ', start), targets.size());
            const std::string target = targets.substr(start, end - start);
            // A target is either a row type, of which some row must have this uniqueId, or a kind
            // that the thing with this id belongs to.
            if (rows.contains({target, id}) || (named && book.kinds.Is(named->kind, target))) return true;
            // The word "tags" lets through an id made of tags alone, which needn't be a thing of
            // the book but must read back unchanged.
            if (target == "tags" && UniqueId(id).Type() == UniqueIdType::Filter &&
                UniqueId(id).RawValue() == id)
                return true;
            start = end + 1;
        }
        return false;
    };
    for (const auto& [link, targets] : book.kinds.Links()) {
        const std::size_t dot = link.find('.');
        const std::string type = link.substr(0, dot), field = link.substr(dot + 1);
        for (const Thing& thing : book.things) {
            for (const Row* row : thing.Rows(type)) {
                std::vector<std::string> ids = row->Texts(field);
                // A field may hold a list or a single text, so both are asked for. An empty text
                // is no link and isn't followed.
                if (const std::string id = row->Text(field); !id.empty()) ids.push_back(id);
                for (const std::string& id : ids) {
                    if (!leads(id, targets.text)) {
                        problems.push_back({row->PlaceOf(field), fmt::format("{}: there is no {} \"{}\"",
                                                                             thing.id, targets.text, id)});
                    }
                }
            }
        }
    }
}

}  // namespace Velmora::Authoring
