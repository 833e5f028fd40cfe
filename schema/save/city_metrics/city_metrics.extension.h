/*
 * Sets the default capture time of the rent progression to the earliest UTC time.
 */
#pragma once

namespace Velmora {

struct CityMetrics : CityMetricsFields {
    using CityMetricsFields::CityMetricsFields;

    void SetDefaults() {
        rentProgressionCaptureTime = Timestamp::FromDateTime(DateTime::Min().WithKind(DateTimeKind::Utc));
    }
};

}  // namespace Velmora
