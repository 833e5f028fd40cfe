/*
 * Builds two contents from one identifier and one row store, one that joins fully and one that
 * lacks a linked row. The joints cover a table joined by the content's own id, a table without
 * rows, and a table reached through a field of the first.
 */
#include "spare/data/database/immediate_join.h"

#include <gtest/gtest.h>

#include "engine/testing/expect_log.h"
#include "schema/database/basic_infos.h"
#include "schema/database/building_footprint.h"
#include "schema/database/metrics_city.h"
#include "schema/database/need_data.h"

namespace Velmora {
namespace {

template <class Row>
std::shared_ptr<Row> MakeRow(const std::string& id) {
    const auto row = std::make_shared<Row>();
    row->uniqueId = id;
    return row;
}

TEST(ImmediateJoin, FollowsLinksAndNamesTheRowThatIsMissing) {
    TableRows<NeedData> needs;
    TableRow<MetricsCity> withoutTable;
    TableRow<BuildingFootprint> linked;
    const auto identifier = std::make_shared<CompositeIdentifier>(UniqueId("TEMPLATE_Thing"));
    identifier->Join(needs);
    identifier->Join(withoutTable);
    identifier->JoinBy<NeedData>(linked, &NeedData::NeedUniqueIdT);

    RowStore rows;
    for (const auto& [id, needed] : {std::pair("Inn", "Bread"), {"Inn", "Soup"}, {"Hut", "Tea"}}) {
        const auto need = MakeRow<NeedData>(id);
        need->needUniqueId = needed;
        // The three calls have to add up, since two rows are expected for Inn.
        rows.SetEntries({need});
    }
    // Soup goes in before Bread, so the order expected below can only come from the needs and not
    // from this table.
    rows.SetEntries({MakeRow<BuildingFootprint>("Soup"), MakeRow<BuildingFootprint>("Bread")});

    CompositeContent inn(identifier, BasicInfos::descriptor, MakeRow<BasicInfos>("Inn"));
    EXPECT_TRUE(BuildCompositeContent(inn, rows));
    EXPECT_EQ(inn.GetAll<NeedData>().size(), 2u);
    ASSERT_EQ(inn.GetAll<BuildingFootprint>().size(), 2u);
    EXPECT_EQ(inn.Get<BuildingFootprint>()->uniqueId, "Bread");

    ExpectLog(
        "Composite Hut could not find a data required by the join table 'BuildingFootprint => NeedData' / "
        "Hut");
    CompositeContent hut(identifier, BasicInfos::descriptor, MakeRow<BasicInfos>("Hut"));
    // Hut finds its need Tea, but no footprint has that id. The log ends with the id of the source
    // row, Hut, not with the id it looked for.
    EXPECT_FALSE(BuildCompositeContent(hut, rows));
}

}  // namespace
}  // namespace Velmora
