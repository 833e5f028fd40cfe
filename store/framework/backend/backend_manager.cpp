/*
 * Passes the game's calls on to the backend and keeps track of the login. Queue() and QueueWrite()
 * wrap a call as a request for the dispatcher; only WritePlayerEvent() goes straight to the
 * service. Login() leads to LoginWithDevice(), whose answer arrives in OnLoginSuccess() or
 * OnLoginFailure(). After a failure the login is either queued again or waits for the connection
 * message that HandleMessage() receives.
 */
#include "store/framework/backend/backend_manager.h"

#include "engine/device/device.h"
#include "store/framework/backend/connection_monitor.h"
#include "store/framework/backend/error_report.h"
#include "store/framework/backend/social_platform.h"

namespace Velmora {

namespace {
constexpr bool Forced = true, Unforced = false;
}

// Parameters and Arguments are separate packs because a service method may take references where
// the request keeps values. The arguments are stored in a tuple, so a waiting request doesn't
// depend on the caller's objects.
template <class Service, class Result, class... Parameters, class... Arguments>
void BackendManager::Queue(bool force, OnSuccess<Result> success, OnFailure failure,
                           void (Service::*call)(Parameters...), Arguments... arguments) {
    using Request = std::tuple<Arguments...>;
    // Unpacks the tuple in front of the two callbacks: RemoveFromInventory("x", 2) becomes
    // ConsumeItem("x", 2, success, failure). Current() is asked when the request runs, not when it
    // is queued.
    const auto endpoint = [call](const Request& request, OnSuccess<Result> success, OnFailure failure) {
        std::apply([&](const auto&... given) { (Service::Current().*call)(given..., success, failure); },
                   request);
    };
    dispatcher.Enqueue(
        std::make_unique<BackendRequestContainer<Request, Result>>(Request(std::move(arguments)...), endpoint,
                                                                   std::move(success), std::move(failure)),
        force);
}

void BackendManager::QueueWrite(UserDataWrite write, OnDone success, OnFailure failure) {
    const auto endpoint = [](const UserDataWrite& request, OnDone success, OnFailure failure) {
        // The permission chooses the service: Public goes to BackendExtras, anything else to
        // BackendClient.
        if (request.permission == UserDataPermission::Public)
            BackendExtras::Current().UpdatePublicUserData({.data = request.data}, success, failure);
        else
            BackendClient::Current().UpdateUserData({.data = request.data}, success, failure);
    };
    dispatcher.Enqueue(std::make_unique<UserDataWriteContainer>(
        std::move(write), endpoint, std::move(success), std::move(failure), true));
}

bool BackendManager::IsLoggedIn() const {
    return BackendClient::Current().IsLoggedIn();
}

std::string BackendManager::TitleId() const {
    return BackendClient::Current().TitleId();
}

std::string BackendManager::GetPlayerUid() const {
    // While playerUid is empty, the device's identifier takes its place. LoginWithDevice() uses
    // the result as its credential.
    return playerUid.empty() ? Application::Current().Get<Device>().identifier : playerUid;
}

void BackendManager::Login() {
    const SocialPlatformManager& social = SocialPlatformManager::Instance();
    // A social login that is under way or done takes precedence, so no device login is started
    // beside it.
    if (!social.IsAttemptingLogin() && !social.IsLoggedIn()) LoginWithDevice();
}

void BackendManager::LoginWithDevice() {
    // Only an existing device login ends the call here; a login by another root is replaced.
    if (IsLoggedIn() && loginRoot == LoginRoot::device) return;
    // Cleared so that the id of an earlier login isn't taken for the current one while the answer
    // is awaited.
    backendId.clear();
    loginRoot = LoginRoot::device;
    const Device& device = Application::Current().Get<Device>();
    const LoginQuery query{.kind = LoginKind::AndroidDeviceId,
                           .credential = GetPlayerUid(),
                           .deviceModel = device.model,
                           .operatingSystem = device.operatingSystem,
                           .createAccount = true,
                           .info = {.getUserAccountInfo = true, .getUserData = true}};
    // The callbacks hold a bare `this` and may be called after the manager is gone, so they ask
    // isAlive before they touch it.
    const Ref<Tracked> isAlive = &life;
    const OnSuccess<LoginResult> success = [this, isAlive](const LoginResult& result) {
        if (isAlive) OnLoginSuccess(result);
    };
    const OnFailure failure = [this, isAlive](const BackendError& error) {
        if (isAlive) OnLoginFailure(error);
    };
    Queue(Forced, success, failure, &BackendClient::Login, query);
}

void BackendManager::OnLoginSuccess(const LoginResult& result) {
    // The results are stored before LoginSuccess() is called, so that whatever it sets off can
    // already read them.
    backendId = result.playerId;
    isNewPlayer = result.newlyCreated;
    initialValues = BackendExtras::Current().InventoryAtLogin();
    LoginSuccess();
}

void BackendManager::OnLoginFailure(const BackendError& error) {
    FrameworkDebugTools::Log(GenerateErrorReport(error));
    LoginFailure();
    // With a connection, the login is queued again at once. Without one another try would fail
    // too, so the manager registers for connection events and waits.
    if (ConnectionMonitor::Instance().GetLastInternetConnectionCheckResult()) {
        FrameworkDebugTools::LogError("The login went wrong: {0}", GenerateErrorReport(error));
        LoginWithDevice();
    } else {
        FrameworkDebugTools::LogError("The backend cannot be reached without an internet connection");
        MessageRelay::Register<ConnectionEvent>(*this);
    }
}

void BackendManager::HandleMessage(RelayMessage message, const RelayData&) {
    // Other connection events are ignored and leave the registration in place.
    if (message != ConnectionEvent::ConnectionEstablished) return;
    // Unregistering first lets one message start one login, and a further failure can register
    // again. Login() is called rather than LoginWithDevice(), as a social login may have begun in
    // the meantime.
    MessageRelay::Unregister<ConnectionEvent>(*this);
    Login();
}

void BackendManager::GetTitleKeys(const Names& keys, OnSuccess<BackendTexts> success, OnFailure failure) {
    Queue(Unforced, success, failure, &BackendClient::GetTitleData, keys);
}

void BackendManager::GetDatabaseFiles(const Names& dbFileNames, OnSuccess<BackendTexts> success,
                                      OnFailure failure) {
    // Database files are kept in the title data under their names, so fetching them is the same
    // request as for other keys.
    GetTitleKeys(dbFileNames, success, failure);
}

void BackendManager::GetMessageOfTheDay(OnSuccess<std::vector<TitleNewsItem>> success, OnFailure failure) {
    // Without arguments the tuple is empty, and the service gets only the two callbacks.
    Queue(Unforced, success, failure, &BackendExtras::GetTitleNews);
}

void BackendManager::UploadSavefile(const std::string& saveFilename, const std::string& jsonString) {
    UploadSaveFiles({{saveFilename, jsonString}}, UserDataPermission::Private);
}

void BackendManager::UploadSaveFiles(const BackendTexts& saveDataMap, UserDataPermission permission) {
    // There is no success callback and a failure is only logged, so the caller learns of neither.
    QueueWrite({saveDataMap, permission}, nullptr, [](const BackendError& error) {
        FrameworkDebugTools::LogError("Savefile failed to upload!\n" + GenerateErrorReport(error));
    });
}

void BackendManager::GetSaveFiles(const Names& saveNames, OnSuccess<BackendTexts> success,
                                  OnFailure failure) {
    Queue(Unforced, success, failure, &BackendClient::GetUserData, saveNames);
}

void BackendManager::DeleteSaveFiles(const Names& saveNames, OnDone success, OnFailure failure) {
    // A deletion takes the same way through QueueWrite() as an upload, with the permission that
    // UserDataWrite starts out with.
    UserDataWrite write;
    for (const std::string& name : saveNames) write.data[name] = "";
    QueueWrite(std::move(write), success, failure);
}

void BackendManager::GetUserInventory(OnSuccess<BackendInventory> success, OnFailure failure) {
    Queue(Unforced, success, failure, &BackendExtras::GetUserInventory);
}

void BackendManager::GetCatalog(OnSuccess<Names> success, OnFailure failure) {
    Queue(Unforced, success, failure, &BackendClient::GetCatalogItems, std::string());
}

void BackendManager::GetStoreItems(OnSuccess<Names> success, OnFailure failure) {
    // StoreID is turned into a std::string so that the request holds its own text.
    Queue(Unforced, success, failure, &BackendClient::GetStoreItems, std::string(), std::string(StoreID));
}

void BackendManager::RemoveFromInventory(const std::string& itemInstanceId, int consumeCount, OnDone success,
                                         OnFailure failure) {
    Queue(Unforced, success, failure, &BackendExtras::ConsumeItem, itemInstanceId, consumeCount);
}

void BackendManager::GetBackendIdsFromFacebookIds(const Names& facebookIds, OnSuccess<BackendTexts> success,
                                                  OnFailure failure) {
    Queue(Forced, success, failure, &BackendExtras::GetPlayerIdsFromFacebookIds, facebookIds);
}

void BackendManager::LinkFacebookAcount(const std::string& tokenId, bool forceLink, OnDone success,
                                        OnFailure failure) {
    // Forced is meant for the dispatcher, while forceLink is an argument of the service; the two
    // are independent.
    Queue(Forced, success, failure, &BackendExtras::LinkFacebookAccount, tokenId, forceLink);
}

void BackendManager::UnlinkFacebookAcount(OnDone success, OnFailure failure) {
    Queue(Forced, success, failure, &BackendExtras::UnlinkFacebookAccount);
}

void BackendManager::UnlinkPlatformId(const std::string& deviceId, OnDone success, OnFailure failure) {
    // The same kind of login as in LoginWithDevice(), so deviceId has to be a credential that was
    // used there.
    Queue(Forced, success, failure, &BackendExtras::UnlinkLogin, LoginKind::AndroidDeviceId, deviceId);
}

void BackendManager::WritePlayerEvent(const std::string& eventName, const PlayerEventBody& body,
                                      OnDone success, OnFailure failure) {
    // Since this doesn't pass through the dispatcher, an event has no fixed order relative to the
    // queued requests.
    BackendExtras::Current().WritePlayerEvent(eventName, body, success, failure);
}

void BackendManager::GetPlayerStatistic(const Names& statisticNames, OnSuccess<PlayerStatistics> success,
                                        OnFailure failure) {
    Queue(Unforced, success, failure, &BackendExtras::GetPlayerStatistics, statisticNames);
}

void BackendManager::WritePlayerStatistics(const PlayerStatistics& statistics, OnDone success,
                                           OnFailure failure) {
    Queue(Unforced, success, failure, &BackendExtras::UpdatePlayerStatistics, statistics);
}

}  // namespace Velmora
