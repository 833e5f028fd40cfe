/*
 * Adds a debug page that prints the metrics of each city under a category of its own. It walks all
 * providers of the running service, not just the valid ones that the service itself works with.
 */
#include "core/debug/debug_menu_page.h"
#include "core/debug/debug_notebook.h"
#include "simulation/metrics/world_metrics_service.h"

namespace Velmora {

namespace {

class WorldMetricsMenuPage : public DebugMenuPageOf<WorldMetricsService> {
public:
    WorldMetricsMenuPage() : DebugMenuPageOf("World Metrics") {}

    void Draw(WorldMetricsService& service, DebugMenuContext& context) override {
        for (const auto& provider : service.GetAllProviders()) {
            // Print is called only when the category reports itself open.
            if (const auto city = context.AddCategory(provider.city.RawValue()))
                context.AddTextArea(provider.metrics.Print());
        }
    }
};

}  // namespace

void RegisterSimulationMetricsDebugComponents() {
    RegisterDebugPages<WorldMetricsMenuPage>("CITY:City");
}

}  // namespace Velmora
