#include "core/ids/unique_id.h"

#include <gtest/gtest.h>

#include "core/ids/tag_bank.h"
#include "engine/base/string_hash.h"

namespace Velmora {

TEST(StableStringHash, IsTheOneThatSavesStore) {
    EXPECT_EQ(StableStringHash(""), 371857150);
    EXPECT_EQ(StableStringHash("abc"), 1099313834);
    EXPECT_EQ(StableStringHash({"abc\0def", 7}), 1099313834);
    EXPECT_EQ(UniqueId("abc").GetHashCode(), 1099313835);
}

TEST(UniqueId, ParsesTexts) {
    struct Case {
        const char *text, *rawValue, *tags, *name;
    };
    for (const Case& c : std::initializer_list<Case>{
             {"AC_Property_Utility_Electricity", "AC_Property_Utility_Electricity", "<AC/Property/Utility>",
              "Electricity"},
             {"AtlanticCity_Property_Brown_Terrain01", "AC_Property_Brown_Terrain01", "<AC/Property/Brown>",
              "Terrain01"},
             {"Electricity_AC_Property", "AC_Property_Electricity", "<AC/Property>", "Electricity"},
             {"AC_Property_Brown_01", "AC_Property_Brown", "<AC/Property/Brown>", ""},
             {"AC__Property_", "AC_Property", "<AC/Property>", ""},
             {"AC_AC_X", "AC_AC_X", "<AC/AC>", "X"},
             {"W3_L2_OneStar", "Width3_Length2_Rarity1", "<Width3/Length2/Rarity1>", ""},
             {"Sea-Side_Bar", "Sea_Bar", "<>", "Sea_Bar"},
             {"ac_property", "ac_property", "<>", "ac_property"},
             {"2024", "", "<>", ""},
         }) {
        for (const char* time : {"first", "second"}) {
            const UniqueId id(c.text);
            EXPECT_EQ(id.RawValue(), c.rawValue) << time;
            EXPECT_EQ(id.GetTagContainer().ToString(), c.tags) << time;
            EXPECT_EQ(id.Name(), c.name) << time;
        }
    }
}

}  // namespace Velmora
