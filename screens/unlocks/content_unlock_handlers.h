/*
 * Declares the service that spreads unlock notices and the providers that answer them. The base
 * provider owns the queue and the loading flag, and a subclass decides in OnUnlockSatisfied
 * whether to call EnqueuePendingCeremony. Since each provider has its own queue, order is kept
 * within one kind of unlock but not between kinds.
 */
#pragma once

#include <deque>

#include "core/services/service_communicator_behaviour.h"
#include "screens/ceremonies/unlock_ceremonies.h"

namespace Velmora {

class ContentUnlockHandlerServiceProvider;

// Lets its providers decide which unlocks deserve a ceremony.
class ContentUnlockHandlerService
    : public ServiceCommunicatorBehaviour<ContentUnlockHandlerService, ContentUnlockHandlerServiceProvider> {
    void SetupCommunicatorCallback() override;
};

// Holds its ceremonies back while the game loads, and then queues one a frame.
class ContentUnlockHandlerServiceProvider
    : public ProviderFor<ContentUnlockHandlerService, ContentUnlockHandlerServiceProvider> {
public:
    virtual void OnUnlockSatisfied(const std::shared_ptr<GameEntity>& entity) = 0;
    // Only opens the gate; the queue itself empties in OnUpdate.
    void OnLoadingFinished() { isFinishedLoading = true; }

    int Priority() const override { return 0; }
    void Clean() override;
    void OnUpdate() override;

protected:
    void EnqueuePendingCeremony(FeatureUnlockType type, const std::shared_ptr<GameEntity>& entity);

private:
    // A soft restart is treated like a change of context: nothing queued before it is shown after
    // it.
    void OnSoftRestart() override { Clean(); }

    std::deque<EnqueueCeremony> pendingCeremonyMessages;
    bool isFinishedLoading = false;
};

class CityUnlockHandlerServiceProvider : public ContentUnlockHandlerServiceProvider {
    void OnUnlockSatisfied(const std::shared_ptr<GameEntity>& entity) override;
};

class FeatureUnlockHandlerServiceProvider : public ContentUnlockHandlerServiceProvider {
    void OnUnlockSatisfied(const std::shared_ptr<GameEntity>& entity) override;
};

class PlayerTokenUnlockHandlerServiceProvider : public ContentUnlockHandlerServiceProvider {
    void OnUnlockSatisfied(const std::shared_ptr<GameEntity>& entity) override;
};

}  // namespace Velmora
