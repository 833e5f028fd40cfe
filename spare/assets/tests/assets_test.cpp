/*
 * Checks the two helpers for assets: the table of overriding ids, and templates that are used
 * through a component. The second test writes a template to a temporary folder, has Asker
 * components request it under two component types, and instantiates it once the references have
 * arrived and are loaded.
 */
#include <gtest/gtest.h>

#include "assets/resources/addressed_asset_resource_service_provider.h"
#include "core/testing/test_game.h"
#include "engine/files/temporary_folder.h"
#include "spare/assets/library/unique_id_override.h"
#include "spare/assets/resources/component_resource_reference.h"

namespace Velmora {
namespace {

TEST(UniqueIdOverride, AssetsHaveTheIdsOfTheirContentUnlessATableSaysOtherwise) {
    TestGame game;
    const UniqueId asset("OldCottage"), content("AC_House_s1_Cottage");
    // Asked before Install, when an id still stands for itself.
    EXPECT_EQ(UniqueIdOverrideLibraryProxy::GetDatabaseId(asset), asset);
    auto storage = std::make_shared<UniqueIdOverrideStorage>();
    storage->Add(asset, content);
    UniqueIdOverrideLibraryProxy::Install(storage);
    EXPECT_EQ(UniqueIdOverrideLibraryProxy::GetDatabaseId(asset), content);
    EXPECT_EQ(UniqueIdOverrideLibraryProxy::GetAssetName(content), asset);
    // The table knows this id only as content, so looking it up as an asset finds nothing.
    EXPECT_TRUE(UniqueIdOverrideLibraryProxy::GetDatabaseId(content).IsEmpty());
}

// Asks for the one template as a component would.
template <class T>
struct Asker : CommunicatorBehaviour {
    void SetupCommunicatorCallback() override {
        On<ResourcesHaveChangedResponse>([this](auto& response) {
            // Responses of other kinds can reach this handler too, and the cast picks out the one
            // for T.
            const auto* found = dynamic_cast<const ComponentResourcesHaveChanged<T>*>(&response);
            if (found) reference = found->references.at(0);
        });
        auto request = Create<RequestCallbackOn<ComponentResourcesHaveChanged<T>>>();
        request->Init({"Props/"});
        Send(request);
    }
    std::shared_ptr<ComponentResourceReference<T>> reference;
};

TEST(ComponentResourceReference, IsATemplateThatIsUsedThroughItsComponent) {
    // The template has no Lamp, which makes the reference to it arrive and load but fail on use.
    struct Lamp : Component {};
    const TemporaryFolder folder;
    CreateFolder(folder / "Props");
    WriteFile(folder / "Props/Lamp.template.yaml", "name: Lamp\nchildren: [ { name: Bulb } ]");
    TestGame game;
    Assets& assets = game.application.Get<Assets>();
    assets.AddRoot(folder);
    AddTemplateKind(assets);
    game.Add<AddressedAssetResourceServiceProvider>();
    // Bound by reference to the member, which is still null here and is set when the response
    // comes; a copy would stay null.
    const auto& placed = game.Add<Asker<ResourceReferenceInstance>>().reference;
    const auto& lit = game.Add<Asker<Lamp>>().reference;
    game.StepUntil([&] { return placed && lit; });
    placed->LoadAsync();
    lit->LoadAsync();
    game.StepUntil([&] { return placed->IsLoaded() && lit->IsLoaded(); });
    EXPECT_THROW(lit->InstantiateComponent(), CastError);
    // Bulb is a child in the template, so finding it would mean that the failed copy was left in
    // the world.
    EXPECT_FALSE(game.application.GetWorld().Find("Bulb")) << "the useless copy is gone";

    SceneObject& street = game.application.GetWorld().Create("Street");
    street.GetTransform().SetPosition({5, 0, 0});
    // The copy keeps its place relative to the parent and so moves with the street to x = 5. With
    // true, Instantiate keeps its place in the world, x = 0.
    EXPECT_EQ(placed->InstantiateComponent(&street).GetTransform().Position().x, 5);
    EXPECT_EQ(placed->Instantiate(&street, true).GetTransform().Position().x, 0);
}

}  // namespace
}  // namespace Velmora
