/*
 * Carries a city from registration to being handed out. Registering sets NeedLoad; once the game
 * has finalized its loading, OnUpdate asks for the save data, the response starts the city and
 * asks for its entities, and CheckInitialization finishes it when those have come. City requests
 * queue until then and are served one an update, while requests for buildings and plots are
 * answered at once or not at all. A change of context empties the queues and begins over.
 */
#include "world/city/game_world_service.h"

#include <algorithm>

#include "core/log/debug_tools.h"
#include "messages/cards.h"
#include "messages/city.h"
#include "messages/game_session.h"
#include "messages/world.h"
#include "simulation/entities/game_entity.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city_app_save.h"
#include "world/city/world_property.h"

namespace Velmora {

void GameWorldService::SetupCommunicatorCallback() {
    On<GameSessionOpen>([this](const GameSessionOpen& session) { activeSession = session.sessionContext; });
    SaveOnMandatorySave();

    On<GameLoadingFinalizeNotice>([this] {
        gameFinalizedLoading = true;
        OnCityIsThere();
    });
    On<GameLoadingChangeContextNotice>(&GameWorldService::OnChangeContext);
    On<GameLoadingUnloadVisualCityNotice>([this] { isCityUnloaded = true; });
    On<GameLoadingLoadVisualCityFinalizeNotice>(&GameWorldService::OnCityIsThere);
    On(&GameWorldService::OnLoadDataResponse);
    On<EntityInInventoryResponse>(
        [this](const EntityInInventoryResponse& response) { entitiesInInventory = response.content; });

    // Kept beyond the handler, since the city may not be loaded yet; ServeCityRequest answers
    // later.
    OnAny<WorldCityRequest, MainWorldCityRequest>(
        [this](const WorldCityRequest& request) { pendingCityRequests.push_back(Keep(request)); });
    On(&GameWorldService::OnBuildingRequest);
    On(&GameWorldService::OnBuildingByIdRequest);
    On(&GameWorldService::OnPropertyRequest);

    On<GameLoadingFinishedNotice>([this] {
        if (currentCity) currentCity->RecoverCardsOfOwnedPlots();
    });
    On<PropertyWasPurchased>([this](const PropertyWasPurchased& purchase) {
        if (currentCity) currentCity->PropertyWasPurchased(purchase.uniqueId);
    });
    On<PropertyMoneyCollected>([this] {
        if (currentCity) currentCity->PropertyMoneyCollected();
    });
}

Ref<WorldCity> GameWorldService::FindCity(const UniqueId& id) const {
    return currentCity && currentCity->GetUniqueId() == id ? currentCity : nullptr;
}

void GameWorldService::OnUpdate() {
    // While the city is unloaded, no load is begun and no city request served; the queue waits.
    if (isCityUnloaded) return;
    if (loadingState == WorldLoadingState::NeedLoad && gameFinalizedLoading) {
        SendRequestForLoading();
        loadingState = WorldLoadingState::WaitingForResponse;
    }
    CheckInitialization();
    ServeCityRequest();
}

// --- loading ---

void GameWorldService::OnRegister(WorldCity& city) {
    currentCity = &city;
    citiesAwaitingLoading.push_back(&city);
    loadingState = WorldLoadingState::NeedLoad;
}

void GameWorldService::OnUnregister(WorldCity& city) {
    std::erase(citiesAwaitingLoading, Ref(&city));
    // Only if it is still the current one: another city may have registered before this one
    // leaves.
    if (currentCity == Ref(&city)) currentCity = nullptr;
}

void GameWorldService::OnCityIsThere() {
    isCityUnloaded = false;
    // Cities that registered but were not finalized need their data asked for again.
    if (!citiesAwaitingLoading.empty()) loadingState = WorldLoadingState::NeedLoad;
}

void GameWorldService::OnChangeContext() {
    loadingState = WorldLoadingState::None;
    // Holds the next load back until GameLoadingFinalizeNotice has come again, even if a city
    // registers earlier.
    gameFinalizedLoading = false;
    citiesAwaitingLoading.clear();
    pendingCityRequests.clear();
    entitiesInInventory.reset();
}

void GameWorldService::OnRestartNotice(const GameLoadingRestartNotice& notice) {
    isCityUnloaded = true;
    ServiceCommunicatorBehaviour::OnRestartNotice(notice);
}

void GameWorldService::OnLoadDataResponse(const LoadDataResponse& response) {
    EntityInInventoryRequest request;
    for (const auto& save : response.GetAll<WorldCityAppSave>()) {
        // A save whose owner isn't the current city is passed over.
        if (const Ref<WorldCity> city = FindCity(save->Owner())) city->StartInit(save, request.uniqueIds);
    }
    // Cleared before the request goes out, or CheckInitialization could finish the city with
    // entities that were asked for earlier.
    entitiesInInventory.reset();
    Send(std::move(request));
    loadingState = WorldLoadingState::Loaded;
}

void GameWorldService::CheckInitialization() {
    // No value means that the answer is still out; an empty list is an answer, and lets the cities
    // finish.
    if (citiesAwaitingLoading.empty() || !entitiesInInventory) return;
    if (!std::ranges::all_of(citiesAwaitingLoading,
                             [](const auto& city) { return city->InitializationComplete(); }))
        return;
    // The list is emptied before the cities are finalized, so a city that registers meanwhile
    // stays on it and waits for its own load.
    for (const Ref<WorldCity>& city : std::exchange(citiesAwaitingLoading, {}))
        Guard("loading a city", [&] { city->FinalizeInit(*entitiesInInventory); });
    TaskLoadingMessage::SendStatusUpdate<GameWorldService, LoadDataRequest>(LoadingTrackingStatus::Finished);
}

// --- requests ---

void GameWorldService::ServeCityRequest() {
    if (pendingCityRequests.empty() || loadingState != WorldLoadingState::Loaded || activeSession.IsEmpty())
        return;
    const std::shared_ptr<const WorldCityRequest> request = pendingCityRequests.front();
    pendingCityRequests.pop_front();
    // Whoever asked is gone, so the request is dropped.
    if (!request->Sender()) return;

    UniqueId id = request->cityId;
    // Only a MainWorldCityRequest may leave the id empty; the active session's id then stands in.
    if (id.IsEmpty() && request->As<MainWorldCityRequest>()) id = activeSession;
    if (id.IsEmpty()) {
        return DebugTools::LogError("Cannot request non existant cityId (ReqBy: {0})",
                                    request->Sender()->Owner().OwnerName());
    }
    const Ref<WorldCity> city = FindCity(id);
    // A city that still awaits its loading counts as not there. The request then goes to the back
    // of the queue, so that one that can't be met yet doesn't block the others.
    if (city && std::ranges::count(citiesAwaitingLoading, city) == 0)
        Reply(*request, {.worldCity = city});
    else
        pendingCityRequests.push_back(request);
}

void GameWorldService::OnBuildingRequest(const GetWorldBuildingInstanceRequest& request) {
    if (!currentCity || !request.buildingEntity) return;
    if (const auto building = currentCity->TryGetBuilding(*request.buildingEntity))
        Reply(request, {.buildingInstance = building});
}

void GameWorldService::OnBuildingByIdRequest(const GetWorldBuildingInstanceByIdRequest& request) {
    if (!currentCity) return;
    if (const auto building = currentCity->TryGetBuildingById(request.buildingUniqueId))
        Reply(request, {.buildingInstance = building});
}

void GameWorldService::OnPropertyRequest(const GetWorldPropertyInstanceRequest& request) {
    if (!currentCity || !request.propertyEntity) return;
    if (const auto plot = currentCity->FindProperty(request.propertyEntity->ContentId()))
        Reply(request, {.propertyInstance = plot});
}

}  // namespace Velmora
