/*
 * Checks the predefined ids and the functions of ConstsFilter that classify an id by its tags. The
 * table of ids is expanded from predefined_ids.inc, so an entry added there is tested here too,
 * once the expected count is raised.
 */
#include "core/ids/consts_filter.h"

#include <gtest/gtest.h>

namespace Velmora {

TEST(ConstsFilter, IdsAreMadeOfTags) {
    const struct {
        UniqueId id;
        std::string_view text;
    } ids[] = {
#define ID(name, text) {ConstsFilter::name, #text},
#include "core/ids/predefined_ids.inc"
#undef ID
    };
    EXPECT_EQ(std::size(ids), 164u);
    for (const auto& [id, text] : ids) {
        EXPECT_EQ(id.RawValue(), text);
        // These two carry a name; each other id must consist of tags alone.
        const bool isNamed = id == ConstsFilter::StillyardSetup || id == ConstsFilter::ShowBehindWallId;
        EXPECT_EQ(id.Type(), isNamed ? UniqueIdType::Name : UniqueIdType::Filter) << text;
    }
}

TEST(ConstsFilter, ClassifiesContent) {
    // An empty building means that the id is no building card, though it may still have a sprite,
    // as AC_Residential does.
    const struct {
        const char *text, *building, *sprite;
    } cases[] = {
        {"AC_Business_s1_Bar", "Business", "Business"},
        {"AC_Residential", "", "Residential"},
        {"AC_Residential_House_s2_Villa", "House", "Residential_House"},
        {"AC_Property_Brown", "", ""},
    };
    for (const auto& c : cases) {
        const UniqueId id(c.text);
        EXPECT_EQ(ConstsFilter::ExtractBuildingId(id).RawValue(), c.building) << c.text;
        EXPECT_EQ(ConstsFilter::IsBuildingCard(id), *c.building != 0) << c.text;
        EXPECT_EQ(ConstsFilter::ExtractBuildingSpriteId(id).RawValue(), c.sprite) << c.text;
    }
    EXPECT_TRUE(ConstsFilter::HasRarity(UniqueId("AC_Business_s1_Bar")));
    EXPECT_FALSE(ConstsFilter::HasRarity(UniqueId("AC_Property_Brown")));
    EXPECT_EQ(ConstsFilter::RemovePlayerTokenVariantTag(UniqueId("PlayerToken_Gold_Cat")).RawValue(),
              "PlayerToken_Cat");
}

}  // namespace Velmora
