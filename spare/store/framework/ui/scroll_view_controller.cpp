/*
 * Brings a chosen child of a scroll view into view, at once or through an animator. Both ways go
 * through SetTarget, which measures the children, stops the animator and stores the child's
 * normalized position. SnapTo writes it to the view, while ScrollTo sets a direction and starts
 * the animator, whose updates are compared with the target. OnCreated must have found the view
 * first, and ScrollTo also needs Initialize.
 */
#include "spare/store/framework/ui/scroll_view_controller.h"

namespace Velmora {

void ScrollViewController::OnCreated() {
    scrollRect = Object().Get<ScrollView>();
    scrollRect->moved.Add(this, [this] {
        if (IsActiveAndEnabled() && animator && allowPlayerInterruption) animator->Stop();
    });
}

void ScrollViewController::Initialize(std::shared_ptr<IAnimator> newAnimator) {
    // The old animator may live on elsewhere, and its updates would stop the new one.
    if (animator) animator->onUpdate.RemoveAll(this);
    animator = std::move(newAnimator);
    if (!animator) return;
    animator->onUpdate.Add(this, [this](float value) {
        if (IsActiveAndEnabled() && AlongAxis(targetPosition) <= value) animator->Stop();
    });
}

// Measured for each request, so it follows the layout without watching it.
std::vector<ScrollViewController::ChildInfo> ScrollViewController::ChildrenInfos() const {
    std::vector<ChildInfo> children;
    for (const Ref<SceneObject>& child : scrollRect->content->Object().Children()) {
        if (child->Name().find("Buffer") != std::string::npos) continue;
        Vector2 place(child->GetTransform().LocalPosition());
        if (const UiRect* rect = child->GetRect()) place += rect->Size() / 2.0f;
        // Numbered after spacers are skipped: with one spacer in front, the second child has index
        // 0.
        children.push_back({static_cast<int>(children.size()), place, child});
    }
    if (children.empty()) return children;
    // Places are taken relative to the first and last child: at x of 50, 150 and 250 they become
    // 0, 0.5 and 1.
    const Vector2 first = children.front().normalizedPosition,
                  way = children.back().normalizedPosition - first;
    const auto share = [](float part, float whole) {
        // A single child, or children in line along the other axis, span nothing here and would
        // divide by zero.
        return whole == 0 ? 0 : std::clamp(part / whole, 0.0f, 1.0f);
    };
    for (ChildInfo& child : children) {
        const Vector2 offset = child.normalizedPosition - first;
        // The vertical share is turned round, so in a column the first child gets 1 and the last
        // 0.
        child.normalizedPosition = {share(offset.x, way.x), 1 - share(offset.y, way.y)};
    }
    return children;
}

int ScrollViewController::IndexOf(const SceneObject& child) const {
    for (const ChildInfo& info : ChildrenInfos()) {
        if (&*info.sceneObject == &child) return info.index;
    }
    return 0;
}

bool ScrollViewController::SetTarget(int index) {
    const std::vector<ChildInfo> children = ChildrenInfos();
    if (children.empty()) return false;
    // Stopped before the target changes, or updates of the old run would be compared with the new
    // target. Without children the animator is left alone.
    if (animator) animator->Stop();
    // Of 5 children, index 9 becomes 4 and -1 becomes 0.
    targetPosition = children[std::clamp(index, 0, children.back().index)].normalizedPosition;
    return true;
}

void ScrollViewController::ScrollTo(int index) {
    // Checked before the children, so a missing animator throws even for an empty view.
    if (!animator) throw StateError("ScrollTo needs the animator of Initialize");
    if (!SetTarget(index)) return;
    const float target = AlongAxis(targetPosition), current = AlongAxis(scrollRect->NormalizedPosition());
    animator->backward = target > current;
    // A view that is already there needs no run; the tolerance absorbs float error.
    if (std::abs(target - current) > 1e-6f) animator->Start();
}

void ScrollViewController::SnapTo(int index) {
    if (SetTarget(index)) scrollRect->SetNormalizedPosition(targetPosition);
}

void ScrollViewController::Describe(Description& controller) {
    controller.Add<&ScrollViewController::allowPlayerInterruption>();
}

}  // namespace Velmora
