#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/assets/asset_reference.h"
#include "engine/base/event.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

class Image;
class LocalizedText;
class SpriteRenderer;

// Owns one load of art that a table names. It calls back once, and never after it was disposed or destroyed.
class AddressedAssetScope : public std::enable_shared_from_this<AddressedAssetScope> {
public:
    using OnError = std::function<void()>;

    explicit AddressedAssetScope(std::string key) : key(std::move(key)) {}
    ~AddressedAssetScope();

    bool IsLoading() const { return isLoading; }
    bool IsDisposed() const { return isDisposed; }
    bool IsValid() const { return !loads.empty(); }
    const std::string& ToString() const { return key; }
    template <class T>
    bool Equals(const AssetReference<T>& reference) const {
        return !isDisposed && key == reference.Key();
    }
    template <class T>
    std::shared_ptr<T> GetAsset(std::size_t index = 0) const {
        const bool isThere = index < loads.size() && type == &TypeOf<T>();
        return isThere ? std::static_pointer_cast<T>(loads[index].Asset()) : nullptr;
    }

    // Releases the asset, and destroys the object that was made of it.
    void Dispose(const std::function<void()>& onUnloaded = {});

    Event<AddressedAssetScope&> completed;  // also after a failure

private:
    friend struct AssetScope;
    friend struct InstanceScope;
    using Delivery = std::function<bool(AddressedAssetScope&)>;  // false when the result is of no use

    static std::shared_ptr<AddressedAssetScope> Begin(std::string key, const Type& type,
                                                      const std::vector<std::string>& keys, Delivery deliver,
                                                      OnError onError);
    void OnLoadCompleted();

    std::string key;
    const Type* type = nullptr;
    std::vector<AssetLoad> loads;
    Delivery deliver;
    OnError onError;
    Ref<SceneObject> instance;
    bool isLoading = false;
    bool isDisposed = false;
};
using AssetScopePtr = std::shared_ptr<AddressedAssetScope>;

struct AssetScope {
    template <class T>
    static AssetScopePtr Load(const std::string& key, std::function<void(std::shared_ptr<T>)> onSuccess,
                              AddressedAssetScope::OnError onError = {}) {
        const auto deliver = [onSuccess](AddressedAssetScope& scope) {
            if (onSuccess) onSuccess(scope.GetAsset<T>());
            return true;
        };
        return AddressedAssetScope::Begin(key, TypeOf<T>(), {key}, deliver, std::move(onError));
    }

    // All assets of the type whose keys begin with the label.
    template <class T>
    static AssetScopePtr LoadLabel(const std::string& label,
                                   std::function<void(const std::vector<std::shared_ptr<T>>&)> onSuccess,
                                   AddressedAssetScope::OnError onError = {}) {
        const auto deliver = [onSuccess](AddressedAssetScope& scope) {
            std::vector<std::shared_ptr<T>> all;
            for (std::size_t i = 0; i < scope.loads.size(); ++i) all.push_back(scope.GetAsset<T>(i));
            if (onSuccess) onSuccess(all);
            return true;
        };
        const auto keys = Application::Current().Get<Assets>().Keys<T>(label);
        return AddressedAssetScope::Begin(label, TypeOf<T>(), keys, deliver, std::move(onError));
    }
};

// Makes a copy of a template below a parent.
struct InstanceScope {
    static AssetScopePtr Load(const std::string& key, SceneObject& parent,
                              std::function<void(SceneObject&)> onSuccess = {},
                              AddressedAssetScope::OnError onError = {});

    // A copy without such a component is a failure.
    template <class T>
    static AssetScopePtr Load(const std::string& key, SceneObject& parent, std::function<void(T&)> onSuccess,
                              AddressedAssetScope::OnError onError = {}) {
        const auto accept = [onSuccess](SceneObject& copy) {
            const Ref<T> component = copy.Get<T>();
            if (component && onSuccess) onSuccess(*component);
            return static_cast<bool>(component);
        };
        return Instantiate(key, parent, accept, std::move(onError));
    }

private:
    static AssetScopePtr Instantiate(const std::string& key, SceneObject& parent,
                                     std::function<bool(SceneObject&)> accept,
                                     AddressedAssetScope::OnError onError);
};

// The scopes of one widget. Keep it as a member: its loads end with the widget.
class AddressedAssetCollection : public Tracked {
public:
    void Push(AssetScopePtr scope);
    void Start();  // "completed" comes once, as soon as nothing is loading: maybe inside this call
    void Clear();

    bool IsReady() const { return isReady; }
    bool IsRunning() const { return isRunning; }

    Event<> completed;

private:
    void CheckCompletion();

    std::vector<AssetScopePtr> scopes;
    bool isReady = true;
    bool isRunning = false;
};

// The target is switched off until its asset is there. Icons and text styles are there at once, and an empty
// address leaves the target as it is.
namespace AddressedAssetsHelper {
AssetScopePtr LoadSprite(const std::string& address, Image& image, std::function<void()> onSuccess = {},
                         AddressedAssetScope::OnError onError = {});
AssetScopePtr LoadSprite(const std::string& address, SpriteRenderer& renderer,
                         std::function<void()> onSuccess = {}, AddressedAssetScope::OnError onError = {});
AssetScopePtr LoadMaterial(const std::string& style, LocalizedText& text);  // it keeps its size
}  // namespace AddressedAssetsHelper

}  // namespace Velmora
