#pragma once

#include "engine/base/enum.h"

namespace Velmora::DescriptionUtils {

// What people call a value of an enumeration. That is its name, unless there is a function beside the
// enumeration. It answers nothing for values that go by their names, or throws if there should be none:
//
//     std::string_view DescriptionOf(Weather weather);
template <class Enum>
std::string GetDescription(Enum value) {
    std::string description;
    if constexpr (requires { DescriptionOf(value); }) description = DescriptionOf(value);
    return description.empty() ? EnumName(value) : description;
}

}  // namespace Velmora::DescriptionUtils
