/*
 * Picks a level of detail from the share of the picture's height that the object fills, and hides
 * the renderers of the other levels through isLeftOut. The display announces the main camera's
 * view before it collects draw items, so the flags are set when the mesh renderers read them. The
 * size comes from stored bounds, which only RecalculateBounds renews.
 */
#include "engine/rendering/lod_group.h"

#include "engine/app/application.h"
#include "engine/graphics/quality.h"
#include "engine/rendering/display.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void LodGroup::OnCreated() {
    RecalculateBounds();
    Show(0);
}

void LodGroup::OnEnabled() {
    choosing = Application::Current().Get<Display>().choosingDetail.Add(this, &LodGroup::Choose);
}

void LodGroup::OnDisabled() {
    Application::Current().Get<Display>().choosingDetail.Remove(choosing);
}

void LodGroup::SetLevels(std::vector<Level> newLevels) {
    // Must come before the move: afterwards the old renderers can't be reached any more to be
    // hidden.
    Show(-1);
    levels = std::move(newLevels);
    Show(0);
}

void LodGroup::RecalculateBounds() {
    bool isFirst = true;
    Bounds all{GetTransform().Position(), {0, 0, 0}};
    for (const Level& level : levels) {
        for (const Ref<MeshRenderer>& renderer : level.renderers) {
            if (!renderer || !renderer->mesh) continue;
            if (std::exchange(isFirst, false))
                all = renderer->WorldBounds();
            else
                all.Include(renderer->WorldBounds());
        }
    }
    // Kept in the object's own space, so they stay right when the object as a whole is moved,
    // turned or scaled.
    bounds = TransformBounds(all, GetTransform().WorldToLocal());
}

void LodGroup::Show(int level) {
    // Everything is hidden before one level is shown, so a renderer that several levels share ends
    // up visible if the chosen one has it.
    for (int i = 0; i < static_cast<int>(levels.size()); ++i) {
        for (const Ref<MeshRenderer>& renderer : levels[i].renderers) {
            if (renderer) renderer->isLeftOut = true;
        }
    }
    if (level >= 0 && level < static_cast<int>(levels.size())) {
        for (const Ref<MeshRenderer>& renderer : levels[level].renderers) {
            if (renderer) renderer->isLeftOut = false;
        }
    }
    current = level;
}

float LodGroup::ScreenHeight(const CameraView& view) const {
    const Vector3 size3 = bounds.Size() * glm::abs(GetTransform().WorldScale());
    const float size = std::max({size3.x, size3.y, size3.z});
    // Half the picture's height is orthographicSize: 2 units at a size of 5 fill 2 / 10 = 0.2 of
    // it.
    if (view.orthographic) return size / (2 * view.orthographicSize);
    const float distance = glm::distance(GetTransform().PointToWorld(bounds.center), view.position);
    // At 60 degrees and a distance of 10 the picture is about 11.5 units high, so 2 units fill
    // 0.17. The lower bound prevents a division by zero for a camera at the very centre.
    return size / std::max(2 * distance * std::tan(glm::radians(view.fieldOfView) / 2), 0.0001f);
}

void LodGroup::Choose(const CameraView& view) {
    const RenderSettings& settings = Application::Current().Get<Display>().GetRenderer().settings;
    const float height = ScreenHeight(view) * settings.lodBias;
    int level = -1;
    for (int i = 0; i < static_cast<int>(levels.size()) && level < 0; ++i) {
        // The level that is shown holds on to its place a little.
        const float hold = current < 0 || i < current ? 1 + levels[i].fadeWidth : 1 - levels[i].fadeWidth;
        // With a border of 0.5 and a fadeWidth of 0.1, a finer level takes over at 0.55, while the
        // shown one stays down to 0.45. If none fits, level remains -1 and nothing is shown.
        if (height >= levels[i].screenHeight * hold) level = i;
    }
    if (level == 0 && levels.size() > 1 && Quality::Of(settings).hasCoarseModels) level = 1;
    if (level != current) Show(level);
}

void LodGroup::Level::Describe(Description& level) {
    using Self = Level;
    level.Add<&Self::screenHeight, &Self::fadeWidth, &Self::renderers>();
}

void LodGroup::Describe(Description& group) {
    group.Add<&LodGroup::levels>();
}

}  // namespace Velmora
