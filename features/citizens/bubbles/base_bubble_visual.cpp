/*
 * Pins a bubble to a world point and fades it in and out. Init hooks up the tap and starts from
 * opacity 0. Both directions of the fade go through FadeTo, which keeps its sequence in one field.
 */
#include "features/citizens/bubbles/base_bubble_visual.h"

#include "engine/animation/curve_text.h"
#include "engine/animation/movement.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "ui/widgets/stick_world_position_on_ui.h"

namespace Velmora {

void BaseBubbleVisual::Init(const Vector3& worldPos) {
    Object().GetOrAdd<StickWorldPositionOnUI>().Initialize(worldPos);
    button->clicked.Add(this, [this] { OnClick(); });
    canvasGroup->SetOpacity(0);
    FadeTo(1);
}

void BaseBubbleVisual::SetUninteractable() {
    button->clicked.RemoveAll(this);
    canvasGroup->blocksTouches = false;
}

void BaseBubbleVisual::FadeOutDestroyTween() {
    // The object lives on through the delay and the fade, 0.1 + 0.3 = 0.4 with the defaults, and
    // goes when the sequence completes.
    FadeTo(0).OnComplete([this] { Destroy(); });
}

void BaseBubbleVisual::Destroy() {
    Object().Destroy();
}

Sequence BaseBubbleVisual::FadeTo(float opacity) {
    Tweens& tweens = GetTweens();
    // Stops a fade still under way, or two sequences would set the same opacity.
    fade.Kill();
    fade =
        tweens.NewSequence(this)
            .AppendInterval(fadeDelayDuration)
            .Append(
                tweens.To(canvasGroup, &CanvasGroup::Opacity, &CanvasGroup::SetOpacity, opacity, fadeDuration)
                    .SetEase(fadeEase));
    return fade;
}

void BaseBubbleVisual::Describe(Description& bubble) {
    using Self = BaseBubbleVisual;
    bubble.Add<&Self::button, &Self::canvasGroup, &Self::fadeDelayDuration, &Self::fadeDuration,
               &Self::fadeEase, &Self::clickSound>();
}

}  // namespace Velmora
