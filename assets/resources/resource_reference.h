#pragma once

#include <memory>

#include "assets/resources/resource_loader.h"
#include "engine/base/event.h"

namespace Velmora {

// One user's hold on an asset. The answers of the resource service are lists of these.
//
//   reference->SetLoadCompleted(this, &Garden::OnTreeLoaded);
//   reference->LoadAsync();
//
//   void Garden::OnTreeLoaded(const std::shared_ptr<SceneObjectResourceReference>& tree) {
//       if (tree->IsLoaded()) tree->Instantiate(&Object());
//   }
//
// The asset stays loaded until the reference lets go of it and no copy made through it is left.
class ResourceReference : public std::enable_shared_from_this<ResourceReference> {
public:
    explicit ResourceReference(std::shared_ptr<ResourceLoader> loader) : loader(std::move(loader)) {}
    ResourceReference(const ResourceReference&) = delete;
    virtual ~ResourceReference();

    const ResourceLoader& Loader() const { return *loader; }
    bool IsLoaded() const { return loader->HasResource(); }

    // The load-completed callback always comes, well or badly: inside this call when the asset is there (or
    // known to be broken), otherwise in a later frame.
    void LoadAsync();
    // Not while copies are left.
    void ManualUnload();

    int InstanceCount() const { return instanceCount; }
    void IncrementInstanceCount();
    void DecrementInstanceCount();

protected:
    friend class ResourceLoader;
    virtual void OnAsyncCompleted() = 0;
    virtual bool OnUnloadAvailable() = 0;  // whether somebody else decides when to unload

    const std::shared_ptr<ResourceLoader> loader;

private:
    bool isHolding = false;
    int instanceCount = 0;
};

// Adds what depends on the concrete class of reference.
template <class TReference>
class AbstractResourceReference : public ResourceReference {
public:
    using ResourceReference::ResourceReference;

    // An owner and its method, or any function of the reference. The last one set counts.
    template <class Owner, class Handler>
    void SetLoadCompleted(Owner* owner, Handler handler) {
        loadCompleted.Clear();
        loadCompleted.Add(owner, std::move(handler));
    }
    // Called when no copy is left; the owner then unloads when it likes. Without it that happens at once.
    template <class Owner, class Handler>
    void SetUnloadAvailable(Owner* owner, Handler handler) {
        unloadAvailable.Clear();
        unloadAvailable.Add(owner, std::move(handler));
    }

protected:
    void OnAsyncCompleted() final { loadCompleted(Self()); }

private:
    std::shared_ptr<TReference> Self() { return std::static_pointer_cast<TReference>(shared_from_this()); }
    bool OnUnloadAvailable() final {
        unloadAvailable(Self());
        return !unloadAvailable.IsEmpty();
    }

    Event<const std::shared_ptr<TReference>&> loadCompleted;
    Event<const std::shared_ptr<TReference>&> unloadAvailable;
};

// Keeps an asset loaded for as long as the handle lives.
template <class T>
class ResourceInstance {
public:
    explicit ResourceInstance(std::shared_ptr<ResourceReference> of)
        : reference(std::move(of)), resource(reference->Loader().Resource<T>()) {
        reference->IncrementInstanceCount();
    }
    ResourceInstance(ResourceInstance&&) noexcept = default;
    ResourceInstance& operator=(ResourceInstance&& other) noexcept {
        Dispose();
        reference = std::move(other.reference);
        resource = std::move(other.resource);
        return *this;
    }
    ~ResourceInstance() { Dispose(); }

    const std::shared_ptr<T>& Resource() const { return resource; }  // empty when the load had failed
    std::string Name() const {
        return resource ? std::string(reference->Loader().FileName()) : "#UNDEFINED#";
    }

    void Dispose() {
        resource = nullptr;
        if (const auto released = std::exchange(reference, nullptr)) released->DecrementInstanceCount();
    }

private:
    std::shared_ptr<ResourceReference> reference;
    std::shared_ptr<T> resource;
};

// A data asset: a library, a table, a clip. Everybody sees the one object.
template <class T>
class ScriptableObjectResourceReference
    : public AbstractResourceReference<ScriptableObjectResourceReference<T>> {
    using Base = AbstractResourceReference<ScriptableObjectResourceReference>;

public:
    using ResourceType = T;
    using Base::Base;

    std::shared_ptr<T> TypedResource() const { return this->Loader().template Resource<T>(); }
    ResourceInstance<T> GetHandle() { return ResourceInstance<T>(this->shared_from_this()); }
};

}  // namespace Velmora
