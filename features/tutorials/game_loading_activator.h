#pragma once

#include "core/messaging/communicator_behaviour.h"

namespace Velmora {

class GameInitActivator;

// Holds back the providers below a GameInitActivator until a moment of loading.
class GameLoadingActivator : public CommunicatorBehaviour {
public:
    enum class ActivationEvent {
        Immediately,
        GameLoadingFirstTime,
        PlayerSessionOpenHub,
        PlayerSessionOpenCity
    };

    void OnCreated() override;
    void OnStart() override;
    static void Describe(Description& component);

private:
    void SetupCommunicatorCallback() override;
    void LaunchActivator();

    ActivationEvent activationEvent = ActivationEvent::Immediately;
    Ref<GameInitActivator> activator;
};

}  // namespace Velmora
