/*
 * Compares a city plan with the database tables. CheckAgainstTables gathers the sizes of the
 * city's lots, strikes out each lot of the plan whose number of cells agrees, and has CheckStarts
 * lay the starting buildings on it. What is left in the end is returned as missing. An error in
 * the plan ends the check at once through Fail, while a lot that the plan lacks brings a warning.
 */
#include "world/scenery/city_check.h"

#include "core/log/debug_tools.h"
#include "core/util/geometry.h"
#include "engine/assets/assets.h"
#include "engine/base/format.h"
#include "schema/database/building_footprint.h"
#include "schema/database/property_infos.h"
#include "schema/tables/database_container.h"
#include "world/scenery/city_plan.h"

namespace Velmora {

namespace {

template <class Table>
std::shared_ptr<Table> ReadTable(Assets& assets) {
    const auto container =
        assets.Get<ProtocolDatabaseContainer>(Format("DatabaseBundle/{0}", TypeName<Table>()));
    return std::static_pointer_cast<Table>(DatabaseUnpackerHelper::TryUnpack(*container));
}

// Relative to the anchor; none for an unknown building.
std::vector<Vector2Int> FootprintOf(const UniqueId& building, const BuildingFootprintDatabase& table) {
    std::vector<Vector2Int> cells;
    Vector2Int anchor(0);
    for (const BuildingFootprint& row : table.list) {
        if (row.uniqueId != building.RawValue()) continue;
        Vector2Int cell(0, row.positionY);
        for (const std::string& block : row.footprintBlockList) {
            // The anchor is a cell of the building too. Marks other than O and X leave a gap but
            // still move x on. A lone row 0 of X, O gives (-1, 0) and (0, 0).
            if (block == "O") anchor = cell;
            if (block == "O" || block == "X") cells.push_back(cell);
            ++cell.x;
        }
    }
    // The anchor may come in a later row than some of the cells, so it is subtracted after all
    // rows are read.
    for (Vector2Int& cell : cells) cell -= anchor;
    return cells;
}

void CheckStarts(const CityPlan::Lot& lot, const BuildingFootprintDatabase& footprints) {
    std::vector<Vector2Int> free = lot.cells;
    for (const auto& [id, place, text] : lot.starts) {
        const std::vector<Vector2Int> footprint = FootprintOf(id, footprints);
        if (footprint.empty()) text.Fail(Format("the tables have no building {0}", id));
        if (place.z % 90 != 0) text.Fail("a building turns in steps of 90 degrees");
        for (const Vector2Int& offset : footprint) {
            // A building's cells leave free as it is placed, so a cell outside the lot and one
            // already built on both erase nothing and fail.
            if (std::erase(free, Vector2Int(place) + VectorUtils::RotateCell(offset, place.z)) == 0)
                text.Fail(Format("{0} doesn't fit here", id));
        }
    }
}

}  // namespace

std::vector<UniqueId> CheckAgainstTables(const CityPlan& plan, Assets& assets) {
    const auto properties = ReadTable<PropertyInfosDatabase>(assets);
    const auto footprints = ReadTable<BuildingFootprintDatabase>(assets);
    std::unordered_map<UniqueId, int> sizes;
    for (const PropertyInfos& row : properties->list) {
        if (row.UniqueIdT().Is(plan.id)) sizes[row.UniqueIdT()] = row.size;
    }
    for (const CityPlan::Lot& lot : plan.lots) {
        const auto size = sizes.find(lot.id);
        if (size == sizes.end()) lot.text.Fail(Format("the tables have no lot {0}", lot.id));
        if (size->second != std::ssize(lot.cells)) {
            lot.text.Fail(Format("{0} has {1} cells here and {2} in the tables", lot.id, lot.cells.size(),
                                 size->second));
        }
        // Whatever remains in sizes is missing from the plan. A second lot with the same id would
        // fail at the search above.
        sizes.erase(size);
        CheckStarts(lot, *footprints);
    }
    std::vector<UniqueId> missing;
    for (const auto& [id, size] : sizes) {
        DEV_LOG_WARNING(Format("{0}: the lot {1} of the tables is missing", plan.lotsText.Place(), id));
        missing.push_back(id);
    }
    return missing;
}

}  // namespace Velmora
