#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace Velmora {

// A save record as stored: its name in the pack files and its bytes, or its text.
struct RawSave {
    enum class FormatType { None, Byte, String };

    FormatType format = FormatType::None;
    std::string name;
    std::optional<std::string> byteData;
    std::optional<std::string> stringData;

    // What the format says; null when there is none.
    const std::string* Data() const {
        if (format == FormatType::Byte && byteData) return &*byteData;
        if (format == FormatType::String && stringData) return &*stringData;
        return nullptr;
    }
    std::size_t Size() const { return Data() ? Data()->size() : 0; }
    bool IsValid() const { return Data() != nullptr; }
};

}  // namespace Velmora
