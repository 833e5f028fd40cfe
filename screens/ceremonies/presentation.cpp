/*
 * Plays timelines from the start, jumps them to the end or rewinds them, and wraps fades, indexed
 * sounds and guarded clicks as single calls.
 */
#include "screens/ceremonies/presentation.h"

#include <algorithm>

#include "engine/animation/director.h"
#include "engine/animation/movement.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "services/audio/audio_service.h"

namespace Velmora::Presentation {

void Play(Director& timeline) {
    timeline.Object().SetActive(true);
    timeline.SetTime(0);
    timeline.Play(Director::AtEnd::Hold);
}

void SkipToEnd(Director& timeline) {
    timeline.Object().SetActive(true);
    timeline.SkipToEnd();
    timeline.Evaluate();
}

void Rewind(Director& timeline) {
    timeline.Stop();
    // Evaluate runs before the object is switched off, so the pose is applied while the object is
    // still active.
    timeline.Evaluate();
    timeline.Object().SetActive(false);
}

Tween Fade(CanvasGroup& group, float opacity, float seconds) {
    return GetTweens().To(&group, &CanvasGroup::Opacity, &CanvasGroup::SetOpacity, opacity, seconds);
}

void PostNth(const std::vector<std::string>& sounds, int index) {
    // With three sounds, index 7 posts the third and index -1 the first. An empty list would give
    // clamp an upper bound of -1, below its lower one.
    if (!sounds.empty())
        AudioService::Post(sounds[std::clamp(index, 0, static_cast<int>(sounds.size()) - 1)]);
}

void ClickIfUsable(const Ref<Button>& button) {
    if (button && button->IsActiveAndEnabled() && button->IsInteractable()) button->Click();
}

}  // namespace Velmora::Presentation
