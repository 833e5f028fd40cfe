#pragma once

#include "assets/resources/scene_object_resource_reference.h"
#include "world/buildings/building_resource_service_provider.h"
#include "world/props/props_library_service_provider.h"

namespace Velmora {

namespace ServiceUtils {

// On an object of its own, named after the class.
template <class T>
T& CreateProvider() {
    return Application::Current().GetWorld().Create(TypeName<T>()).template Add<T>();
}

}  // namespace ServiceUtils

// Lists the templates in some folders, and serves nobody.
class PerformanceSceneObjectServiceProvider
    : public SceneObjectResourceServiceProvider<BuildingResourceHasChanged> {
public:
    using ReferenceList = std::vector<std::shared_ptr<SceneObjectResourceReference>>;

    void SetKeywords(std::vector<std::string> keywords) { resourceKeywords = std::move(keywords); }
    std::vector<std::string> ResourceKeywords() const override { return resourceKeywords; }
    bool IsReady() const { return !references.empty(); }
    const ReferenceList& References() const { return references; }

    void OnResourceChanged(VisualResourceService&,
                           const std::shared_ptr<ResourcesHaveChangedResponse>& response) override;

private:
    void Init() override {}

    std::vector<std::string> resourceKeywords;
    ReferenceList references;
};

// Sends what the props wait for, which the boot sends in the game.
class CityLayoutPropsLibraryServiceProvider : public PropsLibraryServiceProvider {
public:
    void OnStart() override;

private:
    void OnSoftRestart() override;
};

// Brings up the few services that models need, without the game.
class GameResourceLoader : public Component {
public:
    void OnCreated() override;

protected:
    bool AreResourcesLoaded();  // starts the loading as soon as it can

    Ref<PerformanceSceneObjectServiceProvider> sceneObjectProvider;
    PerformanceSceneObjectServiceProvider::ReferenceList buildingReferences;
};

}  // namespace Velmora
