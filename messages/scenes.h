#pragma once

#include <string>

#include "core/messaging/message.h"

namespace Velmora {

class SceneReference;

// Loads all scenes of a group, such as a mini-game's, on top of what is there: "Electric" stands for every
// scene whose name begins with that tag. An answer comes for each scene; one without a scene when there is
// no such group, or when the scene is broken.
struct LoadSceneResponse : ResponseMessage {
    std::shared_ptr<SceneReference> sceneReference;
};
struct LoadSceneRequest : RequestMessageFor<LoadSceneResponse> {
    std::string scene;
};

struct UnloadSceneResponse : ResponseMessage {};
struct UnloadSceneRequest : RequestMessageFor<UnloadSceneResponse> {
    std::string scene;
};

}  // namespace Velmora
