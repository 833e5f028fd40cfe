/*
 * Turns points between world, viewport and screen for one camera and builds its matrices. The
 * point conversions work without the matrices: they bring a point into the camera's own axes and
 * divide by the half size seen at its distance, and the way back multiplies by it again. The
 * distance along the view axis travels in z, so that a screen point can be taken back into the
 * world.
 */
#include "engine/graphics/camera_view.h"

namespace Velmora {

float CameraView::Aspect() const {
    // Negative sizes still give a positive ratio, and an area without width or height counts as
    // square, which avoids a division by zero.
    const Vector2 size = glm::abs(viewport.size * screenSize);
    return size.y > 0 && size.x > 0 ? size.x / size.y : 1;
}

Matrix4 CameraView::ViewMatrix() const {
    // The inverse of the camera's placement: the conjugate undoes a unit rotation.
    return glm::mat4_cast(glm::conjugate(rotation)) * glm::translate(Matrix4(1), -position);
}

Matrix4 CameraView::ProjectionMatrix() const {
    if (!orthographic) return glm::perspective(glm::radians(fieldOfView), Aspect(), nearPlane, farPlane);
    const float height = orthographicSize, width = height * Aspect();
    return glm::ortho(-width, width, -height, height, nearPlane, farPlane);
}

namespace {

// Half of what is seen at a distance of 1, or at any distance for a camera without perspective.
Vector2 HalfSize(const CameraView& view) {
    const float height =
        view.orthographic ? view.orthographicSize : std::tan(glm::radians(view.fieldOfView) / 2);
    return {height * view.Aspect(), height};
}

}  // namespace

float CameraView::PixelsPerUnit(float distance) const {
    // An orthographic camera of size 5 on 720 pixels gives 720 / 10 = 72.
    return PixelRect().size.y / (2 * HalfSize(*this).y * (orthographic ? 1 : distance));
}

Vector3 CameraView::WorldToViewport(const Vector3& point) const {
    const Vector3 local = glm::conjugate(rotation) * (point - position);
    // A point beside the lens has no place on the screen: far out is the best answer that stays a number.
    const float distance = std::abs(local.z) < 1e-6f ? 1e-6f : local.z;
    const Vector2 share = Vector2(local) / (orthographic ? Vector2(1) : Vector2(distance)) / HalfSize(*this);
    return {share * 0.5f + 0.5f, local.z};
}

Vector3 CameraView::ViewportToWorld(const Vector3& point) const {
    const Vector2 side = (Vector2(point) * 2.0f - 1.0f) * HalfSize(*this) * (orthographic ? 1.0f : point.z);
    return position + rotation * Vector3(side, point.z);
}

Vector3 CameraView::ScreenToViewport(const Vector3& point) const {
    const Rect area = PixelRect();
    return {(Vector2(point) - area.position) / glm::max(area.size, Vector2(1e-6f)), point.z};
}

Vector3 CameraView::ViewportToScreen(const Vector3& point) const {
    const Rect area = PixelRect();
    return {Vector2(point) * area.size + area.position, point.z};
}

Ray CameraView::ScreenRay(const Vector2& point) const {
    // Two depths at the same pixel, one unit apart, give the direction.
    const Vector3 start = ScreenToWorld({point, nearPlane});
    return {start, glm::normalize(ScreenToWorld({point, nearPlane + 1}) - start)};
}

}  // namespace Velmora
