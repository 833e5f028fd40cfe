#pragma once

#include "core/debug/debug_menu_page.h"
#include "ui/locations/unique_id_location_registry.h"

namespace Velmora {

// All that a tutorial could point at, by kind. Entries that are open can be marked on the screen.
class UniqueIdLocationMenuPage : public DebugMenuPageOf<UniqueIdLocationRegistry> {
public:
    UniqueIdLocationMenuPage() : DebugMenuPageOf("UniqueId Locations") {}
    void Draw(UniqueIdLocationRegistry& registry, DebugMenuContext& context) override;
    void OnGUI(DebugMenuContext& context) override;

private:
    void DrawSection(const std::string& title, const std::vector<UniqueId>& ids,
                     const UniqueIdLocationRegistry& registry, DebugMenuContext& context);

    bool showTarget = false;
    bool showEmptyCategory = false;
    std::vector<Ref<SceneObject>> previewedTransforms;
};

}  // namespace Velmora
