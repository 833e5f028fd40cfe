#include "assets/scenes/scene_group.h"

namespace Velmora {

namespace {

// A scene for the light beats a visual one, and both beat a scene that tells nothing of its use.
int LightingRank(const UniqueId& scene) {
    if (scene.Is(Tags::Lighting)) return 2;
    if (scene.Is(Tags::Visual)) return 1;
    return scene.GetTagContainer().Tags().Count() <= 1 ? 0 : -1;
}

}  // namespace

UniqueId SceneGroup::KeyOf(const UniqueId& scene) {
    const auto& tags = scene.GetTagContainer().Tags();
    return tags.Count() > 0 ? UniqueId(tags[0].Name()) : scene;
}

void SceneGroup::Add(const std::shared_ptr<SceneReference>& scene) {
    scenes.push_back(scene);
    const int rank = LightingRank(UniqueId(scene->Loader().FileName()));
    if (rank >= lightingRank) {
        lightingRank = rank;
        lightingScene = scene;
    }
    if (lightingScene)
        std::iter_swap(std::find(scenes.begin(), scenes.end(), lightingScene), scenes.end() - 1);
}

}  // namespace Velmora
