#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/error.h"

namespace Velmora {

// Binary data ends before what it promised.
struct EndOfDataError : Error {
    using Error::Error;
};

// Puts whole numbers and texts one after another. The lowest byte of a number comes first.
class ByteWriter {
public:
    template <std::integral Number>
    void Write(Number value) {
        for (std::size_t i = 0; i < sizeof(Number); ++i) bytes += static_cast<char>(value >> (8 * i));
    }
    void WriteBytes(std::string_view added) { bytes += added; }

    // A text with its length before it.
    void WriteText(std::string_view text) {
        Write(static_cast<std::uint32_t>(text.size()));
        WriteBytes(text);
    }

    std::size_t Size() const { return bytes.size(); }
    const std::string& Bytes() const { return bytes; }

private:
    std::string bytes;
};

// Reads what a ByteWriter wrote. Data comes from files and the net, so every step is checked: one that would
// leave the data throws EndOfDataError. The data must outlive the reader.
class ByteReader {
public:
    explicit ByteReader(std::string_view bytes) : bytes(bytes) {}

    template <std::integral Number>
    Number Read() {
        std::uint64_t value = 0;
        const auto read = ReadBytes(sizeof(Number));
        for (std::size_t i = 0; i < sizeof(Number); ++i) {
            value |= std::uint64_t{static_cast<unsigned char>(read[i])} << (8 * i);
        }
        return static_cast<Number>(value);
    }

    std::string_view ReadBytes(std::size_t length) {
        if (length > bytes.size() - position) throw EndOfDataError("The data ends too early");
        position += length;
        return bytes.substr(position - length, length);
    }

    std::string_view ReadText() { return ReadBytes(Read<std::uint32_t>()); }

    std::size_t Position() const { return position; }
    bool IsAtEnd() const { return position == bytes.size(); }
    void MoveTo(std::size_t target) {
        if (target > bytes.size()) throw EndOfDataError("A place beyond the end of the data");
        position = target;
    }

private:
    std::string_view bytes;
    std::size_t position = 0;
};

}  // namespace Velmora
