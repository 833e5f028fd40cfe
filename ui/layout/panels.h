#pragma once

#include "engine/scene/bound_event.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/ui_rect.h"

namespace Velmora {

// Moves the height of a rectangle between two values. Its events come when a movement begins.
class ExpandableContainer : public Component {
public:
    Ref<UiRect> container;
    float animationDuration = 1;
    float minimumHeight = 0, maximumHeight = 0;
    Event<> onContainerExpanded, onContainerCollapsed;

    bool IsExpanded() const { return isExpanded; }
    void Expand();
    void Collapse() { Change(false, true); }
    void Toggle() { Change(!isExpanded, true); }
    void QuickExpand() { Change(true, false); }
    void QuickCollapse() { Change(false, false); }
    void QuickToggle() { Change(!isExpanded, false); }
    void StopContainerAnimation() { isMoving = false; }

    void OnUpdate() override;
    static void Describe(Description& expandable);

private:
    void Change(bool expands, bool isAnimated);

    float targetHeight = 0;
    float elapsedShare = 0;
    bool isMoving = false;
    bool isExpanded = false;
};

// Shows and hides its object through the canvas group on it.
class CanvasGroupPanel : public Component {
public:
    BoundEvent<> onDisplayed, onHidden;

    bool IsVisible() const { return isVisible; }
    void SetVisible(bool value);  // activates the object either way
    void SetInteractable(bool value);
    CanvasGroup& Owner() const { return *Object().Get<CanvasGroup>(); }

    void OnCreated() override { isVisible = Owner().Opacity() > 0; }
    static void Describe(Description& panel);

private:
    bool isVisible = false;
};

}  // namespace Velmora
