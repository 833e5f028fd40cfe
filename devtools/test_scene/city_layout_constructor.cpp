/*
 * Builds a random city once and then switches itself off. OnUpdate waits for the templates,
 * RebuildBuildingData measures one hidden sample of each, and LayOutCity asks a LayoutNode tree
 * for room and has Spawn put a fresh instance there. Samples and placed buildings share one list,
 * from which OnDestroyed removes them. The orbiting component at the end works independently of
 * all this.
 */
#include "devtools/test_scene/city_layout_constructor.h"

#include "devtools/test_scene/layout_node.h"
#include "engine/maths/random.h"
#include "engine/rendering/mesh_renderer.h"
#include "world/props/prop_batchable_controller.h"
#include "world/visuals/visual_asset_data.h"

namespace Velmora {

namespace {

// At least one tile: what takes no room would be placed for ever.
int Tiles(float length) {
    // Rounds to the nearest whole tile: 2.4 gives 2, while 0.3 gives 0 and is raised to 1.
    return std::max(1, static_cast<int>(std::nearbyint(length)));
}

void GiveOwnMaterials(MeshRenderer& renderer) {
    const auto channel = [] { return static_cast<float>(SharedRandom().Range(0, 200)); };
    for (std::shared_ptr<Material>& material : renderer.materials) {
        // The list entry is replaced before the colour is set, so the colour goes to this
        // renderer's instance and not to the material it was made from. Materials without "_Color"
        // get an instance as well.
        material = material->MakeInstance();
        if (material->HasProperty("_Color"))
            material->SetColor("_Color", {channel(), channel(), channel(), material->GetColor("_Color").a});
    }
}

}  // namespace

void CityLayoutConstructor::Describe(Description& constructor) {
    using Self = CityLayoutConstructor;
    constructor.Add<&Self::totalTiles, &Self::breakMaterialInstancing>();
}

void CityLayoutConstructor::OnCreated() {
    GameResourceLoader::OnCreated();
    // Only after the base class's OnCreated, which creates the provider that this pointer refers
    // to.
    sceneObjectProvider->SetKeywords({"BuildingVisual/"});
    ServiceUtils::CreateProvider<CityLayoutPropsLibraryServiceProvider>();
    Object().Add<PropBatchableController>();
}

void CityLayoutConstructor::OnUpdate() {
    if (!AreResourcesLoaded()) return;
    RebuildBuildingData();
    LayOutCity();
    SetEnabled(false);
}

void CityLayoutConstructor::OnDestroyed() {
    for (const Ref<SceneObject>& object : createdSceneObjects) {
        if (object) object->Destroy();
    }
}

void CityLayoutConstructor::RebuildBuildingData() {
    buildings.clear();
    for (const auto& reference : buildingReferences) {
        if (reference->Loader().Location().find("Default") != std::string::npos) continue;
        SceneObject& sample = reference->Instantiate(&Object());
        if (const Ref<VisualAssetData> asset = sample.Get<VisualAssetData>()) {
            asset->CacheColliders();
            const Vector3 size = asset->GetBounds().Size();
            // The footprint lies in x and z, so "height" here is the depth along z; how tall the
            // building is plays no part.
            buildings.push_back({Tiles(size.x), Tiles(size.z), reference});
        }
        // Also reached by a template without VisualAssetData: it never becomes a choice for the
        // layout, but its sample is still hidden and kept for removal.
        sample.SetActive(false);
        createdSceneObjects.emplace_back(&sample);
    }
}

// Until the first pick that fits nowhere.
void CityLayoutConstructor::LayOutCity() {
    // Rounded down to a whole side: 1000 tiles give 31 by 31, which is 961. A total of 0 or less
    // gives side 0, where the first pick finds no room.
    const int side = static_cast<int>(std::sqrt(std::max(totalTiles, 0)));
    LayoutNode root(0, 0, side, side);
    while (!buildings.empty()) {
        const BuildingData& building = buildings[SharedRandom().Range(0, static_cast<int>(buildings.size()))];
        LayoutNode* const node = root.FindBuildingPlacementLocation(building.width, building.height);
        if (!node) return;
        Spawn(building, node->Position());
        // Without this the same leaf would be found again, and the next building of that size
        // would stand inside this one.
        node->MarkAsOccupied();
    }
}

void CityLayoutConstructor::Spawn(const BuildingData& building, const Vector2& corner) {
    SceneObject& object = building.reference->Instantiate(&Object());
    object.SetActive(true);
    object.GetTransform().SetLocalPosition({corner.x, 0, corner.y});
    object.Get<VisualAssetData>()->SetMaxLod(0);
    createdSceneObjects.emplace_back(&object);
    if (!breakMaterialInstancing) return;
    for (const Ref<MeshRenderer>& renderer : object.GetAllBelow<MeshRenderer>()) GiveOwnMaterials(*renderer);
}

void OrbitAroundTarget::Describe(Description& orbit) {
    using Self = OrbitAroundTarget;
    orbit.Add<&Self::target, &Self::orbitSpeed>();
}

void OrbitAroundTarget::OnUpdate() {
    const float degrees = orbitSpeed * static_cast<float>(Application::Current().GetClock().DeltaTime());
    const Quaternion turn = glm::angleAxis(glm::radians(degrees), Up);
    const Vector3 centre = target->GetTransform().Position();
    // The offset from the centre is turned, which keeps the distance; the same turn applied to the
    // rotation below keeps the same side towards the target. At 90 degrees a second, a frame of
    // 0.5 seconds turns both by 45.
    GetTransform().SetPosition(centre + turn * (GetTransform().Position() - centre));
    GetTransform().SetRotation(turn * GetTransform().Rotation());
}

}  // namespace Velmora
