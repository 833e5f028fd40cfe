#pragma once

#include <span>
#include <string>
#include <string_view>

#include "core/containers/static_list.h"
#include "core/ids/tag.h"

namespace Velmora {

// The registry of all tags.
class TagBank {
public:
    // Whether a tag falls under a pattern: it is the pattern, descends from it, or carries it as a marker.
    static bool TagMatches(Tag pattern, Tag tag);

    // What takes the tag's place in ids: for an alias such as AtlanticCity its parent, else the tag itself.
    static Tag Get(Tag tag);

    // The tag of that name, or what takes its place. None when there is none.
    static Tag Get(std::string_view name);

    // The tag whose name has that hash; the original even when it is an alias, if asked for.
    static Tag Get(std::int32_t hash, bool getOriginal);

    // The text of an id: the tags' names and then its own, joined by "_".
    static std::string ToName(std::span<const Tag> tags, std::string_view name = {});

    // Cuts a text into segments, fills the list with those that are tags and returns the rest as a name. Texts
    // come from outside too, so tags beyond the tenth are only logged and left out.
    static std::string Convert(std::string_view text, StaticList10<Tag>& tags);
};

// Rarity1 to Rarity5; RarityNone for any other number.
Tag GetRarityType(int rarity);

}  // namespace Velmora
