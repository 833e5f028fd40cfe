#pragma once

#include <list>
#include <string>
#include <unordered_map>

#include "content/compiler/kinds.h"

namespace Velmora::Authoring {

// All things of the game, in the order of the text.
struct Book {
    Kinds kinds;
    std::list<Thing> things;
    std::vector<Node> wanted;  // ids that the game's code asks for

    void Read(const Node& file, Problems& problems);
    const Thing* Find(const std::string& id) const;

private:
    std::unordered_map<std::string, const Thing*> byId;
};

}  // namespace Velmora::Authoring
