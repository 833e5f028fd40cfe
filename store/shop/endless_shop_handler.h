#pragma once

#include "store/database/store_records.h"
#include "store/shop/shop_module.h"

namespace Velmora {

// Each tab of the endless shop is a chain of items. Buying its current item moves it on to the next enabled one,
// and from the last back to the first. Where each tab stands is part of the player's shop record.
class EndlessShopHandler : public Tracked {
public:
    using TabPtr = std::shared_ptr<const GameStoreEndlessTabStaticData>;

    struct TabInfo {
        int currentItem = 0;
        int startingEndlessItemID = 0;
        // Counts disabled items too: in a list of the available ones, look for currentItem by its id.
        int GetCurrentItemIndex() const { return currentItem - startingEndlessItemID; }
    };

    explicit EndlessShopHandler(ShopModule& shop) : shop(shop) {}

    // Starts the windows of these tabs, and gives each a current item.
    std::vector<TabPtr> GetAvailableEndlessTabConfigs();
    OrderedMap<int, TabInfo> GetCurrentItemPerTabs() const;  // of all tabs, by uid
    TabPtr TryGetEndlessTabConfig(int tabId) const;
    void PurchaseEndlessItem(int itemId, OnShopSuccess success, OnShopFailure failure,
                             ShopPromise promise = {});

    static std::string CurrentItemKey(const std::string& tabName);

private:
    std::optional<int> StoredItem(const GameStoreEndlessTabStaticData& tab) const;
    void StoreItem(const GameStoreEndlessTabStaticData& tab, int itemId);
    void InitializeCurrentItem(const GameStoreEndlessTabStaticData& tab);

    ShopModule& shop;
};

}  // namespace Velmora
