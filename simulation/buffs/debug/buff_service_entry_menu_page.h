#pragma once

#include "core/debug/debug_menu_page.h"
#include "simulation/buffs/buff_service.h"

namespace Velmora {

// Lists, creates and removes buffs.
class BuffServiceEntryMenuPage : public DebugMenuPageOf<BuffService> {
public:
    BuffServiceEntryMenuPage() : DebugMenuPageOf("Buff service") {}
    void Draw(BuffService& service, DebugMenuContext& context) override;

private:
    void DrawCreation(BuffService& service, DebugMenuContext& context);
    void CreateBuff(BuffService& service);

    // These count until their category is opened.
    std::string buffTypeSelected;
    std::string cityField = "Global";
    std::string filterField = "Building";
    std::string valueField = "0";
    std::string durationField = "00:00:00";
    std::string result;
};

}  // namespace Velmora
