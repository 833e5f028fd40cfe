#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

class Clock;

// A set of root objects that come and go together.
class Scene : public Tracked {
public:
    Scene(std::string_view name, World& world) : name(name), world(world) {}

    const std::string& Name() const { return name; }
    World& GetWorld() const { return world; }
    std::vector<Ref<SceneObject>> Roots() const;
    Ref<SceneObject> Find(std::string_view path) const;  // "Root/Child"

private:
    friend class SceneObject;
    friend class World;
    std::string name;
    World& world;
    std::vector<std::unique_ptr<SceneObject>> roots;
};

// The components that one step of the frame calls, in their order. It may change while it is walked.
class UpdateList {
public:
    void Add(Component& component);
    void Remove(Component& component);
    void Run(void (Component::*hook)(), const char* name);

private:
    struct Entry {
        std::int32_t age;
        Component* component;  // nullptr once removed; swept before the next walk
    };
    struct Row {
        std::vector<Entry> entries;  // oldest first
        std::size_t cursor = 0;
        int empty = 0;
    };
    Row rows[UpdateOrderCount];
};

// All that lives: the loaded scenes, what is called every frame, and what waits to be freed.
class World {
public:
    explicit World(const Clock& clock);
    ~World();

    // --- scenes ---
    // All objects are there before the first OnCreated runs. Errors of their hooks are logged.
    Scene& AddScene(std::string_view name, std::vector<std::unique_ptr<SceneObject>> objects = {});
    void RemoveScene(Scene& scene);      // destroys its objects
    std::vector<Scene*> Scenes() const;  // without the one of kept objects
    // Where new objects go. There is one whenever a scene is loaded; before that they are kept.
    Scene& ActiveScene() const { return *activeScene; }
    void SetActiveScene(Scene& scene) { activeScene = &scene; }
    // Moves an object out of its scene's reach: it lives until it is destroyed or the application ends.
    void Keep(SceneObject& object);
    void MoveToScene(SceneObject& object, Scene& scene);  // as one of its roots

    // --- objects ---
    // What is put below a destroyed parent counts as destroyed too, and gets no OnCreated.
    SceneObject& Create(std::string_view name, SceneObject* parent = nullptr);
    // Takes a finished tree in and lets it live. Errors of its hooks are logged.
    SceneObject& Adopt(std::unique_ptr<SceneObject> object, SceneObject* parent = nullptr);
    void Destroy(SceneObject& object);
    void Destroy(Component& component);
    void DestroyLater(SceneObject& object, double seconds);

    template <class T>
    Ref<T> FindFirst(Include include = Include::ActiveOnly) const {
        for (const auto& scene : scenes) {
            for (const auto& root : scene->roots) {
                if (const Ref<T> found = root->GetBelow<T>(include)) return found;
            }
        }
        return nullptr;
    }
    template <class T>
    std::vector<Ref<T>> FindAll(Include include = Include::ActiveOnly) const {
        std::vector<Ref<T>> all;
        for (const auto& scene : scenes) {
            for (const auto& root : scene->roots) {
                for (const Ref<T>& found : root->GetAllBelow<T>(include)) all.push_back(found);
            }
        }
        return all;
    }
    Ref<SceneObject> Find(std::string_view path) const;  // in any scene

    // Raised right after a component's or an object's destruction hooks, while it can still be read. What is
    // tied to an owner ends here: routines, tweens.
    Event<Tracked&> destroyed;

    // --- steps of the frame ---
    void BeginFrame();  // settles who starts in this frame
    void RunStarts();
    void RunUpdates();
    void RunLateUpdates();
    void FreeDestroyed();
    void DestroyEverything();
    int ObjectCount() const;

private:
    friend class LifeCycle;
    SceneObject& Place(std::unique_ptr<SceneObject> object, SceneObject* parent, Scene& scene);
    void DestroyDelayed();

    struct Delayed {
        Ref<SceneObject> object;
        double time;
    };

    const Clock& clock;
    std::vector<std::unique_ptr<Scene>> scenes;  // the first one holds what is kept
    Scene* activeScene;
    UpdateList updates;
    UpdateList lateUpdates;
    std::vector<Ref<Component>> waitingForStart;
    std::vector<Ref<Component>> startingNow;
    std::vector<Delayed> delayed;
    std::vector<std::unique_ptr<SceneObject>> destroyedObjects;
    std::vector<std::unique_ptr<Component>> destroyedComponents;
    std::vector<std::unique_ptr<Scene>> removedScenes;  // what is left of their objects still asks for them
};

}  // namespace Velmora
