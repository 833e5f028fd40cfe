/*
 * Applies buffs to rents and to upgrade costs. The rent provider asks for a production update
 * whenever buffs are added or removed, and holds on to an ended buff until such an update has been
 * answered, so that its last stretch is still counted. The upgrade cost provider returns the
 * initial cost together with the buffed one.
 */
#include "simulation/buffs/buff_providers.h"

#include <algorithm>

#include "messages/city.h"
#include "messages/currency.h"
#include "simulation/buffs/buff_service.h"

namespace Velmora {

namespace {

// Carries the boost that waits for the answer: several may be on their way.
struct CitiesToBoostRequest : GetAllCityMetricsRequest {
    using Family = GetAllCityMetricsRequest;
    float value = 0;
    UniqueId filter;
    TimeSpan duration;
};

}  // namespace

void BuffBoostRentServiceProvider::SetupCommunicatorCallback() {
    On<UpdateRentProductionResponse>(&BuffBoostRentServiceProvider::OnRentProductionUpdated);
    On(&BuffBoostRentServiceProvider::OnCityMetrics);
}

void BuffBoostRentServiceProvider::AddBuff(float value, const UniqueId& filter, const UniqueId& city,
                                           TimeSpan duration) {
    // A global boost is not stored itself. It waits for the list of cities, and OnCityMetrics then
    // calls this method again for each one that qualifies.
    if (city.Is(Tags::Global)) {
        return Send(CitiesToBoostRequest{.value = value, .filter = filter, .duration = duration});
    }
    BuffServiceProvider::AddBuff(value, filter, city, duration);
    Send(UpdateRentProductionRequest{});
}

void BuffBoostRentServiceProvider::OnCityMetrics(const GetAllCityMetricsResponse& response) {
    const auto& boost = response.RequestAs<CitiesToBoostRequest>();
    for (const auto& [city, metrics] : response.cityMetricsData) {
        // Cities without wealth get no boost. Each of the others gets its own buff, and its own
        // production update with it.
        if (metrics.wealth != 0) AddBuff(boost.value, boost.filter, city, boost.duration);
    }
}

void BuffBoostRentServiceProvider::RemoveAllBuffs() {
    BuffServiceProvider::RemoveAllBuffs();
    Send(UpdateRentProductionRequest{});
}

double BuffBoostRentServiceProvider::EvaluateCurrencyGenerated(const GameEntity& entity,
                                                               int productionPerHour,
                                                               DateTime lastGenerationTime,
                                                               DateTime currentTime) const {
    double extra = 0;
    for (const BuffInstance& buff : buffInstances) {
        // Only the time in which the buff and the generation period overlap counts. A buff from
        // 10:00 to 12:00 and a period from 11:00 to 13:00 share 1 hour, so a value of 0.5 on 100
        // per hour adds 50. If they do not meet, the span is negative and skipped.
        const TimeSpan overlap =
            std::min(buff.endTime, currentTime) - std::max(buff.startTime, lastGenerationTime);
        if (overlap <= TimeSpan() || !FilterValidation(entity, buff)) continue;
        extra += overlap.TotalHours() * (buff.value * static_cast<float>(productionPerHour));
    }
    // Buffs with negative values can cancel others out, but never push the extra below 0.
    return std::max(extra, 0.0);
}

// The first update banks the boost, the second one takes it out of the hourly rents.
bool BuffBoostRentServiceProvider::OnBuffEndedTimeReached(const BuffInstance& buff) {
    // The exchange sets the waiting flag and gives its old value, so of several ended buffs only
    // the first asks for an update until the answer arrives. A disposable buff is tested first and
    // sends its update without touching the flag.
    if (buff.canBeDisposed || !std::exchange(isWaitingForRentProductionUpdate, true))
        Send(UpdateRentProductionRequest{});
    return buff.canBeDisposed;
}

void BuffBoostRentServiceProvider::OnRentProductionUpdated() {
    // Any production answer marks the buffs that have ended by then, and a mark once set stays.
    for (BuffInstance& buff : buffInstances) buff.canBeDisposed |= HasEndedHere(buff);
    isWaitingForRentProductionUpdate = false;
}

Price BuffUpgradeCostServiceProvider::Evaluate(const GameEntity& entity, std::uint64_t initialCost) const {
    return {initialCost, Apply(entity, initialCost)};
}

}  // namespace Velmora
