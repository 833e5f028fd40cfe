/*
 * Bends a label's text by giving the label a callback that moves and turns its letters. Bend
 * installs it and notes the curve and scale it was installed for, and OnUpdate installs it again
 * when either differs or forceUpdate is set.
 */
#include "ui/text/text_warper.h"

#include "engine/animation/curve_text.h"

namespace Velmora {

TextWarper::Placement TextWarper::PlacementAt(float x, float width) const {
    constexpr float Step = 0.0001f;
    // The floor of 1e-3 keeps a text without width from dividing by zero. With the defaults, x 25
    // of width 100 gives share 0.25 and a lift of 2 * 10 = 20.
    const float share = x / std::max(width, 1e-3f), height = curveScale * SCALE_FACTOR;
    const float lift = vertexCurve.At(share) * height;
    return {lift, glm::degrees(std::atan2(vertexCurve.At(share + Step) * height - lift, width * Step))};
}

// The label calls the bend whenever it is drawn anew, so a new text or size needs no watching.
void TextWarper::Bend() {
    shownCurve = vertexCurve;
    shownScale = curveScale;
    const Ref<Label> label = Object().Get<Label>();
    label->SetBend(
        [this, label](const TextLayout::Letter& letter, Vector3& origin, Vector3& right, Vector3& up) {
            const Rect text = label->TextArea();
            const Vector3 toMiddle(letter.advance / 2, 0, 0);
            const Placement place = PlacementAt(origin.x + toMiddle.x - text.position.x, text.size.x);
            const Quaternion turn = FromEuler({0, 0, place.degrees});
            // The first two terms make the letter turn about its middle instead of its origin.
            origin += toMiddle - turn * toMiddle + Up * place.lift;
            right = turn * right;
            up = turn * up;
        });
}

void TextWarper::OnUpdate() {
    if (forceUpdate || curveScale != shownScale || vertexCurve != shownCurve) Bend();
}

void TextWarper::OnDisabled() {
    if (const Ref<Label> label = Object().Get<Label>()) label->SetBend({});
}

void TextWarper::Describe(Description& warper) {
    using Self = TextWarper;
    warper.Add<&Self::vertexCurve, &Self::curveScale, &Self::forceUpdate>();
}

}  // namespace Velmora
