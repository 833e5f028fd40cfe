/*
 * Turns requests to load, prepare, activate or unload a scene into jobs posted to the application,
 * so a call returns a task at once and the world changes when the job runs. Begin is the common
 * path: it runs the work, turns an exception into the task's error text, marks the task done and
 * then calls its callbacks. Job and caller share one State through a shared_ptr, which is also how
 * a prepared scene reaches Activate.
 */
#include "engine/assets/scenes.h"

#include "engine/app/application.h"
#include "engine/assets/authored_kind.h"
#include "engine/assets/template.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"

namespace Velmora {

void SceneTask::OnCompleted(std::function<void(SceneTask&)> callback) {
    if (!IsDone()) {
        state->callbacks.push_back(std::move(callback));
        return;
    }
    // A late callback is posted too, so the caller can finish its own setup before it runs.
    Application::Current().Post([task = *this, callback = std::move(callback)]() mutable { callback(task); });
}

SceneTask Scenes::Begin(std::string_view key, std::function<void(SceneTask::State&)> work) {
    SceneTask task;
    task.state->name = key;
    Application::Current().Post([task, work = std::move(work)]() mutable {
        SceneTask::State& state = *task.state;
        try {
            work(state);
        } catch (const std::exception& error) {
            state.error = error.what();
            WriteLog(LogSeverity::Error, "Scene '" + state.name + "': " + state.error);
        }
        // Done is set before the callbacks run, so one that calls OnCompleted again is posted
        // instead of joining a list that was already emptied. Emptying it also drops callbacks
        // that hold the task and would keep its state alive in a circle.
        state.isDone = true;
        for (const auto& callback : std::exchange(state.callbacks, {})) {
            Guard("completion of a scene", [&] { callback(task); }, state.name);
        }
    });
    return task;
}

namespace {

using Objects = std::vector<std::unique_ptr<SceneObject>>;

// All of it is read before anything lives, so a faulty scene leaves nothing behind.
Objects ReadScene(const std::string& key) {
    Assets& assets = Application::Current().Get<Assets>();
    return ReadObjects(assets.Get<SceneText>(key)->text, TemplatesOf(assets));
}

Scene& Enter(const std::string& key, Objects objects) {
    return Application::Current().GetWorld().AddScene(key, std::move(objects));
}

}  // namespace

SceneTask Scenes::LoadOnTop(std::string_view key) {
    return Begin(key,
                 [](SceneTask::State& state) { state.scene = &Enter(state.name, ReadScene(state.name)); });
}

SceneTask Scenes::LoadAlone(std::string_view key) {
    return Begin(key, [](SceneTask::State& state) {
        // Reading can throw, and at this point the loaded scenes are still untouched.
        Objects objects = ReadScene(state.name);
        World& world = Application::Current().GetWorld();
        // Newest first: a scene may need those before it until its very end.
        const std::vector<Scene*> scenes = world.Scenes();
        for (auto scene = scenes.rbegin(); scene != scenes.rend(); ++scene) world.RemoveScene(**scene);
        state.scene = &Enter(state.name, std::move(objects));
    });
}

SceneTask Scenes::Prepare(std::string_view key) {
    return Begin(key, [](SceneTask::State& state) { state.prepared = ReadScene(state.name); });
}

SceneTask Scenes::Activate(const SceneTask& task) {
    return Begin(task.state->name, [from = task.state](SceneTask::State& state) {
        if (!from->isDone || !from->error.empty()) throw StateError("It isn't ready to be activated");
        // A second activation while the scene lives hands out the same one; its objects moved into
        // the world the first time.
        if (!from->scene) from->scene = &Enter(state.name, std::exchange(from->prepared, {}));
        state.scene = from->scene;
    });
}

SceneTask Scenes::Unload(std::string_view key) {
    return Begin(key, [](SceneTask::State& state) {
        World& world = Application::Current().GetWorld();
        // There is no break at the first match, so the newest of several scenes with this key
        // wins.
        Scene* last = nullptr;
        for (Scene* scene : world.Scenes()) {
            if (scene->Name() == state.name) last = scene;
        }
        if (!last) throw StateError("It isn't loaded");
        world.RemoveScene(*last);
    });
}

SceneTask Scenes::Unload(const SceneTask& loaded) {
    return Begin(loaded.state->name, [from = loaded.state](SceneTask::State& state) {
        // Covers a scene that was prepared but not activated. For one already gone both steps find
        // nothing, and the task still succeeds.
        from->prepared.clear();
        if (from->scene) Application::Current().GetWorld().RemoveScene(*from->scene);
    });
}

void AddSceneKind(Assets& assets) {
    AddAuthoredKind<SceneText>(assets, ".scene.yaml", [](const TextNode& text, const std::string&) {
        return std::make_shared<SceneText>(SceneText{text});
    });
}

}  // namespace Velmora
