#pragma once

#include <string>
#include <vector>

#include "engine/assets/asset_reference.h"
#include "engine/rendering/mesh_renderer.h"

namespace Velmora {

// One level of detail of a streamed model.
struct VisualAssetLodSet {
    AssetReference<Mesh> reference;
    Ref<MeshRenderer> renderer;  // shows it
    bool hasLoaded = false;      // or is about to

    static void Describe(Description& set);
};

// Loads the meshes of a model from the finest level on that may be shown, and lets go of finer ones.
class VisualAssetLodLoader {
public:
    explicit VisualAssetLodLoader(std::vector<VisualAssetLodSet> lodSets = {})
        : lodSets(std::move(lodSets)) {}

    void SetMaxLodLevel(int newLodLevel);
    // Once a frame; false until every wanted mesh is there. One that still loads is replaced by the next
    // finer one.
    bool RefreshMeshLoading();
    void Clear();

    static void Describe(Description& loader);

private:
    static constexpr int LOAD_FRAME_DELAY = 2;

    std::string name;
    std::vector<VisualAssetLodSet> lodSets;  // by level
    int maxLodLevel = std::numeric_limits<int>::max();
    int loadFrameDelay = -1;
};

// Stands on each copy of a model that shows one level of detail.
class VisualAssetLodReference : public Component {
public:
    const std::vector<Ref<SceneObject>>& AnimationTransforms() const { return animationTransforms; }
    const std::vector<Ref<MeshRenderer>>& LodRenderers() const { return lodRenderers; }

    // Whether anything has moved since the last call.
    bool ComputeMovementChange();
    void ApplyAnimation(const VisualAssetLodReference& other);  // takes the places of its parts
    void SetKeywordStatus(std::string_view keyword, bool enable);
    void Apply(const MaterialValues& block);
    void SetFiltersContent(const VisualAssetLodReference* other);  // shows its meshes, or nothing without one

    static void Describe(Description& reference);

private:
    std::vector<Ref<SceneObject>> animationTransforms;  // what animations move
    std::vector<Ref<MeshRenderer>> lodRenderers;
    std::vector<Matrix4> transformMatrices;
};

}  // namespace Velmora
