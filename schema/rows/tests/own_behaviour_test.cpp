/*
 * Checks behaviour that messages and level lists have beyond holding data: upgrading old mission
 * targets, building packed content from values, weighted drawing and finding the last value set up
 * to a level.
 */
#include <gmock/gmock.h>

#include "schema/database/card_random_selection/weigthed_selection_entry.h"
#include "schema/database/mission_objective_infos.h"
#include "schema/database/packed_content.h"
#include "schema/rows/levels.h"

using namespace Velmora;
using testing::ElementsAre;

namespace {

TEST(MissionObjectiveInfos, UpgradesTheOldSingleTarget) {
    MissionObjectiveInfos old;
    old.oldTargetGoal = "House";
    old.oldTargetValue = 3;
    old.oldTargetContext = "AC";
    MissionObjectiveInfos mixed = old;
    // With goals already in the new list, the old goal must not replace or join them, while the
    // context list is still empty and takes the old value.
    mixed.targetGoal = {"Hotel", "Business"};

    for (int time = 0; time < 2; ++time) {  // a second call changes nothing
        old.Upgrade();
        EXPECT_THAT(old.targetGoal, ElementsAre("House"));
        EXPECT_THAT(old.targetValue, ElementsAre(3));
        EXPECT_THAT(old.targetContext, ElementsAre("AC"));
    }
    mixed.Upgrade();
    EXPECT_THAT(mixed.targetGoal, ElementsAre("Hotel", "Business"));
    EXPECT_THAT(mixed.targetContext, ElementsAre("AC"));

    MissionObjectiveInfos empty;
    empty.Upgrade();
    // Even without old values the lists get one entry each.
    EXPECT_THAT(empty.targetGoal, ElementsAre(""));
    EXPECT_THAT(empty.targetValue, ElementsAre(0));
}

TEST(PackedContent, CanBeMadeFromItsValues) {
    const PackedContent line("ShopDailyRotationItem", "Resource_Soft_Currency", 5);
    EXPECT_EQ(line.CardUniqueIdT(), UniqueId("Resource_Soft_Currency"));
    // A round trip through bytes has to give an equal message.
    EXPECT_EQ(Parse<PackedContent>(line.Serialize()), line);
}

TEST(WeigthedSelectionEntry, IsNeverDrawnWithoutWeight) {
    std::vector<std::shared_ptr<WeigthedSelectionEntry>> entries;
    for (float weight : {0.0f, 1.0f, 0.0f}) {
        entries.push_back(std::make_shared<WeigthedSelectionEntry>());
        entries.back()->weight = weight;
    }
    // One draw could hit the right entry by luck, so it is repeated. The pointers are compared, so
    // it must be the very same entry.
    for (int i = 0; i < 20; ++i) EXPECT_EQ(RandomSelectWeighted(entries), entries[1]);
}

TEST(Levels, ZeroStandsForTheValueBelow) {
    const std::vector<std::int32_t> points = {5, 0, 8};
    std::vector<std::int32_t> found;
    // Level 0 lies before the list and gives 0, level 2 falls back to the 5 of level 1, and level
    // 4 lies past the end and gets the last 8.
    for (int level = 0; level <= 4; ++level) found.push_back(LastSetAtLevel(points, level));
    EXPECT_THAT(found, ElementsAre(0, 5, 5, 8, 8));
    EXPECT_EQ(LastSetAtLevel(std::vector<std::int32_t>{0, 0}, 2), 0);
    EXPECT_EQ(LastSetAtLevel(std::vector<std::int32_t>{}, 2), 0);
}

}  // namespace
