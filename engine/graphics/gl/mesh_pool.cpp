/*
 * Keeps the vertices of many meshes in one buffer and builds an index list for each pooled call,
 * so that a call draws different meshes at once. Prepare runs once a frame before the instances
 * are uploaded: it gathers the calls into batches, uploads new or changed meshes, renews stale
 * index lists and appends the instances in the order of their slots. Draw then looks up the batch
 * by the address of its call, so the plan's calls must not move in between. Space in the buffer is
 * handed out front to back and is reclaimed only by starting over.
 */
#include "engine/graphics/gl/mesh_pool.h"

#include "engine/graphics/gl/vertex_layout.h"

namespace Velmora {

namespace {

constexpr std::uint32_t FirstCapacity = 1 << 18;  // vertices
// Each call sends an instance for every slot between its parts' own, so the slots of what is gone mustn't pile up.
constexpr std::uint32_t MostSpareSlots = 256;

// The slot is repeated in each vertex, since nothing else tells the shader which mesh of the call
// a vertex belongs to.
struct PooledVertex {
    Vertex vertex;
    std::uint32_t slot;
};

}  // namespace

MeshPool::MeshPool() {
    glGenBuffers(1, &vertexBuffer);
    glGenVertexArrays(1, &layout);
    glBindVertexArray(layout);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    MeshLayout(sizeof(PooledVertex));
    // Has to stay an integer for the shader, as it is used for counting on to the instance.
    IntegerAttribute(4, 1, GL_UNSIGNED_INT, sizeof(PooledVertex), offsetof(PooledVertex, slot));
}

MeshPool::~MeshPool() {
    for (const Batch& batch : batches) glDeleteBuffers(1, &batch.indexBuffer);
    glDeleteVertexArrays(1, &layout);
    glDeleteBuffers(1, &vertexBuffer);
}

void MeshPool::Prepare(FramePlan& plan, bool withSeenAlone) {
    // Stays bound throughout: Upload and StartOver write to the bound vertex buffer, and binding
    // an index buffer changes the bound layout.
    glBindVertexArray(layout);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    std::erase_if(entries, [](const auto& entry) { return !entry.second.source.IsReadable(); });
    // With 40 entries left, the pool starts over once more than 296 slots have been given out.
    if (usedSlots > entries.size() + MostSpareSlots) StartOver(capacity);
    // Starting over drops the entries, so gathering begins again from the first call and uploads
    // what this frame needs.
    while (!Gather(plan)) {
        // Meshes that are gone or changed leave holes. The buffer grows only when holes aren't the reason.
        std::size_t liveVertices = 0;
        for (const auto& [key, entry] : entries)
            liveVertices += entry.source ? entry.source->Vertices().size() : 0;
        // With 260000 vertices used but 100000 alive, holes are the reason and the size stays.
        // With 200000 alive it doubles. At the very first call the capacity is 0 and becomes
        // FirstCapacity.
        StartOver(std::max(liveVertices * 2 < usedVertices ? capacity : capacity * 2, FirstCapacity));
    }
    for (Batch& batch : std::span(batches).first(batchesUsed)) {
        if (batch.isStale) ListIndices(plan, batch, withSeenAlone);
        // What is seen depends on the camera and the instances, so such a list doesn't last beyond
        // its frame.
        batch.isStale = withSeenAlone;
        const auto [lowest, highest] = std::ranges::minmax(batch.slots);
        const std::size_t first = plan.instances.size();
        // Makes room for the whole span from lowest to highest slot; slots in between that belong
        // to other calls stay unused. This may move the instances, so they are reached by index.
        plan.instances.resize(first + highest - lowest + 1);
        for (std::size_t i = 0; i < batch.slots.size(); ++i)
            plan.instances[first + batch.slots[i] - lowest] = plan.instances[batch.call->firstInstance + i];
        // The shader adds the slot. If the slots 5 to 9 begin at instance 100, this is 95, and
        // slot 7 finds 102. It may be negative.
        batch.firstInstance = static_cast<int>(first) - static_cast<int>(lowest);
    }
}

// Returns false when the buffer is full.
bool MeshPool::Gather(const FramePlan& plan) {
    // Batches are reused by their position in the frame. The same call at the same place usually
    // finds its old slots and can keep its index list.
    batchesUsed = 0;
    const auto gather = [&](const CameraView* camera, const std::vector<RenderPlan::Call>& calls) {
        return std::ranges::all_of(calls, [&](const RenderPlan::Call& call) {
            if (!call.isPooled) return true;
            if (batchesUsed == batches.size()) glGenBuffers(1, &batches.emplace_back().indexBuffer);
            Batch& batch = batches[batchesUsed++];
            batch.call = &call;
            batch.camera = camera;
            return Gather(plan, batch);
        });
    };
    return std::ranges::all_of(plan.CameraPasses(), [&](const FramePlan::CameraPass& pass) {
        return gather(pass.camera, pass.view->calls) && gather(pass.camera, pass.view->restingCalls);
    });
}

bool MeshPool::Gather(const RenderPlan& plan, Batch& batch) {
    const RenderPlan::Call& call = *batch.call;
    batch.isStale |= batch.slots.size() != call.partCount;
    batch.slots.resize(call.partCount);
    batch.entries.resize(call.partCount);
    Key key{};
    for (std::uint32_t i = 0; i < call.partCount; ++i) {
        const auto [mesh, subMesh] = plan.parts[call.firstPart + i];
        // Copies are counted against the part just before, so equal parts have to stand side by
        // side: A, A, A, B get the copies 0, 1, 2, 0.
        const bool isCopy = i > 0 && key.mesh == mesh->InstanceId() && key.subMesh == subMesh;
        key = {mesh->InstanceId(), subMesh, isCopy ? key.copy + 1 : 0};
        Entry& entry = entries[key];
        if (entry.version != mesh->Version() && !Upload(*mesh, entry)) return false;
        // A changed mesh gets a new slot when it is uploaded, so comparing slots also notices
        // changed vertices.
        batch.isStale |= std::exchange(batch.slots[i], entry.slot) != entry.slot;
        // The map doesn't move its entries when others are added, so the pointer holds until
        // entries are erased.
        batch.entries[i] = &entry;
    }
    return true;
}

bool MeshPool::Upload(const Mesh& mesh, Entry& entry) {
    const auto count = static_cast<std::uint32_t>(mesh.Vertices().size());
    // Checked before the entry is touched, so a failed upload leaves it as it was.
    if (usedVertices + count > capacity) return false;
    // The whole entry is replaced, which also drops the sorter made for the mesh's earlier shape.
    entry = {.source = &mesh, .version = mesh.Version(), .slot = usedSlots++, .firstVertex = usedVertices};
    std::vector<PooledVertex> vertices;
    vertices.reserve(count);
    for (const Vertex& vertex : mesh.Vertices()) vertices.push_back({vertex, entry.slot});
    glBufferSubData(GL_ARRAY_BUFFER, static_cast<GLintptr>(usedVertices * sizeof(PooledVertex)),
                    static_cast<GLsizeiptr>(count * sizeof(PooledVertex)), vertices.data());
    usedVertices += count;
    return true;
}

void MeshPool::ListIndices(const RenderPlan& plan, Batch& batch, bool withSeenAlone) {
    indices.clear();
    const RenderPlan::Call& call = *batch.call;
    // With both sides visible, triangles that face away have to be drawn as well, so the full list
    // is used.
    withSeenAlone &= !plan.states[static_cast<std::size_t>(call.state)].shader->bothSides;
    for (std::uint32_t i = 0; i < call.partCount; ++i) {
        const auto [mesh, subMesh] = plan.parts[call.firstPart + i];
        const SubMesh& range = mesh->SubMeshes()[static_cast<std::size_t>(subMesh)];
        Entry& entry = *batch.entries[i];
        if (withSeenAlone) {
            const Vector4* rows = plan.instances[call.firstInstance + i].rows;
            if (!entry.sorter) entry.sorter = std::make_shared<TriangleSorter>(*mesh);
            entry.sorter->AddSeen(*mesh, range,
                                  glm::transpose(Matrix4(rows[0], rows[1], rows[2], {0, 0, 0, 1})),
                                  *batch.camera, entry.firstVertex, indices);
            continue;
        }
        for (const std::uint32_t index :
             std::span(mesh->Indices()).subspan(range.firstIndex, range.indexCount))
            indices.push_back(entry.firstVertex + index);
    }
    batch.indexCount = static_cast<int>(indices.size());
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, batch.indexBuffer);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * 4), indices.data(),
                 GL_DYNAMIC_DRAW);
}

void MeshPool::StartOver(std::uint32_t vertexCount) {
    entries.clear();
    usedVertices = usedSlots = 0;
    // Slots are given out from 0 again, so a batch could meet its old numbers although the
    // vertices lie elsewhere. Comparing slots wouldn't notice that.
    for (Batch& batch : batches) batch.isStale = true;
    capacity = vertexCount;
    // New storage under the same buffer name, so the layout's attributes remain valid.
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(capacity * sizeof(PooledVertex)), nullptr,
                 GL_STATIC_DRAW);
}

int MeshPool::Draw(const RenderPlan::Call& call, int firstInstanceUniform) const {
    const Batch& batch = *std::ranges::find(batches, &call, &Batch::call);
    glUniform1i(firstInstanceUniform, batch.firstInstance);
    glBindVertexArray(layout);
    // The index buffer is part of the bound vertex array, so the layout has to be bound first.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, batch.indexBuffer);
    glDrawElements(GL_TRIANGLES, batch.indexCount, GL_UNSIGNED_INT, nullptr);
    return batch.indexCount / 3;
}

}  // namespace Velmora
