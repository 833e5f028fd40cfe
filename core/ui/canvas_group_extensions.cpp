/*
 * Shows or hides a group at once or by a tween. SetState, behind both Completely functions,
 * changes opacity, interactable and blocksTouches together. The fades change opacity alone, so a
 * group faded to 0 still blocks touches if it did before.
 */
#include "core/ui/canvas_group_extensions.h"

#include "core/util/safe_invoke.h"
#include "engine/animation/movement.h"

namespace Velmora::CanvasGroupExtensions {

void Display(CanvasGroup& canvasGroup) {
    canvasGroup.SetOpacity(1);
}
void Hide(CanvasGroup& canvasGroup) {
    canvasGroup.SetOpacity(0);
}
void SetVisibility(CanvasGroup& canvasGroup, bool isVisible) {
    canvasGroup.SetOpacity(isVisible ? 1 : 0);
}

void DisplayCompletely(CanvasGroup& canvasGroup) {
    SetState(canvasGroup, true);
}
void HideCompletely(CanvasGroup& canvasGroup) {
    SetState(canvasGroup, false);
}
void SetState(CanvasGroup& canvasGroup, bool status) {
    SetVisibility(canvasGroup, status);
    canvasGroup.interactable = status;
    canvasGroup.blocksTouches = status;
}

Sequence Fade(CanvasGroup& canvasGroup, float endValue, float duration, std::function<void()> onFinished) {
    Tweens& tweens = GetTweens();
    // The callback is appended behind the tween and so runs once endValue is reached. It owns
    // onFinished, since the fade goes on after this function has returned.
    return tweens.NewSequence(&canvasGroup)
        .Append(tweens.To(&canvasGroup, &CanvasGroup::Opacity, &CanvasGroup::SetOpacity, endValue, duration))
        .AppendCallback([onFinished = std::move(onFinished)] { SafeInvoke(onFinished); });
}
Sequence FadeIn(CanvasGroup& canvasGroup, float duration, std::function<void()> onFinished) {
    return Fade(canvasGroup, 1, duration, std::move(onFinished));
}
Sequence FadeOut(CanvasGroup& canvasGroup, float duration, std::function<void()> onFinished) {
    return Fade(canvasGroup, 0, duration, std::move(onFinished));
}

}  // namespace Velmora::CanvasGroupExtensions
