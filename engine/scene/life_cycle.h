#pragma once

#include <exception>

#include "engine/scene/scene_object.h"

namespace Velmora {

class World;

// Runs the hooks that follow from switching, moving and destroying objects. A run goes through the whole
// subtree whatever its hooks throw; the caller then decides what becomes of the first error. Inside the
// engine only.
class LifeCycle {
public:
    explicit LifeCycle(World& world) : world(world) {}

    // After an object's switch, parent or scene has changed.
    void Refresh(SceneObject& object);
    void Refresh(Component& component);
    void Wake(Component& component);  // one just added to an object that is shown
    void Destroy(SceneObject& object);
    void Destroy(Component& component);
    static void MarkDestroyed(SceneObject& object);  // with all below it

    void ThrowFirstError() const {
        if (firstError) std::rethrow_exception(firstError);
    }
    void LogFirstError() const;

private:
    using Hook = void (Component::*)();

    void Show(SceneObject& object);
    void Hide(SceneObject& object);
    void StopWorking(SceneObject& object);
    void RunDestroyed(SceneObject& object);
    void RunDestroyed(Component& component);
    void Run(Component& component, Hook hook, const char* name);

    World& world;
    std::exception_ptr firstError;
    std::string firstErrorPlace;
};

}  // namespace Velmora
