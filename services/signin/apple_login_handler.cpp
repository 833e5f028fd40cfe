/*
 * Runs one login with the device's account, as a chain of callbacks. A known user has his
 * credential checked first, an unknown one goes through the quick login, and the player is asked
 * when neither gives a token. The token then goes to the backend, and each failure comes back to
 * OnLoginFailure, which picks another way or ends the login. The credential is kept in a session
 * that belongs to the application, so the next handler finds it there.
 */
#include "services/signin/apple_login_handler.h"

#include "core/analytics/analytics_message.h"
#include "core/constants/consts.h"
#include "core/loading/gameplay_utils.h"
#include "core/messaging/message_service.h"
#include "engine/base/enum.h"
#include "engine/device/apple_sign_in.h"
#include "engine/device/keychain.h"
#include "engine/files/preferences.h"
#include "messages/backend.h"
#include "messages/sign_in.h"

namespace Velmora {

namespace {

using Handler = AppleLoginHandler;

// The code decides what follows: Unknown leads to asking the player again, NotAuthenticated to
// another quick login, and InvalidPlatform ends the login at once.
constexpr auto Unknown = BackendErrorCode{1}, InvalidPlatform = BackendErrorCode{1038},
               NotAuthenticated = BackendErrorCode{1074};

// Outlives the handlers, which are made for one login.
struct AppleSession {
    AppleCredential credential;
    bool isLoginWanted = false;
};

AppleSession& Session() {
    return Application::Current().Get<AppleSession>();
}
Preferences& Stored() {
    return Application::Current().Get<Preferences>();
}

// Both keys are deleted first, so that a session without a user or without the wish to log in
// leaves no older entry behind.
void SaveCredentials() {
    const auto& [credential, isLoginWanted] = Session();
    Stored().Delete(Handler::APPLE_USER_ID_KEY);
    Stored().Delete(Handler::LOGIN_WANTED_KEY);
    if (!credential.userId.empty()) Stored().SetText(Handler::APPLE_USER_ID_KEY, credential.userId);
    if (isLoginWanted) Stored().SetInt(Handler::LOGIN_WANTED_KEY, 1);
    Keychain::Current().Set(Handler::IDENTITY_TOKEN_KEY, credential.identityToken);
    Stored().Save();
}

void ClearCredentials() {
    Session().credential = {};
    Stored().SetInt(Handler::SAVE_TRANSFER_KEY, 0);
    SaveCredentials();
}

// The wish has to go first: SaveCredentials, called by ClearCredentials, would otherwise store it
// again.
void Revoke() {
    Handler::ClearLoginWanted();
    ClearCredentials();
}

// The mark is reset before sending, so a second SendLogin in the same login doesn't report the
// transfer twice.
void ReportSaveTransfer() {
    if (Stored().GetInt(Handler::SAVE_TRANSFER_KEY) != 1) return;
    Stored().SetInt(Handler::SAVE_TRANSFER_KEY, 0);
    AnalyticsMessage::Send(std::make_shared<AnalyticsSignIn>(false));
}

}  // namespace

bool AppleLoginHandler::IsLoginWanted() {
    return Session().isLoginWanted;
}

void AppleLoginHandler::ClearLoginWanted() {
    Session().isLoginWanted = false;
    Stored().Delete(LOGIN_WANTED_KEY);
}

// The old credential is dropped before the player is asked, so after a refusal neither it nor the
// wish to log in remains. Either callback may be empty.
void AppleLoginHandler::Authenticate(std::function<void()> success, std::function<void()> failed) {
    Revoke();
    AppleSignIn::Current().Login([=](const std::optional<AppleCredential>& credential) {
        if (credential) {
            Session() = {*credential, true};
            SaveCredentials();
            AnalyticsMessage::Send(std::make_shared<AnalyticsSignIn>(false));
        }
        if (const auto& callback = credential ? success : failed) callback();
    });
}

void AppleLoginHandler::Begin() {
    if (!AppleSignIn::Current().IsSupported()) return Fail({.error = InvalidPlatform});
    // When the account is revoked while the game runs, the session is cleared before the restart,
    // so the next login can't start from the old user.
    AppleSignIn::Current().credentialsRevoked.Add(this, [] {
        Revoke();
        GameplayUtils::SendSoftRestart(Consts::MAP_LOADED_FROM_RESTART, "AppleLoginHandler");
    });
    if (Session().credential.userId.empty())
        QuickLogin();
    else
        CheckCredentialState();
}

void AppleLoginHandler::QuickLogin() {
    AppleSignIn::Current().QuickLogin(Later([this](const std::optional<AppleCredential>& credential) {
        if (!credential) {
            Stored().SetInt(SAVE_TRANSFER_KEY, 0);
            return AskPlayer();
        }
        Session().credential = *credential;
        CheckCredentialState();
    }));
}

// No state at all means that the query failed. The credential is then cleared and NotAuthenticated
// allows one more quick login; if the query fails again, the login fails.
void AppleLoginHandler::CheckCredentialState() {
    const auto onState = [this](const std::optional<AppleCredentialState>& state) {
        if (!state) {
            ClearCredentials();
            OnLoginFailure(
                {.error = NotAuthenticated,
                 .errorMessage = Format("APPLE LOGIN Credential state error ({0}) error.ToString()",
                                        EnumName(AppleSignIn::Current().LastError()))});
        } else if (state == AppleCredentialState::Transferred) {
            // The credential stays here, unlike in the next case, where it is revoked before
            // giving up.
            GiveUp();
        } else if (state != AppleCredentialState::Authorized) {
            Revoke();
            GiveUp();
        } else if (Session().credential.identityToken.empty()) {
            // The user is known and authorized, but the backend logs in by token, and only a new
            // login can supply one.
            AskPlayer();
        } else {
            Bus().Broadcast(SignIn{.platform = SignInPlatform::Ios});
            SendLogin();
        }
    };
    AppleSignIn::Current().GetCredentialState(Session().credential.userId, Later(onState));
}

void AppleLoginHandler::AskPlayer() {
    AppleSignIn::Current().Login(Later([this](const std::optional<AppleCredential>& credential) {
        if (!credential || credential->identityToken.empty())
            return OnLoginFailure({.error = Unknown,
                                   .errorMessage = Format("APPLE LOGIN Authorization error ({0})",
                                                          EnumName(AppleSignIn::Current().LastError()))});
        Session().credential = *credential;
        SendLogin();
    }));
}

void AppleLoginHandler::SendLogin() {
    ReportSaveTransfer();
    SendRequest({.kind = LoginKind::AppleId, .credential = Session().credential.identityToken}, true);
}

// The credential is stored only now, when the backend has accepted it.
void AppleLoginHandler::OnLoginSuccess(const LoginResult& result) {
    Bus().Broadcast(SignIn{.platform = SignInPlatform::Ios});
    SaveCredentials();
    Succeed(result);
}

// Each flag is read only when its own error occurs, so one kind of failure doesn't use up the
// retry of another. A player who declines twice gets Unknown both times: the first sets
// hasAskedAgain and asks again, the second passes on to Fail.
void AppleLoginHandler::OnLoginFailure(const BackendError& error) {
    Stored().SetInt(SAVE_TRANSFER_KEY, 0);
    if (error.error == Unknown && !std::exchange(hasAskedAgain, true)) return AskPlayer();
    if (error.error == NotAuthenticated && !std::exchange(hasCheckedAgain, true)) return QuickLogin();
    if (error.error != BackendErrorCode::AccountNotFound || std::exchange(hasLinked, true))
        return Fail(error);
    // An account the backend doesn't know is linked by its token, then the login is sent again. A
    // refused link comes back here with hasLinked set, so it can't link a second time.
    BackendClient::Current().LinkAccount(
        LoginKind::AppleId, Session().credential.identityToken, Later([this](const BackendClient::Done&) {
            AnalyticsMessage::Send(std::make_shared<AnalyticsSignIn>(true));
            SendLogin();
        }),
        Later([this](const BackendError& refusal) { OnLoginFailure(refusal); }));
}

}  // namespace Velmora
