#pragma once

#include "schema/database/review_popup_level_trigger.h"
#include "simulation/entities/module.h"

namespace Velmora {

// At which city levels the player is asked for a review. Only that of a city's first level is read.
class ReviewPopupLevelTriggerModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override {
        identifier.Join(reviewPopupLevelTrigger, IdentifierStatus::Optional);
    }

    bool TriggersAt(int level) const {
        if (!reviewPopupLevelTrigger) return false;
        const int above = level - reviewPopupLevelTrigger->level,
                  repeat = reviewPopupLevelTrigger->repeatLevel;
        return above == 0 || (above > 0 && repeat != 0 && above % repeat == 0);
    }

private:
    TableRow<ReviewPopupLevelTrigger> reviewPopupLevelTrigger;
};

}  // namespace Velmora
