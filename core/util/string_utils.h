#pragma once

#include <string>
#include <string_view>

#include "engine/base/date_time.h"

namespace Velmora {

namespace StringUtils {

bool IsBase64(std::string_view text);  // by its characters alone
bool IsUrl(std::string_view text);     // holds a web address somewhere

}  // namespace StringUtils

std::string ToReadableDate(TimeSpan time);  // "1 days 2 hours 3 min 4 s "

}  // namespace Velmora
