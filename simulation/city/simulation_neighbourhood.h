/*
 * Links a city to a group of its properties, sharing ownership of them and handing each a
 * reference back. Ownership counts are taken live, while full ownership is a latch that is set
 * only by CheckOwnedState. An owned property runs that check from its UpdatePropertyState.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <utility>

#include "core/city/city_layers.h"
#include "core/ids/identifiable.h"

namespace Velmora {

class SimulationCity;
class SimulationProperty;

using SimulationProperties = OrderedMap<UniqueId, std::shared_ptr<SimulationProperty>>;

// The properties of one colour.
class SimulationNeighbourhood final : public Tracked,
                                      public INeighbourhoodOf<SimulationCity, SimulationProperty>,
                                      public IIdentifiable {
public:
    explicit SimulationNeighbourhood(const UniqueId& id) : uniqueId(id) {}

    // All properties come before the neighbourhood is registered with its city.
    void Register(std::shared_ptr<SimulationProperty> property);
    void SetCity(Ref<SimulationCity> owner) { city = owner; }

    UniqueId GetUniqueId() const override { return uniqueId; }
    void SetUniqueId(const UniqueId& id) override { uniqueId = id; }
    Ref<SimulationCity> City() const override { return city; }
    Ref<SimulationProperty> FindProperty(const UniqueId& id) const override;
    const SimulationProperties& GetProperties() const { return properties; }

    int GetNeighbourhoodPropertyCount() const { return static_cast<int>(properties.size()); }
    int GetNumberOfOwnedProperties() const;
    std::pair<int, int> GetPropertyOwnedVersusPropertyCount() const {
        return {GetNumberOfOwnedProperties(), GetNeighbourhoodPropertyCount()};
    }
    std::uint32_t GetLowestPropertylevel() const;  // 1 without properties

    bool IsFullyOwned() const { return isFullyOwned; }  // as of the last check, and then for good
    // Needs the full set of properties first: with 2 of 2 owned it turns true, and a third,
    // unowned one added later wouldn't turn it back.
    void CheckOwnedState() {
        isFullyOwned |= GetNumberOfOwnedProperties() == GetNeighbourhoodPropertyCount();
    }

private:
    UniqueId uniqueId;
    Ref<SimulationCity> city;
    // The key is the id at registration; giving a property a new id later doesn't move its entry.
    SimulationProperties properties;
    bool isFullyOwned = false;
};

}  // namespace Velmora
