#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/event.h"
#include "engine/base/ordered_map.h"
#include "engine/base/ordered_set.h"

namespace Velmora {

class Description;
class IShopItem;

// What the player has done with one item, or with all items that share a master. Times are seconds since 1970;
// 0 is never.
struct PlayerShopItemData {
    int storeId = 0;
    int shopItemId = 0;
    bool hasSeen = false;
    std::int64_t startedTimestamp = 0;  // of the current purchase window
    std::int64_t firstPurchaseTimestamp = 0;
    std::int64_t lastPurchaseTimestamp = 0;
    int currentPurchaseWindowCount = 0;  // paid ones
    int currentFreePurchaseWindowCount = 0;
    int currentPityCount = 0;  // outlasts the window

    int CombinedCurrentPurchaseWindowCount() const;
    static void Describe(Description& item);

private:
    void IgnoreCombinedCount(int) {}
};

// The player's purchase record, stored as JSON. References to its item records hold as long as it lives.
class PlayerShopData {
public:
    // As it stands at that time: where a recurring window is over, the next one has begun. That is stored once the item
    // is offered or bought again, so asking changes nothing.
    PlayerShopItemData GetPlayerShopItemData(int shopId, const IShopItem& item, DateTime now) const;
    // Returns false when it had started before.
    bool TryStartShopItem(int shopId, const IShopItem& item, DateTime now);
    const PlayerShopItemData& RecordPurchase(int shopId, const IShopItem& item, int count, DateTime now,
                                             bool isFree);
    void ConsumePity(int shopId, const IShopItem& item, int count, DateTime now);
    void SetHasSeen(int shopId, const IShopItem& item);
    // After a clock that ran ahead has been put right: nobody waits for the day on which a purchase seemed to be.
    void ForgetTimesAfter(DateTime now);

    // Where items share a record: the one with which its running window began.
    std::optional<int> ItemOfWindow(int shopId, const IShopItem& item, DateTime now) const;

    // While one lives, changes are only collected; they are announced, and so written, in one step at its end.
    class Collector {
    public:
        explicit Collector(PlayerShopData& data) : data(data) { ++data.collectors; }
        Collector(const Collector&) = delete;
        ~Collector();

    private:
        PlayerShopData& data;
    };

    // In the last window that was stored. These don't follow an item to its master.
    bool HasBought(int shopId, int itemId) const;
    bool HasClaimedFree(int shopId, int itemId) const;
    bool HasBegun(int shopId) const;  // something of this shop has been on offer
    // The next one isn't stored yet.
    bool IsWindowOver(int shopId, const IShopItem& item, DateTime now) const;

    std::optional<int> TryGetAdditionalNumericData(int shopId, const std::string& key) const;
    void SaveAdditionalNumericData(int shopId, const std::string& key, int value);
    OrderedSet<std::string> GetAdditionalStringSet(int shopId, const std::string& key) const;
    void SaveAdditionalStringSet(int shopId, const std::string& key, const OrderedSet<std::string>& set);

    // An empty record that wins against the copies of the one it replaces.
    static std::shared_ptr<PlayerShopData> EmptyAfter(int dataRevision);
    static std::int64_t ConvertTimeToTimestamp(DateTime time);
    static DateTime ConvertTimestampDateTime(std::int64_t seconds);
    static void Describe(Description& data);

    int dataRevision = 0;  // rises with every change; tells which of two copies is the newer
    Event<> playerShopDataUpdated;

private:
    PlayerShopItemData& GetCreatePlayerShopItemData(int shopId, const IShopItem& item);
    PlayerShopItemData& InCurrentWindow(int shopId, const IShopItem& item, DateTime now);
    void StartWindow(PlayerShopItemData& record, const IShopItem& item, DateTime now);
    const PlayerShopItemData* Find(int shopId, int itemId) const;
    void Changed();

    int collectors = 0;
    bool hasCollected = false;
    OrderedMap<int, OrderedMap<int, PlayerShopItemData>> items;
    OrderedMap<int, OrderedMap<std::string, int>> additionalNumericData;
    OrderedMap<int, OrderedMap<std::string, std::vector<std::string>>> additionalStringSetData;
};

}  // namespace Velmora
