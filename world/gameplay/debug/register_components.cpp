/*
 * Adds a debug page that drives the city by messages on the communicator of GameplayService. The
 * placement buttons use the same messages that the service offers to its providers, so they take
 * the ordinary path through the modes and not a shortcut. Starting a placement also needs a card
 * from the service's inventory.
 */
#include "core/debug/debug_menu_page.h"
#include "core/debug/debug_notebook.h"
#include "core/log/debug_tools.h"
#include "messages/building_placement.h"
#include "messages/cards.h"
#include "messages/navigation.h"
#include "messages/properties.h"
#include "world/gameplay/gameplay_service.h"

namespace Velmora {

namespace {

class GameplayServiceMenuPage : public DebugMenuPageOf<GameplayService> {
public:
    GameplayServiceMenuPage() : DebugMenuPageOf("Gameplay Service") {}

    void Draw(GameplayService& service, DebugMenuContext& context) override {
        MessageCommunicator& bus = service.Communicator();
        // The category object lives until the end of the if block, so the buttons that belong to
        // it have to stay inside.
        if (const auto category = context.AddCategory("Building debug")) {
            if (context.AddButton("Instantiate Test building")) InstantiateTestBuilding(service);
            if (context.AddButton("Place Test building")) bus.Broadcast(BuildingPlacementPlaceAttempt{});
            if (context.AddButton("Exit building Placement")) bus.Broadcast(BuildingPlacementExit{});
        }
        if (const auto category = context.AddCategory("Property selection debug")) {
            if (context.AddButton("Property Selection Mode Toggle"))
                bus.Broadcast(TogglePropertySelectionMode{});
        }
        if (const auto category = context.AddCategory("World map debug")) {
            if (context.AddButton("Open world map")) bus.Send(WorldMapViewEnter{});
        }
    }

private:
    static void InstantiateTestBuilding(GameplayService& service) {
        const UniqueId card("AC_Business_s1_Bakery");
        const auto& inventory = service.CardInventory();
        // The inventory is null until the service has received a CityInventoryResponse, and even
        // then it may lack this card. In both cases the button only logs, and no placement begins.
        if (!inventory || !inventory->AllCards().contains(card))
            return DebugTools::LogError("Card inventory first card return null");
        // The entity comes from the inventory, so the placement works with a card the player holds
        // and not with a new one.
        service.Communicator().Broadcast(
            BuildingPlacementEnter{.buildingEntity = inventory->AllCards().at(card)});
    }
};

}  // namespace

void RegisterWorldGameplayDebugComponents() {
    // The text tells the debug menu where to file the page.
    RegisterDebugPages<GameplayServiceMenuPage>("CITY:City");
}

}  // namespace Velmora
