#pragma once

#include <functional>

#include "engine/base/ordered_map.h"
#include "store/database/base_database.h"
#include "store/database/store_records.h"

namespace Velmora {

// Eight of the store's tables. Lists come in the order of the table, and Try... gives nullptr for what isn't
// there. Rows stay valid for whoever holds them when their table is replaced.
class GameStoreDatabase : public BaseDatabase {
public:
    template <class Row>
    using RowPtr = std::shared_ptr<const Row>;
    template <class Row>
    using Rows = std::vector<RowPtr<Row>>;

    static constexpr int MAIN_CONFIG_ID = 0;
    static GameStoreDatabase& Current();  // loads the tables if they aren't yet

    std::vector<std::string> GetDBNames() const;
    // By keys such as "GameStoreData-1.2.3". A text that can't be read is logged, and its table stays.
    void OverwriteDBFromCloud(const OrderedMap<std::string, std::string>& titleData);
    int Revision() const { return revision; }  // goes up whenever tables are replaced

    RowPtr<GameStoreConfigStaticData> TryGetGameStoreConfig() const;
    RowPtr<GameStoreConfigStaticData> GetGameStoreConfig() const;  // throws when the table is empty

    ShopItems GetAllOffersItems() const;
    ShopItems GetAllCardPackItems() const;
    ShopItems GetAllEndlessItems() const;
    // Those that are enabled and offered. Whether the requirements hold is for the shop to tell.
    using ItemTest = std::function<bool(const StoreItemRow& item)>;
    ShopItems GetAvailableOffers(const ItemTest& isOffered, ShopItems memory = {}) const;
    ShopItems GetAvailableCardPacks(CityType city, const ItemTest& isOffered) const;
    ShopItems GetAvailableEndless(const ItemTest& isOffered) const;
    RowPtr<GameStoreStaticData> TryGetOffersItemData(int uid) const;
    RowPtr<GameStoreCardPackStaticData> TryGetCardPackItemData(int uid) const;
    RowPtr<GameStoreEndlessItemStaticData> TryGetEndlessItemData(int uid) const;
    RowPtr<GameStoreStaticData> TryGetOffersItemDataByName(std::string_view name) const;
    RowPtr<GameStoreCardPackStaticData> TryGetCardPackItemDataByName(std::string_view name) const;

    Rows<GameStoreEndlessTabStaticData> GetAllEndlessTabConfig() const;
    RowPtr<GameStoreEndlessTabStaticData> TryGetEndlessTabData(int uid) const;
    ShopItems GetTabEndlessItems(int tabId) const;
    int GetTabEndlessItemsCount(int tabId) const {
        return static_cast<int>(GetTabEndlessItems(tabId).size());
    }

    Rows<GameStoreContentStaticData> GetAllItemContentData() const;
    RowPtr<GameStoreContentStaticData> TryGetItemContentData(int uid) const;
    RowPtr<GameStoreContentStaticData> TryGetItemContentData(std::string_view uidOrName) const;
    RowPtr<GameStoreContentStaticData> TryGetItemContentDataByName(std::string_view name) const;
    Rows<GameStoreContentOverrideStaticData> GetAllItemContentOverrideData() const;

    Rows<GameStoreRequirementsStaticData> GetAllRequirementsData() const;
    RowPtr<GameStoreRequirementsStaticData> TryGetRequirementsData(int uid) const;
    RowPtr<GameStoreRequirementsStaticData> TryGetRequirementsData(std::string_view uidOrName) const;
    RowPtr<GameStoreRequirementsStaticData> TryGetRequirementsDataByName(std::string_view name) const;

    // These skip references to rows that aren't there. Counted lines and requirements are copies of their rows,
    // each with its own multiplier or parent.
    ShopContents ParseAndGetItemContentData(const std::vector<std::string>& counted) const;
    ShopContents ParseAndGetItemContentGachaData(const std::vector<std::string>& weighted) const;
    ShopRequirements ParseAndGetRequirementsData(int shopId, int itemId,
                                                 const std::vector<std::string>& references) const;

protected:
    void InitializeDatabaseComponents() override;

private:
    template <class Component>
    void AddTable();
    template <class Component>
    const auto& Table() const;

    OrderedMap<std::string, BaseDatabaseComponent*> dbNamesToComponentMap;
    int revision = 0;
};

class InterstitialDatabase : public BaseDatabase {
public:
    static InterstitialDatabase& Current();  // loads the table if it isn't yet

    // Logs an error and gives nullptr when there is no such row.
    std::shared_ptr<const InterstitialStaticData> GetInterstitialStaticData(int id) const;
    std::vector<int> GetAllInterstitialIds() const;

protected:
    void InitializeDatabaseComponents() override;
};

}  // namespace Velmora
