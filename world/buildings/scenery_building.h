#pragma once

#include "assets/resources/scene_object_resource_reference.h"
#include "assets/visuals/visual_scene_object.h"
#include "messages/device_settings.h"

namespace Velmora {

class VisualAssetData;

// Shows the model of a building where a scene wants one to stand, without a game behind it:
//
//   components: [SceneryBuilding: { uniqueId: AC_House_s1_Cottage }]
class SceneryBuilding : public VisualSceneObjectInstance<SceneObjectResourceReference>,
                        public ISegmentedSettingsUser {
public:
    const Ref<VisualAssetData>& Asset() const { return asset; }  // empty until it is loaded
    void SetMaxLod(int maxLod) override;

    void OnStart() override;

protected:
    bool HasLoadedUniqueId() const override { return hasStarted; }
    void NotifyNewId() override;
    void ClearIdDependencies() override;
    void OnAssigned(const std::shared_ptr<SceneObjectResourceReference>& reference) override;

private:
    bool hasStarted = false;
    Ref<VisualAssetData> asset;
};

}  // namespace Velmora
