#pragma once

#include "data/save/protocol_app_save.h"
#include "messages/city.h"
#include "schema/save/city_metrics/city_metrics.h"

namespace Velmora {

// The last known metrics of one city.
class CityMetricsAppSave : public ProtocolAppSave<CityMetrics> {
public:
    std::string Filename() const override { return FilenameFor(CityId()); }

    UniqueId CityId() const { return RetrieveUniqueId(data.uniqueId); }
    void SetCityId(const UniqueId& id) { data.uniqueId = SaveUniqueId(id); }

    void AddToSave(const CityMetricsData& metrics);
    CityMetricsData Load() const;
};

}  // namespace Velmora
