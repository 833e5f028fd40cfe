/*
 * Declares the debug pages for backend content. The template fits a provider whose Content() can
 * be passed as BackendContent, and leaves the drawing to the one shared function
 * DrawBackendContent. The two aliases at the end are the pages for resources and localization.
 */
#pragma once

#include "core/debug/debug_menu_page.h"
#include "services/backend/content/backend_localization_provider.h"
#include "services/backend/content/backend_resources_provider.h"

namespace Velmora {

class BackendServiceMenuPage : public DebugMenuPage {
public:
    BackendServiceMenuPage() : DebugMenuPage("Backend Versions") {}
    void Draw(DebugMenuContext& context) override;
};

void DrawBackendContent(BackendContent& content, DebugMenuContext& context);

// What the backend lists of one kind of content, and what the device keeps of it.
template <class TProvider>
class BackendExternalServiceMenuPage : public DebugMenuPageOf<TProvider> {
public:
    // The provider's type name serves as the title, which keeps the two pages apart.
    BackendExternalServiceMenuPage() : DebugMenuPageOf<TProvider>(std::string(TypeName<TProvider>())) {}
    void Draw(TProvider& provider, DebugMenuContext& context) override {
        DrawBackendContent(provider.Content(), context);
    }
};

using BackendResourceServiceMenuPage = BackendExternalServiceMenuPage<BackendResourcesProvider>;
using BackendLocalizationServiceMenuPage = BackendExternalServiceMenuPage<BackendLocalizationProvider>;

}  // namespace Velmora
