#pragma once

#include <any>
#include <memory>
#include <vector>

#include "engine/base/type.h"

namespace Velmora {

// A plain object of which there is one, for code that needs neither a scene nor the bus.
class ISystem {
public:
    using Dependencies = std::vector<std::any>;

    virtual ~ISystem() = default;
    virtual void Initialize(const Dependencies& dependencies) = 0;
    virtual void Cleanup() = 0;
};

// The application's systems, by type.
namespace SystemsHub {

namespace Detail {
void Add(const Type& type, std::unique_ptr<ISystem> (*create)(), const ISystem::Dependencies& dependencies);
ISystem* Find(const Type& type);
}  // namespace Detail

// A second one of a type is logged and not made.
template <std::derived_from<ISystem> T>
void AddSystem(const ISystem::Dependencies& dependencies = {}) {
    Detail::Add(
        TypeOf<T>(), []() -> std::unique_ptr<ISystem> { return std::make_unique<T>(); }, dependencies);
}

template <std::derived_from<ISystem> T>
T* GetSystem() {
    return static_cast<T*>(Detail::Find(TypeOf<T>()));
}

// Cleans up and destroys them, the last added first: each can still use those that it was built on.
void Cleanup();

}  // namespace SystemsHub

}  // namespace Velmora
