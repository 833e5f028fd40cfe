#pragma once

#include <cstdint>

#include "engine/base/ref.h"
#include "schema/database/neighbourhood_type.h"
#include "simulation/entities/module.h"
#include "simulation/modules/info/card_interfaces.h"

namespace Velmora {

class SimulationNeighbourhood;
struct NeighbourhoodUpgradePerLevel;
struct PropertyInfos;
struct PropertyRentBonusPerLevel;
struct PropertyRentCaps;
struct PropertyRentGenerationTimeSpanPerLevel;
struct PropertyWealthPerLevel;

// The numbers of a property card, by level. A level that a table lacks is logged and gets the nearest value.
class PropertyModule final : public Module, public ILevelInfo {
public:
    static constexpr float DEFAULT_CAPACITY_PERCENTAGE_SHOW_DOOBER = 0.2f;

    void Join(ICompositeIdentifier& identifier) override;

    int MaxLevel() const override;
    NeighbourhoodType::Enum RetrieveNeighbourhoodType() const;
    int RetrieveSize() const;  // in cells
    int RetrieveRentTooSlowTime() const;
    int RetrieveRentTooFastTime() const;

    bool IsRentBonusGenerator() const;  // a railroad or a utility
    float GetGeneratedRentBonus(int level) const;
    std::uint64_t GetGeneratedRentPerHour(int level) const { return 0; }  // only buildings earn rent
    float GetRentProductionTimeSpan(int level) const;  // hours of rent that its wallet holds
    // What cards show as the maximum rent: whole hours, with the bonus of the colour. The capacity in coins is
    // SimulationProperty's.
    std::uint64_t GetRentCapacity(int level) const;
    float GetMinutesOfRent(int level) const;  // for how long it holds rent, with the bonus of the colour
    float RetrieveNeighbourhoodBonus(int level) const;  // percent
    // The bonus is given once the colour is fully owned.
    std::uint64_t WithNeighbourhoodBonus(std::uint64_t capacity, int level) const;
    std::uint64_t GetWealth(int level) const;
    float GetRequiredCapacityPercentageToShowDoober() const;  // a share of 1

    // Only a property of the loaded city has a neighbourhood; the counts of the others are 0.
    void SetNeighbourhood(Ref<SimulationNeighbourhood> owner) { neighbourhood = owner; }
    const Ref<SimulationNeighbourhood>& Neighbourhood() const { return neighbourhood; }
    int GetNumberOfPropertiesOwnedInNeighbourhood() const;
    int GetTotalPropertiesInNeighbourhood() const;

private:
    Ref<SimulationNeighbourhood> neighbourhood;
    TableRow<PropertyInfos> info;
    TableRow<PropertyRentCaps> rentCapacity;
    TableRow<NeighbourhoodUpgradePerLevel> neighbourhoodUpgradePerLevel;
    TableRow<PropertyRentBonusPerLevel> rentBonusPerLevel;
    TableRow<PropertyRentGenerationTimeSpanPerLevel> rentGenerationTimeSpanPerLevel;
    TableRow<PropertyWealthPerLevel> wealthPerLevel;
};

}  // namespace Velmora
