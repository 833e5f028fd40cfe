#pragma once

#include "core/debug/debug_menu_page.h"
#include "engine/scene/component_type.h"

namespace Velmora {

// A member of another object, found by the name that its Describe function gives it. For a name that is known when
// the page is written, prefer PRIVATE_MEMBER, which the compiler checks.
class IReflectedField {
public:
    IReflectedField(std::string name, const Type& type) : name(std::move(name)), type(type) {}

    const std::string& Name() const { return name; }
    bool IsValid() const { return address != nullptr; }

    // Stays invalid when the owner has no member of this name and type.
    template <class Owner>
    void Bind(Owner& owner) {
        if constexpr (std::is_base_of_v<Component, Owner>) {
            Bind(owner.ClassType().GetDescription(), static_cast<Component*>(&owner));
        } else {
            Description description;
            Owner::Describe(description);
            Bind(description, &owner);
        }
    }

protected:
    void* address = nullptr;

private:
    void Bind(const Description& description, void* owner);

    const std::string name;
    const Type& type;
};

template <class T>
class ReflectedField : public IReflectedField {
public:
    explicit ReflectedField(std::string name) : IReflectedField(std::move(name), TypeOf<T>()) {}
    T& Value() const { return *static_cast<T*>(address); }  // only while it is valid
};

using ReflectedFields = std::vector<IReflectedField*>;

// Whether all are valid. The first that isn't is named on the page, in red.
bool Check(DebugMenuContext& context, const ReflectedFields& fields);
// The same for a whole page, which names every invalid one.
bool CheckPage(DebugMenuContext& context, std::string_view pageClass, const ReflectedFields& fields);

}  // namespace Velmora
