/*
 * Upgrades save records written in old formats and checks what comes out. The records are read
 * from JSON or filled by hand, pass through Upgraded one format step at a time, and are then
 * compared as JSON without blanks or field by field. Arguments after the record, such as a date or
 * a city id, are handed on to its Upgrade calls, because some results depend on when or where the
 * record is loaded.
 */
#include <gmock/gmock.h>

#include "core/ids/unique_id.h"
#include "schema/save/city_problems/city_problems_save.h"
#include "schema/save/content_availability/content_access_group_save.h"
#include "schema/save/format_version.h"
#include "schema/save/missions/mission_save.h"
#include "schema/save/orvane/orvane_save.h"
#include "schema/save/player/player_save.h"
#include "schema/save/stillyard/stillyard_city_save.h"
#include "schema/save/tutorial/tutorial_save.h"

namespace Velmora {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// As the save runtime does it: one step after the other up to today's format.
template <class Record, class... Arguments>
Record Upgraded(Record record, const Arguments&... arguments) {
    // The loop counts on its own copy of the version, so an Upgrade that leaves record.version
    // alone fails the check below instead of looping forever.
    for (auto version = record.version; version < FormatVersionOf<Record>; ++version) {
        record.Upgrade(version, arguments...);
        EXPECT_EQ(record.version, version + 1);
    }
    return record;
}

template <class Record>
Record FromJson(std::string_view json) {
    return ParseJson<Record>(json);
}

std::string Json(const ProtocolMessage& record) {
    auto json = record.ToString();
    // Removes blanks inside string values too, so an expected text must hold no space or line
    // break anywhere.
    std::erase_if(json, [](char c) { return c == ' ' || c == '\n'; });
    return json;
}

TEST(SaveUpgrade, BringsOldRecordsToTodaysFormat) {
    // In the mission case the condition without a list gets [3] from its single value 3, while the
    // one that already has [2] keeps it despite its single value 1. The Stillyard case takes
    // generationDate from the DateTime argument, sets both claim indexes to -1 and drops the
    // generated lists, claimCount and freeClaimConsumed, but adClaimConsumed stays.
    const struct {
        std::string upgraded, expected;
    } cases[] = {
        {Json(Upgraded(
             FromJson<PlayerSave>(R"({"version": 1, "picture": "Old", "nextChanceDrummetCardDrawPerCity":
             {"7": "2021-03-04T10:00:00Z", "-9": "2021-03-05T10:00:00Z"}})"))),
         R"({"version":3,"nextChanceDrummetCardDrawPerCity":)"
         R"({"7":"2021-03-04T10:00:00Z","-9":"2021-03-05T10:00:00Z"},)"
         R"("nextChanceDrummetCardDrawPerCityWithBonus":)"
         R"({"7":{"nextDrawTimestamp":"2021-03-04T10:00:00Z","isChanceCardClaimed":true},)"
         R"("-9":{"nextDrawTimestamp":"2021-03-05T10:00:00Z","isChanceCardClaimed":true}},)"
         R"("picture":"PlayerToken_Silver_Quillhound"})"},

        {Json(Upgraded(FromJson<MissionGroupSave>(R"({"version": 1, "missionSaves": [{"conditionsSave": [
             {"currentCountTargetValue": 3}, {"currentCountTargetValue": 1, "currentCountTargetValues": [2]}]}]})"))),
         R"({"version":2,"missionSaves":[{"conditionsSave":[)"
         R"({"currentCountTargetValue":3,"currentCountTargetValues":[3],"currentTotalTargetValues":[0]},)"
         R"({"currentCountTargetValue":1,"currentCountTargetValues":[2],"currentTotalTargetValues":[0]}]}]})"},

        {Json(Upgraded(FromJson<ContentAccessGroupSave>(
             R"({"version": 1, "contentSaves": [{"conditionsSave": [{"currentTotalTargetValue": 5}]}]})"))),
         R"({"version":2,"contentSaves":[{"conditionsSave":[)"
         R"({"currentTotalTargetValue":5,"currentCountTargetValues":[0],"currentTotalTargetValues":[5]}]}]})"},

        {Json(Upgraded(FromJson<StillyardCitySave>(
                           R"({"version": 3, "cityId": 4, "lastClaimIndex": 2, "nextClaimIndex": 3,
             "generatedCardSet": [1], "generatedWinOrder": [0], "generatedSlotIds": [5], "claimCount": 2,
             "freeClaimConsumed": true, "adClaimConsumed": true})"),
                       DateTime(2021, 3, 4, DateTimeKind::Utc))),
         R"({"version":5,"cityId":4,"generationDate":"2021-03-04T00:00:00Z","lastClaimIndex":-1,)"
         R"("nextClaimIndex":-1,"adClaimConsumed":true})"},
    };
    for (const auto& test : cases) EXPECT_EQ(test.upgraded, test.expected);
}

TEST(SaveUpgrade, GivesOldCityProblemsASlot) {
    const UniqueId first("Paris_CityProblem_Flood"), second("London_CityProblem_Fog"),
        third("Paris_CityProblem_Fire");
    CityProblemsSave save;
    save.version = 1;
    // Four hashes go in, but the slots counted below are three, one in London and two in Paris:
    // 12345 is a bare number, made from none of the ids above.
    save.activeCityProblemUniqueIds = {first.GetHashCode(), 12345, second.GetHashCode(), third.GetHashCode()};
    // London exists before the upgrade and must be reused, so it stays at index 0 and Paris is
    // appended behind it.
    save.cityDatas.emplace_back().citydId = UniqueId("London").GetHashCode();
    save = Upgraded(save);

    EXPECT_THAT(save.activeCityProblemUniqueIds, IsEmpty());
    ASSERT_EQ(save.cityDatas.size(), 2u);
    ASSERT_EQ(save.cityDatas[0].slotDatas.size(), 1u);
    EXPECT_EQ(save.cityDatas[0].slotDatas[0].activeProblem, second.GetHashCode());
    EXPECT_EQ(save.cityDatas[1].citydId, UniqueId("Paris").GetHashCode());
    ASSERT_EQ(save.cityDatas[1].slotDatas.size(), 2u);
    EXPECT_EQ(save.cityDatas[1].slotDatas[1].activeProblem, third.GetHashCode());
}

TEST(SaveUpgrade, KeepsTheWeekOfRewards) {
    const auto day = [](int savedOn, int today) {
        OrvaneSave save;
        save.version = 1;
        save.dayWhenLastSaved = savedOn;
        save = Upgraded(save, DateTime(2021, 3, today, 15, 0, 0, DateTimeKind::Local));
        return ToDateTime(save.saveTimeStamp, DateTime(2000, 1, 1)).Day();
    };
    EXPECT_EQ(day(0, 15), 15);   // never saved: no reward today
    EXPECT_EQ(day(14, 15), 14);  // a new day starts
    // The 1 is the day of the DateTime(2000, 1, 1) handed to ToDateTime, so a record saved and
    // loaded on the 14th yields neither March date.
    EXPECT_EQ(day(14, 14), 1);

    auto save = FromJson<OrvaneSave>(R"({"version": 2, "orvaneRewards": {
        "Day1": {"singleReward": {"ObsoleteId": "Pack_FTUE", "value": 1}, "doubleReward": {"ObsoleteId": "Pack_Deco", "value": 2}},
        "Day2": {"singleReward": {"ObsoleteId": "Resource_Soft_Currency", "value": 50},
                 "doubleReward": {"ObsoleteId": "Resource_Soft_Currency", "value": 100}}}})");
    // Day1's double pack goes from 2 to 1, while Day2's double currency stays at 100. The text id
    // moves into hashId as a hash and ObsoleteId is left empty.
    save = Upgraded(save, DateTime(2021, 3, 4));
    EXPECT_EQ(save.orvaneRewards["Day1"].doubleReward->value, 1u);
    EXPECT_EQ(save.orvaneRewards["Day2"].doubleReward->value, 100u);
    EXPECT_EQ(save.orvaneRewards["Day2"].singleReward->hashId,
              UniqueId("Resource_Soft_Currency").GetHashCode());
    EXPECT_EQ(save.orvaneRewards["Day2"].singleReward->ObsoleteId, "");
}

std::vector<std::string> CompletedTutorials(const TutorialSave& save) {
    std::vector<std::string> names;
    // Keeps the stored order, which ElementsAre checks along with the names.
    for (const auto id : save.completedTutorialIds) names.push_back(UniqueId(id).RawValue());
    return names;
}

TEST(SaveUpgrade, MovesTutorialsToTheirNewIds) {
    TutorialSave old;
    old.version = 3;
    for (const auto& id : {UniqueId::Create<Tags::Tutorial, Tags::Complete>("FTUE_Ep1"),
                           UniqueId::Create<Tags::Tutorial>("SubTab"), UniqueId("Tutorial_Stillyard_FTUE"),
                           UniqueId::Create<Tags::Tutorial>("Upgrade")}) {
        old.completedTutorialIds.push_back(id.GetHashCode());
    }

    // Upgrade is kept, SubTab is dropped, and the two renamed ids follow behind the kept one.
    // Upgraded takes its record by value, so old can serve for the later runs as well.
    const auto first = Upgraded(old, UniqueId("AC"));
    EXPECT_THAT(CompletedTutorials(first),
                ElementsAre("Tutorial_Upgrade", "Tutorial_FTUE_Complete_Ep1", "Tutorial_FTUE_Stillyard"));
    EXPECT_THAT(first.inProgressTutorials, IsEmpty());

    // Paris adds seven entries to those three: PlayerNaming first, then the six lessons that the
    // record lacks, in the order of the lesson list.
    const auto later = Upgraded(old, UniqueId("Paris"));
    EXPECT_THAT(CompletedTutorials(later),
                ElementsAre("Tutorial_Upgrade", "Tutorial_FTUE_Complete_Ep1", "Tutorial_FTUE_Stillyard",
                            "Tutorial_FTUE_PlayerNaming", "Tutorial_FTUE_Demand", "Tutorial_FTUE_Orvane",
                            "Tutorial_FTUE_Waterworks", "Tutorial_FTUE_Vuruvodir",
                            "Tutorial_FTUE_ChanceDrummet", "Tutorial_FTUE_PropertyPanel"));
    ASSERT_EQ(later.inProgressTutorials.size(), 1u);
    EXPECT_EQ(UniqueId(later.inProgressTutorials[0].tutorial).Name(), "PlayerNamingShort");

    // The way from the first format.
    old.version = 1;
    old.completedTutorialIds = {UniqueId("Tutorial_OnDemand_Help").GetHashCode()};
    // Step 1 deletes the on-demand help, step 2 adds FTUE_HubIntro, and step 3 keeps it and stops
    // early for AC.
    EXPECT_THAT(CompletedTutorials(Upgraded(old, UniqueId("AC"))), ElementsAre("Tutorial_FTUE_HubIntro"));
}

}  // namespace
}  // namespace Velmora
