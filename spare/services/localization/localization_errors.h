#pragma once

#include "engine/base/enum.h"
#include "engine/base/error.h"
#include "engine/base/format.h"
#include "engine/device/device.h"

namespace Velmora {

// For tools that report bad lookups, with the key and the name of who asked. The game's own lookups return the key.
namespace LocalizationErrors {
inline constexpr char KEY_NOT_FOUND_FORMAT[] = R"(Localization key "{0}" in "{1}" not found)";
inline constexpr char NO_FORMAT_ITEMS_ERROR_FORMAT[] =
    R"(Localization value for "{0}" in "{1}" has format items, but none were provided)";
inline constexpr char MISSING_OR_EXTRA_FORMAT_ITEMS_ERROR_FORMAT[] =
    R"(Localization value for "{0}" in "{1}" has missing or extra format items)";
}  // namespace LocalizationErrors

// For callers that can't do without a language's full texts; the service itself goes on with the minimal ones.
struct MissingFullLocalizationException : Error {
    explicit MissingFullLocalizationException(DeviceLanguage language)
        : Error(Format("Full Localization for {0} was not found", EnumName(language))) {}
};

}  // namespace Velmora
