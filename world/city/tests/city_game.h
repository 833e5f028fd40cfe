/*
 * Drives the game for tests by sending it placement messages, and reads the results from the
 * world's own objects. A usual path is Settle, then TakeInHand, HoldOver and a placement attempt,
 * or Build for these three together. City, Plot, Building and InHand look their objects up anew at
 * each call, so they can be used again after a restart or a journey.
 */
#pragma once

#include "app/testing/played_game.h"
#include "messages/building_placement.h"
#include "messages/cards.h"
#include "messages/currency.h"
#include "messages/player.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"
#include "world/placement/building_placement_service_provider.h"

namespace Velmora {

// The game in its first city, with short ways to what the build menu would do.
class CityGame : public PlayedGame {
public:
    static constexpr const char* Home = "AC_Property_Brown_Terrain01";
    static constexpr const char* Second = "AC_Property_Brown_Terrain02";
    static constexpr const char* Third = "AC_Property_Brown_Terrain03";
    static constexpr const char* Cottage = "AC_House_s1_Cottage";
    static constexpr const char* Bungalow = "AC_House_s1_Bungalow";
    static constexpr const char* Bakery = "AC_Business_s1_Bakery";
    // One of the edits of a setup.
    static inline const std::pair<std::string, std::string> BakeryFillsHomes{
        "valuePerLevel: $wants}", "valuePerLevel: $points}\n  wants: 0"};

    explicit CityGame(PlayedGameSetup setup = {}) : PlayedGame(std::move(setup)) {
        // Travels only if the game didn't begin in a city already.
        if (!GetWorld().FindFirst<WorldCity>()) Travel("AC");
    }

    WorldCity& City() { return *GetWorld().FindFirst<WorldCity>(); }
    WorldProperty& Plot(const char* id) { return *City().FindProperty(UniqueId(id)); }
    Ref<WorldBuildingInstance> Building(const char* id) { return City().TryGetBuildingById(UniqueId(id)); }
    Ref<WorldBuildingInstance> InHand() {
        return GetWorld().FindFirst<BuildingPlacementServiceProvider>()->BuildingWorld();
    }
    GameEntityPtr Card(const char* id) {
        // Asks for a single card; at(0) throws if the reply is empty, which stops the test here
        // instead of at a later use.
        return Ask(EntityInInventoryRequest{.uniqueIds = {UniqueId(id)}}).content.at(0);
    }

    std::uint64_t Coins() {
        return Ask(PlayerProxyRequest{})
            .playerProxy->WalletLocked()
            .GetCurrencyAmount(CurrencyType::SoftCurrency);
    }
    void SetCoins(std::uint64_t amount) {
        Ask(TransactionRequest{.transaction = {TransactionTypes::Set, amount, CurrencyType::SoftCurrency}});
    }
    void Own(const char* plot) { Own(Plot(plot)); }
    static void Own(WorldProperty& plot) {
        // The flag goes first, since the layer below is then told to bring its state up to date.
        plot.Entity()->Require<CardModule>().SetPurchasedStatus(true);
        plot.LayerBelow()->UpdatePropertyState();
    }

    // Sends a message and lets it arrive.
    template <class T>
    void Tell(T message) {
        // The five frames let the handlers, and what they send in turn, run before the caller
        // looks.
        Broadcast(std::move(message));
        Step(5);
    }
    void TakeInHand(const char* card) {
        Tell(BuildingPlacementEnter{.buildingEntity = Card(card),
                                    .enterBuildingPlacementSource = BuildUxViewSource::BuildMenu});
    }
    void Exit(ExitPlacementSource how) { Tell(BuildingPlacementExit{.exitPlacementSource = how}); }
    // Waits until the model has followed and is ready.
    void HoldOver(const char* plot, const Vector2Int& cell) {
        InHand()->SetPivot(BuildingPivot::Exact);
        for (int round = 0; round < 2; ++round) {
            // The cell's y becomes the plot's z; the height stays 0.
            InHand()->MoveBuildingToPosition(Plot(plot).CellToWorld({cell.x, 0, cell.y}));
            Wait(0.4);
        }
    }
    void Build(const char* card, const char* plot, const Vector2Int& cell) {
        TakeInHand(card);
        HoldOver(plot, cell);
        Tell(BuildingPlacementPlaceAttempt{});
        // A successful placement empties the hand, so a building still in it was refused. Throwing
        // stops a test whose setup failed before it goes on to check something else.
        if (InHand()) throw StateError(Format("{0} can't be built there", card));
    }
    // Whatever the city begins with, a test has these plots to itself.
    void ClearPlots() {
        for (const char* plot : {Home, Second, Third}) {
            // Walks a copy, since taking a building in hand and removing it changes the plot's own
            // list.
            for (const auto& building : std::vector(Plot(plot).Buildings())) {
                TakeInHand(building->GetUniqueId().RawValue().c_str());
                Exit(ExitPlacementSource::Remove);
            }
        }
    }
    // With coins, two plots, and a cottage at (1, 1) of the first.
    void Settle() {
        SetCoins(10'000);
        // Both plots are owned before the cottage is built, as a locked plot refuses buildings,
        // and cleared so that (1, 1) is free.
        Own(Home);
        Own(Second);
        ClearPlots();
        Build(Cottage, Home, {1, 1});
    }
    void ExpectPlace(const char* building, const char* plot, std::string_view cellAndRotation) {
        // The doubled braces are Format's escape for single ones. With "1 2 90" on Home the step
        // expects the building's place to be AC_Property_Brown_Terrain01 1 2 90: cell x 1, y 2,
        // turned by 90 degrees.
        Play(Format("- {{ expect: place of {0}, is: {1} {2}, within: 1 }}", building, plot, cellAndRotation));
    }
};

}  // namespace Velmora
