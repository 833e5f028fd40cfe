#pragma once

#include "engine/animation/tween.h"
#include "engine/maths/vector.h"
#include "engine/scene/component.h"

namespace Velmora {

class Button;
class CanvasGroup;

// Floats over a point of the city, fades in and takes taps.
class BaseBubbleVisual : public Component {
public:
    void SetUninteractable();
    void FadeOutDestroyTween();
    void Destroy();

    static void Describe(Description& bubble);

protected:
    void Init(const Vector3& worldPos);
    virtual void OnClick() {}

    std::string clickSound = "Evt_Pop";

private:
    Sequence FadeTo(float opacity);

    Ref<Button> button;
    Ref<CanvasGroup> canvasGroup;
    float fadeDelayDuration = 0.1f, fadeDuration = 0.3f;
    Ease fadeEase = Ease::OutQuad;
    Sequence fade;
};

}  // namespace Velmora
