#include "world/rendering/material_grouper.h"

#include "core/ids/field_kinds.h"
#include "engine/assets/field_kinds.h"

namespace Velmora {

void MaterialGrouper::AddRenderer(MeshRenderer& renderer) {
    Container& container = containers.emplace_back(Container{.renderer = &renderer});
    for (const auto& material : renderer.materials) {
        if (material) container.defaultMaterials.push_back({material, material->RenderQueue()});
    }
    renderers.insert(&renderer);
    contentHasChanged = true;
}

void MaterialGrouper::SetStatus(const UniqueId& id, bool active) {
    const auto group = std::ranges::find(materialGroups, id, &MaterialGroup::activeId);
    if (group != materialGroups.end()) group->active = active;
}

void MaterialGrouper::ApplyActiveGroups() {
    int queue = -1;
    std::vector<std::shared_ptr<Material>> added;
    for (const MaterialGroup& group : materialGroups) {
        if (!group.active) continue;
        for (const auto& material : group.materials) {
            queue = std::max(queue, material->RenderQueue());
            added.push_back(material);
        }
    }
    for (const Container& container : containers) {
        if (!container.renderer) continue;
        std::vector<std::shared_ptr<Material>> materials;
        for (const auto& [material, ownQueue] : container.defaultMaterials) {
            material->SetRenderQueue(queue < 0 ? ownQueue : queue + 1);
            materials.push_back(material);
        }
        materials.insert(materials.end(), added.begin(), added.end());
        container.renderer->materials = std::move(materials);
    }
}

void MaterialGroup::Describe(Description& group) {
    using Self = MaterialGroup;
    group.Add<&Self::active>();
    group.Add("id", &MaterialGroup::activeId);
    group.Add<&Self::materials>();
}

void MaterialGrouper::Describe(Description& grouper) {
    grouper.Add("groups", &MaterialGrouper::materialGroups);
}

}  // namespace Velmora
