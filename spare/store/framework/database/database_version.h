#pragma once

#include <array>
#include <compare>
#include <string>
#include <string_view>
#include <vector>

namespace Velmora {

class Description;

// Always four parts, unlike the game's Version.
class FrameworkVersion {
public:
    enum class VersionLevel { Major, Minor, Patch, Build };

    FrameworkVersion() = default;
    // Throws an ArgumentError for another number of parts, a FormatError for a part that is no number.
    explicit FrameworkVersion(std::string_view version);

    int MajorVersion() const { return parts[0]; }
    int MinorVersion() const { return parts[1]; }
    int PatchVersion() const { return parts[2]; }
    int BuildVersion() const { return parts[3]; }
    void IncrementMajor() { ++parts[0]; }
    void IncrementMinor() { ++parts[1]; }
    void IncrementPatch() { ++parts[2]; }
    void IncrementBuild() { ++parts[3]; }

    auto operator<=>(const FrameworkVersion&) const = default;
    // Whether both are the same down to a level.
    bool CompareVersion(const FrameworkVersion& other, VersionLevel checkLevel) const;
    bool Equals(std::string_view versionString, VersionLevel range) const;
    bool IsSpecificLevelEqual(const FrameworkVersion& other, VersionLevel level) const;

    std::string ToString() const;
    std::string ToStringWithoutBuild() const;

private:
    std::array<int, 4> parts{};
};

// The version of each file, in parallel lists.
struct FileVersionInfo {
    std::vector<std::string> fileNames;
    std::vector<int> versions;
    std::vector<int> packets;  // carried, not read

    int VersionOf(std::string_view fileName) const;  // the lowest of all for a file that isn't listed
    static void Describe(Description& info);
};

struct DatabaseVersionInfo {
    FrameworkVersion databaseVersion;
    FrameworkVersion platformMinVersion;  // of the application that may use this database
    FileVersionInfo fileVersions;
    FrameworkVersion saveVersion;
};

}  // namespace Velmora
