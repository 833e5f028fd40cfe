/*
 * Keeps the city on screen as two tiers, a city and its neighbourhoods, each finding its parts by
 * unique id and each paired through layerWorld with its counterpart in the world layer. A lot
 * reaches its city through its neighbourhood, so changes travel upwards: the lot marks itself, and
 * the city takes it in through MarkDirty. The visual world service drives the city from the other
 * side, calling Init once the world layer has answered and then forwarding selection and placement
 * to it.
 */
#pragma once

#include <vector>

#include "core/city/city_layers.h"
#include "core/ids/identifiable.h"
#include "core/services/service_provider.h"

namespace Velmora {

class GameEntity;
class VisualCity;
class VisualProperty;
class WorldCity;
class WorldNeighbourhood;

// The lots of one colour, on the objects below its own.
class VisualNeighbourhood : public Component,
                            public INeighbourhoodOf<VisualCity, VisualProperty>,
                            public IIdentifiable,
                            public ILayeredType<WorldNeighbourhood> {
public:
    UniqueId GetUniqueId() const override { return uniqueId; }
    void SetUniqueId(const UniqueId& id) override;  // throws: the id comes with the scene
    Ref<VisualCity> City() const override { return city; }
    Ref<VisualProperty> FindProperty(const UniqueId& id) const override;
    Ref<WorldNeighbourhood> LayerBelow() const override { return layerWorld; }
    void SetLayerBelow(Ref<WorldNeighbourhood> layer) override { layerWorld = layer; }

    void Init(WorldNeighbourhood& neighbourhood);
    bool IsInitialized() const { return isInitialized; }
    void DirtyAll(VisualCity& owner) const;

    void OnCreated() override;
    static void Describe(Description& neighbourhood);

private:
    Ref<INeighbourhood> InLayerBelow() const override;

    UniqueId uniqueId;
    // A lot's MarkDirty does nothing while this is null, so a change made before the link exists
    // is not recorded with the city.
    Ref<VisualCity> city;
    OrderedMap<UniqueId, Ref<VisualProperty>> properties;
    Ref<WorldNeighbourhood> layerWorld;
    bool isInitialized = false;
};

// A city on screen. It is disabled until the VisualWorldService has bound it to the city of the world layer.
class VisualCity : public ServiceProviderBehaviour,
                   public ICityOf<VisualNeighbourhood, VisualProperty>,
                   public IIdentifiable,
                   public ILayeredType<WorldCity> {
public:
    UniqueId GetUniqueId() const override { return uniqueId; }
    void SetUniqueId(const UniqueId& id) override;  // throws: the id comes with the scene
    Ref<WorldCity> LayerBelow() const override { return layerWorld; }
    void SetLayerBelow(Ref<WorldCity> layer) override { layerWorld = layer; }
    int Priority() const override { return 0; }

    Ref<VisualNeighbourhood> FindNeighbourhood(const UniqueId& id) const override;
    Ref<VisualProperty> FindProperty(const UniqueId& id) const override;
    void AddProperties(const OrderedMap<UniqueId, Ref<VisualProperty>>& added) override;
    const OrderedMap<UniqueId, Ref<VisualProperty>>& Properties() const { return properties; }
    float PropertyReactionWaveSpeed() const { return propertyReactionWaveSpeed; }

    // Called by the visual world service with the answer to its request. A null answer throws
    // there, so this takes a reference.
    void Init(WorldCity& city);
    void MarkDirty(VisualProperty& lot);
    void EnterPropertySelection(const GameEntity& selected);
    void ExitPropertySelection();
    void ShowRoomFor(const GameEntity* card);  // the squares of lots without room fade; none brings all back

    void OnCreated() override;
    void OnUpdate() override;
    static void Describe(Description& city);

private:
    Ref<ICity> InLayerBelow() const override;
    void OnIdentificationRequested(ServiceIdentificationAction action) override;
    void OnSoftRestart() override;

    UniqueId uniqueId;
    // Lots read this each time they play a placement reaction. At 19, the wave needs two seconds
    // to reach something 38 cells from its source.
    float propertyReactionWaveSpeed = 19;  // cells a second

    OrderedMap<UniqueId, Ref<VisualNeighbourhood>> neighbourhoods;
    OrderedMap<UniqueId, Ref<VisualProperty>> properties;
    std::vector<Ref<VisualProperty>> dirtyProperties;
    // While this is null, the visual world service holds back questions about doober positions,
    // because a lot's centre is read from its plot.
    Ref<WorldCity> layerWorld;
};

}  // namespace Velmora
