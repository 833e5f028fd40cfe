/*
 * Keeps the metrics of each city in its provider and updates them from messages. Reach actions
 * change single figures, inventory responses the card counts, and rent messages the rent progress.
 * After most reach updates the sum over all cities is broadcast as a new action. Saved records are
 * loaded into the providers first, and requests for all metrics wait until that has happened.
 */
#include "simulation/metrics/world_metrics_service.h"

#include <ranges>

#include "core/ids/field_kinds.h"
#include "engine/maths/rounding.h"
#include "messages/cards.h"
#include "simulation/metrics/city_metrics_app_save.h"
#include "simulation/metrics/metric_utils.h"

namespace Velmora {

namespace {

bool IsExactly(Tag tag, const UniqueId& id) {
    return UniqueId::Match(tag, id).MatchExactly();
}

}  // namespace

void WorldMetricsServiceProvider::Describe(Description& provider) {
    provider.Add<&WorldMetricsServiceProvider::city>();
}

// Writes the current metrics into a new record owned by the city. OnRecordsLoaded finds the
// provider again by that owner.
void WorldMetricsServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    const auto save = NewSave<CityMetricsAppSave>(city);
    save->AddToSave(metrics);
    saves.push_back(save);
}

// The record carries no metrics here; it only names what should be loaded for this city.
void WorldMetricsServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    saves.push_back(NewSave<CityMetricsAppSave>(city));
}

void WorldMetricsService::SetupCommunicatorCallback() {
    SaveOnMandatorySave();
    LoadOn<GameLoadingGameplayNotice>(&WorldMetricsService::OnRecordsLoaded);
    On<GameLoadingFinishedNotice>([this] {
        // Asks for the inventory of each city once loading is finished, so the card counts are
        // taken from the cards themselves and replace those from the save. The answers arrive in
        // OnReceiveInventory.
        for (const auto& provider : GetAllValidProviders())
            Send(CityInventoryRequest{.cityId = provider.city});
    });
    On(&WorldMetricsService::OnGetAllCityMetricsRequest);
    On(&WorldMetricsService::OnGameActionMessage);
    On(&WorldMetricsService::OnReceiveInventory);
    On(&WorldMetricsService::OnCityRentCapacityProgression);
}

// Returns null for a city without a valid provider, and callers then ignore the message. The
// pointer leads into the provider, so writing through it changes the stored metrics.
CityMetricsData* WorldMetricsService::MetricsOf(const UniqueId& city) const {
    for (auto& provider : GetAllValidProviders()) {
        if (provider.city == city) return &provider.metrics;
    }
    return nullptr;
}

void WorldMetricsService::OnRecordsLoaded(const LoadDataResponse& response) {
    for (const auto& save : response.GetAll<CityMetricsAppSave>()) {
        if (CityMetricsData* metrics = MetricsOf(save->Owner())) *metrics = save->Load();
    }
    // Must be set before the waiting requests are replayed, or the handler would queue them again.
    // They are answered from the newest to the oldest.
    dataLoaded = true;
    const auto pending = std::exchange(pendingCityMetricsRequests, {});
    for (const auto& request : pending | std::views::reverse) OnGetAllCityMetricsRequest(*request);
}

void WorldMetricsService::OnGetAllCityMetricsRequest(const GetAllCityMetricsRequest& request) {
    // The request outlives this call, so it is stored through Keep and not by reference.
    if (!dataLoaded) return pendingCityMetricsRequests.push_back(Keep(request));
    GetAllCityMetricsResponse response;
    for (const auto& provider : GetAllValidProviders())
        response.cityMetricsData[provider.city] = provider.metrics;
    Reply(request, std::move(response));
}

void WorldMetricsService::OnGameActionMessage(const GameActionMessage& action) {
    if (IsExactly(Tags::Reach, action.Verb())) {
        HandleReach(action);
    } else if (IsExactly(Tags::Purchase, action.Verb()) && action.Goal().Is(Tags::Property)) {
        // A bought property changes the card counts, but the action doesn't carry them. The
        // inventory is asked for again and counted as a whole.
        Send(ActiveCityInventoryRequest{});
    }
}

// Sums in the metric's own type and converts to double only at the end, so whole-number metrics
// are added without rounding.
template <Tag total, class Value>
void WorldMetricsService::BroadcastTotal(Value CityMetricsData::* metric) {
    Value sum = 0;
    for (const auto& provider : GetAllValidProviders()) sum += provider.metrics.*metric;
    GameActionMessage::Broadcast<Tags::Reach, total>(Communicator(), {}, static_cast<double>(sum));
}

void WorldMetricsService::HandleReach(const GameActionMessage& action) {
    const UniqueId metric = action.Goal();
    // The city level is let through without a city objective as context; the other metrics need
    // one. The city name is then read from the context in either case.
    if (!action.Context().Is(Tags::CityObjective) && !IsExactly(Tags::CityLevel, metric)) return;
    CityMetricsData* metrics = MetricsOf(UniqueId::Filter(Tags::CityName, action.Context()));
    if (!metrics) return;

    const float value = action.TargetValue();
    if (IsExactly(Tags::Efficiency, metric)) {
        // The figure is stored before the broadcast, because the total is summed from the
        // providers and would otherwise contain the old value.
        metrics->efficiency = value;
        BroadcastTotal<Tags::TotalEfficiency>(&CityMetricsData::efficiency);
    } else if (IsExactly(Tags::Wealth, metric)) {
        // Action values are floats, while wealth, population, tiles and level are whole numbers.
        // The fraction is dropped: 12.9 is stored as 12.
        metrics->wealth = Truncate<std::uint64_t>(value);
        BroadcastTotal<Tags::TotalWealth>(&CityMetricsData::wealth);
    } else if (IsExactly(Tags::HourlyCurrencyProduction, metric)) {
        metrics->hourlyCurrencyProduction = value;
        BroadcastTotal<Tags::TotalHourlyCurrencyProduction>(&CityMetricsData::hourlyCurrencyProduction);
    } else if (IsExactly(Tags::Population, metric)) {
        metrics->population = Truncate<int>(value);
        BroadcastTotal<Tags::TotalPopulation>(&CityMetricsData::population);
    } else if (IsExactly(Tags::TilesOccupied, metric)) {
        metrics->tilesOccupied = Truncate<int>(value);
        BroadcastTotal<Tags::TotalTilesOccupied>(&CityMetricsData::tilesOccupied);
    } else if (IsExactly(Tags::CityLevel, metric)) {
        // Levels are not summed, so no total follows.
        metrics->level = Truncate<int>(value);
    }
}

void WorldMetricsService::OnReceiveInventory(const CityInventoryResponse& response) {
    // A response may come without an inventory, which is treated like an unknown city.
    CityMetricsData* metrics = response.cityInventory ? MetricsOf(response.cityInventory->CityId()) : nullptr;
    if (!metrics) return;
    const CardStats stats = MetricUtils::CalculateCardStats(*response.cityInventory);
    // The building counts in CardStats are not kept, as the metrics take only the three property
    // groups.
    metrics->ownedPropertyCardAmount = stats.ownedPropertyCount;
    metrics->totalPropertyCardAmount = stats.totalPropertyCount;
    metrics->ownedUtilityCardAmount = stats.ownedUtilityCount;
    metrics->totalUtilityCardAmount = stats.totalUtilityCount;
    metrics->ownedRailroadCardAmount = stats.ownedRailroadCount;
    metrics->totalRailroadCardAmount = stats.totalRailroadCount;
}

void WorldMetricsService::OnCityRentCapacityProgression(const CityRentCapacityProgressed& message) {
    if (CityMetricsData* metrics = MetricsOf(message.cityId)) {
        metrics->rentProgressionCaptureTime = message.captureTime;
        // Replaces the whole map, so properties that the message no longer lists disappear. The
        // times count from captureTime, and both must change together.
        metrics->rentProgressionRemainingTimePerProperty = message.remainingTimePerProperty;
    }
}

}  // namespace Velmora
