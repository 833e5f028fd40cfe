#include "core/ui/ui_fader.h"

#include "engine/animation/movement.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void UIFader::Play(float opacity) {
    fadeTween =
        GetTweens()
            .To(canvasGroup, &CanvasGroup::Opacity, &CanvasGroup::SetOpacity, opacity, fadeTweenDuration)
            .SetEase(fadeTweenEasingType);
}

void UIFader::Describe(Description& fader) {
    fader.Add("fadeTweenDuration", &UIFader::fadeTweenDuration);
    fader.Add("fadeTweenEasingType", &UIFader::fadeTweenEasingType);
    fader.AddOptional("canvasGroup", &UIFader::canvasGroup);
    fader.AddOperation("PlayFadeInTween", &UIFader::PlayFadeInTween);
    fader.AddOperation("PlayFadeOutTween", &UIFader::PlayFadeOutTween);
}

}  // namespace Velmora
