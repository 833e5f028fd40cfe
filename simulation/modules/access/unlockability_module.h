#pragma once

#include <string>

#include "simulation/conditions/condition_progress.h"
#include "simulation/modules/access/content_access_module.h"

namespace Velmora {

class Condition;

// Whether the player has unlocked a card, a city or a feature, and what is still missing.
class UnlockabilityModule final : public ContentAccessModule, public IConditionProgress {
public:
    UnlockabilityModule() : ContentAccessModule(Tags::ContentUnlockable) {}

    // False when nothing is missing. The description is the key of a text.
    bool TryGetFirstUnsatisfiedConditionDescription(std::string& description) const;
    bool TryGetFirstUnsatisfiedConditionGoal(UniqueId& goal) const;
    UniqueId GetFirstGoal() const;

    // Of the first condition with that verb, and with that goal if one is given; otherwise 0.
    //
    //   const float level = unlockability.GetTargetValue<Tags::Reach>(ConstsFilter::CityLevel);
    template <Tag verb>
    float GetTargetValue(const UniqueId& goal = {}) const {
        return TargetValueOf(UniqueId::Create<verb>(), goal);
    }

    double ProgressValue() const override;
    double ProgressTotal() const override;
    float ProgressPercent() const override;

private:
    const Condition* FirstUnsatisfiedCondition() const;
    float TargetValueOf(const UniqueId& verb, const UniqueId& goal) const;
};

}  // namespace Velmora
