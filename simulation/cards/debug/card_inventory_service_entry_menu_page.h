/*
 * Declares a debug page that draws one category per inventory, with a form for adding a card and a
 * printout. Adding finishes later, in OnEntities, so the log and the pending flag are kept between
 * draws.
 */
#pragma once

#include "core/debug/pages/communicator_debug_page.h"
#include "simulation/cards/card_inventory_service.h"

namespace Velmora {

// Adds a card by its typed id, and prints inventories.
class CardInventoryServiceEntryMenuPage : public CommunicatorDebugPage<CardInventoryService> {
public:
    CardInventoryServiceEntryMenuPage() : CommunicatorDebugPage("Card inventory service") {}
    void Draw(CardInventoryService& service, DebugMenuContext& context) override;

private:
    void SetupCommunicatorCallback() override;
    void DrawAddCard(const Inventory& inventory, DebugMenuContext& context);
    void DrawPrintout(const Inventory& inventory, DebugMenuContext& context);
    void OnEntities(const GameEntityByIdResponse& response);

    std::string resultLog;
    bool actionOccuring = false;
};

}  // namespace Velmora
