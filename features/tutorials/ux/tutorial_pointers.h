#pragma once

#include <memory>
#include <vector>

#include "core/ids/unique_id.h"
#include "engine/ui/ui_rect.h"

namespace Velmora {

class Template;
class UniqueIdLocationRegistry;

bool PlaysWithMouse();  // otherwise with fingers

// Puts an element at one of the fixed places of the screen. Each child is such a place, named as content names it.
class TutorialAnchorController : public Component {
public:
    void AnchorElement(UiRect& element, const UniqueId& anchor) const;
};

// An arrow or a hand, and what it points at.
struct TutorialPointer {
    Ref<SceneObject> object;
    Ref<SceneObject> target;  // none for a gesture at an anchor
    UniqueId kind;            // the arrow's orientation, or the type of the gesture
    UniqueId targetId;
    Ref<SceneObject> meant;  // what an arrow leads to, by way of its target
};

// Arrows that follow an element of the interface or a thing in the city.
class TutorialArrowController : public Component {
public:
    // The orientation says where the tip points: a "Bottom" arrow stands above its target.
    void CreateArrow(SceneObject& target, const UniqueId& targetId, const UniqueId& orientation);
    void RemoveArrows();
    const std::vector<TutorialPointer>& ActiveArrows() const { return activeArrows; }

    void OnLateUpdate() override;
    static void Describe(Description& controller);

private:
    std::shared_ptr<Template> tutorialArrowObject;
    Ref<UniqueIdLocationRegistry> locations;
    std::vector<TutorialPointer> activeArrows;
};

// Hands that show a gesture, on a target or at an anchor.
class TutorialGestureController : public Component {
public:
    void CreateGesture(const UniqueId& type, SceneObject& target, const UniqueId& targetId, float angle);
    void CreateGesture(const UniqueId& type, const UniqueId& anchor);
    void RemoveAllGestures();
    void SetGesturesVisible(bool areVisible);
    const std::vector<TutorialPointer>& ActiveGestures() const { return activeGestures; }

    void OnLateUpdate() override;
    static void Describe(Description& controller);

private:
    SceneObject* Create(const UniqueId& type, Ref<SceneObject> target, const UniqueId& targetId = {});
    void FollowTargetId(TutorialPointer& gesture) const;

    Ref<SceneObject> blueprints;  // inactive; a child for each type of gesture
    Ref<TutorialAnchorController> tutorialAnchorController;
    Ref<UniqueIdLocationRegistry> locations;
    std::vector<TutorialPointer> activeGestures;
    bool gesturesVisible = true;
};

// Moves an arrow or a hand over and over.
class PointerMotion : public Component {
public:
    void Beckon() { beckoning = 1; }  // grows for a moment

    void OnUpdate() override;
    static void Describe(Description& motion);

private:
    Vector2 from{0, 0}, to{0, 0};
    float seconds = 1;
    bool swings = false;  // there and back; otherwise it fades at the end and starts anew
    Ref<SceneObject> ripple;
    float time = 0;
    float beckoning = 0;  // from 1 down to 0
};

}  // namespace Velmora
