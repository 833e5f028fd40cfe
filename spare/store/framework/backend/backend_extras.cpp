/*
 * Answers the backend's extra calls on the device, from news, an inventory and statistics held in
 * memory. Nearly every call ends in Succeed or Refuse, which record its name and pass the callback
 * on to Answer. Linking and unlinking accounts is refused, and public user data goes to the
 * current backend client.
 */
#include "spare/store/framework/backend/backend_extras.h"

#include "core/util/safe_invoke.h"

namespace Velmora {

namespace {
constexpr const char* NoLinks = "The local backend has no such link";
}

std::unique_ptr<BackendExtras> BackendExtras::MakeDefault() {
    return std::make_unique<LocalBackendExtras>();
}

// Result is deduced from the callback alone, so the value passed need only convert to it.
template <class Result>
void LocalBackendExtras::Succeed(std::string call, OnSuccess<Result> success,
                                 std::type_identity_t<Result> result) {
    Record(std::move(call));
    // The callback and the result are copied into the answer, so a later change to the inventory
    // or the statistics doesn't alter what the caller gets.
    Answer([success, result] { SafeInvoke(success, result); });
}

void LocalBackendExtras::Refuse(std::string call, OnFailure failure, std::string reason) {
    Record(std::move(call));
    Answer([failure, reason] { SafeInvoke(failure, BackendError{.errorMessage = reason}); });
}

void LocalBackendExtras::GetTitleNews(OnSuccess<std::vector<TitleNewsItem>> success, OnFailure) {
    Succeed("GetTitleNews", success, news);
}

void LocalBackendExtras::GetUserInventory(OnSuccess<BackendInventory> success, OnFailure) {
    Succeed("GetUserInventory", success, inventory);
}

void LocalBackendExtras::ConsumeItem(const std::string& itemInstanceId, int count, OnDone success,
                                     OnFailure failure) {
    auto& items = inventory.userInventory;
    const auto item = std::ranges::find(items, itemInstanceId, &ItemInstance::itemInstanceId);
    // Checked before anything changes, so a refused call leaves the inventory as it was. With 3
    // uses left, counts of 0 and 4 are refused.
    if (item == items.end() || count < 1 || count > item->remainingUses)
        return Refuse("ConsumeItem", failure, "The player has too few of this item");
    // An item with no uses left is removed: taking 3 of 3 erases it, and the next call for it is
    // refused as unknown.
    if ((item->remainingUses -= count) == 0) items.erase(item);
    Succeed("ConsumeItem", success);
}

void LocalBackendExtras::UpdatePublicUserData(const UserDataUpdate& update, OnDone success,
                                              OnFailure failure) {
    // Recorded by hand, since the client gives the answer here and not Succeed or Refuse.
    Record("UpdatePublicUserData");
    BackendClient::Current().UpdateUserData(update, success, failure);
}

void LocalBackendExtras::GetPlayerIdsFromFacebookIds(const std::vector<std::string>&,
                                                     OnSuccess<BackendTexts> success, OnFailure) {
    // The ids asked for are ignored, and no result is passed.
    Succeed("GetPlayerIdsFromFacebookIds", success);
}

void LocalBackendExtras::LinkFacebookAccount(const std::string&, bool, OnDone, OnFailure failure) {
    Refuse("LinkFacebookAccount", failure, NoLinks);
}

void LocalBackendExtras::UnlinkFacebookAccount(OnDone, OnFailure failure) {
    Refuse("UnlinkFacebookAccount", failure, NoLinks);
}

void LocalBackendExtras::UnlinkLogin(LoginKind, const std::string&, OnDone, OnFailure failure) {
    Refuse("UnlinkLogin", failure, NoLinks);
}

void LocalBackendExtras::WritePlayerEvent(const std::string& name, const PlayerEventBody&, OnDone success,
                                          OnFailure) {
    // The event's name goes into the record, but its body is dropped.
    Succeed("WritePlayerEvent " + name, success);
}

void LocalBackendExtras::GetPlayerStatistics(const std::vector<std::string>& names,
                                             OnSuccess<PlayerStatistics> success, OnFailure) {
    PlayerStatistics found;
    for (const std::string& name : names) {
        // A name without a statistic is left out of the answer and not given as 0, so callers must
        // check for it.
        if (statistics.contains(name)) found[name] = statistics.at(name);
    }
    Succeed("GetPlayerStatistics", success, found);
}

void LocalBackendExtras::UpdatePlayerStatistics(const PlayerStatistics& values, OnDone success, OnFailure) {
    // A new value replaces the old one and isn't added to it: 5 and then 3 leaves 3. Names that
    // are not in the update keep their values.
    for (const auto& [name, value] : values) statistics[name] = value;
    Succeed("UpdatePlayerStatistics", success);
}

}  // namespace Velmora
