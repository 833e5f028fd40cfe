#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/type.h"

namespace Velmora {

class ResourceReference;

enum class AsyncStatus { Nothing, Loading, Loaded, LoadingFailed };

// One asset of the game, shared by all who use it: they hold it through references. It is loaded while
// somebody holds it. Subclasses say where assets come from.
class ResourceLoader {
public:
    ResourceLoader(const Type& resourceType, std::string location)
        : resourceType(resourceType), location(std::move(location)) {}
    virtual ~ResourceLoader() = default;

    const Type& ResourceType() const { return resourceType; }
    const std::string& Location() const { return location; }  // "Buildings/Cottage"
    std::string_view FileName() const;                        // "Cottage"

    AsyncStatus Status() const { return status; }
    // Well or badly. A scene also reads as done after it was unloaded.
    bool IsDone() const { return status > AsyncStatus::Loading; }
    virtual float PercentComplete() const;

    bool HasResource() const { return resource != nullptr; }
    // Empty while it isn't loaded, and for another type than its own.
    template <class T>
    std::shared_ptr<T> Resource() const {
        return &TypeOf<T>() == &resourceType ? std::static_pointer_cast<T>(resource) : nullptr;
    }

    // How many hold it. Leaving 0 loads the asset, coming back to 0 unloads it.
    int RefCount() const { return refCount; }
    void SetRefCount(int count);

    // Has a reference told when the step under way is done.
    void Notify(std::weak_ptr<ResourceReference> reference) { waiting.push_back(std::move(reference)); }

protected:
    // Both end in a call of Complete, at once or in a later frame. A load under way may be unloaded.
    virtual void Load() = 0;
    virtual void Unload() = 0;

    void Begin(AsyncStatus step) { status = step; }
    void Complete(AsyncStatus result, std::shared_ptr<void> loaded = nullptr);

private:
    const Type& resourceType;
    const std::string location;
    AsyncStatus status = AsyncStatus::Nothing;
    int refCount = 0;
    std::shared_ptr<void> resource;
    std::vector<std::weak_ptr<ResourceReference>> waiting;
};

}  // namespace Velmora
