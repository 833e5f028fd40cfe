#pragma once

#include "engine/scene/scene_object.h"
#include "ui/text/localized_text.h"

namespace Velmora {

// How long a property takes to fill with rent at one level: on a card, or as one of a bar of levels.
class ProductionTimeLevelComponent : public Component {
public:
    static constexpr const char* PRODUCTION_TIME_UPGRADE_KEY = "GENERIC_RENTCOLLECTNUMBER";

    void SetLevel(int level) { levelNumberText->Localize({std::to_string(level)}); }
    void SetProductionTime(float minutes);
    void SetProductionTimeDifference(float minutes);

    void SetAsPreviousLevel() { ShowOnly(previousLevelGradients); }
    void SetAsCurrentLevel() { ShowOnly(currentLevelGradients); }
    void SetAsNextLevel() { ShowOnly(nextLevelGradients); }
    void DisableAllGradients() { ShowOnly(nullptr); }
    float GetGaugeValue() const { return gaugeValue; }  // the bar's fill while this is the current level

    static void Describe(Description& element);

private:
    void ShowOnly(const Ref<SceneObject>& gradient);

    Ref<SceneObject> previousLevelGradients, currentLevelGradients, nextLevelGradients;
    float gaugeValue = 0;
    Ref<LocalizedText> levelNumberText, productionTimeText;
    std::string locProductionTimeUpgrade = PRODUCTION_TIME_UPGRADE_KEY;
};

}  // namespace Velmora
