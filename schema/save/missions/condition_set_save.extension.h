#pragma once

namespace Velmora {

struct ConditionSetSave : ConditionSetSaveFields {
    using ConditionSetSaveFields::ConditionSetSaveFields;

    // From the single values of earlier formats to lists.
    void Upgrade() {
        if (currentCountTargetValues.empty()) currentCountTargetValues = {currentCountTargetValue};
        if (currentTotalTargetValues.empty()) currentTotalTargetValues = {currentTotalTargetValue};
    }
};

}  // namespace Velmora
