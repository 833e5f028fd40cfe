/*
 * Holds two ways to show and hide: by height, and by opacity. In the first, Change() sets the goal
 * and fires the event, and OnUpdate() does the moving; in the second, everything happens within
 * the call.
 */
#include "ui/layout/panels.h"

#include "engine/ui/field_kinds.h"

namespace Velmora {

void ExpandableContainer::Expand() {
    // A repeated Expand() neither restarts the movement nor fires the event again.
    if (!isExpanded) Change(true, true);
}

void ExpandableContainer::Change(bool expands, bool isAnimated) {
    targetHeight = expands ? maximumHeight : minimumHeight;
    elapsedShare = 0;
    // A duration of zero jumps at once, which also keeps OnUpdate() from dividing by it.
    isMoving = isAnimated && animationDuration > 0;
    if (!isMoving) container->SetHeight(targetHeight);
    isExpanded = expands;
    (expands ? onContainerExpanded : onContainerCollapsed)();
}

void ExpandableContainer::OnUpdate() {
    if (!isMoving) return;
    elapsedShare += static_cast<float>(Application::Current().GetClock().DeltaTime()) / animationDuration;
    // It mixes from the current height, so a reversal midway starts without a jump. At a share of
    // 1 or more the mix is the target itself.
    container->SetHeight(
        glm::mix(container->Height(), targetHeight, glm::smoothstep(0.0f, 1.0f, elapsedShare)));
    isMoving = elapsedShare <= 1;
}

void ExpandableContainer::Describe(Description& expandable) {
    using Self = ExpandableContainer;
    expandable.Add<&Self::container, &Self::animationDuration, &Self::minimumHeight, &Self::maximumHeight>();
    expandable.AddOperation<&Self::Toggle>();
}

void CanvasGroupPanel::SetVisible(bool value) {
    // Hiding leaves the object active too: it is only transparent and takes no input.
    Object().SetActive(true);
    Owner().SetOpacity(value ? 1 : 0);
    SetInteractable(value);
    isVisible = value;
    (value ? onDisplayed : onHidden)();
}

void CanvasGroupPanel::SetInteractable(bool value) {
    Owner().interactable = Owner().blocksTouches = value;
}

void CanvasGroupPanel::Describe(Description& panel) {
    using Self = CanvasGroupPanel;
    panel.Add<&Self::onDisplayed, &Self::onHidden>();
    panel.AddOperation<&Self::SetVisible>();
}

}  // namespace Velmora
