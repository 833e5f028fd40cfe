/*
 * Adds a debug page that lists the templates which GameEntityTemplateService has collected.
 * Drawing the page hands those templates to a drawer, which calls back for the id of an entry and
 * for its contents: the entity type, then the modules in the template's order.
 */
#include <ranges>

#include "core/debug/debug_notebook.h"
#include "core/debug/unique_id_entry_drawer.h"
#include "simulation/entities/game_entity_template_service.h"

namespace Velmora {

namespace {

// Which modules the entities of each template get.
class EntityTemplatesMenuPage : public DebugMenuPageOf<GameEntityTemplateService> {
public:
    EntityTemplatesMenuPage() : DebugMenuPageOf("Entity Templates") {}

    void Draw(GameEntityTemplateService& service, DebugMenuContext& context) override {
        // The keys can be dropped, since each template carries its own id and the drawer asks for
        // it there.
        drawer.Draw(context, service.Templates() | std::views::values);
    }

private:
    using Template = std::shared_ptr<const GameEntityTemplate>;

    class Drawer : public UniqueIdEntryDrawer<Template> {
        UniqueId GetUniqueId(const Template& entry) const override { return entry->Id(); }
        void DrawEntry(DebugMenuContext& context, const Template& entry) override {
            const auto category = context.AddCategory(entry->Id().RawValue());
            // Without a category there is nothing to fill, so the header and module names are
            // skipped.
            if (!category) return;
            context.AddHeader(ToString(entry->EntityType()));
            for (const auto& module : entry->Modules()) context.AddLabel(module.type->Name());
        }
    };
    Drawer drawer;
};

}  // namespace

void RegisterSimulationEntitiesDebugComponents() {
    RegisterDebugPages<EntityTemplatesMenuPage>("DATA:Data");
}

}  // namespace Velmora
