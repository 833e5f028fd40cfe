/*
 * Collects objects under their ids as messages come in, and answers requests for them. A request
 * is only queued when it arrives; OnUpdate then looks it up in every update until an object is
 * found or its time runs out, while an empty id is answered at the first try. A ceremony stops the
 * answering and gives the queued requests their full time again.
 */
#include "ui/locations/unique_id_location_registry.h"

#include "engine/app/application.h"
#include "messages/ceremonies.h"

namespace Velmora {

void UniqueIdLocationRegistry::SetupCommunicatorCallback() {
    On<ActiveCeremonyStarted>(&UniqueIdLocationRegistry::OnActiveCeremonyStarted);
    On<CompleteActiveCeremonyBroadcast>([this] { requestResponsePaused = false; });
    On<GetUniqueIdLocationRequest>([this](const GetUniqueIdLocationRequest& request) {
        // The request is kept because the reply needs it in a later update, after this handler has
        // returned.
        cachedRequests.push_back({REQUEST_TIMEOUT, Keep(request)});
    });
    On(&UniqueIdLocationRegistry::OnUnregisterUniqueIdLocationMessage);
    On(&UniqueIdLocationRegistry::OnRegisterUniqueIdLocationMessage);
}

void UniqueIdLocationRegistry::OnRegisterUniqueIdLocationMessage(
    const RegisterUniqueIdLocationMessage& message) {
    Locations& locations = registry[message.uniqueId];
    // Drops the handles of destroyed objects. The search below then keeps an object that registers
    // twice from being listed twice.
    std::erase(locations, nullptr);
    if (std::ranges::find(locations, message.transform) == locations.end())
        locations.push_back(message.transform);
}

void UniqueIdLocationRegistry::OnUnregisterUniqueIdLocationMessage(
    const UnregisterUniqueIdLocationMessage& message) {
    const auto found = registry.find(message.uniqueId);
    if (found == registry.end()) return;
    // The handle of a destroyed object still tells which one it was, so the others of its id stay.
    if (message.transform.InstanceId() == 0)
        found->second.clear();
    else
        std::erase(found->second, message.transform);
}

void UniqueIdLocationRegistry::OnActiveCeremonyStarted() {
    requestResponsePaused = true;
    for (CachedRequest& cached : cachedRequests) cached.timeout = REQUEST_TIMEOUT;
}

UniqueIdLocationRegistry::Locations UniqueIdLocationRegistry::Find(const UniqueId& id) const {
    // Takes the list by value, so only the copy loses its dead handles and the registry stays
    // unchanged.
    const auto living = [](Locations locations) {
        std::erase(locations, nullptr);
        return locations;
    };
    if (id.Type() != UniqueIdType::Filter) {
        const auto found = registry.find(id);
        return found == registry.end() ? Locations() : living(found->second);
    }
    for (const auto& [registered, locations] : registry) {
        if (!registered.Is(id)) continue;
        // A matching id whose objects are all gone is passed over for the next match.
        if (Locations found = living(locations); !found.empty()) return found;
    }
    return {};
}

void UniqueIdLocationRegistry::OnUpdate() {
    if (requestResponsePaused || cachedRequests.empty()) return;
    // The queue is emptied first, since requests that must go on waiting are pushed back into it
    // during the loop.
    for (CachedRequest& cached : std::exchange(cachedRequests, {})) {
        const UniqueId& id = cached.request->uniqueId;
        Locations found = Find(id);
        cached.timeout -= Application::Current().GetClock().DeltaTime();
        // A timeout of exactly 0 still waits. With steps of one second, a request is put back at 0
        // in the 25th update and answered with an empty list at -1 in the 26th.
        if (found.empty() && cached.timeout >= 0 && !id.IsEmpty())
            cachedRequests.push_back(cached);
        else
            Reply(*cached.request, {.uniqueId = id, .uniqueIdLocationList = std::move(found)});
    }
}

}  // namespace Velmora
