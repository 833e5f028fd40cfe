#pragma once

#include "core/log/debug_tools.h"
#include "core/pool/pool.h"
#include "core/services/service_singleton.h"

namespace Velmora {

struct NotInitializedException {};

class ICommonBlueprintPool {
public:
    // A second call does nothing.
    virtual void Initialize(int initialSize, SceneObject& blueprint, SceneObject& container) = 0;
    virtual void Dispose() = 0;  // destroys all instances, also those in use

protected:
    ~ICommonBlueprintPool() = default;
};

// Copies of one template, which begin inactive.
template <class T>
class CommonBlueprintPool : public ICommonBlueprintPool {
public:
    bool IsInitialized() const { return poolInstances != nullptr; }

    void Initialize(int initialSize, SceneObject& blueprint, SceneObject& container) override {
        if (!poolInstances)
            poolInstances = std::make_unique<Pool<T>>(initialSize, blueprint, &container, true);
    }

    void Dispose() override {
        if (const auto pool = std::move(poolInstances)) pool->Destroy(true);
    }

    // Empty, with an error in the log, before Initialize.
    Ref<T> Acquire() {
        if (poolInstances) return poolInstances->Acquire();
        DebugTools::LogException<NotInitializedException>(
            "[{0}Pool] was not Initialized, cannot acquire elements from null pool.", TypeName<T>());
        return nullptr;
    }

private:
    std::unique_ptr<Pool<T>> poolInstances;
};

// A pool that is reached from anywhere: PropertyCardPool::Acquire(). BlueprintPools makes and fills it.
template <class T, class TPool>
class SingletonBlueprintPool : public AbstractSingleton<TPool>, public ICommonBlueprintPool {
public:
    static Ref<T> Acquire() {
        if (const auto instance = TPool::ExistingInstance()) return instance->pool.Acquire();
        return Application::Current().IsQuitting() ? nullptr : CommonBlueprintPool<T>().Acquire();
    }

    bool IsInitialized() const { return pool.IsInitialized(); }
    void Initialize(int initialSize, SceneObject& blueprint, SceneObject& container) override {
        pool.Initialize(initialSize, blueprint, container);
    }
    void Dispose() override { pool.Dispose(); }

private:
    bool SurvivesSceneLoads() const override { return false; }

    CommonBlueprintPool<T> pool;
};

}  // namespace Velmora
