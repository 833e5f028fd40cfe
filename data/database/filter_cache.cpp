/*
 * Writes the cache as one serialized ContentLocalSave followed by a checksum, and uses a file only
 * if its checksum fits. Each filter becomes an entry whose localPath ends in the filter's id and
 * whose localData lists the hashes, parted by semicolons. The unfiltered contents take the same
 * form under a reserved id.
 */
#include "data/database/filter_cache.h"

#include <zlib.h>

#include <charconv>

#include "engine/base/guard.h"
#include "schema/core/content_local_save.h"

namespace Velmora {

namespace {

constexpr std::string_view FileName = "DatabaseServiceFilterCache.protopak";
constexpr std::string_view Folder = "DatabaseService/";
constexpr std::string_view UnfilteredIds = "UnfilteredIds";

// Every tag with its place in the vocabulary.
constexpr std::string_view Vocabulary =
#define MARKER(name) #name ";"
#define TAG(name, ...) #name ":" #__VA_ARGS__ ";"
#include "core/ids/tag_table.inc"
#undef TAG
#undef MARKER
    ;

// Ends the file: a field that the record doesn't have and other readers pass over, with 32 bits.
constexpr char SumField = 15 << 3 | 5;
// One byte for the field's tag, 15 << 3 | 5 = 125, and four for the sum.
constexpr std::size_t SumSize = 5;

uLong AddToSum(uLong sum, std::string_view text) {
    return crc32_z(sum, reinterpret_cast<const Bytef*>(text.data()), text.size());
}

std::string SumOf(std::string_view record) {
    // The sum starts from the vocabulary, so a file written with other tags fails the check even
    // when its bytes are intact.
    static const uLong start = AddToSum(0, Vocabulary);
    const auto sum = static_cast<std::uint32_t>(AddToSum(start, record));
    std::string field(1, SumField);
    // Low byte first, whatever the machine: 0x12345678 is written as 78 56 34 12.
    for (int shift = 0; shift < 32; shift += 8) field += static_cast<char>(sum >> shift);
    return field;
}

std::vector<std::int32_t> ReadHashes(std::string_view text) {
    std::vector<std::int32_t> hashes;
    while (!text.empty()) {
        const std::string_view part = text.substr(0, text.find(';'));
        // The last part has no semicolon behind it, so the cut is capped at what is left.
        // "12;x;-7" yields 12 and -7, because a part that isn't wholly a number is dropped.
        text.remove_prefix(std::min(part.size() + 1, text.size()));
        std::int32_t hash;
        const auto [end, error] = std::from_chars(part.data(), part.data() + part.size(), hash);
        if (error == std::errc() && end == part.data() + part.size()) hashes.push_back(hash);
    }
    return hashes;
}

void AddEntry(ContentLocalSave& save, std::string_view id, const std::vector<std::int32_t>& hashes) {
    ContentInfo info;
    info.localPath = std::string(Folder) + std::string(id);
    info.localVersion = "0.0";
    for (const std::int32_t hash : hashes) {
        if (!info.localData.empty()) info.localData += ';';
        info.localData += std::to_string(hash);
    }
    info.Init();
    save.cachedInfos.insert({info.AppKey(), info});
}

}  // namespace

FilterCache FilterCache::Load() {
    FilterCache cache;
    Guard("loading the filter cache", [&] {
        const Path path = ContentLocalSave::GetCachePath(FileName);
        if (!FileExists(path)) return;
        const std::string file = ReadFile(path);
        // A file of fewer than five bytes leaves an empty record and a rest too short to equal the
        // sum, so it is refused before parsing.
        const std::string_view record =
            std::string_view(file).substr(0, file.size() - std::min(file.size(), SumSize));
        if (SumOf(record) != file.substr(record.size())) return;

        for (const auto& [key, info] : ContentLocalSave::LoadFromBytes(record, path).cachedInfos) {
            // Without a slash, rfind gives npos and adding 1 wraps to 0, so the whole path is
            // taken as the id.
            const std::string id = info.localPath.substr(info.localPath.rfind('/') + 1);
            if (id == UnfilteredIds) {
                cache.unfiltered = ReadHashes(info.localData);
            } else {
                cache.filters[UniqueId(id)] = ReadHashes(info.localData);
            }
        }
    });
    return cache;
}

void FilterCache::Save() const {
    ContentLocalSave save;
    for (const auto& [filter, hashes] : filters) AddEntry(save, filter.RawValue(), hashes);
    AddEntry(save, UnfilteredIds, unfiltered);
    const std::string record = save.Serialize();
    WriteFile(ContentLocalSave::GetCachePath(FileName), record + SumOf(record));
}

}  // namespace Velmora
