#pragma once

#include <utility>

namespace Velmora {

// What a progress bar shows.
class IConditionProgress {
public:
    virtual ~IConditionProgress() = default;
    virtual double ProgressValue() const = 0;
    virtual double ProgressTotal() const = 0;
    virtual float ProgressPercent() const = 0;  // 0 to 1
};

// The verdict on a condition or a set of them. Once skipped it never changes again.
class ConditionEvaluationResult {
public:
    explicit ConditionEvaluationResult(bool satisfied = false)
        : satisfied(satisfied), wasSatisfied(satisfied) {}

    bool Satisfied() const { return satisfied; }
    bool WasSatisfied() const { return wasSatisfied; }  // before the last change
    bool Skipped() const { return skipped; }
    bool IsMet() const { return satisfied || skipped; }

    void SetSatisfied(bool value) {
        if (!skipped) wasSatisfied = std::exchange(satisfied, value);
    }
    void Skip() { skipped = true; }

private:
    bool satisfied;
    bool wasSatisfied;
    bool skipped = false;
};

}  // namespace Velmora
