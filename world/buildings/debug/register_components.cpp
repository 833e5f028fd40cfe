/*
 * Adds a debug page that creates building instances by id and destroys them again. Keys of the
 * templates become buttons; a press instantiates the common building template, gives it the id and
 * keeps a reference for the second list.
 */
#include "assets/visuals/debug/visual_resource_menu_page.h"
#include "core/debug/debug_menu_page.h"
#include "core/debug/debug_notebook.h"
#include "engine/assets/assets.h"
#include "world/buildings/building_resource_service_provider.h"
#include "world/buildings/visual_building_instance.h"

namespace Velmora {

namespace {

// Shows any building's model in the middle of the city, without a card or a lot.
class BuildingResourceMenuPage : public DebugMenuPageOf<BuildingResourceServiceProvider> {
public:
    BuildingResourceMenuPage() : DebugMenuPageOf("Building Visuals") {}

    void Draw(BuildingResourceServiceProvider& provider, DebugMenuContext& context) override {
        VisualResourceMenuPage::DrawProvider(provider, context);
        for (const std::string& folder : provider.ResourceKeywords()) {
            const auto category = context.AddCategory("Create instances: " + folder);
            if (!category) continue;
            Assets& assets = Application::Current().Get<Assets>();
            // Looked up once and then kept, as Draw runs again and again. One list is enough
            // because the provider names a single folder.
            if (keys.empty()) keys = assets.Keys<Template>(folder);
            for (const std::string& key : keys) {
                // "BuildingVisual/AC_House_s1_Cottage" becomes "AC_House_s1_Cottage".
                const std::string id = key.substr(folder.size());
                if (!context.AddButton(id)) continue;
                SceneObject& object = assets.Get<Template>("City/BuildingInstance")->Instantiate();
                object.SetName("Debug_" + id);
                // Several components of the instance may carry an id, and they have to agree.
                for (const Ref<IIdentifiable>& part : object.GetAll<IIdentifiable>())
                    part->SetUniqueId(UniqueId(id));
                instances.emplace_back(&object);
            }
        }
        // Drops references to objects destroyed since the last call, here or elsewhere, before
        // their names are read below.
        std::erase(instances, nullptr);
        if (const auto category = context.AddCategory("Destroy instances")) {
            for (const Ref<SceneObject>& object : instances) {
                // The instance number tells copies of the same building apart. Destroying leaves
                // the list as it is, so the loop stays valid.
                if (context.AddButton(ToText(object.InstanceId()), " " + object->Name())) object->Destroy();
            }
        }
    }

private:
    std::vector<std::string> keys;
    std::vector<Ref<SceneObject>> instances;
};

}  // namespace

void RegisterWorldBuildingsDebugComponents() {
    RegisterDebugPages<BuildingResourceMenuPage>("RSCS:Resources & Assets");
}

}  // namespace Velmora
