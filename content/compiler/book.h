#pragma once

#include <list>
#include <set>
#include <string>
#include <unordered_map>

#include "content/compiler/kinds.h"

namespace Velmora::Authoring {

// The tag that the ids of a city's things begin with: "AC" in "AC_House_Tent".
std::string CityOf(const std::string& id);

// All things of the game, in the order of the text.
struct Book {
    Kinds kinds;
    std::list<Thing> things;
    std::vector<Node> wanted;        // ids that the game's code asks for
    std::set<std::string> elements;  // what tutorials may point at on the screen
    std::set<std::string> standing;  // buildings that come with their lot

    void Read(const Node& file, Problems& problems);
    const Thing* Find(const std::string& id) const;

    // Whether an id names something that is to be seen: an element, a thing, or all things with some tags.
    bool IsVisible(const std::string& id) const;

private:
    std::unordered_map<std::string, const Thing*> byId;
};

}  // namespace Velmora::Authoring
