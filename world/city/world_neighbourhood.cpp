/*
 * Links the plots of a neighbourhood to their city and builds the simulated layer under them. On
 * creation it finds its city and plots and passes the plots on to the city; CreateSimulation later
 * needs that same list.
 */
#include "world/city/world_neighbourhood.h"

#include "core/ids/field_kinds.h"
#include "core/ids/urban_setup_helpers.h"
#include "core/scene/transform_extensions.h"
#include "engine/scene/field_kinds.h"
#include "simulation/city/simulation_neighbourhood.h"
#include "simulation/city/simulation_property.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"

namespace Velmora {

void WorldNeighbourhood::Describe(Description& neighbourhood) {
    neighbourhood.Add<&WorldNeighbourhood::uniqueId>();
}

void WorldNeighbourhood::SetUniqueId(const UniqueId&) {
    throw StateError("The id of a neighbourhood comes with its scene");
}

Ref<INeighbourhood> WorldNeighbourhood::InLayerBelow() const {
    return layerSimulation;
}

void WorldNeighbourhood::OnCreated() {
    UrbanSetupHelpers::InitContent(*this, city, properties);
    // Needs InitContent first, which supplies both the city and the plots.
    city->AddProperties(properties);
    instanceParent = &CreateEmptyChild(Object(), uniqueId.RawValue());
}

void WorldNeighbourhood::OnStart() {
    instanceParent->SetParent(city->InstanceParent().TryGet());
}

Ref<WorldProperty> WorldNeighbourhood::FindProperty(const UniqueId& id) const {
    const auto found = properties.find(id);
    return found == properties.end() ? nullptr : found->second;
}

// The caller has to keep the result alive, since neighbourhood and plots hold only handles to
// their layers. Each simulated plot is registered before its local pointer goes, so that the
// simulated neighbourhood can own it.
std::shared_ptr<SimulationNeighbourhood> WorldNeighbourhood::CreateSimulation() {
    auto simulation = std::make_shared<SimulationNeighbourhood>(uniqueId);
    for (const auto& [id, plot] : properties) {
        const std::shared_ptr<SimulationProperty> below = SimulationProperty::Create(id);
        simulation->Register(below);
        plot->SetLayerBelow(below.get());
    }
    layerSimulation = simulation.get();
    return simulation;
}

}  // namespace Velmora
