/*
 * Tells the provider how the city's wealth grows and answers requests for levels and wealth.
 * Loading goes from the table of levels to the saved records and then to the wealth of the city,
 * and requests that come too early wait for FinishLoading. Later improvements stand in a queue,
 * and the next one starts when the one before is dealt with. Both ways ask for the city and meet
 * in OnWorldCity, where isReadingWealthAtLoading tells them apart.
 */
#include "features/citylevels/city_level_service.h"

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "features/citylevels/city_level_app_save.h"
#include "messages/analytics.h"
#include "messages/cards.h"
#include "messages/ceremonies.h"
#include "messages/game_session.h"
#include "messages/world.h"
#include "simulation/city/simulation_city.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/property/property_module.h"
#include "world/city/world_city.h"

namespace Velmora {

namespace {

// What the card's present level has added to the city.
std::uint64_t WealthOfLastLevel(const GameEntity& card) {
    // A building is asked with an offset from its present level, a property with the level itself.
    // If level 2 is worth 300 and level 3 is worth 500, a card at level 3 gives 200. The result is
    // unsigned, so a level must not be worth less than the one before it.
    if (const auto* building = card.GetModule<BuildingModule>())
        return building->GetWealth() - building->GetWealth(-1);
    const auto& property = card.Require<PropertyModule>();
    const int level = card.Require<ILevel>().Level();
    return property.GetWealth(level) - property.GetWealth(level - 1);
}

}  // namespace

CityLevelServiceProvider& CityLevelService::Provider() const {
    auto* provider = GetFirstValidProvider();
    if (!provider) throw StateError("CityLevelService has no provider");
    return *provider;
}

void CityLevelService::SetupCommunicatorCallback() {
    On<GameSessionOpen>([this](const GameSessionOpen& open) {
        // Read before the new id overwrites it: this is the city being left, which FinishLoading
        // compares with the one that opens.
        lastSessionContext = Provider().GetUniqueId();
        Provider().SetUniqueId(open.sessionContext);
    });
    On<GameLoadingFinalizeNotice>(&CityLevelService::BeginLoading);
    On(&CityLevelService::OnLevelTable);
    OnLoadResponse(&CityLevelService::OnRecordsLoaded);
    On<GameLoadingFinishedNotice>([this] {
        // Nothing could be saved then. Level and wallet have to be saved together, and so have a journey and the
        // mission that asked for it.
        if (std::exchange(isSaveDueAfterLoading, false)) Broadcast(MandatorySaveMessage{});
    });
    On<GameLoadingChangeContextNotice>(&CityLevelService::OnChangeContext);
    SaveOnMandatorySave();

    On(&CityLevelService::OnLevelAndWealthRequest);
    On<GetAllCityLevelsRequest>([this](const GetAllCityLevelsRequest& request) {
        Reply(request, {.cityLevels = Provider().GetAllCityLevels()});
    });
    On<FetchGameResetData>([this](FetchGameResetData& data) {
        data.cityLevel = Provider().Level();
        data.CompleteResetTask(AnalyticsGameResetTask::CityData);
    });
    On<CityLevelUp>([this](const CityLevelUp& up) {
        // Takes the place of the entry made from the record, which has a level but no wealth,
        // until the next loading fills the map anew.
        cityLevelWealthDataByCityId[up.cityUniqueId] = {up.cityUniqueId, up.newLevel, up.newWealthTotal};
    });

    On(&CityLevelService::OnGameAction);
    // The first lot of the game is handed over without a game action, and has wealth all the same.
    On<PropertyWasPurchased>([this](const PropertyWasPurchased& lot) {
        if (Provider().IsInitialized() && Provider().Wealth() == 0) AddImprovement({lot.uniqueId, true});
    });
    On(&CityLevelService::OnWorldCity);
    On(&CityLevelService::OnImprovedCard);
    On<CityLevelUpViewExit>(
        [this](const CityLevelUpViewExit& exit) { Provider().CompleteCityLevelUpCeremony(exit.cityLevel); });
    On<AllCeremoniesComplete>(&CityLevelService::OnAllCeremoniesComplete);
}

void CityLevelService::OnLevelAndWealthRequest(const CityLevelAndWealthRequest& request) {
    const CityLevelServiceProvider& provider = Provider();
    // Kept until FinishLoading has the final figures. A change of context drops those still
    // waiting.
    if (!provider.IsInitialized()) return pendingCityLevelAndWealthRequests.push_back(Keep(request));
    if (request.cityId == provider.GetUniqueId() || request.cityId.Is(Tags::CurrentCity))
        return Reply(request, provider.LevelAndWealth(request.isCeremonyWidget));

    const auto known = cityLevelWealthDataByCityId.find(request.cityId);
    // A city without a record is answered with the lowest level.
    if (known == cityLevelWealthDataByCityId.end()) return Reply(request, {.level = provider.MIN_LEVEL});
    const auto& [city, level, wealth] = known->second;
    Reply(request, {.cityId = city, .level = level, .wealth = wealth});
}

void CityLevelService::OnAllCeremoniesComplete() {
    // While a level-up is under way, the end of its ceremonies is one step of it. The others are
    // told once no level-up is left.
    if (Provider().IsLevelUpInProgress()) return Provider().ContinueLevelUp();
    Provider().OnCeremoniesOver();
    Broadcast(AllCeremoniesCompleted{});
}

// --- loading: the table of levels, the records, the wealth ---

void CityLevelService::BeginLoading() {
    UniqueId levels = Provider().GetUniqueId();
    // If the provider's id isn't that of a city, there is nothing to load, and no status is sent
    // either.
    if (ConstsFilter::City.Filter(levels).IsEmpty()) return;
    TaskLoadingMessage::SendStatusUpdate<CityLevelService>(LoadingTrackingStatus::StartedLoading);
    Send(RequestEntities({levels.AddTag(Tags::CityLevel)}, TagMatchResultType::MatchFull));
}

void CityLevelService::OnLevelTable(const GameEntityByIdResponse& response) {
    // The table goes in before the records are asked for, so the provider has it when the saved
    // level arrives.
    Provider().SetCityLevels(response.content);
    SendRequestForLoading();
}

void CityLevelService::OnRecordsLoaded(const LoadDataResponse& response) {
    cityLevelWealthDataByCityId.clear();
    for (const auto& record : response.GetAll<CityLevelAppSave>()) {
        cityLevelWealthDataByCityId[record->Owner()] = {record->Owner(), record->data.level};
        if (record->Owner() == Provider().GetUniqueId()) Provider().LoadCityLevelData(record->data.level);
    }
    // Has to come before FinishLoading, for it may fill in the lastSessionContext that is compared
    // there.
    CountVisit(response);
    Send(AnalyticsCityLevelReport{.level = Provider().Level()});
    // If there is no city in the scenes, FinishLoading works with this 0 and not with the wealth
    // of the city before.
    newWealth = 0;
    // A request for a city that the scenes didn't bring would wait for ever.
    if (!Application::Current().GetWorld().FindFirst<WorldCity>()) return FinishLoading();
    // Set before the request, since OnWorldCity goes by it to tell loading from an improvement.
    isReadingWealthAtLoading = true;
    Send(MainWorldCityRequest{});
}

void CityLevelService::CountVisit(const LoadDataResponse& response) {
    const auto records = response.GetAll<CityLevelAppSave>();
    // The record with the highest visit number belongs to the city that was open last.
    const auto& last =
        *std::ranges::max_element(records, {}, [](const auto& city) { return city->data.visit; });
    const bool isKnown = last->data.visit > 0;
    // The game may have been closed on the way here.
    if (isKnown && lastSessionContext.IsEmpty()) lastSessionContext = last->Owner();
    const bool isNewVisit = !isKnown || last->Owner() != Provider().GetUniqueId();
    // The number goes up by one just for a new visit. With visits 4 and 7, opening the second city
    // again leaves 7, and opening the first makes it 8. If no visit was ever counted, this one is
    // 1.
    Provider().SetVisit(last->data.visit + isNewVisit);
}

void CityLevelService::FinishLoading() {
    CityLevelServiceProvider& provider = Provider();
    // Comes before the waiting requests are answered, so that they get the level and wealth of the
    // loaded city.
    provider.ProcessNewWealthAtLoading(newWealth);
    isSaveDueAfterLoading = provider.IsCityLevelUpProcessing();
    // The list is taken out first, because OnLevelAndWealthRequest may add to it.
    for (const auto& request : std::exchange(pendingCityLevelAndWealthRequests, {}))
        OnLevelAndWealthRequest(*request);

    const UniqueId city = provider.GetUniqueId();
    // An empty context means that no earlier city is known, and opening the same city again is no
    // journey.
    if (!lastSessionContext.IsEmpty() && !city.Match(lastSessionContext).MatchExactly()) {
        isSaveDueAfterLoading = true;
        GameActionMessage::Broadcast<Tags::TravelToCity>(Communicator(), {city}, provider.Level());
    }
    // Sent last, when both reasons for a save have been noted for the end of loading.
    TaskLoadingMessage::SendStatusUpdate<CityLevelService>(LoadingTrackingStatus::Finished);
}

void CityLevelService::OnChangeContext() {
    pendingCityLevelAndWealthRequests.clear();
    // An answer for an improvement that is still on its way then finds the queue empty and is
    // dropped.
    improvements.clear();
    Provider().Clean();
}

// --- improvements, one after the other ---

void CityLevelService::OnGameAction(const GameActionMessage& action) {
    // What is built before this needs no improvement, as loading reads the wealth of the whole
    // city.
    if (!Provider().IsInitialized()) return;
    const UniqueId goal = action.Goal();
    const auto is = [&](const UniqueId& kind, const UniqueId& verb, const UniqueId& otherVerb) {
        return kind.Match(goal).MatchPartially() &&
               (verb.Match(action.Verb()).MatchExactly() || otherVerb.Match(action.Verb()).MatchExactly());
    };
    if (is(ConstsFilter::Building, ConstsFilter::Place, ConstsFilter::UpgradeToLevel))
        AddImprovement({goal, ConstsFilter::Landmark.Match(goal).MatchExactly()});
    else if (is(ConstsFilter::Property, ConstsFilter::AcquireProperty, ConstsFilter::UpgradeProperty))
        AddImprovement({goal, true});
}

void CityLevelService::AddImprovement(Improvement improvement) {
    improvements.push_back(std::move(improvement));
    // A queue that isn't empty has a request under way for its front. If two improvements come at
    // once, the first sends and the second waits for NextImprovement.
    if (improvements.size() == 1) Send(MainWorldCityRequest{});
}

void CityLevelService::OnWorldCity(const WorldCityResponse& response) {
    const Ref<SimulationCity> city = response.worldCity ? response.worldCity->LayerBelow() : nullptr;
    // Its wealth is only right once its cards have arrived.
    if (isReadingWealthAtLoading && city && !city->IsComplete()) return Send(MainWorldCityRequest{});
    if (city) newWealth = city->Wealth();
    if (std::exchange(isReadingWealthAtLoading, false)) return FinishLoading();
    if (improvements.empty()) return;  // the city was left meanwhile

    const Improvement& improvement = improvements.front();
    // During a level-up the provider also wants what this card alone has added, so the card is
    // fetched first. The improvement stays at the front until OnImprovedCard has dealt with it.
    if (improvement.isProperty && Provider().IsLevelUpInProgress()) {
        // Actions name cards with more tags than their ids have.
        return Send(
            EntityInInventoryRequest{.uniqueIds = {improvement.id},
                                     .idMatchRequirement = TagMatchResultType::MatchPartial,
                                     .allowCreatingIfNotFound = Provider().IsCityLevelUpProcessing()});
    }
    Provider().ProcessNewWealth(newWealth, improvement.isProperty);
    NextImprovement();
}

void CityLevelService::OnImprovedCard(const EntityInInventoryResponse& response) {
    if (improvements.empty()) return;
    const auto card = std::ranges::find_if(response.content, [this](const GameEntityPtr& entity) {
        return improvements.front().id.Is(entity->ContentId());
    });
    // The level-up may have ended while the card was on its way. Then the total is enough, as in
    // OnWorldCity.
    if (!Provider().IsLevelUpInProgress())
        Provider().ProcessNewWealth(newWealth, true);
    else
        Provider().AddPropertyWealth(newWealth,
                                     card == response.content.end() ? newWealth : WealthOfLastLevel(**card));
    NextImprovement();
}

void CityLevelService::NextImprovement() {
    // The callers have made sure that there is a front to remove. It goes before the next request,
    // whose answer is taken to be for the new front.
    improvements.pop_front();
    if (!improvements.empty()) Send(MainWorldCityRequest{});
}

}  // namespace Velmora
