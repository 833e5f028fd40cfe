/*
 * Keeps the running application's services in one list, ordered by creation. Add appends, Find
 * compares type addresses, and Dispose empties the list from its back.
 */
#include "spare/store/framework/service_hub.h"

namespace Velmora {

namespace {

struct HubEntry {
    const Type* type;
    std::shared_ptr<IFrameworkService> service;
};

std::vector<HubEntry>& Services() {
    return Application::Current().Get<std::vector<HubEntry>>();
}

}  // namespace

IFrameworkService* ServiceHub::Find(const Type& type) {
    const auto found = std::ranges::find(Services(), &type, &HubEntry::type);
    return found != Services().end() ? found->service.get() : nullptr;
}

void ServiceHub::Add(const Type& type, std::shared_ptr<IFrameworkService> service) {
    Services().push_back({&type, std::move(service)});
}

// An older service is still there while a younger one is disposed.
void ServiceHub::Dispose() {
    while (!Services().empty()) {
        // A copy, not a reference: it keeps the service alive during its own Dispose, even if the
        // list changes meanwhile.
        const HubEntry youngest = Services().back();
        Guard("disposing a service", [&] { youngest.service->Dispose(); }, youngest.type->Name());
        // Erasing by type hits the right entry even if Dispose has appended another.
        std::erase_if(Services(), [&](const HubEntry& entry) { return entry.type == youngest.type; });
    }
}

}  // namespace Velmora
