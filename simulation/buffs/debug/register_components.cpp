#include "core/debug/debug_menu_page.h"
#include "core/debug/debug_notebook.h"
#include "core/ids/consts_filter.h"
#include "core/time/time_service.h"
#include "simulation/buffs/buff_app_save.h"
#include "simulation/buffs/buff_service.h"

namespace Velmora {

namespace {

class BuffMenuPage : public DebugMenuPageOf<BuffService> {
public:
    BuffMenuPage() : DebugMenuPageOf("Buffs") {}

    void Draw(BuffService& service, DebugMenuContext& context) override {
        for (const BuffInstance& buff : service.GetAllActiveBuffs()) {
            const TimeSpan left = buff.endTime - TimeService::CurrentTime();
            context.AddLabel(Format("{0} {1:P0} on {2} in {3}, {4:F0} s left", NameOf(buff.type), buff.value,
                                    buff.filter, buff.city, left.TotalSeconds()));
        }
        const auto offer = [&](std::string_view text, BuffType::Enum type, float value,
                               const UniqueId& filter) {
            BuffServiceProvider* provider = service.ProviderOf(type);
            if (provider && context.AddButton(text))
                provider->AddBuff(value, filter, service.CurrentContext(), TimeSpan::FromMinutes(5));
        };
        offer("Double rent for 5 minutes", BuffType::RentProduction, 1, ConstsFilter::Property);
        offer("Half-price building upgrades for 5 minutes", BuffType::UpgradeCost, -0.5f,
              ConstsFilter::Building);
        if (context.AddButton("Remove all buffs")) service.RemoveAllBuffs();
    }
};

}  // namespace

void RegisterSimulationBuffsDebugComponents() {
    RegisterDebugPages<BuffMenuPage>("CITY:City");
}

}  // namespace Velmora
