/*
 * Measures how far actions have brought a condition, in a way that depends on its verb. Create
 * picks the evaluator from the measure listed for the verb, and the condition then has it check
 * the verb, update the progress and judge it, in that order. Updates write to the counts or the
 * totals, and MeasuredValue has to read from the same list. Some evaluators also remember
 * buildings, cards or needs themselves; that memory belongs to one condition and isn't part of its
 * Progress.
 */
#include "simulation/conditions/condition_evaluators.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>
#include <unordered_set>

#include "core/actions/goal_verbs.h"
#include "core/ids/consts_filter.h"

namespace Velmora {

namespace {

using Progress = Condition::Progress;

// Keeps progress between 0 and the first target value: for a target of 5, 7 becomes 5 and -2
// becomes 0.
double UpToTarget(double value, const Condition& condition) {
    return std::min(std::max(value, 0.0), condition.TargetValue());
}

// The second target value, where there is one, is the least level that counts.
bool IsBelowMinimumLevel(const Condition& condition, double level) {
    // With targets 3 and 10, level 9 is too low and 10 counts. Without a second target the minimum
    // reads as 0, and no level is too low.
    const double minimum = EntryOrDefault(condition.TargetValues(), 1);
    return minimum > 0 && level < minimum;
}

// Adds up the values of the actions.
class CountConditionEvaluator final : public BaseConditionEvaluator {
    // What goes beyond the target is dropped: at 4 of 5, an action worth 3 leaves 5, not 7. A
    // negative value takes progress back, but not below 0.
    void UpdateTargetValue(const Condition& condition, Progress& progress,
                           const EvaluationParameters& action) override {
        progress.counts[0] = UpToTarget(progress.counts[0] + action.TargetValue(), condition);
    }
    double MeasuredValue(const Condition& condition) const override {
        return condition.CurrentProgress().counts[0];
    }
};

// Takes the latest value.
class TotalConditionEvaluator : public BaseConditionEvaluator {
protected:
    // Replaces the total instead of adding to it, so a lower value also lowers the progress.
    // Derived evaluators that have their own update must write to totals[0] too, because
    // MeasuredValue reads it.
    void UpdateTargetValue(const Condition& condition, Progress& progress,
                           const EvaluationParameters& action) override {
        progress.totals[0] = UpToTarget(action.TargetValue(), condition);
    }
    double MeasuredValue(const Condition& condition) const override {
        return condition.CurrentProgress().totals[0];
    }
};

// It is enough that the action happens.
class SimpleConditionEvaluator final : public BaseConditionEvaluator {
    // Nothing is stored, as an action that gets this far has already passed the checks of verb,
    // goals and contexts. The condition still needs a target value to be tried at all, and its
    // measured value stays 0 even when it is met.
    void UpdateTargetValue(const Condition&, Progress&, const EvaluationParameters&) override {}
    bool EvaluateTargetValue(const Condition&) const override { return true; }
    double MeasuredValue(const Condition&) const override { return 0; }
};

// The latest value has to be the target, not more.
class IsConditionEvaluator final : public TotalConditionEvaluator {
    void UpdateTargetValue(const Condition&, Progress& progress,
                           const EvaluationParameters& action) override {
        // Stored without the cap, which would turn a 7 into a target of 5 and so meet the
        // condition.
        progress.totals[0] = action.TargetValue();
    }
    bool EvaluateTargetValue(const Condition& condition) const override {
        return std::abs(MeasuredValue(condition) - condition.TargetValue()) <= 1e-5f;
    }
};

// How much a value has grown since the condition first saw it. The count is the baseline.
class DifferenceConditionEvaluator final : public BaseConditionEvaluator {
    // The value can drop again after the target was met, so later actions must still be judged.
    bool SkipIfAlreadySatisfied() const override { return false; }
    bool EvaluateTargetVerb(const Condition& condition, const EvaluationParameters& action) const override {
        return action.TargetVerb() == condition.TargetVerb() || action.TargetVerb() == updateVerb;
    }
    // The first action sets baseline and latest value alike: a report of 10 gives a growth of 0,
    // and an update to 14 then gives 4. A further report leaves both alone once the latest value
    // is above 0. After a report of 0, hasBaseline lets an update to 3 count as a growth of 3
    // instead of becoming the baseline.
    void UpdateTargetValue(const Condition&, Progress& progress,
                           const EvaluationParameters& action) override {
        double& latest = progress.totals[0];
        const bool isUpdate = action.TargetVerb() == updateVerb;
        // News of the value may come before the report on it, and nothing has grown by then.
        if (latest <= 0 && !(isUpdate && hasBaseline))
            progress.counts[0] = latest = action.TargetValue();
        else if (isUpdate)
            latest = action.TargetValue();
        hasBaseline = true;
    }
    bool EvaluateTargetValue(const Condition& condition) const override {
        // Compares the growth before it is raised to 0: from 10 down to 8 is -2, which doesn't
        // meet a target of 0, though the measured value shows 0.
        return Growth(condition) >= condition.TargetValue();
    }
    double MeasuredValue(const Condition& condition) const override {
        return std::max(Growth(condition), 0.0);
    }
    static double Growth(const Condition& condition) {
        return condition.CurrentProgress().totals[0] - condition.CurrentProgress().counts[0];
    }

    const UniqueId updateVerb = ConstsFilter::Reach;
    bool hasBaseline = false;  // also one of 0, with which a report begins after each start
};

// How many copies of a card the player has. Actions only tell of further ones, so each new card calls for a report.
class CopiesConditionEvaluator final : public TotalConditionEvaluator {
    UniqueId ReportEvaluationTrigger() const override { return UniqueId::Create<Tags::Acquire>(); }
};

// How many different buildings stand in the city.
class PlaceBuildingConditionEvaluator final : public BaseConditionEvaluator {
    UniqueId ReportEvaluationTrigger() const override { return ConstsFilter::UpgradeToLevel; }
    bool EvaluateTargetVerb(const Condition& condition, const EvaluationParameters& action) const override {
        const UniqueId& verb = action.TargetVerb();
        return verb == condition.TargetVerb() || verb == ConstsFilter::Place || verb == ConstsFilter::Remove;
    }
    void UpdateTargetValue(const Condition& condition, Progress& progress,
                           const EvaluationParameters& action) override {
        // The level of a building is the second value of the action, and reads as 0 if there is
        // none.
        if (IsBelowMinimumLevel(condition, EntryOrDefault(action.TargetValues(), 1))) return;
        if (action.TargetVerb() == ConstsFilter::Remove)
            placedBuildings.erase(action.TargetGoal());
        else
            placedBuildings.insert(action.TargetGoal());
        // Taken from the size of the set, so placing the same id again adds nothing. Only the
        // count is capped: with 5 buildings for a target of 3 it is 3, and it stays 3 when one of
        // them goes.
        progress.counts[0] = UpToTarget(placedBuildings.size(), condition);
    }
    double MeasuredValue(const Condition& condition) const override {
        return condition.CurrentProgress().counts[0];
    }

    std::unordered_set<UniqueId> placedBuildings;
};

// How many different cards have reached a level.
class UpgradeToLevelConditionEvaluator final : public TotalConditionEvaluator {
    // Here the level is the action's own value. With targets 3 and 10, cards at 10, 12 and 9 give
    // a total of 2, and a card that rises from 10 to 11 isn't counted again. Cards are never taken
    // out of the set.
    void UpdateTargetValue(const Condition& condition, Progress& progress,
                           const EvaluationParameters& action) override {
        if (IsBelowMinimumLevel(condition, action.TargetValue())) return;
        entitiesOnGameBoard.insert(action.TargetGoal());
        progress.totals[0] = UpToTarget(entitiesOnGameBoard.size(), condition);
    }

    std::unordered_set<UniqueId> entitiesOnGameBoard;
};

// The target values are buildings, supply per building and properties. An action tells how much of one need
// one building gets; its goals are building, need and property.
class NeedSupplyConditionEvaluator final : public BaseConditionEvaluator {
    // Each is also the index of the target value and of the count that it goes by.
    enum Mode { SeveralBuildings, Total, SeparateProperties };

    // Targets 3, 5, 2 ask for separate properties, since the third is above 0. Targets 3, 5 ask
    // for several buildings, as does a lone 1, while 1, 20 ask for a total of 20. The chosen index
    // therefore always has a target value, and with it a count.
    static Mode ModeOf(const Condition& condition) {
        const auto& values = condition.TargetValues();
        if (EntryOrDefault(values, SeparateProperties) > 0) return SeparateProperties;
        return values.First() > 1 || values.Count() < 2 ? SeveralBuildings : Total;
    }

    void UpdateTargetValue(const Condition& condition, Progress& progress,
                           const EvaluationParameters& action) override {
        const auto goal = [&](int index) { return EntryOrDefault(action.TargetGoals(), index); };
        // The city sends the amount as its only value.
        const double amount =
            action.TargetValues().Count() > 1 ? action.TargetValues()[1] : action.TargetValue();
        // Overwrites the earlier amount for the same property, building and need, so a repeated
        // report doesn't add up.
        currentBuildingsNeeds[goal(2)][goal(0)][goal(1)] = amount;

        const auto& targets = condition.TargetValues();
        // All three measures are taken in one pass. With targets 2 and 10, and one property where
        // a building gets 6 and 5 of two needs and another gets 8, the total is 19 and one
        // building is supplied. A third target would find no property that counts, as that takes 2
        // supplied buildings within the same one.
        double measured[3] = {};
        for (const auto& [property, buildings] : currentBuildingsNeeds) {
            int supplied = 0;
            for (const auto& [building, needs] : buildings) {
                double supply = 0;
                for (const auto& [need, value] : needs) supply += value;
                measured[Total] += supply;
                // Adds 1 for a building with enough supply. Without a second target the threshold
                // is 0, so a building counts even with a supply of 0.
                supplied += supply >= EntryOrDefault(targets, Total);
            }
            measured[SeveralBuildings] += supplied;
            measured[SeparateProperties] += supplied >= targets[SeveralBuildings];
        }
        const Mode mode = ModeOf(condition);
        progress.counts[mode] = std::min(measured[mode], targets[mode]);
    }
    bool EvaluateTargetValue(const Condition& condition) const override {
        // Uses the target of the mode, not the first one: for targets 1, 20 the sum has to reach
        // 20.
        return MeasuredValue(condition) >= condition.TargetValues()[ModeOf(condition)];
    }
    double MeasuredValue(const Condition& condition) const override {
        return condition.CurrentProgress().counts[ModeOf(condition)];
    }

    template <class Value>
    using ById = std::unordered_map<UniqueId, Value>;
    ById<ById<ById<double>>> currentBuildingsNeeds;  // by property, building and need
};

}  // namespace

std::unique_ptr<BaseConditionEvaluator> BaseConditionEvaluator::Create(const UniqueId& verb) {
    const GoalVerb* const known = FindGoalVerb(verb.RawValue());
    // A condition whose verb isn't known gets no evaluator, and then refuses every action.
    if (!known) return nullptr;
    switch (known->measure) {
        case VerbMeasure::Count:
            return std::make_unique<CountConditionEvaluator>();
        case VerbMeasure::Latest:
            return std::make_unique<TotalConditionEvaluator>();
        case VerbMeasure::Happens:
            return std::make_unique<SimpleConditionEvaluator>();
        case VerbMeasure::Exactly:
            return std::make_unique<IsConditionEvaluator>();
        case VerbMeasure::Growth:
            return std::make_unique<DifferenceConditionEvaluator>();
        case VerbMeasure::Copies:
            return std::make_unique<CopiesConditionEvaluator>();
        case VerbMeasure::PlacedBuildings:
            return std::make_unique<PlaceBuildingConditionEvaluator>();
        case VerbMeasure::CardsAtLevel:
            return std::make_unique<UpgradeToLevelConditionEvaluator>();
        case VerbMeasure::NeedSupply:
            return std::make_unique<NeedSupplyConditionEvaluator>();
    }
    return nullptr;
}

// Either verb of the pair will do, and the condition's own verb isn't looked at.
bool SimpleToggleConditionEvaluator::EvaluateTargetVerb(const Condition&,
                                                        const EvaluationParameters& action) const {
    return action.TargetVerb() == positiveVerb || action.TargetVerb() == negativeVerb;
}

void SimpleToggleConditionEvaluator::UpdateTargetValue(const Condition&, Condition::Progress& progress,
                                                       const EvaluationParameters& action) {
    // The action's values serve only by their number: with three targets, an action with two
    // values switches the first two counts and leaves the third. The smaller size keeps the fill
    // within the list.
    const auto count = std::min<std::size_t>(action.TargetValues().Count(), progress.counts.size());
    std::fill_n(progress.counts.begin(), count, action.TargetVerb() == positiveVerb ? 1 : 0);
}

bool SimpleToggleConditionEvaluator::EvaluateTargetValue(const Condition& condition) const {
    // One count that is still 0 is enough to fail, so every target has to be switched on.
    return std::ranges::all_of(condition.CurrentProgress().counts, [](double count) { return count > 0; });
}

double SimpleToggleConditionEvaluator::MeasuredValue(const Condition& condition) const {
    return condition.CurrentProgress().counts[0];
}

}  // namespace Velmora
