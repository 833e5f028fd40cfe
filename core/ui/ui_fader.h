#pragma once

#include "engine/animation/ease.h"
#include "engine/animation/tween.h"
#include "engine/ui/canvas_group.h"

namespace Velmora {

// Fades a group when a button or an animation asks for it.
class UIFader : public Component {
public:
    void PlayFadeInTween() { Play(1); }
    void PlayFadeOutTween() { Play(0); }

    void OnDestroyed() override { fadeTween.Kill(); }
    static void Describe(Description& fader);

private:
    void Play(float opacity);

    float fadeTweenDuration = 0.15f;
    Ease fadeTweenEasingType = Ease::InOutExpo;
    Ref<CanvasGroup> canvasGroup;
    Tween fadeTween;
};

}  // namespace Velmora
