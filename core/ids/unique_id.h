#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <string_view>

#include "core/ids/tag.h"
#include "core/ids/tag_container.h"
#include "core/ids/tag_match_result.h"

namespace Velmora {

enum class UniqueIdType : std::int32_t {
    None,    // the empty id
    Filter,  // tags only: stands for a category
    Name     // names one piece of content
};

// Less than 0, 0 or more than 0, in the order in which people expect names.
int CompareNames(std::string_view a, std::string_view b);

// Names a piece of content, or a category of it, by tags and a free name: AC_Property_Utility_Electricity.
// Ids are equal when their texts are.
//
// All ids live in one table for the whole run, and a UniqueId only points there: copy and compare freely. Ids
// can be made on any thread.
class UniqueId {
public:
    static const UniqueId Empty;

    UniqueId() = default;

    // Tags move to the front and aliases become what they stand for, so the id's text may differ from the one
    // given.
    explicit UniqueId(std::string_view text);

    // The id with that hash, if it was made before; otherwise the empty id and a warning.
    explicit UniqueId(std::int32_t hash);

    // UniqueId::Create<Tags::Pack, Tags::FTUE>(). The name is taken as it is, even where it spells a tag.
    template <Tag... tags>
        requires(sizeof...(tags) > 0 && sizeof...(tags) <= 10)
    static UniqueId Create(std::string_view name = {}) {
        return Create(TagContainer::Create({tags...}), name);
    }
    static UniqueId Create(const TagContainer& tags, std::string_view name);
    static UniqueId Create(std::string_view text) { return UniqueId(text); }

    const std::string& RawValue() const { return record->rawValue; }
    const std::string& ToString() const { return record->rawValue; }
    const std::string& Name() const { return record->name; }
    void SetName(std::string_view name);
    const TagContainer& GetTagContainer() const { return record->tags; }
    UniqueIdType Type() const;
    bool IsEmpty() const { return record->rawValue.empty(); }

    std::int32_t GetHashCode() const { return record->hash; }  // what saves store
    std::string GetHexHashCode() const;

    // Changing tags. Tags are added as they are, even an alias or one that is there already.
    UniqueId& AddTag(Tag tag);
    UniqueId& AddTags(std::string_view text);  // names in the text don't count
    UniqueId& AddTags(std::span<const Tag> tags);

    // Adds the tag whose name has that hash. An unknown one adds HashFail and returns false.
    bool AddTagWithHash(std::int32_t tagHash, bool getOriginal);

    // Puts the tags that aliases stand for in their place. The text stays, so the id remains the same.
    UniqueId& FixTags();

    // Whether this id belongs to a category: all tags of the category are among its own, or lie below them. A
    // category with a name wants that name too.
    bool Is(const UniqueId& category) const { return category.Match(*this).MatchFully(); }
    bool Is(Tag category) const { return Match(category, *this).MatchFully(); }

    // How well an id matches this one as a pattern; a pattern with a name wants that name. For finer questions
    // than Is.
    TagMatchResult Match(const UniqueId& other) const;
    static TagMatchResult Match(Tag pattern, const UniqueId& other);

    // A nameless id of the other's tags that fall under a tag of this one, or of the first that falls under a
    // tag.
    UniqueId Filter(const UniqueId& other) const;
    static UniqueId Filter(Tag pattern, const UniqueId& other);

    // The other id with a replacement for the tags that fall under a tag, or without them. These can't be
    // found by their hash.
    static UniqueId Replace(Tag pattern, Tag replacement, const UniqueId& other);
    static UniqueId Remove(Tag pattern, const UniqueId& other);
    static UniqueId Remove(const UniqueId& patterns, const UniqueId& other);

    static void ExtractTags(std::string_view text, StaticList10<Tag>& tags);

    static int Compare(const UniqueId& x, const UniqueId& y) {
        return CompareNames(x.RawValue(), y.RawValue());
    }

    // 1 when y has the smaller hash, otherwise -1.
    static int CompareHash(const UniqueId& x, const UniqueId& y) {
        return y.GetHashCode() < x.GetHashCode() ? 1 : -1;
    }

    friend bool operator==(const UniqueId& a, const UniqueId& b) {
        return a.record == b.record ||
               (a.record->hash == b.record->hash && a.record->rawValue == b.record->rawValue);
    }

private:
    struct Record {
        std::string rawValue;
        std::string name;
        TagContainer tags;
        std::int32_t hash = 1;
    };
    friend class UniqueIdTable;
    static const Record emptyRecord;

    explicit UniqueId(const Record* record) : record(record) {}
    static UniqueId Make(const TagContainer& tags, std::string_view name);  // not yet to be found by its hash

    const Record* record = &emptyRecord;
};

}  // namespace Velmora

template <>
struct std::hash<Velmora::UniqueId> {
    std::size_t operator()(const Velmora::UniqueId& id) const {
        return static_cast<std::uint32_t>(id.GetHashCode());
    }
};
