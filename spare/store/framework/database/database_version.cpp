/*
 * Parses, compares and prints four-part versions, and looks up the version of a single file. The
 * loader uses the first to judge a whole database and the second to pick the files to fetch.
 */
#include "spare/store/framework/database/database_version.h"

#include <charconv>

#include "data/packing/packed_text.h"

namespace Velmora {

FrameworkVersion::FrameworkVersion(std::string_view version) {
    const auto count = std::ranges::count(version, '.') + 1;
    if (count != std::ssize(parts)) {
        throw ArgumentError(
            Format("Expected {0} elements, got {1} elements. Tried to split '{2}'.  (You're using auto "
                   "builder, right?)",
                   parts.size(), count, version));
    }
    std::string_view rest = version;
    for (int& part : parts) {
        const std::size_t length = std::min(rest.find('.'), rest.size());
        const std::string_view digits = TrimBlanks(rest.substr(0, length));
        const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), part);
        // from_chars stops at the first character that doesn't fit, so 12a would pass as 12
        // without the check of the end. Empty parts and numbers too big for an int fail through
        // the error code.
        if (error != std::errc() || end != digits.data() + digits.size())
            throw FormatError(Format("'{0}' of the version '{1}' is no number", digits, version));
        rest.remove_prefix(std::min(length + 1, rest.size()));
    }
}

bool FrameworkVersion::CompareVersion(const FrameworkVersion& other, VersionLevel checkLevel) const {
    for (std::size_t level = 0; level < parts.size(); ++level) {
        if (parts[level] != other.parts[level]) return false;
        if (static_cast<VersionLevel>(level) == checkLevel) break;
    }
    return true;
}

bool FrameworkVersion::Equals(std::string_view versionString, VersionLevel range) const {
    return CompareVersion(FrameworkVersion(versionString), range);
}

bool FrameworkVersion::IsSpecificLevelEqual(const FrameworkVersion& other, VersionLevel level) const {
    const auto index = static_cast<std::size_t>(level);
    return parts.at(index) == other.parts.at(index);
}

std::string FrameworkVersion::ToString() const {
    return Format("{0}.{1}.{2}.{3}", parts[0], parts[1], parts[2], parts[3]);
}

std::string FrameworkVersion::ToStringWithoutBuild() const {
    return Format("{0}.{1}.{2}", parts[0], parts[1], parts[2]);
}

int FileVersionInfo::VersionOf(std::string_view fileName) const {
    // Stops at the shorter list, so a name without a version counts as unlisted.
    for (std::size_t i = 0; i < std::min(fileNames.size(), versions.size()); ++i) {
        if (fileNames[i] == fileName) return versions[i];
    }
    return std::numeric_limits<int>::min();
}

void FileVersionInfo::Describe(Description& info) {
    using Self = FileVersionInfo;
    info.Add<&Self::fileNames, &Self::versions, &Self::packets>();
}

}  // namespace Velmora
