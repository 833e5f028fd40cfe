#pragma once

#include <functional>
#include <vector>

#include "engine/scene/component.h"

namespace Velmora {

class CardUpgradeCeremonyData;
class Template;
class UpgradeCeremonyStat;

// Makes a row for each need and one for the rent, and lets each row start the next one. Without rows every
// sequence ends at once.
class UpgradeCeremonyStatsDisplay : public Component {
public:
    using Callback = std::function<void()>;

    void Initialize(const CardUpgradeCeremonyData& data);  // the rows begin hidden

    void RevealStats(Callback onComplete);
    void StartLerpingStats(Callback onComplete);
    void StartTransitioningOutStats(Callback onComplete);  // the last row first
    void DisplayAllStatsImmediately();
    void CompleteAllStatLerpsImmediately();

    static void Describe(Description& display);

private:
    template <class Row>
    Row& AddRow(const Template& blueprint);

    std::shared_ptr<Template> needBlueprint, revenueBlueprint;
    float statLerpDuration = 0.75f;
    std::vector<Ref<UpgradeCeremonyStat>> upgradeCeremonyStats;
};

}  // namespace Velmora
