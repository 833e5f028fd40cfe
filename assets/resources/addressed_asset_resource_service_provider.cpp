/*
 * Fetches the configured bundles, unpacks each into a folder that joins the roots of the assets,
 * then turns asset keys into loaders for the resource service. Init starts the requests,
 * OnBundleProvided counts the answers, ExtractKeys runs after the last one, and ResourceTriage
 * hands out loaders in portions. One provider per application does this; a later one gives way to
 * it.
 */
#include "assets/resources/addressed_asset_resource_service_provider.h"

#include "assets/packs/bundle_provider.h"
#include "core/log/debug_tools.h"
#include "engine/assets/scenes.h"
#include "engine/files/folders.h"

namespace Velmora {

namespace {

// With 1200 keys, three calls of ResourceTriage make 500, 500 and 200 loaders.
constexpr int MaxLoaderCreatedPerFrame = 500;

class AssetLoader : public ResourceLoader {
public:
    using ResourceLoader::ResourceLoader;
    // The callback of the load holds this loader's address, so the load is let go along with it.
    ~AssetLoader() override { load.Release(); }

private:
    void Load() override {
        Begin(AsyncStatus::Loading);
        load = Application::Current().Get<Assets>().Load(ResourceType(), Location());
        load.OnCompleted([this](AssetLoad& done) {
            if (done.Status() == AssetStatus::Succeeded) return Complete(AsyncStatus::Loaded, done.Asset());
            DebugTools::LogError(
                "[LoadAsset] AddressedAssetLoadCompleted but status not succeeded, error = {0}: {1}",
                Location(), done.ErrorText());
            Complete(AsyncStatus::LoadingFailed);
        });
    }
    void Unload() override {
        load.Release();
        Complete(AsyncStatus::Nothing);
    }

    AssetLoad load;
};

class SceneLoader : public ResourceLoader {
public:
    explicit SceneLoader(std::string location) : ResourceLoader(TypeOf<SceneTask>(), std::move(location)) {}

private:
    void Load() override {
        scene = std::make_shared<SceneTask>(Application::Current().Get<Scenes>().Prepare(Location()));
        Await(*scene, scene);
    }
    void Unload() override { Await(Application::Current().Get<Scenes>().Unload(*scene), nullptr); }

    // Only the last step counts, should one begin while another is under way.
    void Await(SceneTask task, std::shared_ptr<SceneTask> result) {
        Begin(AsyncStatus::Loading);
        // Serves as a token for this step: replacing it, or destroying the loader, expires the
        // weak pointer of the earlier callback, which then returns before it touches the loader.
        step = std::make_shared<SceneTask>(task);
        task.OnCompleted([this, result, current = std::weak_ptr(step)](SceneTask& done) {
            if (current.expired()) return;
            if (done.HasFailed()) return Complete(AsyncStatus::LoadingFailed);
            Complete(AsyncStatus::Loaded, result);
        });
    }

    std::shared_ptr<SceneTask> scene;
    std::shared_ptr<SceneTask> step;
};

struct KeptProvider {
    Ref<AddressedAssetResourceServiceProvider> instance;
};

}  // namespace

void AddressedAssetResourceServiceProvider::OnCreated() {
    Application& application = Application::Current();
    auto& instance = application.Get<KeptProvider>().instance;
    if (instance) {
        Object().Destroy();
        instance->Reregister();
        ResourceService::RestartStateMachine();
        return;
    }
    instance = this;
    application.GetWorld().Keep(Object());
}

void AddressedAssetResourceServiceProvider::Init() {
    if (isInitialized || pendingBundles > 0) return;
    Report(LoadingTrackingStatus::HasLoadedPrerequisite);
    const std::vector<std::string>& bundles = AddressedAssetDelivery::Config().bundles;
    // Set to the full number before any request, because synchronous answers arrive inside the
    // loop. Counting up one by one would reach zero after the first bundle and gather the keys too
    // early.
    pendingBundles = static_cast<int>(bundles.size());
    // Without bundles no answer will come, so the keys are gathered here.
    if (bundles.empty()) ExtractKeys();
    for (const std::string& name : bundles) {
        // A name with a colon is taken as it stands; "Local.bundle" becomes a file below the
        // runtime path.
        const std::string path =
            name.find(':') != name.npos ? name : (AddressedAssetDelivery::RuntimePath() / name).string();
        VelmoraAssetPackBundleSyncProvider().Provide(
            path, [self = Ref(this), path](const auto& bundle, const auto& error) {
                // An answer from the web may come when this provider is gone.
                if (self) self->OnBundleProvided(path, bundle, error);
            });
    }
}

void AddressedAssetResourceServiceProvider::OnBundleProvided(const std::string& path,
                                                             const std::optional<AssetBundle>& bundle,
                                                             const std::string& error) {
    // The error of a broken bundle stays inside the guard, so the count below still drops and
    // loading goes on.
    Guard(
        "adding a bundle",
        [&] {
            if (!bundle) throw AssetError(error);
            Application& application = Application::Current();
            // Folders are told apart by file name alone, so configured bundles need names that
            // differ.
            const Path folder = application.Get<Folders>().persistentData / "BundleCache" /
                                (Path(path).filename().string() + ".files");
            bundle->UnpackTo(folder);
            application.Get<Assets>().AddRoot(folder);
        },
        path);
    if (--pendingBundles == 0) ExtractKeys();
}

void AddressedAssetResourceServiceProvider::ExtractKeys() {
    for (AssetKey& key : Application::Current().Get<Assets>().AllKeys()) {
        // What lies in no folder is reached by name, not through the resource service.
        if (key.key.find('/') != std::string::npos) keys.push_back(std::move(key));
    }
    isInitialized = true;
}

void AddressedAssetResourceServiceProvider::ResourceTriage(
    std::deque<std::shared_ptr<ResourceLoader>>& queue) {
    for (int i = 0; i < MaxLoaderCreatedPerFrame && !keys.empty(); ++i) {
        // This refers to the front entry, which may be popped only after its text has moved into
        // the loader.
        AssetKey& key = keys.front();
        if (key.type == &TypeOf<SceneText>()) {
            queue.push_back(std::make_shared<SceneLoader>(std::move(key.key)));
        } else {
            queue.push_back(std::make_shared<AssetLoader>(*key.type, std::move(key.key)));
        }
        keys.pop_front();
    }
    // Reported by the same call that makes the last loader, and again by any later call that finds
    // no keys.
    if (keys.empty()) Report(LoadingTrackingStatus::Finished);
}

void AddressedAssetResourceServiceProvider::Report(LoadingTrackingStatus status) {
    TaskLoadingMessage::SendStatusUpdate<ResourceService, AddressedAssetResourceServiceProvider>(status);
}

}  // namespace Velmora
