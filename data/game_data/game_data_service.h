#pragma once

#include "core/services/provider_communicator_behaviour.h"
#include "core/services/service_communicator_behaviour.h"
#include "engine/base/ordered_set.h"
#include "messages/game_session.h"

namespace Velmora {

class GameDataService;

// Keeps player data that is loaded at a certain step of loading, or on demand.
class GameDataServiceProvider
    : public ProviderFor<GameDataService, GameDataServiceProvider, ProviderCommunicatorBehaviour> {
public:
    // Set, they have the records of this provider alone saved, or loaded, in the next frame.
    bool dataSavePending = false;
    bool dataLoadRequestPending = false;

    // Whether its records are to be loaded at this step.
    virtual bool HasRequestForNotice(const GameLoadingNotice& notice) const { return false; }
    // Offers a loaded record. True when it is this provider's.
    virtual bool LoadData(AppSave& save) = 0;
    // Null for questions that others answer.
    virtual std::shared_ptr<GameDataResponseMessage> CreateGameDataResponse(
        const GameDataRequestMessage& request) {
        return nullptr;
    }

    virtual void OnGameDataLoaded(const GameDataLoaded& notice) {}
    virtual void OnChangeGameSession(const ChangeGameSession& change) {}
    virtual void OnSessionDebugAvailable(const SessionDebugAvailable& session) {}
};

// The base of those whose records are protobuf messages, which needs nothing more.
using ProtocolGameDataServiceProvider = GameDataServiceProvider;

// Has the data of its providers loaded and saved, and speaks for the game session: the city in which the
// player is. GameSessionOpen and GameSessionClose tell when one begins and ends.
class GameDataService : public ServiceCommunicatorBehaviour<GameDataService, GameDataServiceProvider> {
    using Base = ServiceCommunicatorBehaviour;

public:
    void BeforeUpdate() override;
    void OnUpdate() override;

private:
    void SetupCommunicatorCallback() override;

    void OnGameLoadingNotice(const GameLoadingNotice& notice);
    void OnGameLoadingChangeContextNotice(const GameLoadingChangeContextNotice&);
    void OnLoadData(const LoadDataResponse& response);
    void OnGameDataRequest(const GameDataRequestMessage& request);

    void Load(GameDataServiceProvider& provider);
    void SendStatusMessage(const Type& provider, LoadingTrackingStatus status);

    OrderedSet<const Type*> pendingFinishProviders;  // reported in the next frame
};

}  // namespace Velmora
