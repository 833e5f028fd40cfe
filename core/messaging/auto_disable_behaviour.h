#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "core/services/service_singleton.h"

namespace Velmora {

class AutoDisableBehaviour;

// Switches behaviours off that nobody has woken for a third of a second.
class AutoDisableService : public AbstractSingleton<AutoDisableService> {
public:
    static constexpr double maxTimeAwake = 1.0 / 3;

    static void WakeUp(AutoDisableBehaviour& behaviour);
    static void Remove(AutoDisableBehaviour& behaviour);

    void OnLateUpdate() override;

private:
    struct Awake {
        double since;
        Ref<AutoDisableBehaviour> behaviour;
    };
    void Forget(const AutoDisableBehaviour& behaviour);

    std::vector<Awake> awake;  // the one woken last at the end
};

// A component that costs nothing while it has nothing to do.
class AutoDisableBehaviour : public Component {
public:
    void WakeUp() { AutoDisableService::WakeUp(*this); }

    void BeforeCreated() override;
    void AfterDestroyed() override;
};

// The same with a communicator: each message that arrives enables it.
class AutoDisableCommunicatorBehaviour : public WithCommunicator<AutoDisableBehaviour> {
public:
    void MessageReceived() override { WakeUp(); }
};

}  // namespace Velmora
