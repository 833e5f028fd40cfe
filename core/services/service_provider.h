#pragma once

#include <algorithm>
#include <memory>
#include <string>

#include "core/save/save_container.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

enum class ServiceIdentificationAction { None, Register, Unregister };

// Anything that a list can be sorted by: lower numbers come first.
class IPriority {
public:
    virtual ~IPriority() = default;
    virtual int Priority() const = 0;
};

// Sorts pointers or handles by priority; equal ones keep their order.
template <class List>
void SortWithPriorities(List& list) {
    std::stable_sort(list.begin(), list.end(),
                     [](const auto& a, const auto& b) { return a->Priority() < b->Priority(); });
}

// What a service asks of each of its providers.
class IServiceProvider : public IPriority {
public:
    virtual bool IsValid() const = 0;
    virtual bool NeedsLoading() const = 0;
    virtual void SetNeedsLoading(bool needed) = 0;
    virtual bool NeedsSaving() const = 0;
    virtual void SetNeedsSaving(bool needed) = 0;
    virtual void Clean() = 0;
    virtual void RetrieveSaveData(AppSaveList& saves) = 0;
    virtual void RetrieveLoadableData(AppSaveList& saves) = 0;
    virtual void SoftRestart() = 0;
};

// What both kinds of provider have in common.
class ServiceProviderBase : public IServiceProvider {
public:
    bool NeedsLoading() const final { return needsLoading; }
    void SetNeedsLoading(bool needed) final { needsLoading = needed; }
    bool NeedsSaving() const final { return needsSaving; }
    // While its records are being loaded a provider can't be marked: what it holds is about to be replaced.
    void SetNeedsSaving(bool needed) final {
        if (!isLoading) needsSaving = needed;
    }
    bool IsLoading() const { return isLoading; }
    void SetIsLoading(bool loading) { isLoading = loading; }
    void MarkAsNeedsSaving() { SetNeedsSaving(true); }
    void MarkAsNeedsLoading() { SetNeedsLoading(true); }

    void Clean() override {}
    void RetrieveSaveData(AppSaveList& saves) override {}
    void RetrieveLoadableData(AppSaveList& saves) override {}

    virtual std::string ProviderName() const = 0;  // for messages

protected:
    virtual void OnSoftRestart() {}
    // Registers with its service or takes itself off, as the action says. ProviderFor does it.
    virtual void OnIdentificationRequested(ServiceIdentificationAction action) = 0;

private:
    bool needsLoading = false;
    bool needsSaving = false;
    bool isLoading = false;
};

// A provider that a scene places. It is registered right after its OnCreated, unless that has called Register
// itself, and unregistered after its OnDestroyed. While it is disabled its service skips it.
class ServiceProviderBehaviour : public Component, public ServiceProviderBase {
public:
    bool IsValid() const final;
    void SoftRestart() final { OnSoftRestart(); }  // stays registered
    void Register();
    void Unregister() { OnIdentificationRequested(ServiceIdentificationAction::Unregister); }
    void Reregister();
    std::string ProviderName() const override { return Name(); }

    void AfterCreated() override;
    void AfterDestroyed() override { Unregister(); }

protected:
    virtual bool IsProviderValid() const { return true; }

private:
    bool hasRegistered = false;
};

// A provider that is a plain object, kept alive by its service's list. Make it with std::make_shared and call
// Startup.
class ServiceProvider : public Tracked,
                        public ServiceProviderBase,
                        public std::enable_shared_from_this<ServiceProvider> {
public:
    virtual void Startup() { Register(); }
    virtual void Shutdown() { Unregister(); }
    bool IsValid() const override { return true; }
    void SoftRestart() final;  // unregisters
    void Register() { OnIdentificationRequested(ServiceIdentificationAction::Register); }
    void Unregister();
    std::string ProviderName() const override;
};

// Ties a provider to its service. TProvider is the class that the service works with; concrete providers
// derive from it:
//
//   class WeatherProvider : public ProviderFor<WeatherService, WeatherProvider> {
//       virtual Weather Today() = 0;
//   };
//   class LocalWeatherProvider : public WeatherProvider { ... };
//
// A provider that talks on the bus itself has a ProviderCommunicatorBehaviour as its base.
template <class TService, class TProvider, class Base = ServiceProviderBehaviour>
class ProviderFor : public Base {
protected:
    void OnIdentificationRequested(ServiceIdentificationAction action) override {
        TService::ReceiveIdentificationFor(static_cast<TProvider&>(*this), action);
    }
};

}  // namespace Velmora
