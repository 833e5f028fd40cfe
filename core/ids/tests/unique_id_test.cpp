/*
 * Exercises ids from parsing and matching to hashing, sorting, copying and use by several threads.
 * The tests of a process share one table of ids that is never emptied, so a text made in one test
 * is already known in the next. Tests about which id comes first with a text or a hash, or about a
 * hash that leads nowhere, therefore rely on texts that nothing else has stored before.
 */
#include "core/ids/unique_id.h"

#include <gtest/gtest.h>
#include <sanitizer/allocator_interface.h>

#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/base/string_hash.h"
#include "engine/testing/expect_log.h"

namespace Velmora {

// Ids are looked up by hash, so a change to these numbers would cut saved hashes off from their
// ids.
TEST(StableStringHash, IsTheOneThatSavesStore) {
    EXPECT_EQ(StableStringHash(""), 371857150);
    EXPECT_EQ(StableStringHash("abc"), 1099313834);
    EXPECT_EQ(StableStringHash({"abc\0def", 7}), 1099313834);
    // The id's code is the hash of its text with the lowest bit flipped; 1099313834 is even, so
    // that adds one.
    EXPECT_EQ(UniqueId("abc").GetHashCode(), 1099313835);
}

TEST(UniqueId, ParsesTexts) {
    struct Case {
        const char *text, *rawValue, *tags, *name;
    };
    // Tags move to the front in their order, other segments are joined as the name, and empty or
    // all-digit segments drop out. Tag names are case-sensitive, so ac_property contains none.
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
        // The first pass may have to parse the text; by the second the table knows it, and both
        // ways must give the same id.
        for (const char* time : {"first", "second"}) {
            const UniqueId id(c.text);
            EXPECT_EQ(id.RawValue(), c.rawValue) << time;
            EXPECT_EQ(id.GetTagContainer().ToString(), c.tags) << time;
            EXPECT_EQ(id.Name(), c.name) << time;
        }
    }
}

TEST(UniqueId, MatchesPatterns) {
    using enum TagMatchResultType;
    // When the pattern has no name, a name in the candidate only lowers the grade: equal tags give
    // MatchExact instead of Equal. A pattern with a name demands that very name and all of its
    // tags, so AC_Business_Bar fails where AC_Business still matches partially.
    const struct {
        const char *pattern, *candidate;
        TagMatchResultType grade;
    } cases[] = {
        {"AC_Property", "AC_Property_Brown_Terrain01", MatchFull},
        {"AC_Property", "AC_Property_Terrain01", MatchExact},
        {"AC_Property", "AC_Property_Brown", MatchFullWithName},
        {"AC_Property", "AC_Property", Equal},
        {"AC_Property_Terrain01", "AC_Property_Brown_Terrain01", MatchFullWithName},
        {"AC_Property_Terrain01", "AC_Property_Terrain02", MatchFail},
        {"AC_Business_Bar", "AC_Property_Bar", MatchFail},
        {"AC_Business", "AC_Property", MatchPartial},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(UniqueId(c.pattern).Match(UniqueId(c.candidate)), c.grade)
            << c.pattern << ' ' << c.candidate;
    }
    // A single tag as the pattern ignores the name, and the grade depends on the number of tags:
    // AC_Bar has one and gets MatchExact, Resource_Soft_Currency has more and gets MatchFull.
    EXPECT_EQ(UniqueId::Match(Tags::ICurrencyResource, UniqueId("Resource_Soft_Currency")), MatchFull);
    EXPECT_EQ(UniqueId::Match(Tags::ICityDatabaseName, UniqueId("AC_Bar")), MatchExact);
    EXPECT_EQ(UniqueId::Match(Tags::ICurrencyResource, UniqueId("AC")), MatchFail);
}

TEST(UniqueId, IsFoundByItsHash) {
    const UniqueId id = UniqueId::Create<Tags::Stillyard>("GlobalSetup");
    EXPECT_EQ(id.RawValue(), "Stillyard_GlobalSetup");
    EXPECT_EQ(UniqueId(id.GetHashCode()), id);

    std::vector<std::string> warnings;
    LogListener listener([&](const LogEntry& entry) { warnings.push_back(entry.text); });
    EXPECT_TRUE(UniqueId(UniqueId::Empty.GetHashCode()).IsEmpty());
    EXPECT_TRUE(UniqueId(-2).IsEmpty());
    // Remove doesn't store its result for lookup, so the hash leads nowhere and causes the second
    // warning. The code of the empty id causes none.
    const UniqueId removed = UniqueId::Remove(Tags::PlayerTokenVariant, UniqueId("PlayerToken_Gold_Hash"));
    EXPECT_EQ(removed.RawValue(), "PlayerToken_Hash");
    EXPECT_TRUE(UniqueId(removed.GetHashCode()).IsEmpty());
    ASSERT_EQ(warnings.size(), 2u);
    EXPECT_EQ(warnings[0], "Could not load UniqueId with HashCode '-2' / [FFFFFFFE]");
}

TEST(UniqueId, BelongsToTheFirstWithItsText) {
    // Create stores the text with LEADERBOARD as the name before the text is parsed, and the
    // lookup below returns that id.
    const UniqueId named = UniqueId::Create<Tags::TEMPLATE>("LEADERBOARD");
    EXPECT_EQ(UniqueId("TEMPLATE_LEADERBOARD").Name(), "LEADERBOARD");

    // Another spelling is parsed, and so has both tags; it is still the same id.
    const UniqueId parsed("TEMPLATE__LEADERBOARD");
    EXPECT_EQ(parsed.Name(), "");
    EXPECT_EQ(parsed, named);
    EXPECT_EQ(std::hash<UniqueId>()(parsed), std::hash<UniqueId>()(named));
}

TEST(UniqueId, TellsTextsWithEqualHashesApart) {
    AllowAnyErrorInLog();  // the clash is logged once in a process, by whichever test comes first
    // Found by search.
    const UniqueId one("xtfpfiiaatv"), other("xigbbbmoqxi");
    ASSERT_EQ(one.GetHashCode(), other.GetHashCode());
    EXPECT_NE(one, other);
    EXPECT_EQ(other.RawValue(), "xigbbbmoqxi");
    EXPECT_EQ(UniqueId(other.GetHashCode()), one);
}

TEST(UniqueId, ChangesItsTags) {
    ExpectLog("Hash code could not be matched");
    UniqueId id("Bar");
    // AddTags takes the tags of a text and drops its name. Aliases are added as they are, so
    // AtlanticCity stays in the text.
    id.AddTag(Tags::AtlanticCity).AddTags("Business_s1_Ignored");
    EXPECT_EQ(id.RawValue(), "AtlanticCity_Business_s1_Bar");
    id.FixTags();
    EXPECT_EQ(id.GetTagContainer().ToString(), "<AC/Business/s1>");
    // FixTags exchanges the tags but keeps the text. SetName below builds the text anew from the
    // tags, and just then AC appears in it.
    EXPECT_EQ(id.RawValue(), "AtlanticCity_Business_s1_Bar");
    EXPECT_NE(id, UniqueId("AC_Business_s1_Bar"));
    id.SetName("");
    EXPECT_EQ(id.RawValue(), "AC_Business_s1");
    EXPECT_EQ(id.Type(), UniqueIdType::Filter);

    EXPECT_TRUE(id.AddTagWithHash(Tags::AtlanticCity.Hash(), true));
    EXPECT_FALSE(id.AddTagWithHash(5, true));
    EXPECT_EQ(id.RawValue(), "AC_Business_s1_AtlanticCity_HashFail");
    try {
        id.AddTag(Tags::ISessionTag);
        FAIL();
    } catch (const ArgumentError& error) {
        EXPECT_STREQ(error.what(),
                     "ISessionTag should be a Velmora.Core.Code.Utils.SystemCore.TagSystem.MasterTag");
    }
}

TEST(UniqueId, DerivesOthers) {
    const UniqueId house("AC_Residential_House_s1_Villa");
    // Filter drops the name. Given an id it keeps each matching tag; given a single tag it stops
    // at the first.
    EXPECT_EQ(UniqueId("Building_Landmark").Filter(house).RawValue(), "Residential_House");
    EXPECT_EQ(UniqueId::Filter(Tags::Building, house).RawValue(), "Residential");
    EXPECT_EQ(UniqueId::Filter(Tags::Paris, house), UniqueId::Empty);
    EXPECT_EQ(UniqueId::Replace(Tags::Building, Tags::Hotel, house).RawValue(), "AC_Hotel_Hotel_s1_Villa");
    EXPECT_EQ(UniqueId::Remove(UniqueId("House_Rarity"), house).RawValue(), "AC_Residential_Villa");
}

TEST(UniqueId, SortsAsPeopleExpect) {
    std::vector<UniqueId> ids;
    for (const char* text : {"b", "aB", "B_a", "AB", "ab", "a_b", "a", "B2"}) ids.push_back(UniqueId(text));
    ids.push_back(UniqueId::Empty);
    std::ranges::sort(ids, [](const auto& x, const auto& y) { return UniqueId::Compare(x, y) < 0; });
    std::string sorted;
    for (const auto& id : ids) sorted += id.RawValue() + ' ';
    // Case decides only between texts that are otherwise equal, lower case first, and the
    // underscore sorts before letters and digits. The leading space comes from the empty id.
    EXPECT_EQ(sorted, " a a_b ab aB AB b B_a B2 ");
    EXPECT_EQ(UniqueId::CompareHash(ids[1], ids[1]), -1);
}

// Atomic because the hook counts allocations on whichever thread makes them, and it stays
// installed for the tests that follow.
std::atomic<int> allocations = 0;

TEST(UniqueId, CopiesAndComparesWithoutAllocating) {
    const UniqueId id("AC_Property_Brown_Terrain01"), spelled("AtlanticCity_Property_Brown_Terrain01");
    const UniqueId other("AC_Property_Brown_Terrain02");
    std::array<UniqueId, 100> copies;
    UniqueId::Compare(id, other);  // the first comparison opens the collation
    __sanitizer_install_malloc_and_free_hooks([](const volatile void*, std::size_t) { ++allocations; },
                                              [](const volatile void*) {});
    const auto before = allocations.load();
    // Results are summed and checked after the second reading of the counter, so the checks can't
    // add allocations of their own.
    int equal = 0;
    for (auto& copy : copies) {
        copy = id;
        equal += copy == spelled && copy != other &&
                 std::hash<UniqueId>()(copy) != std::hash<UniqueId>()(other) &&
                 UniqueId::Compare(copy, other) < 0 && copy.Match(spelled).IsEqual();
    }
    const auto after = allocations.load();
    EXPECT_EQ(equal, 100);
    EXPECT_EQ(after, before);
    delete new int;
    EXPECT_GT(allocations, after);  // the hook does count
}

TEST(UniqueId, CanBeMadeOnAnyThread) {
    std::vector<std::vector<UniqueId>> made(4);
    {
        std::vector<std::jthread> threads;
        // The outer list has its full size from the start and each thread fills its own entry, so
        // the threads share just the table of ids. Leaving the block joins them before the lists
        // are read.
        for (auto& ids : made) {
            threads.emplace_back([&ids] {
                for (int i = 0; i < 500; ++i) ids.push_back(UniqueId("AC__Thread" + std::to_string(i)));
            });
        }
    }
    for (const auto& ids : made) EXPECT_EQ(ids, made[0]);
    EXPECT_EQ(made[0][7].RawValue(), "AC_Thread7");
}

}  // namespace Velmora
