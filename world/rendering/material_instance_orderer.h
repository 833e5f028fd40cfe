#pragma once

#include <unordered_map>
#include <vector>

#include "engine/base/flags.h"
#include "engine/rendering/mesh_renderer.h"
#include "world/rendering/rendering_service.h"

namespace Velmora {

enum class MaterialInstanceSettings {
    None = 0,
    BackgroundOpaque = 1,  // opaque things go behind all others
    AddAtStart = 2,
    AddFromEnd = 4
};
template <>
inline constexpr bool isFlags<MaterialInstanceSettings> = true;

// Gives each pair of mesh and material a copy of the material with a render queue of its own, so that things
// are always drawn in the same order. Lives for the whole run; a change of the city empties it.
class MaterialInstanceOrderer : public RenderingServiceProvider {
public:
    static void Register(MeshRenderer& renderer, MaterialInstanceSettings settings);
    static void Register(const std::vector<Ref<MeshRenderer>>& renderers, MaterialInstanceSettings settings);
    // All renderers of the object and below it; they are answered.
    static std::vector<Ref<MeshRenderer>> Register(SceneObject& object, MaterialInstanceSettings settings);

    void OnContextChange() override;

private:
    // The queues of a band that are still free. When it is used up the last one serves all others.
    struct Band {
        int low, high;
        int Take(bool fromEnd);
    };
    struct Bands {
        Band background{1000, 1999};
        Band opaque{2000, 2449};
        Band shadow{2000, 2449};
        Band transparent{3000, 3999};
    };

    static Ref<MaterialInstanceOrderer> Instance();
    void Order(MeshRenderer& renderer, MaterialInstanceSettings settings);
    Band* ChooseBand(const MeshRenderer& renderer, MaterialInstanceSettings settings);

    Bands bands;
    std::unordered_map<std::int64_t, std::shared_ptr<Material>> instances;
};

}  // namespace Velmora
