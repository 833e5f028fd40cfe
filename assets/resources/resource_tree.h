#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/ordered_map.h"

namespace Velmora {

class ResourceLoader;
using ResourceList = std::vector<std::shared_ptr<ResourceLoader>>;

// All loaders, by the folders of their locations.
class ResourceTree {
public:
    // A loader takes the place of an earlier one of the same location and type.
    void Store(std::shared_ptr<ResourceLoader> loader);

    // Adds all that lies under a path of folders. Where the path leads past the folders that there are, it
    // stands for the deepest one.
    void Retrieve(const std::vector<std::string>& folders, ResourceList& found) const;

private:
    void Collect(ResourceList& found) const;

    OrderedMap<std::string, std::unique_ptr<ResourceTree>> branches;
    ResourceList leaves;
};

// The folders of a path: each part that a "/" follows. "Scenes/City/" has two, "Scenes/City" has one.
std::vector<std::string> FoldersOf(std::string_view path);

}  // namespace Velmora
