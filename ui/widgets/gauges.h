#pragma once

#include <vector>

#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"

namespace Velmora {

struct GatedGaugeTiers {
    Color gaugeColor;
    float maxPercentage = 1;  // from 0 to 1, like the fill

    static void Describe(Description& tier);
};

// A bar in the colour of the lowest tier that holds its value. Above all tiers it keeps its colour.
class GatedGauge : public Component {
public:
    Ref<CanvasGroup> canvasGroup;
    Ref<Image> gaugeImage;
    std::vector<GatedGaugeTiers> gatedGaugeTiers;

    void SetGaugeValue(float value);
    void Show() { canvasGroup->SetOpacity(1); }
    void Hide() { canvasGroup->SetOpacity(0); }

    void OnLoaded() override;
    static void Describe(Description& gauge);
};

}  // namespace Velmora
