/*
 * Remembers where its object has been and draws a line through those places. Advance adds the
 * present place each frame and drops steps older than time, so the line shortens once the object
 * rests. Paint then goes from the first width and colour at the newest step to the end ones at the
 * oldest.
 */
#include "engine/effects/trail_renderer.h"

#include "engine/app/application.h"
#include "engine/effects/flat_painter.h"
#include "engine/effects/flat_shapes.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

void TrailRenderer::OnEnabled() {
    FlatShape::OnEnabled();
    Clear();
}

void TrailRenderer::Advance(double) {
    if (!FlatShapes::AreSeen()) return;
    const double now = Application::Current().GetClock().Time();
    const Vector3 place = GetTransform().Position();
    // An object at rest renews its last step instead of adding equal ones. The step added next is
    // as new as the clock, so the loop that drops old ones stops there and steps never runs empty.
    if (!steps.empty() && AlmostEqual(steps.back().place, place)) steps.pop_back();
    steps.push_back({place, now});
    while (steps.front().moment < now - time) steps.pop_front();
}

void TrailRenderer::Paint(FlatPainter& painter) {
    if (steps.size() < 2) return;
    const float unit = std::abs(GetTransform().WorldScale().x);
    std::vector<LinePoint> line;
    for (const Step& step : steps) {
        // With time 2, a step half a second older than the newest gets 0.25, a quarter of the way
        // to endWidth and endColor.
        const auto age = static_cast<float>((steps.back().moment - step.moment) / std::max(time, 0.001f));
        line.push_back({step.place, glm::mix(width, endWidth, age) * unit, Lerp(color, endColor, age)});
    }
    painter.AddLine(line);
}

void TrailRenderer::Describe(Description& trail) {
    using Self = TrailRenderer;
    FlatShape::Describe(trail);
    trail.Add<&Self::time, &Self::width, &Self::endWidth, &Self::color, &Self::endColor>();
}

}  // namespace Velmora
