/*
 * Gives tests a small city with lots of their own choosing inside a running game. The constructor
 * shuts down the loaded city of the same id and starts this one, Finish waits until it earns, and
 * the destructor shuts it down. Cards come from the game's real inventory, so ownership and levels
 * set on them outlive the city object.
 */
#pragma once

#include "app/testing/played_game.h"
#include "messages/cards.h"
#include "simulation/city/simulation_property.h"
#include "simulation/city/simulation_world_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"

namespace Velmora {

// A city that is built as the world builds one, in place of the one that the game has loaded.
class TestCity {
public:
    TestCity(PlayedGame& game, const std::vector<std::string>& plots) : game(game) {
        if (const auto loaded = SimulationWorldService::Instance()->FindCity(Id())) loaded->Shutdown();
        const auto neighbourhood = std::make_shared<SimulationNeighbourhood>(UniqueId("AC_Brown"));
        for (const std::string& plot : plots)
            neighbourhood->Register(SimulationProperty::Create(UniqueId(plot)));
        // The id and the lots must be in place before Startup, because the service asks for the
        // cards of the lots as soon as the city registers.
        city->SetUniqueId(Id());
        city->Register(neighbourhood);
        city->Startup();
    }
    ~TestCity() { city->Shutdown(); }

    static UniqueId Id() { return UniqueId("AC"); }
    SimulationCity* operator->() const { return city.get(); }
    SimulationProperty& operator[](std::string_view plot) const {
        // The lot must be one of those given to the constructor; the result of the search isn't
        // tested.
        return *city->FindProperty(UniqueId(plot));
    }

    void Finish() {
        city->FinalizeInit();
        // Earning begins in an update of the service, after all the requested answers have come,
        // so a fixed number of frames wouldn't do.
        game.StepUntil([&] { return city->IsEarning(); });
    }

    static GameEntityPtr Card(PlayedGame& game, std::string_view id) {
        return game.Ask(EntityInInventoryRequest{.uniqueIds = {UniqueId(id)}}).content.at(0);
    }
    // As a purchase does, without the price.
    static void Own(PlayedGame& game, std::string_view id) {
        Card(game, id)->Require<CardModule>().SetPurchasedStatus(true);
        // Setting the status alone doesn't reach the cities; this message makes them refresh.
        game.Broadcast(ActiveInventoryUpdated{});
        game.Step(3);
    }

    static std::shared_ptr<SimulationBuilding> Building(const GameEntityPtr& card, int tiles = 4) {
        const auto building = std::make_shared<SimulationBuilding>();
        building->Init(card, tiles);
        return building;
    }
    std::shared_ptr<SimulationBuilding> Place(std::string_view plot, std::string_view card) {
        // Goes through RegisterBuilding like a real placement, so the lot may also refuse the
        // building.
        const auto building = Building(Card(game, card));
        (*this)[plot].RegisterBuilding(building);
        return building;
    }

private:
    PlayedGame& game;
    const std::shared_ptr<SimulationCity> city = std::make_shared<SimulationCity>();
};

}  // namespace Velmora
