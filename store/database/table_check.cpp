/*
 * Finds faults in the authored store tables before a running store meets them. TableCheck first
 * loads the tables into databases of its own, then follows the references between rows, such as
 * contents, requirements, master items and tabs. At() sets the row being looked at and Need() adds
 * a fault at that row for a reference without a target, so At() has to come before a row's Need()
 * calls. The faults gather in one list, which CheckStoreTables returns; it is empty if nothing was
 * found.
 */
#include "store/database/table_check.h"

#include "store/database/database_filenames.h"
#include "store/database/game_store_database.h"
#include "store/database/item_count.h"
#include "store/database/table_text.h"

namespace Velmora {

namespace {

using namespace DatabaseFilenames;

class TableCheck {
public:
    explicit TableCheck(const AuthoredTables& tables) : tables(tables) {}

    std::vector<std::string> Run() {
        ReadTables();
        // A table that failed to load would make good references to its rows look broken, so the
        // lookups run only once the tables have all loaded.
        if (!faults.empty()) return faults;
        CheckItems();
        CheckContents();
        CheckEndlessTabs();
        CheckInterstitials();
        return faults;
    }

private:
    void ReadTables() {
        for (BaseDatabase* database : std::initializer_list<BaseDatabase*>{&store, &interstitials}) {
            database->Initialize();
            for (BaseDatabaseComponent* table : database->Components()) Read(*table);
        }
    }

    void Read(BaseDatabaseComponent& table) {
        // Caught table by table, so one run reports a fault for each table that fails instead of
        // stopping at the first.
        try {
            if (!tables.contains(table.Filename())) throw Error(table.Filename() + ".yaml is missing");
            table.LoadAuthored(tables.at(table.Filename()));
        } catch (const Error& error) {
            faults.emplace_back(error.what());
        }
    }

    // The faults that follow are of this row.
    void At(std::string_view table, int uid) {
        const TextNode& rows = tables.at(table).Require("Data");
        const TextNode* row = rows.Find(std::to_string(uid));
        // A row whose key isn't written as the plain number isn't found here; its faults then
        // point at the Data node.
        place = (row ? *row : rows).Place();
    }

    void Need(bool isThere, std::string_view kind, const FormatArgument& reference) {
        if (!isThere) faults.push_back(Format("{0}: there is no {1} '{2}'", place, kind, reference.ToText()));
    }

    void NeedContents(const std::vector<std::string>& counted) {
        if (counted.empty()) return;
        // An entry such as 'Hrad:3' is cut at the colon, and only the part in front, 'Hrad', is
        // looked up.
        for (const ItemCount& line : ItemCount::ParseCountedItemList(counted, ':'))
            Need(store.TryGetItemContentData(line.itemId) != nullptr, "content", line.itemId);
    }

    // The lookup takes the trimmed name, while the fault quotes the reference as it was written.
    void NeedRequirements(const std::vector<std::string>& references) {
        for (const std::string& reference : references)
            Need(store.TryGetRequirementsData(TableText::Trim(reference)) != nullptr, "requirement",
                 reference);
    }

    void CheckItem(std::string_view table, const StoreItemRow& item, const ShopItems& shop) {
        At(table, item.uid);
        NeedContents(item.itemContent);
        NeedRequirements(item.requirements);
        const auto isMaster = [&](const ShopItemPtr& other) {
            return other->GetUniqueIDNumber() == item.masterItemId;
        };
        // A master id of zero or less means that the item has none. The master must be in the same
        // shop, so for an offer only the offers are searched.
        if (item.masterItemId > 0)
            Need(std::ranges::any_of(shop, isMaster), "master item", item.masterItemId);
    }

    void CheckItems() {
        const ShopItems offers = store.GetAllOffersItems();
        for (const auto& offer : RowsAs<GameStoreStaticData>(offers))
            CheckItem(GAMESTORE_DATA_FILE_NAME, *offer, offers);
        const ShopItems packs = store.GetAllCardPackItems();
        for (const auto& pack : RowsAs<GameStoreCardPackStaticData>(packs)) {
            CheckItem(GAMESTORE_CARDPACK_DATA_FILE_NAME, *pack, packs);
            NeedContents(pack->pityContent);
        }
        const ShopItems steps = store.GetAllEndlessItems();
        for (const auto& step : RowsAs<GameStoreEndlessItemStaticData>(steps)) {
            CheckItem(GAMESTORE_ENDLESS_ITEM_DATA_FILE_NAME, *step, steps);
            Need(store.TryGetEndlessTabData(step->tab) != nullptr, "tab", step->tab);
        }
    }

    void CheckContents() {
        for (const auto& content : store.GetAllItemContentData()) {
            // Other reward types are passed over, as only here are the items read as a weighted
            // list of other contents.
            if (content->rewardType != StoreRewardType::ItemContentGacha) continue;
            At(GAMESTORE_CONTENT_DATA_FILE_NAME, content->uid);
            for (const auto& entry : ParseWeightedItemStringArray(content->items))
                Need(store.TryGetItemContentData(entry.item) != nullptr, "content", entry.item);
        }
        for (const auto& replacement : store.GetAllItemContentOverrideData()) {
            At(GAMESTORE_CONTENT_OVERRIDER_DATA_FILE_NAME, replacement->uid);
            const std::string& content = replacement->contentName;
            Need(store.TryGetItemContentDataByName(content) != nullptr, "content", content);
            for (const std::string& pack : replacement->cardPackNames)
                Need(store.TryGetCardPackItemDataByName(pack) != nullptr, "card pack", pack);
        }
    }

    void CheckEndlessTabs() {
        for (const auto& tab : store.GetAllEndlessTabConfig()) {
            At(GAMESTORE_ENDLESS_TAB_DATA_FILE_NAME, tab->uid);
            NeedRequirements(tab->requirements);
            const int first = tab->startingEndlessItemID, master = tab->masterTabId;
            // The first item is needed even if its id is 0, whereas a master tab counts only from
            // 1 up.
            Need(store.TryGetEndlessItemData(first) != nullptr, "endless item", first);
            if (master > 0) Need(store.TryGetEndlessTabData(master) != nullptr, "master tab", master);
        }
    }

    void CheckInterstitials() {
        for (const int uid : interstitials.GetAllInterstitialIds()) {
            At(INTERSTITIALS_DATA_FILE_NAME, uid);
            const auto row = interstitials.GetInterstitialStaticData(uid);
            // The item type decides which table offerId points into: Endless means the endless
            // items, anything else the offers.
            if (row->gameStoreItemType == GameStoreItemTypeEnum::Endless)
                Need(store.TryGetEndlessItemData(row->offerId) != nullptr, "endless item", row->offerId);
            else
                Need(store.TryGetOffersItemData(row->offerId) != nullptr, "offer", row->offerId);
        }
    }

    // Only a reference, so the authored tables must outlive the check.
    const AuthoredTables& tables;
    GameStoreDatabase store;
    InterstitialDatabase interstitials;
    std::string place;
    std::vector<std::string> faults;
};

}  // namespace

AuthoredTables ReadAuthoredTables(const Path& folder) {
    AuthoredTables tables;
    // The key is the bare name, such as GameStoreData for GameStoreData.yaml, and has to match a
    // component's Filename() to be found. The parser gets the whole path.
    for (const Path& file : ListFiles(folder, "*.yaml"))
        tables[file.stem().string()] = TextNode::Parse(ReadFile(file), file.string());
    return tables;
}

std::vector<std::string> CheckStoreTables(const AuthoredTables& tables) {
    return TableCheck(tables).Run();
}

}  // namespace Velmora
