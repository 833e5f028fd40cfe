#pragma once

#include "core/messaging/message.h"

namespace Velmora {

enum class SignInPlatform { Null, Ios, Android };

// The player has signed in to the games service of the device.
struct SignIn : BroadcastMessage {
    SignInPlatform platform = SignInPlatform::Null;
};

}  // namespace Velmora
