/*
 * Gives a component access to its scene object and switches it on or off, running the life cycle
 * only within a scene.
 */
#include "engine/scene/component.h"

#include "engine/scene/life_cycle.h"
#include "engine/scene/world.h"

namespace Velmora {

Component::Component() = default;
Component::~Component() = default;

// The object is still null in a component's constructor, so this can't be used there.
Transform& Component::GetTransform() const {
    return object->GetTransform();
}
const std::string& Component::Name() const {
    return object->Name();
}
bool Component::IsActiveAndEnabled() const {
    return enabled && object->IsActive();
}

void Component::SetEnabled(bool newEnabled) {
    if (enabled == newEnabled) return;
    enabled = newEnabled;
    Scene* scene = object->GetScene();
    // Outside a scene only the flag changes.
    if (!scene) return;
    LifeCycle run(scene->GetWorld());
    run.Refresh(*this);
    run.ThrowFirstError();
}

}  // namespace Velmora
