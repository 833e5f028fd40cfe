#pragma once

#include <string>
#include <vector>

#include "engine/graphics/camera_view.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

// Looks at the world from its object's place, along its forward direction.
class Camera : public Component {
public:
    // The enabled camera that shows the city, if there is one. It changes with scenes and ceremonies: ask
    // each time.
    static Ref<Camera> Main();

    bool isMain = false;
    CameraView settings;              // place, rotation and screen size are filled in by View
    std::vector<std::string> layers;  // names of the layers it draws; none means all

    void OnEnabled() override;
    void OnDisabled() override;

    CameraView View() const;
    void CopySettingsFrom(const Camera& other);

    // Screen points are pixels from the bottom left, with the distance along the view in z.
    Vector3 WorldToScreen(const Vector3& point) const { return View().WorldToScreen(point); }
    Vector3 ScreenToWorld(const Vector3& point) const { return View().ScreenToWorld(point); }
    Ray ScreenRay(const Vector2& point) const { return View().ScreenRay(point); }

    static void Describe(Description& camera);
};

}  // namespace Velmora
