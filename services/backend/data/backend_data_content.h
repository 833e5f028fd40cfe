#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/base/ordered_map.h"
#include "services/backend/data/backend_data_status.h"

namespace Velmora {

// The kinds of data that the backend keeps.
enum class StringPairType {
    UserTitle,      // the player's, in this game
    UserPublisher,  // the player's, in all games of the maker
    TitleData,      // what all players get
    MAX
};

struct StringPair {
    std::string value;
    BackendDataStatus status = BackendDataStatus::Nothing;
};

// All values of one kind that the game knows here, in the order in which it came to know them.
class StringPairStorage {
public:
    void Set(const std::string& key, std::string value,
             BackendDataStatus added = BackendDataStatus::IsUpToDate);
    // Marks a key for work. What was known of it goes.
    void Mark(const std::string& key, BackendDataStatus added) { Set(key, {}, added); }

    const StringPair* GetData(const std::string& key) const;  // nullptr when the key is unknown
    BackendDataStatus GetStatus(const std::string& key) const;
    bool IsDataUpToDate(const std::string& key) const {
        return GetStatus(key) == BackendDataStatus::IsUpToDate;
    }
    const OrderedMap<std::string, StringPair>& Content() const { return pairs; }
    std::vector<std::string> KeysWith(BackendDataStatus flags) const;

    void SwapStatus(BackendDataStatus old, BackendDataStatus with);
    void ClearStatus(BackendDataStatus flags);
    void Erase(const std::string& key) { pairs.erase(key); }
    void OnSoftRestart() { pairs.clear(); }

private:
    OrderedMap<std::string, StringPair> pairs;
};

// What the game shares with its backend. Whoever wants something uploaded or downloaded marks it here; the
// backend service sees to the rest.
class BackendDataContent {
public:
    StringPairStorage& Get(StringPairType type) { return storages.at(static_cast<std::size_t>(type)); }
    const StringPairStorage& Get(StringPairType type) const {
        return storages.at(static_cast<std::size_t>(type));
    }
    bool HasEither(BackendDataStatus flags) const;

private:
    std::array<StringPairStorage, static_cast<std::size_t>(StringPairType::MAX)> storages;
};

}  // namespace Velmora
