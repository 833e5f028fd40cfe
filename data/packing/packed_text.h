#pragma once

#include <optional>
#include <string>
#include <string_view>

// The two wrappings of JSON files. Both readers take whatever a file or the net holds.
namespace Velmora {

// The trimmed text as base64 of a gzip stream.
std::string PackText(std::string_view text);
// Nothing when the text isn't packed, is damaged, or would grow beyond any honest size.
std::optional<std::string> UnpackText(std::string_view packed);

// A binary object stream that holds one string: a header, the string with its length in groups of seven bits,
// and an end mark.
std::string PutInEnvelope(std::string_view text);
// Nothing when the bytes are no envelope. Throws EndOfDataError when they are one that was cut short.
std::optional<std::string_view> TakeFromEnvelope(std::string_view bytes);

// The text in a file, whichever of the two wrappings it has.
std::string DecodeResourceText(std::string_view bytes);

std::string_view TrimBlanks(std::string_view text);

}  // namespace Velmora
