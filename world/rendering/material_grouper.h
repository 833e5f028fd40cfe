#pragma once

#include <memory>
#include <vector>

#include "core/ids/unique_id.h"
#include "engine/base/ordered_map.h"
#include "engine/base/ordered_set.h"
#include "engine/rendering/mesh_renderer.h"

namespace Velmora {

// Materials that are drawn over an object's own while they are switched on: a highlight, the look of a
// building that is being placed.
struct MaterialGroup {
    bool active = true;
    UniqueId activeId{"Main"};  // switches it
    std::vector<std::shared_ptr<Material>> materials;

    static void Describe(Description& group);
};

// Switches such materials on a set of renderers.
class MaterialGrouper : public Component {
public:
    void AddRenderer(MeshRenderer& renderer);
    const OrderedSet<Ref<MeshRenderer>>& Renderers() const { return renderers; }
    bool ContentHasChanged() const { return contentHasChanged; }  // renderers came since it was last cleaned
    void CleanContentHasChanged() { contentHasChanged = false; }

    void SetStatus(const UniqueId& id, bool active);  // is seen after the next call of ApplyActiveGroups
    // Each renderer gets its own materials and those of the active groups. Its own are drawn last.
    void ApplyActiveGroups();

    static void Describe(Description& grouper);

private:
    struct DefaultMaterial {
        std::shared_ptr<Material> material;
        int renderQueue;
    };
    struct Container {
        Ref<MeshRenderer> renderer;
        std::vector<DefaultMaterial> defaultMaterials;
    };

    std::vector<MaterialGroup> materialGroups;
    std::vector<Container> containers;
    OrderedSet<Ref<MeshRenderer>> renderers;
    bool contentHasChanged = false;
};

}  // namespace Velmora
