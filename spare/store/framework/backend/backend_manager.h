#pragma once

#include "spare/store/framework/backend/backend_extras.h"
#include "spare/store/framework/backend/backend_request_dispatcher.h"

namespace Velmora {

enum class LoginRoot { device, facebook, gameCenter, google, apple };
using BackendInitialValues = BackendInventory;

// The framework's one way to the backend. Calls wait in a queue and leave 0.8 seconds apart; none is retried but
// the login. It shares the client with the game, so the game's login counts here too.
class BackendManager : public BaseSingleton<BackendManager>, public IMessageObserver {
public:
    template <class Result>
    using OnSuccess = BackendClient::OnSuccess<Result>;
    using OnDone = OnSuccess<BackendClient::Done>;
    using OnFailure = BackendClient::OnFailure;
    using Names = std::vector<std::string>;

    static constexpr std::string_view StoreID = "Dev_Store";

    // Tries again until it succeeds; without a connection, when there is one again.
    void Login();
    // One attempt each with the player's uid; Login uses the first, and so does the retry after a failure.
    void LoginWithAndroidDeviceId() { LoginWith(LoginKind::AndroidDeviceId); }
    void LoginWithIOSDeviceId() { LoginWith(LoginKind::IOSDeviceId); }
    void LoginWithCustomId() { LoginWith(LoginKind::CustomId); }
    // How an account with these links was reached: "android", "ios" or "facebook".
    static std::string_view GetAccountType(const std::vector<LinkedAccount>& links, bool hasFacebook);
    Event<> LoginSuccess;
    Event<> LoginFailure;
    bool IsLoggedIn() const;
    std::string TitleId() const;
    // These three are of the manager's own last login.
    const std::string& BackendId() const { return backendId; }
    bool IsNewPlayer() const { return isNewPlayer; }
    const BackendInitialValues& InitialValues() const { return initialValues; }
    std::string GetPlayerUid() const;  // the device's identifier until another is set
    void SetPlayerUid(std::string uid) { playerUid = std::move(uid); }
    bool hasUploadedNewSaves = false;  // for callers

    void GetTitleKeys(const Names& keys, OnSuccess<BackendTexts> success, OnFailure failure);
    void GetDatabaseFiles(const Names& dbFileNames, OnSuccess<BackendTexts> success, OnFailure failure,
                          const BackendCallOptions& options = {});
    void GetMessageOfTheDay(OnSuccess<std::vector<TitleNewsItem>> success, OnFailure failure,
                            const BackendCallOptions& options = {});

    void UploadSavefile(const std::string& saveFilename, const std::string& jsonString);
    void UploadSaveFiles(const BackendTexts& saveDataMap, UserDataPermission permission);
    void GetSaveFiles(const Names& saveNames, OnSuccess<BackendTexts> success, OnFailure failure,
                      const BackendCallOptions& options = {});  // none: all
    void DeleteSaveFiles(const Names& saveNames, OnDone success, OnFailure failure,
                         const BackendCallOptions& options = {});

    void GetUserInventory(OnSuccess<BackendInventory> success, OnFailure failure);
    void GetCatalog(OnSuccess<Names> success, OnFailure failure);
    void GetStoreItems(OnSuccess<Names> success, OnFailure failure);
    void RemoveFromInventory(const std::string& itemInstanceId, int consumeCount, OnDone success,
                             OnFailure failure);

    // These four leave even while the dispatcher is paused.
    void GetBackendIdsFromFacebookIds(const Names& facebookIds, OnSuccess<BackendTexts> success,
                                      OnFailure failure);
    void LinkFacebookAcount(const std::string& tokenId, bool forceLink, OnDone success, OnFailure failure);
    void UnlinkFacebookAcount(OnDone success, OnFailure failure);
    void UnlinkPlatformId(const std::string& deviceId, OnDone success, OnFailure failure,
                          LoginKind kind = LoginKind::AndroidDeviceId);

    // At once, past the queue.
    void WritePlayerEvent(const std::string& eventName, const PlayerEventBody& body, OnDone success,
                          OnFailure failure);
    void GetPlayerStatistic(const Names& statisticNames, OnSuccess<PlayerStatistics> success,
                            OnFailure failure);
    void WritePlayerStatistics(const PlayerStatistics& statistics, OnDone success, OnFailure failure);

    void HandleMessage(RelayMessage message, const RelayData& data) override;

private:
    struct Sending {
        bool force = false;
        BackendCallOptions options;
    };

    // Queues a call of a device service: the member, its arguments, and the two callbacks.
    template <class Service, class Result, class... Parameters, class... Arguments>
    void Queue(Sending sending, OnSuccess<Result> success, OnFailure failure,
               void (Service::*call)(Parameters...), Arguments... arguments);
    void QueueWrite(UserDataWrite write, OnDone success, OnFailure failure,
                    const BackendCallOptions& options = {});
    void LoginWithDevice();
    void LoginWith(LoginKind kind);
    void OnLoginSuccess(const LoginResult& result);
    void OnLoginFailure(const BackendError& error);

    BackendRequestDispatcher dispatcher;
    std::string backendId;
    bool isNewPlayer = false;
    BackendInitialValues initialValues;
    std::string playerUid;
    LoginRoot loginRoot = LoginRoot::device;
    Tracked life;
};

}  // namespace Velmora
