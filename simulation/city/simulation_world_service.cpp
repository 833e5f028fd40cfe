/*
 * Stands between the registered cities and the messages of the game. When a city registers, the
 * service requests its cards, constants, level and buffs, and hands over the answers as they
 * arrive, in whatever order. OnUpdate starts the earning once a city is complete and the game has
 * loaded. Later messages are passed on to the cities as changes, and report requests are answered
 * from their figures. Requests that come during a set-up are queued and answered, grouped by type,
 * when all the valid cities are complete.
 */
#include "simulation/city/simulation_world_service.h"

#include <functional>

#include "core/log/debug_tools.h"
#include "engine/maths/rounding.h"
#include "messages/buffs.h"
#include "messages/cards.h"
#include "messages/city.h"
#include "messages/city_levels.h"
#include "messages/city_problems.h"
#include "messages/content_access.h"
#include "messages/evaluation_reports.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/city/city_modules.h"

namespace Velmora {

namespace {

constexpr std::string_view METRICS_CITY_CONSTANTS_ID = "Metrics_CityConstants";

}  // namespace

// Change may be a member function of the city or a lambda that takes one. The arguments are passed
// as constants and not forwarded, since a second city must receive the same values as the first.
template <class Change, class... Arguments>
void SimulationWorldService::ForEachCity(Change change, const Arguments&... arguments) {
    for (SimulationCity& city : GetAllValidProviders()) {
        const auto alive = city.shared_from_this();  // a listener of its properties may shut it down
        std::invoke(change, city, arguments...);
    }
}

void SimulationWorldService::SetupCommunicatorCallback() {
    On<GameLoadingPrerequisiteNotice>([this] { isGameLoading = true; });
    // The refresh comes before the flag falls, so OnUpdate can't start the earning on figures from
    // before the end of loading.
    On<GameLoadingFinishedNotice>([this] {
        ForEachCity(&SimulationCity::Refresh);
        isGameLoading = false;
    });

    // What a city needs to start.
    On(&SimulationWorldService::OnPropertyEntityResponse);
    On(&SimulationWorldService::OnConstantsResponse);
    On<BuffControllerResponse>([this](const BuffControllerResponse& response) {
        ForEachCity(&SimulationCity::SetBuffController, response.buffController);
    });
    On<CityLevelAndWealthResponse>([this](const CityLevelAndWealthResponse& response) {
        // The response doesn't name its city, so the id is taken from the request that it answers.
        // If that city has gone meanwhile, the level is dropped.
        if (const auto city = FindCity(response.RequestAs<CityLevelAndWealthRequest>().cityId))
            city->SetLevel(response.level);
    });

    // What changes its figures.
    On<ActiveInventoryUpdated>([this] { ForEachCity(&SimulationCity::Refresh); });
    On<UpgradeCompleted>([this] { ForEachCity(&SimulationCity::UpdateRentProduction); });
    On(&SimulationWorldService::OnUnlockabilitySatisfied);
    On(&SimulationWorldService::OnGameActionMessage);
    On(&SimulationWorldService::OnFillPropertyWallet);
    On<ProblematicPropertiesMessage>([this](const ProblematicPropertiesMessage& message) {
        ForEachCity(&SimulationCity::SetProblematicProperties, message.problemsPropertyIds);
    });
    // The reply goes out after the cities have been updated, so the asker can read the new figures
    // at once.
    On<UpdateRentProductionRequest>([this](const UpdateRentProductionRequest& request) {
        ForEachCity(&SimulationCity::UpdateRentProductionAndWallet);
        Reply(request);
    });

    // Questions.
    On(&SimulationWorldService::OnRetrieveSimulationProperty);
    AnswerReports<SupplyNeedsReportBroadcast>(CityReports::FillSupplyNeedsReport);
    AnswerReports<FullRentReportBroadcast>(CityReports::FillFullRentReport);
    AnswerReports<IsPlacedReportBroadcast>(CityReports::FillPlacedElementsReport);
    // Reach and Gain share one filler, which receives the request itself and can tell them apart
    // by it.
    AnswerReports<ReachReportBroadcast>(CityReports::GenerateReachMetricsReports);
    AnswerReports<GainReportBroadcast>(CityReports::GenerateReachMetricsReports);
    AnswerReports<OwnColorReportBroadcast>(CityReports::GenerateOwnColorMetricsReports);
    AnswerReports<NeedExchangeReportBroadcast>(CityReports::GenerateNeedExchangeReport);
}

Ref<SimulationCity> SimulationWorldService::FindCity(const UniqueId& id) const {
    for (SimulationCity& city : GetAllProviders()) {
        if (city.GetUniqueId() == id) return &city;
    }
    // Null is a normal answer here, and the callers in this class test for it.
    return nullptr;
}

// --- the frame ---

void SimulationWorldService::OnStart() {
    Send(RegisterForUpdate{.updatableObject = this, .updateFrequency = UpdateFrequency::EveryThirtiethFrame});
}

void SimulationWorldService::OnUpdate() {
    ForEachCity([this](SimulationCity& city) {
        // Before the end of loading, unlocks and buffs may still be missing.
        if (!city.IsEarning() && !isGameLoading && city.IsComplete()) city.StartEarning();
    });
    // Reports need complete cities, not earning ones, so they may go out while the game is still
    // loading.
    HandlePostponedReports();
}

void SimulationWorldService::OnLateUpdate() {
    messageCache->CacheUpdate();
    ForEachCity([](SimulationCity& city) {
        // Checked once per late update, so several changes within one frame end in a single
        // report.
        if (!city.HasMetricsReportRequested()) return;
        city.SendAnalyticsMetricsReport();
        city.SendPropertyRentProgressions();
    });
}

void SimulationWorldService::OnRegularUpdate() {
    ForEachCity([](SimulationCity& city) {
        // Until the city earns, its properties aren't updated, and so none of them announces a
        // full rent.
        if (!city.IsEarning()) return;
        for (const auto& [id, property] : city.Properties()) property->OnUpdate();
    });
}

// --- the start of a city ---

void SimulationWorldService::OnRegister(SimulationCity& city) {
    // Set first, so that a question raised during the steps below waits instead of being answered
    // from an unfinished city.
    postpone = true;
    city.Init(messageCache);
    // The inventory may have no card for a lot that the player hasn't bought. Allowing its
    // creation gives such lots an entity too.
    EntityInInventoryRequest cards{.allowCreatingIfNotFound = true};
    for (const auto& [id, property] : city.Properties()) cards.uniqueIds.push_back(id);
    Send(std::move(cards));
    Send(RequestEntities({UniqueId(METRICS_CITY_CONSTANTS_ID)}));
    // The id travels with the request because the handler of the response finds the city by it.
    Send(CityLevelAndWealthRequest{.cityId = city.GetUniqueId()});
    Send(BuffControllerRequest{});
}

void SimulationWorldService::OnPropertyEntityResponse(const EntityInInventoryResponse& response) {
    const auto& asked = response.RequestAs<EntityInInventoryRequest>().uniqueIds;
    ForEachCity([&](SimulationCity& city) {
        // All the ids of one request come from the same city, so the first is enough to recognise
        // it. An empty request passes this test, so a city without lots also gets its assignment
        // ended.
        if (!asked.empty() && !city.FindProperty(asked.front())) return;  // for a city that has gone
        for (const GameEntityPtr& entity : response.content) city.AssignPropertyEntity(entity);
        // Called once after the whole batch, even when the content is empty; the city learns from
        // it that no more cards will follow.
        city.EndPropertyAssignment();
    });
}

void SimulationWorldService::OnConstantsResponse(const GameEntityByIdResponse& response) {
    for (const GameEntityPtr& entity : response.content) {
        // Answers to other requests for entities can arrive here as well; those without this
        // module are ignored.
        if (const auto* module = entity->GetModule<MetricsCityModule>()) {
            ForEachCity(&SimulationCity::SetCityMetricsConstants, module->Constants());
        }
    }
}

// --- changes and questions ---

void SimulationWorldService::OnUnlockabilitySatisfied(const UnlockabilitySatisfied& message) {
    if (!message.gameEntity) return;
    const UniqueId& id = message.gameEntity->ContentId();
    // An unlocked lot changes its own state. Anything else may be a card standing on lots, such as
    // a landmark that starts to count now, so the cities look for the lots with it.
    if (message.gameEntity->Type() == GameEntityTypes::Property)
        ForEachCity(&SimulationCity::UpdatePropertyState, id);
    else
        ForEachCity(&SimulationCity::UpdateLotsWith, id);
}

void SimulationWorldService::OnGameActionMessage(const GameActionMessage& action) {
    // The verb and the level goal have to be these very tags. The mission goal below is tested
    // with Is instead, because it names a particular mission.
    const auto is = [](Tag tag, const UniqueId& id) { return UniqueId::Match(tag, id).MatchExactly(); };
    if (is(Tags::Reach, action.Verb()) && is(Tags::CityLevel, action.Goal())) {
        ForEachCity(&SimulationCity::SetLevel, Truncate<int>(action.TargetValue()));
    } else if (is(Tags::Complete, action.Verb()) && action.Goal().Is(Tags::Mission)) {
        ForEachCity(&SimulationCity::UpdateMetricsMission);  // for the mission that starts next
    }
}

void SimulationWorldService::OnFillPropertyWallet(const AddMoneyToPropertyWalletMessage& message) {
    for (SimulationCity& city : GetAllValidProviders()) {
        if (const auto property = city.FindProperty(message.propertyUniqueId)) {
            // The first city with this lot takes the money, and the return ends the search. The
            // amount isn't held to the capacity here, but CollectMoney pays no more than that.
            return property->Wallet().ReceiveCurrency(message.amountToAdd, CurrencyType::SoftCurrency);
        }
    }
    DebugTools::LogError("No properties with the UniqueId {0} found to give {1} soft currency to.",
                         message.propertyUniqueId, message.amountToAdd);
}

void SimulationWorldService::OnRetrieveSimulationProperty(const RetrieveSimulationPropertyRequest& request) {
    // The city is read from the lot's own id: AC_Property_Brown_Test belongs to AC.
    const UniqueId cityId = UniqueId::Filter(Tags::CityName, request.propertyId);
    const Ref<SimulationCity> city = FindCity(cityId);
    if (!city) {
        // On this and the next failure an error is logged and no reply is sent.
        return DebugTools::LogError(
            "Can't find Simualtion City with id {0}, Simulation property retrieving is aborted", cityId);
    }
    const Ref<SimulationProperty> property = city->FindProperty(request.propertyId);
    if (!property) {
        return DebugTools::LogError(
            "Can't find Simulation Property with id {0} in city {1}, Simulation property retrieving is "
            "aborted",
            request.propertyId, cityId);
    }
    Reply(request, {.property = property});
}

// --- reports for conditions ---

template <class Request>
void SimulationWorldService::AnswerReports(FillReport fill) {
    On<Request>([this, fill](const Request& request) {
        // Tested when the request arrives, not when the handler is set up, so the same handler
        // answers directly or queues as the state demands.
        if (!postpone) return Answer(request, fill);
        // One entry for each type of request, in the order in which the types were first asked.
        // Overwriting the filler changes nothing, because a type is set up with one filler.
        PostponedReports& postponed = postponedReports[&TypeOf<Request>()];
        postponed.fill = fill;
        // The request is kept as a shared object, for it is answered long after this handler has
        // returned.
        postponed.requests.push_back(Keep(request));
    });
}

void SimulationWorldService::Answer(const EvaluationReportBroadcast& request, FillReport fill) {
    ConditionEvaluationReport report = ConditionEvaluationReport::For(request);
    // All the valid cities add to one report. It is broadcast even if none of them had anything to
    // add.
    for (const SimulationCity& city : GetAllValidProviders()) fill(city, request, report.payloads);
    Broadcast(std::move(report));
}

void SimulationWorldService::HandlePostponedReports() {
    // With nothing queued, postpone stays set; the next question is then queued and answered at
    // the following update. Without a city the queue simply waits.
    if (postponedReports.empty() || ProviderCount() == 0) return;
    for (const SimulationCity& city : GetAllValidProviders()) {
        if (!city.IsComplete()) return;
    }
    // Lowered before the answers go out, so a listener that asks again from within one is answered
    // directly.
    postpone = false;
    // The queue is emptied before the loop starts, so nothing that the answers set off can alter
    // the map being walked.
    for (const auto& [type, postponed] : std::exchange(postponedReports, {})) {
        for (const auto& request : postponed.requests) Answer(*request, postponed.fill);
    }
}

}  // namespace Velmora
