#pragma once

#include "assets/visuals/visual_resource_service.h"

namespace Velmora {

struct BuildingResourceHasChanged : SceneObjectResourcesHaveChanged {};

// Models of buildings: "BuildingVisual/AC_House_s1_Cottage" and so on. The root of each template holds a
// VisualAssetData. All start in their coarsest level of detail and get finer when everybody has a model.
class BuildingResourceServiceProvider
    : public SceneObjectResourceServiceProvider<BuildingResourceHasChanged> {
    using Base = SceneObjectResourceServiceProvider<BuildingResourceHasChanged>;

public:
    std::vector<std::string> ResourceKeywords() const override { return {"BuildingVisual/"}; }

protected:
    void Init() override { AddSupportedAssignable("BuildingVisual", "DefaultVisual"); }
    bool SupportsDelayedUnload() const override { return true; }
    void AssignReference(IAssignableVisualResource& instance,
                         const std::shared_ptr<ResourceReference>& reference) override;
    void OnLoadingStatusChanged(LoadingTrackingStatus status) override;
    void OnRequestDropped() override { --buildingToLoadBeforeNormalBehaviour; }

private:
    void SetupCommunicatorCallback() override;

    int buildingToLoadBeforeNormalBehaviour = -1;  // of the city that is being loaded
    bool isFinishHeldBack = false;
    std::vector<Ref<IAssignableVisualResource>> assignables;  // since everything was last loaded
};

struct BuildingResourceInstanceHasUpdated : VisualResourceDirectMessageFor<BuildingResourceServiceProvider> {
};

}  // namespace Velmora
