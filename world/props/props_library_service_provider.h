#pragma once

#include "world/props/props_service.h"

namespace Velmora {

struct AssetLibraryStorageResourceHasChanged : ScriptableResourcesHaveChanged<AssetLibraryStorage> {};

// The libraries in "PropsLibrary/". The name of each holds the tag of its city, or Global for all cities.
class PropsLibraryServiceProvider : public PropsServiceProvider {
public:
    using Libraries = OrderedMap<UniqueId, std::vector<std::shared_ptr<PropsLibraryContext::Reference>>>;

    std::vector<std::string> ResourceKeywords() const override { return {"PropsLibrary/"}; }
    std::shared_ptr<RequestCallbackOnChange> GetResourceChangeRequest() override;
    void OnResourceChanged(PropsService&,
                           const std::shared_ptr<ResourcesHaveChangedResponse>& response) override;
    void SetCityId(const UniqueId& city) override;
    std::vector<std::shared_ptr<PropsActiveContext>> TakeNewPropContexts() override;
    const Libraries& Resources() const { return resources; }

protected:
    void OnSoftRestart() override;

private:
    void UnloadContexts();

    UniqueId activeCityId;
    bool needsContexts = false;
    Libraries resources;  // by city
    OrderedMap<PropsLibraryContext::Reference*, std::shared_ptr<PropsActiveContext>> activePropContexts;
};

}  // namespace Velmora
