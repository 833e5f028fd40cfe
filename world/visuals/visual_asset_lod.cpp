/*
 * Streams the meshes of a model by level and keeps its copies alike. SetMaxLodLevel requests or
 * releases meshes, and RefreshMeshLoading, called once a frame afterwards, puts the loaded ones on
 * their renderers and tells when all are there. The reference component works on one copy: it
 * detects movement, takes over the pose of another copy and passes keywords and values to its
 * renderers. Levels count from 0, the finest.
 */
#include "world/visuals/visual_asset_lod.h"

#include "core/log/debug_tools.h"
#include "engine/assets/field_kinds.h"

namespace Velmora {

void VisualAssetLodSet::Describe(Description& set) {
    set.Add("mesh", &VisualAssetLodSet::reference);
    // A level without a renderer still loads its mesh, which can stand in for a coarser level.
    set.AddOptional<&VisualAssetLodSet::renderer>();
}

void VisualAssetLodLoader::Describe(Description& loader) {
    loader.Add<&VisualAssetLodLoader::name>();
    loader.Add("levels", &VisualAssetLodLoader::lodSets);
}

void VisualAssetLodLoader::SetMaxLodLevel(int newLodLevel) {
    loadFrameDelay = LOAD_FRAME_DELAY;
    const int count = static_cast<int>(lodSets.size());
    // The upper limit is the count itself, not the last index: with three levels, 3 means that
    // none is wanted, while 1 keeps levels 1 and 2 and releases 0.
    maxLodLevel = std::clamp(newLodLevel, 0, count);
    // Goes from coarse to fine, so the coarsest mesh is requested first.
    for (int level = count - 1; level >= 0; --level) {
        VisualAssetLodSet& set = lodSets[level];
        const bool isWanted = level >= maxLodLevel;
        // Levels already in the right state are left alone, which pairs each Load with a single
        // Release.
        if (set.hasLoaded == isWanted) continue;
        set.hasLoaded = isWanted;
        if (isWanted)
            set.reference.Load();
        else
            set.reference.Release();
    }
}

bool VisualAssetLodLoader::RefreshMeshLoading() {
    // The first two calls after a new level only count down and report incomplete, even if every
    // mesh is there already.
    if (loadFrameDelay > 0) {
        --loadFrameDelay;
        return false;
    }
    bool isComplete = true;
    // Carried from level to level. If level 1 is the finest wanted and 2 still loads, 2 shows the
    // mesh of 1; level 0 gets none and its renderer is switched off. A finest wanted level that
    // still loads stays hidden too.
    std::shared_ptr<Mesh> mesh;
    for (int level = 0; level < static_cast<int>(lodSets.size()); ++level) {
        VisualAssetLodSet& set = lodSets[level];
        if (level >= maxLodLevel) {
            if (set.reference.IsDone())
                mesh = set.reference.Asset();
            else
                isComplete = false;
        }
        if (!set.renderer) continue;
        set.renderer->mesh = mesh;
        set.renderer->SetEnabled(mesh != nullptr);
    }
    return isComplete;
}

void VisualAssetLodLoader::Clear() {
    // Clamped to the level count, so no level is wanted and each requested mesh is released.
    SetMaxLodLevel(std::numeric_limits<int>::max());
    RefreshMeshLoading();
}

// Compares world matrices, so moving the whole asset counts as well. It stops at the first part
// that moved; those behind it keep their older matrix, and a later call still finds their change.
bool VisualAssetLodReference::ComputeMovementChange() {
    constexpr float Tolerance = 0.001f;
    for (std::size_t i = 0; i < animationTransforms.size(); ++i) {
        if (!animationTransforms[i]) continue;
        const Matrix4& matrix = animationTransforms[i]->GetTransform().LocalToWorld();
        if (i >= transformMatrices.size()) {
            // A part seen for the first time counts as moved. Empty entries before it are filled
            // with zero matrices to keep both lists in step by index.
            transformMatrices.resize(i, Matrix4(0));
            transformMatrices.push_back(matrix);
            return true;
        }
        const Matrix4 before = std::exchange(transformMatrices[i], matrix);
        for (int column = 0; column < 4; ++column) {
            if (glm::any(glm::greaterThan(glm::abs(matrix[column] - before[column]), Vector4(Tolerance))))
                return true;
        }
    }
    return false;
}

// Pairs parts by index, up to the shorter list, so both copies must list them in the same order.
// Local values are copied, which leaves each copy under its own parent.
void VisualAssetLodReference::ApplyAnimation(const VisualAssetLodReference& other) {
    const std::size_t count = std::min(animationTransforms.size(), other.animationTransforms.size());
    for (std::size_t i = 0; i < count; ++i) {
        if (!animationTransforms[i] || !other.animationTransforms[i]) continue;
        Transform& to = animationTransforms[i]->GetTransform();
        const Transform& from = other.animationTransforms[i]->GetTransform();
        to.SetLocalPosition(from.LocalPosition());
        to.SetLocalRotation(from.LocalRotation());
        to.SetLocalScale(from.LocalScale());
    }
}

void VisualAssetLodReference::SetKeywordStatus(std::string_view keyword, bool enable) {
    for (std::size_t i = 0; i < lodRenderers.size(); ++i) {
        const Ref<MeshRenderer>& renderer = lodRenderers[i];
        if (!renderer) {
            // An empty entry is reported and skipped, so the remaining renderers still get the
            // keyword.
            DebugTools::LogException<MissingTargetError>(
                "Empty MeshRenderer found in array of LodRenderers in {0} at index {1}", Name(), i);
            continue;
        }
        if (!renderer->mesh) continue;  // it still has the material that the whole city shares
        for (const auto& material : renderer->materials) {
            if (material)
                material->Keywords().Set(keyword, enable);
            else
                DebugTools::LogException<MissingTargetError>("Material in lodRenderer :{0} for {1} is null",
                                                             renderer->Name(), Name());
        }
    }
}

void VisualAssetLodReference::Apply(const MaterialValues& block) {
    for (const Ref<MeshRenderer>& renderer : lodRenderers) {
        if (renderer) renderer->values = block;
    }
}

// Meshes are matched by index. Renderers with no counterpart lose theirs, so nothing of an earlier
// model stays visible.
void VisualAssetLodReference::SetFiltersContent(const VisualAssetLodReference* other) {
    Object().SetActive(other != nullptr);
    for (std::size_t i = 0; i < lodRenderers.size(); ++i) {
        const bool hasMesh = other && i < other->lodRenderers.size() && other->lodRenderers[i];
        if (lodRenderers[i]) lodRenderers[i]->mesh = hasMesh ? other->lodRenderers[i]->mesh : nullptr;
    }
}

void VisualAssetLodReference::Describe(Description& reference) {
    reference.Add<&VisualAssetLodReference::animationTransforms>();
    reference.Add("renderers", &VisualAssetLodReference::lodRenderers);
}

}  // namespace Velmora
