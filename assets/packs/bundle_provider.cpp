/*
 * Turns a path into an asset bundle by asking handlers in order and starting the first that
 * accepts it. Whether the bytes come from a file, a pack or the web, they meet in
 * CompleteOperation, which parses them and passes a bundle or an error text to the caller's
 * callback. Some handlers answer within the call, others from posted work or a routine, so what a
 * callback refers to must last until then.
 */
#include "assets/packs/bundle_provider.h"

#include "core/routine/routine_runner.h"
#include "engine/device/asset_pack_delivery.h"
#include "engine/web/web.h"

namespace Velmora {

namespace {

using Completion = AssetBundleResourceHandlerBase::Completion;

void CompleteOperation(std::string_view bytes, const Completion& done) {
    std::optional<AssetBundle> bundle = AssetBundle::Read(bytes);
    const std::string error = bundle ? "" : "Assetbundle failed to load.";
    done(std::move(bundle), error);
}

void CompleteFromFile(const Path& file, std::size_t offset, const Completion& done) {
    std::string bytes;
    try {
        bytes = ReadFile(file);
    } catch (const FileError&) {
        // An unreadable file is a bundle that doesn't load.
    }
    // The offset is cut to the number of bytes because substr throws beyond the end. For an
    // unreadable file, offset 512 of 0 bytes becomes 0, and the empty text fails as a broken
    // bundle.
    CompleteOperation(std::string_view(bytes).substr(std::min(offset, bytes.size())), done);
}

class LocalSyncAssetBundleResourceHandler : public AssetBundleResourceHandlerBase {
    bool IsValidPath(const std::string& path) const override { return FileExists(path); }
    void BeginOperation(const std::string& path, Completion done) const override {
        CompleteFromFile(path, 0, done);
    }
};

class LocalAsyncAssetBundleResourceHandler : public LocalSyncAssetBundleResourceHandler {
    void BeginOperation(const std::string& path, Completion done) const override {
        // Path and callback are copied into the posted work, since this handler may be gone when
        // it runs.
        Application::Current().Post([path, done] { CompleteFromFile(path, 0, done); });
    }
};

// This program's package is the folder at the runtime path.
class JarAsyncAssetBundleResourceHandler : public AssetBundleResourceHandlerBase {
    bool IsValidPath(const std::string& path) const override { return path.starts_with("jar:"); }
    void BeginOperation(const std::string& path, Completion done) const override {
        // "jar:Local.bundle" loses its first 4 letters and any folders, which leaves
        // "Local.bundle" below the runtime path.
        const Path file = AddressedAssetDelivery::RuntimePath() / Path(path.substr(4)).filename();
        Application::Current().Post([file, done] { CompleteFromFile(file, 0, done); });
    }
};

class AssetPackSyncAssetBundleResourceHandler : public AssetPackAssetBundleResourceHandlerBase {
    void BeginOperationImpl(const std::string& pack, Completion done) const override {
        if (const auto location = AssetPackDelivery::Current().Find(pack))
            return CompleteFromFile(location->path, location->offset, done);
        done(std::nullopt, "Asset Pack was not retrieved Synchronously: '" + pack + "'.");
    }
};

class AssetPackAsyncAssetBundleResourceHandler : public AssetPackAssetBundleResourceHandlerBase {
    void BeginOperationImpl(const std::string& pack, Completion done) const override {
        AssetPackDelivery::Current().Retrieve(
            pack, [done](const std::optional<AssetPackDelivery::Location>& location) {
                // No location leads to empty bytes, which fail like a broken bundle.
                location ? CompleteFromFile(location->path, location->offset, done)
                         : CompleteOperation({}, done);
            });
    }
};

// Reads one of the bundles that wait in each frame, and sleeps when none is left.
class QueuedBundleLoader : public Component {
public:
    void Enqueue(const Path& file, Completion done) {
        waiting.emplace_back(file, std::move(done));
        SetEnabled(true);
    }
    void OnUpdate() override {
        // The component is enabled only while something waits, so there is a front entry. It is
        // taken off and the state is set before the callback runs, as that may enqueue another.
        const auto [file, done] = std::move(waiting.front());
        waiting.pop_front();
        SetEnabled(!waiting.empty());
        CompleteFromFile(file, 0, done);
    }

private:
    std::deque<std::pair<Path, Completion>> waiting;
};

// In both sets: no frame waits for the network.
class WebRequestAssetBundleResourceHandler : public AssetBundleResourceHandlerBase {
    bool IsValidPath(const std::string& path) const override {
        return path.starts_with("http://") || path.starts_with("https://");
    }
    void BeginOperation(const std::string& path, Completion done) const override {
        RoutineRunner::RunRoutine(Download(path, std::move(done)));
    }
    // Address and callback are taken by value, as the routine outlives the call that started it.
    static Routine Download(std::string address, Completion done) {
        const auto call = Application::Current().Get<Web>().Send({.address = address});
        co_await Until([call] { return call->IsDone(); });
        // A failed request keeps its own error; a body that isn't a bundle gets the general one.
        call->HasFailed() ? done(std::nullopt, call->Error()) : CompleteOperation(call->Body(), done);
    }
};

template <class... Module>
std::vector<std::unique_ptr<AssetBundleResourceHandlerBase>> ListOf() {
    // Unique pointers can't be copied out of an initializer list, so they are pushed one by one.
    // The order of the template arguments is the order in which the handlers are asked.
    std::vector<std::unique_ptr<AssetBundleResourceHandlerBase>> modules;
    (modules.push_back(std::make_unique<Module>()), ...);
    return modules;
}

}  // namespace

// "Installed.bundle" at the runtime path is accepted when "Installed" is among the configured
// packs.
bool AssetPackAssetBundleResourceHandlerBase::IsValidPath(const std::string& path) const {
    return path.starts_with(AddressedAssetDelivery::RuntimePath().string()) && path.ends_with(".bundle") &&
           AddressedAssetDelivery::IsPack(Path(path).stem().string());
}

void AssetPackAssetBundleResourceHandlerBase::BeginOperation(const std::string& path, Completion done) const {
    BeginOperationImpl(Path(path).stem(), std::move(done));
}

void VelmoraAssetPackSyncAssetBundleResourceHandler::BeginOperationImpl(const std::string& pack,
                                                                        Completion done) const {
    World& world = Application::Current().GetWorld();
    // Inactive ones count too, as the loader sleeps while its queue is empty and is to be found
    // again then.
    Ref<QueuedBundleLoader> loader = world.FindFirst<QueuedBundleLoader>(Include::Inactive);
    if (!loader) {
        SceneObject& object =
            world.Create(Format("Loader-{0}", TypeName<VelmoraAssetPackSyncAssetBundleResourceHandler>()));
        world.Keep(object);
        loader = &object.Add<QueuedBundleLoader>();
    }
    loader->Enqueue(AddressedAssetDelivery::RuntimePath() / (pack + ".bundle"), std::move(done));
}

std::vector<std::unique_ptr<AssetBundleResourceHandlerBase>> VelmoraAssetPackBundleSyncProvider::GetModules()
    const {
    // Local files come first in both sets, so a pack that lies at the runtime path is read there
    // without asking the store.
    if (handleSynchronously) {
        return ListOf<LocalSyncAssetBundleResourceHandler, AssetPackSyncAssetBundleResourceHandler,
                      WebRequestAssetBundleResourceHandler>();
    }
    return ListOf<LocalAsyncAssetBundleResourceHandler, AssetPackAsyncAssetBundleResourceHandler,
                  JarAsyncAssetBundleResourceHandler, WebRequestAssetBundleResourceHandler>();
}

void VelmoraAssetPackBundleSyncProvider::Provide(const std::string& path, Completion done) const {
    // The modules die when this returns, which may be before the bundle is there, so work they
    // leave running must not refer to them.
    for (const auto& module : GetModules()) {
        if (module->IsValidPath(path)) return module->BeginOperation(path, std::move(done));
    }
    done(std::nullopt, Format("Invalid path in AssetBundleProvider: '{0}'.", path));
}

}  // namespace Velmora
