#pragma once

#include "engine/graphics/camera_view.h"
#include "engine/rendering/mesh_renderer.h"

namespace Velmora {

// Shows its object in the level of detail that fits how large it appears: the finest first.
class LodGroup : public Component {
public:
    struct Level {
        float screenHeight = 0;  // from this share of the picture's height on
        float fadeWidth = 0;  // how far past the border, as a share of it, the change comes: nothing flickers
        std::vector<Ref<MeshRenderer>> renderers;

        static void Describe(Description& level);
    };

    const std::vector<Level>& Levels() const { return levels; }
    // Renderers that no level has any more aren't shown.
    void SetLevels(std::vector<Level> newLevels);
    void RecalculateBounds();  // after a change of meshes or of their places

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

    static void Describe(Description& group);

private:
    void Choose(const CameraView& view);
    void Show(int level);
    float ScreenHeight(const CameraView& view) const;

    std::vector<Level> levels;
    Bounds bounds;  // relative to its own place
    int current = 0;
    EventToken choosing = 0;
};

}  // namespace Velmora
