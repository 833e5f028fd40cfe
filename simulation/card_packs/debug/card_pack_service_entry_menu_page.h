#pragma once

#include "core/debug/pages/communicator_debug_page.h"
#include "simulation/card_packs/card_pack_service.h"

namespace Velmora {

// Gives packs, shows what the last one drew, and works out a pack's odds.
class CardPackServiceEntryMenuPage : public CommunicatorDebugPage<CardPackService> {
public:
    CardPackServiceEntryMenuPage() : CommunicatorDebugPage("Card pack service") {}
    void Draw(CardPackService& service, DebugMenuContext& context) override;

private:
    void SetupCommunicatorCallback() override;
    void DrawManagement(DebugMenuContext& context);
    void DrawOddChecker(DebugMenuContext& context);
    void OnPackToEvaluate(const GameEntityByIdResponse& response);
    bool Begin(const UniqueId& id);  // false for an empty id, and while another action waits
    void Finish(const std::string& lastWords);

    std::string result;
    bool isWaiting = false;
    int iterations = 0;
    std::shared_ptr<const CardPackOddsReport> oddsReport;
};

}  // namespace Velmora
