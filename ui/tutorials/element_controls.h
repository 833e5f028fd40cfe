#pragma once

#include <vector>

#include "core/messaging/communicator_behaviour.h"
#include "ui/locations/tutorial_highlight.h"

namespace Velmora {

// What lets a tutorial act on an element of the interface. The first two need a UniqueIdentificationComponent on
// their object. Orders that come while the element is inactive wait for it.

// Hides and shows the CanvasGroup on its object.
class VisibilityControlComponent : public CommunicatorBehaviour {
public:
    void OnEnabled() override { ProcessMessages(); }

private:
    void SetupCommunicatorCallback() override;
    void Show(bool isShown);
};

// Locks and unlocks the Button on its object.
class ButtonControlComponent : public CommunicatorBehaviour, public ITutorialHighlight {
public:
    void Highlight() override { ShowHighlight(true); }
    void RemoveHighlight() override { ShowHighlight(false); }

    void OnCreated() override { RemoveHighlight(); }
    void OnEnabled() override { ProcessMessages(); }
    void OnDisabled() override { RemoveHighlight(); }
    static void Describe(Description& control);

private:
    void SetupCommunicatorCallback() override;
    void ShowHighlight(bool isShown);

    Ref<SceneObject> highlightGo;
};

// Activates some objects while the element is highlighted.
class HighlightHandler : public Component, public ITutorialHighlight {
public:
    void Highlight() override { ShowHighlight(true); }
    void RemoveHighlight() override { ShowHighlight(false); }
    void ShowHighlight(bool showing);
    const std::vector<Ref<SceneObject>>& HighlightGos() const { return highlightGos; }

    void OnCreated() override { RemoveHighlight(); }
    void OnDisabled() override { RemoveHighlight(); }
    static void Describe(Description& handler);

private:
    std::vector<Ref<SceneObject>> highlightGos;
};

// Opens the lot's panel and the placing controls for a few frames, so that their elements have existed once.
class ViewsPreactivator : public Component {
public:
    void OnUpdate() override;

private:
    int frame = 0;
};

}  // namespace Velmora
