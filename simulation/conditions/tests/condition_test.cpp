/*
 * Checks how conditions measure actions, how sets combine them and how both come through saving
 * and loading. An Action serves as both sides of a case: ToCondition turns it into something to
 * wait for, Parameters into something that has happened. SetOf builds whole sets from such waits,
 * and the tests then feed actions to TrySatisfy and look at progress and results.
 */
#include <gmock/gmock.h>

#include "engine/testing/expect_log.h"
#include "schema/database/availability/condition_info.h"
#include "schema/save/missions/achievement_condition_set_save.h"
#include "schema/save/missions/condition_set_save.h"
#include "simulation/conditions/condition_evaluators.h"
#include "simulation/conditions/condition_save.h"
#include "simulation/conditions/condition_set.h"

using namespace Velmora;

namespace {

// A verb with its goals and values: what a condition waits for, or what has happened.
struct Action {
    const char* verb;
    std::vector<const char*> goals;
    std::vector<double> values = {1};
    const char* context = "";

    // The first value goes into the constructor and the others are added after it, so values must
    // not be empty.
    EvaluationParameters Parameters() const {
        EvaluationParameters parameters(UniqueId{verb}, {}, values[0], UniqueId(context));
        for (const char* goal : goals) parameters.AddGoal(UniqueId(goal));
        for (std::size_t i = 1; i < values.size(); ++i) parameters.AddValue(values[i]);
        return parameters;
    }
    std::unique_ptr<Condition> ToCondition() const {
        auto condition = std::make_unique<Condition>(UniqueId(verb));
        for (const char* goal : goals) condition->AddGoal(UniqueId(goal));
        for (const double value : values) condition->AddValue(value);
        condition->AddContext(UniqueId(context));
        return condition;
    }
};

ConditionSet SetOf(ConditionSatisfactionType::Enum type, const std::vector<Action>& waits) {
    ConditionSet::ConditionList conditions;
    for (const Action& wait : waits) conditions.push_back(wait.ToCondition());
    return {std::move(conditions), type};
}

constexpr auto Cottage = "AC_House_s1_Cottage", Villa = "AC_House_s3_Villa", Food = "AC_Need_Food",
               Fun = "AC_Need_Fun", Lot = "AC_Property_Brown_Terrain01",
               OtherLot = "AC_Property_Brown_Terrain02";

// The steps of a case act on one condition in turn, so each expected progress builds on the steps
// before it. Gain measures growth: its first news sets the starting point, 250, so reaching 300
// gives 50 and 350 gives 100, while falling to 200 takes progress and verdict away again. IsPlaced
// counts a building once, whether it comes from the report or from Place, so the same Cottage
// leaves the count at 1. Its second value is a minimum: 2 is too low for 3, and 4 is enough.
TEST(Condition, MeasuresByItsVerb) {
    struct Step {
        Action action;
        double progress;
        bool isSatisfied = false;
    };
    // Collect adds up between 0 and its target: 4, then -9 gives 0 and not -5, then 8, and 8 more
    // stops at 10, after which -8 changes nothing. Reach takes the latest value instead, so it can
    // fall from 3 to 2, and 7 shows as 5. Is accepts 2.000001 for 2, but not 2.1. SupplyNeeds
    // replaces an amount for the same need, so 40 becomes 30, and 25 for another need makes 55,
    // cut to 50. With a property as third goal it counts different lots, so a second house on the
    // same lot adds nothing.
    const std::vector<std::pair<Action, std::vector<Step>>> cases = {
        {{"Collect", {"Property"}, {10}},
         {{{"Collect", {Lot}, {4}}, 4},
          {{"Collect", {Lot}, {-9}}, 0},
          {{"Collect", {Cottage}, {4}}, 0},
          {{"Spend", {Lot}, {4}}, 0},
          {{"Collect", {Lot}, {8}}, 8},
          {{"Collect", {Lot}, {8}}, 10, true},
          {{"Collect", {Lot}, {-8}}, 10, true}}},
        {{"Reach", {"CityLevel"}, {5}, "AC"},
         {{{"Reach", {"CityLevel"}, {3}, "AC"}, 3},
          {{"Reach", {"CityLevel"}, {9}, "Paris"}, 3},
          {{"Reach", {"CityLevel"}, {2}, "AC"}, 2},
          {{"Reach", {"CityLevel"}, {7}, "AC"}, 5, true}}},
        {{"Purchase", {Lot}}, {{{"Purchase", {OtherLot}}, 0}, {{"Purchase", {Lot}}, 0, true}}},
        {{"Is", {""}, {2}}, {{{"Is", {Lot}, {2.1}}, 2.1}, {{"Is", {}, {2.000001}}, 2.000001, true}}},
        {{"Gain", {"Wealth"}, {100}},
         {{{"Gain", {"Wealth"}, {250}}, 0},
          {{"Reach", {"Wealth"}, {300}}, 50},
          {{"Gain", {"Wealth"}, {300}}, 50},
          {{"Reach", {"Wealth"}, {350}}, 100, true},
          {{"Reach", {"Wealth"}, {200}}, 0}}},
        // Whether news or the report comes first, nothing has grown by then.
        {{"Gain", {"Population"}, {8}},
         {{{"Reach", {"Population"}, {20}}, 0},
          {{"Gain", {"Population"}, {20}}, 0},
          {{"Reach", {"Population"}, {28}}, 8, true}}},
        {{"Gain", {"Population"}, {8}},
         {{{"Gain", {"Population"}, {0}}, 0}, {{"Reach", {"Population"}, {8}}, 8, true}}},
        {{"IsPlaced", {"House", ""}, {2, 3}},
         {{{"Place", {Cottage}, {1, 2}}, 0},
          {{"IsPlaced", {Cottage}, {1, 3}}, 1},
          {{"Place", {Cottage}, {1, 3}}, 1},
          {{"Remove", {Cottage}, {1, 3}}, 0},
          {{"Place", {Villa}, {1, 4}}, 1},
          {{"Place", {Cottage}, {1, 3}}, 2, true}}},
        {{"UpgradeToLevel", {"House", ""}, {2, 2}},
         {{{"UpgradeToLevel", {Villa}, {1}}, 0},
          {{"UpgradeToLevel", {Villa}, {2}}, 1},
          {{"UpgradeToLevel", {Villa}, {3}}, 1},
          {{"UpgradeToLevel", {Cottage}, {2}}, 2, true}}},
        {{"SupplyNeeds", {"House", "Need"}, {1, 50}},
         {{{"SupplyNeeds", {Villa, Food, Lot}, {40}}, 40},
          {{"SupplyNeeds", {Villa, Food, Lot}, {30}}, 30},
          {{"SupplyNeeds", {Villa, Fun, Lot}, {1, 25}}, 50, true}}},
        {{"SupplyNeeds", {"House", Food}, {2, 10}},
         {{{"SupplyNeeds", {Villa, Food, Lot}, {30}}, 1},
          {{"SupplyNeeds", {Cottage, Fun, Lot}, {30}}, 1},
          {{"SupplyNeeds", {Cottage, Food, OtherLot}, {10}}, 2, true}}},
        {{"SupplyNeeds", {"House", Food, "Property"}, {1, 10, 2}},
         {{{"SupplyNeeds", {Villa, Food, Lot}, {10}}, 1},
          {{"SupplyNeeds", {Cottage, Food, Lot}, {10}}, 1},
          {{"SupplyNeeds", {Cottage, Food, OtherLot}, {10}}, 2, true}}},
        {{"collect", {""}}, {{{"collect", {Lot}}, 0}}},
    };
    for (const auto& [wait, steps] : cases) {
        const auto condition = wait.ToCondition();
        for (const Step& step : steps) {
            // A failed check in these loops would not tell its row, so the trace names the
            // condition and the index of the step.
            SCOPED_TRACE(condition->ToString() + ", step " + std::to_string(&step - steps.data()));
            condition->TrySatisfy(step.action.Parameters());
            EXPECT_EQ(condition->ProgressValue(), step.progress);
            EXPECT_EQ(condition->IsSatisfied(), step.isSatisfied);
        }
    }
}

// Only finished rounds count towards the percentage. Cottage matches neither goal; Villa is 1 of 2
// and still shows 0; the Inn, matched by Hotel, finishes the first of two rounds, 0.5. The next
// Villa starts the second round and the last one ends it, 1. The check at the top of the loop
// makes sure that the condition isn't satisfied any sooner.
TEST(Condition, OfARowTakesAnyOfItsGoalsAndRepeats) {
    ConditionInfo row;
    row.targetVerb = "Upgrade";
    row.targetGoal = "Hotel|AC_House_s3_Villa";
    row.targetValue = 2;
    row.repeatCount = 2;
    ContentAccessCondition condition(row);

    std::vector<float> percents;
    for (const char* goal : {Cottage, Villa, "AC_Hotel_s3_Inn", Villa, Villa}) {
        EXPECT_FALSE(condition.IsSatisfied());
        condition.TrySatisfy(Action{"Upgrade", {goal}}.Parameters());
        percents.push_back(condition.ProgressPercent());
    }
    EXPECT_THAT(percents, testing::ElementsAre(0, 0, 0.5, 0.5, 1));
    EXPECT_TRUE(condition.IsSatisfied());
}

TEST(Condition, CanBeSwitchedOnAndOff) {
    // Built by hand, since ToCondition passes no evaluator and this one has to be handed over.
    Condition menu(UniqueId("Open"), std::make_unique<SimpleToggleConditionEvaluator>("Open", "Close"));
    menu.AddValue(1);
    menu.TrySatisfy(Action{"Open"}.Parameters());
    EXPECT_TRUE(menu.IsSatisfied());
    menu.TrySatisfy(Action{"Close"}.Parameters());
    EXPECT_FALSE(menu.IsSatisfied());
}

TEST(ConditionSet, WantsAnyOrAllAndCountsSkippedOnesAsMet) {
    const Action buy{"Purchase", {Lot}}, collect{"Collect", {Lot}, {5}};
    ConditionSet any = SetOf(ConditionSatisfactionType::Communicative, {buy, collect});
    ConditionSet all = SetOf(ConditionSatisfactionType::Additive, {buy, collect});
    EXPECT_TRUE(any.TrySatisfy(buy.Parameters()));
    EXPECT_TRUE(all.TrySatisfy(buy.Parameters()));
    // The return value tells about gains, not about the set: the first purchase gave true with
    // Collect still open, and the second gives false because the lot was already bought.
    EXPECT_FALSE(all.TrySatisfy(buy.Parameters()));
    EXPECT_TRUE(any.result.Satisfied());
    EXPECT_FALSE(all.result.Satisfied());

    all.Conditions()[1]->result.Skip();
    // Skipping changes just the condition's own result. The set counts again in TrySatisfy, so an
    // action that no condition waits for is enough to update it.
    all.TrySatisfy(Action{"Tap"}.Parameters());
    EXPECT_TRUE(all.result.Satisfied());
    EXPECT_TRUE(SetOf(ConditionSatisfactionType::Additive, {}).result.Satisfied());
}

// Saves in the middle of a repeat: Collect wants 5 twice, the 5 finishes the first round and the 3
// counts towards the second. After loading, 1 makes 4 and the set stays open; another 1 makes 5
// and closes it. Purchase and Tap get no actions of their own after loading, so the final verdict
// also depends on their satisfied and skipped states coming back.
template <class Record>
void ExpectRoundTrip() {
    const Action buy{"Purchase", {Lot}}, collect{"Collect", {Lot}, {5}}, tap{"Tap"};
    ConditionSet before = SetOf(ConditionSatisfactionType::Additive, {buy, collect, tap});
    before.Conditions()[1]->repeatCount = 2;
    before.Conditions()[2]->result.Skip();
    for (const Action& action : {buy, collect, Action{"Collect", {Lot}, {3}}})
        before.TrySatisfy(action.Parameters());

    ConditionSet after = SetOf(ConditionSatisfactionType::Additive, {buy, collect, tap});
    // The repeat count isn't in the records, so the new set has to be given the same one.
    after.Conditions()[1]->repeatCount = 2;
    ConditionSaveExtensions::LoadFrom(after, ConditionSaveExtensions::Save<Record>(before), UniqueId(Lot));
    after.TrySatisfy(Action{"Collect", {Lot}, {1}}.Parameters());
    EXPECT_FALSE(after.result.Satisfied());
    after.TrySatisfy(Action{"Collect", {Lot}, {1}}.Parameters());
    EXPECT_TRUE(after.result.Satisfied());
}

// FieldsOf takes a different branch for each record type, so both are tried.
TEST(ConditionSave, GoesOnWhereItWas) {
    ExpectRoundTrip<ConditionSetSave>();
    ExpectRoundTrip<AchievementConditionSetSave>();
}

TEST(ConditionSave, WhatWasMetByASkipStaysMet) {
    const Action buy{"Purchase", {Lot}}, tap{"Tap"};
    ConditionSet before = SetOf(ConditionSatisfactionType::Additive, {buy, tap});
    before.Conditions()[0]->result.Skip();
    // One condition is met by the skip and the other by this action; loading has to count both,
    // without another TrySatisfy.
    before.TrySatisfy(tap.Parameters());
    ConditionSet after = SetOf(ConditionSatisfactionType::Additive, {buy, tap});
    ConditionSaveExtensions::LoadFrom(after, ConditionSaveExtensions::Save<ConditionSetSave>(before),
                                      UniqueId(Lot));
    EXPECT_TRUE(after.result.Satisfied());
}

TEST(ConditionSave, SurvivesRecordsOfOtherContent) {
    const Action collect{"Collect", {Lot}, {5}};
    ConditionSet set = SetOf(ConditionSatisfactionType::Additive, {collect});
    // The expectation stands before the load that writes the warning. Two records meet one
    // condition: the first is loaded, the second has no place, and the set can still be satisfied
    // afterwards.
    ExpectLog("conditions of AC_Property_Brown_Terrain01 that the content no longer has");
    ConditionSaveExtensions::LoadFrom(set, std::vector<ConditionSetSave>(2), UniqueId(Lot));
    set.TrySatisfy(collect.Parameters());
    EXPECT_TRUE(set.result.Satisfied());
}

}  // namespace
