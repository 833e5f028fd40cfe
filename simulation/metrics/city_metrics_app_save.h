#pragma once

#include "data/save/protocol_app_save.h"
#include "messages/city.h"
#include "schema/save/city_metrics/city_metrics.h"

namespace Velmora {

// The last known metrics of one city.
class CityMetricsAppSave : public OwnedAppSave<CityMetrics> {
public:
    using OwnedAppSave::OwnedAppSave;

    void AddToSave(const CityMetricsData& metrics);
    CityMetricsData Load() const;
};

}  // namespace Velmora
