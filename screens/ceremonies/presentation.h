#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/animation/tween.h"

namespace Velmora {

class Button;
class CanvasGroup;
class Director;

// Small steps that the views of ceremonies share.
namespace Presentation {

// These switch the timeline's object on or off, and hold the last frame.
void Play(Director& timeline);  // from the start
void SkipToEnd(Director& timeline);
void Rewind(Director& timeline);  // puts what it moves back to the first frame

Tween Fade(CanvasGroup& group, float opacity, float seconds);
void PostNth(const std::vector<std::string>& sounds, int index);  // the last one serves all further indices
void ClickIfUsable(const Ref<Button>& button);                    // for the back key

// Takes a copy, since the hook may clear itself.
inline void Call(std::function<void()> hook) {
    if (hook) hook();
}

}  // namespace Presentation

}  // namespace Velmora
