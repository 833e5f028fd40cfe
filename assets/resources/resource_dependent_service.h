#pragma once

#include "assets/resources/resource_messages.h"
#include "core/ids/unique_id.h"
#include "core/services/service_communicator_behaviour.h"
#include "engine/base/ordered_set.h"

namespace Velmora {

enum class ServiceProviderUsageRuleType { UseFirstValid, UseAllValid };

// Base of services whose providers work with assets. Each new provider may ask the resource service for some;
// the answers reach the providers.
template <class TService, class TProvider>
class ResourceDependentService : public ServiceCommunicatorBehaviour<TService, TProvider> {
    using Base = ServiceCommunicatorBehaviour<TService, TProvider>;

public:
    void BeforeUpdate() override {
        Base::BeforeUpdate();
        if (!pendingProviders.empty()) RegisterToResourceService();
    }

protected:
    virtual ServiceProviderUsageRuleType ServiceProviderUsageRule() const = 0;

    void SetupCommunicatorCallback() override {
        this->template On<ResourcesHaveChangedResponse>([this](ResourcesHaveChangedResponse& response) {
            PerformProviderAction([&](TProvider& provider) {
                provider.OnResourceChanged(static_cast<TService&>(*this), Keep(response));
            });
        });
    }

    void OnRegister(TProvider& provider) override {
        Base::OnRegister(provider);
        pendingProviders.insert(&provider);
    }
    void OnUnregister(TProvider& provider) override {
        Base::OnUnregister(provider);
        pendingProviders.erase(&provider);
    }

    // On the providers that act for the service.
    template <class Action>
    void PerformProviderAction(const Action& action) {
        if (ServiceProviderUsageRule() == ServiceProviderUsageRuleType::UseAllValid) {
            for (auto& provider : this->GetAllValidProviders()) action(provider);
        } else if (TProvider* provider = this->GetFirstValidProvider()) {
            action(*provider);
        }
    }

private:
    void RegisterToResourceService() {
        PerformProviderAction([this](TProvider& provider) {
            if (!pendingProviders.contains(&provider)) return;
            if (auto request = provider.GetResourceChangeRequest()) this->Send(std::move(request));
        });
        pendingProviders.clear();
    }

    OrderedSet<TProvider*> pendingProviders;
};

template <class TService, class TProvider, class Base = ServiceProviderBehaviour>
class ResourceDependentServiceProvider : public ProviderFor<TService, TProvider, Base> {
public:
    // The folders that it needs, such as "Scenes/".
    virtual std::vector<std::string> ResourceKeywords() const = 0;
    // What to ask the resource service when the provider is new; nothing if it needs nothing.
    virtual std::shared_ptr<RequestCallbackOnChange> GetResourceChangeRequest() = 0;
    // Where all valid providers act, each one sees the answers to all.
    virtual void OnResourceChanged(TService& service,
                                   const std::shared_ptr<ResourcesHaveChangedResponse>& response) = 0;
};

// Where an asset lies and what it is the asset of: "Props/London_Park" is "Props" and the id London_Park.
struct ResourceInfos {
    std::string rootFolder;
    UniqueId id;
};
ResourceInfos RetrieveResourceInfos(const ResourceReference& reference);

}  // namespace Velmora
