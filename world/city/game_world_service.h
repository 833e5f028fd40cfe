/*
 * Declares a service whose message handlers leave their results in shared fields, and whose
 * OnUpdate acts once enough of them are in place. Loading therefore advances by polling:
 * loadingState says how far the request for save data has come, and citiesAwaitingLoading says
 * whose loading isn't finished.
 */
#pragma once

#include <deque>
#include <optional>

#include "core/services/service_communicator_behaviour.h"
#include "world/city/world_city.h"

namespace Velmora {

struct GetWorldBuildingInstanceByIdRequest;
struct GetWorldBuildingInstanceRequest;
struct GetWorldPropertyInstanceRequest;
struct WorldCityRequest;

// Loads the city that the player is in, and answers for it (messages/world.h). It stands in the scene that
// all cities share, and goes with it.
class GameWorldService : public ServiceCommunicatorBehaviour<GameWorldService, WorldCity>,
                         public IWorldService<WorldCity> {
public:
    // Loaded means only that the save data has come; a city may still wait for its entities.
    enum class WorldLoadingState { None, NeedLoad, WaitingForResponse, Loaded };

    Ref<WorldCity> FindCity(const UniqueId& id) const override;

    void OnUpdate() override;

private:
    bool SurvivesSceneLoads() const override { return false; }
    void SetupCommunicatorCallback() override;
    void OnRegister(WorldCity& city) override;
    void OnUnregister(WorldCity& city) override;
    void OnRestartNotice(const GameLoadingRestartNotice& notice) override;

    void OnCityIsThere();
    void OnChangeContext();
    void OnLoadDataResponse(const LoadDataResponse& response);
    void OnBuildingRequest(const GetWorldBuildingInstanceRequest& request);
    void OnBuildingByIdRequest(const GetWorldBuildingInstanceByIdRequest& request);
    void OnPropertyRequest(const GetWorldPropertyInstanceRequest& request);

    void CheckInitialization();
    void ServeCityRequest();

    std::deque<std::shared_ptr<const WorldCityRequest>> pendingCityRequests;
    // Registered but not finalized. FindCity finds these too, so ServeCityRequest looks here
    // before it hands a city out.
    std::vector<Ref<WorldCity>> citiesAwaitingLoading;
    UniqueId activeSession;
    Ref<WorldCity> currentCity;
    std::optional<std::vector<std::shared_ptr<GameEntity>>> entitiesInInventory;
    WorldLoadingState loadingState = WorldLoadingState::None;
    // Set by GameLoadingFinalizeNotice and cleared by a change of context; without it NeedLoad has
    // no effect.
    bool gameFinalizedLoading = false;
    bool isCityUnloaded = false;
};

}  // namespace Velmora
