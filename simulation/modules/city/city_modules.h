#pragma once

#include "schema/database/city_level_data.h"
#include "schema/database/metrics_city.h"
#include "simulation/entities/module.h"

namespace Velmora {

// One level of a city, with the wealth that leads to the next.
class CityLevelDataModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(cityLevelData); }

    const Velmora::CityLevelData& CityLevelData() const { return *cityLevelData; }

private:
    TableRow<Velmora::CityLevelData> cityLevelData;
};

// The factors on the metrics of all cities.
class MetricsCityModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(metricsCity); }

    const TableRow<MetricsCity>& Constants() const { return metricsCity; }

private:
    TableRow<MetricsCity> metricsCity;
};

}  // namespace Velmora
