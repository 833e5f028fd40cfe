/*
 * Holds the backend's values with flags that say what work each still needs. Set merges flags
 * through Add, the queries read them back, and SwapStatus and ClearStatus change them for all
 * pairs at once.
 */
#include "services/backend/data/backend_data_content.h"

#include <algorithm>

namespace Velmora {

void StringPairStorage::Set(const std::string& key, std::string value, BackendDataStatus added) {
    StringPair& pair = pairs[key];
    pair.value = std::move(value);
    // Writing a value doesn't cancel marked work: NeedUpload (2) with IsUpToDate (1) added makes
    // 3, and Add drops the 1 again.
    pair.status = Add(pair.status, added);
}

const StringPair* StringPairStorage::GetData(const std::string& key) const {
    const auto found = pairs.find(key);
    return found == pairs.end() ? nullptr : &found->second;
}

BackendDataStatus StringPairStorage::GetStatus(const std::string& key) const {
    const StringPair* const pair = GetData(key);
    return pair ? pair->status : BackendDataStatus::Nothing;
}

std::vector<std::string> StringPairStorage::KeysWith(BackendDataStatus flags) const {
    std::vector<std::string> keys;
    for (const auto& [key, pair] : pairs) {
        if (HasEither(pair.status, flags)) keys.push_back(key);
    }
    return keys;
}

void StringPairStorage::SwapStatus(BackendDataStatus old, BackendDataStatus with) {
    for (auto& [key, pair] : pairs) pair.status = Swap(pair.status, old, with);
}

void StringPairStorage::ClearStatus(BackendDataStatus flags) {
    // A pair left without flags becomes IsUpToDate, since Remove doesn't give Nothing back.
    for (auto& [key, pair] : pairs) pair.status = Remove(pair.status, flags);
}

bool BackendDataContent::HasEither(BackendDataStatus flags) const {
    return std::ranges::any_of(storages, [flags](const StringPairStorage& storage) {
        return std::ranges::any_of(storage.Content(), [flags](const auto& entry) {
            return Velmora::HasEither(entry.second.status, flags);
        });
    });
}

}  // namespace Velmora
