#pragma once

#include <map>

#include "core/services/service_communicator_behaviour.h"
#include "messages/flying_props.h"

namespace Velmora {

class FlyingVisualService;
class Template;
struct GetWorldBuildingInstanceResponse;

// Makes the props that fly wealth to its counter, and knows where the counters are.
class FlyingVisualServiceProvider : public ProviderFor<FlyingVisualService, FlyingVisualServiceProvider> {
public:
    using OnPropCreated = std::function<void(FlyingPropVisual&)>;

    int Priority() const override { return 0; }

    // The first counter of a kind holds, for as long as it exists.
    void RegisterWidgetTransform(WidgetType type, const Ref<UiRect>& anchor);
    void UnregisterWidgetTransform(WidgetType type, const Ref<UiRect>& anchor);
    Ref<UiRect> GetWidgetTransform(WidgetType type) const;

    // Without a counter nothing flies, and the arrival is broadcast at once.
    void InstantiateWealthFlyingVfx(const Vector2& origin, const Ref<UiRect>& parent, float duration,
                                    std::uint64_t quantity, const OnPropCreated& onCreated);

    static void Describe(Description& provider);

private:
    void OnSoftRestart() override;

    std::shared_ptr<Template> wealthVfxBlueprint;
    std::vector<Ref<FlyingPropVisual>> vfxInstances;
    std::map<WidgetType, Ref<UiRect>> widgetDictionary;
};

class FlyingVisualService
    : public ServiceCommunicatorBehaviour<FlyingVisualService, FlyingVisualServiceProvider> {
private:
    void SetupCommunicatorCallback() override;
    void OnWidgetRegistration(const WidgetRegistrationMessage& message);
    void OnFlightFromUI(const InstantiateFlyingVfxFromUI& flight);
    void OnFlightFromBuilding(const InstantiateFlyingVfxFromBuilding& flight);
    void OnBuildingFound(const GetWorldBuildingInstanceResponse& response);
};

}  // namespace Velmora
