#pragma once

#include <optional>

#include "engine/device/backend_client.h"
#include "engine/device/stand_in.h"
#include "engine/files/files.h"

namespace Velmora {

// The backend of players who have no online service. Title data and the shop's lists come with the game: one
// file a key in content/backend/TitleData, and lists of items in content/backend/Store. What belongs to
// players lies in the data folder, in Backend/Accounts.
class LocalBackendClient : public BackendClient, public StandIn {
public:
    LocalBackendClient();
    ~LocalBackendClient() override;

    // For tests and developers: these count before the files. An absent value hides a file.
    std::map<std::string, std::optional<std::string>> titleData;
    // Asked before each answer; an error makes it a failure. The name is that of the call: "Login".
    std::function<std::optional<BackendError>(const std::string& call)> failure;
    TimeSpan clockIsAheadBy;

    std::string TitleId() const override { return "velmora-local"; }
    std::string EnvironmentName() const override { return "Local"; }
    std::string Version() const override { return "1"; }

    void Login(const LoginQuery& query, OnSuccess<LoginResult> success, OnFailure failure) override;
    void ForgetAllCredentials() override;
    bool IsLoggedIn() const override { return !account.playerId.empty(); }

    void GetTitleData(const std::vector<std::string>& keys, OnSuccess<BackendTexts> success,
                      OnFailure failure) override;
    void GetTime(OnSuccess<DateTime> success, OnFailure failure) override;
    void GetCatalogItems(const std::string& catalogVersion, OnSuccess<std::vector<std::string>> success,
                         OnFailure failure) override;
    void GetStoreItems(const std::string& catalogVersion, const std::string& storeId,
                       OnSuccess<std::vector<std::string>> success, OnFailure failure) override;

    void GetUserData(const std::vector<std::string>& keys, OnSuccess<BackendTexts> success,
                     OnFailure failure) override;
    void GetUserPublisherData(const std::vector<std::string>& keys, OnSuccess<BackendTexts> success,
                              OnFailure failure) override;
    void UpdateUserData(const UserDataUpdate& update, OnSuccess<Done> success, OnFailure failure) override;
    void GetPlayerCombinedInfo(const PlayerInfoQuery& query, OnSuccess<PlayerInfoPayload> success,
                               OnFailure failure) override;
    void GetLinkedAccounts(const std::string& playerId, OnSuccess<std::vector<LinkedAccount>> success,
                           OnFailure failure) override;
    void LinkAccount(LoginKind kind, const std::string& credential, OnSuccess<Done> success,
                     OnFailure failure) override;
    void GetObjects(const std::string& titlePlayerId, OnSuccess<BackendTexts> success,
                    OnFailure failure) override;
    void DeleteObjects(const std::string& titlePlayerId, const std::vector<std::string>& names,
                       OnSuccess<Done> success, OnFailure failure) override;

private:
    struct Account {
        std::string playerId;
        BackendTexts logins;  // further ones, with their kinds
        BackendTexts userData;
        BackendTexts publisherData;
        BackendTexts objects;
    };

    // Works out an answer when its time has come, so that it tells how things are then.
    template <class Result>
    void Reply(std::string call, std::function<Result()> work, OnSuccess<Result> success, OnFailure failure);

    std::optional<std::string> FindTitleData(const std::string& key) const;
    BackendTexts PickTitleData(const std::vector<std::string>& keys) const;
    PlayerInfoPayload CollectInfo(const PlayerInfoQuery& query) const;
    void CheckLogin() const;

    static std::optional<Account> FindLinkedAccount(const std::string& login);
    static std::optional<Account> ReadAccount(const std::string& playerId);
    static void WriteAccount(const Account& account);
    // In the file first: what can't be written isn't changed at all.
    void ChangeAccount(const std::function<void(Account&)>& change);

    Account account;  // of the player who is logged in
};

}  // namespace Velmora
