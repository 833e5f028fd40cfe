/*
 * Turns the place of a dragged building on the screen into a speed for the camera.
 * GetDragSpeedFromWorldPosition projects the world point and adds up what DragOf gives for each
 * margin that contains it, so overlapping strips pull diagonally. The grab point from
 * SetTouchStartPosition is shared state: while it is set, a margin pulls only if the building has
 * moved outwards from there.
 */
#include "world/placement/building_drag_camera_margins_handler.h"

#include "engine/animation/curve_text.h"
#include "engine/rendering/camera.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/image.h"
#include "engine/ui/ui_rect.h"

namespace Velmora {

namespace {

Vector2 Outwards(MarginPosition margin) {
    // Indexed by MarginPosition, so the order has to match the enum: Left is 1 and gives (-1, 0).
    constexpr Vector2 Directions[] = {{0, 0}, {-1, 0}, {1, 0}, {0, 1}, {0, -1}};
    return Directions[static_cast<int>(margin)];
}

}  // namespace

void BuildingDragCameraMarginsHandler::MarginSerializedData::Describe(Description& margin) {
    using Self = MarginSerializedData;
    margin.Add<&Self::marginPosition, &Self::rectTransform>();
}

void BuildingDragCameraMarginsHandler::Describe(Description& handler) {
    using Self = BuildingDragCameraMarginsHandler;
    handler.Add<&Self::marginData, &Self::marginImages, &Self::dragProximityPower,
                &Self::horizontalDragMultiplier, &Self::verticalDragMultiplier>();
}

void BuildingDragCameraMarginsHandler::OnStart() {
    for (const Ref<Image>& image : marginImages) image->SetEnabled(false);
}

void BuildingDragCameraMarginsHandler::SetTouchStartPosition(const Vector3& worldPosition) {
    if (const Ref<Camera> camera = Camera::Main())
        startScreenPosition = Vector2(camera->WorldToScreen(worldPosition));
}

Vector3 BuildingDragCameraMarginsHandler::GetDragSpeedFromWorldPosition(const Vector3& worldPosition) {
    Vector3 drag(0);
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return drag;

    const Vector2 point(camera->WorldToScreen(worldPosition));
    bool isInMargin = false;
    for (const MarginSerializedData& margin : marginData) {
        if (!margin.rectTransform->Contains(point, nullptr)) continue;
        isInMargin = true;
        drag += DragOf(margin, point);
    }
    // Outside of all margins the grab point is forgotten, so the next margin that is entered pulls
    // at once.
    if (!isInMargin) startScreenPosition.reset();
    return drag;
}

Vector3 BuildingDragCameraMarginsHandler::DragOf(const MarginSerializedData& margin,
                                                 const Vector2& point) const {
    const Vector2 outwards = Outwards(margin.marginPosition);
    if (startScreenPosition && glm::dot(point - *startScreenPosition, outwards) <= 0) return Vector3(0);

    Vector2 local;
    margin.rectTransform->ScreenToLocal(point, nullptr, local);
    const Rect rect = margin.rectTransform->LocalRect();
    // Inside the strip the second term runs from -0.5 to 0.5. In a Right margin 100 wide, a point
    // 30 to the right of the centre gives 0.5 + 0.3 = 0.8.
    const float depth = 0.5f + glm::dot((local - rect.Center()) / rect.size, outwards);
    return Vector3(outwards.x * horizontalDragMultiplier, 0, outwards.y * verticalDragMultiplier) *
           dragProximityPower.At(depth);
}

}  // namespace Velmora
