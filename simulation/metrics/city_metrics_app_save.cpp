/*
 * Converts the metrics of one city to their save record and back. Both directions share
 * CopyFigures for the plain numbers, while the capture time and the property ids are translated
 * separately because the record stores them in another form.
 */
#include "simulation/metrics/city_metrics_app_save.h"

#include "data/save/utc_time.h"

namespace Velmora {

namespace {

// The record and the metrics name these fields alike.
template <class From, class To>
void CopyFigures(const From& from, To& to) {
    // A new figure needs its line only here, and is then both saved and loaded. Both types must
    // have a field of that name, or the template doesn't compile.
    to.wealth = from.wealth;
    to.efficiency = from.efficiency;
    to.hourlyCurrencyProduction = from.hourlyCurrencyProduction;
    to.population = from.population;
    to.level = from.level;
    to.tilesOccupied = from.tilesOccupied;
    to.ownedPropertyCardAmount = from.ownedPropertyCardAmount;
    to.totalPropertyCardAmount = from.totalPropertyCardAmount;
    to.ownedUtilityCardAmount = from.ownedUtilityCardAmount;
    to.totalUtilityCardAmount = from.totalUtilityCardAmount;
    to.ownedRailroadCardAmount = from.ownedRailroadCardAmount;
    to.totalRailroadCardAmount = from.totalRailroadCardAmount;
}

}  // namespace

void CityMetricsAppSave::AddToSave(const CityMetricsData& metrics) {
    CopyFigures(metrics, data);
    data.rentProgressionCaptureTime = StoreUtc(metrics.rentProgressionCaptureTime);
    // Load hands this offset to ReadUtc along with the stored time, so the two must be written
    // together.
    data.utcOffset = CurrentUtcOffset();
    for (const auto& [property, seconds] : metrics.rentProgressionRemainingTimePerProperty) {
        data.rentProgressionRemainingTimePerProperty[SaveUniqueId(property)] = seconds;
    }
}

CityMetricsData CityMetricsAppSave::Load() const {
    CityMetricsData metrics;
    CopyFigures(data, metrics);
    metrics.rentProgressionCaptureTime =
        ReadUtc(data.rentProgressionCaptureTime, data.utcOffset, metrics.rentProgressionCaptureTime);
    for (const auto& [hash, seconds] : data.rentProgressionRemainingTimePerProperty) {
        // The record's keys are hashes made by SaveUniqueId, so each must be turned back into an
        // id before the metrics can use it.
        metrics.rentProgressionRemainingTimePerProperty[RetrieveUniqueId(hash)] = seconds;
    }
    return metrics;
}

}  // namespace Velmora
