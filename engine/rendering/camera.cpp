/*
 * Keeps the display's list of enabled cameras and turns a camera's stored settings into the view
 * that a frame is drawn with. Enabling puts a camera into the list, disabling takes it out, and
 * Main searches it for the first one marked as main. View builds a fresh copy at each call, so a
 * moved object or a resized window shows at once and the settings stay untouched.
 */
#include "engine/rendering/camera.h"

#include "engine/app/application.h"
#include "engine/graphics/texture.h"
#include "engine/rendering/display.h"
#include "engine/scene/assembly.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

Ref<Camera> Camera::Main() {
    for (const Ref<Camera>& camera : Application::Current().Get<Display>().Cameras()) {
        if (camera && camera->isMain) return camera;
    }
    return nullptr;
}

void Camera::OnEnabled() {
    auto& cameras = Application::Current().Get<Display>().cameras;
    const auto older = [this](const Ref<Camera>& camera) { return camera.InstanceId() < InstanceId(); };
    // Sorted by instance id and not by the time of enabling, so a camera that is switched off and
    // on again returns to its old place.
    cameras.insert(std::ranges::find_if_not(cameras, older), this);
}

void Camera::OnDisabled() {
    std::erase(Application::Current().Get<Display>().cameras, Ref<Camera>(this));
}

CameraView Camera::View() const {
    CameraView view = settings;
    view.position = GetTransform().Position();
    view.rotation = GetTransform().Rotation();
    view.screenSize =
        settings.target ? settings.target->Size() : Application::Current().Get<Display>().Size();
    if (!layers.empty()) {
        view.layerMask = 0;
        // Layers with the numbers 0 and 3 give 1 + 8 = 9. Without names the mask from the settings
        // stays.
        for (const std::string& layer : layers) view.layerMask |= 1u << LayerNumber(layer);
    }
    return view;
}

void Camera::CopySettingsFrom(const Camera& other) {
    settings = other.settings;
    layers = other.layers;
}

void CameraView::Describe(Description& view) {
    using Self = CameraView;
    view.Add<&Self::orthographic, &Self::fieldOfView, &Self::orthographicSize, &Self::nearPlane,
             &Self::farPlane, &Self::viewport, &Self::clear, &Self::clearColor, &Self::depth, &Self::bloom,
             &Self::colorGrading>();
}

void Camera::Describe(Description& camera) {
    using Self = Camera;
    camera.Add<&Self::isMain, &Self::layers>();
    camera.Include(&Camera::settings);
}

}  // namespace Velmora
