#pragma once

#include <memory>

#include "engine/app/application.h"
#include "engine/scene/world.h"
#include "spare/store/framework/framework_debug_tools.h"

namespace Velmora {

class ISingleton {
public:
    virtual ~ISingleton() = default;
    virtual bool IsInitialized() const = 0;
    virtual void Initialize() = 0;
    virtual void DestroySingleton() = 0;
};

// A plain object of which the application has one, made and initialized on first use.
template <class T>
class BaseSingleton : public ISingleton {
public:
    static T& Instance() {
        if (!IsInstanceActive()) InstantiateAndInitialize();
        return *Held();
    }
    static bool IsInstanceActive() { return Application::TryCurrent() && Held(); }
    static void Instantiate() {
        if (!Held()) Held() = std::make_shared<T>();
    }
    static void InstantiateAndInitialize() {
        Instantiate();
        Held()->Initialize();
    }
    static void DestroyInstance() {
        if (IsInstanceActive()) static_cast<ISingleton&>(*Held()).DestroySingleton();
    }

    bool IsInitialized() const final { return isInitialized; }
    void Initialize() final {
        if (!std::exchange(isInitialized, true)) OnInitialize();
    }
    // Overrides release what they hold, then call this. The object's memory stays until the next frame: it may
    // be in the middle of a call.
    void DestroySingleton() override {
        isInitialized = false;
        Application::Current().Post([retired = std::exchange(Held(), nullptr)] {});
    }

protected:
    virtual void OnInitialize() {}

private:
    struct Slot {
        std::shared_ptr<T> instance;
    };
    static std::shared_ptr<T>& Held() { return Application::Current().Get<Slot>().instance; }

    bool isInitialized = false;
};

// A component that is found in the loaded scenes, or made, when it is first asked for, and initialized then.
// Unlike a service of the game it doesn't come back by itself: once it was destroyed, Instance is empty until
// InstantiateAndInitialize.
template <class T>
class ScenarioComponentSingleton : public Component, public ISingleton {
public:
    static Ref<T> Instance() {
        if (!Application::TryCurrent() || Application::Current().IsQuitting()) return nullptr;
        if (Shared().applicationIsQuitting) return nullptr;
        FindOrCreate();
        return Shared().instance;
    }
    static bool IsInstanceNull() { return !Application::TryCurrent() || !Shared().instance; }
    static void InstantiateAndInitialize() {
        if (!IsInstanceNull()) return;
        Shared().applicationIsQuitting = false;
        FindOrCreate();
    }

    bool IsInitialized() const final { return !IsInstanceNull(); }
    void Initialize() final { OnInitialize(); }
    void DestroySingleton() override {
        DestroyComponent();
        if (std::exchange(Shared().hasCreatedSceneObject, false)) Object().Destroy();
    }

    void AfterDestroyed() override {
        const Ref<T>& instance = Shared().instance;
        if (!instance || instance.InstanceId() == InstanceId()) Shared().applicationIsQuitting = true;
    }

protected:
    virtual void OnInitialize() {}
    virtual void DestroyComponent() {}

    struct Slot {
        Ref<T> instance;
        bool applicationIsQuitting = false;
        bool hasCreatedSceneObject = false;
    };
    static Slot& Shared() { return Application::Current().Get<Slot>(); }

private:
    static void FindOrCreate() {
        Slot& slot = Shared();
        if (slot.instance) return;
        World& world = Application::Current().GetWorld();
        Ref<T> found = world.FindFirst<T>();
        if (!found) {
            SceneObject& object = world.Create(TypeName<T>());
            world.Keep(object);
            slot.hasCreatedSceneObject = true;
            found = &object.Add<T>();
        }
        if (slot.instance) return;  // it has registered and initialized itself
        slot.instance = found;
        static_cast<ISingleton&>(*found).Initialize();
    }
};

// The same, but one that a scene places is initialized as soon as it is created.
template <class T>
class ComponentSingleton : public ScenarioComponentSingleton<T> {
public:
    void BeforeCreated() override {
        auto& slot = this->Shared();
        if (slot.instance.InstanceId() == this->InstanceId()) return;
        if (slot.instance && !slot.applicationIsQuitting) {
            FrameworkDebugTools::LogError(
                "An instance of {0} should not be added before the previous one is deleted", TypeName<T>());
        }
        slot.instance = static_cast<T*>(this);
        slot.applicationIsQuitting = false;
        static_cast<ISingleton&>(*this).Initialize();
    }
};

}  // namespace Velmora
