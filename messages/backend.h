#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "core/messaging/message.h"
#include "engine/base/date_time.h"

namespace Velmora {

// What the game hears of its backend: the login, and the switches and limits that come with it.

enum class BackendDataStatus : std::int32_t;  // services/backend/data/backend_data_status.h

struct EnvironmentDetails {
    std::string name;  // "Live"
};

struct IPlayerInformations {
    std::string playerId;  // empty before a login
    std::string titleId;
    EnvironmentDetails environment;

protected:
    ~IPlayerInformations() = default;
};

// --- login ---

struct PlayerLoggedIn : BroadcastMessage, IPlayerInformations {
    bool isNewPlayer = false;
};

enum class FailureReason {
    LoginFailed,                    // no answer, or a refusal
    ServerUnavailable,              // closed for now
    LocalVersionBelowServerVersion  // the player needs a newer version of the game
};

struct LoginFailed : BroadcastMessage {
    FailureReason reason = FailureReason::LoginFailed;
    DateTime estimatedRetryTime;           // local
    std::function<void()> dialogCallback;  // what the dialog's button does; without it there is none
};

// The player has signed in with his account at the maker of his device.
enum class SignInPlatform { Null, Ios, Android };
struct SignIn : BroadcastMessage {
    SignInPlatform platform = SignInPlatform::Null;
};

// Who is playing. Answered at any time.
struct BackendPlayerInfoResponse : ResponseMessage, IPlayerInformations {};
struct BackendPlayerInfoRequest : RequestMessageFor<BackendPlayerInfoResponse> {};

// --- switches ---

struct KillSwitch {
    std::string feature;
    bool active = false;  // whether players can use it

    bool operator==(const KillSwitch&) const = default;
};

struct KillSwitchStatusesBroadcast : BroadcastMessage {
    std::vector<KillSwitch> killSwitches;
};

struct OverrideFeatureKillSwitch : BroadcastMessage {
    KillSwitch killSwitch;
};

// Not answered for a feature that has no switch.
struct FeatureAvailabilityResponse : ResponseMessage {
    std::string featureName;
    bool isAvailable = false;
};
struct FeatureAvailabilityRequest : RequestMessageFor<FeatureAvailabilityResponse> {
    std::string featureName;
};

// --- limits and settings ---

struct OrvaneDisplayDoubleRewardsPopupDataSetup : DirectMessage {
    bool displayDoubleRewardsPopup = false;
};

struct InterstitialsMaxConsecutiveCountDataSetup : DirectMessage {
    int maxConsecutiveInterstitialCount = 0;
};

struct PerformanceProfilerSettingsBroadcast : BroadcastMessage {
    float userSampler = 0;  // the share of players who take part, 0 to 1
    std::vector<std::string> benchMarks;
};

// --- work under way ---

// An upload or a download has ended.
struct BackendOperationStatusBroadcast : BroadcastMessage {
    BackendDataStatus status{};  // NeedUpload or NeedDownload
    bool wasSuccess = false;
};

// Around whatever the player has to wait for.
struct OpenBackendLoadingView : BroadcastMessage {};
struct CloseBackendLoadingView : BroadcastMessage {};

struct UpdatePlayerTokenCount : DirectMessage {
    int playerTokenCount = 0;
};

}  // namespace Velmora
