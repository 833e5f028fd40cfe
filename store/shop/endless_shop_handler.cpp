/*
 * Tracks how far the player has come in each endless tab, as an item id saved in the shop record
 * under SHOPID_ENDLESS. Listing the available tabs checks that id against the current tables and
 * replaces it where its item is gone or disabled. A purchase goes through the shop, and its
 * success callback moves the id on before the caller hears of it.
 */
#include "store/shop/endless_shop_handler.h"

#include "core/util/safe_invoke.h"
#include "store/database/game_store_database.h"
#include "store/shop/requirements.h"

namespace Velmora {
namespace {

using Tab = GameStoreEndlessTabStaticData;

// The ids of a chain follow each other from its starting item on.
int NextEnabledItem(const Tab& chain, int current) {
    const GameStoreDatabase& database = GameStoreDatabase::Current();
    // 64 bits keep the increment and first + count from overflowing for ids near the end of int.
    const std::int64_t first = chain.startingEndlessItemID;
    const int count = database.GetTabEndlessItemsCount(chain.uid);
    std::int64_t id = current;
    for (int tried = 0; tried < count; ++tried) {
        // With first 100 and count 4, 103 is followed by 100, and so is an id outside the chain,
        // such as 250. After count steps the search is back at a current item inside the chain, so
        // a sole enabled item follows itself.
        if (++id < first || id >= first + count) id = first;
        const auto item = database.TryGetEndlessItemData(static_cast<int>(id));
        if (item && item->enabled) return item->uid;
    }
    // With no enabled item in the chain, the start is given although it can't be bought as
    // enabled.
    return chain.startingEndlessItemID;
}

}  // namespace

std::string EndlessShopHandler::CurrentItemKey(const std::string& tabName) {
    // This text is a key in saved records: if its form or the tab's name changes, the saved place
    // is no longer found and the tab begins at its start.
    return "Endless_" + tabName + "_CurrentItem";
}

EndlessShopHandler::TabPtr EndlessShopHandler::TryGetEndlessTabConfig(int tabId) const {
    return GameStoreDatabase::Current().TryGetEndlessTabData(tabId);
}

std::optional<int> EndlessShopHandler::StoredItem(const Tab& tab) const {
    const auto& data = shop.GetPlayerShopData();
    return data ? data->TryGetAdditionalNumericData(SHOPID_ENDLESS, CurrentItemKey(tab.name)) : std::nullopt;
}

void EndlessShopHandler::StoreItem(const Tab& tab, int itemId) {
    // Saving an unchanged id would still raise the data revision and announce a change.
    if (StoredItem(tab) == itemId) return;
    shop.GetPlayerShopData()->SaveAdditionalNumericData(SHOPID_ENDLESS, CurrentItemKey(tab.name), itemId);
}

// The tables may have changed since the player was here.
void EndlessShopHandler::InitializeCurrentItem(const Tab& tab) {
    const GameStoreDatabase& database = GameStoreDatabase::Current();
    auto item = database.TryGetEndlessItemData(StoredItem(tab).value_or(tab.startingEndlessItemID));
    // A saved id whose item has left the tables falls back to the start of the chain.
    if (!item) item = database.TryGetEndlessItemData(tab.startingEndlessItemID);
    if (!item) return StoreItem(tab, tab.startingEndlessItemID);
    StoreItem(tab, item->enabled ? item->uid : NextEnabledItem(tab, item->uid));
}

std::vector<EndlessShopHandler::TabPtr> EndlessShopHandler::GetAvailableEndlessTabConfigs() {
    const auto data = shop.GetPlayerShopData();
    if (!data) return {};
    const DateTime now = shop.GetServerTime();
    std::vector<TabPtr> available;
    for (const TabPtr& tab : GameStoreDatabase::Current().GetAllEndlessTabConfig()) {
        const ShopItemPtr first = shop.TryGetShopItem(SHOPID_ENDLESS, tab->startingEndlessItemID);
        if (!ValidateRequirements(tab->GetShopRequirements(), SHOPID_ENDLESS, now)) continue;
        // A window that is still running is left as it is, so listing the tabs repeatedly doesn't
        // restart it.
        if (first) data->TryStartShopItem(SHOPID_ENDLESS, *first, now);
        if (tab->enabled) InitializeCurrentItem(*tab);
        available.push_back(tab);
    }
    return available;
}

OrderedMap<int, EndlessShopHandler::TabInfo> EndlessShopHandler::GetCurrentItemPerTabs() const {
    OrderedMap<int, TabInfo> infos;
    for (const TabPtr& tab : GameStoreDatabase::Current().GetAllEndlessTabConfig())
        infos[tab->uid] = {StoredItem(*tab).value_or(tab->startingEndlessItemID), tab->startingEndlessItemID};
    return infos;
}

void EndlessShopHandler::PurchaseEndlessItem(int itemId, OnShopSuccess success, OnShopFailure failure,
                                             ShopPromise promise) {
    const auto item = GameStoreDatabase::Current().TryGetEndlessItemData(itemId);
    const TabPtr tab = item ? TryGetEndlessTabConfig(item->tab) : nullptr;
    if (!tab) return SafeInvoke(failure, ShopFailureReason::ItemNotFound);

    // A tab with a master shares the master's place, so buying from it moves the master's chain.
    // If the master isn't found, the tab is its own chain.
    TabPtr chain = tab->masterTabId != 0 ? TryGetEndlessTabConfig(tab->masterTabId) : nullptr;
    if (!chain) chain = tab;
    const int current = StoredItem(*chain).value_or(tab->startingEndlessItemID);
    // An item with a master is on sale only while that master is the current item.
    if (item->masterItemId != 0 && item->masterItemId != current)
        return SafeInvoke(failure, ShopFailureReason::ItemNotAvailable);

    // The purchase may finish after this handler is gone; then success is still reported, but no
    // place is moved. The step starts from the item that was current when the purchase began.
    const auto advance = [self = Ref(this), chain, current, success](const auto& record, RewardsPtr rewards) {
        if (self) self->StoreItem(*chain, NextEnabledItem(*chain, current));
        SafeInvoke(success, record, std::move(rewards));
    };
    shop.PurchaseShopItem(SHOPID_ENDLESS, itemId, advance, std::move(failure), std::move(promise));
}

}  // namespace Velmora
