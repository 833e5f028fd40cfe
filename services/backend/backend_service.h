#pragma once

#include <memory>
#include <vector>

#include "core/services/provider_communicator_behaviour.h"
#include "core/services/service_communicator_behaviour.h"
#include "messages/backend.h"
#include "messages/game_session.h"

namespace Velmora {

class BackendDataContent;
class BackendDataManipulator;
class BackendUserServiceProvider;
class BaseBackendServiceProvider;
struct PlayerInfoPayload;

// Asks the backend for manipulators: always for that of the loading metadata, and with the typed form for all
// of class T. Answered as soon as the player is logged in.
struct BackendDataAccessResponse : ResponseMessage {
    std::vector<std::shared_ptr<BackendDataManipulator>> manipulators;
};
struct BackendDataAccessRequest : RequestMessageFor<BackendDataAccessResponse> {
    using Family = BackendDataAccessRequest;
    virtual bool IsRequested(const BackendDataManipulator& manipulator) const;
};
template <class T>
struct BackendDataAccessRequestFor : BackendDataAccessRequest {
    bool IsRequested(const BackendDataManipulator& manipulator) const override {
        return BackendDataAccessRequest::IsRequested(manipulator) || dynamic_cast<const T*>(&manipulator);
    }
};

// The game's way to its backend: logs the player in when the game starts, tells everybody what the login
// brought, and has uploads and downloads done.
class BackendService : public ServiceCommunicatorBehaviour<BackendService, BaseBackendServiceProvider> {
    using Base = ServiceCommunicatorBehaviour;

public:
    BackendService();
    void OnUpdate() override;

private:
    void SetupCommunicatorCallback() override;
    void OnRegister(BaseBackendServiceProvider& provider) override;
    void OnFirstTimeLoading(const GameLoadingFirstTimeLoadingNotice&);
    void OnLoadDataResponse(const LoadDataResponse& response);
    void OnGameSessionOpen(const GameSessionOpen& session);
    void OnDataAccessRequest(const BackendDataAccessRequest& request);

    void OnLoginPayloadReception(const PlayerInfoPayload& payload);
    void OnLoginSuccess(BackendUserServiceProvider& loginProvider);
    void Answer(const BackendDataAccessRequest& request, const BackendUserServiceProvider& loginProvider);

    const std::shared_ptr<BackendDataContent> localDataContent;
    std::vector<std::shared_ptr<const BackendDataAccessRequest>> pendingRequests;
};

// Base of everything that takes part in the conversation with the backend. What it wants from each login
// stands in its manipulators, which are there before it registers.
class BaseBackendServiceProvider
    : public ProviderFor<BackendService, BaseBackendServiceProvider, ProviderCommunicatorBehaviour> {
public:
    int Priority() const override { return 0; }

    // Calls for each login. A provider that reported to have started holds the game until it has finished.
    virtual void OnBackendLoadingStarted();
    virtual void OnPostLoginProcess(BackendUserServiceProvider& loginProvider) = 0;

    virtual void LoadData(const AppSaveList& saves) {}
    virtual void OnGameSessionOpen(const GameSessionOpen& session) {}

    const std::vector<std::shared_ptr<BackendDataManipulator>>& Manipulators() const {
        return backendDataManipulators;
    }
    // The first manipulator of a class, or nothing.
    template <class TManipulator>
    std::shared_ptr<TManipulator> Get() const {
        for (const auto& manipulator : backendDataManipulators) {
            if (auto found = std::dynamic_pointer_cast<TManipulator>(manipulator)) return found;
        }
        return nullptr;
    }

protected:
    // Of this provider, as a part of the backend's loading.
    void SendStatusUpdate(LoadingTrackingStatus status);

    std::vector<std::shared_ptr<BackendDataManipulator>> backendDataManipulators;
};

}  // namespace Velmora
