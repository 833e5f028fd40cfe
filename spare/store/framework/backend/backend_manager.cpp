/*
 * Turns the framework's backend calls into request objects and hands them to the dispatcher, which
 * decides when each one leaves. A request keeps copies of its arguments and callbacks, and finds
 * the service to call only when it is sent. Writes of user data take a path of their own, so that
 * the dispatcher can merge and split them. Login results come back to the manager, which stores
 * them, raises an event and, after a failure, either logs in again or waits for the connection
 * monitor to announce a connection. Player events skip the queue.
 */
#include "spare/store/framework/backend/backend_manager.h"

#include "engine/device/device.h"
#include "spare/store/framework/backend/connection_monitor.h"
#include "spare/store/framework/backend/error_report.h"
#include "spare/store/framework/backend/social_platform.h"

namespace Velmora {

// Result is deduced from the success callback and Service from the member pointer, so one template
// serves both BackendClient and BackendExtras. The member must take the stored arguments first and
// then the success and failure callbacks, as the endpoint passes them in that order.
template <class Service, class Result, class... Parameters, class... Arguments>
void BackendManager::Queue(Sending sending, OnSuccess<Result> success, OnFailure failure,
                           void (Service::*call)(Parameters...), Arguments... arguments) {
    using Request = std::tuple<Arguments...>;
    // Captures only the member pointer and the sending options by value. The arguments come back
    // in through request, which the container owns, so nothing refers to the caller's variables by
    // the time the request leaves.
    const auto endpoint = [call, sending](const Request& request, OnSuccess<Result> success,
                                          OnFailure failure) {
        // The options count for the next call, so they are set here at sending time. Set at
        // queueing time, they could end up on another request that leaves earlier.
        BackendExtras::Current().SetOptionsOfNextCall(sending.options);
        std::apply([&](const auto&... given) { (Service::Current().*call)(given..., success, failure); },
                   request);
    };
    dispatcher.Enqueue(
        std::make_unique<BackendRequestContainer<Request, Result>>(Request(std::move(arguments)...), endpoint,
                                                                   std::move(success), std::move(failure)),
        sending.force);
}

// Builds a UserDataWriteContainer, the type that SplitRequest and UpdateRequest look for, and
// marks it updateable; a write sent through Queue would be neither merged nor split. Data and
// permission are read from the request when it is sent, because its keys may have changed while it
// waited.
void BackendManager::QueueWrite(UserDataWrite write, OnDone success, OnFailure failure,
                                const BackendCallOptions& options) {
    const auto endpoint = [options](const UserDataWrite& request, OnDone success, OnFailure failure) {
        BackendExtras::Current().SetOptionsOfNextCall(options);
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
    return playerUid.empty() ? Application::Current().Get<Device>().identifier : playerUid;
}

// Does nothing while a social login is under way or done, so the device login does not compete
// with it. The retry in OnLoginFailure calls LoginWithDevice directly and skips this test; the one
// after a reconnect comes through here.
void BackendManager::Login() {
    const SocialPlatformManager& social = SocialPlatformManager::Instance();
    if (!social.IsAttemptingLogin() && !social.IsLoggedIn()) LoginWithDevice();
}

void BackendManager::LoginWithDevice() {
    // The client is shared with the game, so a login made there also ends the attempt here,
    // without a LoginSuccess event and without filling backendId.
    if (IsLoggedIn() && loginRoot == LoginRoot::device) return;
    backendId.clear();
    LoginWithAndroidDeviceId();
}

// The uid is read now, not when the request leaves, so a later SetPlayerUid does not affect a
// login already queued. With createAccount set, an unknown uid gets a new account, which
// OnLoginSuccess then reports through isNewPlayer.
void BackendManager::LoginWith(LoginKind kind) {
    LoginQuery query{.kind = kind,
                     .credential = GetPlayerUid(),
                     .createAccount = true,
                     .info = {.getUserAccountInfo = true, .getUserData = true}};
    if (kind != LoginKind::CustomId) {
        loginRoot = LoginRoot::device;
        const Device& device = Application::Current().Get<Device>();
        query.deviceModel = device.model;
        query.operatingSystem = device.operatingSystem;
    }
    // The answer may arrive after this manager is gone. Both callbacks capture raw this, so they
    // test the reference to life before touching any member.
    const Ref<Tracked> isAlive = &life;
    const OnSuccess<LoginResult> success = [this, isAlive](const LoginResult& result) {
        if (isAlive) OnLoginSuccess(result);
    };
    const OnFailure failure = [this, isAlive](const BackendError& error) {
        if (isAlive) OnLoginFailure(error);
    };
    // Forced, so that a login can leave while the dispatcher is paused.
    Queue({.force = true}, success, failure, &BackendClient::Login, query);
}

// The order of the tests sets the priority: an account linked to an Android device and to Facebook
// gives "android". With no device link and hasFacebook false, the result is the text "Couldn't
// detect type", so callers must expect a fourth value.
std::string_view BackendManager::GetAccountType(const std::vector<LinkedAccount>& links, bool hasFacebook) {
    if (std::ranges::count(links, LoginKind::AndroidDeviceId, &LinkedAccount::kind) > 0) return "android";
    if (std::ranges::count(links, LoginKind::IOSDeviceId, &LinkedAccount::kind) > 0) return "ios";
    return hasFacebook ? "facebook" : "Couldn't detect type";
}

// All three values are stored before the event is raised, so listeners of LoginSuccess can already
// read the id, the new-player flag and the initial inventory of this login.
void BackendManager::OnLoginSuccess(const LoginResult& result) {
    backendId = result.playerId;
    isNewPlayer = result.newlyCreated;
    initialValues = BackendExtras::Current().InventoryAtLogin();
    LoginSuccess();
}

// LoginFailure is raised for every failed attempt, before the next one is arranged, so listeners
// may hear it many times before one login succeeds.
void BackendManager::OnLoginFailure(const BackendError& error) {
    FrameworkDebugTools::Log(GenerateErrorReport(error));
    LoginFailure();
    // The monitor reports no connection until one of its pings has been answered, so a failure
    // before that takes the waiting branch even if the network works.
    if (ConnectionMonitor::Instance().GetLastInternetConnectionCheckResult()) {
        FrameworkDebugTools::LogError("The login went wrong: {0}", GenerateErrorReport(error));
        LoginWithDevice();
    } else {
        FrameworkDebugTools::LogError("The backend cannot be reached without an internet connection");
        MessageRelay::Register<ConnectionEvent>(*this);
    }
}

void BackendManager::HandleMessage(RelayMessage message, const RelayData&) {
    if (message != ConnectionEvent::ConnectionEstablished) return;
    // Unregistering first makes this a single wake-up. If the new login fails without a
    // connection, OnLoginFailure registers again.
    MessageRelay::Unregister<ConnectionEvent>(*this);
    Login();
}

void BackendManager::GetTitleKeys(const Names& keys, OnSuccess<BackendTexts> success, OnFailure failure) {
    Queue({}, success, failure, &BackendClient::GetTitleData, keys);
}

// Reads the same title data as GetTitleKeys; the difference is that the caller can attach options.
void BackendManager::GetDatabaseFiles(const Names& dbFileNames, OnSuccess<BackendTexts> success,
                                      OnFailure failure, const BackendCallOptions& options) {
    Queue({.options = options}, success, failure, &BackendClient::GetTitleData, dbFileNames);
}

void BackendManager::GetMessageOfTheDay(OnSuccess<std::vector<TitleNewsItem>> success, OnFailure failure,
                                        const BackendCallOptions& options) {
    Queue({.options = options}, success, failure, &BackendExtras::GetTitleNews);
}

void BackendManager::UploadSavefile(const std::string& saveFilename, const std::string& jsonString) {
    UploadSaveFiles({{saveFilename, jsonString}}, UserDataPermission::Private);
}

// The null success callback is replaced with an empty one by the container. A failure is only
// logged, so the caller does not learn that the upload was lost.
void BackendManager::UploadSaveFiles(const BackendTexts& saveDataMap, UserDataPermission permission) {
    QueueWrite({saveDataMap, permission}, nullptr, [](const BackendError& error) {
        FrameworkDebugTools::LogError("Savefile failed to upload!\n" + GenerateErrorReport(error));
    });
}

void BackendManager::GetSaveFiles(const Names& saveNames, OnSuccess<BackendTexts> success, OnFailure failure,
                                  const BackendCallOptions& options) {
    Queue({.options = options}, success, failure, &BackendClient::GetUserData, saveNames);
}

// Travels as a private write, like UploadSavefile, so both can be merged into one request. If the
// same name is in both, the value merged last replaces the earlier one.
void BackendManager::DeleteSaveFiles(const Names& saveNames, OnDone success, OnFailure failure,
                                     const BackendCallOptions& options) {
    UserDataWrite write;
    for (const std::string& name : saveNames) write.data[name] = "";
    QueueWrite(std::move(write), success, failure, options);
}

void BackendManager::GetUserInventory(OnSuccess<BackendInventory> success, OnFailure failure) {
    Queue({}, success, failure, &BackendExtras::GetUserInventory);
}

void BackendManager::GetCatalog(OnSuccess<Names> success, OnFailure failure) {
    Queue({}, success, failure, &BackendClient::GetCatalogItems, std::string());
}

void BackendManager::GetStoreItems(OnSuccess<Names> success, OnFailure failure) {
    Queue({}, success, failure, &BackendClient::GetStoreItems, std::string(), std::string(StoreID));
}

void BackendManager::RemoveFromInventory(const std::string& itemInstanceId, int consumeCount, OnDone success,
                                         OnFailure failure) {
    Queue({}, success, failure, &BackendExtras::ConsumeItem, itemInstanceId, consumeCount);
}

void BackendManager::GetBackendIdsFromFacebookIds(const Names& facebookIds, OnSuccess<BackendTexts> success,
                                                  OnFailure failure) {
    Queue({.force = true}, success, failure, &BackendExtras::GetPlayerIdsFromFacebookIds, facebookIds);
}

void BackendManager::LinkFacebookAcount(const std::string& tokenId, bool forceLink, OnDone success,
                                        OnFailure failure) {
    Queue({.force = true}, success, failure, &BackendExtras::LinkFacebookAccount, tokenId, forceLink);
}

void BackendManager::UnlinkFacebookAcount(OnDone success, OnFailure failure) {
    Queue({.force = true}, success, failure, &BackendExtras::UnlinkFacebookAccount);
}

// Swaps the order of kind and deviceId to match UnlinkLogin; Queue passes the arguments on exactly
// as listed.
void BackendManager::UnlinkPlatformId(const std::string& deviceId, OnDone success, OnFailure failure,
                                      LoginKind kind) {
    Queue({.force = true}, success, failure, &BackendExtras::UnlinkLogin, kind, deviceId);
}

// Without the queue there is no container, so the callbacks reach the service just as the caller
// gave them.
void BackendManager::WritePlayerEvent(const std::string& eventName, const PlayerEventBody& body,
                                      OnDone success, OnFailure failure) {
    BackendExtras::Current().WritePlayerEvent(eventName, body, success, failure);
}

void BackendManager::GetPlayerStatistic(const Names& statisticNames, OnSuccess<PlayerStatistics> success,
                                        OnFailure failure) {
    Queue({}, success, failure, &BackendExtras::GetPlayerStatistics, statisticNames);
}

void BackendManager::WritePlayerStatistics(const PlayerStatistics& statistics, OnDone success,
                                           OnFailure failure) {
    Queue({}, success, failure, &BackendExtras::UpdatePlayerStatistics, statistics);
}

}  // namespace Velmora
