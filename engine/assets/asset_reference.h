#pragma once

#include "engine/app/application.h"
#include "engine/assets/assets.h"

namespace Velmora {

// An asset by its key that its owner loads only when it is needed. A copy has the key, but not the load.
template <class T>
class AssetReference {
public:
    AssetReference() = default;
    explicit AssetReference(std::string key) : key(std::move(key)) {}
    AssetReference(const AssetReference& other) : key(other.key) {}
    AssetReference& operator=(const AssetReference& other) {
        Release();
        key = other.key;
        return *this;
    }
    ~AssetReference() { Release(); }

    const std::string& Key() const { return key; }

    AssetLoadOf<T>& Load() {
        if (!load.IsValid()) load = Application::Current().Get<Assets>().template Load<T>(key);
        return load;
    }
    void Release() { load.Release(); }
    bool IsDone() const { return load.IsDone(); }               // also when the load has failed
    std::shared_ptr<T> Asset() const { return load.Result(); }  // empty until it is there

private:
    std::string key;
    AssetLoadOf<T> load;
};

}  // namespace Velmora
