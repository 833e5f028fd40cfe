#include "core/debug/debug_menu_page.h"
#include "core/debug/debug_notebook.h"
#include "features/events/kill_switches.h"

namespace Velmora {

namespace {

class KillSwitchesMenuPage : public DebugMenuPageOf<KillSwitches> {
public:
    KillSwitchesMenuPage() : DebugMenuPageOf("Kill Switches") {}

    void Draw(KillSwitches& switches, DebugMenuContext& context) override {
        for (const auto& [feature, killSwitch] : switches.All()) {
            if (context.AddButton(feature, feature + (killSwitch.active ? ": on" : ": off")))
                switches.OverrideKillSwitch(feature, !killSwitch.active);
        }
    }
};

}  // namespace

void RegisterFeaturesEventsDebugComponents() {
    RegisterDebugPages<KillSwitchesMenuPage>("EVNT:Events");
}

}  // namespace Velmora
