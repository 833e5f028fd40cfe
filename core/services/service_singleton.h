#pragma once

#include <algorithm>
#include <functional>
#include <iterator>
#include <mutex>
#include <vector>

#include "core/services/service_provider.h"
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

    void OnCreated() override {
        Application::Current().Get<Slot>().instance = static_cast<TService*>(this);
        if (SurvivesSceneLoads()) Application::Current().GetWorld().Keep(Object());
        OnAwake();
    }
    void OnDestroyed() override { Application::Current().Get<Slot>().instance = nullptr; }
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

// The providers of a service, for loops and algorithms. Providers that come or go meanwhile shift what it
// sees.
template <class TProvider>
class ProviderEnumerable {
public:
    struct Entry {
        TProvider* provider;
        std::shared_ptr<void> keepAlive;  // of a plain object; a component belongs to its scene
    };

    class Iterator {
    public:
        using value_type = TProvider;
        using difference_type = std::ptrdiff_t;

        Iterator(const std::vector<Entry>& providers, bool allowInvalid)
            : providers(&providers), allowInvalid(allowInvalid) {
            SkipInvalid();
        }
        TProvider& operator*() const { return *(*providers)[cursor].provider; }
        Iterator& operator++() {
            ++cursor;
            SkipInvalid();
            return *this;
        }
        void operator++(int) { ++*this; }
        bool operator==(std::default_sentinel_t) const { return cursor >= providers->size(); }

    private:
        void SkipInvalid() {
            while (!allowInvalid && *this != std::default_sentinel && !(**this).IsValid()) ++cursor;
        }
        const std::vector<Entry>* providers;
        bool allowInvalid;
        std::size_t cursor = 0;
    };

    ProviderEnumerable(const std::vector<Entry>& providers, bool allowInvalid)
        : providers(providers), allowInvalid(allowInvalid) {}
    Iterator begin() const { return {providers, allowInvalid}; }
    std::default_sentinel_t end() const { return {}; }

private:
    const std::vector<Entry>& providers;
    const bool allowInvalid;
};

// A service and its providers. Whatever the service does, it does through its first valid provider, lowest
// priority number first, or through all valid ones.
template <class TService, class TProvider>
class ServiceSingletonBehaviour : public AbstractSingleton<TService>, public IService {
public:
    virtual void Register(TProvider& provider) {
        if (FindEntry(provider) != providers.end()) {
            throw StateError(
                Format("Provider of type {0} is trying to register itself twice.\nThis is not allowed, "
                       "verify that your init is done properly.",
                       TypeName<TProvider>()));
        }
        if (RequireUniquePriorityFromProviders()) CheckPriority(provider);
        providers.push_back({&provider, KeepAlive(provider)});
        std::stable_sort(providers.begin(), providers.end(), [](const Entry& a, const Entry& b) {
            return a.provider->Priority() < b.provider->Priority();
        });
        OnRegister(provider);
    }

    virtual void Unregister(TProvider& provider) {
        const auto entry = FindEntry(provider);
        if (entry == providers.end()) return;
        const Entry alive = *entry;
        providers.erase(entry);
        OnUnregister(provider);
    }

    static void ReceiveIdentificationFor(TProvider& provider, ServiceIdentificationAction action) {
        if (action == ServiceIdentificationAction::None) {
            throw StateError(
                Format("{0} sent idenfication without the action setup.", TypeName<TProvider>()));
        }
        const Ref<TService> service = TService::Instance();
        if (!service) return;
        if (action == ServiceIdentificationAction::Register)
            service->Register(provider);
        else
            service->Unregister(provider);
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
    std::size_t ProviderCount() const { return providers.size(); }

protected:
    virtual bool RequireUniquePriorityFromProviders() const { return false; }
    virtual void OnRegister(TProvider& provider) {}
    virtual void OnUnregister(TProvider& provider) {}

private:
    using Entry = ProviderEnumerable<TProvider>::Entry;

    auto FindEntry(const TProvider& provider) {
        return std::find_if(providers.begin(), providers.end(),
                            [&](const Entry& entry) { return entry.provider == &provider; });
    }

    static std::shared_ptr<void> KeepAlive(TProvider& provider) {
        if constexpr (std::is_base_of_v<ServiceProvider, TProvider>)
            return provider.shared_from_this();
        else if (auto* plain = dynamic_cast<ServiceProvider*>(&provider))
            return plain->shared_from_this();
        return nullptr;
    }

    void CheckPriority(const TProvider& provider) const {
        for (const Entry& entry : providers) {
            if (entry.provider->Priority() != provider.Priority()) continue;
            throw StateError(Format(
                "{0}: Providers of type '{1}' are require different priorities: P = {2}.\n Registered "
                "provider: T:{3} ({4})\n Registering provider: T:{5} ({6})",
                TypeName<TService>(), TypeName<TProvider>(), provider.Priority(), TypeName<TProvider>(),
                entry.provider->ProviderName(), TypeName<TProvider>(), provider.ProviderName()));
        }
    }

    std::vector<Entry> providers;
};

}  // namespace Velmora
