#pragma once

#include <memory>

#include "engine/base/type.h"
#include "engine/scene/component.h"
#include "engine/scene/description.h"

namespace Velmora {

// What the engine knows of a component class: how to make one, which hooks it has, what it describes.
class ComponentType {
public:
    const Type& GetType() const { return type; }
    std::string_view Name() const { return type.Name(); }
    const Description& GetDescription() const { return description; }
    std::unique_ptr<Component> Make() const;

    const UpdateOrder order;
    const bool preparesUpdate;  // has a BeforeUpdate
    const bool updates;
    const bool updatesLate;

private:
    template <class T>
    friend const ComponentType& ComponentTypeOf();

    ComponentType(const Type& type, Component* (*make)(), void (*describe)(Description&), UpdateOrder order,
                  bool preparesUpdate, bool updates, bool updatesLate);

    const Type& type;
    Component* (*make)();
    Description description;
};

namespace Detail {

// An inherited hook keeps the base's member type; one that can't be looked at is the class's own.
template <class T>
inline constexpr bool HasUpdate =
    !requires { requires std::is_same_v<decltype(&T::OnUpdate), void (Component::*)()>; };
template <class T>
inline constexpr bool HasBeforeUpdate =
    !requires { requires std::is_same_v<decltype(&T::BeforeUpdate), void (Component::*)()>; };
template <class T>
inline constexpr bool HasLateUpdate =
    !requires { requires std::is_same_v<decltype(&T::OnLateUpdate), void (Component::*)()>; };

template <class T>
constexpr UpdateOrder OrderOf() {
    if constexpr (requires {
                      { T::Order } -> std::convertible_to<UpdateOrder>;
                  })
        return T::Order;
    return UpdateOrder::Rest;
}

template <class T>
void DescribeIfItCan(Description& description) {
    if constexpr (requires { T::Describe(description); }) T::Describe(description);
}

template <class T>
Component* MakeComponent() {
    return new T();
}

}  // namespace Detail

template <class T>
const ComponentType& ComponentTypeOf() {
    static const ComponentType type(TypeOf<T>(), &Detail::MakeComponent<T>, &Detail::DescribeIfItCan<T>,
                                    Detail::OrderOf<T>(), Detail::HasBeforeUpdate<T>, Detail::HasUpdate<T>,
                                    Detail::HasLateUpdate<T>);
    return type;
}

// The component classes that files can name. Each folder has one function that registers its own:
//   void RegisterHudComponents() { RegisterComponents<TopBarView, WealthCounter>(); }
// Names are given short ("TopBarView"), or with their namespace where two classes share a name.
void RegisterComponent(const ComponentType& type);
const ComponentType* FindComponentType(std::string_view name);

template <class... T>
void RegisterComponents() {
    (RegisterComponent(ComponentTypeOf<T>()), ...);
}

}  // namespace Velmora
