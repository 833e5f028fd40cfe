#pragma once

#include "engine/rendering/mesh_renderer.h"

namespace Velmora {

// Fits the template of a building around one of the kit's models: the meshes of both levels of detail, the
// plate below and the collider. The template holds a VisualAssetData, which streams the fine mesh.
class BuildingModel : public Component {
public:
    const std::string& Model() const { return model; }
    // The model on its card.
    const std::string& Portrait() const { return portrait.empty() ? model : portrait; }

    void OnLoaded() override;
    static void Describe(Description& building);

private:
    static constexpr float PlateHeight = 0.03f;
    static constexpr float Gap = 0.04f;  // between neighbours

    std::string model;     // "Cottage"
    std::string portrait;  // only where a prop is so large a part of it that the card needs that too
    Ref<MeshRenderer> fine, coarse;
    Ref<SceneObject> plate;
};

}  // namespace Velmora
