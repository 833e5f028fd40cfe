#pragma once

#include "core/analytics/analytics_event.h"
#include "core/messaging/message.h"

namespace Velmora {

// To the sign-in flow service.
struct UserThirdPartySignIn : DirectMessage {};
struct GooglePlayServicesSignOut : DirectMessage {};

// The account of the operating system has been linked to the player.
struct SignInWithThirdPartyServiceSuccessful : BroadcastMessage {};

struct AnalyticsSignIn : AnalyticsEvent {
    explicit AnalyticsSignIn(bool isNewUser)
        : AnalyticsEvent("signIn", {{"signInType", std::string(isNewUser ? "NewUser" : "SaveTransfer")}}) {}
};

}  // namespace Velmora
