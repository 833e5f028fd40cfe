/*
 * Makes one table type for each kind of row by joining the row struct to its file name, and adds
 * the checks that its data must pass. StoreTable picks the matching VerifyRow at compile time and
 * runs it on each row from its VerifyData override. An exception from there reports the first bad
 * row.
 */
#pragma once

#include "store/database/database_filenames.h"
#include "store/database/store_records.h"
#include "store/database/table_component.h"

namespace Velmora {

// These throw an Error for a row that would break a screen or a purchase. They look at the row alone: the backend
// may replace one table and not the others.
void VerifyRow(const GameStoreConfigStaticData& row);
// Offers, card packs and endless items all bind to this overload through their base, and ShopId
// tells them apart inside.
void VerifyRow(const StoreItemRow& row);
// Content overrides derive from StoreContentRow, not from this type, so they don't match it.
void VerifyRow(const GameStoreContentStaticData& row);
void VerifyRow(const GameStoreRequirementsStaticData& row);

// The file name is a reference parameter, so it must name an object with static storage.
template <class Row, const std::string_view& filename>
class StoreTable : public TableComponent<Row> {
public:
    StoreTable() : TableComponent<Row>(filename) {}

private:
    void VerifyData(const TableComponent<Row>::Rows& rows) const override {
        // A row type that no overload accepts, such as InterstitialStaticData, skips the loop
        // without a compile error. Changing a signature can therefore switch a check off silently.
        if constexpr (requires(Row row) { VerifyRow(row); }) {
            for (const auto& [uid, row] : rows) VerifyRow(*row);
        }
        // Only the config table must have a row; the others may be empty.
        if (std::is_same_v<Row, GameStoreConfigStaticData> && rows.empty())
            throw ArgumentError("No gamestore config found.");
    }
};

using GameStoreConfigDatabaseComponent =
    StoreTable<GameStoreConfigStaticData, DatabaseFilenames::GAMESTORE_CONFIG_FILE_NAME>;
using GameStoreDatabaseComponent =
    StoreTable<GameStoreStaticData, DatabaseFilenames::GAMESTORE_DATA_FILE_NAME>;
using GameStoreCardPackDatabaseComponent =
    StoreTable<GameStoreCardPackStaticData, DatabaseFilenames::GAMESTORE_CARDPACK_DATA_FILE_NAME>;
using GameStoreContentDatabaseComponent =
    StoreTable<GameStoreContentStaticData, DatabaseFilenames::GAMESTORE_CONTENT_DATA_FILE_NAME>;
using GameStoreContentOverrideDatabaseComponent =
    StoreTable<GameStoreContentOverrideStaticData,
               DatabaseFilenames::GAMESTORE_CONTENT_OVERRIDER_DATA_FILE_NAME>;
using GameStoreRequirementsDatabaseComponent =
    StoreTable<GameStoreRequirementsStaticData, DatabaseFilenames::GAMESTORE_REQUIREMENTS_DATA_FILE_NAME>;
using GameStoreEndlessTabDatabaseComponent =
    StoreTable<GameStoreEndlessTabStaticData, DatabaseFilenames::GAMESTORE_ENDLESS_TAB_DATA_FILE_NAME>;
using GameStoreEndlessItemDatabaseComponent =
    StoreTable<GameStoreEndlessItemStaticData, DatabaseFilenames::GAMESTORE_ENDLESS_ITEM_DATA_FILE_NAME>;
using InterstitialDatabaseComponent =
    StoreTable<InterstitialStaticData, DatabaseFilenames::INTERSTITIALS_DATA_FILE_NAME>;

}  // namespace Velmora
