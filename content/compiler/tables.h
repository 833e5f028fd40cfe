#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "content/compiler/kinds.h"

namespace Velmora {
class IDatabaseEntryGuid;
struct MessageDescriptor;
}  // namespace Velmora

namespace Velmora::Authoring {

// The tables of the schema, being filled.
class Tables {
public:
    Tables();

    // Puts a row into the table of its type. Wrong fields and values become problems.
    void Add(const Thing& thing, const Row& row, std::uint64_t guid, Problems& problems);

    // Each filled table as the game's database wants to load it: name of the table and bytes.
    std::map<std::string, std::string> Containers() const;

private:
    const MessageDescriptor* TableFor(const std::string& row, const std::string& conditions) const;

    std::map<std::string, std::vector<const MessageDescriptor*>, std::less<>> tablesOfRow;
    std::map<const MessageDescriptor*, std::vector<std::shared_ptr<IDatabaseEntryGuid>>> filled;
};

// The backend's values for the tables that differ from the shipped ones, by name. Each takes the place of its shipped
// table: all rows of that go, also those whose things are no more.
std::map<std::string, std::string> MakeLiveTables(const std::map<std::string, std::string>& containers,
                                                  const std::map<std::string, std::string>& shipped);

}  // namespace Velmora::Authoring
