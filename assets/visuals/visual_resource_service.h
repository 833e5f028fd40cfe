#pragma once

#include "assets/visuals/visual_resource_service_provider.h"

namespace Velmora {

// Leads every request for a visual to the provider that it is meant for, and tells the providers when loading
// has to wait for visuals and when requests are void.
class VisualResourceService
    : public ResourceDependentService<VisualResourceService, VisualResourceServiceProvider> {
    using Base = ResourceDependentService;

public:
    static constexpr std::string_view DEBUG_MENU = "RSCS:Resources & Assets/Visual Resources";

    void OnAwake() override;

protected:
    ServiceProviderUsageRuleType ServiceProviderUsageRule() const override {
        return ServiceProviderUsageRuleType::UseAllValid;
    }
    void SetupCommunicatorCallback() override;
    void OnRegister(VisualResourceServiceProvider& provider) override;
    void OnRestartNotice(const GameLoadingRestartNotice& notice) override;

private:
    void OnVisualResourceMessage(const VisualResourceDirectMessage& message);
    void OnSegmentedSettings(const SegmentedSettingsResponse& response);
    void CancelRequests();
    template <class TMessage>
    void OnEach(void (VisualResourceServiceProvider::*operation)());

    std::shared_ptr<const ISegmentedSettings> settings;
};

}  // namespace Velmora
