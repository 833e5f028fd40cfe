/*
 * Turns game messages into calls on the provider and drives the loading of city problems. Loading
 * is a chain in which one answer triggers the next request: content first, then the inventories of
 * the cities, and in the final phase the saved record and the open city. Two loading tasks are
 * reported, one for content with inventories and one for the city, and each start needs its
 * matching finish. The state of the problems lives in the provider; the service itself keeps only
 * whether the session is in a city.
 */
#include "features/citizens/problems/city_problem_service.h"

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "features/citizens/problems/city_problem_messages.h"
#include "features/citizens/problems/city_problems_app_save.h"
#include "messages/cards.h"
#include "messages/city_problems.h"
#include "messages/doobers.h"
#include "messages/game_session.h"
#include "messages/minigames.h"
#include "messages/world.h"
#include "world/city/world_city.h"

namespace Velmora {

// Throws when no provider is valid, so the handlers below can use the result without a check.
CityProblemServiceProvider& CityProblemService::Provider() const {
    auto* provider = GetFirstValidProvider();
    if (!provider) throw StateError("CityProblemService has no provider");
    return *provider;
}

void CityProblemService::SetupCommunicatorCallback() {
    On<GameSessionOpen>([this](const GameSessionOpen& open) {
        // The filter takes the city part out of the session's context. A context without one gives
        // an empty id, and RequestContent and Finalize then do nothing.
        isInCity = !ConstsFilter::City.Filter(open.sessionContext).IsEmpty();
    });
    On<GameLoadingGameplayNotice>(&CityProblemService::RequestContent);
    On(&CityProblemService::OnContent);
    On(&CityProblemService::OnInventories);
    On<GameLoadingFinalizeNotice>(&CityProblemService::Finalize);
    OnLoadResponse(&CityProblemService::OnRecordsLoaded);
    On(&CityProblemService::OnWorldCity);
    On<GameLoadingFinishedNotice>([this] { Provider().OnLoadingFinished(); });
    On<GameLoadingChangeContextNotice>([this] { Provider().Clean(); });
    // Off for the stay in a mini-game, and on again once it has been unloaded.
    On<GameLoadingLoadMinigameNotice>([this] { Provider().SetCanProcessCityProblems(false); });
    On<GameLoadingUnloadMinigameFinishedNotice>([this] { Provider().SetCanProcessCityProblems(true); });
    SaveOnMandatorySave();

    On<VisualPropertyDooberPositionResponse>([this](const auto& response) {
        Provider().StorePropertyFocusLocation(response.propertyId, response.dooberPosition);
    });
    // Hears game actions of many kinds; the provider picks out the purchases of utilities itself.
    On<GameActionMessage>(
        [this](const auto& action) { Provider().CreateProblemForPurchasedUtility(action); });
    On<StartCityProblem>([this](const auto& start) { Provider().BeginProblem(start.cityProblemModule); });
    On<MinigameWonBroadcast>([this](const auto& won) { Provider().HandleMinigameWon(won.minigameId); });
    On<CompleteCurrentActiveCityProblemDirect>([this] { Provider().EndActiveProblem(); });
    On<FocusCameraOnActiveCityProblemDirect>([this] { Provider().FocusCameraOnActiveCityProblem(); });

    On<PropertyCityProblemRequest>([this](const PropertyCityProblemRequest& request) {
        Reply(request, {.propertyHasProblem = Provider().HasPropertyProblem(request.propertyId)});
    });
    On<HasActiveCityProblemRequest>([this](const HasActiveCityProblemRequest& request) {
        Reply(request, {.cityHasProblem = Provider().HasProblemsInActiveCity()});
    });
    On<RefreshCityProblemDeviceNotificationSchedule>([this] { Provider().RefreshDeviceNotification(); });
    On<CityProblemNotificationDelayRequest>([this] {
        Send(CityProblemNotificationDelayResponse{.delay = Provider().GetHighestProblemCooldown()});
    });
}

// --- loading: content and inventories, then the record and the open city ---

void CityProblemService::RequestContent() {
    // A provider that is already loaded keeps its content and needs no second request.
    if (!isInCity || Provider().IsLoaded()) return;
    TaskLoadingMessage::SendStatusUpdate<CityProblemService>(LoadingTrackingStatus::StartedLoading);
    Send(RequestEntities(
        {ConstsFilter::CityProblems, ConstsFilter::CityProblemsSlot, ConstsFilter::CityProblemScalableReward},
        TagMatchResultType::MatchFull));
}

void CityProblemService::OnContent(const GameEntityByIdResponse& response) {
    Provider().StoreGameEntities(response.content);
    // Asked for only now, because OnInventories keeps the inventories of cities that the content
    // has made known.
    Send(CityInventoryRequest{.cityId = ConstsFilter::AllCities});
}

void CityProblemService::OnInventories(const CityInventoryResponse& response) {
    for (const auto& inventory : response.citiesInventory) {
        // GetCityData would create a missing city, so this check keeps cities without problem
        // content out of the map.
        if (Provider().CityDatas().contains(inventory->CityId()))
            Provider().GetCityData(inventory->CityId()).inventory = inventory;
    }
    TaskLoadingMessage::SendStatusUpdate<CityProblemService>(LoadingTrackingStatus::Finished);
}

void CityProblemService::Finalize() {
    if (!isInCity) return;
    // Comes before the check for a city, so the record is requested even when the scenes hold
    // none.
    SendRequestForLoading();
    // A request for a city that the scenes didn't bring would wait for ever.
    if (!Application::Current().GetWorld().FindFirst<WorldCity>()) return;
    TaskLoadingMessage::SendStatusUpdate<CityProblemService, MainWorldCityRequest>(
        LoadingTrackingStatus::StartedLoading);
    Send(MainWorldCityRequest{});
}

void CityProblemService::OnRecordsLoaded(const LoadDataResponse& response) {
    Provider().Load(response.Get<CityProblemsAppSave>());
}

void CityProblemService::OnWorldCity(const WorldCityResponse& response) {
    // An answer without a city leaves the provider as it is, but the task is still finished below,
    // so that loading doesn't go on waiting for it.
    if (response.worldCity) Provider().SetActiveCity(response.worldCity->LayerBelow());
    TaskLoadingMessage::SendStatusUpdate<CityProblemService, MainWorldCityRequest>(
        LoadingTrackingStatus::Finished);
}

}  // namespace Velmora
