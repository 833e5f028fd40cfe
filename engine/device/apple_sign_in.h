#pragma once

#include <optional>

#include "engine/base/event.h"
#include "engine/device/device_service.h"
#include "engine/device/stand_in.h"

namespace Velmora {

enum class AppleCredentialState { Revoked, Authorized, NotFound, Transferred };

enum class AppleAuthorizationError { Unknown, Canceled, InvalidResponse, NotHandled, Failed };

struct AppleCredential {
    std::string userId;
    std::string identityToken;  // for the backend; may be empty
};

// Signing in with the account of the operating system. An empty answer is an error, or a player who declined.
class AppleSignIn : public DeviceService<AppleSignIn> {
public:
    static std::unique_ptr<AppleSignIn> MakeDefault();
    using OnCredential = std::function<void(const std::optional<AppleCredential>&)>;
    using OnState = std::function<void(const std::optional<AppleCredentialState>&)>;

    virtual bool IsSupported() const = 0;
    virtual void QuickLogin(OnCredential answer) = 0;  // with what the device has already
    virtual void Login(OnCredential answer) = 0;       // asks the player
    virtual void GetCredentialState(const std::string& userId, OnState answer) = 0;
    virtual AppleAuthorizationError LastError() const = 0;  // why the last answer was empty

    Event<> credentialsRevoked;
};

class LocalAppleSignIn : public AppleSignIn, public StandIn {
public:
    bool isSupported = false;
    std::optional<AppleCredential> known, entered;
    std::optional<AppleCredentialState> state = AppleCredentialState::Authorized;
    AppleAuthorizationError error = AppleAuthorizationError::Canceled;

    bool IsSupported() const override { return isSupported; }
    AppleAuthorizationError LastError() const override { return error; }
    void QuickLogin(OnCredential answer) override {
        Record("QuickLogin");
        Answer([this, answer] { answer(known); });
    }
    void Login(OnCredential answer) override {
        Record("Login");
        Answer([this, answer] { answer(entered); });
    }
    void GetCredentialState(const std::string&, OnState answer) override {
        Record("GetCredentialState");
        Answer([this, answer] { answer(state); });
    }
};

inline std::unique_ptr<AppleSignIn> AppleSignIn::MakeDefault() {
    return std::make_unique<LocalAppleSignIn>();
}

}  // namespace Velmora
