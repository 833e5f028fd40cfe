#pragma once

#include <string_view>

#include "engine/base/ordered_map.h"
#include "engine/device/device.h"

namespace Velmora {

// How the speakers of a language write numbers.
struct Culture {
    std::string_view code;  // "en-US"
    std::string_view groupSeparator;
    std::string_view decimalSeparator;
};

// The game's languages, in the order in which menus list them.
const OrderedMap<DeviceLanguage, Culture>& SupportedCultures();
const Culture& CurrentCulture();

}  // namespace Velmora
