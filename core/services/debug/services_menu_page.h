/*
 * Lists the services found in the world each time it is drawn, with a category for each and a line
 * for each provider. Nothing is kept between draws, so services and providers that come or go show
 * up by themselves.
 */
#pragma once

#include "core/debug/debug_menu_page.h"
#include "core/services/service_singleton.h"
#include "engine/base/format.h"

namespace Velmora {

// All running services with their providers, which can be switched off and on.
class ServicesMenuPage : public DebugMenuPage {
public:
    ServicesMenuPage() : DebugMenuPage("Services") {}

    void Draw(DebugMenuContext& context) override {
        for (const Ref<IService>& service : Application::Current().GetWorld().FindAll<IService>()) {
            const std::string name = TypeNameOf(*service);
            const auto category = context.AddCategory(name);
            // Without an open category the providers aren't visited at all.
            if (!category) continue;
            int number = 0;
            service->VisitProviders([&](IServiceProvider& provider) {
                // The number tells providers of the same type apart, and the key stays the same
                // while the button's text changes between [ON] and [OFF].
                DrawProvider(provider, Format("{0}.{1}", name, number++), context);
            });
            if (number == 0) context.AddLabel("No providers");
        }
    }

private:
    static void DrawProvider(IServiceProvider& provider, std::string_view key, DebugMenuContext& context) {
        const std::string text = Format("{0} (priority {1}){2}", TypeNameOf(provider), provider.Priority(),
                                        provider.NeedsSaving() ? ", wants to save" : "");
        // A provider needn't be a component. Only components can be switched, so the others get a
        // plain label.
        auto* component = dynamic_cast<Component*>(&provider);
        if (!component) return context.AddLabel("- " + text);
        const auto color = context.DoColor(provider.IsValid() ? White : Color(0.5f, 0.5f, 0.5f));
        if (context.AddButton(key, (component->IsEnabled() ? "[ON] " : "[OFF] ") + text))
            component->SetEnabled(!component->IsEnabled());
    }
};

}  // namespace Velmora
