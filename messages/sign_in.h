#pragma once

#include "core/analytics/analytics_event.h"
#include "core/messaging/message.h"

namespace Velmora {

// To the sign-in flow service.
struct UserThirdPartySignIn : DirectMessage {};
struct GooglePlayServicesSignOut : DirectMessage {};

// Steps of signing in with the games service, for a flow provider that wants to drive them by messages.
// GoogleLoginHandler takes them all by itself, so nobody sends or hears these.
struct ConfigureGooglePlayGameService : DirectMessage {};
struct GooglePlayServiceSignIn : DirectMessage {};
struct BackendSignInWithToGooglePlayGameServices : DirectMessage {};
struct LinkAndroidDeviceWithGoogle : DirectMessage {};
struct ForceLinkAndroidDeviceWithGoogle : DirectMessage {};
struct GetCombinedInfoForSingInUser : DirectMessage {};
struct OpenUserSelectionSavedDataView : DirectMessage {};
struct GoogleServerAuthCodeResponseMessage : ResponseMessage {
    std::string serverAuthCode;
};
struct GoogleServerAuthCodeRequestMessage : RequestMessageFor<GoogleServerAuthCodeResponseMessage> {};

// The account of the operating system has been linked to the player.
struct SignInWithThirdPartyServiceSuccessful : BroadcastMessage {};

struct AnalyticsSignIn : AnalyticsEvent {
    explicit AnalyticsSignIn(bool isNewUser)
        : AnalyticsEvent("signIn", {{"signInType", std::string(isNewUser ? "NewUser" : "SaveTransfer")}}) {}
};

}  // namespace Velmora
