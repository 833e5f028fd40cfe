/*
 * Serves building models and delays the report that loading has finished until the city's
 * announced buildings are dealt with. The count comes by message and falls with each assigned or
 * dropped request. A count of zero or less holds nothing back.
 */
#include "world/buildings/building_resource_service_provider.h"

#include "messages/world.h"

namespace Velmora {

void BuildingResourceServiceProvider::SetupCommunicatorCallback() {
    On<BuildingCountDirect>([this](const BuildingCountDirect& city) {
        buildingToLoadBeforeNormalBehaviour = city.buildingCount;
    });
    // Buildings of a city that is gone would be waited for in vain.
    OnAny<GameLoadingChangeContextNotice, GameLoadingUnloadVisualCityNotice, GameLoadingRestartNotice>(
        [this] {
            // Reset before the held report is sent, or the check in OnLoadingStatusChanged would
            // hold it back again.
            buildingToLoadBeforeNormalBehaviour = -1;
            if (isFinishHeldBack) OnLoadingStatusChanged(LoadingTrackingStatus::Finished);
        });
}

void BuildingResourceServiceProvider::AssignReference(IAssignableVisualResource& instance,
                                                      const std::shared_ptr<ResourceReference>& reference) {
    --buildingToLoadBeforeNormalBehaviour;
    Base::AssignReference(instance, reference);
    assignables.emplace_back(&instance);
}

void BuildingResourceServiceProvider::OnLoadingStatusChanged(LoadingTrackingStatus status) {
    if (status == LoadingTrackingStatus::Finished) {
        const int maxLod = Settings() ? Settings()->MaxBuildingLod() : 0;
        // Taking the list out means that each entry gets its detail limit once, even if the report
        // itself is held back.
        for (const auto& assignable : std::exchange(assignables, {})) {
            if (const auto user = assignable.As<ISegmentedSettingsUser>()) user->SetMaxLod(maxLod);
        }
    }
    // With three buildings announced and two assigned, one is left and the report waits.
    isFinishHeldBack = status == LoadingTrackingStatus::Finished && buildingToLoadBeforeNormalBehaviour > 0 &&
                       !IsDestroyed();
    if (!isFinishHeldBack) Base::OnLoadingStatusChanged(status);
}

}  // namespace Velmora
