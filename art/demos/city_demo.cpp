/*
 * Lets a pointer steer the main camera around a CityBlock. While enabled, it listens to two events
 * of the display: one collects what to draw, the other changes target, yaw and zoom. OnUpdate
 * turns those three into a place and rotation for the camera.
 */
#include "art/demos/city_demo.h"

#include "engine/app/application.h"
#include "engine/graphics/quality.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void CityDemo::OnEnabled() {
    Display& display = Application::Current().Get<Display>();
    const bool isCoarse = Quality::Of(display.GetRenderer().settings).hasCoarseModels;
    // Comes before the subscription, since Collect uses city unchecked. The city survives
    // disabling, so its detail stays as first chosen.
    if (!city) city = std::make_shared<CityBlock>(isCoarse ? 1 : 0);
    collecting = display.collecting.Add(this, &CityDemo::Collect);
    input = display.input.Add(this, &CityDemo::OnInput);
}

void CityDemo::OnDisabled() {
    Display& display = Application::Current().Get<Display>();
    display.collecting.Remove(collecting);
    display.input.Remove(input);
}

void CityDemo::OnInput(const WindowEvent& event) {
    using enum WindowEvent::Kind;
    // Measured on every event, so a press does not make the first drag jump.
    const Vector2 moved = event.position - lastPoint;
    lastPoint = event.position;
    if (event.kind == PointerDown) heldButton = event.isMouse ? event.pointer : 1;
    if (event.kind == PointerUp) heldButton = 0;
    if (event.kind == Wheel) zoom = std::clamp(zoom * (1 - event.wheel.y * 0.08f), 13.0f, 55.0f);
    if (event.kind == PointerMove && heldButton == 1) {
        // At zoom 34 and a height of 720 a pixel is 0.033 units, so the ground keeps pace with the
        // pointer at each distance.
        const float unitsPerPixel = zoom * 0.7f / Application::Current().Get<Display>().Size().y;
        target -= FromEuler({0, yaw, 0}) * Vector3(moved.x, 0, moved.y * 1.4f) * unitsPerPixel;
        target = glm::clamp(target, Vector3(-35, 0, -28), Vector3(35, 0, 28));
    }
    if (event.kind == PointerMove && heldButton > 1) yaw += moved.x * 0.3f;
    isTouched = isTouched || event.kind == PointerDown || event.kind == Wheel;
}

void CityDemo::OnUpdate() {
    // Four degrees a second, a full turn in 90 seconds.
    if (!isTouched) yaw += 4 * static_cast<float>(Application::Current().GetClock().DeltaTime());
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    const CameraView view =
        CityBlock::Camera(Application::Current().Get<Display>().Size(), target, yaw, zoom);
    camera->GetTransform().SetPosition(view.position);
    camera->GetTransform().SetRotation(view.rotation);
}

void CityDemo::Describe(Description& demo) {
    demo.Add("target", &CityDemo::target);
    demo.Add("yaw", &CityDemo::yaw);
    demo.Add("zoom", &CityDemo::zoom);
}

}  // namespace Velmora
