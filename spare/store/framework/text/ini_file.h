#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/ordered_map.h"

namespace Velmora {

struct IniSection {
    std::optional<std::string> title;  // none for what stands before the first one
    OrderedMap<std::string, std::string> contentKeyValuePairs;
};

// "[Title]", "key = value" or "key: value", and comments after ";" or "#".
struct IniFile {
    // Both throw a KeyError for a key that a section has twice; the first an AssetError too.
    static IniFile FromFile(std::string_view resourcePath);
    static IniFile Parse(std::string_view text);

    // From the first section that has the key, whichever that is.
    std::optional<std::string> GetValue(std::string_view key) const;

    std::vector<IniSection> sections;
};

}  // namespace Velmora
