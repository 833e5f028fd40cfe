/*
 * Declares the debug page that reads the ceremony queue through the provider it is handed on each
 * draw.
 */
#pragma once

#include "core/debug/debug_menu_page.h"
#include "screens/ceremonies/ceremony_queue_service.h"

namespace Velmora {

class CeremonyMenuPage : public DebugMenuPageOf<CeremonyQueueServiceProvider> {
public:
    CeremonyMenuPage() : DebugMenuPageOf("Ceremonies") {}
    void Draw(CeremonyQueueServiceProvider& queue, DebugMenuContext& context) override;
};

}  // namespace Velmora
