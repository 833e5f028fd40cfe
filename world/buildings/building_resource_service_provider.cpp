#include "world/buildings/building_resource_service_provider.h"

namespace Velmora {

void BuildingResourceServiceProvider::AssignReference(IAssignableVisualResource& instance,
                                                      const std::shared_ptr<ResourceReference>& reference) {
    Base::AssignReference(instance, reference);
    assignables.emplace_back(&instance);
}

void BuildingResourceServiceProvider::OnLoadingStatusChanged(LoadingTrackingStatus status) {
    if (status == LoadingTrackingStatus::Finished) {
        const int maxLod = Settings() ? Settings()->MaxBuildingLod() : 0;
        for (const auto& assignable : std::exchange(assignables, {})) {
            if (const auto user = assignable.As<ISegmentedSettingsUser>()) user->SetMaxLod(maxLod);
        }
    }
    Base::OnLoadingStatusChanged(status);
}

}  // namespace Velmora
