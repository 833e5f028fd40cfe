/*
 * Asks for a model by message once it has started and has an id, and hangs the one that it is
 * assigned below its own object. A later id goes the same way, and its model replaces the earlier
 * one.
 */
#include "world/buildings/scenery_building.h"

#include "core/messaging/message_service.h"
#include "world/buildings/building_resource_service_provider.h"
#include "world/visuals/visual_asset_data.h"

namespace Velmora {

void SceneryBuilding::OnStart() {
    // HasLoadedUniqueId reports this flag, so it is set before the first request goes out.
    hasStarted = true;
    if (!GetUniqueId().IsEmpty()) NotifyNewId();
}

void SceneryBuilding::NotifyNewId() {
    auto request = Message::Create<BuildingResourceInstanceHasUpdated>();
    request->Init(*this);
    MessageService::DefaultCommunicator().Send(request);
}

void SceneryBuilding::ClearIdDependencies() {
    if (asset) asset->Object().Destroy();
    asset = nullptr;
}

void SceneryBuilding::OnAssigned(const std::shared_ptr<SceneObjectResourceReference>& reference) {
    SceneObject& model = reference->Instantiate(&Object());
    // Destroys the former model and empties asset, so it has to come before the new one is stored.
    ClearIdDependencies();
    asset = model.Get<VisualAssetData>();
    asset->CacheColliders();
}

void SceneryBuilding::SetMaxLod(int maxLod) {
    if (asset) asset->SetMaxLod(maxLod);
}

}  // namespace Velmora
