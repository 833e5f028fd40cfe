#include "world/props/props_library_service_provider.h"

#include "core/ids/consts_filter.h"

namespace Velmora {

std::shared_ptr<RequestCallbackOnChange> PropsLibraryServiceProvider::GetResourceChangeRequest() {
    auto request = Message::Create<RequestCallbackOn<AssetLibraryStorageResourceHasChanged>>();
    request->Init(ResourceKeywords());
    return request;
}

void PropsLibraryServiceProvider::OnResourceChanged(
    PropsService&, const std::shared_ptr<ResourcesHaveChangedResponse>& response) {
    const auto* libraries = response->As<ScriptableResourcesHaveChanged<AssetLibraryStorage>>();
    if (!libraries) return;
    for (const auto& library : libraries->references)
        resources[ConstsFilter::City.Filter(RetrieveResourceInfos(*library).id)].push_back(library);
    needsContexts = !activeCityId.IsEmpty();
}

void PropsLibraryServiceProvider::SetCityId(const UniqueId& city) {
    if (std::exchange(activeCityId, city) == city) return;
    UnloadContexts();
    needsContexts = !city.IsEmpty();
}

std::vector<std::shared_ptr<PropsActiveContext>> PropsLibraryServiceProvider::TakeNewPropContexts() {
    std::vector<std::shared_ptr<PropsActiveContext>> made;
    if (!std::exchange(needsContexts, false)) return made;
    for (const auto& [city, libraries] : resources) {
        if (!city.Is(activeCityId) && !city.Is(Tags::Global)) continue;
        for (const auto& library : libraries) {
            auto& context = activePropContexts[library.get()];
            if (!context)
                made.push_back(context = std::make_shared<PropsLibraryContext>(library, propsParent));
        }
    }
    return made;
}

void PropsLibraryServiceProvider::UnloadContexts() {
    for (const auto& [library, context] : std::exchange(activePropContexts, {})) context->Unload();
}

void PropsLibraryServiceProvider::OnSoftRestart() {
    UnloadContexts();
    resources.clear();
    needsContexts = false;
}

}  // namespace Velmora
