#pragma once

#include <deque>

#include "assets/resources/resource_messages.h"
#include "assets/resources/resource_tree.h"
#include "core/services/service_communicator_behaviour.h"
#include "core/states/sequential_state_machine.h"

namespace Velmora {

class ResourceService;

// Brings assets into the game: those of the asset folders, or downloaded ones.
class ResourceServiceProvider : public ProviderFor<ResourceService, ResourceServiceProvider> {
public:
    virtual void Init() = 0;
    virtual bool IsInitialized() const = 0;
    // Called each frame until HasStoredResource: adds loaders to the queue.
    virtual void ResourceTriage(std::deque<std::shared_ptr<ResourceLoader>>& queue) = 0;
    virtual bool HasStoredResource() const = 0;
};

// Names of the steps in reports of loading.
struct ResourceLoadingTags {
    struct Init {};
    struct Triage {};
    struct Storage {};
};

// Knows every asset that the game can load. Ask it with a RequestCallbackOn message. It survives a restart
// of the game, and so do its loaders.
class ResourceService : public ServiceCommunicatorBehaviour<ResourceService, ResourceServiceProvider> {
public:
    enum class ServiceState { Startup, Init, InitWait, ResourceTriage, ResourceStorage, SendCallback, Idle };

    // Asks all providers anew for what they have.
    static void RestartStateMachine();

    void Store(std::shared_ptr<ResourceLoader> loader) { resourceTree.Store(std::move(loader)); }
    ServiceState State() const { return stateMachine.CurrentState(); }

    void OnUpdate() override;

protected:
    void SetupCommunicatorCallback() override;
    void DestroyServicesObject() override {}

private:
    struct Steps : ISequentialStateMachineOwner<ServiceState> {
        explicit Steps(ResourceService& service) : service(service) {}
        void ExecuteState(ServiceState state) override { service.ExecuteState(state); }
        ResourceService& service;
    };

    void OnResourceUpdateCallback(const RequestCallbackOnChange& request);
    void ExecuteState(ServiceState state);
    void StoreQueue();
    void Answer(const RequestCallbackOnChange& request);
    template <class TTag>
    void Report(LoadingTrackingStatus status);
    void StayInState() { stateMachine.Trigger(SequentialTriggerType::PreventStateChange); }

    Steps steps{*this};
    SequentialStateMachine<ServiceState> stateMachine{steps};
    ResourceTree resourceTree;
    std::deque<std::shared_ptr<ResourceLoader>> loaderQueue;
    std::vector<std::shared_ptr<const RequestCallbackOnChange>> pendingCallbacks;
    std::vector<const Type*> receivedRequests;  // for the developer menu
};

}  // namespace Velmora
