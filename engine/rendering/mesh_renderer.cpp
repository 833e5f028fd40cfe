/*
 * Adds a mesh to the display's render list in every frame while the component is enabled and not
 * left out. The draw items hold plain pointers to the mesh, the materials and this renderer's
 * values, so these must stay alive and in place until the list has been rendered.
 */
#include "engine/rendering/mesh_renderer.h"

#include "engine/assets/field_kinds.h"
#include "engine/rendering/display.h"

namespace Velmora {

void MeshRenderer::OnEnabled() {
    collecting = Application::Current().Get<Display>().collecting.Add(this, &MeshRenderer::Collect);
}

void MeshRenderer::OnDisabled() {
    Application::Current().Get<Display>().collecting.Remove(collecting);
}

Bounds MeshRenderer::WorldBounds() const {
    return TransformBounds(mesh ? mesh->GetBounds() : Bounds(), GetTransform().LocalToWorld());
}

void MeshRenderer::Collect(RenderList& list) {
    if (!mesh || isLeftOut || mesh->SubMeshes().empty()) return;
    static const int colorProperty = ShaderPropertyId("_Color");
    if (color != White) values.SetColor(colorProperty, color);
    const std::size_t parts = mesh->SubMeshes().size();
    // With 3 parts and 2 materials, the third part takes the second material again; with 1 part
    // and 2 materials, the part is drawn twice. The return above ensures at least one part, so
    // parts - 1 can't wrap round.
    for (std::size_t i = 0; i < std::max(parts, materials.size()); ++i) {
        const Material* material =
            materials.empty() ? nullptr : materials[std::min(i, materials.size() - 1)].get();
        list.Add(DrawItem{.mesh = mesh.get(),
                          .material = material,
                          .values = values.IsEmpty() ? nullptr : &values,
                          .matrix = GetTransform().LocalToWorld(),
                          .subMesh = static_cast<int>(std::min(i, parts - 1)),
                          .layer = Object().Layer(),
                          .shadows = shadows});
    }
}

void MeshRenderer::Describe(Description& renderer) {
    using Self = MeshRenderer;
    renderer.Add<&Self::mesh, &Self::materials, &Self::shadows, &Self::color>();
}

}  // namespace Velmora
