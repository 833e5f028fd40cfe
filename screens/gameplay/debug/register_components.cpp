/*
 * Adds a page to the debug menu from which gameplay can be set off by hand: placing a test
 * building, queueing ceremonies, toggling property selection and opening the world map. The
 * buttons mostly send the messages that the game itself listens for, over the service's own
 * communicator, so they take the ordinary paths. Only the test building needs some work first, as
 * its card has to be found in the inventory.
 */
#include "core/debug/debug_menu_page.h"
#include "core/debug/debug_notebook.h"
#include "core/log/debug_tools.h"
#include "messages/board_status.h"
#include "messages/building_placement.h"
#include "messages/cards.h"
#include "messages/city_levels.h"
#include "messages/navigation.h"
#include "messages/properties.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "world/gameplay/gameplay_service.h"

namespace Velmora {

namespace {

// It stands here, not beside its service, because the world doesn't see the ceremonies.
class GameplayServiceMenuPage : public DebugMenuPageOf<GameplayService> {
public:
    GameplayServiceMenuPage() : DebugMenuPageOf("Gameplay Service") {}

    void Draw(GameplayService& service, DebugMenuContext& context) override {
        MessageCommunicator& bus = service.Communicator();
        // The category is kept in a variable so that it lasts until the end of the block, around
        // the buttons that belong to it. If it comes back empty, its buttons are neither drawn nor
        // asked.
        if (const auto category = context.AddCategory("Building debug")) {
            if (context.AddButton("Instantiate Test building")) InstantiateTestBuilding(service);
            // Carries no building of its own: it acts on a placement already begun, for instance
            // with the button above.
            if (context.AddButton("Place Test building")) bus.Broadcast(BuildingPlacementPlaceAttempt{});
            if (context.AddButton("Exit building Placement")) bus.Broadcast(BuildingPlacementExit{});
        }
        if (const auto category = context.AddCategory("Orvane debug")) {
            if (context.AddButton("Orvane")) bus.Broadcast(QueueOrvaneCeremony{});
        }
        if (const auto category = context.AddCategory("Property selection debug")) {
            if (context.AddButton("Property Selection Mode Toggle"))
                bus.Broadcast(TogglePropertySelectionMode{});
        }
        if (const auto category = context.AddCategory("Rate me popup debug")) {
            // The ceremony is made anew for each press, so two presses queue two separate ones.
            if (context.AddButton("Queue the popup"))
                bus.Send(EnqueueCeremony{.ceremony = std::make_shared<UserSatisfactionCeremony>()});
            if (context.AddButton("Enable rating popup")) bus.Broadcast(EnableRatingPopup{});
        }
        if (const auto category = context.AddCategory("World map debug")) {
            if (context.AddButton("Open world map")) bus.Send(WorldMapViewEnter{});
        }
    }

private:
    static void InstantiateTestBuilding(GameplayService& service) {
        const UniqueId card("AC_Business_s1_Bakery");
        const auto& inventory = service.CardInventory();
        // Covers both an inventory that isn't there and one without this card, and logs the same
        // error for either. The lookup below uses at, which throws for a missing key, so this
        // check has to come first.
        if (!inventory || !inventory->AllCards().contains(card))
            return DebugTools::LogError("Card inventory first card return null");
        service.Communicator().Broadcast(
            BuildingPlacementEnter{.buildingEntity = inventory->AllCards().at(card)});
    }
};

}  // namespace

// Has to be called for the page to appear in the menu; the class itself is hidden in this file.
void RegisterScreensGameplayDebugComponents() {
    RegisterDebugPages<GameplayServiceMenuPage>("CITY:City");
}

}  // namespace Velmora
