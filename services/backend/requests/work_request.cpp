/*
 * Moves marked data between the game's storages and the backend. A constructor collects the marked
 * keys and turns their marks into pending ones; Start sends the requests, their answers lead to
 * Succeed or Fail, and Deliver then brings the storages up to date. A download queues its requests
 * together and waits until all have ended, while an upload queues each one only after the one
 * before has succeeded.
 */
#include "services/backend/requests/work_request.h"

#include <algorithm>
#include <map>

namespace Velmora {

void WorkRequest::Start(Callbacks newCallbacks) {
    // Earlier requests are cancelled first, so a late answer can't call the new callbacks.
    Cancel();
    callbacks = std::move(newCallbacks);
    SendRequests();
}

void WorkRequest::Cancel() {
    for (const auto& request : std::exchange(sentRequests, {})) request->Cancel();
}

void WorkRequest::Succeed() {
    // Forgets the requests without cancelling them, as nothing is awaited any more.
    sentRequests.clear();
    if (callbacks.success) callbacks.success();
}

void WorkRequest::Fail(const BackendError& error) {
    Cancel();
    if (callbacks.failure) callbacks.failure(error);
}

// --- download ---

BackendGetUserAndTitleData::BackendGetUserAndTitleData(BackendDataContent& content) {
    for (std::size_t i = 0; i < parts.size(); ++i) {
        StringPairStorage& storage = content.Get(static_cast<StringPairType>(i));
        // The keys must be read before the swap, which takes away the mark they are found by.
        parts[i].keys = storage.KeysWith(BackendDataStatus::NeedDownload);
        storage.SwapStatus(BackendDataStatus::NeedDownload, BackendDataStatus::PendingDownload);
    }
}

void BackendGetUserAndTitleData::SendRequests() {
    using Read = void (BackendClient::*)(const std::vector<std::string>&,
                                         BackendClient::OnSuccess<BackendTexts>, BackendClient::OnFailure);
    // Indexed like the parts, so the order has to match StringPairType, and a further type needs
    // an entry here.
    static constexpr std::pair<const char*, Read> reads[] = {
        {"GetUserData", &BackendClient::GetUserData},
        {"GetUserPublisherData", &BackendClient::GetUserPublisherData},
        {"GetTitleData", &BackendClient::GetTitleData}};
    for (std::size_t i = 0; i < parts.size(); ++i) {
        Part& part = parts[i];
        if (part.keys.empty()) continue;
        const auto& [name, read] = reads[i];
        Queue<BackendTexts>(
            name,
            [read = read, keys = part.keys](auto success, auto failure) {
                (BackendClient::Current().*read)(keys, success, failure);
            },
            [this, &part](const BackendTexts& answer) { OnAnswer(part, answer); },
            [this, &part](const BackendError& error) { OnFailure(part, error); });
    }
}

void BackendGetUserAndTitleData::OnAnswer(Part& part, const BackendTexts& answer) {
    // The part is known by its address in the array, which is why it is passed by reference
    // throughout.
    const bool isTitleData = &part == &parts.at(static_cast<std::size_t>(StringPairType::TitleData));
    // The request itself has succeeded, so the queue doesn't repeat it; the failure is noted for
    // this part and ends the whole work once the others are done.
    if (isTitleData && !IsUsable(answer))
        return OnFailure(part, {.errorMessage = "The backend answered with an empty value"});
    part.answer = answer;
    EndIfAllHaveEnded();
}

void BackendGetUserAndTitleData::OnFailure(Part& part, const BackendError& error) {
    part.error = error;
    EndIfAllHaveEnded();
}

void BackendGetUserAndTitleData::EndIfAllHaveEnded() {
    // A part without keys was never asked for and keeps nobody waiting.
    const auto isOpen = [](const Part& part) { return !part.keys.empty() && !part.answer && !part.error; };
    if (std::ranges::any_of(parts, isOpen)) return;
    // If several parts failed, only the error of the first in order is passed on.
    const auto failed = std::ranges::find_if(parts, [](const Part& part) { return part.error.has_value(); });
    failed == parts.end() ? Succeed() : Fail(*failed->error);
}

// Title data is never meant to be empty, but may read so for a moment while somebody changes it.
bool BackendGetUserAndTitleData::IsUsable(const BackendTexts& titleData) {
    struct EmptyAnswers {
        std::map<std::string, int> byKey;
    };
    // Kept by the application rather than the request, so that the count goes on when a new
    // request asks for the same key.
    auto& counts = Application::Current().Get<EmptyAnswers>().byKey;
    bool isUsable = true;
    for (const auto& [key, value] : titleData) {
        // The first three empty answers for a key are turned down, and the fourth (4 > 3) is taken
        // as it is. The loop doesn't stop at the first empty value, so each empty key is counted.
        if (value.empty() && ++counts[key] <= MAX_ALLOWED_RETRIES) isUsable = false;
    }
    if (!isUsable) return false;
    for (const auto& [key, value] : titleData) {
        // Once an answer is accepted, its empty keys start again from zero.
        if (value.empty()) counts.erase(key);
    }
    return true;
}

void BackendGetUserAndTitleData::Deliver(BackendDataContent& content) {
    for (std::size_t i = 0; i < parts.size(); ++i) {
        Part& part = parts[i];
        if (!part.answer || part.keys.empty()) continue;
        StringPairStorage& storage = content.Get(static_cast<StringPairType>(i));
        // Emptying the keys keeps a second call from delivering them again, and keeps GiveBack
        // from marking them anew.
        for (const std::string& key : std::exchange(part.keys, {})) {
            // Meanwhile the game may have written a value of its own.
            if (storage.GetStatus(key) != BackendDataStatus::PendingDownload) continue;
            const auto found = part.answer->find(key);
            // A key that the backend left out of its answer is stored as an empty text.
            storage.Set(key, found == part.answer->end() ? std::string() : found->second);
        }
        storage.ClearStatus(BackendDataStatus::PendingDownload);
    }
}

bool BackendGetUserAndTitleData::GiveBack(BackendDataContent& content) {
    for (std::size_t i = 0; i < parts.size(); ++i) {
        StringPairStorage& storage = content.Get(static_cast<StringPairType>(i));
        for (const std::string& key : parts[i].keys) {
            // Only keys still pending are marked again; one whose status has changed meanwhile
            // keeps the new one.
            if (storage.GetStatus(key) == BackendDataStatus::PendingDownload)
                storage.Mark(key, BackendDataStatus::NeedDownload);
        }
        storage.ClearStatus(BackendDataStatus::PendingDownload);
    }
    return true;
}

// --- upload ---

BackendUserDataUpdate::BackendUserDataUpdate(BackendDataContent& content) {
    StringPairStorage& storage = content.Get(StringPairType::UserTitle);
    const auto add = [this](bool isRoomNeeded) -> UserDataUpdate& {
        if (isRoomNeeded) updates.emplace_back();
        return updates.back();
    };
    std::size_t count = 0;
    for (const std::string& key : storage.KeysWith(BackendDataStatus::NeedUpload)) {
        add(count++ % PLAYER_DATE_UPDATE_PER_REQUEST_LIMIT == 0).data[key] = storage.GetData(key)->value;
    }
    // Starting again from zero opens a new update for the first removal, even if the last one has
    // room. Twelve uploads and three removals make three updates, of 10, 2 and 3 keys.
    count = 0;
    for (const std::string& key : storage.KeysWith(BackendDataStatus::NeedRemoval)) {
        add(count++ % PLAYER_DATE_UPDATE_PER_REQUEST_LIMIT == 0).keysToRemove.push_back(key);
        // From here on only the update remembers this key.
        storage.Erase(key);
    }
    storage.SwapStatus(BackendDataStatus::NeedUpload, BackendDataStatus::PendingUpload);
}

void BackendUserDataUpdate::SendRequests() {
    // sentUpdates grows only on success, so a new Start after a failure begins with the update
    // that failed. With no updates at all, the work succeeds at once.
    if (sentUpdates == updates.size()) return Succeed();
    Queue<BackendClient::Done>(
        "UpdateUserData",
        [update = updates[sentUpdates]](auto success, auto failure) {
            BackendClient::Current().UpdateUserData(update, success, failure);
        },
        [this](const BackendClient::Done&) {
            ++sentUpdates;
            SendRequests();
        },
        [this](const BackendError& error) { Fail(error); });
}

void BackendUserDataUpdate::Deliver(BackendDataContent& content) {
    // The marks stay pending until the last update has arrived; a partial upload changes nothing
    // in the storage.
    if (sentUpdates < updates.size()) return;
    content.Get(StringPairType::UserTitle).ClearStatus(BackendDataStatus::PendingUpload);
}

}  // namespace Velmora
