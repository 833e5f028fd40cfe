/*
 * Keeps the opacity and switches of a group and answers for whole branches by walking up the
 * parents. The rectangle points to its group only while that is enabled, so OpacityAt and AllAt
 * pass over disabled ones.
 */
#include "engine/ui/canvas_group.h"

#include "engine/scene/field_kinds.h"
#include "engine/ui/ui_rect.h"

namespace Velmora {

void CanvasGroup::SetOpacity(float value) {
    if (opacity == value) return;
    opacity = value;
    Redraw();
}

void CanvasGroup::OnEnabled() {
    SceneObject& object = Object();
    (object.GetRect() ? *object.GetRect() : object.Add<UiRect>()).group = this;
    Redraw();
}

void CanvasGroup::OnDisabled() {
    Object().GetRect()->group = nullptr;
    Redraw();
}

void CanvasGroup::Redraw() const {
    const UiRect* rect = Object().GetRect();
    // Canvas::Collect asks OpacityAt for every item it adds.
    if (rect && !rect->OwnCanvas()) rect->Redraw();  // a canvas fades as a whole, without being drawn anew
}

float CanvasGroup::OpacityAt(const SceneObject& object) {
    float result = 1;
    // The object's own group counts too: 0.5 inside 0.5 gives 0.25.
    for (const SceneObject* at = &object; at; at = at->Parent()) {
        if (at->GetRect() && at->GetRect()->OwnGroup()) result *= at->GetRect()->OwnGroup()->opacity;
    }
    return result;
}

// The flag is a pointer to the member to ask for. Without any group the answer is true.
bool CanvasGroup::AllAt(const SceneObject& object, bool CanvasGroup::* flag) {
    for (const SceneObject* at = &object; at; at = at->Parent()) {
        if (at->GetRect() && at->GetRect()->OwnGroup() && !(at->GetRect()->OwnGroup()->*flag)) return false;
    }
    return true;
}

void CanvasGroup::Describe(Description& group) {
    using Self = CanvasGroup;
    group.Add("opacity", &CanvasGroup::Opacity, &CanvasGroup::SetOpacity);
    group.Add<&Self::interactable, &Self::blocksTouches>();
}

}  // namespace Velmora
