#pragma once

#include "core/constants/consts.h"
#include "engine/base/ref.h"
#include "services/backend/login/login_handler.h"

namespace Velmora {

// Logs in by the account of the operating system. One that the backend doesn't know yet is linked to the player who
// is logged in at that moment. The login provider doesn't choose it on any device so far.
class AppleLoginHandler : public LoginHandler, public Tracked {
public:
    static constexpr char APPLE_USER_ID_KEY[] = "ALH_AppleUserId", LOGIN_WANTED_KEY[] = "ALH_LoginWanted",
                          IDENTITY_TOKEN_KEY[] = "ALH_AppleIdentityToken";
    static constexpr std::string_view SAVE_TRANSFER_KEY = Consts::IS_SAVE_TRANSFER_KEY;

    static bool IsLoginWanted();
    static void ClearLoginWanted();
    // Asks the player, so that the next login brings the account's progress to this device.
    static void Authenticate(std::function<void()> success, std::function<void()> failed);

private:
    void Begin() override;
    void OnLoginSuccess(const LoginResult& result) override;
    void OnLoginFailure(const BackendError& error) override;

    void QuickLogin();
    void CheckCredentialState();
    void AskPlayer();
    void SendLogin();

    // Each way out of a failure is taken once, or a player who declines would be asked for ever.
    bool hasAskedAgain = false, hasCheckedAgain = false, hasLinked = false;
};

}  // namespace Velmora
