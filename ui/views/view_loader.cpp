/*
 * Turns the record of a view into an object: the template is loaded once per view id, kept, and
 * cloned for each new object.
 */
#include "ui/views/view_loader.h"

#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/assets/template.h"
#include "engine/base/format.h"
#include "ui/views/base_view.h"

namespace Velmora {

std::shared_ptr<Template> ResourceViewLoader::LoadTemplate(const ViewInfo& info) {
    const std::string key = info.ViewPath();
    try {
        auto blueprint = Application::Current().Get<Assets>().Get<Template>(key);
        // CreateView uses the BaseView of the clone's root without a check, so its absence has to
        // end here.
        if (!blueprint->Get<BaseView>()) throw AssetError("its root has no view component");
        return blueprint;
    } catch (const Error& error) {
        throw AssetError(
            Format("Failed to load view {0} with ID {1} at path: {2}", info.viewID, info.ViewID(), key) +
            " (" + error.what() + ")");
    }
}

std::unique_ptr<SceneObject> ResourceViewLoader::CreateView(const ViewInfo& info) {
    std::shared_ptr<Template>& blueprint = blueprints[info.ViewID()];
    // A failed load leaves the entry empty, so the next call tries again.
    if (!blueprint) blueprint = LoadTemplate(info);
    std::unique_ptr<SceneObject> object = Clone(blueprint->Root());
    object->SetName(info.viewID);
    object->Get<BaseView>()->SetViewInfo(info);
    return object;
}

void ResourceViewLoader::DestroyView(BaseView& view) {
    // Must come before Destroy, as it still reads the view.
    if (view.Info().unloadUnusedAssetsOnDestroy) blueprints.erase(view.ViewID());
    view.Object().Destroy();
}

}  // namespace Velmora
