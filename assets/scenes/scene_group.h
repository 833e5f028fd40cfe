#pragma once

#include <vector>

#include "assets/resources/scene_reference.h"
#include "core/ids/unique_id.h"

namespace Velmora {

// The scenes that belong together because their names begin with the same tag: AC_Gameplay, AC_Visual and
// AC_Lighting. One of them brings the light and is the place for new objects; a tag in its name tells which.
class SceneGroup {
public:
    // The id of the group that a scene belongs to; empty for a scene without a usable name.
    static UniqueId KeyOf(const UniqueId& scene);

    void Add(const std::shared_ptr<SceneReference>& scene);

    const std::vector<std::shared_ptr<SceneReference>>& Scenes() const { return scenes; }
    bool IsActiveScene(const SceneReference& scene) const {
        return scenes.size() == 1 || lightingScene.get() == &scene;
    }

private:
    std::vector<std::shared_ptr<SceneReference>> scenes;  // the one with the light last
    std::shared_ptr<SceneReference> lightingScene;
    int lightingRank = 0;
};

}  // namespace Velmora
