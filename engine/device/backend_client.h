#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/ordered_map.h"
#include "engine/device/device_service.h"

namespace Velmora {

enum class BackendErrorCode {
    AccountNotFound = 1001,
    UnknownError = 1039,
    GoogleOAuthError = 1271,
    OperationCanceled = 16000
};
std::string ToString(BackendErrorCode code);  // "AccountNotFound", or the number

struct BackendError {
    BackendErrorCode error = BackendErrorCode::UnknownError;
    std::string errorMessage;
    std::map<std::string, std::vector<std::string>> errorDetails;
};

using BackendTexts = OrderedMap<std::string, std::string>;

// What a player's login brings along, to save further questions.
struct PlayerInfoQuery {
    bool getUserAccountInfo = false;
    bool getTitleData = false;
    std::vector<std::string> titleDataKeys;
    bool getUserData = false;
    std::vector<std::string> userDataKeys;
};
struct PlayerInfoPayload {
    std::string titlePlayerId;  // whose the player's objects are
    BackendTexts titleData;     // without what the backend doesn't have
    BackendTexts userData;
};

enum class LoginKind { AndroidDeviceId, IOSDeviceId, CustomId, GooglePlayServices, AppleId };

struct LoginQuery {
    LoginKind kind = LoginKind::CustomId;
    std::string credential;  // an id, a server auth code or an identity token: never for logs
    std::string deviceModel;
    std::string operatingSystem;
    bool createAccount = false;
    PlayerInfoQuery info;
};
struct LoginResult {
    std::string playerId;
    bool newlyCreated = false;
    PlayerInfoPayload info;
};

struct UserDataUpdate {
    BackendTexts data;
    std::vector<std::string> keysToRemove;
};

struct LinkedAccount {
    LoginKind kind;
    std::string username;
};

// The game's backend: keeps what all players get (title data) and what each player has. Exactly one of the
// two functions is called, unless the net loses the question or the answer.
class BackendClient : public DeviceService<BackendClient> {
public:
    template <class Result>
    using OnSuccess = std::function<void(const Result&)>;
    using OnFailure = std::function<void(const BackendError&)>;
    struct Done {};

    static std::unique_ptr<BackendClient> MakeDefault();

    // Of its configuration: which game this is, and whether players or developers play it.
    virtual std::string TitleId() const = 0;
    virtual std::string EnvironmentName() const = 0;
    virtual std::string Version() const = 0;

    virtual void Login(const LoginQuery& query, OnSuccess<LoginResult> success, OnFailure failure) = 0;
    virtual void ForgetAllCredentials() = 0;
    virtual bool IsLoggedIn() const = 0;

    virtual void GetTitleData(const std::vector<std::string>& keys, OnSuccess<BackendTexts> success,
                              OnFailure failure) = 0;
    virtual void GetTime(OnSuccess<DateTime> success, OnFailure failure) = 0;  // UTC
    // What the shop sells: item ids.
    virtual void GetCatalogItems(const std::string& catalogVersion,
                                 OnSuccess<std::vector<std::string>> success, OnFailure failure) = 0;
    virtual void GetStoreItems(const std::string& catalogVersion, const std::string& storeId,
                               OnSuccess<std::vector<std::string>> success, OnFailure failure) = 0;

    // The rest needs a login. Without keys these answer with all there is.
    virtual void GetUserData(const std::vector<std::string>& keys, OnSuccess<BackendTexts> success,
                             OnFailure failure) = 0;
    virtual void GetUserPublisherData(const std::vector<std::string>& keys, OnSuccess<BackendTexts> success,
                                      OnFailure failure) = 0;
    // At most 10 keys. All are written, or none.
    virtual void UpdateUserData(const UserDataUpdate& update, OnSuccess<Done> success, OnFailure failure) = 0;
    virtual void GetPlayerCombinedInfo(const PlayerInfoQuery& query, OnSuccess<PlayerInfoPayload> success,
                                       OnFailure failure) = 0;
    virtual void GetLinkedAccounts(const std::string& playerId, OnSuccess<std::vector<LinkedAccount>> success,
                                   OnFailure failure) = 0;
    // Later logins with this credential lead to the player's account, even if they led to another one before.
    virtual void LinkAccount(LoginKind kind, const std::string& credential, OnSuccess<Done> success,
                             OnFailure failure) = 0;
    // Named things that others put into the player's account, such as gifts.
    virtual void GetObjects(const std::string& titlePlayerId, OnSuccess<BackendTexts> success,
                            OnFailure failure) = 0;
    virtual void DeleteObjects(const std::string& titlePlayerId, const std::vector<std::string>& names,
                               OnSuccess<Done> success, OnFailure failure) = 0;
};

}  // namespace Velmora
