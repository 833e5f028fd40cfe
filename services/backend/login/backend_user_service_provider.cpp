/*
 * Runs the login from the first request to the verdict. Login starts it, ChooseHandler picks the
 * way in, and the handler's callbacks lead to success, failure or a new try, while OnUpdate
 * watches for answers that don't come. A successful answer goes through Judge, which accepts it,
 * refuses it or asks for a second login with Google. Both outcomes are broadcast by the Finalize
 * methods. The manipulators are shared by all attempts and hold the data that the later steps
 * read.
 */
#include "services/backend/login/backend_user_service_provider.h"

#include "core/analytics/analytics_message.h"
#include "core/constants/consts.h"
#include "core/log/debug_tools.h"
#include "core/synchronization/synchronization_messages.h"
#include "core/util/version.h"
#include "data/save/local_save_service_provider.h"
#include "engine/device/device.h"
#include "engine/files/preferences.h"
#include "services/analytics/attribution_events.h"
#include "services/backend/backend_time_service_provider.h"
#include "services/backend/backend_work_service_provider.h"
#include "services/backend/data/metadata_manipulator.h"
#include "services/backend/data/resource_manipulator.h"
#include "services/backend/requests/backend_request.h"
#include "services/backend/save/backend_save_service_provider.h"
#include "services/backend/save/save_data_manipulator.h"

namespace Velmora {

namespace {

// What loading knows the request by.
struct ILoginRequest {};

double Now() {
    return Application::Current().GetClock().RealTime();
}

}  // namespace

// A version that can't be read, on either side, lets the player in. Only two readable ones are
// compared: 1.4.0 against a minimum of 1.5.0 gives false.
bool IsVersionAboveMinVersion(const LoadingMetadataPayload& metadata) {
    const std::string& local = Application::Current().Get<Device>().appVersion;
    const auto version = Version::Parse(local), minimum = Version::Parse(metadata.androidMinVersion);
    if (!version || !minimum || *version >= *minimum) return true;
    DebugTools::LogError("Local version of the app ({0}) is below the server min version ({1})", local,
                         metadata.androidMinVersion);
    return false;
}

// --- life ---

void BackendUserServiceProvider::OnCreated() {
    backendDataManipulators = {std::make_shared<PerformanceProfilerSettingsManipulator>(),
                               std::make_shared<MetadataManipulator>(),
                               std::make_shared<DatabaseManipulator>(),
                               std::make_shared<LocalizationManipulator>(),
                               std::make_shared<SegmentedSettingsManipulator>(),
                               std::make_shared<SaveDataManipulator>(),
                               std::make_shared<MinigameDataManipulator>()};
    Register();
    Object().Add<BackendWorkServiceProvider>();
}

void BackendUserServiceProvider::OnUpdate() {
    WatchLogin();
}

void BackendUserServiceProvider::OnDestroyed() {
    // The callbacks given to the handler hold a bare this, so it is cancelled before this object
    // goes.
    if (handler) handler->Cancel();
}

void BackendUserServiceProvider::OnSoftRestart() {
    if (handler) handler->Cancel();
    StopWatching();
    BackendClient::Current().ForgetAllCredentials();
    BackendRequestManager::Instance().ClearQueue();
    // ChooseHandler takes a logged-in player as known, which mustn't carry over to the next one.
    isLoggedIn = false;
    playerId.clear();
    // The next login may be another player's.
    if (const auto local = LocalSaveManagerServiceProvider::ExistingInstance()) local->ClearAndRestart();
    if (saveProvider) saveProvider->Object().Destroy();
}

void BackendUserServiceProvider::OnPlayerInfoRequest(const BackendPlayerInfoRequest& request) {
    const auto response = request.GetResponse();
    response->playerId = playerId;
    response->titleId = BackendClient::Current().TitleId();
    response->environment.name = BackendClient::Current().EnvironmentName();
    Send(response);
}

// --- the request ---

void BackendUserServiceProvider::Login(std::function<void(const PlayerInfoPayload&)> onPayload,
                                       std::function<void()> onAccepted) {
    // Both callbacks are kept, since repeated requests end in the same success path and need them
    // again.
    payloadHandler = std::move(onPayload);
    acceptedHandler = std::move(onAccepted);
    numberOfAttempts = 0;
    TaskLoadingMessage::SendStatusUpdate<BackendUserServiceProvider, ILoginRequest>(
        LoadingTrackingStatus::StartedLoading);
    SendLoginRequest();
}

void BackendUserServiceProvider::ReportRequestFinished() {
    TaskLoadingMessage::SendStatusUpdate<BackendUserServiceProvider, ILoginRequest>(
        LoadingTrackingStatus::Finished);
}

std::shared_ptr<LoginHandler> BackendUserServiceProvider::ChooseHandler() {
    isDeviceLogin = false;
    const DevicePlatform platform = Application::Current().Get<Device>().platform;
    if (platform == DevicePlatform::Desktop) return std::make_shared<CustomLoginHandler>();

    const Preferences& preferences = Application::Current().Get<Preferences>();
    // Judge sets isLoggedIn before it asks for the second login, so a device login counts as known
    // here even when no linked account is stored.
    const bool isKnown = isLoggedIn || preferences.Has(platform == DevicePlatform::Android
                                                           ? Consts::PLAYER_ACCOUNT_LINKED_WITH_GOOGLE
                                                           : Consts::APPLE_USER_ID_KEY);
    if (GoogleLoginHandler::IsLoginWanted() && preferences.Has(Consts::DEVICE_LOGIN_COMPLETED) && isKnown) {
        return std::make_shared<GoogleLoginHandler>();
    }
    // Only this way in sets the flag. Judge reads it to decide whether a Google login should
    // follow, and a Google login that left it true would be sent round again.
    isDeviceLogin = true;
    return std::make_shared<AndroidLoginHandler>();
}

void BackendUserServiceProvider::SendLoginRequest() {
    // One handler at a time: the earlier attempt is cancelled before its replacement is chosen.
    if (handler) handler->Cancel();
    loginRequestSentTime.reset();  // the games service signs in first, and the request comes after that
    handler = ChooseHandler();
    handler->Login(backendDataManipulators,
                   {.success = [this](const LoginResult& result) { OnLoginSuccess(result); },
                    .failure = [this](const BackendError&) { OnLoginFailure(); },
                    .cancel = [this] { OnLoginCancel(); },
                    .requestCreated = [this] { loginRequestSentTime = Now(); }});
}

void BackendUserServiceProvider::StopWatching() {
    loginRequestSentTime.reset();
    numberOfAttempts = 0;
}

// Answers get lost. The player mustn't sit before the loading screen for ever.
void BackendUserServiceProvider::WatchLogin() {
    // Without a sent time there is nothing to wait for, so the time spent in the sign-in before
    // the request doesn't count.
    if (!loginRequestSentTime || Now() - *loginRequestSentTime < LOGIN_PROCESS_WAITING_TIME) return;
    BackendRequestManager::Instance().ClearQueue();
    // The first request isn't counted. With a maximum of 2 there would be three requests, the
    // first and two repeats, before the login fails.
    if (numberOfAttempts < LOGIN_ATTEMPT_MAX) {
        ++numberOfAttempts;
        SendLoginRequest();
    } else {
        // The handler exists here, as only its requestCreated callback sets the time checked
        // above.
        handler->Cancel();
        DebugTools::LogError("The backend doesn't answer");
        OnLoginFailure();
    }
}

void BackendUserServiceProvider::OnLoginFailure() {
    StopWatching();
    ReportRequestFinished();
    // Cleared before FinalizeFailedLogin, which puts the id into its analytics event.
    playerId.clear();
    FinalizeFailedLogin(FailureReason::LoginFailed);
}

void BackendUserServiceProvider::OnLoginCancel() {
    // This also sets the attempts back to 0, so a cancelled login starts with a full count.
    StopWatching();
    ApplyRetryLimit();
    SendLoginRequest();
}

// --- what it brought ---

void BackendUserServiceProvider::OnLoginSuccess(const LoginResult& result) {
    // The watch ends first; otherwise a later update could take the answered request for a lost
    // one and send it again.
    StopWatching();
    playerId = result.playerId;
    DEV_LOG(this, Format("Logged in as {0}{1}", playerId, result.newlyCreated ? ", who is new" : ""));
    // Comes before the verdict, so the payload is handed on even if the login is then refused, and
    // once more after a second login.
    if (payloadHandler) payloadHandler(result.info);
    ApplyRetryLimit();
    if (const auto& settings = Get<PerformanceProfilerSettingsManipulator>()->Payload()) {
        auto broadcast = Create<PerformanceProfilerSettingsBroadcast>();
        broadcast->userSampler = settings->userSample;
        broadcast->benchMarks = settings->benchMarks;
        Broadcast(broadcast);
    }
    // A second login leaves early and keeps the loading task open. Accepted and refused logins
    // both go on to report it finished.
    if (Judge(result) == Verdict::GoesOn) return SendLoginRequest();
    SendSynchronizationData();
    ReportRequestFinished();
}

BackendUserServiceProvider::Verdict BackendUserServiceProvider::Judge(const LoginResult& result) {
    const auto& metadata = Get<MetadataManipulator>()->Payload();
    if (!metadata) DebugTools::LogError("Could not get LoadingMetadata title data value");
    // Without readable metadata nobody can tell whether the game is open, so that counts as
    // closed.
    if (!metadata || metadata->androidKillSwitch) {
        FinalizeFailedLogin(FailureReason::ServerUnavailable);
        return Verdict::Refused;
    }
    isLoggedIn = true;
    // The version check waits for the second login, whose answer comes through here again with
    // isDeviceLogin false.
    if (isDeviceLogin && GoogleLoginHandler::IsLoginWanted()) return Verdict::GoesOn;
    if (!IsVersionAboveMinVersion(*metadata)) {
        // The address is copied into the callback, which may run long after this payload has been
        // replaced.
        FinalizeFailedLogin(FailureReason::LocalVersionBelowServerVersion, [url = metadata->androidStoreUrl] {
            Application::Current().Get<Device>().OpenAddress(url);
        });
        return Verdict::Refused;
    }
    FinalizeSuccessfulLogin(result.newlyCreated);
    return Verdict::Accepted;
}

void BackendUserServiceProvider::ApplyRetryLimit() {
    if (const auto& metadata = Get<MetadataManipulator>()->Payload()) {
        BackendRequestManager::Instance().SetMaxRetryCount(metadata->backendRequestRetryLimit);
    }
}

void BackendUserServiceProvider::SendSynchronizationData() {
    const auto& metadata = Get<MetadataManipulator>()->Payload();
    // After a refusal for missing metadata there is nothing to send.
    if (!metadata) return;
    Send(SynchronizationDataSetup{.inBackgroundMaxTime = metadata->inBackgroundMaxTime});
    Send(OrvaneDisplayDoubleRewardsPopupDataSetup{.displayDoubleRewardsPopup =
                                                      metadata->displayOrvaneDoubleRewardsPopup});
    Send(InterstitialsMaxConsecutiveCountDataSetup{.maxConsecutiveInterstitialCount =
                                                       metadata->maxConsecutiveInterstitialCount});
    Broadcast(KillSwitchStatusesBroadcast{.killSwitches = metadata->killSwitches});
}

// --- the end of it ---

void BackendUserServiceProvider::FinalizeSuccessfulLogin(bool isNewPlayer) {
    SendStatusUpdate(LoadingTrackingStatus::Finished);
    std::make_shared<BackendTimeServiceProvider>()->Startup();
    // A repeated login replaces the save provider; the old object is told to go before the new one
    // is created.
    if (saveProvider) saveProvider->Object().Destroy();
    SceneObject& child =
        Application::Current().GetWorld().Create(TypeName<BackendSaveServiceProvider>(), &Object());
    saveProvider = &child.Add<BackendSaveServiceProvider>();
    // The provider gets its manipulators before PlayerLoggedIn goes out, so listeners don't meet
    // it half set up.
    saveProvider->SetManipulators(Get<MetadataManipulator>(), Get<SaveDataManipulator>());

    auto loggedIn = Create<PlayerLoggedIn>();
    loggedIn->playerId = playerId;
    loggedIn->titleId = BackendClient::Current().TitleId();
    loggedIn->environment.name = BackendClient::Current().EnvironmentName();
    loggedIn->isNewPlayer = isNewPlayer;
    Broadcast(loggedIn);
    AnalyticsMessage::Send(Communicator(), std::make_shared<AttributionLogin>(playerId, isNewPlayer));
    if (acceptedHandler) acceptedHandler();
}

void BackendUserServiceProvider::FinalizeFailedLogin(FailureReason reason,
                                                     std::function<void()> dialogCallback) {
    // Takes back what Judge may have set already, as when the version turns out too old.
    isLoggedIn = false;
    SendStatusUpdate(LoadingTrackingStatus::Finished);
    const DateTime now = DateTime(Application::Current().GetClock().UtcTicks(), DateTimeKind::Utc).ToLocal();
    auto failed = Create<LoginFailed>();
    failed->reason = reason;
    // The start of the next local day: a failure on Tuesday at 15:30 names Wednesday at 00:00.
    failed->estimatedRetryTime = now.Date().AddDays(1);
    failed->dialogCallback = std::move(dialogCallback);
    Broadcast(failed);
    // The id is empty after a failed request, but still filled when Judge refused the player.
    AnalyticsMessage::Send(std::make_shared<AttributionLogin>(playerId, false));
}

}  // namespace Velmora
