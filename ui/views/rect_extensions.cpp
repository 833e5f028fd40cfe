/*
 * Puts a rectangle into one of two known states and builds full-size interface objects with it:
 * CreateStretched makes the object, then leaves its placing to Reset.
 */
#include "ui/views/rect_extensions.h"

#include "engine/app/application.h"
#include "engine/scene/layers.h"
#include "engine/scene/world.h"

namespace Velmora {

void Reset(UiRect& rect, AnchorModes mode) {
    const bool stretches = mode == AnchorModes::Stretch;
    rect.GetTransform().SetLocalRotation(NoRotation);
    rect.GetTransform().SetLocalScale(Vector3(1));
    rect.SetAnchor(stretches ? UiAnchor::Fill : UiAnchor::Center);
    rect.SetAnchoredPosition({0, 0});
    // The size is measured against the anchors: 0 over Fill gives exactly the parent's size, 100
    // around Center a square.
    rect.SetSizeDelta(Vector2(stretches ? 0 : 100));
}

SceneObject& CreateStretched(std::string_view name, SceneObject& parent) {
    SceneObject& object = Application::Current().GetWorld().Create(name, &parent);
    object.SetLayer(LayerNumber("UI"));
    Reset(object.Add<UiRect>(), AnchorModes::Stretch);
    return object;
}

}  // namespace Velmora
