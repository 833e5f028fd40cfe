/*
 * Runs a streamed and animated model. SetMaxLod asks the loaders for meshes, and OnUpdate then
 * carries the new level into the LOD group over several frames, with flags handing the work from
 * one frame to the next. SetMaxLod has an effect only after OnCreated has found a lodGroup with
 * levels, and the animation calls need Init first, which sets up the animator and the graph.
 * OnPosed copies the pose of the first LOD reference to the others. Pending work calls WakeUp;
 * without such calls the component switches itself and its animator off.
 */
#include "world/visuals/visual_asset_data.h"

#include "engine/animation/animator.h"
#include "engine/assets/field_kinds.h"
#include "world/animation/animator_parameters.h"
#include "world/rendering/material_grouper.h"
#include "world/rendering/material_instance_orderer.h"

namespace Velmora {

namespace {

constexpr Bounds EmptyCell{{0.5f, 0, 0.5f}, {0.5f, 0, 0.5f}};

}  // namespace

void VisualAssetData::OnCreated() {
    if (!lodGroup) return;
    availableLods = lodGroup->Levels();
    // The level count is one past the coarsest level. With three levels, RebuildLodGroup clamps 3
    // to 2, so the group starts with the coarsest level alone until a finer one has been asked for
    // and taken over.
    currentMaxLodLevel = static_cast<int>(availableLods.size());
    SetMaxLod(currentMaxLodLevel);
    needLodGroupApply = true;
}

void VisualAssetData::OnDestroyed() {
    for (VisualAssetLodLoader& loader : lodAssets) loader.Clear();
}

void VisualAssetData::Init(std::shared_ptr<const AnimatorController> controller) {
    animator = &Object().GetOrAdd<Animator>();
    animator->KeepPlace();  // whoever owns the asset moves it
    // Removing the old subscription first lets Init run again without OnPosed being called twice
    // for a pose.
    animator->posed.RemoveAll(this);
    animator->posed.Add(this, &VisualAssetData::OnPosed);
    playableGraph = &Object().GetOrAdd<VisualPlayableGraph>();
    centeredTransform = Object().Find(ANIM_ROOT_CENTERED_PATH);
    playableGraph->InitGraph(std::move(controller), lodReferences.empty()
                                                        ? std::vector<Ref<SceneObject>>()
                                                        : lodReferences.front()->AnimationTransforms());
}

// --- sleeping and level of detail ---

void VisualAssetData::WakeUp() {
    SetEnabled(true);
    sleepTimer = SLEEP_DELAY;
    if (animator) animator->SetEnabled(true);
}

void VisualAssetData::SetMaxLod(int lodLevel) {
    // Without authored levels there is nothing to choose from, and the request is dropped rather
    // than kept for later.
    if (availableLods.empty()) return;
    WakeUp();
    nextMaxLodLevel = lodLevel;
    lodGroupNeedRefresh = true;
    for (VisualAssetLodLoader& loader : lodAssets) loader.SetMaxLodLevel(lodLevel);
}

void VisualAssetData::OnUpdate() {
    // A clip that stands still for a moment has to go on.
    if (playableGraph && playableGraph->ActiveFullBodyClip() >= 0) WakeUp();
    // The old value is compared, then lowered: from 4, five updates pass and the sixth without a
    // WakeUp switches off. The rest of that update still runs, so work found below switches
    // everything on again.
    if (sleepTimer-- < 0) {
        SetEnabled(false);
        if (animator) animator->SetEnabled(false);
    }
    isStillLoading = false;
    for (VisualAssetLodLoader& loader : lodAssets) {
        if (loader.RefreshMeshLoading()) continue;
        WakeUp();
        isStillLoading = true;
        lodGroupNeedRefresh = true;
    }
    // Tested before the rebuild step, so a group rebuilt in this update is measured in the next
    // one.
    if (std::exchange(needBoundsCalculation, false)) {
        WakeUp();
        lodGroup->RecalculateBounds();
        // The requested level is taken over only here, after a rebuild with the old one has been
        // measured. Going from 2 to 0 therefore rebuilds twice: first still from level 2, then,
        // with the flag set again, from level 0.
        if (nextMaxLodLevel != currentMaxLodLevel) {
            currentMaxLodLevel = nextMaxLodLevel;
            lodGroupNeedRefresh = true;
        }
    }
    if (std::exchange(needLodGroupApply, false)) {
        WakeUp();
        RebuildLodGroup();
        // Renderers that have received their mesh by now can join the grouper.
        UpdateGrouper();
    }
    // The refresh flag stays set while meshes load, so the group is rebuilt once they are there.
    if (isStillLoading) return;
    if (std::exchange(lodGroupNeedRefresh, false)) {
        WakeUp();
        needLodGroupApply = true;
    }
}

// Cuts the finer levels off the authored list, which itself stays whole so that a later call can
// bring them back. The clamp leaves at least the coarsest level.
void VisualAssetData::RebuildLodGroup() {
    if (availableLods.empty()) return;
    const int last = static_cast<int>(availableLods.size()) - 1;
    const int first = std::clamp(currentMaxLodLevel, 0, last);
    lodGroup->SetLevels({availableLods.begin() + first, availableLods.end()});
    needBoundsCalculation = true;
}

// Runs after the animator has posed the first copy. Without that copy there is no pose to hand on;
// the other copies take it over even when the movement was too small to wake the asset.
void VisualAssetData::OnPosed() {
    if (lodReferences.empty() || !lodReferences.front()) return;
    VisualAssetLodReference& animated = *lodReferences.front();
    if (animated.ComputeMovementChange()) WakeUp();
    for (std::size_t i = 1; i < lodReferences.size(); ++i) {
        if (lodReferences[i]) lodReferences[i]->ApplyAnimation(animated);
    }
}

// --- looks ---

void VisualAssetData::InitGrouper(MaterialGrouper& newGrouper) {
    grouper = &newGrouper;
    UpdateGrouper();
}

// Can be called as often as needed: renderers without a mesh wait for a later call, and those the
// grouper already has are skipped, so their materials aren't copied again.
void VisualAssetData::UpdateGrouper() {
    if (!grouper) return;
    bool isChanged = false;
    for (const Ref<VisualAssetLodReference>& reference : lodReferences) {
        for (const Ref<MeshRenderer>& renderer : reference->LodRenderers()) {
            if (!renderer || !renderer->mesh || grouper->Renderers().contains(renderer)) continue;
            MaterialInstanceOrderer::Register(*renderer, MaterialInstanceSettings::BackgroundOpaque);
            // Keywords and queues are set on the material, and mustn't reach other buildings. Equal copies are
            // still drawn together.
            for (auto& material : renderer->materials) {
                if (material) material = material->MakeInstance();
            }
            grouper->AddRenderer(*renderer);
            isChanged = true;
        }
    }
    // The active groups have to reach the newcomers too; without any, nothing is applied again.
    if (isChanged) grouper->ApplyActiveGroups();
}

void VisualAssetData::ShowBasePlate() {
    if (basePlate) basePlate->SetActive(true);
}

void VisualAssetData::HideBasePlate() {
    if (basePlate) basePlate->SetActive(false);
}

void VisualAssetData::SetKeywordStatus(std::string_view keyword, bool enable) {
    UpdateGrouper();  // a mesh may just have come
    for (const Ref<VisualAssetLodReference>& reference : lodReferences)
        reference->SetKeywordStatus(keyword, enable);
}

void VisualAssetData::Apply(const MaterialValues& block) {
    const Ref<MeshRenderer> plate = basePlate ? basePlate->Get<MeshRenderer>() : nullptr;
    if (plate) plate->values = block;
    for (const Ref<VisualAssetLodReference>& reference : lodReferences) reference->Apply(block);
}

// --- colliders ---

void VisualAssetData::CacheColliders() {
    colliders = Object().GetAllBelow<Collider>();
    // Starting from the first collider keeps the empty cell out of the result when there are
    // colliders. The boxes are in world space and stored, so call this again after moving the
    // asset.
    bounds = colliders.empty() ? EmptyCell : colliders.front()->WorldBounds();
    for (const Ref<Collider>& collider : colliders) bounds.Include(collider->WorldBounds());
}

void VisualAssetData::SetCollidersLayer(int layer) {
    Object().SetLayer(layer);
    RefreshCollidersLayer();
}

// Passes the root's layer on to the base plate and the colliders found by the last CacheColliders;
// colliders added since then keep their own.
void VisualAssetData::RefreshCollidersLayer() {
    for (const Ref<Collider>& collider : colliders) {
        if (collider) collider->Object().SetLayer(Object().Layer());
    }
    if (basePlate) basePlate->SetLayer(Object().Layer());
}

void VisualAssetData::DisableLodGroupColliders() {
    if (!lodGroup) return;
    // Goes through all cached colliders, not just those below the LOD group, and so does nothing
    // before CacheColliders.
    for (const Ref<Collider>& collider : colliders) {
        if (collider) collider->SetEnabled(false);
    }
}

// --- animation ---

void VisualAssetData::Apply(const AnimatorProperty& parameter) {
    // The animator may be asleep, so it is switched on before it gets the value.
    WakeUp();
    parameter.ApplyTo(*animator);
}

int VisualAssetData::AddFullBodyClip(std::shared_ptr<const Clip> clip) {
    return playableGraph->AddFullBodyClip(std::move(clip));
}
int VisualAssetData::AddAdditiveClip(std::shared_ptr<const Clip> clip) {
    return playableGraph->AddAdditiveClip(std::move(clip));
}
int VisualAssetData::AddAdditiveClip(const std::vector<std::shared_ptr<const Clip>>& clips) {
    return playableGraph->AddAdditiveClip(clips);
}

// Takes an index from AddFullBodyClip. While the graph reports an active full-body clip, OnUpdate
// keeps renewing the sleep timer.
void VisualAssetData::PlayBlendTree(int index, float blendTime) {
    WakeUp();
    playableGraph->PlayFullBody(index, blendTime);
}

void VisualAssetData::Describe(Description& asset) {
    using Self = VisualAssetData;
    // An asset can do without either: base plate calls check for it, and without a lodGroup
    // availableLods stays empty, which turns SetMaxLod off.
    asset.AddOptional<&Self::basePlate, &Self::lodGroup>();
    asset.Add<&Self::animationTransforms>();
    asset.Add("copies", &VisualAssetData::lodReferences);
    asset.Add("streamed", &VisualAssetData::lodAssets);
}

}  // namespace Velmora
