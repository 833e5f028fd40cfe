#pragma once

#include "core/loading/loading_messages.h"
#include "core/services/provider_communicator_behaviour.h"
#include "core/services/service_communicator_behaviour.h"
#include "store/boot/core_item.h"

namespace Velmora {

// Initializes its providers at a step of loading.
template <class TProvider, class Notice = GameLoadingFinalizeNotice>
class BridgeServiceOf : public ServiceCommunicatorBehaviour<BridgeServiceOf<TProvider, Notice>, TProvider> {
    void SetupCommunicatorCallback() override {
        this->template On<Notice>([this] {
            for (auto& provider : this->GetAllProviders()) provider.Initialize();
        });
    }
};

// The game's half of one bridge. It has a communicator of its own, so answers to an earlier boot reach nobody.
class BridgeProviderBehaviour : public ProviderCommunicatorBehaviour {
public:
    int Priority() const override { return 0; }
    virtual void Initialize() { onProviderInitialized(); }
    Event<> onProviderInitialized;

protected:
    // Once for each kind of response that Ask is used with.
    template <class TResponse>
    void ExpectAnswers() {
        On<TResponse>([this](const TResponse& response) {
            lastResponse = &response;
            response.OriginalRequest()->OnProcessFinished();
        });
    }

    template <class TRequest>
    void Ask(TRequest request, bool isSynchronous,
             std::function<void(const typename TRequest::Response&)> done) {
        request.SetSynchronous(isSynchronous);
        request.onProcessFinishedCallback = [this, done = std::move(done)] {
            done(*lastResponse->As<typename TRequest::Response>());
        };
        Send(std::move(request));
    }

private:
    const ResponseMessage* lastResponse = nullptr;  // valid only while its request is completed
};

// The core item of one bridge: creates its provider, and is ready when that is connected to the store's half.
template <class TBridge, class TProvider>
class ProviderConnector : public Tracked, public ICoreItem {
public:
    void CoreItemInitializeTask(ScenarioTask task) override {
        World& world = Application::Current().GetWorld();
        SceneObject& object = world.Create(TypeName<TProvider>());
        world.Keep(object);
        provider = &object.Add<TProvider>();
        provider->onProviderInitialized.Add(this, [this, task] {
            provider->onProviderInitialized.Clear();
            TBridge::Instance().SetConnector(provider.TryGet());
            task.Resolve();
        });
    }

    void CoreItemDestroy() override {
        if (!provider) return;
        provider->CommunicatorCleanUp();  // at once: its successor subscribes to the same commands
        provider->Object().Destroy();
    }

private:
    Ref<TProvider> provider;
};

// Each is defined in the file of its bridge.
std::unique_ptr<ICoreItem> MakeRewardBridgeConnector();
std::unique_ptr<ICoreItem> MakeViewsBridgeConnector();
std::unique_ptr<ICoreItem> MakePlayerDataBridgeConnector();
std::unique_ptr<ICoreItem> MakeWalletBridgeConnector();
std::unique_ptr<ICoreItem> MakeCardInventoryBridgeConnector();
std::unique_ptr<ICoreItem> MakeAdsBridgeConnector();
std::unique_ptr<ICoreItem> MakeCommunicationBridgeConnector();

}  // namespace Velmora
