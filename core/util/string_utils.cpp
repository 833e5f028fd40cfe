/*
 * Checks texts against patterns that are built once, and writes out time spans.
 */
#include "core/util/string_utils.h"

#include "engine/base/format.h"
#include "engine/base/regex.h"

namespace Velmora {

// The length isn't checked, and an empty text matches too.
bool StringUtils::IsBase64(std::string_view text) {
    static const Regex regex(R"(^[a-zA-Z0-9\+/]*={0,2}$)");
    return regex.IsMatch(text);
}

bool StringUtils::IsUrl(std::string_view text) {
    static const Regex regex(
        R"((*UCP)((http|ftp|https):\/\/[\w\-_]+(\.[\w\-_]+)+([\w\-\.,@?^=%&amp;:/~\+#]*[\w\-\@?^=%&amp;/~\+#])?))");
    return regex.IsMatch(text);
}

std::string ToReadableDate(TimeSpan time) {
    return Format("{0} days {1} hours {2} min {3} s ", time.Days(), time.Hours(), time.Minutes(),
                  time.Seconds());
}

}  // namespace Velmora
