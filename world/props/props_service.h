#pragma once

#include "assets/resources/resource_dependent_service.h"
#include "world/props/props_context.h"

namespace Velmora {

class PropsService;

// Brings sets of props for the city that the player is in.
class PropsServiceProvider : public ResourceDependentServiceProvider<PropsService, PropsServiceProvider> {
public:
    int Priority() const override { return 0; }
    virtual void SetCityId(const UniqueId& city) = 0;
    // Those that it has made since the last call.
    virtual std::vector<std::shared_ptr<PropsActiveContext>> TakeNewPropContexts() { return {}; }

    void BeforeCreated() override;

protected:
    Ref<SceneObject> propsParent;  // inactive, so what lies below it is never seen
};

class EmptyPropsServiceProvider : public PropsServiceProvider {
public:
    std::vector<std::string> ResourceKeywords() const override { return {}; }
    std::shared_ptr<RequestCallbackOnChange> GetResourceChangeRequest() override { return nullptr; }
    void OnResourceChanged(PropsService&, const std::shared_ptr<ResourcesHaveChangedResponse>&) override {}
    void SetCityId(const UniqueId&) override {}

private:
    bool IsProviderValid() const override { return false; }
};

// Gives each VisualPropInstance of the city its visual, a few dozen a frame.
class PropsService : public ResourceDependentService<PropsService, PropsServiceProvider> {
public:
    using Context = std::shared_ptr<PropsActiveContext>;

    const std::vector<Context>& PendingContexts() const { return pendingPropsContexts; }
    const std::vector<Context>& ActiveContexts() const { return activePropsContexts; }

    void OnUpdate() override;

private:
    static constexpr int PENDING_INSTANCES_PER_FRAME = 51;

    ServiceProviderUsageRuleType ServiceProviderUsageRule() const override {
        return ServiceProviderUsageRuleType::UseAllValid;
    }
    void SetupCommunicatorCallback() override;
    void OnRegister(PropsServiceProvider& provider) override;
    void OnRestartNotice(const GameLoadingRestartNotice& notice) override;

    void UpdateCity();
    void ForgetContexts();
    void Activate(const Context& context);
    void AssignPlaceholders();

    UniqueId activeCityId;
    bool hasCityChanged = false;
    std::vector<Context> pendingPropsContexts, activePropsContexts;
    std::unordered_map<UniqueId, Context> propsContextsPerId;
    std::vector<Ref<VisualPropInstance>> pendingInstances;
};

}  // namespace Velmora
