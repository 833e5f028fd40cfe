#pragma once

#include "core/debug/debug_menu_page.h"
#include "simulation/narrative/narrative_service.h"

namespace Velmora {

// Shows the place in the story and skips ahead.
class NarrativeServiceMenuPage : public DebugMenuPageOf<NarrativeService> {
public:
    NarrativeServiceMenuPage() : DebugMenuPageOf("Narratives Cheats") {}
    void Draw(NarrativeService& service, DebugMenuContext& context) override;
};

}  // namespace Velmora
