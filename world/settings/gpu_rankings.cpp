#include "world/settings/gpu_rankings.h"

#include <zlib.h>

#include "engine/base/bytes.h"
#include "engine/scene/json.h"
#include "schema/message/base64.h"

namespace Velmora {

namespace {

struct GPURankingsStaticData {
    std::string gpu;
    int rank = 0;

    static void Describe(Description& row) {
        row.Add("GPU", &GPURankingsStaticData::gpu);
        row.Add("Rank", &GPURankingsStaticData::rank);
    }
};

struct RankingTable {
    std::vector<GPURankingsStaticData> rows;

    static void Describe(Description& table) { table.Add("Data", &RankingTable::rows); }
};

// A binary object stream that holds one string: a header, the string with its length in groups of seven bits,
// and an end mark.
std::optional<std::string_view> StringInObjectStream(std::string_view bytes) {
    constexpr std::size_t HeaderSize = 17;
    constexpr char Header = 0, ObjectString = 6;
    if (bytes.size() <= HeaderSize || bytes[0] != Header || bytes[HeaderSize] != ObjectString) return {};
    ByteReader reader(bytes.substr(HeaderSize + 1));
    reader.Read<std::int32_t>();  // the object's number
    std::size_t length = 0;
    for (int shift = 0; shift < 35; shift += 7) {
        const auto part = reader.Read<std::uint8_t>();
        length |= std::size_t{part & 0x7Fu} << shift;
        if (part < 0x80) break;
    }
    return reader.ReadBytes(length);
}

std::optional<std::string> Unzip(std::string packed) {
    z_stream stream{};
    if (inflateInit2(&stream, 16 + MAX_WBITS) != Z_OK) return std::nullopt;
    stream.next_in = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_in = static_cast<uInt>(packed.size());
    std::string text;
    int result = Z_OK;
    while (result == Z_OK) {
        char chunk[4096];
        stream.next_out = reinterpret_cast<Bytef*>(chunk);
        stream.avail_out = sizeof(chunk);
        result = inflate(&stream, Z_NO_FLUSH);
        text.append(chunk, sizeof(chunk) - stream.avail_out);
    }
    inflateEnd(&stream);
    return result == Z_STREAM_END ? std::optional(text) : std::nullopt;
}

std::string_view Trim(std::string_view text) {
    constexpr std::string_view Blanks = " \t\r\n";
    const std::size_t first = std::min(text.find_first_not_of(Blanks), text.size());
    return text.substr(first, text.find_last_not_of(Blanks) + 1 - first);
}

}  // namespace

std::string DecodeResourceText(std::string_view bytes) {
    const std::string_view text = StringInObjectStream(bytes).value_or(bytes);
    const std::optional<std::string> packed = FromBase64(Trim(text));
    const std::optional<std::string> plain = packed ? Unzip(*packed) : std::nullopt;
    return plain.value_or(std::string(text));
}

GPURankings ReadGPURankings(const GPURankingsFile& file) {
    RankingTable table;
    ReadJson(DecodeResourceText(file.bytes), table);
    GPURankings rankings;
    for (const GPURankingsStaticData& row : table.rows) {
        if (!rankings.emplace(row.gpu, row.rank).second)
            throw KeyError("The graphics processor '" + row.gpu + "' is ranked twice");
    }
    return rankings;
}

}  // namespace Velmora
