#pragma once

#include <compare>
#include <optional>
#include <string>
#include <string_view>

namespace Velmora {

// "1.2" to "1.2.3.4". A part that isn't given is -1 and comes before 0: 1.2 is earlier than 1.2.0.
struct Version {
    int major = 0;
    int minor = 0;
    int build = -1;
    int revision = -1;

    static std::optional<Version> Parse(std::string_view text);
    std::string ToString() const;
    auto operator<=>(const Version&) const = default;
};

enum class VersionTime { Earlier = -1, Same = 0, Later = 1 };

// How the version stands to the other; later than none.
VersionTime Compare(const Version& version, const std::optional<Version>& other);

}  // namespace Velmora
