/*
 * Fills the developer menu in two ways. One provider hangs a settings page under the root page it
 * is handed, while the other ignores both arguments and registers its pages under "TOOL:Tools"
 * through the static DebugMenuService::Set. The profiler page is local to these lines, so that
 * registration is the way to reach it.
 */
#include "devtools/pages/menu_providers.h"

#include "core/debug/game_debug_options.h"
#include "devtools/pages/debug_settings_page.h"
#include "devtools/pages/demo_pages.h"
#include "services/profiler/performance_profiler.h"

namespace Velmora {

namespace {

class PerformanceProfilerEntryMenuPage : public DebugMenuPage {
public:
    using DebugMenuPage::DebugMenuPage;

    void Draw(DebugMenuContext& context) override {
        if (context.AddButton("Send CSV Report to the console")) {
            PerformanceProfilerReportGenerator::SendCSVBenchMarkCompletedReport();
            csvReportSent = true;
        }
        // AddButton reports the click to one Draw only, so the flag carries the confirmation over
        // to later draws. Nothing lowers it again.
        if (!csvReportSent) return;
        context.DoSpace();
        context.AddLabel("Performance Report sent to the console");
    }

private:
    bool csvReportSent = false;
};

}  // namespace

void GameDebugMenuServiceProvider::AddDebugContent(DebugMenuNotebook& notebook,
                                                   const std::shared_ptr<DebugMenuPage>& rootPage) {
    const auto page = std::make_shared<DebugSettingsPage>("Debug Settings");
    notebook.AddPagesWithParent(rootPage, {page});
    page->Build(notebook, GameDebugOptions::Instance());
}

void ExtraPagesServiceProvider::AddDebugContent(DebugMenuNotebook&, const std::shared_ptr<DebugMenuPage>&) {
    DebugMenuService::Set("TOOL:Tools",
                          std::make_shared<PerformanceProfilerEntryMenuPage>("Performance Profiler"));
    DebugMenuService::Set("TOOL:Tools", std::make_shared<DemoDebugPage>("Demo"));
    DebugMenuService::Set("TOOL:Tools", std::make_shared<DemoRefFieldPage>("Demo of unbound fields"));
}

}  // namespace Velmora
