#pragma once

#include <optional>

#include "services/backend/backend_service.h"
#include "services/backend/login/login_handler.h"

namespace Velmora {

class BackendSaveServiceProvider;
struct LoadingMetadataPayload;

// Logs the player in and decides whether the game may go on. Everything that depends on the player or on the
// backend's settings hears of it from here.
class BackendUserServiceProvider : public BaseBackendServiceProvider {
public:
    static constexpr double LOGIN_PROCESS_WAITING_TIME = 30;  // seconds for each attempt
    static constexpr int LOGIN_ATTEMPT_MAX = 2;               // further ones after the first

    void Login(std::function<void(const PlayerInfoPayload&)> onPayload, std::function<void()> onAccepted);
    bool IsLoggedIn() const { return isLoggedIn; }
    const std::string& PlayerId() const { return playerId; }

    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override;

private:
    enum class Verdict { Accepted, Refused, GoesOn };  // with another login, by the games service

    void SetupCommunicatorCallback() override { On(&BackendUserServiceProvider::OnPlayerInfoRequest); }
    void OnPostLoginProcess(BackendUserServiceProvider&) override {}
    void OnSoftRestart() override;
    void OnPlayerInfoRequest(const BackendPlayerInfoRequest& request);

    void SendLoginRequest();
    std::shared_ptr<LoginHandler> ChooseHandler();
    void StopWatching();
    void WatchLogin();

    void OnLoginSuccess(const LoginResult& result);
    void OnLoginFailure();
    void OnLoginCancel();
    Verdict Judge(const LoginResult& result);
    void ApplyRetryLimit();
    void SendSynchronizationData();
    void ReportRequestFinished();

    void FinalizeSuccessfulLogin(bool isNewPlayer);
    void FinalizeFailedLogin(FailureReason reason, std::function<void()> dialogCallback = {});

    std::function<void(const PlayerInfoPayload&)> payloadHandler;
    std::function<void()> acceptedHandler;
    std::shared_ptr<LoginHandler> handler;
    bool isDeviceLogin = false;  // which may be followed by one with the games service
    std::optional<double> loginRequestSentTime;
    int numberOfAttempts = 0;

    bool isLoggedIn = false;
    std::string playerId;
    Ref<BackendSaveServiceProvider> saveProvider;
};

// Whether this version of the game may play with this backend. A minimum that is missing or can't be read
// keeps nobody out.
bool IsVersionAboveMinVersion(const LoadingMetadataPayload& metadata);

}  // namespace Velmora
