/*
 * Makes a placeholder out of a building's footprint. Updates try until the footprint cells are
 * known; then the cells are merged into larger boxes, and each box gets a piece of base plate and
 * a stack of randomly sized blocks. Plate and blocks are copies of two template objects, and the
 * colliders are gathered once the copies exist.
 */
#include "world/buildings/default_building_visual_asset_data.h"

#include "core/constants/consts_shader.h"
#include "core/ids/consts_filter.h"
#include "core/scene/transform_extensions.h"
#include "core/util/color_helper.h"
#include "core/util/geometry.h"
#include "engine/assets/template.h"
#include "engine/maths/random.h"
#include "engine/scene/field_kinds.h"
#include "world/city/world_building_instance.h"

namespace Velmora {

namespace {

// The first type that matches wins, and a building of none of them keeps a random hue. Around the
// middle there is a spread of 15 degrees each way.
float HueOf(const UniqueId& building) {
    float degrees = SharedRandom().Range(0.0f, 360.0f);
    for (const auto& [type, middle] : {std::pair(ConstsFilter::Business, 240.0f),
                                       {ConstsFilter::Residential, 120.0f},
                                       {ConstsFilter::Decoration, 60.0f},
                                       {ConstsFilter::Utility, 360.0f}}) {
        if (!building.Is(type)) continue;
        degrees = middle;
        break;
    }
    // Brings hues past the full circle back: 360 + 10 becomes 10. fmod keeps the sign, which is
    // why Utility has 360 rather than 0 as its middle.
    return ColorHelper::DegreeToHue(std::fmod(degrees + SharedRandom().Range(-15.0f, 15.0f), 360.0f));
}

SceneObject& PutCopy(const SceneObject& original, SceneObject& parent, const Vector3& position,
                     const Vector3& size) {
    SceneObject& copy = Instantiate(original, &parent);
    copy.GetTransform().SetLocalPosition(position);
    copy.GetTransform().SetLocalScale(size);
    // The original may be switched off, as GenerateBuilding does with its block, and the copy has
    // to show.
    copy.SetActive(true);
    return copy;
}

}  // namespace

void DefaultBuildingVisualAssetData::OnUpdate() {
    VisualAssetData::OnUpdate();
    if (!basePlateRebuilt) RefreshBasePlate();
}

void DefaultBuildingVisualAssetData::RefreshBasePlate() {
    const Ref<WorldBuildingInstance> building = Object().GetAbove<WorldBuildingInstance>();
    if (!building) return;
    std::vector<Bounds> footprintBounds;
    for (const auto& cell : building->PlacementHandle().FootprintCells())
        footprintBounds.push_back({{cell.offset.x, 0, cell.offset.y}, {0.5f, 0, 0.5f}});
    // The flag is still unset here, so the next update tries again.
    if (footprintBounds.empty()) return WakeUp();
    basePlateRebuilt = true;
    BoundsHelpers::TryMergingBounds(footprintBounds);

    // The old plate is the pattern for the copies, so it is kept until they are made, while
    // basePlate already points to their new parent.
    SceneObject& slab = *basePlate;
    basePlate = &CreateEmptyChild(*slab.Parent(), "BasePlate", slab.IsActiveSelf());
    // The boxes are flat; adding Up turns their height of 0 into a vertical scale of 1.
    for (const Bounds& box : footprintBounds) PutCopy(slab, *basePlate, box.center, box.Size() + Up);
    slab.Destroy();
    GenerateBuilding(footprintBounds, building->GetUniqueId());
    // Has to follow the building of plate and blocks, whose colliders are new.
    CacheColliders();
    RefreshCollidersLayer();
}

void DefaultBuildingVisualAssetData::GenerateBuilding(const std::vector<Bounds>& footprintBounds,
                                                      const UniqueId& building) {
    Random& random = SharedRandom();
    SceneObject& blocks = CreateEmptyChild(*defaultMeshObject->Parent(), "MeshParent");
    defaultMeshObject->SetActive(false);
    // Drawn once, so that all stacks of a building share one hue and differ just in saturation and
    // brightness.
    const float hue = HueOf(building);
    for (const Bounds& box : footprintBounds) {
        Vector3 foot = box.center, size = box.Size();
        // The number of levels is drawn for each box and can't exceed the entries of the range
        // tables.
        const int count = random.Range(1, static_cast<int>(verticalScaleRange.size()));
        for (int level = 0; level < count; ++level) {
            const Vector3& share = horizontalScaleRange[level];
            const float width = random.Range(share.y, share.z), depth = random.Range(share.y, share.z);
            // The size carries over from the level below, so blocks taper upwards. At squareness 1
            // both sides shrink by the mean: draws of 0.8 and 0.9 give 0.85 for each. At 0 each
            // side would keep its own draw.
            size.x *= std::lerp(width, (width + depth) / 2, share.x);
            size.z *= std::lerp(depth, (width + depth) / 2, share.x);
            size.y = random.Range(verticalScaleRange[level].x, verticalScaleRange[level].y);
            SceneObject& block = PutCopy(*defaultMeshObject, blocks, foot, size);
            // A block's origin is at its bottom, so the next one starts where this one ends.
            foot.y += size.y;

            // Higher stacks are paler and brighter: three levels take 0.24 from the saturation and
            // add 0.24 to the value, within 0 and 1.
            const float paleness = 0.08f * static_cast<float>(count);
            const float saturation = std::max(random.Range(0.3f, 0.6f) - paleness, 0.0f);
            const float value = std::min(random.Range(0.5f, 1.0f) + paleness, 1.0f);
            block.GetBelow<MeshRenderer>()->values.SetColor(ConstsShader::COLOR_PROP,
                                                            ColorFromHsv({hue, saturation, value}));
        }
    }
}

void DefaultBuildingVisualAssetData::Describe(Description& asset) {
    using Self = DefaultBuildingVisualAssetData;
    VisualAssetData::Describe(asset);
    asset.Add<&Self::defaultMeshObject, &Self::horizontalScaleRange, &Self::verticalScaleRange>();
}

}  // namespace Velmora
