#pragma once

#include <memory>
#include <vector>

#include "engine/base/error.h"
#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

class AbstractPool;

// What a pool keeps. It is told when it is handed out and when it is taken back.
class IPoolable {
public:
    virtual ~IPoolable() = default;
    virtual void Init(AbstractPool& owner) {}  // once, when it was made
    virtual void OnAllocate() {}
    virtual void OnDeallocate() {}
    virtual void Destroy() {}  // with the pool
};

// What a pooled object knows of its pool: where to go when it has done its work.
class AbstractPool : public Tracked {
public:
    AbstractPool() = default;
    AbstractPool(const AbstractPool&) = delete;  // its objects point back at it
    AbstractPool& operator=(const AbstractPool&) = delete;
    virtual void Recycle(IPoolable& object) = 0;
    bool InitInstanceDisabled() const { return initInstanceDisabled; }  // for Init: begin switched off

protected:
    bool initInstanceDisabled = false;
};

namespace Detail {
SceneObject& MakePoolContainer(const SceneObject& original);
SceneObject& ClonePooledObject(const SceneObject& original, SceneObject& container);
void ResetPooledObject(SceneObject& object);
void ParkPooledObject(SceneObject& object, SceneObject& container);
}  // namespace Detail

// Keeps objects for their next use in place of making new ones. It grows when none is left. The one recycled
// last is handed out first.
//
//   Pool<Bullet> bullets(20);                  // plain objects
//   Pool<NeedIcon> icons(10, *iconTemplate);   // components: clones of a template
//   auto icon = icons.Acquire();
//   icons.Recycle(*icon);                      // exactly once
template <std::derived_from<IPoolable> T>
class Pool : public AbstractPool {
    static constexpr bool poolsComponents = std::is_base_of_v<Component, T>;

public:
    // Scene objects belong to their scene, plain ones to whoever holds them.
    using Handle = std::conditional_t<poolsComponents, Ref<T>, std::shared_ptr<T>>;

    explicit Pool(int initialSize)
        requires(!poolsComponents)
    {
        InitializePool(initialSize);
    }

    // Objects that aren't in use wait under the container. Without one the pool makes one far away from
    // everything.
    Pool(int initialSize, SceneObject& original, Ref<SceneObject> givenContainer = nullptr,
         bool initDisabled = false)
        requires poolsComponents
        : original(&original), container(givenContainer) {
        if (!original.Get<T>())
            throw ArgumentError("The template must have a component of type " + std::string(TypeName<T>()));
        if (!container) container = &Detail::MakePoolContainer(original);
        initInstanceDisabled = initDisabled;
        InitializePool(initialSize);
    }

    // A component comes without any displacement, turn or scale.
    Handle Acquire() {
        if (isDestroyed)
            throw StateError("The Pool has been destroyed. Objects can no longer be Aquired from it.");
        Handle object = TakeAvailable();
        if (!object) {
            CreateNewInstance();
            object = TakeAvailable();
        }
        object->OnAllocate();
        if constexpr (poolsComponents) Detail::ResetPooledObject(object->Object());
        return object;
    }

    void Recycle(IPoolable& object) override {
        if (isDestroyed)
            throw StateError("The Pool has been destroyed. Objects can no longer be Recycled into it.");
        const auto own = std::find_if(all.begin(), all.end(), [&](const Handle& candidate) {
            return candidate && static_cast<IPoolable*>(&*candidate) == &object;
        });
        if (own == all.end())
            throw StateError("Cannot Recycle Objects into a Pool that did not originate from it.");
        const Handle recycled = *own;  // the hook may make the pool grow
        object.OnDeallocate();
        available.push_back(recycled);
        if constexpr (poolsComponents) {
            if (recycled && container) Detail::ParkPooledObject(recycled->Object(), *container);
        }
    }

    // Afterwards the pool is of no more use. Objects in use may be spared.
    void Destroy(bool destroyAllocatedObjects) {
        if (destroyAllocatedObjects) {
            for (const Handle& object : all) {
                if (object) object->Destroy();
            }
        } else {
            while (const Handle object = TakeAvailable()) object->Destroy();
        }
        all.clear();
        available.clear();
        isDestroyed = true;
    }

    int Size() const { return static_cast<int>(all.size()); }
    int AvailableItems() const { return static_cast<int>(available.size()); }

private:
    void InitializePool(int initialSize) {
        for (int i = 0; i < initialSize; ++i) CreateNewInstance();
    }

    void CreateNewInstance() {
        Handle object;
        if constexpr (poolsComponents)
            object = Detail::ClonePooledObject(*original, *container).Get<T>();
        else
            object = std::make_shared<T>();
        object->Init(*this);
        all.push_back(object);
        available.push_back(object);
    }

    // Empty when there is none; a scene may have taken some with it.
    Handle TakeAvailable() {
        while (!available.empty()) {
            const Handle object = std::move(available.back());
            available.pop_back();
            if (object) return object;
        }
        return nullptr;
    }

    Ref<SceneObject> original;
    Ref<SceneObject> container;
    std::vector<Handle> all;
    std::vector<Handle> available;
    bool isDestroyed = false;
};

}  // namespace Velmora
