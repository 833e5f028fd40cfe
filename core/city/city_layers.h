#pragma once

#include "core/ids/unique_id.h"
#include "engine/base/ordered_map.h"
#include "engine/base/ref.h"

namespace Velmora {

// Each city, neighbourhood, property and building exists in layers: how it works (simulation), where it
// stands (world), what is seen of it (visual). The objects of one thing share its id, and each knows the one
// in the layer below. Whoever holds one of them finds the others that lie below it:
//
//   Ref<IProperty> hit = ...;
//   Ref<WorldProperty> plot = hit->GetProperty<WorldProperty>();
//
// A layer's class derives from the interface of its thing and, unless it is the lowest, says what is below:
//
//   class WorldProperty : public Component,
//                         public IPropertyOf<WorldNeighbourhood, WorldBuildingInstance>,
//                         public ILayeredType<SimulationProperty> {
//       Ref<IProperty> InLayerBelow() const override { return LayerBelow(); }
//   };

namespace Detail {

template <class TThing>
class InLayers {
public:
    virtual ~InLayers() = default;

protected:
    virtual Ref<TThing> InLayerBelow() const { return nullptr; }

    // This object if it is a T, otherwise what the layer below answers.
    template <class T>
    Ref<T> Find() {
        if (T* found = dynamic_cast<T*>(this)) return found;
        const Ref<TThing> below = InLayerBelow();
        return below ? static_cast<InLayers&>(*below).template Find<T>() : nullptr;
    }
};

}  // namespace Detail

class ICity : public Detail::InLayers<ICity> {
public:
    template <class TCity>
    Ref<TCity> GetCity() {
        return Find<TCity>();
    }
};

class INeighbourhood : public Detail::InLayers<INeighbourhood> {
public:
    template <class TNeighbourhood>
    Ref<TNeighbourhood> GetNeighbourhood() {
        return Find<TNeighbourhood>();
    }
};

class IProperty : public Detail::InLayers<IProperty> {
public:
    template <class TProperty>
    Ref<TProperty> GetProperty() {
        return Find<TProperty>();
    }
};

class IBuilding : public Detail::InLayers<IBuilding> {
public:
    template <class TBuilding>
    Ref<TBuilding> GetBuilding() {
        return Find<TBuilding>();
    }
};

// The same with the neighbours of its own layer. What isn't there is an empty handle.
template <class TNeighbourhood, class TProperty>
class ICityOf : public ICity {
public:
    virtual Ref<TNeighbourhood> FindNeighbourhood(const UniqueId& id) const = 0;
    virtual Ref<TProperty> FindProperty(const UniqueId& id) const = 0;
    virtual void AddProperties(const OrderedMap<UniqueId, Ref<TProperty>>& properties) = 0;
};

template <class TCity, class TProperty>
class INeighbourhoodOf : public INeighbourhood {
public:
    virtual Ref<TCity> City() const = 0;
    virtual Ref<TProperty> FindProperty(const UniqueId& id) const = 0;
};

template <class TNeighbourhood, class TBuilding>
class IPropertyOf : public IProperty {
public:
    virtual Ref<TNeighbourhood> Neighbourhood() const = 0;
    virtual const std::vector<Ref<TBuilding>>& Buildings() const = 0;
};

template <class TProperty>
class IBuildingOf : public IBuilding {
public:
    virtual Ref<TProperty> Property() const = 0;
};

// Keeps the link to the same thing in the layer below.
template <class TLayerBelow>
class ILayeredType {
public:
    virtual ~ILayeredType() = default;
    virtual Ref<TLayerBelow> LayerBelow() const = 0;
    virtual void SetLayerBelow(Ref<TLayerBelow> layer) = 0;
};

// The service of a layer.
template <class TCity>
class IWorldService {
public:
    virtual ~IWorldService() = default;
    virtual Ref<TCity> FindCity(const UniqueId& id) const = 0;
};

}  // namespace Velmora
