/*
 * Keeps the facts about component classes and the registry that finds a class by its name in a
 * file. Registering fills one map by full name and one by short name. A search tries the short
 * name, then the full name, then the name with "Velmora::" in front.
 */
#include "engine/scene/component_type.h"

#include <unordered_map>

namespace Velmora {

ComponentType::ComponentType(const Type& type, Component* (*make)(), void (*describe)(Description&),
                             UpdateOrder order, bool preparesUpdate, bool updates, bool updatesLate)
    : order(order),
      preparesUpdate(preparesUpdate),
      updates(updates || preparesUpdate),
      updatesLate(updatesLate),
      type(type),
      make(make) {
    describe(description);
}

std::unique_ptr<Component> ComponentType::Make() const {
    return std::unique_ptr<Component>(make());
}

namespace {

// Classes with one short name can only be named in full.
struct KnownTypes {
    // The keys only view the types' names, so registered types must live as long as the maps.
    std::unordered_map<std::string_view, const ComponentType*> byFullName;
    std::unordered_map<std::string_view, const ComponentType*> byName;
};

KnownTypes& Known() {
    // Made on first use, so registering works even during static initialisation.
    static KnownTypes known;
    return known;
}

}  // namespace

void RegisterComponent(const ComponentType& type) {
    KnownTypes& known = Known();
    // Registering a class again stops here; otherwise it would clash with itself and lose its
    // short name.
    if (!known.byFullName.emplace(type.GetType().FullName(), &type).second) return;
    const auto [place, isFirst] = known.byName.emplace(type.Name(), &type);
    // The entry stays as null and is not erased, or a third class of that name could claim it.
    if (!isFirst) place->second = nullptr;
}

const ComponentType* FindComponentType(std::string_view name) {
    const KnownTypes& known = Known();
    if (const auto found = known.byName.find(name); found != known.byName.end() && found->second)
        return found->second;
    // "Store::Timer" means "Velmora::Store::Timer" too.
    if (const auto found = known.byFullName.find(name); found != known.byFullName.end()) return found->second;
    const auto found = known.byFullName.find("Velmora::" + std::string(name));
    return found != known.byFullName.end() ? found->second : nullptr;
}

}  // namespace Velmora
