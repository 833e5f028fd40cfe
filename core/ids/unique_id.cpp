/*
 * Implements ids that point to shared records, each holding a text, a name, tags and a hash. A
 * text is looked up in the process-wide table first; when unknown, it is parsed, turned into a
 * record by Intern and made findable by Store. Records aren't changed after that: an operation
 * that alters an id builds other content and points the id to the record for it. One mutex guards
 * the table, so ids can be made on several threads.
 */
#include "core/ids/unique_id.h"

#include <mutex>
#include <unordered_map>
#include <unordered_set>

#include "core/ids/tag_bank.h"
#include "engine/base/error.h"
#include "engine/base/format.h"
#include "engine/base/log.h"
#include "engine/base/string_hash.h"

namespace Velmora {

// Ready before any other static object, since those may hold ids.
[[gnu::init_priority(101)]] const UniqueId::Record UniqueId::emptyRecord;
constinit const UniqueId UniqueId::Empty;

namespace {

// Lets byText be searched with a string_view without building a std::string; the two hash alike
// for equal characters.
struct TextHash {
    using is_transparent = void;
    std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};

}  // namespace

// Every id of this run, for ever. An id is found by text and by hash once it was stored; the first one with a
// text or a hash keeps it.
class UniqueIdTable {
public:
    using Record = UniqueId::Record;

    static UniqueIdTable& Instance() {
        static UniqueIdTable& table = *new UniqueIdTable;  // outlives every static object
        return table;
    }

    // The pointer stays valid after the lock is released, since records are neither erased nor
    // moved.
    const Record* Find(std::string_view text) {
        std::lock_guard guard(lock);
        const auto found = byText.find(text);
        return found == byText.end() ? nullptr : found->second;
    }

    const Record* Find(std::int32_t hash) {
        std::lock_guard guard(lock);
        const auto found = byHash.find(hash);
        return found == byHash.end() ? nullptr : found->second;
    }

    // The one record with this content.
    const Record* Intern(Record content) {
        if (content.rawValue.empty()) return &UniqueId::emptyRecord;
        // Depends on the text alone, so records that split one text differently into tags and name
        // share a hash.
        content.hash = StableStringHash(content.rawValue) ^ 1;
        std::lock_guard guard(lock);
        // insert keeps an equal record that is already there, and the address is then that one's.
        // Two threads that parse the same text at once thus end with one record.
        return &*records.insert(std::move(content)).first;
    }

    const Record* Store(const Record* record) {
        if (record == &UniqueId::emptyRecord) return record;
        const Record* sameHash;
        {
            std::lock_guard guard(lock);
            const auto [place, isNew] = byText.try_emplace(record->rawValue, record);
            // The entry belongs to another spelling when its record has a different text. Once
            // AtlanticCity_Bar was parsed, that text leads to AC_Bar; an id built with AddTag that
            // really reads AtlanticCity_Bar then takes the entry over.
            const bool wasSpelling = place->second->rawValue != record->rawValue;
            // Until now the text may only have been another spelling of an id.
            if (wasSpelling) place->second = record;
            sameHash = byHash.try_emplace(record->hash, record).first->second;
            // A text that was stored before ends here, so a clash of hashes is logged just once
            // for it.
            if (!isNew && !wasSpelling) return record;
        }
        // The lock is released by now; a log listener that makes an id would otherwise block on a
        // mutex that its own thread holds.
        if (sameHash->rawValue != record->rawValue) {
            WriteLog(LogSeverity::Error,
                     Format("The ids {0} and {1} have the same hash, so saves confuse them",
                            sameHash->rawValue, record->rawValue));
        }
        return record;
    }

    // Remembers what another spelling of an id was parsed to.
    void StoreSpelling(std::string_view text, const Record* record) {
        std::lock_guard guard(lock);
        byText.try_emplace(std::string(text), record);
    }

private:
    struct ContentHash {
        std::size_t operator()(const Record& record) const { return static_cast<std::uint32_t>(record.hash); }
    };
    struct SameContent {
        bool operator()(const Record& a, const Record& b) const {
            return a.rawValue == b.rawValue && a.name == b.name && a.tags == b.tags;
        }
    };

    std::mutex lock;
    std::unordered_set<Record, ContentHash, SameContent> records;  // its elements never move
    std::unordered_map<std::string, const Record*, TextHash, std::equal_to<>> byText;
    std::unordered_map<std::int32_t, const Record*> byHash;
};

namespace {

UniqueIdTable& Table() {
    return UniqueIdTable::Instance();
}

}  // namespace

UniqueId::UniqueId(std::string_view text) {
    if (text.empty()) return;
    if (const Record* known = Table().Find(text)) {
        record = known;
        return;
    }
    std::string name;
    const TagContainer tags(text, name);
    *this = Create(tags, name);
    // Spares the next use of this spelling the parsing: AC_Property_Brown_01 then leads straight
    // to AC_Property_Brown.
    if (record->rawValue != text) Table().StoreSpelling(text, record);
}

UniqueId::UniqueId(std::int32_t hash) {
    if (hash == emptyRecord.hash) return;
    if (const Record* known = Table().Find(hash)) {
        record = known;
        // The table goes on returning the first record stored for a hash, even if its tags include
        // aliases, so they are resolved at each lookup.
        FixTags();
    } else {
        WriteLog(LogSeverity::Warning,
                 Format("Could not load UniqueId with HashCode '{0}' / [{0:X8}]", hash));
    }
}

// The record is shared but not entered under its text or hash. Use Create when a saved hash must
// lead back to the id.
UniqueId UniqueId::Make(const TagContainer& tags, std::string_view name) {
    return UniqueId(Table().Intern({TagBank::ToName(tags.Tags(), name), std::string(name), tags}));
}

UniqueId UniqueId::Create(const TagContainer& tags, std::string_view name) {
    return UniqueId(Table().Store(Make(tags, name).record));
}

void UniqueId::SetName(std::string_view name) {
    *this = Create(record->tags, name);
}

UniqueIdType UniqueId::Type() const {
    if (!record->name.empty()) return UniqueIdType::Name;
    return record->tags.Tags().Count() > 0 ? UniqueIdType::Filter : UniqueIdType::None;
}

std::string UniqueId::GetHexHashCode() const {
    return Format("{0:X}", record->hash);
}

UniqueId& UniqueId::AddTag(Tag tag) {
    return AddTags({&tag, 1});
}

UniqueId& UniqueId::AddTags(std::string_view text) {
    StaticList10<Tag> tags;
    ExtractTags(text, tags);
    return AddTags(tags);
}

UniqueId& UniqueId::AddTags(std::span<const Tag> added) {
    // All tags are checked, and a copy of the list is filled, before the id changes; an exception
    // on the way leaves it as it was.
    for (const Tag tag : added) {
        if (TagBank::TagMatches(Tags::MasterTag, tag)) continue;
        throw ArgumentError(std::string(tag.Name()) +
                            " should be a Velmora.Core.Code.Utils.SystemCore.TagSystem.MasterTag");
    }
    TagContainer tags = record->tags;
    tags.Add(added);
    return *this = Create(tags, record->name);
}

bool UniqueId::AddTagWithHash(std::int32_t tagHash, bool getOriginal) {
    const Tag tag = TagBank::Get(tagHash, getOriginal);
    if (!tag) {
        WriteLog(LogSeverity::Error,
                 Format("Hash code could not be matched to a valid ID '{0}' / '{0:X8}'", tagHash));
    }
    // The id changes in either case; HashFail takes the place of a tag that wasn't found.
    AddTag(tag ? tag : Tags::HashFail);
    return static_cast<bool>(tag);
}

UniqueId& UniqueId::FixTags() {
    TagContainer tags = record->tags;
    tags.FixTags();
    // The text is passed on unchanged and the hash with it, so resolving aliases doesn't alter the
    // number that a save would hold.
    if (tags != record->tags) record = Table().Store(Table().Intern({record->rawValue, record->name, tags}));
    return *this;
}

TagMatchResult UniqueId::Match(const UniqueId& other) const {
    const TagMatchResult tags = TagContainer::Match(record->tags, other.record->tags);
    const bool isNamed = !record->name.empty();
    if (record->name != other.record->name) {
        if (isNamed) return TagMatchResultType::MatchFail;
        return tags.IsEqual() ? TagMatchResultType::MatchExact : tags;
    }
    if (tags == TagMatchResultType::MatchFull) return TagMatchResultType::MatchFullWithName;
    // Sharing the name isn't enough for a pattern that has one: all of its tags must be found too.
    if (tags == TagMatchResultType::MatchPartial && isNamed) return TagMatchResultType::MatchFail;
    return tags;
}

TagMatchResult UniqueId::Match(Tag pattern, const UniqueId& other) {
    return TagContainer::Match(pattern, other.record->tags);
}

UniqueId UniqueId::Filter(const UniqueId& other) const {
    return Create(record->tags.Filter(other.record->tags), {});
}

UniqueId UniqueId::Filter(Tag pattern, const UniqueId& other) {
    return Create(TagContainer::Filter(pattern, other.record->tags), {});
}

UniqueId UniqueId::Replace(Tag pattern, Tag replacement, const UniqueId& other) {
    return Make(TagContainer::Replace(pattern, replacement, other.record->tags), other.record->name);
}

UniqueId UniqueId::Remove(Tag pattern, const UniqueId& other) {
    return Make(TagContainer::Remove(pattern, other.record->tags), other.record->name);
}

UniqueId UniqueId::Remove(const UniqueId& patterns, const UniqueId& other) {
    UniqueId result = other;
    // Each round removes the tags under one pattern and hands the rest to the next; the name of
    // the patterns plays no part.
    for (const Tag pattern : patterns.record->tags.Tags()) result = Remove(pattern, result);
    return result;
}

void UniqueId::ExtractTags(std::string_view text, StaticList10<Tag>& tags) {
    TagBank::Convert(text, tags);
}

}  // namespace Velmora
