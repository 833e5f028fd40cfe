/*
 * Builds the draw items of a city once and hands those in sight to the display whenever it
 * collects. Collect builds at the first call with a camera, and again when the quality changes
 * between coarse and fine models. The still pieces are culled only when the view changes, while
 * CityLife adds what moves each time, from the clock.
 */
#include "world/scenery/city_scenery.h"

#include "engine/assets/field_kinds.h"
#include "engine/graphics/frustum.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh_tiles.h"
#include "engine/graphics/quality.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "world/scenery/dressing.h"
#include "world/scenery/streets.h"
#include "world/scenery/terrain.h"

namespace Velmora {

namespace {

constexpr float TileWidth = 12;  // a camera sees some ten of them across

}  // namespace

void CityScenery::OnEnabled() {
    // The token is kept because OnDisabled needs it to take the handler away again.
    collecting = Application::Current().Get<Display>().collecting.Add(this, &CityScenery::Collect);
}

void CityScenery::OnDisabled() {
    Application::Current().Get<Display>().collecting.Remove(collecting);
}

void CityScenery::Build() {
    // The items in sight point to meshes without owning them, so they are dropped together with
    // these.
    pieces.clear();
    inSight.clear();
    meshes.clear();
    const auto addWide = [&](const Mesh& mesh, const Material& material, ShadowCasting shadows) {
        // In one piece, the land would be drawn whole whenever a corner of it is in sight; tiles
        // are culled one by one.
        for (const auto& tile : CutIntoTiles(mesh, TileWidth)) Add(tile, material, shadows);
    };
    const int detail = isCoarse ? 1 : 0;
    addWide(*MakeLandMesh(*plan), *paint, ShadowCasting::Off);
    addWide(*MakeWaterMesh(*plan), *water, ShadowCasting::Off);
    addWide(*MakeStreetMesh(*plan, detail), *paint, ShadowCasting::Off);
    const Dressing dressing = DressCity(*plan, detail);
    for (const auto& district : dressing.districts) addWide(*district, *paint, ShadowCasting::On);
    for (const PlacedThing& thing : dressing.copies) {
        const Matrix4 place =
            glm::translate(Matrix4(1), thing.position) * glm::mat4_cast(FromEuler({0, thing.turn, 0}));
        Add(Application::Current().Get<Assets>().Get<Mesh>("Models/" + thing.name), *paint, ShadowCasting::On,
            glm::scale(place, Vector3(thing.scale)));
    }
    life.Build(*plan, dressing.citizens);
}

void CityScenery::Add(std::shared_ptr<Mesh> mesh, const Material& material, ShadowCasting shadows,
                      const Matrix4& matrix) {
    Bounds reach = TransformBounds(mesh->GetBounds(), matrix);
    // Makes room for the shadow: something 3 high gets 3 more in x and z, so it is still drawn
    // when only its shadow is in view.
    reach.extents += Vector3(1, 0, 1) * reach.Size().y;
    pieces.push_back(
        {{.mesh = mesh.get(), .material = &material, .matrix = matrix, .shadows = shadows}, reach});
    // The draw item has a bare pointer, so the mesh is kept alive here, once for all its copies.
    if (std::ranges::find(meshes, mesh) == meshes.end()) meshes.push_back(std::move(mesh));
}

void CityScenery::Collect(RenderList& list) {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    const Quality quality = Quality::Of(Application::Current().Get<Display>().GetRenderer().settings);
    // The exchange stores the new setting before Build reads it, and returns the old one to
    // compare.
    if (std::exchange(isCoarse, quality.hasCoarseModels) != quality.hasCoarseModels || pieces.empty())
        Build();
    const CameraView view = camera->View();
    const Frustum seen(view);
    // An empty list also forces a new search, which covers the time right after Build.
    if (const Matrix4 now = view.ProjectionMatrix() * view.ViewMatrix();
        inSight.empty() || now != viewOfSight) {
        viewOfSight = now;
        inSight.clear();
        for (const Piece& piece : pieces) {
            if (seen.Meets(piece.reach)) inSight.push_back(piece.item);
        }
    }
    list.items.insert(list.items.end(), inSight.begin(), inSight.end());
    life.Collect(list, seen, camera->GetTransform().Position(), *paint,
                 Application::Current().GetClock().Time());
}

void CityScenery::Describe(Description& scenery) {
    using Self = CityScenery;
    scenery.Add<&Self::plan, &Self::paint, &Self::water>();
}

}  // namespace Velmora
