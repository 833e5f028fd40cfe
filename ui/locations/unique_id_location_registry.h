#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "engine/base/ordered_map.h"
#include "messages/locations.h"

namespace Velmora {

// Knows where named things are, and answers the requests of messages/locations.h.
class UniqueIdLocationRegistry : public CommunicatorBehaviour {
public:
    static constexpr double REQUEST_TIMEOUT = 25;  // seconds
    using Locations = std::vector<Ref<SceneObject>>;

    // By name, or else those of the first registered id that has all of the tags.
    Locations Find(const UniqueId& id) const;
    const OrderedMap<UniqueId, Locations>& Registry() const { return registry; }

    void OnUpdate() override;

private:
    struct CachedRequest {
        double timeout;
        std::shared_ptr<const GetUniqueIdLocationRequest> request;
    };

    void SetupCommunicatorCallback() override;
    void OnRegisterUniqueIdLocationMessage(const RegisterUniqueIdLocationMessage& message);
    void OnUnregisterUniqueIdLocationMessage(const UnregisterUniqueIdLocationMessage& message);
    void OnActiveCeremonyStarted();

    OrderedMap<UniqueId, Locations> registry;  // may still hold destroyed objects
    std::vector<CachedRequest> cachedRequests;
    bool requestResponsePaused = false;
};

}  // namespace Velmora
