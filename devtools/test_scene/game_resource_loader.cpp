/*
 * Brings up the services that building templates need and reports when all of them are loaded. A
 * resource message fills the provider's references; AreResourcesLoaded is meant to be polled,
 * takes those references over and starts their loading.
 */
#include "devtools/test_scene/game_resource_loader.h"

#include "assets/resources/addressed_asset_resource_service_provider.h"
#include "core/ids/consts_filter.h"
#include "core/loading/loading_messages.h"
#include "messages/game_session.h"

namespace Velmora {

void PerformanceSceneObjectServiceProvider::OnResourceChanged(
    VisualResourceService&, const std::shared_ptr<ResourcesHaveChangedResponse>& response) {
    if (const auto* const buildings = response->As<BuildingResourceHasChanged>())
        references = buildings->references;
}

void CityLayoutPropsLibraryServiceProvider::OnStart() {
    MessageCommunicator& bus = Bus();
    bus.Broadcast(GameSessionOpen{.sessionContext = ConstsFilter::City});
    bus.Broadcast(GameLoadingGameplayNotice{});
}

void CityLayoutPropsLibraryServiceProvider::OnSoftRestart() {
    PropsLibraryServiceProvider::OnSoftRestart();
    OnStart();
}

void GameResourceLoader::OnCreated() {
    ServiceUtils::CreateProvider<LocalMessageServiceProvider>();
    ServiceUtils::CreateProvider<AddressedAssetResourceServiceProvider>();
    sceneObjectProvider = &ServiceUtils::CreateProvider<PerformanceSceneObjectServiceProvider>();
}

bool GameResourceLoader::AreResourcesLoaded() {
    // Needed for more than speed: all_of is true for an empty list, so without this check "nothing
    // known yet" would pass as "all loaded".
    if (!sceneObjectProvider->IsReady()) return false;
    // Happens on the first ready call only, so loading starts once and references that arrive
    // later aren't picked up.
    if (buildingReferences.empty()) {
        buildingReferences = sceneObjectProvider->References();
        for (const auto& reference : buildingReferences) reference->LoadAsync();
    }
    return std::ranges::all_of(buildingReferences, [](const auto& building) { return building->IsLoaded(); });
}

}  // namespace Velmora
