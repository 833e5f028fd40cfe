#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/world.h"
#include "engine/text/text_node.h"

namespace Velmora {

// The authored text of a scene, ending in ".scene.yaml". Assets reads it.
struct SceneText {
    TextNode text;
};

// A scene being loaded or unloaded. It always ends, well or badly, in a later frame than the call.
class SceneTask {
public:
    bool IsDone() const { return state && state->isDone; }
    bool HasFailed() const { return IsDone() && !state->error.empty(); }
    const std::string& ErrorText() const { return state->error; }
    Scene* GetScene() const { return state->scene.TryGet(); }  // after a load that went well
    // After a load the creation hooks of the scene have run by then, after an unload those of destruction.
    void OnCompleted(std::function<void(SceneTask&)> callback);

private:
    friend class Scenes;
    struct State {
        std::string name;  // the scene's key
        bool isDone = false;
        std::string error;
        Ref<Scene> scene;
        std::vector<std::unique_ptr<SceneObject>> prepared;
        std::vector<std::function<void(SceneTask&)>> callbacks;
    };
    std::shared_ptr<State> state = std::make_shared<State>();
};

// Loads and unloads scenes by their asset key. Part of the application: Application::Get<Scenes>().
class Scenes {
public:
    SceneTask LoadOnTop(std::string_view key);
    SceneTask LoadAlone(std::string_view key);  // unloads all others first; kept objects stay
    // Reads the scene, but holds its objects back until it is activated.
    SceneTask Prepare(std::string_view key);
    SceneTask Activate(const SceneTask& prepared);
    SceneTask Unload(std::string_view key);  // the one loaded last under that key
    // The very one that a task loaded, or what it prepared.
    SceneTask Unload(const SceneTask& loaded);

private:
    SceneTask Begin(std::string_view key, std::function<void(SceneTask::State&)> work);
};

class Assets;
void AddSceneKind(Assets& assets);

}  // namespace Velmora
