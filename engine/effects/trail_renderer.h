#pragma once

#include <deque>

#include "engine/effects/flat_shape.h"

namespace Velmora {

// A band that its object leaves behind where it moves.
class TrailRenderer : public FlatShape {
public:
    float time = 0.5f;  // seconds until a part of it has gone
    float width = 0.3f;
    float endWidth = 0;
    Color color;
    Color endColor = Velmora::Clear;

    void Clear() { steps.clear(); }

    void OnEnabled() override;

    static void Describe(Description& trail);

protected:
    void Paint(FlatPainter& painter) override;
    void Advance(double seconds) override;
    bool IsMoving() const override { return steps.size() > 1; }

private:
    struct Step {
        Vector3 place;
        double moment;
    };
    std::deque<Step> steps;  // the oldest first; the last one is where the object is now
};

}  // namespace Velmora
