#pragma once

#include <memory>

#include "core/services/service_communicator_behaviour.h"
#include "messages/gameplay.h"

namespace Velmora {

class GameplayServiceProvider;
class IInventory;
struct WorldCityResponse;

// Hosts the ways of touching the city. It offers each gameplay message to its providers, lowest priority
// number first and valid or not, until one consumes it. It also passes the steps of loading on to them, and
// saves and loads their records.
class GameplayService : public ServiceCommunicatorBehaviour<GameplayService, GameplayServiceProvider> {
public:
    const std::shared_ptr<const IInventory>& CardInventory() const { return cardInventory; }

private:
    void SetupCommunicatorCallback() override;
    void OnRegister(GameplayServiceProvider& provider) override;

    void Offer(const GameplayMessage& message);
    template <class TMessage>
    void TellAll(void (GameplayServiceProvider::*hook)(const TMessage&), const TMessage& message);
    template <class TMessage>
    void Relay(void (GameplayServiceProvider::*hook)(const TMessage&));
    void OnGameplayNotice(const GameLoadingGameplayNotice& notice);
    void OnRecordsLoaded(const LoadDataResponse& response);
    void ShowArrows(bool show);

    std::shared_ptr<const IInventory> cardInventory;
};

// One mode of the city, or a feature that loads and saves through the host. A provider in a city's scene comes
// after the gameplay notice.
class GameplayServiceProvider : public ProviderFor<GameplayService, GameplayServiceProvider> {
public:
    // Returns whether it has consumed the message: later providers don't see it then.
    virtual bool ReceiveGameplayMessage(const GameplayMessage& message) = 0;
    virtual bool ReceiveLoadedData(AppSave& save) { return false; }
    virtual void SetCommunicator(MessageCommunicator& host) {}

    virtual void ReceiveChangeContextNotice(const GameLoadingChangeContextNotice&) {}
    virtual void ReceiveGameplayNotice(const GameLoadingGameplayNotice&) {}
    virtual void ReceiveFinalizeNotice(const GameLoadingFinalizeNotice&) {}
    virtual void ReceiveLoadingFinished(const GameLoadingFinishedNotice&) {}
    virtual void OnWorldCityResponse(const WorldCityResponse&) {}
    virtual void ShowPlacementArrows(bool show) {}
};

}  // namespace Velmora
