#pragma once

#include <memory>
#include <vector>

#include "engine/base/event.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/render_list.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

// Shows a mesh at its object's place.
class MeshRenderer : public Component {
public:
    std::shared_ptr<Mesh> mesh;
    // One for each part of the mesh, the last one for the rest. Further ones draw the last part again.
    std::vector<std::shared_ptr<Material>> materials;
    MaterialValues values;  // of this renderer alone
    ShadowCasting shadows = ShadowCasting::On;
    Color color = White;
    bool isLeftOut = false;  // its LodGroup shows another level of detail

    Bounds WorldBounds() const;  // an empty one at its place without a mesh

    void OnEnabled() override;
    void OnDisabled() override;

    static void Describe(Description& renderer);

private:
    void Collect(RenderList& list);
    EventToken collecting = 0;
};

}  // namespace Velmora
