/*
 * Tweens the opacity of a group to 1 or 0 with the duration and easing set on the component.
 */
#include "core/ui/ui_fader.h"

#include "engine/animation/movement.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void UIFader::Play(float opacity) {
    // The newest fade is kept, for OnDestroyed to kill.
    fadeTween =
        GetTweens()
            .To(canvasGroup, &CanvasGroup::Opacity, &CanvasGroup::SetOpacity, opacity, fadeTweenDuration)
            .SetEase(fadeTweenEasingType);
}

void UIFader::Describe(Description& fader) {
    using Self = UIFader;
    fader.Add<&Self::fadeTweenDuration, &Self::fadeTweenEasingType>();
    fader.AddOptional<&Self::canvasGroup>();
    fader.AddOperation<&Self::PlayFadeInTween, &Self::PlayFadeOutTween>();
}

}  // namespace Velmora
