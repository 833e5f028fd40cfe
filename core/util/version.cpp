/*
 * Reads, writes and compares versions of two to four parts. Parse leaves -1 in the parts that the
 * text lacks; ToString leaves those out, and Compare puts them before 0.
 */
#include "core/util/version.h"

#include <charconv>

namespace Velmora {

std::optional<Version> Version::Parse(std::string_view text) {
    Version version;
    int* const parts[] = {&version.major, &version.minor, &version.build, &version.revision};
    int count = 0;
    for (const char* place = text.data(); count < 4; place++) {
        const char* const end = text.data() + text.size();
        const auto read = std::from_chars(place, end, *parts[count]);
        // from_chars reads a minus sign, so "1.-2" has to be refused here. A number too large for
        // an int ends here as well, through the error code.
        if (read.ec != std::errc() || *parts[count] < 0) return std::nullopt;
        count++;
        place = read.ptr;
        if (place == end) return count >= 2 ? std::optional(version) : std::nullopt;
        if (*place != '.') return std::nullopt;
    }
    // Reached when a dot follows the fourth number, as in "1.2.3.4.5".
    return std::nullopt;
}

std::string Version::ToString() const {
    std::string text = std::to_string(major) + "." + std::to_string(minor);
    if (build >= 0) text += "." + std::to_string(build);
    if (build >= 0 && revision >= 0) text += "." + std::to_string(revision);
    return text;
}

VersionTime Compare(const Version& version, const std::optional<Version>& other) {
    if (!other || version > *other) return VersionTime::Later;
    return version < *other ? VersionTime::Earlier : VersionTime::Same;
}

}  // namespace Velmora
