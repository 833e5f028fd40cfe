/*
 * Declares a debug page that draws from the TutorialServiceProvider it is given and keeps only a
 * display choice between calls.
 */
#pragma once

#include "core/debug/debug_menu_page.h"
#include "features/tutorials/tutorial_service_provider.h"

namespace Velmora {

class TutorialMenuPage : public DebugMenuPageOf<TutorialServiceProvider> {
public:
    TutorialMenuPage() : DebugMenuPageOf("Tutorial") {}
    void Draw(TutorialServiceProvider& provider, DebugMenuContext& context) override;

private:
    void DrawDetails(const TutorialSequenceQueue& tutorial, DebugMenuContext& context);

    // Shared by current and background tutorial.
    bool showTutorialHistory = true;
};

}  // namespace Velmora
