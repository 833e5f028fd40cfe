#pragma once

#include "engine/animation/tween.h"
#include "engine/ui/canvas_group.h"

namespace Velmora::CanvasGroupExtensions {

// By opacity alone; touches meet what is hidden like this.
void Display(CanvasGroup& canvasGroup);
void Hide(CanvasGroup& canvasGroup);
void SetVisibility(CanvasGroup& canvasGroup, bool isVisible);
// With touches and controls.
void DisplayCompletely(CanvasGroup& canvasGroup);
void HideCompletely(CanvasGroup& canvasGroup);
void SetState(CanvasGroup& canvasGroup, bool status);

// Earlier fades of the group go on as well: kill them first.
Sequence Fade(CanvasGroup& canvasGroup, float endValue, float duration,
              std::function<void()> onFinished = {});
Sequence FadeIn(CanvasGroup& canvasGroup, float duration, std::function<void()> onFinished = {});
Sequence FadeOut(CanvasGroup& canvasGroup, float duration, std::function<void()> onFinished = {});

}  // namespace Velmora::CanvasGroupExtensions
