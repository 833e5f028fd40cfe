/*
 * Answers backend calls from files on the device, so that the game works without a server. Calls
 * that have an answer hand their work to Reply, which runs it later and turns exceptions into
 * failures, so helpers may simply throw. Title data and lists are read from the content folder
 * when needed, while each player's account is a JSON file named after the id. Login loads one into
 * account, which the calls about the player's own data then use.
 */
#include "engine/device/local_backend_client.h"

#include <nlohmann/json.hpp>

#include "engine/base/format.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/base/string_hash.h"
#include "engine/files/folders.h"

namespace Velmora {

namespace {

using Json = nlohmann::ordered_json;

// Thrown by work inside Reply to refuse a call. The base is built before the member, so it reads
// the text before the parameter is moved away.
struct BackendFailure : Error {
    explicit BackendFailure(BackendError error) : Error(error.errorMessage), error(std::move(error)) {}
    BackendError error;
};

Path ContentFolder() {
    return Application::Current().Get<Folders>().content / "backend";
}

// Keys and ids come from outside, and mustn't lead out of the backend's folders.
const std::string& CheckedName(const std::string& name) {
    // A name that begins with / would replace the folder it is appended to, and .. would climb out
    // of it. An ordinary name such as "a..b" is refused too.
    if (name.starts_with('/') || name.find("..") != std::string::npos)
        throw BackendFailure({.errorMessage = "'" + name + "' is no valid name"});
    return name;
}

// The library walks nested values by recursion, so a deep file would overflow the stack.
Json ParseAccount(const std::string& text) {
    return Json::parse(text, [](int depth, Json::parse_event_t, const Json&) {
        // Accounts from WriteAccount nest only two objects deep, well under this limit. It has to
        // throw: returning false would just drop the value and go on parsing.
        if (depth > 8) throw ArgumentError("It is nested too deeply");
        return true;
    });
}

Path AccountFile(const std::string& playerId) {
    return Application::Current().Get<Folders>().persistentData / "Backend" / "Accounts" /
           (CheckedName(playerId) + ".json");
}

// What stands for a login here; the credential itself is kept nowhere. It is also the id of the player whose
// account begins with it: the same even after all files were lost, since saves on the device go by it.
std::string LoginName(LoginKind kind, const std::string& credential) {
    // The kind is hashed with the credential, as in "2:abc", so equal credentials of two kinds
    // give different names. Renumbering LoginKind would change the names, and existing accounts
    // would no longer be found.
    return Format("{0:X16}", StableBytesHash(Format("{0}:{1}", static_cast<int>(kind), credential)));
}

// A missing part counts as empty, but a value that isn't text throws, and ReadAccount then treats
// the whole file as unreadable.
BackendTexts TextsFrom(const Json& account, const char* part) {
    BackendTexts texts;
    if (const auto found = account.find(part); found != account.end()) {
        for (const auto& [key, value] : found->items()) texts[key] = value.get<std::string>();
    }
    return texts;
}

Json ToJson(const BackendTexts& texts) {
    Json json = Json::object();
    for (const auto& [key, value] : texts) json[key] = value;
    return json;
}

// No keys means all of them; keys that aren't there are left out without an error.
BackendTexts Pick(const BackendTexts& texts, const std::vector<std::string>& keys) {
    if (keys.empty()) return texts;
    BackendTexts picked;
    for (const std::string& key : keys) {
        if (const auto found = texts.find(key); found != texts.end()) picked[key] = found->second;
    }
    return picked;
}

// One item a line; the rest of a line after # is for people.
std::vector<std::string> ReadList(const std::string& name) {
    const Path file = ContentFolder() / "Store" / (CheckedName(name) + ".txt");
    if (!FileExists(file)) throw BackendFailure({.errorMessage = "There is no " + name});
    std::vector<std::string> items;
    std::istringstream lines(ReadFile(file));
    for (std::string line; std::getline(lines, line);) {
        // Without a # the whole line is taken, as find gives npos. Only the first word counts:
        // "sword 3 # new" gives "sword", and a blank line gives nothing.
        std::istringstream words(line.substr(0, line.find('#')));
        if (std::string item; words >> item) items.push_back(item);
    }
    return items;
}

}  // namespace

std::string ToString(BackendErrorCode code) {
    switch (code) {
        case BackendErrorCode::AccountNotFound:
            return "AccountNotFound";
        case BackendErrorCode::UnknownError:
            return "UnknownError";
        case BackendErrorCode::GoogleOAuthError:
            return "GoogleOAuthError";
        case BackendErrorCode::OperationCanceled:
            return "OperationCanceled";
    }
    return ToText(static_cast<int>(code));
}

std::unique_ptr<BackendClient> BackendClient::MakeDefault() {
    return std::make_unique<LocalBackendClient>();
}

LocalBackendClient::LocalBackendClient() = default;
LocalBackendClient::~LocalBackendClient() = default;

// Records the call at once, but asks failure and runs the work only when the answer is due. An
// error from failure skips the work, so a call that fails that way has changed no account.
template <class Result>
void LocalBackendClient::Reply(std::string call, std::function<Result()> work, OnSuccess<Result> success,
                               OnFailure onFailure) {
    Record(call);
    Answer([this, call = std::move(call), work = std::move(work), success = std::move(success),
            onFailure = std::move(onFailure)] {
        std::optional<Result> result;
        std::optional<BackendError> error = failure ? failure(call) : std::nullopt;
        if (!error) {
            try {
                result = work();
            } catch (const BackendFailure& refused) {
                error = refused.error;
            } catch (const std::exception& broken) {
                error = BackendError{.errorMessage = broken.what()};
            }
        }
        // The callbacks run outside the try, so an exception from success isn't taken for a failed
        // call and answered again through onFailure. Without a result, error has been set above.
        if (result) {
            if (success) success(*result);
        } else if (onFailure) {
            onFailure(*error);
        }
    });
}

// --- for everybody ---

std::optional<std::string> LocalBackendClient::FindTitleData(const std::string& key) const {
    // An entry without a value is returned as it is, which ends the search before the files. Among
    // these, .json goes before .txt.
    if (const auto found = titleData.find(key); found != titleData.end()) return found->second;
    for (const char* extension : {".json", ".txt"}) {
        const Path file = ContentFolder() / "TitleData" / (CheckedName(key) + extension);
        if (FileExists(file)) return ReadFile(file);
    }
    return std::nullopt;
}

BackendTexts LocalBackendClient::PickTitleData(const std::vector<std::string>& keys) const {
    BackendTexts picked;
    for (const std::string& key : keys) {
        if (auto value = FindTitleData(key)) picked[key] = std::move(*value);
    }
    return picked;
}

void LocalBackendClient::GetTitleData(const std::vector<std::string>& keys, OnSuccess<BackendTexts> success,
                                      OnFailure failure) {
    Reply<BackendTexts>(
        "GetTitleData", [this, keys] { return PickTitleData(keys); }, std::move(success), std::move(failure));
}

void LocalBackendClient::GetTime(OnSuccess<DateTime> success, OnFailure failure) {
    Reply<DateTime>(
        "GetTime",
        [this] {
            return DateTime(Application::Current().GetClock().UtcTicks(), DateTimeKind::Utc) + clockIsAheadBy;
        },
        std::move(success), std::move(failure));
}

void LocalBackendClient::GetCatalogItems(const std::string& catalogVersion,
                                         OnSuccess<std::vector<std::string>> success, OnFailure failure) {
    Reply<std::vector<std::string>>(
        "GetCatalogItems", [catalogVersion] { return ReadList(catalogVersion); }, std::move(success),
        std::move(failure));
}

// The catalogue's version isn't used. Stores and catalogues are lists in one folder, so equal
// names mean the same file.
void LocalBackendClient::GetStoreItems(const std::string&, const std::string& storeId,
                                       OnSuccess<std::vector<std::string>> success, OnFailure failure) {
    Reply<std::vector<std::string>>(
        "GetStoreItems", [storeId] { return ReadList(storeId); }, std::move(success), std::move(failure));
}

// --- accounts ---

// An account that can't be read mustn't keep the player out: the game goes on with what is on the device, and
// brings it back.
std::optional<LocalBackendClient::Account> LocalBackendClient::ReadAccount(const std::string& playerId) {
    const Path file = AccountFile(playerId);
    try {
        if (!FileExists(file)) return std::nullopt;
        const Json json = ParseAccount(ReadFile(file));
        return Account{playerId, TextsFrom(json, "logins"), TextsFrom(json, "userData"),
                       TextsFrom(json, "publisherData"), TextsFrom(json, "objects")};
    } catch (const std::exception& error) {
        WriteLog(LogSeverity::Warning, Format("{0} can't be read: {1}", file.string(), error.what()));
    }
    // The added ending keeps the file out of the *.json search in FindLinkedAccount and from being
    // read at the next login. An earlier copy is deleted first, so one is kept per player.
    const Path aside = file.string() + ".unreadable";
    Guard("setting an account aside", [&] {
        DeleteFile(aside);
        Move(file, aside);
    });
    return std::nullopt;
}

void LocalBackendClient::WriteAccount(const Account& account) {
    const Path file = AccountFile(account.playerId);
    CreateFolder(file.parent_path());
    const Json json = {{"logins", ToJson(account.logins)},
                       {"userData", ToJson(account.userData)},
                       {"publisherData", ToJson(account.publisherData)},
                       {"objects", ToJson(account.objects)}};
    // The library's dump throws on text that isn't UTF-8, and does so before WriteFile begins, so
    // the former file stays as it was.
    WriteFile(file, json.dump(1));
}

// Callers must have passed CheckLogin, or the file's name would lack an id. If change or the
// writing throws, the last line isn't reached, and account keeps its old state.
void LocalBackendClient::ChangeAccount(const std::function<void(Account&)>& change) {
    Account changed = account;
    change(changed);
    WriteAccount(changed);
    account = std::move(changed);
}

// Looks only at linked logins, not at the account whose own id is the login; Login tries that
// next. Should several accounts list it, the last one read counts.
std::optional<LocalBackendClient::Account> LocalBackendClient::FindLinkedAccount(const std::string& login) {
    std::optional<Account> linked;
    Guard("looking for linked accounts", [&] {
        const Path folder = AccountFile("").parent_path();
        if (!FolderExists(folder)) return;
        for (const Path& file : ListFiles(folder, "*.json")) {
            auto other = ReadAccount(file.stem().string());
            if (other && other->logins.contains(login)) linked = std::move(other);
        }
    });
    return linked;
}

// A linked account goes before the one whose id is the login itself: once LinkAccount has given a
// login to another player, it must lead there, although the file of its first account may still
// exist. When neither is found and none may be created, the throw leaves the present player logged
// in.
void LocalBackendClient::Login(const LoginQuery& query, OnSuccess<LoginResult> success, OnFailure failure) {
    Reply<LoginResult>(
        "Login",
        [this, query] {
            const std::string login = LoginName(query.kind, query.credential);
            auto found = FindLinkedAccount(login);
            if (!found) found = ReadAccount(login);
            const bool isNew = !found;
            if (isNew && !query.createAccount) {
                throw BackendFailure(
                    {.error = BackendErrorCode::AccountNotFound, .errorMessage = "There is no such account"});
            }
            if (isNew) {
                found = Account{.playerId = login};
                // The login succeeds even if this fails; the next ChangeAccount writes the whole
                // account.
                Guard("keeping a new account",
                      [&] { WriteAccount(*found); });  // a full disk may have room later
            }
            account = std::move(*found);
            return LoginResult{account.playerId, isNew, CollectInfo(query.info)};
        },
        std::move(success), std::move(failure));
}

// Acts at once, without Reply. The empty id means logged out, so pending calls that need a player
// fail unless another login comes first. The account's file stays.
void LocalBackendClient::ForgetAllCredentials() {
    Record("ForgetAllCredentials");
    account = {};
}

PlayerInfoPayload LocalBackendClient::CollectInfo(const PlayerInfoQuery& query) const {
    PlayerInfoPayload info;
    if (query.getUserAccountInfo) info.titlePlayerId = account.playerId;
    if (query.getTitleData) info.titleData = PickTitleData(query.titleDataKeys);
    if (query.getUserData) info.userData = Pick(account.userData, query.userDataKeys);
    return info;
}

// Called inside the work, so it judges the login when the answer is due, not when the call was
// made.
void LocalBackendClient::CheckLogin() const {
    if (!IsLoggedIn()) throw BackendFailure({.errorMessage = "Nobody is logged in"});
}

void LocalBackendClient::GetUserData(const std::vector<std::string>& keys, OnSuccess<BackendTexts> success,
                                     OnFailure failure) {
    Reply<BackendTexts>(
        "GetUserData",
        [this, keys] {
            CheckLogin();
            return Pick(account.userData, keys);
        },
        std::move(success), std::move(failure));
}

void LocalBackendClient::GetUserPublisherData(const std::vector<std::string>& keys,
                                              OnSuccess<BackendTexts> success, OnFailure failure) {
    Reply<BackendTexts>(
        "GetUserPublisherData",
        [this, keys] {
            CheckLogin();
            return Pick(account.publisherData, keys);
        },
        std::move(success), std::move(failure));
}

void LocalBackendClient::UpdateUserData(const UserDataUpdate& update, OnSuccess<Done> success,
                                        OnFailure failure) {
    constexpr std::size_t mostKeys = 10;
    Reply<Done>(
        "UpdateUserData",
        [this, update] {
            CheckLogin();
            // Both lists count together: 8 texts and 3 removals make 11, which is refused before
            // anything changes.
            if (update.data.size() + update.keysToRemove.size() > mostKeys) {
                throw BackendFailure({.errorMessage = "Too many keys at once"});
            }
            ChangeAccount([&](Account& changed) {
                // A key in both lists ends up removed, since the removals come second.
                for (const auto& [key, value] : update.data) changed.userData[key] = value;
                for (const std::string& key : update.keysToRemove) changed.userData.erase(key);
            });
            return Done();
        },
        std::move(success), std::move(failure));
}

void LocalBackendClient::GetPlayerCombinedInfo(const PlayerInfoQuery& query,
                                               OnSuccess<PlayerInfoPayload> success, OnFailure failure) {
    Reply<PlayerInfoPayload>(
        "GetPlayerCombinedInfo",
        [this, query] {
            CheckLogin();
            return CollectInfo(query);
        },
        std::move(success), std::move(failure));
}

// Reads the file of whichever player is named, so nobody has to be logged in. Without a readable
// account the answer is an empty list, not a failure.
void LocalBackendClient::GetLinkedAccounts(const std::string& playerId,
                                           OnSuccess<std::vector<LinkedAccount>> success, OnFailure failure) {
    Reply<std::vector<LinkedAccount>>(
        "GetLinkedAccounts",
        [playerId] {
            std::vector<LinkedAccount> linked;
            if (const auto found = ReadAccount(playerId)) {
                for (const auto& [login, kind] : found->logins) {
                    // LinkAccount stored the kind as the text of its number. The second field
                    // stays empty, as only a hash of the credential is kept.
                    linked.push_back({static_cast<LoginKind>(std::stoi(kind)), {}});
                }
            }
            return linked;
        },
        std::move(success), std::move(failure));
}

// Takes the login from another account before adding it to this one, so that it doesn't lead to
// two players. If the first write fails, nothing has changed; if the second fails, the login is
// linked to neither. An account that already has the login skips the first step.
void LocalBackendClient::LinkAccount(LoginKind kind, const std::string& credential, OnSuccess<Done> success,
                                     OnFailure failure) {
    Reply<Done>(
        "LinkAccount",
        [this, kind, credential] {
            CheckLogin();
            const std::string login = LoginName(kind, credential);
            if (auto other = FindLinkedAccount(login); other && other->playerId != account.playerId) {
                other->logins.erase(login);
                WriteAccount(*other);
            }
            ChangeAccount([&](Account& changed) { changed.logins[login] = ToText(static_cast<int>(kind)); });
            return Done();
        },
        std::move(success), std::move(failure));
}

void LocalBackendClient::GetObjects(const std::string&, OnSuccess<BackendTexts> success, OnFailure failure) {
    Reply<BackendTexts>(
        "GetObjects",
        [this] {
            CheckLogin();
            return account.objects;
        },
        std::move(success), std::move(failure));
}

// The id isn't used: objects go from the logged-in player's account. Unknown names are passed
// over, and the file is written even so.
void LocalBackendClient::DeleteObjects(const std::string&, const std::vector<std::string>& names,
                                       OnSuccess<Done> success, OnFailure failure) {
    Reply<Done>(
        "DeleteObjects",
        [this, names] {
            CheckLogin();
            ChangeAccount([&](Account& changed) {
                for (const std::string& name : names) changed.objects.erase(name);
            });
            return Done();
        },
        std::move(success), std::move(failure));
}

}  // namespace Velmora
