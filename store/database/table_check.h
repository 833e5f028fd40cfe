#pragma once

#include <string>
#include <vector>

#include "engine/base/ordered_map.h"
#include "engine/files/files.h"
#include "engine/text/text_node.h"

namespace Velmora {

using AuthoredTables = OrderedMap<std::string, TextNode>;  // by file name, without the ending
AuthoredTables ReadAuthoredTables(const Path& folder);

// What is wrong with the tables, each fault as "file:line: text". The running store passes over unknown members
// and references that lead nowhere, so a slip of the pen would sell less than its author meant: the build
// refuses them. Needs an application whose store isn't loaded.
std::vector<std::string> CheckStoreTables(const AuthoredTables& tables);

}  // namespace Velmora
