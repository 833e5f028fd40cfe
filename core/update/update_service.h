#pragma once

#include "core/services/service_communicator_behaviour.h"
#include "core/update/update_messages.h"

namespace Velmora {

class UpdateProvider;

// Calls objects every few frames. Those of one frequency are spread over as many buckets as it has frames,
// and each frame runs one bucket: of a hundred objects that want every fifth frame, twenty are called.
class UpdateService : public ServiceCommunicatorBehaviour<UpdateService, UpdateProvider> {
public:
    UpdateService();
    void RunUpdates();  // from the provider, once a frame

private:
    using Bucket = std::vector<Ref<IUpdatable>>;
    struct Frequency {
        std::vector<Bucket> buckets;
        std::size_t next = 0;
    };
    struct Realtime {
        Ref<IRealtimeUpdatable> object;
        double duration;
        double remaining;
    };

    void SetupCommunicatorCallback() override;
    void OnRegister(UpdateProvider& provider) override;

    void OnRegisterForUpdate(const RegisterForUpdate& message);
    void OnUnregisterForUpdate(const UnregisterForUpdate& message);
    void OnRegisterForRealtimeUpdate(const RegisterForRealtimeUpdate& message);
    void OnUnregisterForRealtimeUpdate(const UnregisterForRealtimeUpdate& message);

    void Remove(const Ref<IUpdatable>& object);
    void Remove(const Ref<IRealtimeUpdatable>& object);
    static void RunBucket(Frequency& frequency);
    void RunRealtime(double seconds);

    std::vector<Frequency> frequencies;
    std::vector<Realtime> realtimeUpdates;
};

// Gives the service its place in the frame.
class UpdateProvider : public ProviderFor<UpdateService, UpdateProvider> {
public:
    int Priority() const override { return 0; }
    void OnUpdate() override {
        if (driven) driven->RunUpdates();
    }

private:
    friend class UpdateService;
    Ref<UpdateService> driven;  // set in one provider at a time
};

}  // namespace Velmora
