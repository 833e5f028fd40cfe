#pragma once

#include <algorithm>
#include <cstdint>

#include "simulation/city/level.h"

namespace Velmora {

// The figures that a property and a city have in common, as of their last recalculation.
class ISimulationMetrics : public ILevel {
public:
    std::uint64_t Wealth() const { return metrics.wealth; }
    // The share of the residents' needs that businesses can cover, 0 to 1.
    float Efficiency() const;
    float EfficiencyNumerator() const { return metrics.needsProvided; }
    float EfficiencyDenominator() const { return metrics.needsConsumed; }
    int Population() const { return metrics.population; }
    float HourlyCurrencyProduction() const { return metrics.hourlyCurrencyProduction; }  // with boosts
    int TilesOccupied() const { return metrics.tilesOccupied; }

protected:
    struct Metrics {
        std::uint64_t wealth = 0;
        float needsProvided = 0;
        float needsConsumed = 0;
        int population = 0;
        float hourlyCurrencyProduction = 0;
        int tilesOccupied = 0;
    };
    Metrics metrics;
};

inline float ISimulationMetrics::Efficiency() const {
    return metrics.needsConsumed > 0 ? std::clamp(metrics.needsProvided / metrics.needsConsumed, 0.0f, 1.0f)
                                     : 0;
}

}  // namespace Velmora
