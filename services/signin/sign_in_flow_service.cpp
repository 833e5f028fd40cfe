/*
 * Signs in with the device's account beside a login that has already happened. The service passes
 * the player's wish to the first valid provider, while the Apple provider also starts by itself
 * from its updates. Both ways lead to Accept, which stores the user, announces the sign-in and
 * links the account to the logged-in player. The callbacks hold a Ref, because the provider may be
 * gone when the device or the backend answers.
 */
#include "services/signin/sign_in_flow_service.h"

#include "core/analytics/analytics_message.h"
#include "core/constants/consts.h"
#include "engine/device/apple_sign_in.h"
#include "engine/device/outside_services.h"
#include "engine/files/preferences.h"
#include "messages/backend.h"
#include "messages/sign_in.h"
#include "services/signin/apple_login_handler.h"

namespace Velmora {

namespace {

Preferences& Stored() {
    return Application::Current().Get<Preferences>();
}

// Without the stored id, the next start begins with the quick login again instead of a credential
// check.
void ForgetUser() {
    Stored().Delete(Consts::APPLE_USER_ID_KEY);
    Stored().Save();
}

}  // namespace

void ThirdPartySignInFlowService::SetupCommunicatorCallback() {
    On<UserThirdPartySignIn>([this] {
        // Null when no provider declares itself valid; the message then has no effect.
        if (auto* provider = GetFirstValidProvider()) provider->UserSignInWithThirdPartyService();
    });
    On<GooglePlayServicesSignOut>([] { AccountSignIn::Current().SignOut(); });
}

// There is nobody to link an account to before the login.
void AppleSignFlowServiceProvider::OnUpdate() {
    // Checked on each update, so support or a login that comes later is still noticed. The flag is
    // set before the work, which makes this one attempt for each provider.
    if (hasStarted || !AppleSignIn::Current().IsSupported() || !BackendClient::Current().IsLoggedIn()) return;
    hasStarted = true;
    SignInAtStart();
}

void AppleSignFlowServiceProvider::SignInAtStart() {
    AppleSignIn& client = AppleSignIn::Current();
    client.credentialsRevoked.Add(this, [] { ForgetUser(); });
    if (!Stored().Has(Consts::APPLE_USER_ID_KEY)) {
        return client.QuickLogin([self = Ref(this)](const std::optional<AppleCredential>& credential) {
            if (self && credential) self->Accept(*credential);
        });
    }
    client.GetCredentialState(Stored().GetText(Consts::APPLE_USER_ID_KEY),
                              [self = Ref(this)](const auto& state) {
                                  using enum AppleCredentialState;
                                  // Forgetting needs only the preferences, so it happens even when
                                  // the provider is gone. A failed query has no state and changes
                                  // nothing.
                                  if (state == Revoked || state == NotFound) ForgetUser();
                                  if (self && state == Authorized) self->UserSignInWithThirdPartyService();
                              });
}

void AppleSignFlowServiceProvider::UserSignOutFromThirdPartyService() {
    throw StateError("Signing out of the operating system's account is not implemented");
}

void AppleSignFlowServiceProvider::UserSignInWithThirdPartyService() {
    AppleSignIn::Current().Login([self = Ref(this)](const std::optional<AppleCredential>& credential) {
        if (!self || !credential) return;
        self->Accept(*credential);
        // A mark of 1 means that progress is being transferred, so the user isn't counted as new.
        const bool isNewUser = Stored().GetInt(AppleLoginHandler::SAVE_TRANSFER_KEY) != 1;
        AnalyticsMessage::Send(std::make_shared<AnalyticsSignIn>(isNewUser));
    });
}

// SignIn goes out as soon as the device's account is known, and once more after the link.
// SignInWithThirdPartyServiceSuccessful follows only a link, so a credential without a token never
// leads to it.
void AppleSignFlowServiceProvider::Accept(const AppleCredential& credential) {
    Stored().SetText(Consts::APPLE_USER_ID_KEY, credential.userId);
    Stored().Save();
    Bus().Broadcast(SignIn{.platform = SignInPlatform::Ios});
    if (credential.identityToken.empty()) return;
    BackendClient::Current().LinkAccount(
        LoginKind::AppleId, credential.identityToken,
        [self = Ref(this)](const BackendClient::Done&) {
            if (!self) return;
            Bus().Broadcast(SignIn{.platform = SignInPlatform::Ios});
            Bus().Broadcast(SignInWithThirdPartyServiceSuccessful{});
        },
        [](const BackendError&) {});
}

}  // namespace Velmora
