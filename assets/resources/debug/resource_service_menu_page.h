/*
 * Shows the inner state of the resource service in the developer menu: its state machine, the
 * kinds of request it has received and the tree of loaders. The accessors made by PRIVATE_MEMBER
 * let the page read fields that those classes keep private. Draw hands the root of the tree to
 * DrawTree, which calls itself for branch after branch.
 */
#pragma once

#include "assets/resources/addressed_asset_resource_service_provider.h"
#include "assets/resources/resource_service.h"
#include "core/debug/private_member.h"
#include "core/states/debug/state_machine_view.h"

namespace Velmora {

PRIVATE_MEMBER(MachineOfResources, ResourceService, stateMachine)
PRIVATE_MEMBER(TreeOfResources, ResourceService, resourceTree)
PRIVATE_MEMBER(ReceivedResourceRequests, ResourceService, receivedRequests)
PRIVATE_MEMBER(BranchesOf, ResourceTree, branches)
PRIVATE_MEMBER(LeavesOf, ResourceTree, leaves)

// Every asset that the game can load, by folder, and who has asked for them.
class ResourceServiceMenuPage : public DebugMenuPageOf<ResourceService> {
public:
    ResourceServiceMenuPage() : DebugMenuPageOf("Available resources") {}

    void Draw(ResourceService& service, DebugMenuContext& context) override {
        SequentialStateMachineDebugExtensions::Draw(MachineOfResources(service), context);
        if (const auto callbacks = context.AddCategory("Available callbacks")) {
            for (const Type* request : ReceivedResourceRequests(service))
                context.AddLabel(Format(" - {0}", request->Name()));
        }
        if (const auto tree = context.AddCategory("Show Resource Tree"))
            DrawTree(TreeOfResources(service), context);
        if (const auto* provider = service.GetFirstValidProvider<AddressedAssetResourceServiceProvider>())
            context.AddLabel(
                Format("AddressedAssetResourceServiceProvider\nInitialized: {0}", provider->IsInitialized()));
    }

private:
    static void DrawTree(const ResourceTree& tree, DebugMenuContext& context) {
        // Nodes share the titles "Leaf data" and "Branches content", so the node's address goes
        // into the keys to tell them apart.
        const auto hash = reinterpret_cast<std::uintptr_t>(&tree);
        if (const auto leaves = context.AddCategory(Format("{0}.LeafData", hash), "Leaf data")) {
            for (const auto& loader : LeavesOf(tree))
                context.AddLabel(" - " + std::string(loader->FileName()));
        }
        // Unlike the leaf category, this one is a local of the whole function and so outlives the
        // loop over the branches.
        const auto branches = context.AddCategory(Format("{0}.BranchesContent", hash), "Branches content");
        if (!branches) return;
        for (const auto& [name, branch] : BranchesOf(tree)) {
            // A branch whose category comes back false is skipped with all that lies below it.
            if (const auto content = context.AddCategory(Format("{0}.{1}", hash, name), name))
                DrawTree(*branch, context);
        }
    }
};

}  // namespace Velmora
