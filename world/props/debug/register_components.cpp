/*
 * Adds a debug page that lists the prop contexts of the PropsService, pending and active, and the
 * libraries its provider offers. Draw asks the service afresh on each call and keeps nothing in
 * between. Both lists of contexts go through DrawContexts, which writes name, state and
 * blueprints.
 */
#include "core/debug/debug_menu_page.h"
#include "core/debug/debug_notebook.h"
#include "engine/base/enum.h"
#include "world/props/props_library_service_provider.h"

namespace Velmora {

namespace {

class PropsServiceMenuPage : public DebugMenuPageOf<PropsService> {
public:
    PropsServiceMenuPage() : DebugMenuPageOf("Props System") {}

    void Draw(PropsService& service, DebugMenuContext& context) override {
        DrawContexts("Pending contexts", service.PendingContexts(), context);
        DrawContexts("Active contexts", service.ActiveContexts(), context);
        const auto* provider = service.GetFirstValidProvider<PropsLibraryServiceProvider>();
        const auto category = context.AddCategory("Available resources");
        // The category is added even when no library provider is found.
        if (!category || !provider) return;
        for (const auto& [city, libraries] : provider->Resources()) {
            for (const auto& library : libraries)
                context.AddLabel(Format("{0}: {1}", city, library->Loader().Location()));
        }
    }

private:
    static void DrawContexts(const std::string& title, const std::vector<PropsService::Context>& sets,
                             DebugMenuContext& context) {
        const auto category = context.AddCategory(title);
        // A category that yields nothing is skipped with its contents, which saves building the
        // labels.
        if (!category) return;
        for (const PropsService::Context& set : sets) {
            context.AddLabel(set->Name());
            context.AddLabel("State: " + EnumName(set->State()));
            for (const auto& [id, blueprint] : set->AvailableBlueprints()) {
                // The number after mat is a count of material instances, not an index.
                context.AddLabel(Format(" - {0}: {1}, mat:{2}", id, blueprint.sceneObject->Name(),
                                        blueprint.materialInstances.size()));
            }
        }
    }
};

}  // namespace

void RegisterWorldPropsDebugComponents() {
    RegisterDebugPages<PropsServiceMenuPage>("RSCS:Resources & Assets");
}

}  // namespace Velmora
