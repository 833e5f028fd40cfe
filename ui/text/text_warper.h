#pragma once

#include "engine/animation/curve.h"
#include "engine/ui/label.h"

namespace Velmora {

// Sets the letters along a curve that runs from 0 to 1 over the width of the text.
class TextWarper : public Component {
public:
    static constexpr float SCALE_FACTOR = 10;

    Curve vertexCurve{{{0, 0}, {0.25f, 2}, {0.5f, 0}, {0.75f, 2}, {1, 0}}};
    float curveScale = 1;
    bool forceUpdate = false;

    // Where a letter goes whose middle is `x` from the left of a text that is `width` wide.
    struct Placement {
        float lift;
        float degrees;
    };
    Placement PlacementAt(float x, float width) const;

    void OnEnabled() override { Bend(); }
    void OnUpdate() override;
    void OnDisabled() override;
    static void Describe(Description& warper);

private:
    void Bend();

    Curve shownCurve;
    float shownScale = 1;
};

}  // namespace Velmora
