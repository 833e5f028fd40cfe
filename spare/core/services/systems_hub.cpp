/*
 * Keeps the systems with the current application, in the order in which they were added, and looks
 * them up by comparing the addresses of their types.
 */
#include "spare/core/services/systems_hub.h"

#include "core/log/debug_tools.h"
#include "engine/app/application.h"

namespace Velmora {

namespace {

struct AddedSystems {
    std::vector<std::pair<const Type*, std::unique_ptr<ISystem>>> inOrder;
};

auto& Systems() {
    return Application::Current().Get<AddedSystems>().inOrder;
}

}  // namespace

void SystemsHub::Detail::Add(const Type& type, std::unique_ptr<ISystem> (*create)(),
                             const ISystem::Dependencies& dependencies) {
    if (Find(type))
        return DebugTools::LogException<ArgumentError>(
            "System of type {0} was already added to the SystemsHub", type.Name());
    std::unique_ptr<ISystem> system = create();
    // Kept only after Initialize: one that throws there is dropped, and systems that it adds
    // meanwhile are cleaned up after it.
    system->Initialize(dependencies);
    Systems().emplace_back(&type, std::move(system));
}

ISystem* SystemsHub::Detail::Find(const Type& type) {
    for (const auto& [added, system] : Systems()) {
        if (added == &type) return system.get();
    }
    return nullptr;
}

void SystemsHub::Cleanup() {
    while (!Systems().empty()) {
        const std::unique_ptr<ISystem> system = std::move(Systems().back().second);
        // Off the list before its Cleanup, which therefore can't find it there any more.
        Systems().pop_back();
        system->Cleanup();
    }
}

}  // namespace Velmora
