#pragma once

#include <initializer_list>
#include <span>
#include <string>
#include <string_view>

#include "core/containers/static_list.h"
#include "core/ids/tag.h"
#include "core/ids/tag_match_result.h"

namespace Velmora {

// The tags of an id, at most ten, in the order of its text.
class TagContainer {
public:
    TagContainer() = default;

    // The tags of a text; the segments that are none come back as the name.
    TagContainer(std::string_view text, std::string& name);

    static TagContainer Create(std::initializer_list<Tag> tags);

    const StaticList10<Tag>& Tags() const { return tags; }

    // Adds a tag that isn't there yet; an alias adds the tag that it stands for.
    void Add(Tag tag);

    // Adds tags as they are. When they don't all fit it throws and adds none.
    void Add(std::span<const Tag> more);

    // Puts the tags that aliases stand for in their place.
    void FixTags();

    // Grades the candidate's tags; those of the pattern are the general ones.
    static TagMatchResult Match(const TagContainer& pattern, const TagContainer& candidate);
    static TagMatchResult Match(Tag pattern, const TagContainer& candidate);

    // The candidate's tags that fall under one of these.
    TagContainer Filter(const TagContainer& candidate) const;

    // The first of the candidate's tags that falls under the pattern, or nothing.
    static TagContainer Filter(Tag pattern, const TagContainer& candidate);

    // The candidate's tags with the replacement in place of each that falls under the pattern.
    static TagContainer Replace(Tag pattern, Tag replacement, const TagContainer& candidate);

    // The candidate's tags without those that fall under the pattern.
    static TagContainer Remove(Tag pattern, const TagContainer& candidate);

    std::string ToString() const;  // "<Building/Residential>"

    bool operator==(const TagContainer&) const = default;

private:
    StaticList10<Tag> tags;
};

}  // namespace Velmora

template <>
struct std::hash<Velmora::TagContainer> {
    std::size_t operator()(const Velmora::TagContainer& container) const;
};
