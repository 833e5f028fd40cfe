#pragma once

#include <memory>

#include "core/city/city_layers.h"
#include "core/ids/identifiable.h"
#include "engine/scene/component.h"

namespace Velmora {

class SimulationNeighbourhood;
class WorldCity;
class WorldProperty;

// The plots of one colour, on the objects below its own.
class WorldNeighbourhood : public Component,
                           public INeighbourhoodOf<WorldCity, WorldProperty>,
                           public IIdentifiable,
                           public ILayeredType<SimulationNeighbourhood> {
public:
    UniqueId GetUniqueId() const override { return uniqueId; }
    void SetUniqueId(const UniqueId& id) override;  // throws: the id comes with the scene
    Ref<WorldCity> City() const override { return city; }
    Ref<WorldProperty> FindProperty(const UniqueId& id) const override;
    const OrderedMap<UniqueId, Ref<WorldProperty>>& Properties() const { return properties; }
    Ref<SimulationNeighbourhood> LayerBelow() const override { return layerSimulation; }
    void SetLayerBelow(Ref<SimulationNeighbourhood> layer) override { layerSimulation = layer; }
    Ref<SceneObject> InstanceParent() const { return instanceParent; }

    // The layer below it and below its plots, for the simulated city to own.
    std::shared_ptr<SimulationNeighbourhood> CreateSimulation();

    void OnCreated() override;
    void OnStart() override;

    static void Describe(Description& neighbourhood);

private:
    Ref<INeighbourhood> InLayerBelow() const override;

    UniqueId uniqueId;
    Ref<WorldCity> city;
    Ref<SceneObject> instanceParent;
    Ref<SimulationNeighbourhood> layerSimulation;
    OrderedMap<UniqueId, Ref<WorldProperty>> properties;
};

}  // namespace Velmora
