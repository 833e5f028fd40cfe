/*
 * Adds a debug page that walks from the world service to its cities and from each city to its
 * properties. City and property both go through DrawMetrics, as both are ISimulationMetrics; needs
 * are drawn for properties alone. The page reads the live objects on each draw and keeps no state
 * of its own.
 */
#include "core/debug/debug_menu_page.h"
#include "core/debug/debug_notebook.h"
#include "core/log/debug_tools.h"
#include "core/util/math_utils.h"
#include "simulation/city/simulation_property.h"
#include "simulation/city/simulation_world_service.h"

namespace Velmora {

namespace {

// The metrics of the loaded city and of each of its properties.
class SimulationWorldMenuPage : public DebugMenuPageOf<SimulationWorldService> {
public:
    SimulationWorldMenuPage() : DebugMenuPageOf("Simulation Debug") {}

    void Draw(SimulationWorldService& service, DebugMenuContext& context) override {
        for (const SimulationCity& city : service.GetAllProviders()) {
            // The category is held by name so that it lives until the end of the loop body, around
            // the city's whole content.
            const auto category = context.AddCategory(city.GetUniqueId().RawValue());
            if (!category) continue;
            DrawMetrics(city, context);
            if (context.AddButton("Log the needs")) PrintDebugReview(city);
            for (const auto& [id, property] : city.Properties()) {
                if (const auto details = context.AddCategory(id.RawValue())) {
                    DrawMetrics(*property, context);
                    DrawNeeds(*property, context);
                }
            }
        }
    }

private:
    // Joins the reviews into one string first, so that a city makes a single log entry. A property
    // without buildings gives only its own review.
    static void PrintDebugReview(const SimulationCity& city) {
        std::string review = Format("NEED REVIEW FOR {0}\n", city.GetUniqueId());
        for (const auto& [id, property] : city.Properties()) {
            review += property->PrintDebugReview();
            if (!property->Buildings().empty()) review += property->PrintDebugReviewPerBuilding();
        }
        DEV_LOG(review);
    }

    static void DrawMetrics(const ISimulationMetrics& metrics, DebugMenuContext& context) {
        context.AddLabel(Format("Level: {0}", metrics.Level()));
        context.AddLabel(Format("Wealth: {0}", metrics.Wealth()));
        context.AddLabel(Format("Efficiency: {0}% ({1} / {2})", ToPercent(metrics.Efficiency()),
                                metrics.EfficiencyNumerator(), metrics.EfficiencyDenominator()));
        context.AddLabel(Format("Population: {0}", metrics.Population()));
        context.AddLabel(Format("HourlyCurrencyProduction: {0}", metrics.HourlyCurrencyProduction()));
    }

    static void DrawNeeds(const SimulationProperty& property, DebugMenuContext& context) {
        for (const auto& [id, pool] : property.GetNeedPools()) {
            if (pool.IsEmpty()) continue;
            // The adjusted amount comes first, and the plain one follows in brackets only where
            // they differ. With 12 adjusted, 10 plain and 8 consumed the label ends in [+12 (10),
            // -8].
            std::string provided = ToText(pool.NeedProvidedAdjusted());
            if (pool.NeedProvidedAdjusted() != pool.NeedProvided())
                provided += Format(" ({0})", pool.NeedProvided());
            context.AddLabel(Format("{0}: [+{1}, -{2}]", id, provided, pool.NeedConsumed()));
        }
    }
};

}  // namespace

void RegisterSimulationCityDebugComponents() {
    RegisterDebugPages<SimulationWorldMenuPage>("CITY:City");
}

}  // namespace Velmora
