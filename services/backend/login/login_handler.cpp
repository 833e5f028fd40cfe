/*
 * Takes a login from an identity to one of its final callbacks. Login fills the shared query and
 * calls Begin; a device handler then sends its request at once, while the Google handler first
 * signs in with the games service and fetches a code. Their answers pass through Later, which
 * drops them once the login is cancelled, and end in Succeed, Fail or GiveUp. What has to outlast
 * the handler, such as the device id, the wish for a Google login or the id of a new player, is
 * kept in the preferences.
 */
#include "services/backend/login/login_handler.h"

#include <algorithm>

#include "core/analytics/analytics_message.h"
#include "core/constants/consts.h"
#include "core/log/debug_tools.h"
#include "core/messaging/message_service.h"
#include "engine/device/device.h"
#include "engine/device/outside_services.h"
#include "engine/files/preferences.h"
#include "messages/backend.h"
#include "messages/sign_in.h"
#include "services/backend/data/backend_data_manipulator.h"
#include "services/backend/requests/backend_request.h"
#include "services/backend/save/backend_save_service_provider.h"

namespace Velmora {

namespace {

// Keys in the preferences: the first holds 1 after a login by a real device id, the second the id
// of the player whose Google account was found linked.
const std::string DeviceLoginDone(Consts::DEVICE_LOGIN_COMPLETED);
const std::string LinkedWithGoogle(Consts::PLAYER_ACCOUNT_LINKED_WITH_GOOGLE);

Preferences& GetPreferences() {
    return Application::Current().Get<Preferences>();
}

// Puts all problems on one line for the log: a field "code" with "missing" and "expired" becomes
// "code: missing; code: expired; ".
std::string DetailsOf(const BackendError& error) {
    std::string text;
    for (const auto& [field, problems] : error.errorDetails) {
        for (const std::string& problem : problems) text += Format("{0}: {1}; ", field, problem);
    }
    return text;
}

// The backend says it only once, maybe in an answer that comes too late for the login.
void KeepNewPlayer(const std::string& id) {
    GetPreferences().SetText(BackendSaveServiceProvider::NEW_PLAYER_KEY, id);
    GetPreferences().Save();
}

void SendSignIn(bool isNewUser) {
    AnalyticsMessage::Send(std::make_shared<AnalyticsSignIn>(isNewUser));
}

}  // namespace

// --- base ---

void LoginHandler::Login(const BackendDataManipulators& manipulators, Callbacks newCallbacks) {
    callbacks = std::move(newCallbacks);
    info.getUserAccountInfo = true;
    // Has to be complete before Begin, since SendRequest copies it into each query; a Google login
    // may send two.
    for (const auto& manipulator : manipulators) manipulator->GetLoginRequestData(info);
    Begin();
}

void LoginHandler::Cancel() {
    // The flag also stops answers that don't belong to a queued request, such as those of the
    // sign-in. The lock yields nothing when no request was sent or the last one is gone.
    isCancelled = true;
    if (const auto sent = request.lock()) sent->Cancel();
}

void LoginHandler::SendRequest(LoginQuery query, bool mayFail) {
    const Device& device = Application::Current().Get<Device>();
    query.deviceModel = device.model;
    query.operatingSystem = device.operatingSystem;
    query.info = info;
    // Told before queueing, because an idle queue may dispatch the request within QueueRequest.
    if (callbacks.requestCreated) callbacks.requestCreated();
    const auto sent = std::make_shared<BackendRequest<LoginResult>>(
        "Login",
        [query](auto success, auto failure) {
            // Wrapped around the success handler inside the endpoint, because that handler ignores
            // the answer once the request is cancelled. The new player is thus kept in either
            // case.
            const auto answer = [success](const LoginResult& result) {
                if (result.newlyCreated) KeepNewPlayer(result.playerId);
                success(result);
            };
            BackendClient::Current().Login(query, answer, failure);
        },
        Later([this](const LoginResult& result) { OnLoginSuccess(result); }),
        Later([this](const BackendError& error) { OnLoginFailure(error); }));
    // An expected failure skips the queue's retries, which would only repeat the same query with
    // the same credential.
    if (mayFail) sent->ExpectFailure();
    request = sent;
    BackendRequestManager::Instance().QueueRequest(sent);
}

void LoginHandler::Succeed(const LoginResult& result) {
    if (callbacks.success) callbacks.success(result);
}
void LoginHandler::Fail(const BackendError& error) {
    if (callbacks.failure) callbacks.failure(error);
}
void LoginHandler::GiveUp() {
    if (callbacks.cancel) callbacks.cancel();
}

// --- by device ---

void DeviceLoginHandler::Begin() {
    // A stored id wins over the device's own identifier and is written back before the request, so
    // later logins use the same one even if the identifier changes. Unlike the Google login, this
    // one sets createAccount.
    Preferences& preferences = GetPreferences();
    std::string id = preferences.GetText(DEVICE_KEY_ID);
    if (id.empty()) id = Application::Current().Get<Device>().identifier;
    preferences.SetText(DEVICE_KEY_ID, id);
    GetPreferences().Save();
    SendRequest({.kind = kind, .credential = id, .createAccount = true});
}

void DeviceLoginHandler::OnLoginSuccess(const LoginResult& result) {
    // A login by custom id leaves no mark, so the key tells only of the Android and iOS kinds.
    if (kind != LoginKind::CustomId) GetPreferences().SetInt(DeviceLoginDone, 1);
    Succeed(result);
}

// --- by the games service ---

bool GoogleLoginHandler::IsLoginWanted() {
    return GetPreferences().GetInt(LOGIN_WANTED_KEY) == 1;
}

void GoogleLoginHandler::ClearLoginWanted() {
    // Doesn't save by itself; Begin does so after its own changes.
    GetPreferences().Delete(LOGIN_WANTED_KEY);
}

void GoogleLoginHandler::Authenticate(std::function<void()> success, std::function<void()> failed) {
    // Only signs in with the games service and notes the wish; the backend isn't asked here. No
    // handler exists yet, so the callbacks are copied into the answer and Cancel can't stop them.
    // Every status but Success, a cancelled sign-in included, leads to the failed callback.
    AccountSignIn::Current().SignIn([=](SignInStatus status, const std::string&) {
        if (status == SignInStatus::Success) {
            GetPreferences().SetInt(LOGIN_WANTED_KEY, 1);
            GetPreferences().Save();
        }
        const auto& callback = status == SignInStatus::Success ? success : failed;
        if (callback) callback();
    });
}

void GoogleLoginHandler::Begin() {
    AccountSignIn::Current().SignIn(Later([this](SignInStatus status, const std::string&) {
        // The player's refusal removes both the wish and the note of the link, so IsLoginWanted is
        // false from then on. Other failures leave them as they are.
        if (status == SignInStatus::Canceled) {
            GetPreferences().Delete(LinkedWithGoogle);
            ClearLoginWanted();
            GetPreferences().Save();
            GiveUp();
        } else if (status == SignInStatus::Success) {
            // Goes out once the games service accepts the player, before the backend has been
            // asked.
            auto signIn = Message::Create<SignIn>();
            signIn->platform = SignInPlatform::Android;
            Bus().Broadcast(signIn);
            LoginWithNewCode();
        } else {
            Fail({.error = BackendErrorCode::GoogleOAuthError});
        }
    }));
}

// Each code is good for one login.
void GoogleLoginHandler::LoginWithNewCode() {
    AccountSignIn::Current().RefreshServerAuthCode(
        Later([this](SignInStatus status, const std::string& code) {
            if (status != SignInStatus::Success) return Fail({.error = BackendErrorCode::GoogleOAuthError});
            // May fail, because AccountNotFound is the normal answer for an account that isn't
            // linked yet.
            SendRequest({.kind = LoginKind::GooglePlayServices, .credential = code}, true);
        }));
}

void GoogleLoginHandler::OnLoginSuccess(const LoginResult& result) {
    SendSignIn(false);
    // The login counts only when the backend also lists the Google account among the player's
    // links; otherwise it ends in Fail although the request succeeded. This question goes straight
    // to the client, so the queue neither delays nor repeats it.
    BackendClient::Current().GetLinkedAccounts(
        result.playerId, Later([this, result](const std::vector<LinkedAccount>& accounts) {
            if (std::ranges::find(accounts, LoginKind::GooglePlayServices, &LinkedAccount::kind) ==
                accounts.end()) {
                const std::string text = "No backend account is linked to the account of the games service";
                DebugTools::LogError(text);
                return Fail({.error = BackendErrorCode::AccountNotFound, .errorMessage = text});
            }
            GetPreferences().SetText(LinkedWithGoogle, result.playerId);
            SendSignIn(false);
            Succeed(result);
        }),
        Later([this](const BackendError& error) {
            DebugTools::LogError(
                "[GLH] Get User Linked Profile Info Device Error : {0} \nErrorCode : {1} \nErrorMessage : "
                "{2} \nErrorDetails : {3}",
                error.error, static_cast<int>(error.error), error.errorMessage, DetailsOf(error));
            Fail(error);
        }));
}

void GoogleLoginHandler::OnLoginFailure(const BackendError& error) {
    // Links at most once for each handler: the first AccountNotFound sets hasLinked and calls
    // Link, which logs in again; a second one finds it set and falls through to Fail, so there is
    // no endless round. Other errors don't touch the flag.
    if (error.error == BackendErrorCode::AccountNotFound && !std::exchange(hasLinked, true)) return Link();
    // Reported here because the request was sent as one that may fail, and the queue keeps silent
    // about those.
    AnalyticsMessage::Send(std::make_shared<AnalyticsBackendError>(error));
    DebugTools::LogError("[GLH] Login failed : {0} {1}", error.error, error.errorMessage);
    Fail(error);
}

void GoogleLoginHandler::Link() {
    // Shared by both steps below, a refused code and a refused link.
    const BackendClient::OnFailure failure = Later([this](const BackendError& error) {
        DebugTools::LogError("[GLH] Linking failed : {0} {1}", error.error, error.errorMessage);
        Fail(error);
    });
    // The failed login has used up its code, so linking needs a new one, and the login after it
    // yet another.
    AccountSignIn::Current().RefreshServerAuthCode(
        Later([this, failure](SignInStatus status, const std::string& code) {
            if (status != SignInStatus::Success)
                return failure({.error = BackendErrorCode::GoogleOAuthError});
            BackendClient::Current().LinkAccount(LoginKind::GooglePlayServices, code,
                                                 Later([this](const BackendClient::Done&) {
                                                     SendSignIn(true);
                                                     LoginWithNewCode();
                                                 }),
                                                 failure);
        }));
}

}  // namespace Velmora
