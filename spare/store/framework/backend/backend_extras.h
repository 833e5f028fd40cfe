/*
 * Declares the backend calls that BackendManager makes besides those of BackendClient, the plain
 * values they take and return, and a local implementation that keeps its data in public fields.
 * Most calls answer later through one of two callbacks, while SetOptionsOfNextCall and
 * InventoryAtLogin work at once. For a queued call the manager looks up the current implementation
 * when the request is sent, sets the options and then makes the call itself.
 */
#pragma once

#include "engine/device/backend_client.h"
#include "engine/device/outside_services.h"
#include "engine/device/stand_in.h"

namespace Velmora {

struct TitleNewsItem {
    std::string title;
    std::string body;
};

// ConsumeItem takes itemInstanceId, so a caller has to keep that id from the inventory; itemId
// alone does not name what to consume.
struct ItemInstance {
    std::string itemInstanceId;
    std::string itemId;
    int remainingUses = 0;
};

struct BackendInventory {
    std::vector<ItemInstance> userInventory;
    OrderedMap<std::string, int> userVirtualCurrency;
};

using PlayerStatistics = OrderedMap<std::string, int>;
using PlayerEventBody = OrderedMap<std::string, AnalyticsValue>;

// What a caller has the client carry along with one call.
struct BackendCallOptions {
    std::string customData;
    BackendTexts extraHeaders;
};

// The calls of the backend that only the framework makes, for the player whom the BackendClient has logged in.
class BackendExtras : public DeviceService<BackendExtras> {
public:
    // The callback types are BackendClient's own, so the manager's Queue can send calls of either
    // service through one signature.
    template <class Result>
    using OnSuccess = BackendClient::OnSuccess<Result>;
    using OnDone = OnSuccess<BackendClient::Done>;
    using OnFailure = BackendClient::OnFailure;

    // The caller receives ownership of the new service.
    static std::unique_ptr<BackendExtras> MakeDefault();

    // Applies to one following call and has to come directly before it. The manager sets the
    // options before each queued request, even when they are empty and even when the call itself
    // goes to BackendClient.
    virtual void SetOptionsOfNextCall(const BackendCallOptions& options) = 0;
    virtual void GetTitleNews(OnSuccess<std::vector<TitleNewsItem>> success, OnFailure failure) = 0;
    // Returns at once, without callbacks. The manager reads it while handling a successful login
    // and keeps the result as its InitialValues; GetUserInventory is the call to use for a later
    // state.
    virtual BackendInventory InventoryAtLogin() const = 0;
    virtual void GetUserInventory(OnSuccess<BackendInventory> success, OnFailure failure) = 0;
    virtual void ConsumeItem(const std::string& itemInstanceId, int count, OnDone success,
                             OnFailure failure) = 0;
    virtual void UpdatePublicUserData(const UserDataUpdate& update, OnDone success, OnFailure failure) = 0;

    virtual void GetPlayerIdsFromFacebookIds(const std::vector<std::string>& facebookIds,
                                             OnSuccess<BackendTexts> success, OnFailure failure) = 0;
    virtual void LinkFacebookAccount(const std::string& accessToken, bool forceLink, OnDone success,
                                     OnFailure failure) = 0;
    virtual void UnlinkFacebookAccount(OnDone success, OnFailure failure) = 0;
    // The kind comes before the id here, the reverse of the order in
    // BackendManager::UnlinkPlatformId.
    virtual void UnlinkLogin(LoginKind kind, const std::string& id, OnDone success, OnFailure failure) = 0;

    virtual void WritePlayerEvent(const std::string& name, const PlayerEventBody& body, OnDone success,
                                  OnFailure failure) = 0;
    virtual void GetPlayerStatistics(const std::vector<std::string>& names,
                                     OnSuccess<PlayerStatistics> success, OnFailure failure) = 0;
    virtual void UpdatePlayerStatistics(const PlayerStatistics& values, OnDone success,
                                        OnFailure failure) = 0;
};

// Remembers for one run. Without an online service there are no other players and no social accounts.
class LocalBackendExtras : public BackendExtras, public StandIn {
public:
    std::vector<TitleNewsItem> news;
    // InventoryAtLogin returns a copy of this field, so what it holds when a login succeeds
    // becomes the manager's InitialValues.
    BackendInventory inventory;
    PlayerStatistics statistics;
    // Holds the latest options only: each SetOptionsOfNextCall replaces them whole, so a queued
    // call without options resets them to the defaults.
    BackendCallOptions lastOptions;

    void SetOptionsOfNextCall(const BackendCallOptions& options) override { lastOptions = options; }
    void GetTitleNews(OnSuccess<std::vector<TitleNewsItem>> success, OnFailure failure) override;
    BackendInventory InventoryAtLogin() const override { return inventory; }
    void GetUserInventory(OnSuccess<BackendInventory> success, OnFailure failure) override;
    void ConsumeItem(const std::string& itemInstanceId, int count, OnDone success,
                     OnFailure failure) override;
    void UpdatePublicUserData(const UserDataUpdate& update, OnDone success, OnFailure failure) override;
    void GetPlayerIdsFromFacebookIds(const std::vector<std::string>& facebookIds,
                                     OnSuccess<BackendTexts> success, OnFailure failure) override;
    void LinkFacebookAccount(const std::string& accessToken, bool forceLink, OnDone success,
                             OnFailure failure) override;
    void UnlinkFacebookAccount(OnDone success, OnFailure failure) override;
    void UnlinkLogin(LoginKind kind, const std::string& id, OnDone success, OnFailure failure) override;
    void WritePlayerEvent(const std::string& name, const PlayerEventBody& body, OnDone success,
                          OnFailure failure) override;
    void GetPlayerStatistics(const std::vector<std::string>& names, OnSuccess<PlayerStatistics> success,
                             OnFailure failure) override;
    void UpdatePlayerStatistics(const PlayerStatistics& values, OnDone success, OnFailure failure) override;

private:
    // type_identity_t keeps result out of template deduction, so Result comes from the callback
    // alone. A call may then leave the result out, which gives a value-initialized one, or pass
    // anything that converts to Result.
    template <class Result>
    void Succeed(std::string call, OnSuccess<Result> success, std::type_identity_t<Result> result = {});
    // Takes no success callback, since a refused call has only a failure to report.
    void Refuse(std::string call, OnFailure failure, std::string reason);
};

}  // namespace Velmora
