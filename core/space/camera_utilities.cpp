/*
 * Turns points of the screen into rays through a camera, and the rays into hits, colliders or a
 * place on the ground. Choose picks the camera for each of these queries and for billboards. The
 * application holds the camera that was disabled last, so DisableMainCamera has to run before
 * EnableMainCamera.
 */
#include "core/space/camera_utilities.h"

#include "engine/app/application.h"

namespace Velmora::CameraUtilities {

namespace {

struct DisabledCamera {
    Ref<Camera> camera;
};

Ref<Camera>& LastDisabled() {
    return Application::Current().Get<DisabledCamera>().camera;
}

Camera& Choose(const Ref<Camera>& camera) {
    return camera ? *camera : *Camera::Main();
}

}  // namespace

void DisableMainCamera() {
    // Remembered first, as Camera::Main() no longer finds a camera once it is disabled.
    LastDisabled() = Camera::Main();
    LastDisabled()->SetEnabled(false);
}

void EnableMainCamera() {
    LastDisabled()->SetEnabled(true);
}

Vector3 ScreenToGround(const Vector2& screenInputPosition, const Ref<Camera>& cam, float distance) {
    const Ray ray = Choose(cam).ScreenRay(screenInputPosition);
    const float fall = ray.direction.y;
    // From height 10 with a fall of -1, a distance of 5 gives (5 - 10) / -1 = 5 steps. A level ray
    // stays at its origin instead of dividing by zero.
    const Vector3 point = ray.At(std::abs(fall) < 1e-6f ? 0 : (distance - ray.origin.y) / fall);
    return {point.x, 0, point.z};
}

RaycastHit RaycastFromInput(const Vector2& screenInputPosition, const RaycastSetup& setup) {
    Ray ray;
    return RaycastFromInput(screenInputPosition, setup, ray);
}

RaycastHit RaycastFromInput(const Vector2& screenInputPosition, const RaycastSetup& setup, Ray& ray) {
    ray = Choose(setup.camera).ScreenRay(screenInputPosition);
    return Application::Current().Get<Space>().Raycast(ray, setup.distance, setup.layer);
}

std::vector<Ref<Collider>> RaycastAllFromInput(const Vector2& screenInputPosition, const Ref<Camera>& cam) {
    const Ray ray = Choose(cam).ScreenRay(screenInputPosition);
    std::vector<RaycastHit> hits(32);
    std::size_t count;
    // A full buffer may hide further hits, so 32 of them lead to a new cast with room for 64.
    while ((count = Application::Current().Get<Space>().RaycastAll(ray, hits)) == hits.size())
        hits.resize(hits.size() * 2);
    std::vector<Ref<Collider>> colliders;
    for (std::size_t i = 0; i < count; ++i) colliders.push_back(hits[i].collider);
    return colliders;
}

void RenderAsBillboard(SceneObject& sceneObject, const Vector3& baseScale, const Ref<Camera>& cam) {
    const Transform& view = Choose(cam).GetTransform();
    Transform& transform = sceneObject.GetTransform();
    transform.SetRotation(LookRotation(view.GetForward(), view.GetUp()));
    // Perspective shrinks things by their depth along the view, not by the straight distance.
    const float depth = glm::dot(transform.Position() - view.Position(), view.GetForward());
    transform.SetLocalScale(baseScale * depth);
}

}  // namespace Velmora::CameraUtilities
