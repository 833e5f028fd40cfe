#pragma once

#include "engine/rendering/lod_group.h"
#include "engine/space/collider.h"
#include "messages/device_settings.h"
#include "world/animation/visual_playable_graph.h"
#include "world/visuals/visual_asset_lod.h"

namespace Velmora {

class AnimatorProperty;
class MaterialGrouper;

// Stands at the root of everything in the city that comes as a template: buildings above all. It streams the
// model in the detail that the device allows, and animates it. When nothing needs it any more it falls asleep
// together with its animator; every call that needs it awake wakes it.
//
//   VisualAssetData& asset = *reference->Instantiate(&Object()).Get<VisualAssetData>();
//   asset.Init(controller);
//   asset.CacheColliders();
//   asset.SetMaxLod(settings->MaxBuildingLod());
class VisualAssetData : public Component, public ISegmentedSettingsUser {
public:
    static constexpr std::string_view ANIM_ROOT_CENTERED_PATH = "AnimationRoot/CenteredRoot";

    void Init(std::shared_ptr<const AnimatorController> controller);
    bool IsReady() const { return playableGraph && playableGraph->HasController(); }
    bool IsStillLoading() const { return isStillLoading; }
    const std::vector<Ref<SceneObject>>& AnimationTransforms() const { return animationTransforms; }
    const std::vector<Ref<VisualAssetLodReference>>& LodReferences() const { return lodReferences; }
    const Ref<SceneObject>& CenteredTransform() const { return centeredTransform; }

    // What it streams; for those who put a template together.
    void SetLodAssets(std::vector<VisualAssetLodLoader> loaders) { lodAssets = std::move(loaders); }
    void SetMaxLod(int lodLevel) override;  // 0 is the finest; the coarsest level is always there
    void WakeUp();

    // --- looks ---
    void InitGrouper(MaterialGrouper& newGrouper);  // which puts more materials on its renderers
    void UpdateGrouper();
    void ShowBasePlate();
    void HideBasePlate();
    void SetKeywordStatus(std::string_view keyword,
                          bool enable);       // of its materials: its own once it has a grouper
    void Apply(const MaterialValues& block);  // to this asset alone

    // --- colliders ---
    void CacheColliders();
    const Bounds& GetBounds() const { return bounds; }  // of all of them; a flat cell without any
    void SetCollidersLayer(int layer);
    void RefreshCollidersLayer();
    void DisableLodGroupColliders();

    // --- animation ---
    void Apply(const AnimatorProperty& parameter);
    int AddFullBodyClip(std::shared_ptr<const Clip> clip);
    int AddAdditiveClip(std::shared_ptr<const Clip> clip);
    int AddAdditiveClip(const std::vector<std::shared_ptr<const Clip>>& clips);
    void PlayBlendTree(int index, float blendTime);  // a full-body clip

    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override;

    static void Describe(Description& asset);

protected:
    Ref<SceneObject> basePlate;

private:
    static constexpr int SLEEP_DELAY = 4;  // frames

    void OnPosed();
    void RebuildLodGroup();

    Ref<LodGroup> lodGroup;
    std::vector<Ref<SceneObject>> animationTransforms;
    std::vector<Ref<VisualAssetLodReference>> lodReferences;  // the first is the one that is animated
    std::vector<VisualAssetLodLoader> lodAssets;

    int sleepTimer = SLEEP_DELAY;
    Ref<Animator> animator;
    Ref<VisualPlayableGraph> playableGraph;
    Ref<SceneObject> centeredTransform;
    Ref<MaterialGrouper> grouper;

    // A new level is taken step by step: load its meshes, measure, rebuild the group, measure again.
    std::vector<LodGroup::Level> availableLods;  // as authored
    int nextMaxLodLevel = std::numeric_limits<int>::max();
    int currentMaxLodLevel = -1;
    bool isStillLoading = false;
    bool lodGroupNeedRefresh = true;
    bool needBoundsCalculation = false;
    bool needLodGroupApply = false;

    std::vector<Ref<Collider>> colliders;
    Bounds bounds;
};

}  // namespace Velmora
