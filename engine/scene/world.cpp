/*
 * Owns the scenes with their objects and runs the steps of a frame on them. New objects go through
 * Place, which links them in, and then through a LifeCycle run, which calls their hooks and logs
 * the first error. BeginFrame has to precede RunStarts, which puts started components into the
 * update lists that RunUpdates and RunLateUpdates walk. What is destroyed stays readable in
 * waiting lists until FreeDestroyed, so hooks may destroy objects still in use. The first scene
 * holds the kept objects and can't be removed.
 */
#include "engine/scene/world.h"

#include "engine/app/clock.h"
#include "engine/base/guard.h"
#include "engine/scene/life_cycle.h"

namespace Velmora {

std::vector<Ref<SceneObject>> Scene::Roots() const {
    // A copy, so a caller can go on walking while hooks add or destroy roots.
    std::vector<Ref<SceneObject>> copy;
    for (const auto& root : roots) copy.push_back(root.get());
    return copy;
}

Ref<SceneObject> Scene::Find(std::string_view path) const {
    const auto slash = path.find('/');
    for (const auto& root : roots) {
        // For "A/B/C" this compares "A" and asks the root for "B/C"; without a slash the whole
        // path is the name. If one root named A lacks the rest, the next one is tried.
        if (root->Name() != path.substr(0, slash)) continue;
        if (slash == std::string_view::npos) return root.get();
        if (const auto found = root->Find(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

// ---------------------------------------------------------------------------------------------------------

void UpdateList::Add(Component& component) {
    Row& row = rows[static_cast<int>(component.ClassType().order)];
    const std::int32_t age = component.InstanceId();
    const auto place = std::lower_bound(row.entries.begin(), row.entries.end(), age,
                                        [](const Entry& entry, std::int32_t id) { return entry.age < id; });
    // A component switched off and on again since the last sweep takes back its old entry, so it
    // is listed once and keeps its place.
    if (place != row.entries.end() && place->age == age) {
        if (!place->component) --row.empty;
        place->component = &component;
        return;
    }
    const std::size_t index = place - row.entries.begin();
    row.entries.insert(place, {age, &component});
    // An insertion at or before the cursor pushes the running entry one to the right. With the
    // cursor at 2 and an insertion at 1, the cursor becomes 3; otherwise the running component
    // would be called twice.
    if (index <= row.cursor) ++row.cursor;
}

void UpdateList::Remove(Component& component) {
    Row& row = rows[static_cast<int>(component.ClassType().order)];
    const std::int32_t age = component.InstanceId();
    const auto place = std::lower_bound(row.entries.begin(), row.entries.end(), age,
                                        [](const Entry& entry, std::int32_t id) { return entry.age < id; });
    if (place == row.entries.end() || place->component != &component) return;
    // Emptied, not erased, so the indexes of a running walk stay valid.
    place->component = nullptr;
    ++row.empty;
}

void UpdateList::Run(void (Component::*hook)(), const char* name) {
    const bool isEarly = hook == &Component::OnUpdate;
    for (Row& row : rows) {
        if (row.empty > 0) std::erase_if(row.entries, [](const Entry& entry) { return !entry.component; });
        row.empty = 0;
        // Walks by index and reads the size anew, because hooks may insert entries and move the
        // vector's storage.
        for (row.cursor = 0; row.cursor < row.entries.size(); ++row.cursor) {
            Component* const component = row.entries[row.cursor].component;
            if (!component) continue;
            try {
                if (isEarly && component->ClassType().preparesUpdate) {
                    component->BeforeUpdate();
                    if (!row.entries[row.cursor].component) continue;  // that was its end, or it sleeps now
                }
                (component->*hook)();
            } catch (...) {
                ReportCaughtError(std::string(component->ClassType().Name()) + "::" + name + " on " +
                                  component->Object().Path());
            }
        }
        row.cursor = 0;
    }
}

// ---------------------------------------------------------------------------------------------------------

World::World(const Clock& clock) : clock(clock) {
    scenes.push_back(std::make_unique<Scene>("Kept", *this));
    activeScene = scenes.front().get();
}

World::~World() {
    DestroyEverything();
}

Scene& World::AddScene(std::string_view name, std::vector<std::unique_ptr<SceneObject>> objects) {
    Scene& scene = *scenes.emplace_back(std::make_unique<Scene>(name, *this));
    if (activeScene == scenes.front().get()) activeScene = &scene;
    // Held as Ref because a hook of one object may destroy another before its turn.
    std::vector<Ref<SceneObject>> placed;
    for (auto& object : objects) placed.push_back(&Place(std::move(object), nullptr, scene));
    LifeCycle run(*this);
    for (const Ref<SceneObject>& object : placed) {
        if (object) run.Refresh(*object);
    }
    run.LogFirstError();
    return scene;
}

void World::RemoveScene(Scene& scene) {
    if (&scene == scenes.front().get()) throw ArgumentError("The scene of kept objects can't be removed");
    while (!scene.roots.empty()) Destroy(*scene.roots.front());
    // Looked up after the destruction hooks, which may have changed the list of scenes.
    const auto place =
        std::find_if(scenes.begin(), scenes.end(), [&](const auto& s) { return s.get() == &scene; });
    if (place == scenes.end()) return;  // a hook of its objects was quicker
    scene.MarkDestroyed();
    removedScenes.push_back(std::move(*place));
    scenes.erase(place);
    if (activeScene == &scene) activeScene = scenes[scenes.size() > 1 ? 1 : 0].get();
}

std::vector<Scene*> World::Scenes() const {
    std::vector<Scene*> loaded;
    for (std::size_t i = 1; i < scenes.size(); ++i) loaded.push_back(scenes[i].get());
    return loaded;
}

void World::Keep(SceneObject& object) {
    MoveToScene(object, *scenes.front());
}

void World::MoveToScene(SceneObject& object, Scene& scene) {
    object.SetParent(nullptr);
    Scene* const from = object.scene;
    // SetParent may have run hooks that destroyed or moved the object.
    if (from == &scene || !from || object.IsDestroyed()) return;
    const auto place = std::find_if(from->roots.begin(), from->roots.end(),
                                    [&](const auto& root) { return root.get() == &object; });
    scene.roots.push_back(std::move(*place));
    from->roots.erase(place);
    object.scene = &scene;
}

SceneObject& World::Create(std::string_view name, SceneObject* parent) {
    return Adopt(std::make_unique<SceneObject>(name), parent);
}

SceneObject& World::Place(std::unique_ptr<SceneObject> object, SceneObject* parent, Scene& scene) {
    SceneObject& placed = *object;
    placed.parent = parent;
    // Set, like parent, before Siblings() picks the list the object joins; only roots carry a
    // scene.
    placed.scene = parent ? nullptr : &scene;
    placed.Siblings().push_back(std::move(object));
    if (parent && parent->IsDestroyed()) LifeCycle::MarkDestroyed(placed);
    placed.transform.Touch();
    placed.TellOfParent();
    return placed;
}

SceneObject& World::Adopt(std::unique_ptr<SceneObject> object, SceneObject* parent) {
    SceneObject& adopted = Place(std::move(object), parent, *activeScene);
    LifeCycle run(*this);
    run.Refresh(adopted);
    run.LogFirstError();
    return adopted;
}

void World::Destroy(SceneObject& object) {
    LifeCycle run(*this);
    run.Destroy(object);
    run.LogFirstError();
}

void World::Destroy(Component& component) {
    LifeCycle run(*this);
    run.Destroy(component);
    run.LogFirstError();
}

void World::DestroyLater(SceneObject& object, double seconds) {
    delayed.push_back({&object, clock.Time() + seconds});
}

Ref<SceneObject> World::Find(std::string_view path) const {
    for (const auto& scene : scenes) {
        if (const auto found = scene->Find(path)) return found;
    }
    return nullptr;
}

void World::BeginFrame() {
    // Whatever queues up from here on, even during RunStarts, waits for the next frame.
    startingNow.swap(waitingForStart);
    waitingForStart.clear();
}

void World::RunStarts() {
    for (const Ref<Component>& component : startingNow) {
        if (!component) continue;
        // Cleared even when it can't start now, so that it can be queued again later.
        component->queuedForStart = false;
        if (!component->working || component->started) continue;
        // Set before the call, so OnStart isn't repeated if it throws.
        component->started = true;
        Component& starting = *component;
        Guard("OnStart", [&] { starting.OnStart(); }, starting.ClassType().Name());
        // OnStart may have switched off or destroyed its own component, which must then stay out
        // of the lists.
        if (!starting.working) continue;
        if (starting.type->updates) updates.Add(starting);
        if (starting.type->updatesLate) lateUpdates.Add(starting);
    }
    startingNow.clear();
}

void World::RunUpdates() {
    DestroyDelayed();
    updates.Run(&Component::OnUpdate, "OnUpdate");
}

void World::RunLateUpdates() {
    lateUpdates.Run(&Component::OnLateUpdate, "OnLateUpdate");
}

void World::DestroyDelayed() {
    if (delayed.empty()) return;
    // Entries still to come move to the front. At time 5.0, entries for 4.9, 5.2 and 5.0 leave 5.2
    // waiting and make 4.9 and 5.0 due, in that order.
    const auto due = std::stable_partition(delayed.begin(), delayed.end(),
                                           [&](const Delayed& entry) { return entry.time > clock.Time(); });
    // Copied out first, because hooks run by Destroy may call DestroyLater and change the list.
    const std::vector<Delayed> now(due, delayed.end());
    delayed.erase(due, delayed.end());
    for (const Delayed& entry : now) {
        if (entry.object) Destroy(*entry.object);
    }
}

void World::FreeDestroyed() {
    // Destructors may let go of further objects.
    while (!destroyedObjects.empty() || !destroyedComponents.empty() || !removedScenes.empty()) {
        // Each list is emptied before its contents are freed, so destructors can add to it. The
        // locals go in reverse order: components, then objects, then scenes.
        const auto theirScenes = std::exchange(removedScenes, {});
        const auto objects = std::exchange(destroyedObjects, {});
        const auto components = std::exchange(destroyedComponents, {});
    }
}

void World::DestroyEverything() {
    do {  // hooks may even open new scenes
        while (scenes.size() > 1) RemoveScene(*scenes.back());
        while (!scenes.front()->roots.empty()) Destroy(*scenes.front()->roots.front());
    } while (scenes.size() > 1);
    // Comes last, as the hooks above may still read what was destroyed before them.
    FreeDestroyed();
}

int World::ObjectCount() const {
    int count = 0;
    for (const auto& scene : scenes) {
        for (const auto& root : scene->roots) count += root->CountBelow();
    }
    return count;
}

}  // namespace Velmora
