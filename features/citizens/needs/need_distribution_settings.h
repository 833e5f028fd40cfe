#pragma once

namespace Velmora {

class Description;

// The timing of need icons, in seconds: the asset "Citizens/NeedTiming".
struct NeedDistributionSettings {
    float multiNeedDelay = 2.5f;  // between the needs of one effect
    float floatingNeedAliveTime = 3.5f;
    float translationDuration = 1;  // of a trail
    float needIconStartTimeOffset = 0;
    float buildingRemovedStartTimeOffset = 0;
    float buildingSelectedTimeOffset = 0;
    float trailStartTimeOffset = 0.3f;  // between the trails of one icon, as a share of their flight
    bool startTimeNormalized = false;   // divides that by their number
    float highlightDuration = 1;

    static void Describe(Description& settings);
};

}  // namespace Velmora
