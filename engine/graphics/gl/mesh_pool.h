#pragma once

#include <map>

#include "engine/graphics/frame_plan.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/triangle_sorter.h"

namespace Velmora {

// Draws different meshes of one look in one call. Their vertices lie in one buffer, each with the slot of its mesh,
// by which the shader finds the instance. So a mesh is uploaded once; when parts come into sight, leave it or change
// their detail, only the call's list of indices is made anew.
class MeshPool {
public:
    MeshPool();
    MeshPool(const MeshPool&) = delete;
    ~MeshPool();

    // Takes in what the cameras' pooled calls need, and appends their instances to the plan once more, by slot.
    // With the seen triangles alone, the calls' lists are made anew in every frame.
    void Prepare(FramePlan& plan, bool withSeenAlone);
    // One of the prepared calls, with its program in use. Returns the number of triangles.
    int Draw(const RenderPlan::Call& call, int firstInstanceUniform) const;

private:
    struct Key {
        std::int32_t mesh;
        int subMesh;
        int copy;  // each copy in a call needs a slot, and so vertices, of its own
        auto operator<=>(const Key&) const = default;
    };
    struct Entry {
        Ref<const Mesh> source;
        std::uint32_t version = 0;
        std::uint32_t slot = 0, firstVertex = 0;
        std::shared_ptr<const TriangleSorter> sorter;  // once it was needed
    };
    struct Batch {
        const RenderPlan::Call* call = nullptr;
        const CameraView* camera = nullptr;
        std::vector<Entry*> entries;  // of its parts
        std::vector<std::uint32_t> slots;
        bool isStale = true;
        unsigned indexBuffer = 0;
        int indexCount = 0;
        int firstInstance = 0;  // where slot 0 would be
    };
    bool Gather(const FramePlan& plan);
    bool Gather(const RenderPlan& plan, Batch& batch);
    bool Upload(const Mesh& mesh, Entry& entry);
    void ListIndices(const RenderPlan& plan, Batch& batch, bool withSeenAlone);
    void StartOver(std::uint32_t vertexCount);

    std::map<Key, Entry> entries;
    std::vector<Batch> batches;  // in the order of the frame
    std::size_t batchesUsed = 0;
    std::vector<std::uint32_t> indices;
    std::uint32_t capacity = 0, usedVertices = 0, usedSlots = 0;
    unsigned layout = 0, vertexBuffer = 0;
};

}  // namespace Velmora
