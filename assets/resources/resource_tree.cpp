/*
 * Keeps loaders in a tree of folders. Store and Retrieve walk down by folder names such as
 * FoldersOf cuts from a path, and Collect gathers all below a node.
 */
#include "assets/resources/resource_tree.h"

#include <algorithm>

#include "assets/resources/resource_loader.h"

namespace Velmora {

// Only parts followed by a slash count, and empty ones are dropped: "Scenes//Park/Gate" gives
// Scenes and Park.
std::vector<std::string> FoldersOf(std::string_view path) {
    std::vector<std::string> folders;
    while (true) {
        const std::size_t end = path.find_first_of("/\\");
        if (end == std::string_view::npos) return folders;
        if (end > 0) folders.emplace_back(path.substr(0, end));
        path.remove_prefix(end + 1);
    }
}

void ResourceTree::Store(std::shared_ptr<ResourceLoader> loader) {
    ResourceTree* node = this;
    // The added slash turns the asset's name into a node too, so assets of one location but
    // different types share it.
    for (std::string& folder : FoldersOf(loader->Location() + "/")) {
        std::unique_ptr<ResourceTree>& branch = node->branches[folder];
        if (!branch) branch = std::make_unique<ResourceTree>();
        node = branch.get();
    }
    const auto same = std::find_if(node->leaves.begin(), node->leaves.end(), [&](const auto& leaf) {
        return &leaf->ResourceType() == &loader->ResourceType();
    });
    if (same != node->leaves.end()) {
        *same = std::move(loader);
    } else {
        node->leaves.push_back(std::move(loader));
    }
}

void ResourceTree::Retrieve(const std::vector<std::string>& folders, ResourceList& found) const {
    const ResourceTree* node = this;
    for (const std::string& folder : folders) {
        const auto branch = node->branches.find(folder);
        if (branch == node->branches.end()) break;
        node = branch->second.get();
    }
    // Still at the root means that no folder matched, and then nothing is added instead of the
    // whole tree.
    if (node != this) node->Collect(found);
}

void ResourceTree::Collect(ResourceList& found) const {
    found.insert(found.end(), leaves.begin(), leaves.end());
    for (const auto& [name, branch] : branches) branch->Collect(found);
}

}  // namespace Velmora
