/*
 * Wraps text for storage in two ways, as base64 over gzip and as a binary stream around one
 * string, and undoes both. Packing trims, compresses and encodes; unpacking runs these steps
 * backwards and then brings the result to UTF-8. DecodeResourceText chains the two readers,
 * envelope first, and keeps its input where a wrapping is absent. The functions share no state,
 * and text that can't be unpacked comes back as an empty optional.
 */
#include "data/packing/packed_text.h"

#include <zlib.h>

#include "engine/base/bytes.h"
#include "engine/base/guard.h"
#include "engine/base/text.h"
#include "schema/message/base64.h"

namespace Velmora {

namespace {

// Adding 16 to the window bits tells zlib to write and expect a gzip header and trailer instead of
// its own.
constexpr int GzipWindow = 16 + MAX_WBITS;
// A few kilobytes of gzip can hold gigabytes.
constexpr std::size_t LargestText = 32 << 20;

// One record byte and four 32-bit numbers, 1 + 4 * 4 = 17, so the string's record byte lies at
// index 17.
constexpr std::size_t HeaderSize = 17;
constexpr std::uint8_t HeaderRecord = 0x00, StringRecord = 0x06, EndRecord = 0x0B;

std::string Zip(std::string text) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_BEST_COMPRESSION, Z_DEFLATED, GzipWindow, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw Error("Compression could not start");
    const AtScopeEnd end([&] { deflateEnd(&stream); });
    // The bound covers the worst case, so one call with Z_FINISH has room for the whole stream. It
    // must be asked after deflateInit2, as it depends on the chosen settings.
    std::string packed(deflateBound(&stream, text.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(text.data());
    stream.avail_in = static_cast<uInt>(text.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = static_cast<uInt>(packed.size());
    if (deflate(&stream, Z_FINISH) != Z_STREAM_END) throw Error("Compression failed");
    packed.resize(stream.total_out);
    return packed;
}

std::optional<std::string> Unzip(std::string packed) {
    z_stream stream{};
    if (inflateInit2(&stream, GzipWindow) != Z_OK) return std::nullopt;
    const AtScopeEnd end([&] { inflateEnd(&stream); });
    stream.next_in = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_in = static_cast<uInt>(packed.size());
    std::string text;
    int result = Z_OK;
    // Z_OK means that there may be more. Input that was cut short ends the loop too, because
    // inflate reports Z_BUF_ERROR once it can't move on. The size is tested before each chunk, so
    // a text may pass the limit by up to 4096 bytes if it ends there.
    while (result == Z_OK && text.size() <= LargestText) {
        char chunk[4096];
        stream.next_out = reinterpret_cast<Bytef*>(chunk);
        stream.avail_out = sizeof(chunk);
        result = inflate(&stream, Z_NO_FLUSH);
        text.append(chunk, sizeof(chunk) - stream.avail_out);
    }
    return result == Z_STREAM_END ? std::optional(std::move(text)) : std::nullopt;
}

// From UTF-16 or UTF-32.
std::string FromWideText(std::string_view bytes, std::size_t width, bool isBigEndian) {
    // Takes one unit off the front, which must hold at least width bytes. The bytes 41 00 give
    // 0x0041 in little-endian order, as the last byte is shifted in first.
    const auto take = [&] {
        char32_t unit = 0;
        for (std::size_t i = 0; i < width; ++i)
            unit = unit << 8 | static_cast<unsigned char>(bytes[isBigEndian ? i : width - 1 - i]);
        bytes.remove_prefix(width);
        return unit;
    };
    std::string text;
    // Leftover bytes that don't fill a unit are dropped.
    while (bytes.size() >= width) {
        char32_t character = take();
        // 0x36 in the upper bits means 0xD800 to 0xDBFF, the first half of a surrogate pair. D83D
        // DE00 gives 0x10000 + (0x3D << 10 | 0x200) = 0x1F600.
        if (width == 2 && character >> 10 == 0x36 && bytes.size() >= width)
            character = 0x10000 + ((character & 0x3FF) << 10 | (take() & 0x3FF));
        // 0x1B covers 0xD800 to 0xDFFF, so a half that is left alone becomes the replacement
        // character.
        const bool isValid = character <= 0x10FFFF && character >> 11 != 0x1B;
        AppendCharacter(text, isValid ? character : 0xFFFD);
    }
    return text;
}

// Other tools may have packed it, with a byte-order mark.
std::string ToUtf8(std::string_view bytes) {
    using namespace std::string_view_literals;
    if (bytes.starts_with("\xEF\xBB\xBF")) return std::string(bytes.substr(3));
    // The UTF-32 marks come before the UTF-16 ones, since FF FE 00 00 also starts with FF FE. The
    // sv suffix keeps the zero bytes in the literal.
    if (bytes.starts_with("\xFF\xFE\0\0"sv)) return FromWideText(bytes.substr(4), 4, false);
    if (bytes.starts_with("\0\0\xFE\xFF"sv)) return FromWideText(bytes.substr(4), 4, true);
    if (bytes.starts_with("\xFF\xFE")) return FromWideText(bytes.substr(2), 2, false);
    if (bytes.starts_with("\xFE\xFF")) return FromWideText(bytes.substr(2), 2, true);
    return std::string(bytes);
}

}  // namespace

std::string PackText(std::string_view text) {
    return ToBase64(Zip(std::string(TrimBlanks(text))));
}

std::optional<std::string> UnpackText(std::string_view packed) {
    const std::optional<std::string> zipped = FromBase64(TrimBlanks(packed));
    const std::optional<std::string> bytes = zipped ? Unzip(*zipped) : std::nullopt;
    return bytes ? std::optional(ToUtf8(*bytes)) : std::nullopt;
}

std::string PutInEnvelope(std::string_view text) {
    constexpr std::int32_t ObjectId = 1, HeaderId = -1, MajorVersion = 1, MinorVersion = 0;
    ByteWriter writer;
    writer.Write(HeaderRecord);
    for (const std::int32_t number : {ObjectId, HeaderId, MajorVersion, MinorVersion}) writer.Write(number);
    writer.Write(StringRecord);
    writer.Write(ObjectId);
    std::size_t length = text.size();
    // Low groups go first, and the high bit says that another follows: 300 is written as AC 02. A
    // length of 0 still writes one byte.
    for (; length >= 0x80; length >>= 7) writer.Write(static_cast<std::uint8_t>(length | 0x80));
    writer.Write(static_cast<std::uint8_t>(length));
    writer.WriteBytes(text);
    writer.Write(EndRecord);
    return writer.Bytes();
}

std::optional<std::string_view> TakeFromEnvelope(std::string_view bytes) {
    // The size must exceed 17, or reading the byte at index 17 would run past the end.
    if (bytes.size() <= HeaderSize || bytes[0] != HeaderRecord || bytes[HeaderSize] != StringRecord)
        return {};
    ByteReader reader(bytes.substr(HeaderSize + 1));
    reader.Read<std::int32_t>();  // the object's number
    std::size_t length = 0;
    // Five groups of seven bits are enough for a 32-bit length. AC 02 reads as 0x2C + (2 << 7) =
    // 300.
    for (int shift = 0; shift < 35; shift += 7) {
        const auto part = reader.Read<std::uint8_t>();
        length |= std::size_t{part & 0x7Fu} << shift;
        if (part < 0x80) break;
    }
    return reader.ReadBytes(length);
}

std::string DecodeResourceText(std::string_view bytes) {
    // Text in neither wrapping comes back unchanged, blanks included.
    const std::string_view text = TakeFromEnvelope(bytes).value_or(bytes);
    return UnpackText(text).value_or(std::string(text));
}

std::string_view TrimBlanks(std::string_view text) {
    constexpr std::string_view Blanks = " \t\r\n\v\f";
    // For blanks alone, first is the size and the count wraps round to a huge number, which substr
    // cuts to nothing. For " ab " it is first 1 and count 2 + 1 - 1 = 2.
    const std::size_t first = std::min(text.find_first_not_of(Blanks), text.size());
    return text.substr(first, text.find_last_not_of(Blanks) + 1 - first);
}

}  // namespace Velmora
