/*
 * Holds the player's purchase record: item records by shop and record key, plus named numbers and
 * string sets by shop. Reading an item whose recurring window has ended shows a fresh window on a
 * copy, while starts, purchases and pity go through InCurrentWindow, which stores that fresh
 * window first. Mutations report to Changed, which raises the revision and announces the update at
 * once or, while a Collector lives, when the last one ends.
 */
#include "store/shop/player_shop_data.h"

#include "store/database/json.h"
#include "store/database/shop_item.h"

namespace Velmora {
namespace {

const DateTime Epoch = DateTime(1970, 1, 1, DateTimeKind::Utc);

// The numbers of a stored record can be anything.
int ClampedSum(std::int64_t a, std::int64_t b) {
    // The sum is made in 64 bits and then limited: INT_MAX plus 1 stays INT_MAX, and 3 plus -5
    // gives 0.
    return static_cast<int>(std::clamp<std::int64_t>(a + b, 0, INT_MAX));
}

template <class Shops, class Key>
auto* FindIn(const Shops& shops, int shopId, const Key& key) {
    const auto shop = shops.find(shopId);
    // Null when either the shop or the key is missing; otherwise a pointer into the map itself,
    // not to a copy.
    return shop != shops.end() && shop->second.contains(key) ? &shop->second.at(key) : nullptr;
}

int RecordKeyOf(const IShopItem& item) {
    // Items 11 and 12 with master 10 both use key 10, so they share one window and its counts. An
    // item without a master uses its own id.
    return item.GetMasterItemId() > 0 ? item.GetMasterItemId() : item.GetUniqueIDNumber();
}

std::string WindowKeyOf(const IShopItem& item) {
    return Format("ItemOfWindow{0}", RecordKeyOf(item));
}

void BeginWindow(PlayerShopItemData& record, std::int64_t start) {
    // Both the stored record and the copy made for reading are reset here, so a new field that
    // counts per window must be cleared here too. The pity count is left alone on purpose of
    // outlasting the window.
    record.hasSeen = false;
    record.startedTimestamp = start;
    record.firstPurchaseTimestamp = 0;
    record.lastPurchaseTimestamp = 0;
    record.currentPurchaseWindowCount = 0;
    record.currentFreePurchaseWindowCount = 0;
}

bool IsOver(const PlayerShopItemData& record, const IShopItem& item, std::int64_t time) {
    // A window that never started can't be over, and one that doesn't recur never ends.
    if (record.startedTimestamp <= 0 || !item.IsRecurring()) return false;
    const auto requirement = item.TryGetDurationRequirement();
    // Taking the duration from time, rather than adding it to the stored start, avoids overflow
    // when that start is huge. A window started at 1000 with 3600 seconds is over from 4600 on,
    // that second included.
    return requirement &&
           time - requirement->GetDuration().Ticks() / TimeSpan::ticksPerSecond >= record.startedTimestamp;
}

}  // namespace

int PlayerShopItemData::CombinedCurrentPurchaseWindowCount() const {
    return ClampedSum(currentPurchaseWindowCount, currentFreePurchaseWindowCount);
}

void PlayerShopItemData::Describe(Description& item) {
    using Item = PlayerShopItemData;
    // These names are the keys in the stored JSON; under a new name, a value saved earlier would
    // no longer be found.
    item.Add("StoreId", &Item::storeId);
    item.Add("ShopItemId", &Item::shopItemId);
    item.Add("HasSeen", &Item::hasSeen);
    item.Add("StartedTimestamp", &Item::startedTimestamp);
    item.Add("FirstPurchaseTimestamp", &Item::firstPurchaseTimestamp);
    item.Add("LastPurchaseTimestamp", &Item::lastPurchaseTimestamp);
    item.Add("CurrentPurchaseWindowCount", &Item::currentPurchaseWindowCount);
    item.Add("CurrentFreePurchaseWindowCount", &Item::currentFreePurchaseWindowCount);
    item.Add("CurrentPityCount", &Item::currentPityCount);
    // Written for readers of the JSON only: it follows from the two counts, so its setter drops
    // whatever is read back.
    item.Add("CombinedCurrentPurchaseWindowCount", &Item::CombinedCurrentPurchaseWindowCount,
             &Item::IgnoreCombinedCount);
}

void PlayerShopData::Describe(Description& data) {
    data.Add("Items", &PlayerShopData::items);
    data.Add("AdditionalNumericData", &PlayerShopData::additionalNumericData);
    data.Add("AdditionalStringSetData", &PlayerShopData::additionalStringSetData);
    data.Add("DataRevision", &PlayerShopData::dataRevision);
}

std::shared_ptr<PlayerShopData> PlayerShopData::EmptyAfter(int dataRevision) {
    const auto empty = std::make_shared<PlayerShopData>();
    // Replacing revision 7 gives 8, which makes the empty record the newer one. At INT_MAX it
    // can't rise further.
    empty->dataRevision = ClampedSum(dataRevision, 1);
    return empty;
}

std::int64_t PlayerShopData::ConvertTimeToTimestamp(DateTime time) {
    // Whole seconds only; the division drops the fraction.
    return (time - Epoch).Ticks() / TimeSpan::ticksPerSecond;
}

DateTime PlayerShopData::ConvertTimestampDateTime(std::int64_t seconds) {
    // Stored seconds may lie outside the calendar, so they are limited before the conversion.
    return DateTime::FromUnixSeconds(std::clamp(seconds, ConvertTimeToTimestamp(DateTime::Min()),
                                                ConvertTimeToTimestamp(DateTime::Max())));
}

void PlayerShopData::Changed() {
    // The revision rises with each change even while collecting; only the announcement waits.
    dataRevision = ClampedSum(dataRevision, 1);
    if (collectors > 0)
        hasCollected = true;
    else
        playerShopDataUpdated();
}

PlayerShopData::Collector::~Collector() {
    // With nested collectors only the last to end announces. The flag is cleared before the event
    // runs, so a change made by a listener is announced separately.
    if (--data.collectors == 0 && std::exchange(data.hasCollected, false)) data.playerShopDataUpdated();
}

// --- items ---

const PlayerShopItemData* PlayerShopData::Find(int shopId, int itemId) const {
    return FindIn(items, shopId, itemId);
}

bool PlayerShopData::IsWindowOver(int shopId, const IShopItem& item, DateTime now) const {
    const PlayerShopItemData* record = Find(shopId, RecordKeyOf(item));
    return record && IsOver(*record, item, ConvertTimeToTimestamp(now));
}

PlayerShopItemData PlayerShopData::GetPlayerShopItemData(int shopId, const IShopItem& item,
                                                         DateTime now) const {
    const int key = RecordKeyOf(item);
    const PlayerShopItemData* stored = Find(shopId, key);
    // An item without a record gets a blank one with its ids filled in; nothing is added to the
    // map.
    if (!stored) return {.storeId = shopId, .shopItemId = key};
    PlayerShopItemData record = *stored;
    if (IsWindowOver(shopId, item, now)) BeginWindow(record, ConvertTimeToTimestamp(now));
    return record;
}

PlayerShopItemData& PlayerShopData::GetCreatePlayerShopItemData(int shopId, const IShopItem& item) {
    const int key = RecordKeyOf(item);
    const auto [entry, isNew] = items[shopId].try_emplace(key);
    PlayerShopItemData& record = entry->second;
    if (isNew) {
        record.storeId = shopId;
        record.shopItemId = key;
        // The ids are set before this, as listeners may read or write the record at once.
        Changed();
    }
    return record;
}

PlayerShopItemData& PlayerShopData::InCurrentWindow(int shopId, const IShopItem& item, DateTime now) {
    PlayerShopItemData& record = GetCreatePlayerShopItemData(shopId, item);
    // An ended window must be replaced before the caller adds to the record, or a purchase would
    // count towards the old window.
    if (IsWindowOver(shopId, item, now)) StartWindow(record, item, now);
    return record;
}

void PlayerShopData::StartWindow(PlayerShopItemData& record, const IShopItem& item, DateTime now) {
    BeginWindow(record, ConvertTimeToTimestamp(now));
    // Under a shared record the item's own id would be lost, so the one that began the window is
    // noted for ItemOfWindow. This comes before Changed so that both are announced together.
    if (item.GetMasterItemId() > 0 && item.TryGetDurationRequirement())
        additionalNumericData[record.storeId][WindowKeyOf(item)] = item.GetUniqueIDNumber();
    Changed();
}

std::optional<int> PlayerShopData::ItemOfWindow(int shopId, const IShopItem& item, DateTime now) const {
    // The noted id stays in the data after the window ends, until the next start overwrites it, so
    // it mustn't be reported here.
    if (IsWindowOver(shopId, item, now)) return std::nullopt;
    return TryGetAdditionalNumericData(shopId, WindowKeyOf(item));
}

void PlayerShopData::ForgetTimesAfter(DateTime now) {
    const std::int64_t time = ConvertTimeToTimestamp(now);
    bool isAnyLater = false;
    for (auto& [shopId, records] : items) {
        for (auto& [key, record] : records) {
            if (std::max(record.startedTimestamp, record.firstPurchaseTimestamp) <= time) continue;
            // With now at 1000, a start at 5000 becomes 1000, while a 0 stays 0 and still means
            // never.
            record.startedTimestamp = std::min(record.startedTimestamp, time);
            record.firstPurchaseTimestamp = std::min(record.firstPurchaseTimestamp, time);
            isAnyLater = true;
        }
    }
    if (isAnyLater) Changed();
}

bool PlayerShopData::TryStartShopItem(int shopId, const IShopItem& item, DateTime now) {
    PlayerShopItemData& record = InCurrentWindow(shopId, item, now);
    // If InCurrentWindow has just renewed an ended window, the record already has a start, so this
    // gives false as well.
    if (record.startedTimestamp > 0) return false;
    StartWindow(record, item, now);
    return true;
}

const PlayerShopItemData& PlayerShopData::RecordPurchase(int shopId, const IShopItem& item, int count,
                                                         DateTime now, bool isFree) {
    PlayerShopItemData& record = InCurrentWindow(shopId, item, now);
    const std::int64_t time = ConvertTimeToTimestamp(now);
    // Zero here means the first purchase of this window; later ones leave the start of the wait
    // where it is.
    if (record.firstPurchaseTimestamp < 1) {
        record.firstPurchaseTimestamp = time;
        // The wait for the next free one runs from the claim. A window that hadn't started would forget the
        // purchase when it does.
        if (isFree || record.startedTimestamp <= 0) record.startedTimestamp = time;
    }
    record.lastPurchaseTimestamp = time;
    int& purchases = isFree ? record.currentFreePurchaseWindowCount : record.currentPurchaseWindowCount;
    purchases = ClampedSum(purchases, count);
    // Pity counts free and paid purchases alike.
    record.currentPityCount = ClampedSum(record.currentPityCount, count);
    Changed();
    return record;
}

void PlayerShopData::ConsumePity(int shopId, const IShopItem& item, int count, DateTime now) {
    PlayerShopItemData& record = InCurrentWindow(shopId, item, now);
    // Widening before the negation keeps it from overflowing for the lowest int. Consuming 10 from
    // a pity of 8 leaves 0.
    record.currentPityCount = ClampedSum(record.currentPityCount, -std::int64_t{count});
    Changed();
}

void PlayerShopData::SetHasSeen(int shopId, const IShopItem& item) {
    // Only the first sighting in a window counts as a change. For an item without a record,
    // creating it has already announced one.
    if (!std::exchange(GetCreatePlayerShopItemData(shopId, item).hasSeen, true)) Changed();
}

bool PlayerShopData::HasBought(int shopId, int itemId) const {
    const PlayerShopItemData* record = Find(shopId, itemId);
    return record && record->CombinedCurrentPurchaseWindowCount() > 0;
}

bool PlayerShopData::HasClaimedFree(int shopId, int itemId) const {
    const PlayerShopItemData* record = Find(shopId, itemId);
    return record && record->currentFreePurchaseWindowCount > 0;
}

bool PlayerShopData::HasBegun(int shopId) const {
    const auto shop = items.find(shopId);
    return shop != items.end() && std::ranges::any_of(shop->second, [](const auto& entry) {
               return entry.second.startedTimestamp > 0;
           });
}

// --- named data ---

std::optional<int> PlayerShopData::TryGetAdditionalNumericData(int shopId, const std::string& key) const {
    const int* value = FindIn(additionalNumericData, shopId, key);
    // An empty result tells a missing number from a stored 0.
    return value ? std::optional(*value) : std::nullopt;
}

void PlayerShopData::SaveAdditionalNumericData(int shopId, const std::string& key, int value) {
    // Creates the shop's map when needed, and reports a change even for an equal value; a caller
    // that wants to avoid that compares first.
    additionalNumericData[shopId][key] = value;
    Changed();
}

OrderedSet<std::string> PlayerShopData::GetAdditionalStringSet(int shopId, const std::string& key) const {
    const std::vector<std::string>* texts = FindIn(additionalStringSetData, shopId, key);
    // A missing entry and a stored empty one both read as an empty set.
    return texts ? OrderedSet<std::string>(texts->begin(), texts->end()) : OrderedSet<std::string>();
}

void PlayerShopData::SaveAdditionalStringSet(int shopId, const std::string& key,
                                             const OrderedSet<std::string>& set) {
    // Replaces the whole stored list, so texts absent from the new set are gone; nothing is
    // merged.
    additionalStringSetData[shopId][key].assign(set.begin(), set.end());
    Changed();
}

}  // namespace Velmora
