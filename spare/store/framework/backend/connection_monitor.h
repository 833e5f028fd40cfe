#pragma once

#include "engine/routine/routine.h"
#include "spare/store/framework/callbacks.h"
#include "spare/store/framework/message_relay.h"

namespace Velmora {

enum class ConnectionEvent {
    ConnectionEstablished,
    ConnectionLost,
    RequestReconnect,
    BackendDetectedDisconnect
};

namespace ConnectionMonitorData {
inline constexpr std::string_view BACKEND = "127.0.0.1";  // the local one
inline constexpr std::string_view GOOGLE = "8.8.8.8";
inline constexpr std::string_view CLOUDFLARE_DNS = "1.1.1.1";
inline constexpr std::string_view OPENDNS = "208.67.222.222";
inline constexpr std::string_view ADDRESSES[] = {BACKEND, GOOGLE, CLOUDFLARE_DNS, OPENDNS};
inline constexpr double DEFAULT_SECONDS_TO_WAIT = 90;
inline constexpr double DEBUG_SECONDS_TO_WAIT = 2;
inline constexpr double DEBUG_SECONDS_TO_WAIT_ALT = 5;
inline constexpr double CONNECTION_LOST_CHECK_TIME = 10;
inline constexpr double PING_TIMEOUT_SECONDS = 2;
}  // namespace ConnectionMonitorData

// Pings one address after another, from its first use on, and tells the relay when the answer changes.
class ConnectionMonitor : public BaseSingleton<ConnectionMonitor>, public IMessageObserver {
public:
    // The modes with disconnects put addresses into the list that nobody answers.
    enum class DebugMode {
        Off,
        NormalFastCycling,
        ShortDisconnectsFastCycling,
        LongDisconnectsFastCycling,
        LongDisconnectsMediumCycling
    };

    bool GetLastInternetConnectionCheckResult();
    // The callback runs at the end of the check under way, or of a new one.
    void RequestCheckForInternetConnection(std::function<void()> callback = {});
    bool IsCheckingInternet() const { return isCheckingInternet; }

    void SetOnlineCheckTimeInterval(double seconds) { hasInternetCheckDelayTime = seconds; }
    void SetOfflineCheckTimeInterval(double seconds) { noInternetCheckDelayTime = seconds; }
    void Debug_SetDebugMode(DebugMode mode);

    void HandleMessage(RelayMessage message, const RelayData& data) override;
    void DestroySingleton() override;

private:
    void OnInitialize() override;
    Routine CheckForEver();
    Routine Check();
    Routine CheckInternetConnection(std::string address);
    void UpdateStatus();

    DebugMode debugMode = DebugMode::Off;
    std::vector<std::string> addressesToCheck;
    std::size_t urlIndex = 0;
    double hasInternetCheckDelayTime = 0;
    double noInternetCheckDelayTime = ConnectionMonitorData::CONNECTION_LOST_CHECK_TIME;
    RoutineHandle internetCheckingRoutine, requestedCheck;
    PendingCallbacks<> onExternalCheckDoneAction;
    bool hasInternetConnection = false;
    bool hadInternetConnectionPreviously = false;
    bool isCheckingInternet = false;
};

}  // namespace Velmora
