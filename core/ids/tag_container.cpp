/*
 * Keeps the ordered tags of an id and compares or derives such lists. Text is split by
 * TagBank::Convert, and TagBank::TagMatches decides in each comparison whether a tag falls under a
 * pattern. The functions that filter, replace or remove build a new container and leave the
 * candidate as it was. They write to the new list directly, without resolving aliases or checking
 * for space, since the result never has more tags than the candidate.
 */
#include "core/ids/tag_container.h"

#include "core/ids/tag_bank.h"
#include "engine/base/error.h"
#include "engine/base/format.h"

namespace Velmora {

TagContainer::TagContainer(std::string_view text, std::string& name) {
    name = TagBank::Convert(text, tags);
}

TagContainer TagContainer::Create(std::initializer_list<Tag> tags) {
    TagContainer container;
    for (const Tag tag : tags) container.Add(tag);
    return container;
}

// The duplicate check looks at the tag as given, before its alias is resolved. AtlanticCity is
// therefore not found in a list that holds AC, and adding it twice gives <AC/AC>.
void TagContainer::Add(Tag tag) {
    if (tags.Contains(tag)) return;
    const Tag replacement = TagBank::Get(tag);
    Add({&replacement, 1});
}

void TagContainer::Add(std::span<const Tag> more) {
    // Checked before anything is written, so a refused call leaves the list unchanged: 8 tags plus
    // 3 give a surplus of 1, and none of the 3 is added.
    const int surplus = tags.Count() + static_cast<int>(more.size()) - tags.MaxSize();
    if (surplus > 0) {
        throw ArgumentError(
            Format("Filter only support 10 tags. The last {0} field(s) will be omitted.", surplus));
    }
    tags.AddRange(more);
}

void TagContainer::FixTags() {
    for (int i = 0; i < tags.Count(); ++i) tags.Set(i, TagBank::Get(tags[i]));
}

TagMatchResult TagContainer::Match(const TagContainer& pattern, const TagContainer& candidate) {
    int found = 0;
    for (const Tag wanted : pattern.tags) {
        // Counts pattern tags, not candidate tags, so a single House satisfies both Building and
        // Residential.
        found +=
            std::ranges::any_of(candidate.tags, [&](Tag tag) { return TagBank::TagMatches(wanted, tag); });
    }
    const int wanted = pattern.tags.Count(), present = candidate.tags.Count();
    // Two empty lists pass this line and end as Equal; if just one is empty, the grade is
    // MatchFail.
    if (found == 0 && wanted + present > 0) return TagMatchResultType::MatchFail;
    if (found < wanted) return TagMatchResultType::MatchPartial;
    return wanted == present ? TagMatchResultType::Equal : TagMatchResultType::MatchFull;
}

TagMatchResult TagContainer::Match(Tag pattern, const TagContainer& candidate) {
    if (Filter(pattern, candidate).tags.Count() == 0) return TagMatchResultType::MatchFail;
    return candidate.tags.Count() == 1 ? TagMatchResultType::MatchExact : TagMatchResultType::MatchFull;
}

TagContainer TagContainer::Filter(const TagContainer& candidate) const {
    TagContainer result;
    for (const Tag tag : candidate.tags) {
        const bool isWanted =
            std::ranges::any_of(tags, [&](Tag pattern) { return TagBank::TagMatches(pattern, tag); });
        if (isWanted && !result.tags.Contains(tag)) result.tags.Add(tag);
    }
    return result;
}

TagContainer TagContainer::Filter(Tag pattern, const TagContainer& candidate) {
    TagContainer result;
    const auto found =
        std::ranges::find_if(candidate.tags, [&](Tag tag) { return TagBank::TagMatches(pattern, tag); });
    if (found != candidate.tags.end()) result.tags.Add(*found);
    return result;
}

TagContainer TagContainer::Replace(Tag pattern, Tag replacement, const TagContainer& candidate) {
    TagContainer result;
    for (const Tag tag : candidate.tags)
        result.tags.Add(TagBank::TagMatches(pattern, tag) ? replacement : tag);
    return result;
}

TagContainer TagContainer::Remove(Tag pattern, const TagContainer& candidate) {
    TagContainer result;
    for (const Tag tag : candidate.tags) {
        if (!TagBank::TagMatches(pattern, tag)) result.tags.Add(tag);
    }
    return result;
}

std::string TagContainer::ToString() const {
    std::string text = "<";
    for (const Tag tag : tags) {
        if (text.size() > 1) text += '/';
        text += tag.Name();
    }
    return text + '>';
}

}  // namespace Velmora

std::size_t std::hash<Velmora::TagContainer>::operator()(const Velmora::TagContainer& container) const {
    std::size_t hash = 1;
    // Multiplying at each step makes the result depend on the order of the tags; an empty
    // container gives 1.
    for (const Velmora::Tag tag : container.Tags()) hash = hash * 1021 + std::hash<Velmora::Tag>()(tag);
    return hash;
}
