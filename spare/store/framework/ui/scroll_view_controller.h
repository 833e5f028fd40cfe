#pragma once

#include <memory>

#include "engine/ui/scroll_view.h"

namespace Velmora {

// Moves a scroll view for a ScrollViewController, and reports normalized values that rise towards the target.
class IAnimator {
public:
    virtual ~IAnimator() = default;
    virtual void Start() = 0;
    virtual void Stop() = 0;
    virtual void Pause() = 0;
    virtual void Resume() = 0;

    Event<float> onUpdate;
    bool backward = false;
};

// Brings one child of the scroll view on its object into view. Children with "Buffer" in their names are spacers
// and don't count. An index out of range means the nearest child; an object that is no child, the first.
class ScrollViewController : public Component {
public:
    struct ChildInfo {
        int index = 0;
        Vector2 normalizedPosition{0, 0};  // of the scroll view when it shows this child
        Ref<SceneObject> sceneObject;
    };

    void Initialize(std::shared_ptr<IAnimator> newAnimator);
    void ScrollTo(const SceneObject& targetSceneObject) { ScrollTo(IndexOf(targetSceneObject)); }
    void ScrollTo(int index);
    void SnapTo(const SceneObject& targetSceneObject) { SnapTo(IndexOf(targetSceneObject)); }
    void SnapTo(int index);

    void OnCreated() override;
    static void Describe(Description& controller);

private:
    std::vector<ChildInfo> ChildrenInfos() const;
    int IndexOf(const SceneObject& child) const;
    bool SetTarget(int index);  // false without children
    float AlongAxis(const Vector2& position) const {
        return scrollRect->horizontal ? position.x : position.y;
    }

    bool allowPlayerInterruption = true;  // any movement of the view stops the animator
    Ref<ScrollView> scrollRect;
    std::shared_ptr<IAnimator> animator;
    Vector2 targetPosition{0, 0};
};

}  // namespace Velmora
