/*
 * Finds out whether there is a connection by pinging an address and waiting a limited time for the
 * answer. One routine repeats this for as long as the monitor lives, and a request from outside
 * can start an extra check in between. Both store the outcome in the same fields, from which
 * UpdateStatus chooses the next address and sends a message when the state has changed.
 */
#include "spare/store/framework/backend/connection_monitor.h"

#include "spare/store/framework/backend/ping_service.h"
#include "spare/store/framework/framework_routine_runner.h"

namespace Velmora {

using namespace ConnectionMonitorData;

namespace {

void LogCheck(std::string_view line) {
    FrameworkDebugTools::LogLowPriority("<color=magenta>{0}</color>", line);
}

}  // namespace

void ConnectionMonitor::OnInitialize() {
    FrameworkDebugTools::LogLowPriority("[ConnectionMonitor] initializing internet connection check system");
    // Has to come before the routine starts: it fills the address list, which is empty until then,
    // and sets the online delay, which is still 0.
    Debug_SetDebugMode(debugMode);
    internetCheckingRoutine = FrameworkRoutineRunner::RunRoutine(CheckForEver());
    MessageRelay::Register<ConnectionEvent>(*this);
    FrameworkDebugTools::LogLowPriority("[ConnectionMonitor] Internet connection check system initialized");
}

// The routines and the relay are detached before the base class takes over, so neither can call
// into the monitor afterwards.
void ConnectionMonitor::DestroySingleton() {
    FrameworkDebugTools::LogLowPriority("[ConnectionMonitor] shutting down internet connection check system");
    internetCheckingRoutine.Stop();
    requestedCheck.Stop();
    MessageRelay::Unregister(*this);
    BaseSingleton::DestroySingleton();
}

void ConnectionMonitor::Debug_SetDebugMode(DebugMode mode) {
    struct Plan {
        std::size_t gap;
        double interval;
    };
    // Indexed by the enum's value, so the rows must stay in the order of DebugMode. Each row gives
    // the number of blank addresses to append and the online delay; a gap of 3 makes a list of 7.
    static constexpr Plan Plans[] = {{0, DEFAULT_SECONDS_TO_WAIT},
                                     {0, DEBUG_SECONDS_TO_WAIT},
                                     {3, DEBUG_SECONDS_TO_WAIT},
                                     {12, DEBUG_SECONDS_TO_WAIT},
                                     {12, DEBUG_SECONDS_TO_WAIT_ALT}};
    const Plan& plan = Plans[static_cast<int>(mode)];
    debugMode = mode;
    addressesToCheck.assign(std::begin(ADDRESSES), std::end(ADDRESSES));
    addressesToCheck.resize(addressesToCheck.size() + plan.gap);
    // The list may have become shorter. Going from 16 entries to 4, an index of 13 becomes 1.
    urlIndex %= addressesToCheck.size();
    hasInternetCheckDelayTime = plan.interval;
}

// More than a plain read: UpdateStatus may move on to another address and send a message to
// listeners.
bool ConnectionMonitor::GetLastInternetConnectionCheckResult() {
    UpdateStatus();
    return hasInternetConnection;
}

void ConnectionMonitor::RequestCheckForInternetConnection(std::function<void()> callback) {
    onExternalCheckDoneAction.Add(std::move(callback));
    if (!isCheckingInternet) requestedCheck = FrameworkRoutineRunner::RunRoutine(Check());
}

void ConnectionMonitor::HandleMessage(RelayMessage message, const RelayData&) {
    if (message == ConnectionEvent::RequestReconnect) RequestCheckForInternetConnection();
}

Routine ConnectionMonitor::CheckForEver() {
    while (true) {
        co_await Check();
        co_await Seconds(GetLastInternetConnectionCheckResult() ? hasInternetCheckDelayTime
                                                                : noInternetCheckDelayTime);
    }
}

Routine ConnectionMonitor::Check() {
    isCheckingInternet = true;
    co_await CheckInternetConnection(addressesToCheck[urlIndex]);
    // Cleared before the callbacks run, so that one which requests another check starts a new one.
    isCheckingInternet = false;
    // An error of a listener must not end the repeating check.
    Guard("connection check", [this] { UpdateStatus(); });
    // Guarded separately, so the waiting callbacks still run if a listener of the status message
    // throws.
    Guard("connection check", [this] { onExternalCheckDoneAction.CallAndClear(); });
}

// The address is taken by value because Debug_SetDebugMode may rebuild the list while this routine
// waits.
Routine ConnectionMonitor::CheckInternetConnection(std::string address) {
    LogCheck("[ConnectionMonitor] Testing internet connection by using address " + address);
    // Shared with the ping's callback, which may run after the timeout has ended this routine; a
    // late answer then sets a flag nobody reads.
    const auto isFinished = std::make_shared<bool>(false);
    PingService::Current().Ping(address, [isFinished] { *isFinished = true; });
    const Clock& clock = Application::Current().GetClock();
    const double deadline = clock.Time() + PING_TIMEOUT_SECONDS;
    do {
        co_await NextFrame();
    } while (!*isFinished && clock.Time() <= deadline);
    hasInternetConnection = *isFinished;
    LogCheck(*isFinished ? "[ConnectionMonitor] connection success"
                         : "[ConnectionMonitor] connection failure");
}

void ConnectionMonitor::UpdateStatus() {
    // While online and not debugging, the address that answered is kept.
    if (!hasInternetConnection || debugMode != DebugMode::Off)
        urlIndex = (urlIndex + 1) % addressesToCheck.size();
    // The new state is stored before the message goes out, so a listener that asks for the status
    // does not trigger it again. Both flags start false, so a failed first check sends nothing.
    if (std::exchange(hadInternetConnectionPreviously, hasInternetConnection) == hasInternetConnection)
        return;
    MessageRelay::Dispatch(hasInternetConnection ? ConnectionEvent::ConnectionEstablished
                                                 : ConnectionEvent::ConnectionLost);
}

}  // namespace Velmora
