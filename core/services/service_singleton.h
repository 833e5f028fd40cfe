#pragma once

#include <functional>

#include "core/services/provider_list.h"
#include "engine/app/application.h"
#include "engine/base/format.h"
#include "engine/scene/world.h"

namespace Velmora {

// What developer tools know every service by.
class IService {
public:
    virtual ~IService() = default;
    virtual void VisitProviders(const std::function<void(IServiceProvider&)>& visit) const = 0;
};

// A component of which the application has one at most. It is made on first use and survives scene loads.
template <class TService>
class AbstractSingleton : public Component {
public:
    // Empty once the application is quitting, and for an abstract class that no scene has placed yet.
    static Ref<TService> Instance() {
        Application& application = Application::Current();
        if (application.IsQuitting()) return nullptr;
        Slot& slot = application.Get<Slot>();
        if (!slot.instance) {
            if constexpr (!std::is_abstract_v<TService>) {
                application.GetWorld().Create(TypeName<TService>()).template Add<TService>();
            }
        }
        return slot.instance;
    }
    // The same without making one.
    static Ref<TService> ExistingInstance() {
        Application* application = Application::TryCurrent();
        return application && !application->IsQuitting() ? application->Get<Slot>().instance : nullptr;
    }

    void BeforeCreated() override {
        Application::Current().Get<Slot>().instance = static_cast<TService*>(this);
        if (SurvivesSceneLoads()) Application::Current().GetWorld().Keep(Object());
        OnAwake();
    }
    void OnFocusChanged(bool) override { ApplicationStateChanged(); }
    void OnPauseChanged(bool) override { ApplicationStateChanged(); }

protected:
    virtual bool SurvivesSceneLoads() const { return true; }
    virtual void OnAwake() {}  // the service's own set-up
    virtual void ApplicationStateChanged() {}

private:
    struct Slot {
        Ref<TService> instance;
    };
};

// A service and its providers. Whatever the service does, it does through its first valid provider, lowest
// priority number first, or through all valid ones.
template <class TService, class TProvider>
class ServiceSingletonBehaviour : public AbstractSingleton<TService>, public IService {
public:
    virtual void Register(TProvider& provider) {
        providers.CheckNew(provider, TypeOf<TService>(), TypeOf<TProvider>(),
                           RequireUniquePriorityFromProviders());
        providers.Add(provider, &provider);
        OnRegister(provider);
    }

    virtual void Unregister(TProvider& provider) {
        if (const std::optional<ProviderList::Entry> removed = providers.Remove(provider))
            OnUnregister(provider);
    }

    static void ReceiveIdentificationFor(TProvider& provider, ServiceIdentificationAction action) {
        if (action == ServiceIdentificationAction::None) {
            throw StateError(
                Format("{0} sent idenfication without the action setup.", TypeName<TProvider>()));
        }
        Ref<TService> service = TService::ExistingInstance();
        if (action == ServiceIdentificationAction::Unregister) {
            // A service that went with the same scene must not be made again just to unregister from it.
            if (service) service->Unregister(provider);
            return;
        }
        if (!service) {
            service = TService::Instance();
            if (!service) return;
            const ServiceSingletonBehaviour& made = *service;
            if (!made.SurvivesSceneLoads()) ProviderList::MoveToSceneOf(provider, made.Object());
        }
        service->Register(provider);
    }

    // nullptr when there is none: each service decides what that means.
    TProvider* GetFirstValidProvider() const { return GetFirstValidProvider<TProvider>(); }
    template <class TWanted>
    TWanted* GetFirstValidProvider() const {
        for (auto& provider : GetAllProviders()) {
            auto* wanted = dynamic_cast<TWanted*>(&provider);
            if (wanted && wanted->IsValid()) return wanted;
        }
        return nullptr;
    }

    ProviderEnumerable<TProvider> GetAllValidProviders() const { return {providers, false}; }
    ProviderEnumerable<TProvider> GetAllProviders() const { return {providers, true}; }

    void VisitProviders(const std::function<void(IServiceProvider&)>& visit) const final {
        for (auto& provider : GetAllProviders()) visit(provider);
    }
    std::size_t ProviderCount() const { return providers.Count(); }

protected:
    const ProviderList& Providers() const { return providers; }
    virtual bool RequireUniquePriorityFromProviders() const { return false; }
    virtual void OnRegister(TProvider& provider) {}
    virtual void OnUnregister(TProvider& provider) {}

private:
    ProviderList providers;
};

}  // namespace Velmora
