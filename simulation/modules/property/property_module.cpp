/*
 * Answers questions about a property card from its joined tables, mostly by level. Hours and
 * minutes of rent both start from the time span of the level, are cut to whole units and then pass
 * through WithNeighbourhoodBonus. That step and the two property counts depend on the
 * neighbourhood given to SetNeighbourhood; until it is set there is no bonus and the counts are 0.
 */
#include "simulation/modules/property/property_module.h"

#include "core/ids/consts_filter.h"
#include "core/ids/unique_id.h"
#include "core/log/debug_tools.h"
#include "core/util/math_utils.h"
#include "engine/maths/rounding.h"
#include "schema/database/neighbourhood_upgrade_per_level.h"
#include "schema/database/property_infos.h"
#include "schema/database/property_rent_bonus_per_level.h"
#include "schema/database/property_rent_caps.h"
#include "schema/database/property_rent_generation_time_span_per_level.h"
#include "schema/database/property_wealth_per_level.h"
#include "schema/rows/levels.h"
#include "simulation/city/simulation_neighbourhood.h"

namespace Velmora {

void PropertyModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(info);
    identifier.Join(rentCapacity);
    // This row is found through an id stored in PropertyInfos, not through the card's own id.
    identifier.JoinBy<PropertyInfos>(neighbourhoodUpgradePerLevel,
                                     &PropertyInfos::NeighbourhoodBonusUniqueIdT);
    // Optional, so GetGeneratedRentBonus has to test this row before use; the other rows are
    // dereferenced unchecked.
    identifier.Join(rentBonusPerLevel, IdentifierStatus::Optional);
    identifier.Join(rentGenerationTimeSpanPerLevel);
    identifier.Join(wealthPerLevel);
}

int PropertyModule::MaxLevel() const {
    return info->maxLevel;
}
NeighbourhoodType::Enum PropertyModule::RetrieveNeighbourhoodType() const {
    return info->type;
}
int PropertyModule::RetrieveSize() const {
    return info->size;
}
int PropertyModule::RetrieveRentTooSlowTime() const {
    return info->RentTooSlowTimeInSeconds;
}
int PropertyModule::RetrieveRentTooFastTime() const {
    return info->RentTooFastTimeInSeconds;
}

bool PropertyModule::IsRentBonusGenerator() const {
    // Decided by the id alone, whether or not the card has a rent bonus row.
    return ConstsFilter::IsUtilityOrRailroad(info->UniqueIdT());
}

float PropertyModule::GetGeneratedRentBonus(int level) const {
    if (!rentBonusPerLevel || !IsRentBonusGenerator()) return 0;
    if (!HasLevel(rentBonusPerLevel->rentBonusList, level)) {
        DebugTools::LogException<ArgumentError>(
            "[PropertyModule - GetRentPerHour] - Cannot find rentBonusPerHour data for property {0} at level "
            "{1}",
            info->uniqueId, level);
    }
    return AtLevel(rentBonusPerLevel->rentBonusList, level);
}

float PropertyModule::GetRentProductionTimeSpan(int level) const {
    const auto& hours = rentGenerationTimeSpanPerLevel->rentGenerationTimeSpanList;
    if (!HasLevel(hours, level)) {
        DebugTools::LogError(
            "[PropertyModule - GetRentCapacity] - Cannot find RentCapacity data for property {0} at level "
            "{1}",
            info->uniqueId, level);
    }
    return AtLevel(hours, level);
}

std::uint64_t PropertyModule::GetRentCapacity(int level) const {
    // The hours are cut before the bonus is added, and the bonus is cut too: 7.5 hours with 20
    // percent become 7 + 1 = 8.
    return WithNeighbourhoodBonus(Truncate<std::uint64_t>(GetRentProductionTimeSpan(level)), level);
}

float PropertyModule::GetMinutesOfRent(int level) const {
    // Multiplying before the cut keeps the part of an hour that GetRentCapacity drops: 7.5 hours
    // are 450 minutes, and 540 with a bonus of 20 percent.
    const auto minutes = Truncate<std::uint64_t>(GetRentProductionTimeSpan(level) * 60);
    return static_cast<float>(WithNeighbourhoodBonus(minutes, level));
}

std::uint64_t PropertyModule::WithNeighbourhoodBonus(std::uint64_t capacity, int level) const {
    if (!neighbourhood || !neighbourhood->IsFullyOwned()) return capacity;
    // Rounding keeps float errors out of the cut below. A factor of 1.15 can come out as 14.999998
    // percent, which would add 2 to a capacity of 20 instead of 3.
    const float percent = MathUtils::Round(RetrieveNeighbourhoodBonus(level), 2);
    return capacity + Truncate<std::uint64_t>(percent * static_cast<float>(capacity) / 100);
}

float PropertyModule::RetrieveNeighbourhoodBonus(int level) const {
    const auto& factors = neighbourhoodUpgradePerLevel->bonusList;
    // Levels count from 1, so the size of the list is also its highest level. The signed size
    // keeps a negative level from turning into a huge number.
    if (level > std::ssize(factors)) {
        DebugTools::LogError("property {0} tried to retrieve NeighborhoodBonus higher than max level",
                             info->uniqueId);
    }
    // The table holds factors: 1.5 becomes 50 percent, and 1 means no bonus.
    return factors.empty() ? 0 : (AtLevel(factors, level) - 1) * 100;
}

std::uint64_t PropertyModule::GetWealth(int level) const {
    // A level below 1 has no wealth at all, rather than the nearest value of the table.
    return level < 1 ? 0 : AtLevel(wealthPerLevel->wealthList, level);
}

float PropertyModule::GetRequiredCapacityPercentageToShowDoober() const {
    // A share of 0 or less counts as not set and gives the default of 0.2.
    const float share = rentCapacity->showDooberCapacityPercentage;
    return share > 0 ? share : DEFAULT_CAPACITY_PERCENTAGE_SHOW_DOOBER;
}

int PropertyModule::GetNumberOfPropertiesOwnedInNeighbourhood() const {
    return neighbourhood ? neighbourhood->GetNumberOfOwnedProperties() : 0;
}

int PropertyModule::GetTotalPropertiesInNeighbourhood() const {
    return neighbourhood ? neighbourhood->GetNeighbourhoodPropertyCount() : 0;
}

}  // namespace Velmora
