#pragma once

#include "engine/base/enum.h"
#include "spare/core/log/debug_tools_no_console.h"

namespace Velmora {

enum class LocError {
    NullKey,
    EmptyKey,
    KeyNotFound,
    FormatError,
    LocalizationFailure,
    NumberParseFailure,
    MAX
};

// Reports a fault of a text to developer tools, without writing to the log.
struct DebugLocalize : DebugToolsNoConsole {
    static constexpr std::string_view NullKeyText = "Localization key is null";
    static constexpr std::string_view EmptyKeyText = "Localization key is empty";

    static void LogError(LocError kind, const SceneObject* source, std::string_view key,
                         std::string_view errorText) {
        lastLoggedAction = errorText;
        if (logAction) logAction("LocError." + std::string(EnumName(kind)), source, key, errorText);
    }
};

}  // namespace Velmora
