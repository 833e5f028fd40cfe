/*
 * Checks the compiler against the real content tables, to which the tests add small pieces of
 * their own. CompileWith runs the whole compilation and Unpack reads one table back from its
 * container, so the tests look at the same bytes that would be loaded. Other tests check rules of
 * the content itself, such as prices and filled tables, and so can fail after an edit of the
 * content alone. The last ones work on ThingNumbers directly, without any content.
 */
#include "content/compiler/compile.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "content/compiler/book.h"
#include "content/compiler/numbers.h"
#include "content/compiler/tables.h"
#include "schema/core/proto_database_container.h"
#include "schema/database/basic_infos.h"
#include "schema/database/building_footprint.h"
#include "schema/database/building_infos.h"
#include "schema/database/residential_profit_data.h"
#include "schema/database/tutorials/tutorial_step_infos.h"
#include "schema/database/upgrade_cost_per_level.h"
#include "schema/message/base64.h"
#include "schema/message/descriptor.h"

using namespace Velmora;
using namespace Velmora::Authoring;
using testing::ElementsAre;

namespace {

// The real content, with a file of its own added.
Compiled CompileWith(const std::string& text) {
    // Read from disk once and then copied for each call, so what one test adds doesn't reach the
    // next. The path is relative, so the tests must run where content/tables can be found.
    static const Sources content = ReadSources("content/tables");
    Sources sources = content;
    sources["test.yaml"] = text;
    return Compile(sources, "");
}

template <class Table>
Table Unpack(const Compiled& compiled, std::vector<std::uint64_t>& guids) {
    // A table without rows has no container, and at() then throws, which fails the test.
    const auto envelope =
        Parse<ProtocolDatabaseEnvelope>(compiled.containers.at(std::string(Table::descriptor.Name())));
    EXPECT_EQ(envelope.innerMessage->type_url, "content/" + std::string(Table::descriptor.fullName));
    // Overwrites the guids of the table unpacked before; a test that needs them must look before
    // its next Unpack.
    guids = envelope.entryGuids;
    return Parse<Table>(envelope.innerMessage->value);
}

TEST(CompileContent, WritesTheRowsOfAThing) {
    // The id carries data as well: its "s2" becomes the tier 2 that is expected below.
    const Compiled compiled = CompileWith("house AC_House_s2_Shed: {needs: [Food], footprint: [_X, XO]}");
    // A problem doesn't stop the compilation, so each is reported as a failure here, with its
    // place, before the rows are checked.
    for (const Problem& problem : compiled.problems) ADD_FAILURE() << problem.ToString();

    std::vector<std::uint64_t> guids;
    for (const BasicInfos& row : Unpack<BasicInfosDatabase>(compiled, guids).list) {
        if (row.uniqueId != "AC_House_s2_Shed") continue;
        EXPECT_EQ(row.tier, 2);
        EXPECT_EQ(row.templateId, "TEMPLATE_RESIDENTIAL");
    }
    for (const auto& row : Unpack<ResidentialProfitDataDatabase>(compiled, guids).list) {
        if (row.uniqueId != "AC_House_s2_Shed") continue;
        // Ten levels, each a quarter of the first value above the one before: 3000 / 4 = 750, so
        // 3000, 3750 and on to 3000 + 9 * 750 = 9750.
        EXPECT_THAT(row.minProductionPerLevel,
                    ElementsAre(3000, 3750, 4500, 5250, 6000, 6750, 7500, 8250, 9000, 9750));
    }
    std::vector<std::vector<std::string>> lines;
    const auto footprints = Unpack<BuildingFootprintDatabase>(compiled, guids);
    for (const BuildingFootprint& row : footprints.list) {
        if (row.uniqueId == "AC_House_s2_Shed") lines.push_back(row.footprintBlockList);
    }
    // Each text of the footprint becomes a row of its own and each character an item in it: "_X"
    // turns into "_" and "X". The order of the rows is that of the texts.
    EXPECT_THAT(lines, ElementsAre(ElementsAre("_", "X"), ElementsAre("X", "O")));
    ASSERT_EQ(guids.size(), footprints.list.size());
    // With less_equal, equal neighbours count as unsorted too, so this demands guids that strictly
    // rise and thus are unique. It covers the whole table, not just the added house.
    EXPECT_TRUE(std::ranges::is_sorted(guids, std::ranges::less_equal()));
}

TEST(CompileContent, ReadsStepsOfTutorials) {
    // The steps cover the forms side by side: one with target, value, number and state, one with a
    // number but no value and an ending, and one whose target is left out with "-".
    const Compiled compiled = CompileWith(
        "sequence Tutorial_Sample:\n"
        "  steps:\n"
        "    - MoveAndAlignCamera AC_Property_Brown_Terrain01|1.5;-2 FarZoom 90 in ShopUxState\n"
        "    - GivePlayerCurrency SoftCurrency 250.5 until Reach CityLevel 3 in AC\n"
        "    - OverrideOnScreenMrFendrakeBubble - $KEY_HI");
    for (const Problem& problem : compiled.problems) ADD_FAILURE() << problem.ToString();

    std::vector<std::uint64_t> guids;
    std::vector<std::string> steps, ends;
    for (const TutorialStepInfos& row : Unpack<TutorialStepInfosDatabase>(compiled, guids).list) {
        if (row.uniqueId != "Tutorial_Sample") continue;
        // Slashes keep empty fields visible, so a word that landed in the wrong field shows up as
        // a shifted text.
        steps.push_back(fmt::format("{}/{}/{}/{}/{}", row.tutorialStep, row.tutorialStepTarget,
                                    row.tutorialStepValue, row.tutorialStepQuantity, row.entranceContext));
    }
    for (const ConditionInfo& row : Unpack<TutorialStepExitConditionInfosDatabase>(compiled, guids).list) {
        // Verb and context are enough to see that the ending was read as a condition of its own.
        if (row.uniqueId == "Tutorial_Sample") ends.push_back(row.targetVerb + row.targetContext);
    }
    // In the second step "in AC" belongs to the ending, so the state stays empty. In the third,
    // "-" leaves the target empty, the word KEY has become TUTORIAL_SAMPLE, and the number is 0
    // because none was written.
    EXPECT_THAT(steps,
                ElementsAre("MoveAndAlignCamera/AC_Property_Brown_Terrain01|1.5;-2/FarZoom/90/ShopUxState",
                            "GivePlayerCurrency/SoftCurrency//250.5/",
                            "OverrideOnScreenMrFendrakeBubble//TUTORIAL_SAMPLE_HI/0/"));
    // Steps without an ending still have a row here, with empty fields, so the rows of both tables
    // match one to one.
    EXPECT_THAT(ends, ElementsAre("", "ReachAC", ""));
}

TEST(Prices, AnUpgradeCostsNoMoreThanOneOfABuildingWithMoreStars) {
    const Compiled compiled = CompileWith("");
    std::vector<std::uint64_t> guids;
    std::map<std::string, int> stars;
    // The tier of a building serves as its number of stars.
    for (const BasicInfos& row : Unpack<BasicInfosDatabase>(compiled, guids).list)
        stars[row.uniqueId] = static_cast<int>(row.tier);
    std::map<std::string, std::string> groups;  // homes, shops or parks of one city
    // City and type together make the group, so a home is compared with homes of its own city, not
    // with shops or with homes elsewhere.
    for (const BuildingInfos& row : Unpack<BuildingInfosDatabase>(compiled, guids).list)
        groups[row.uniqueId] = fmt::format("{} {}", CityOf(row.uniqueId), static_cast<int>(row.type));

    const auto prices = Unpack<UpgradeCostPerLevelDatabase>(compiled, guids);
    for (const UpgradeCostPerLevel& plain : prices.list) {
        for (const UpgradeCostPerLevel& grand : prices.list) {
            // The loops meet each pair in both orders. Only the order in which plain has fewer
            // stars goes on, so equal stars are not compared and no pair is checked twice.
            if (groups[plain.uniqueId] != groups[grand.uniqueId] ||
                stars[plain.uniqueId] >= stars[grand.uniqueId])
                continue;
            // Both lists are read with the same index, so grand needs at least as many levels as
            // plain. Equal costs are allowed. The index starts at 0, levels at 1, hence the i + 1
            // in the message.
            for (std::size_t i = 0; i < plain.upgradeCostList.size(); ++i) {
                EXPECT_LE(plain.upgradeCostList[i], grand.upgradeCostList[i])
                    << plain.uniqueId << " and " << grand.uniqueId << " at level " << i + 1;
            }
        }
    }
}

TEST(CompileContent, LiveTablesTakeThePlaceOfTheShippedOnes) {
    const auto shipped = CompileWith("").containers;
    // Nothing differs, so nothing may be sent.
    EXPECT_TRUE(MakeLiveTables(shipped, shipped).empty());

    // Three kinds of change are set up at once: the added house changes a table that both sides
    // have, CreditsInfoDatabase is missing from the new side, and NeedDataDatabase is missing from
    // the shipped side.
    auto changed = CompileWith("house AC_House_s2_Shed: {needs: [Food], footprint: [O]}").containers;
    changed.erase("CreditsInfoDatabase");
    auto older = shipped;
    older.erase("NeedDataDatabase");
    const auto live = MakeLiveTables(changed, older);
    const auto read = [](const auto& containers, const std::string& name, bool isText) {
        // Live tables are Base64 text while containers are plain bytes, so the caller must say
        // which it passes.
        return Parse<ProtocolDatabaseEnvelope>(isText ? FromBase64(containers.at(name)).value()
                                                      : containers.at(name));
    };
    const auto things = read(live, "BasicInfosDatabase", true);
    // All shipped rows are removed, even those that come back unchanged in the new table.
    EXPECT_EQ(things.removedEntries, read(shipped, "BasicInfosDatabase", false).entryGuids);
    // The one row more is that of the added house.
    EXPECT_EQ(things.entryGuids.size(), things.removedEntries.size() + 1);

    const auto added = read(live, "NeedDataDatabase", true);
    // A table that wasn't shipped comes with all its rows and has none to remove.
    EXPECT_EQ(added.entryGuids, read(changed, "NeedDataDatabase", false).entryGuids);
    EXPECT_TRUE(added.removedEntries.empty());

    const auto emptied = read(live, "CreditsInfoDatabase", true);
    EXPECT_EQ(emptied.removedEntries, read(shipped, "CreditsInfoDatabase", false).entryGuids);
    EXPECT_TRUE(emptied.entryGuids.empty());
    // An emptied table still names its type, though it has no content left.
    EXPECT_EQ(emptied.innerMessage->type_url, "content/Velmora.CreditsInfoDatabase");
    EXPECT_TRUE(emptied.innerMessage->value.empty());
}

TEST(CompileContent, FillsEveryTableThatTheGameReads) {
    // Nobody reads them, or no entry needs one for now.
    const std::set<std::string_view> empty = {"AuctionTicketRefillCostDatabase",
                                              "AuctionTicketRefillRateDatabase",
                                              "CurrencyInfosDatabase",
                                              "NeedInfosDatabase",
                                              "PropertyRentPerLevelDatabase",
                                              "ReviewPopupLevelTriggerDatabase",
                                              "ShopDataDatabase",
                                              "ShopItemPromoOverrideDatabase",
                                              "TableDefinitionExampleDatabase",
                                              "UpgradeCardXPPerLevelDatabase",
                                              "UpgradeDataPerLevelDatabase"};
    const Compiled compiled = CompileWith("");
    for (const MessageDescriptor* message : AllMessages()) {
        // Messages without a row type are no tables.
        if (!message->row) continue;
        // Checks both ways: a table that has no rows must be in the list above, and one in the
        // list must have none. Whoever writes the first row for a listed table must take its name
        // out.
        EXPECT_EQ(compiled.containers.contains(std::string(message->Name())),
                  !empty.contains(message->Name()))
            << message->Name();
    }
}

TEST(CompileContent, TellsWhereAMistakeStands) {
    const std::string house = "house AC_House_s1_Odd:\n  needs: [Food]\n  footprint: [O]\n";
    const auto london = [](const std::string& number, const std::string& goal) {
        // Doubled braces are how fmt writes a single one. The goals are quoted because a comma, as
        // in "UpgradeToLevel House 1, 9", would otherwise end the entry in a map written in
        // braces.
        return fmt::format(
            "storyMission London_Mission_S01_C04_E01_{}: {{goals: '{}', gives: {{$coins: 1}}}}", number,
            goal);
    };
    struct Case {
        std::string text;
        int line;
        std::string problem;
    };
    const std::vector<Case> cases = {
        {"house AC_Huose_s1_Odd: {needs: [Food], footprint: [O]}", 1,
         "doesn't have the form $city_House_$stars_$name"},
        {"house AQ_House_s1_Odd: {needs: [Food], footprint: [O]}", 1, "\"AQ\" is no city (AC, "},
        {"need AC_Need_Pack:", 1, "needs a name of its own"},
        {"need AC_Need_Soap_Hotel:", 1, "the game reads this id as \"AC_Need_Hotel_Soap\""},
        {"hause AC_House_s1_Odd:", 1, "Nothing can be a \"hause\""},
        {house + "  prize: 5\n", 4, "a house knows no \"prize\""},
        {house + "  UpgradeCostPerLevel: []\n", 1, "0 rows of UpgradeCostPerLevel"},
        {house + "  UpgradeInfos: {cardCostUniqueId: Elsewhere}\n", 4,
         "no UpgradeCardCostPerLevel \"Elsewhere\""},
        {house + "  BuildingInfos: {maxlevel: 5}\n", 4, "has no \"maxlevel\", only uniqueId, type"},
        {house + "  BuildingInfos: {type: Castle}\n", 4, "\"Castle\" is none of Nothing, Residential"},
        {house + "  MissionInfos: {}\n", 4, "a house has no MissionInfos"},
        {"house AC_House_s1_Odd: {needs: [Water], footprint: [O]}", 1, "no need \"AC_Need_Water\""},
        {"house AC_House_s1_Odd: {needs: [Food], footprint: [XX]}", 1, "needs one O"},
        {house + "  opens: Reach CityLvel 2 in AC\n", 4, "\"CityLvel\" is neither a thing nor made of tags"},
        {house + "  opens: Reach CityLevel 2\n", 4, "which city?"},
        {house + "  opens: Collect Property 100\n", 4, "unlocks only with GameStart"},
        {house + "  upgrade: [100, 200]\n", 4, "upgradeCostList has 2 values, not 10"},
        {house + "  price: {$coins: 5, $gems: 1}\n", 4, "Resource_Hard_Currency is a second price"},
        {"smallPack AC_Pack_Odd: {PackedContent: {cardUniqueId: AC_Pack_Random_VS1, quantity: 1}}", 1,
         "pack within"},
        {"lot AC_Property_Brown_Loop: {opens: Purchase AC_Property_Brown_Loop}", 1, "wait for each other"},
        {"city Global_TravelAvailable: {opens: Reach CityLevel 2 in Global}", 1, "wait for each other"},
        {"tier AC_Achievement_Odd_Tier1: {goals: Demolish House 3, gives: {$gems: 1}}", 1,
         "\"Demolish\" is no action"},
        {"tier AC_Achievement_Odd_Tier1: {goals: Complete AC_Mission_S01_C09_E01_M01, gives: {$gems: 1}}", 1,
         "no thing that \"AC_Mission_S01_C09_E01_M01\" stands for"},
        {"cityLevel AC_CityLevel_Step01: {untilWealth: 5}", 1, "already"},
        {house + "  opens: Reach CityLevel 3 in AC\n", 1, "is missing in the unlocks of AC_CityLevel_Step03"},
        {london("M01", "IsPlaced House 30"), 1, "needs 30 of House"},
        {london("M02", "UpgradeToLevel House 1, 9"), 1, "needs 1 of House, but the story has led to only 0"},
        {london("M03", "SupplyNeeds Hotel 2, London_Need_Goods 10, Property"), 1, "needs 2 homes"},
        {london("M04", "Reach Population 5000 in CityObjective"), 1, "needs 5000 people"},
        {london("M05", "Reach TotalWealth 9000000"), 1, "needs 9000000 wealth"},
        {london("M08", "Reach Population 1 in London"), 1, "hears of each lot"},
        {london("M09", "UpgradeToLevel House 1, 2"), 1, "cards of other cities count"},
        {"storyMission London_Mission_S01_C01_E01_M07:\n  goals: Move House 1\n"
         "  gives: {$coins: 1, London_Business_s5_Emporium: 1}",
         3, "is still locked"},
        {"storyMission Paris_Mission_S01_C01_E01_M07: {goals: Reach CityLevel 10 in Paris, gives: {$coins: "
         "1}}",
         1, "wealth, but the story has led to only"},
        {"storyMission Paris_Mission_S01_C04_E01_M01: {goals: Collect ChanceDrummet 1, gives: {$coins: 1}}",
         1, "Feature_ChanceDrummet may still be closed"},
        {"house AC_House_s1_Odd: {needs: [Food]", 1, "end of"},
        {"sequence Tutorial_Odd: {steps: [WaitFrDelay 2]}", 1, "\"WaitFrDelay\" is no step"},
        {"sequence Tutorial_Odd: {steps: [ShowTutorialArrow MissionMenuButton Up]}", 1, "knows no \"Up\""},
        {"sequence Tutorial_Odd: {steps: [ShowTutorialArrow MisionMenuButton Top]}", 1,
         "neither a thing nor"},
        {"sequence Tutorial_Odd: {steps: [ClearAllTutorialElements until Tapp TopHud]}", 1, "\"Tapp\" is no"},
        {"sequence Tutorial_Odd: {steps: [SendToBackground]}", 1, "would hold up all later"},
        {"sequence Tutorial_Odd:\n  steps:\n    - HideUIComponent AC_House_s1_MenuCard_Cottage\n"
         "    - ShowUIComponent BottomHud\n"
         "tutorial Tutorial_FTUE_Odd: {starts: Complete AC_Mission_S01_C01_E01_M01 in AC, plays: "
         "[Tutorial_Odd]}",
         3, "no ShowUIComponent AC_House_s1_MenuCard_Cottage follows"},
        {"bracket EventBracket_Gap: {tier: 2, from: 5, until: 9, first: 1, second: 1, others: 1}\n"
         "event Event_Odd: {brackets: [EventBracket_Village, EventBracket_Gap]}\n"
         "bracket EventBracket_Far: {tier: 1, from: 30, until: 40, first: 1, second: 1, others: 1}\n"
         "event Event_Strange: {brackets: [EventBracket_Village, EventBracket_Far]}",
         3, "no bracket for level 9"},
    };
    // All at once, each in a file of its own; "Odd" is a different thing in each.
    Sources sources = ReadSources("content/tables");
    const auto fileOf = [](std::size_t i) { return "test" + std::to_string(i) + ".yaml"; };
    for (std::size_t i = 0; i < cases.size(); ++i) {
        std::string text = cases[i].text;
        // The index goes behind each "Odd": in case 5, AC_House_s1_Odd becomes AC_House_s1_Odd5.
        // The search goes on after the word, or it would find the same one forever. No line break
        // is added, so the expected lines still hold. Ids without "Odd" stay as they are and must
        // differ between the cases by themselves.
        for (auto odd = text.find("Odd"); odd != std::string::npos; odd = text.find("Odd", odd + 3))
            text.insert(odd + 3, std::to_string(i));
        sources[fileOf(i)] = text;
    }
    // One compilation serves all the cases, so a mistake in one must not keep those in the others
    // from being found.
    const Compiled compiled = Compile(sources, "");
    for (std::size_t i = 0; i < cases.size(); ++i) {
        std::string all;
        bool found = false;
        for (const Problem& problem : compiled.problems) {
            // Only problems placed in the case's own file count; what it causes elsewhere is
            // ignored.
            if (problem.place.file != fileOf(i)) continue;
            all += problem.ToString() + "\n";
            // Line and message must fit in one and the same problem. Further problems in the file
            // do no harm, as many faulty texts break more than one rule.
            found |= problem.place.line == cases[i].line &&
                     problem.text.find(cases[i].problem) != std::string::npos;
        }
        // On a failure, all that was reported for the file is printed, which shows whether the
        // line or the wording is off.
        EXPECT_TRUE(found) << cases[i].text << "\ngave\n" << all;
    }
}

TEST(ThingNumbers, StayAndNewOnesRiseInTheOrderOfTheText) {
    ThingNumbers numbers;
    // Without known numbers, they are 1024, 2048 and 3072.
    numbers.Arrange({"a", "b", "c"});
    const auto a = numbers.Guid("a", 0), b = numbers.Guid("b", 0), c = numbers.Guid("c", 0);

    // A round trip through the text, as between two compilations.
    numbers = ThingNumbers(numbers.Text());
    // The new ones fall into the gaps: "new" gets 512, "inserted" 1365, "too" 1706 and "last"
    // 4096.
    numbers.Arrange({"new", "a", "inserted", "too", "b", "c", "last"});
    std::vector<std::uint64_t> guids;
    for (const char* id : {"new", "a", "inserted", "too", "b", "c", "last"}) {
        guids.push_back(numbers.Guid(id, 0));
        // A second row of each thing shows that all rows of one thing sort before the first row of
        // the next.
        guids.push_back(numbers.Guid(id, 1));
    }
    EXPECT_TRUE(std::ranges::is_sorted(guids, std::ranges::less_equal())) << numbers.Text();

    // Now c stands before a, so the numbers can't all rise. Those of a and b are the longest
    // rising selection, and c keeps 3072 out of order. "between" gets 1024 / 3 = 341, as it shares
    // the gap before a with c.
    numbers.Arrange({"c", "between", "a", "b"});
    EXPECT_EQ(numbers.Guid("a", 0), a);
    EXPECT_EQ(numbers.Guid("b", 0), b);
    EXPECT_EQ(numbers.Guid("c", 0), c);
}

TEST(ThingNumbers, RefuseWhatWouldChangeANumber) {
    // Nothing lies between 1 and 2: x tries 2, finds it taken, moves on to 3 and is then past b.
    EXPECT_THROW(ThingNumbers("1 a\n2 b\n").Arrange({"a", "x", "b"}), ArgumentError);
    // In turn: one number for two ids, one id with two numbers, and the marker of an unresolved
    // merge, at which reading stops early.
    for (const char* text : {"1 a\n1 b\n", "1 a\n2 a\n", "1 a\n<<<<<<< HEAD\n2 b\n"})
        EXPECT_THROW(ThingNumbers{text}, ArgumentError) << text;
    EXPECT_NO_THROW(ThingNumbers("1 a\n1 a\n"));
}

}  // namespace
