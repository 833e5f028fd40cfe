/*
 * Adds a page to the debug menu that shows the open city's level, its wealth and the table of
 * levels. The page just reads from the provider, and draws as far as its categories are open and
 * the city is loaded.
 */
#include "core/debug/debug_menu_context.h"
#include "core/debug/debug_menu_page.h"
#include "core/debug/debug_notebook.h"
#include "features/citylevels/city_level_service.h"
#include "schema/database/city_level_data.h"

namespace Velmora {

namespace {

class CityLevelDebugMenuPage final : public DebugMenuPageOf<CityLevelService> {
public:
    CityLevelDebugMenuPage() : DebugMenuPageOf("City Levels") {}

    void Draw(CityLevelService& service, DebugMenuContext& context) override {
        const CityLevelServiceProvider& city = service.Provider();
        const auto open = context.AddCategory(Format("City: {0}", city.GetUniqueId()));
        if (!open) return;
        context.AddLabel(Format("Level: {0}", city.Level()));
        // Wealth is set at the end of loading; before that it would show as 0.
        if (!city.IsInitialized()) return;
        context.AddLabel(Format("Wealth: {0} (lvl+1 -> {1})", city.Wealth(),
                                city.GetWealthRequiredToReachLevelForLevel(city.Level())));
        if (const auto history = context.AddCategory("Progress history"))
            context.AddLabel("Nothing is recorded");
        const auto all = context.AddCategory("All levels");
        if (!all) return;
        for (int level = 1; level <= std::ssize(city.GetAllCityLevels()); ++level) {
            const auto color =
                context.DoColor(level == city.Level() ? Color{0, 1, 0, 1} : Color{0.5f, 0.5f, 0.5f, 1});
            // Can be dereferenced unchecked, as the loop runs from 1 to the size of the table, the
            // range in which GetLevelRow finds a row.
            const CityLevelData& row = *city.GetLevelRow(level);
            context.AddLabel(Format("Level[{0}]: XP {1}", row.level, row.totalXPRequired));
        }
    }
};

}  // namespace

void RegisterFeaturesCitylevelsDebugComponents() {
    RegisterDebugPages<CityLevelDebugMenuPage>("PROGRESS:Progression");
}

}  // namespace Velmora
