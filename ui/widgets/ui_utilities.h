#pragma once

#include "engine/ui/ui_rect.h"

namespace Velmora {

// Turns its object the way the main camera looks, and may keep it at one size on the screen.
class UIBillboard : public Component {
public:
    bool autoScale = true;
    Vector3 scale{0.0005f, 0.0005f, 0.0005f};  // at a distance of 1
    // Brings it in front of trees and houses: a share of the way from its parent to the camera. It looks the same there.
    float nearness = 0;

    void RenderAsBillboard();
    void OnLateUpdate() override { RenderAsBillboard(); }
    static void Describe(Description& billboard);
};

class Rotate : public Component {
public:
    enum class TurnSpace { Self, World };

    Vector3 axis{0, 0, 1};
    float angle = 0;  // degrees a second
    TurnSpace space = TurnSpace::Self;

    void OnUpdate() override;
    static void Describe(Description& rotate);
};

namespace RectTransformExtensions {
bool IsScreenPointInsideRectTransform(const UiRect& rect, const Vector2& screenPoint,
                                      const Ref<Camera>& camera);
void AdjustDepth(Transform& transform, float depth);
}  // namespace RectTransformExtensions

}  // namespace Velmora
