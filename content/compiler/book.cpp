/*
 * Collects the things of the content text and answers whether an id is known. Read adds to what is
 * there, so it can be called for one file after another; Find and IsVisible see just what has been
 * read so far.
 */
#include "content/compiler/book.h"

#include <fmt/format.h>

#include "core/ids/unique_id.h"

namespace Velmora::Authoring {

std::string CityOf(const std::string& id) {
    // Without an underscore find gives npos, and the whole id is the tag: "AC" stays "AC".
    return id.substr(0, id.find('_'));
}

void Book::Read(const Node& file, Problems& problems) {
    for (const auto& [title, block] : file.entries) {
        if (title == "wanted") {
            wanted.insert(wanted.end(), block.items.begin(), block.items.end());
            continue;
        }
        if (title == "elements" || title == "standing") {
            for (const Node& name : block.items)
                (title == "elements" ? elements : standing).insert(name.text);
            continue;
        }
        if (title == "links" || title.starts_with("kind ") || title.starts_with("values ")) continue;
        std::optional<Thing> thing = kinds.Expand(title, block, problems);
        if (!thing) continue;
        if (const Thing* known = Find(thing->id)) {
            problems.push_back(
                {thing->place, fmt::format("{} stands in {} already", thing->id, known->place.ToString())});
            continue;
        }
        things.push_back(std::move(*thing));
        // The pointer stays valid as more things come in, because a list doesn't move its
        // elements.
        byId[things.back().id] = &things.back();
    }
}

const Thing* Book::Find(const std::string& id) const {
    const auto found = byId.find(id);
    return found == byId.end() ? nullptr : found->second;
}

bool Book::IsVisible(const std::string& id) const {
    if (elements.contains(id) || Find(id)) return true;
    const UniqueId parsed(id);
    // An id counts as a filter only if parsing it gives back the same text.
    return parsed.Type() == UniqueIdType::Filter && parsed.RawValue() == id;
}

}  // namespace Velmora::Authoring
