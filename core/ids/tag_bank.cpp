/*
 * Translates between text, hashes and tags, and tells whether a tag falls under another. The table
 * file is expanded into Rows, and MakePatterns derives a set of bits for each tag from them while
 * compiling, so that TagMatches only has to test one bit. Names and hashes are found through maps
 * built on first use. A tag's number is its index in all these arrays, so the rows must stand in
 * the order of TagNumber, which is made from the same table file.
 */
#include "core/ids/tag_bank.h"

#include <array>
#include <unordered_map>

#include "engine/base/error.h"
#include "engine/base/format.h"
#include "engine/base/log.h"
#include "engine/base/string_hash.h"

namespace Velmora {

namespace {

constexpr std::size_t TagCount = static_cast<std::size_t>(TagNumber::End);

constexpr std::size_t IndexOf(Tag tag) {
    return static_cast<std::size_t>(tag.number);
}

struct TagRow {
    std::string_view name;
    Tag parent;
    Tag marker;
    bool isMarker = false;
};

constexpr std::array<TagRow, TagCount> MakeRows() {
    using namespace Tags;
    // Fills the parent and marker of marker rows, which have neither. A tag's row gives its parent
    // and may add a marker.
    constexpr Tag NoTag;
    // The empty first row belongs to NoTag, whose number is 0.
    return {{
        {},
#define MARKER(name) {#name, NoTag, NoTag, true},
#define TAG(name, ...) {#name, __VA_ARGS__},
#include "core/ids/tag_table.inc"
#undef TAG
#undef MARKER
    }};
}

constexpr auto Rows = MakeRows();

// One bit for every tag and marker that a tag falls under, itself included.
using TagSet = std::array<std::uint64_t, (TagCount + 63) / 64>;

constexpr std::array<TagSet, TagCount> MakePatterns() {
    std::array<TagSet, TagCount> patterns{};
    for (std::size_t tag = 1; tag < TagCount; ++tag) {
        const std::size_t parent = IndexOf(Rows[tag].parent), marker = IndexOf(Rows[tag].marker);
        // The parent's set is copied below and must be complete by then. A throw while compiling
        // stops the build, so a table in the wrong order never runs.
        if (parent >= tag) throw "A tag must stand after its parent";
        // The copy brings the parent's markers along, so a marker holds for all descendants of the
        // tag that carries it.
        patterns[tag] = patterns[parent];
        // Tag 70, for example, is bit 6 of word 1, as 70 / 64 = 1 and 70 % 64 = 6.
        patterns[tag][tag / 64] |= std::uint64_t{1} << tag % 64;
        if (marker != 0) patterns[tag][marker / 64] |= std::uint64_t{1} << marker % 64;
    }
    return patterns;
}

constexpr auto PatternsOf = MakePatterns();

struct Lookup {
    std::unordered_map<std::string_view, Tag> byName;
    std::unordered_map<std::int32_t, Tag> byHash;
    std::array<std::int32_t, TagCount> hashes{};

    Lookup() {
        for (std::size_t i = 0; i < TagCount; ++i) {
            const Tag tag{static_cast<TagNumber>(i)};
            hashes[i] = StableStringHash(Rows[i].name);
            // Every row gets a hash, but only tags below MasterTag can be looked up. Markers and
            // NoTag do not fall under it and are passed over.
            if (tag == Tags::MasterTag || !TagBank::TagMatches(Tags::MasterTag, tag)) continue;
            if (!byName.emplace(Rows[i].name, tag).second || !byHash.emplace(hashes[i], tag).second) {
                throw KeyError("Two tags share the name or hash of " + std::string(Rows[i].name));
            }
        }
    }
};

const Lookup& TheLookup() {
    static const Lookup& lookup = *new Lookup;  // outlives every static object
    return lookup;
}

template <class Map, class Key>
Tag Find(const Map& map, const Key& key) {
    const auto found = map.find(key);
    // An unknown key gives NoTag, which callers can test as false.
    return found == map.end() ? Tag() : found->second;
}

constexpr bool IsLetter(char c) {
    return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
}
constexpr bool IsLetterOrDigit(char c) {
    return IsLetter(c) || (c >= '0' && c <= '9');
}

void Append(std::string& text, std::string_view part) {
    if (!text.empty()) text += '_';
    text += part;
}

}  // namespace

std::string_view Tag::Name() const {
    return Rows[IndexOf(*this)].name;
}

std::int32_t Tag::Hash() const {
    return TheLookup().hashes[IndexOf(*this)];
}

Tag Tag::Parent() const {
    return Rows[IndexOf(*this)].parent;
}

bool TagBank::TagMatches(Tag pattern, Tag tag) {
    // NoTag on either side gives false: its own set is empty, and bit 0 is set in no other.
    const std::size_t bit = IndexOf(pattern);
    return PatternsOf[IndexOf(tag)][bit / 64] >> bit % 64 & 1;
}

// Climbs until the marker no longer applies or no parent is left. As descendants share the marker,
// a child of a marked tag climbs past that tag too.
Tag TagBank::Get(Tag tag) {
    while (TagMatches(Tags::IReplaceWithParentTag, tag) && tag.Parent()) tag = tag.Parent();
    return tag;
}

Tag TagBank::Get(std::string_view name) {
    return Get(Find(TheLookup().byName, name));
}

Tag TagBank::Get(std::int32_t hash, bool getOriginal) {
    const Tag tag = Find(TheLookup().byHash, hash);
    return getOriginal ? tag : Get(tag);
}

std::string TagBank::ToName(std::span<const Tag> tags, std::string_view name) {
    std::string text;
    for (const Tag tag : tags) Append(text, tag.Name());
    if (!name.empty()) Append(text, name);
    return text;
}

std::string TagBank::Convert(std::string_view text, StaticList10<Tag>& tags) {
    tags.Clear();
    std::string name;
    int surplus = 0;
    // A segment begins with a letter, at the start or after an underscore, and ends before the first
    // character that is neither letter nor digit. All else is dropped.
    for (std::size_t start = 0; start < text.size(); ++start) {
        // In free-x the segment is free; the x follows a dash and not an underscore, so it is
        // dropped.
        if (!IsLetter(text[start]) || (start > 0 && text[start - 1] != '_')) continue;
        std::size_t end = start;
        while (end < text.size() && IsLetterOrDigit(text[end])) ++end;
        const std::string_view segment = text.substr(start, end - start);
        // Known words become tags and the others are joined into the name: Building_Three gives
        // the tag Building and the name Three. Their order relative to each other is not kept.
        if (const Tag tag = Get(segment)) {
            if (tags.Count() == tags.MaxSize())
                ++surplus;
            else
                tags.Add(tag);
        } else {
            Append(name, segment);
        }
        // The character at end is neither letter nor digit, so the loop's own step may skip it. If
        // it is an underscore, the next segment can begin right after it.
        start = end;
    }
    if (surplus > 0) {
        WriteLog(LogSeverity::Error,
                 Format("{0}: Filter only support 10 tags. The last {1} field(s) will be omitted.", text,
                        surplus));
    }
    return name;
}

Tag GetRarityType(int rarity) {
    constexpr Tag rarities[] = {Tags::Rarity1, Tags::Rarity2, Tags::Rarity3, Tags::Rarity4, Tags::Rarity5};
    // Ratings 1 to 5 use places 0 to 4; 0, negative and larger numbers give RarityNone.
    return rarity >= 1 && rarity <= 5 ? rarities[rarity - 1] : Tags::RarityNone;
}

}  // namespace Velmora
