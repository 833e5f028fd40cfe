#pragma once

namespace Velmora {

class IInventory;

// A card is owned when it is purchased and unlocked. Railroads and utilities don't count as properties.
struct CardStats {
    int ownedBuildingCount = 0;
    int totalBuildingCount = 0;
    int ownedPropertyCount = 0;
    int totalPropertyCount = 0;
    int ownedUtilityCount = 0;
    int totalUtilityCount = 0;
    int ownedRailroadCount = 0;
    int totalRailroadCount = 0;
};

namespace MetricUtils {

CardStats CalculateCardStats(const IInventory& inventory);

}  // namespace MetricUtils

}  // namespace Velmora
