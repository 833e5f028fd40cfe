/*
 * Declares a debug page whose nested drawer lists the held cards and hands each button press back
 * to the page. The page turns the press into a request and applies the answer to the inventory
 * concerned. The counters and the log belong to the page, while the drawer keeps only its display
 * options.
 */
#pragma once

#include "core/debug/pages/communicator_debug_page.h"
#include "core/debug/unique_id_entry_drawer.h"
#include "simulation/cards/card_inventory_service.h"

namespace Velmora {

// Gives the player all cards of a city, or single ones at a chosen level.
class CardInventoryQuickCheatsMenuPage : public CommunicatorDebugPage<CardInventoryService> {
public:
    CardInventoryQuickCheatsMenuPage() : CommunicatorDebugPage("Card inventory") {}
    void Draw(CardInventoryService& service, DebugMenuContext& context) override;

private:
    // Add passes the entity to the inventory's AddCard; Set writes level and copies into the card
    // that is held.
    enum class Behavior { Add, Set };
    struct QuickCheatRequest;

    class CardContentDrawer : public UniqueIdEntryDrawer<GameEntityPtr> {
    public:
        explicit CardContentDrawer(CardInventoryQuickCheatsMenuPage& page) : menuPage(page) {
            maxTagLayer = 4;
        }

    private:
        UniqueId GetUniqueId(const GameEntityPtr& card) const override { return card->ContentId(); }
        std::string GetFilter(const GameEntityPtr& card) const override { return LabelOf(*card, true); }
        void DrawEntry(DebugMenuContext& context, const GameEntityPtr& card) override;
        bool HasOptions() const override { return true; }
        void DrawOptions(DebugMenuContext& context) override;
        std::string LabelOf(const GameEntity& card, bool showsAll) const;

        // Bound to the page that contains the drawer, so a copied drawer would still call the page
        // it was first made for.
        CardInventoryQuickCheatsMenuPage& menuPage;
        bool showUniqueIds = true;
        bool showRealNames = true;
    };

    void SetupCommunicatorCallback() override;
    void CheatCard(const UniqueId& card, Behavior behavior);
    void OnQuickCheatResponse(const GameEntityByIdResponse& response);
    void Apply(const QuickCheatRequest& cheat, const GameEntityPtr& entity, Inventory& inventory);

    CardContentDrawer contentDrawer{*this};
    // True from the press of a fill button until an answer arrives; single cards don't check it.
    bool actionOccuring = false;
    std::string resultLog;
    int cardLevel = 1;
    int cardCount = 1;
};

}  // namespace Velmora
