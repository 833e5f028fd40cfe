#pragma once

#include <cstdint>
#include <span>
#include <unordered_map>
#include <vector>

#include "engine/base/ref.h"
#include "engine/graphics/render_plan.h"

namespace Velmora {

// Draws the shadows of many different meshes in one call. Their corners lie in a texture, in clusters of equal
// length, and each cluster of each caster is one instance. So a mesh is uploaded once, however the casters
// change from frame to frame, and only those of the frame are sent.
class CasterPool {
public:
    static constexpr int ClusterCorners = 96, ClustersPerRow = 16;
    static constexpr int TextureUnit = 0;

    CasterPool();
    CasterPool(const CasterPool&) = delete;
    ~CasterPool();

    // With the program of MakePooledShadowProgram in use; the casters are its instances, in order. Returns the
    // number of triangles.
    int Draw(std::span<const RenderPlan::Part> casters);

private:
    struct Entry {
        Ref<const Mesh> source;
        std::uint32_t version = 0;
        std::uint32_t firstCluster = 0, clusterCount = 0;
    };
    struct Cluster {
        std::uint32_t index, caster;
    };
    bool ListClusters(std::span<const RenderPlan::Part> casters);
    bool Upload(const RenderPlan::Part& part, Entry& entry);
    void StartOver(int rowCount);

    std::unordered_map<std::uint64_t, Entry> entries;  // by mesh and sub-mesh
    std::vector<Cluster> clusters;
    int rows = 0, usedRows = 0;
    unsigned corners = 0, layout = 0, clusterBuffer = 0;
};

}  // namespace Velmora
