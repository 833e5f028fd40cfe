#include "world/register_components.h"

#include "engine/assets/records.h"
#include "world/animation/animation_library.h"
#include "world/animation/visual_playable_graph.h"
#include "world/buildings/building_model.h"
#include "world/buildings/building_resource_service_provider.h"
#include "world/buildings/scenery_building.h"
#include "world/rendering/material_grouper.h"
#include "world/rendering/rendering_service.h"
#include "world/settings/gpu_rankings.h"
#include "world/settings/segmented_settings_config.h"
#include "world/settings/segmented_settings_rendering_provider.h"
#include "world/visuals/visual_asset_data.h"

namespace Velmora {

void RegisterWorldComponents() {
    RegisterComponents<BuildingModel, BuildingResourceServiceProvider, SceneryBuilding>();
    RegisterComponents<GymVisualAssetData, MaterialGrouper, SegmentedSettingsRenderingProvider,
                       VisualAssetData, VisualAssetLodReference, VisualPlayableGraph>();
}

void AddWorldAssetKinds(Assets& assets) {
    AddRecordKind<AnimationLibrary>(assets, ".movements.yaml");
    AddRecordKind<RenderingSettings>(assets, ".settings.yaml");
    AddRecordKind<SegmentedSettingsConfig>(assets, ".settings.yaml");
    assets.AddKind<GPURankingsFile>({".gpus.json"}, [](const std::string& path) {
        return std::make_shared<GPURankingsFile>(GPURankingsFile{ReadFile(path)});
    });
}

}  // namespace Velmora
