/*
 * Pins down the tag registry and the rules by which lists of tags are graded and filled. The first
 * tests walk the registry and its lookups through ancestors, markers and aliases; the later ones
 * run TagContainer on top of it, up to the limit of ten tags. That limit has two outcomes: adding
 * tags in code throws, while parsing a text logs and drops the surplus.
 */
#include <gtest/gtest.h>

#include <set>

#include "core/ids/tag_bank.h"
#include "core/ids/unique_id.h"
#include "engine/base/error.h"
#include "engine/testing/expect_log.h"

namespace Velmora {

using enum TagMatchResultType;

TEST(Tags, HaveNamesAndHashesOfTheirOwn) {
    std::set<std::string_view> names;
    std::set<std::int32_t> hashes;
    for (int i = 1; i < static_cast<int>(TagNumber::End); ++i) {
        const Tag tag{static_cast<TagNumber>(i)};
        // Markers such as ISessionTag don't fall under MasterTag. They and MasterTag itself are
        // left out, and the two lookups by name below must not find such tags either.
        if (tag == Tags::MasterTag || !TagBank::TagMatches(Tags::MasterTag, tag)) continue;
        EXPECT_TRUE(names.insert(tag.Name()).second) << tag.Name();
        EXPECT_TRUE(hashes.insert(tag.Hash()).second) << tag.Name();
        // Asking for the original matters here, because an alias such as W3 would otherwise come
        // back as Width3.
        EXPECT_EQ(TagBank::Get(tag.Hash(), true), tag);
    }
    EXPECT_EQ(names.size(), 528u);
    EXPECT_FALSE(TagBank::Get("MasterTag"));
    EXPECT_FALSE(TagBank::Get("ISessionTag"));
}

TEST(Tags, FallUnderAncestorsAndMarkers) {
    EXPECT_TRUE(TagBank::TagMatches(Tags::Building, Tags::House));
    EXPECT_FALSE(TagBank::TagMatches(Tags::House, Tags::Building));
    EXPECT_TRUE(TagBank::TagMatches(Tags::ICityDatabaseName, Tags::AtlanticCity));  // through its parent
    EXPECT_TRUE(TagBank::TagMatches(Tags::ISessionTag, Tags::Paris));
    EXPECT_FALSE(TagBank::TagMatches(Tags::IGameActionVerb, Tags::TutorialCameraTag));
    EXPECT_EQ(TagBank::Get(Tags::W3), Tags::Width3);
    EXPECT_EQ(TagBank::Get(Tags::W3.Hash(), false), Tags::Width3);
}

TEST(Tags, NameRarities) {
    EXPECT_EQ(GetRarityType(1), Tags::Rarity1);
    EXPECT_EQ(GetRarityType(5), Tags::Rarity5);
    for (const int other : {-1, 0, 6}) EXPECT_EQ(GetRarityType(other), Tags::RarityNone);
}

TEST(TagContainer, GradesTags) {
    using namespace Tags;
    const struct {
        std::initializer_list<Tag> pattern, candidate;
        TagMatchResultType grade;
    } cases[] = {
        {{Building}, {Residential}, Equal},
        {{Building}, {Residential, House}, MatchFull},
        {{Building, Residential}, {House}, MatchFull},
        {{House}, {Building}, MatchFail},
        {{Building, Paris}, {Residential, London}, MatchPartial},
        {{}, {}, Equal},
        {{}, {Building}, MatchFail},
        {{Building}, {}, MatchFail},
    };
    for (const auto& c : cases) {
        const auto pattern = TagContainer::Create(c.pattern), candidate = TagContainer::Create(c.candidate);
        EXPECT_EQ(TagContainer::Match(pattern, candidate), c.grade)
            << pattern.ToString() << candidate.ToString();
    }
}

TEST(TagContainer, AddsWhatAliasesStandFor) {
    TagContainer container;
    container.Add(Tags::AtlanticCity);
    container.Add(Tags::AtlanticCity);
    container.Add(Tags::AC);
    // The second AtlanticCity isn't found in the list, which by then holds AC, and so adds AC
    // again; the last call finds AC and adds nothing.
    EXPECT_EQ(container.ToString(), "<AC/AC>");
}

TEST(TagContainer, HoldsTenTags) {
    using namespace Tags;
    TagContainer container = TagContainer::Create({s0, s1, s2, s3, s4, s5, v1, v2});
    const std::array more{v3, v4, v5};
    try {
        container.Add(more);
        FAIL();
    } catch (const ArgumentError& error) {
        EXPECT_STREQ(error.what(), "Filter only support 10 tags. The last 1 field(s) will be omitted.");
    }
    EXPECT_EQ(container.Tags().Count(), 8);
    // Two of the three fit exactly and bring the count to ten, so even a single further tag must
    // throw.
    container.Add(std::span(more).first(2));
    EXPECT_THROW(container.Add(v5), ArgumentError);

    ExpectLog("The last 2 field(s) will be omitted.");  // the text may come from outside
    // The text has twelve tags. v5 and v6 are beyond the tenth and drop out, while Bar, standing
    // between them, remains as the name.
    EXPECT_EQ(UniqueId("s0_s1_s2_s3_s4_s5_v1_v2_v3_v4_v5_Bar_v6").RawValue(),
              "s0_s1_s2_s3_s4_s5_v1_v2_v3_v4_Bar");
}

}  // namespace Velmora
