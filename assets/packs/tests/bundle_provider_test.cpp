/*
 * Sets up bundles, packs and a small configuration in a temporary folder, then loads them three
 * ways: path by path through the provider, all together at the start of a game, and through the
 * queue that reads one bundle a frame. Among them are a torn bundle, one that names a file outside
 * its root and a pack not yet downloaded, to show that failures arrive as error texts and leave
 * other bundles alone.
 */
#include "assets/packs/bundle_provider.h"

#include <gtest/gtest.h>

#include "assets/resources/addressed_asset_resource_service_provider.h"
#include "core/testing/test_game.h"
#include "engine/assets/assets.h"
#include "engine/device/asset_pack_delivery.h"
#include "engine/files/folders.h"
#include "engine/files/temporary_folder.h"
#include "engine/web/tests/test_server.h"

namespace Velmora {
namespace {

struct BundleProviderTest : testing::Test {
    BundleProviderTest() {
        // Comes first, as Bundle() builds its paths from the content folder.
        game.application.Get<Folders>() = {.persistentData = folder / "data", .content = folder / "content"};
        const auto put = [](const Path& file, const std::string& bytes) {
            CreateFolder(file.parent_path());
            WriteFile(file, bytes);
        };
        const auto bundleOf = [](const char* name) { return AssetBundle{{{name, "text"}}}.Write(); };
        put(Bundle("Local"), bundleOf("Books/Local.txt"));
        // The tag and the number take 8 bytes, so the 14 letters of the name can't fit in the 7
        // that are left.
        put(Bundle("Torn"), bundleOf("Books/Torn.txt").substr(0, 15));
        // Write doesn't check names, only Read does.
        put(Bundle("Escaping"), bundleOf("../Outside.txt"));
        // The packs have no file at the runtime path, so the local handler leaves them to the one
        // that asks the store.
        put(folder / "data/AssetPacks/Installed.pack", bundleOf("Books/Installed.txt"));
        put(folder / "data/AssetPacks/Later.pack", bundleOf("Books/Later.txt"));
        AssetPackDelivery::Use<LocalAssetPackDelivery>().notDownloaded = {"Later"};
        assets.Add("AssetPacks", std::make_shared<AssetPackBundleConfig>(AssetPackBundleConfig{
                                     .bundles = {"Local.bundle", "Installed.bundle", "Torn.bundle"},
                                     .packs = {"Installed", "Later"}}));
    }
    static std::string Bundle(const std::string& name) {
        return AddressedAssetDelivery::RuntimePath() / (name + ".bundle");
    }
    std::vector<std::string> BooksAfterLoading() {
        // The new kind lets texts in the bundles count as assets; their keys drop the ending, as
        // in "Books/Local".
        assets.AddKind<std::string>(
            {".txt"}, [](const std::string& path) { return std::make_shared<std::string>(ReadFile(path)); });
        auto& provider = game.Add<AddressedAssetResourceServiceProvider>();
        game.StepUntil([&] { return provider.HasStoredResource(); });
        return assets.Keys<std::string>();
    }

    // Declared before the game so that it is destroyed after it.
    const TemporaryFolder folder;
    TestGame game;
    Assets& assets = game.application.Get<Assets>();
};

TEST_F(BundleProviderTest, TheFirstModuleThatAcceptsAPathProvidesIt) {
    const struct {
        bool isSynchronous;
        std::string path, result;
    } cases[] = {
        {true, Bundle("Local"), "Books/Local.txt"},
        {true, Bundle("Installed"), "Books/Installed.txt"},
        {true, Bundle("Later"), "Asset Pack was not retrieved Synchronously: 'Later'."},
        {true, Bundle("Torn"), "Assetbundle failed to load."},
        {true, Bundle("Escaping"), "Assetbundle failed to load."},
        {true, "jar:Local.bundle", "Invalid path in AssetBundleProvider: 'jar:Local.bundle'."},
        {false, "jar:Local.bundle", "Books/Local.txt"},
        {false, Bundle("Later"), "Books/Later.txt"},
        {false, Bundle("NoPack"), "Invalid path in AssetBundleProvider: '" + Bundle("NoPack") + "'."},
    };
    for (const auto& expected : cases) {
        std::string result;
        VelmoraAssetPackBundleSyncProvider{expected.isSynchronous}.Provide(
            expected.path, [&](const auto& bundle, const auto& error) {
                result = bundle ? bundle->files.begin()->first : error;
            });
        // Synchronous cases get no step: they must have answered inside the call.
        if (!expected.isSynchronous) game.Step(2);
        EXPECT_EQ(result, expected.result);
    }
}

TEST_F(BundleProviderTest, BundlesJoinTheAssetsAndABrokenOneCostsOnlyItself) {
    // Of the three configured bundles only "Torn.bundle" is broken.
    ExpectLog("Assetbundle failed to load.");
    EXPECT_EQ(BooksAfterLoading(), (std::vector<std::string>{"Books/Installed", "Books/Local"}));
}

TEST_F(BundleProviderTest, BundlesOfTheWebJoinTooAndLoadingWaitsForThem) {
    ExpectLog("404");
    ExpectLog("Assetbundle failed to load.");
    const TestServer server([](const std::string& request) -> std::string {
        if (request.starts_with("GET /News.bundle"))
            return "200 " + AssetBundle{{{"Books/News.txt", "text"}}}.Write();
        return request.starts_with("GET /Portal.bundle") ? "200 <html>Please log in</html>" : "404 gone";
    });
    // Has to happen before the provider starts, as the configuration is copied at its first use.
    assets.Get<AssetPackBundleConfig>("AssetPacks")->bundles = {
        server.Address("/Gone.bundle"), server.Address("/News.bundle"), server.Address("/Portal.bundle"),
        "Local.bundle"};
    // The local bundle is there at once, the news only after its download, so finding both shows
    // that the keys were gathered after the last answer.
    EXPECT_EQ(BooksAfterLoading(), (std::vector<std::string>{"Books/Local", "Books/News"}));
}

TEST_F(BundleProviderTest, InstalledPacksAreReadOneAFrame) {
    // The name inside differs from that in the store's pack, so the result tells which file was
    // read.
    WriteFile(Bundle("Later"), AssetBundle{{{"Books/Shipped.txt", "text"}}}.Write());
    std::vector<std::string> results;
    const auto begin = [&](const char* pack) {
        VelmoraAssetPackSyncAssetBundleResourceHandler().BeginOperation(
            Bundle(pack), [&](const auto& bundle, const auto& error) {
                results.push_back(bundle ? bundle->files.begin()->first : error);
            });
    };
    begin("Later");
    begin("Installed");  // only the store has it
    game.Step();
    EXPECT_EQ(results, std::vector<std::string>{"Books/Shipped.txt"});
    // The first of these steps tries the missing file, the others find the queue empty; the next
    // bundle then has to wake the loader again.
    game.Step(3);
    begin("Later");
    game.Step();
    EXPECT_EQ(results, (std::vector<std::string>{"Books/Shipped.txt", "Assetbundle failed to load.",
                                                 "Books/Shipped.txt"}));
}

}  // namespace
}  // namespace Velmora
