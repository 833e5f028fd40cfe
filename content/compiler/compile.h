#pragma once

#include <map>
#include <string>

#include "content/compiler/book.h"
#include "engine/files/files.h"

namespace Velmora::Authoring {

struct Compiled {
    std::map<std::string, std::string> containers;  // name of each table, and its file's bytes
    std::string numbers;                            // what the file of thing numbers is to hold now
    Problems problems;  // in the order of files and lines; nothing else counts if there are any
};

// The text of each .yaml file of a folder, by its path.
using Sources = std::map<std::string, std::string>;
Sources ReadSources(const Path& folder);

Book ReadBook(const Sources& tables, Problems& problems);
// A test may bend the tables into a game that nobody could finish.
enum class Audience { Players, Test };

// What the game store sells too early; Compile knows nothing of its tables.
Problems CheckStore(const Sources& tables, const Sources& store);

Compiled Compile(const Sources& sources, const std::string& numbers, Audience audience = Audience::Players);

}  // namespace Velmora::Authoring
