#pragma once

#include <memory>
#include <vector>

#include "engine/device/backend_client.h"

namespace Velmora {

class BackendDataManipulator;
class BaseBackendRequest;

using BackendDataManipulators = std::vector<std::shared_ptr<BackendDataManipulator>>;

// Logs the player in by one kind of identity. Made for one login; exactly one of success, failure and cancel
// is called, unless the login is cancelled or never answered.
class LoginHandler : public std::enable_shared_from_this<LoginHandler> {
public:
    struct Callbacks {
        std::function<void(const LoginResult&)> success;
        std::function<void(const BackendError&)> failure;
        std::function<void()> cancel;          // the player changed his mind
        std::function<void()> requestCreated;  // from now on the backend has to answer
    };

    LoginHandler() = default;
    LoginHandler(const LoginHandler&) = delete;
    virtual ~LoginHandler() = default;

    void Login(const BackendDataManipulators& manipulators, Callbacks callbacks);
    void Cancel();  // no callback comes any more

protected:
    virtual void Begin() = 0;
    virtual void OnLoginSuccess(const LoginResult& result) { Succeed(result); }
    virtual void OnLoginFailure(const BackendError& error) { Fail(error); }

    // Adds what the manipulators want to know.
    void SendRequest(LoginQuery query, bool mayFail = false);
    void Succeed(const LoginResult& result);
    void Fail(const BackendError& error);
    void GiveUp();

    // Keeps the handler alive for an answer, which is dropped if the login was cancelled meanwhile.
    template <class Step>
    auto Later(Step step) {
        return [self = shared_from_this(), step = std::move(step)](const auto&... answer) {
            if (!self->isCancelled) step(answer...);
        };
    }

private:
    PlayerInfoQuery info;
    Callbacks callbacks;
    std::weak_ptr<BaseBackendRequest> request;  // it holds the handler, not the reverse
    bool isCancelled = false;
};

// By an id that the device keeps.
class DeviceLoginHandler : public LoginHandler {
public:
    static constexpr char DEVICE_KEY_ID[] = "DeviceId";

protected:
    explicit DeviceLoginHandler(LoginKind kind) : kind(kind) {}

private:
    void Begin() override;
    void OnLoginSuccess(const LoginResult& result) override;

    const LoginKind kind;
};

struct AndroidLoginHandler : DeviceLoginHandler {
    AndroidLoginHandler() : DeviceLoginHandler(LoginKind::AndroidDeviceId) {}
};
struct iOSLoginHandler : DeviceLoginHandler {
    iOSLoginHandler() : DeviceLoginHandler(LoginKind::IOSDeviceId) {}
};
struct CustomLoginHandler : DeviceLoginHandler {
    CustomLoginHandler() : DeviceLoginHandler(LoginKind::CustomId) {}
};

// By the player's account with the games service of the platform. One that the backend doesn't know yet is
// linked to the player who is logged in at that moment.
class GoogleLoginHandler : public LoginHandler {
public:
    static constexpr char LOGIN_WANTED_KEY[] = "GLH_LoginWanted";

    // The player wants it from the next login on.
    static bool IsLoginWanted();
    static void ClearLoginWanted();
    static void Authenticate(std::function<void()> success, std::function<void()> failed);

private:
    void Begin() override;
    void OnLoginSuccess(const LoginResult& result) override;
    void OnLoginFailure(const BackendError& error) override;

    void LoginWithNewCode();
    void Link();

    bool hasLinked = false;
};

}  // namespace Velmora
