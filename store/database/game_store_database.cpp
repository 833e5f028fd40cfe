/*
 * Answers the store's questions from tables kept as ordered maps from uid to shared rows.
 * InitializeDatabaseComponents creates the tables and notes each under its file name,
 * LoadResourceData of the base class fills them, and OverwriteDBFromCloud can then replace some by
 * that name. The queries share a few helpers that search by uid, name or condition, and mostly
 * hand out the table's own rows as read-only pointers. ParseAndGetItemContentData and
 * ParseAndGetRequirementsData return changed copies instead. Lookups dereference their component,
 * so the database has to be initialized first.
 */
#include "store/database/game_store_database.h"

#include "store/database/item_count.h"
#include "store/database/store_tables.h"
#include "store/database/table_text.h"

namespace Velmora {
namespace {

template <class Row>
using TableOf = OrderedMap<int, std::shared_ptr<Row>>;

template <class Row>
std::shared_ptr<const Row> ByUid(const TableOf<Row>& table, int uid) {
    return table.contains(uid) ? table.at(uid) : nullptr;
}

template <class Row>
std::shared_ptr<const Row> ByName(const TableOf<Row>& table, std::string_view name) {
    // Walks the table, so it costs more than a search by uid. When two rows share a name, the
    // first in table order wins.
    for (const auto& [uid, row] : table) {
        if (row->name == name) return row;
    }
    return nullptr;
}

template <class Row>
std::shared_ptr<const Row> ByUidOrName(const TableOf<Row>& table, std::string_view reference) {
    // A reference that reads as a number is only ever a uid: "12" finds row 12 or nothing, even if
    // some row is named "12".
    const std::optional<int> uid = TableText::ReadInt(reference);
    return uid ? ByUid(table, *uid) : ByName(table, reference);
}

template <class Row>
std::vector<std::shared_ptr<const Row>> All(const TableOf<Row>& table) {
    std::vector<std::shared_ptr<const Row>> rows;
    for (const auto& [uid, row] : table) rows.push_back(row);
    return rows;
}

template <class Row, class Condition>
ShopItems ItemsWhere(const TableOf<Row>& table, Condition holds, ShopItems items = {}) {
    // The list passed in lends only its memory. Its old items go, while its capacity is kept for
    // the new ones.
    items.clear();
    for (const auto& [uid, row] : table) {
        if (holds(*row)) items.push_back(row);
    }
    return items;
}

bool Any(const StoreItemRow&) {
    return true;
}

}  // namespace

template <class Component>
void GameStoreDatabase::AddTable() {
    BaseDatabaseComponent& table = CreateDatabaseComponent<Component>();
    // A plain pointer beside the owning map of the base class, so that a table can be found by
    // name without knowing its type.
    dbNamesToComponentMap[table.Filename()] = &table;
}

template <class Component>
const auto& GameStoreDatabase::Table() const {
    return GetDatabaseComponent<Component>()->TypedData();
}

void GameStoreDatabase::InitializeDatabaseComponents() {
    // Counts as a replacement too, because the new components start without the old rows.
    ++revision;
    // After ClearDatabaseComponents the old entries point to destroyed components, so they go
    // before new ones are added.
    dbNamesToComponentMap.clear();
    AddTable<GameStoreConfigDatabaseComponent>();
    AddTable<GameStoreDatabaseComponent>();
    AddTable<GameStoreCardPackDatabaseComponent>();
    AddTable<GameStoreContentDatabaseComponent>();
    AddTable<GameStoreContentOverrideDatabaseComponent>();
    AddTable<GameStoreRequirementsDatabaseComponent>();
    AddTable<GameStoreEndlessTabDatabaseComponent>();
    AddTable<GameStoreEndlessItemDatabaseComponent>();
}

std::vector<std::string> GameStoreDatabase::GetDBNames() const {
    std::vector<std::string> names;
    for (const auto& [name, table] : dbNamesToComponentMap) names.push_back(name);
    return names;
}

void GameStoreDatabase::OverwriteDBFromCloud(const OrderedMap<std::string, std::string>& titleData) {
    // Goes up once per call, even when the texts are refused or there are none, so a new revision
    // doesn't prove that rows differ.
    ++revision;
    for (const auto& [key, text] : titleData) {
        // "GameStoreData-1.2.3" is cut to "GameStoreData", and a key without a hyphen is taken
        // whole. The version itself isn't compared with anything here.
        const auto table = dbNamesToComponentMap.find(key.substr(0, key.find('-')));
        if (table != dbNamesToComponentMap.end())
            table->second->LoadFromJSON(text);
        else
            DebugTools::LogError("The title data {0} is no table of the store", key);
    }
}

auto GameStoreDatabase::TryGetGameStoreConfig() const -> RowPtr<GameStoreConfigStaticData> {
    const auto& table = Table<GameStoreConfigDatabaseComponent>();
    if (table.empty()) return nullptr;
    // Without a row 0 the first row of the table serves as the config.
    return table.contains(MAIN_CONFIG_ID) ? table.at(MAIN_CONFIG_ID) : table.begin()->second;
}

auto GameStoreDatabase::GetGameStoreConfig() const -> RowPtr<GameStoreConfigStaticData> {
    auto config = TryGetGameStoreConfig();
    if (!config) throw StateError("No gamestore config found.");
    return config;
}

// --- items ---

ShopItems GameStoreDatabase::GetAllOffersItems() const {
    return ItemsWhere(Table<GameStoreDatabaseComponent>(), Any);
}

ShopItems GameStoreDatabase::GetAllCardPackItems() const {
    return ItemsWhere(Table<GameStoreCardPackDatabaseComponent>(), Any);
}

ShopItems GameStoreDatabase::GetAllEndlessItems() const {
    return ItemsWhere(Table<GameStoreEndlessItemDatabaseComponent>(), Any);
}

ShopItems GameStoreDatabase::GetAvailableOffers(const ItemTest& isOffered, ShopItems memory) const {
    return ItemsWhere(
        Table<GameStoreDatabaseComponent>(),
        [&](const auto& offer) { return offer.enabled && isOffered(offer); }, std::move(memory));
}

ShopItems GameStoreDatabase::GetAvailableCardPacks(CityType city, const ItemTest& isOffered) const {
    return ItemsWhere(Table<GameStoreCardPackDatabaseComponent>(),
                      [&](const auto& pack) { return pack.enabled && pack.city == city && isOffered(pack); });
}

ShopItems GameStoreDatabase::GetAvailableEndless(const ItemTest& isOffered) const {
    return ItemsWhere(Table<GameStoreEndlessItemDatabaseComponent>(),
                      [&](const auto& item) { return item.enabled && isOffered(item); });
}

auto GameStoreDatabase::TryGetOffersItemData(int uid) const -> RowPtr<GameStoreStaticData> {
    return ByUid(Table<GameStoreDatabaseComponent>(), uid);
}

auto GameStoreDatabase::TryGetCardPackItemData(int uid) const -> RowPtr<GameStoreCardPackStaticData> {
    return ByUid(Table<GameStoreCardPackDatabaseComponent>(), uid);
}

auto GameStoreDatabase::TryGetEndlessItemData(int uid) const -> RowPtr<GameStoreEndlessItemStaticData> {
    return ByUid(Table<GameStoreEndlessItemDatabaseComponent>(), uid);
}

auto GameStoreDatabase::TryGetOffersItemDataByName(std::string_view name) const
    -> RowPtr<GameStoreStaticData> {
    return ByName(Table<GameStoreDatabaseComponent>(), name);
}

auto GameStoreDatabase::TryGetCardPackItemDataByName(std::string_view name) const
    -> RowPtr<GameStoreCardPackStaticData> {
    return ByName(Table<GameStoreCardPackDatabaseComponent>(), name);
}

auto GameStoreDatabase::GetAllEndlessTabConfig() const -> Rows<GameStoreEndlessTabStaticData> {
    return All(Table<GameStoreEndlessTabDatabaseComponent>());
}

auto GameStoreDatabase::TryGetEndlessTabData(int uid) const -> RowPtr<GameStoreEndlessTabStaticData> {
    return ByUid(Table<GameStoreEndlessTabDatabaseComponent>(), uid);
}

// Disabled items are included, unlike in GetAvailableEndless, and so GetTabEndlessItemsCount
// counts them as well.
ShopItems GameStoreDatabase::GetTabEndlessItems(int tabId) const {
    return ItemsWhere(Table<GameStoreEndlessItemDatabaseComponent>(),
                      [&](const auto& item) { return item.tab == tabId; });
}

// --- contents ---

auto GameStoreDatabase::GetAllItemContentData() const -> Rows<GameStoreContentStaticData> {
    return All(Table<GameStoreContentDatabaseComponent>());
}

auto GameStoreDatabase::TryGetItemContentData(int uid) const -> RowPtr<GameStoreContentStaticData> {
    return ByUid(Table<GameStoreContentDatabaseComponent>(), uid);
}

auto GameStoreDatabase::TryGetItemContentData(std::string_view uidOrName) const
    -> RowPtr<GameStoreContentStaticData> {
    return ByUidOrName(Table<GameStoreContentDatabaseComponent>(), uidOrName);
}

// Takes the text as a name even if it is a number, which the uidOrName lookup does not.
auto GameStoreDatabase::TryGetItemContentDataByName(std::string_view name) const
    -> RowPtr<GameStoreContentStaticData> {
    return ByName(Table<GameStoreContentDatabaseComponent>(), name);
}

auto GameStoreDatabase::GetAllItemContentOverrideData() const -> Rows<GameStoreContentOverrideStaticData> {
    return All(Table<GameStoreContentOverrideDatabaseComponent>());
}

ShopContents GameStoreDatabase::ParseAndGetItemContentData(const std::vector<std::string>& counted) const {
    // An item without contents is normal here, but ParseCountedItemList throws on an empty list.
    if (counted.empty()) return {};
    ShopContents lines;
    // With rows for Soft_S and 12, the list "Soft_S:3", "Nope:2", "12" gives two lines: Soft_S
    // times 3 and row 12 times 1. A reference that occurs twice gives two lines, which aren't
    // added up.
    for (const ItemCount& entry : ItemCount::ParseCountedItemList(counted, ':')) {
        const auto row = TryGetItemContentData(entry.itemId);
        if (!row) continue;
        // The row is shared by everything that refers to it, so the multiplier has to go on a
        // copy.
        const auto line = std::make_shared<GameStoreContentStaticData>(*row);
        line->countMultiplier = entry.count;
        lines.push_back(line);
    }
    return lines;
}

ShopContents GameStoreDatabase::ParseAndGetItemContentGachaData(
    const std::vector<std::string>& weighted) const {
    ShopContents lines;
    // The weights are dropped, and these are the table's own rows, not copies. As unknown
    // references are skipped, a position in the result need not match the same position in the
    // input.
    for (const auto& [reference, weight] : ParseWeightedItemStringArray(weighted)) {
        if (auto row = TryGetItemContentData(reference)) lines.push_back(std::move(row));
    }
    return lines;
}

// --- requirements ---

auto GameStoreDatabase::GetAllRequirementsData() const -> Rows<GameStoreRequirementsStaticData> {
    return All(Table<GameStoreRequirementsDatabaseComponent>());
}

auto GameStoreDatabase::TryGetRequirementsData(int uid) const -> RowPtr<GameStoreRequirementsStaticData> {
    return ByUid(Table<GameStoreRequirementsDatabaseComponent>(), uid);
}

auto GameStoreDatabase::TryGetRequirementsData(std::string_view uidOrName) const
    -> RowPtr<GameStoreRequirementsStaticData> {
    return ByUidOrName(Table<GameStoreRequirementsDatabaseComponent>(), uidOrName);
}

auto GameStoreDatabase::TryGetRequirementsDataByName(std::string_view name) const
    -> RowPtr<GameStoreRequirementsStaticData> {
    return ByName(Table<GameStoreRequirementsDatabaseComponent>(), name);
}

ShopRequirements GameStoreDatabase::ParseAndGetRequirementsData(
    int shopId, int itemId, const std::vector<std::string>& references) const {
    ShopRequirements requirements;
    for (const std::string& reference : references) {
        const auto row = TryGetRequirementsData(TableText::Trim(reference));
        if (!row) continue;
        // Several items may refer to one requirement row. Each gets a copy, so that setting the
        // parent for one doesn't change it for the others.
        const auto requirement = std::make_shared<GameStoreRequirementsStaticData>(*row);
        requirement->SetParentReference(shopId, itemId);
        requirements.push_back(requirement);
    }
    return requirements;
}

// --- interstitials ---

void InterstitialDatabase::InitializeDatabaseComponents() {
    // This table isn't in the name map of GameStoreDatabase, so OverwriteDBFromCloud there doesn't
    // reach it.
    CreateDatabaseComponent<InterstitialDatabaseComponent>();
}

std::shared_ptr<const InterstitialStaticData> InterstitialDatabase::GetInterstitialStaticData(int id) const {
    auto row = ByUid(GetDatabaseComponent<InterstitialDatabaseComponent>()->TypedData(), id);
    if (!row) DebugTools::LogError("[Interstitial Data] Data for id {0} does not exist.", id);
    return row;
}

std::vector<int> InterstitialDatabase::GetAllInterstitialIds() const {
    std::vector<int> ids;
    for (const auto& [uid, row] : GetDatabaseComponent<InterstitialDatabaseComponent>()->TypedData())
        ids.push_back(uid);
    return ids;
}

}  // namespace Velmora
