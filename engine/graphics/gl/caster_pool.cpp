/*
 * Draws all casters with one instanced call, whose instances are clusters of corners in a float
 * texture. Each draw lists the clusters of its casters and uploads a mesh on the way only if its
 * version is new. Rows are handed out from the top down and never returned singly; when they run
 * out, everything is forgotten and the listing starts again.
 */
#include "engine/graphics/gl/caster_pool.h"

#include <GLES3/gl3.h>

#include "engine/graphics/mesh.h"

namespace Velmora {

namespace {

// A texel holds one corner, so a row is 1536 wide. Cluster 35 lies in row 2, from column 288.
constexpr int RowCorners = CasterPool::ClusterCorners * CasterPool::ClustersPerRow;
constexpr int FirstRows = 512;

std::uint32_t Pieces(std::uint32_t amount, std::uint32_t each) {
    return (amount + each - 1) / each;
}

}  // namespace

CasterPool::CasterPool() {
    glGenTextures(1, &corners);
    glGenBuffers(1, &clusterBuffer);
    glGenVertexArrays(1, &layout);
    glBindVertexArray(layout);
    glBindBuffer(GL_ARRAY_BUFFER, clusterBuffer);
    glEnableVertexAttribArray(0);
    glVertexAttribIPointer(0, 2, GL_UNSIGNED_INT, sizeof(Cluster), nullptr);
    glVertexAttribDivisor(0, 1);
}

CasterPool::~CasterPool() {
    glDeleteVertexArrays(1, &layout);
    glDeleteBuffers(1, &clusterBuffer);
    glDeleteTextures(1, &corners);
}

int CasterPool::Draw(std::span<const RenderPlan::Part> casters) {
    glActiveTexture(GL_TEXTURE0 + TextureUnit);
    // Has to come before the listing, since uploads and resizing write to the bound texture.
    glBindTexture(GL_TEXTURE_2D, corners);
    while (!ListClusters(casters)) {
        // Meshes that are gone or changed leave holes. The texture grows only when holes aren't the reason.
        std::uint32_t liveRows = 0;
        for (const auto& [key, entry] : entries) {
            if (entry.source.IsReadable()) liveRows += Pieces(entry.clusterCount, ClustersPerRow);
        }
        // Of 512 used rows, 200 live ones keep the size, while 300 double it.
        const bool isHalfHoles = static_cast<int>(liveRows) * 2 < usedRows;
        StartOver(std::max(isHalfHoles ? rows : rows * 2, FirstRows));
    }
    glBindVertexArray(layout);
    glBindBuffer(GL_ARRAY_BUFFER, clusterBuffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(clusters.size() * sizeof(Cluster)), clusters.data(),
                 GL_STREAM_DRAW);
    glDrawArraysInstanced(GL_TRIANGLES, 0, ClusterCorners, static_cast<int>(clusters.size()));
    return static_cast<int>(clusters.size()) * ClusterCorners / 3;
}

// Returns false when the texture is full.
bool CasterPool::ListClusters(std::span<const RenderPlan::Part> casters) {
    // A listing that stopped halfway leaves clusters behind, which would otherwise be drawn twice.
    clusters.clear();
    for (std::uint32_t i = 0; i < casters.size(); ++i) {
        const RenderPlan::Part& part = casters[i];
        Entry& entry = entries[static_cast<std::uint64_t>(part.mesh->InstanceId()) << 32 |
                               static_cast<std::uint32_t>(part.subMesh)];
        if (entry.version != part.mesh->Version() && !Upload(part, entry)) return false;
        for (std::uint32_t k = 0; k < entry.clusterCount; ++k)
            clusters.push_back({entry.firstCluster + k, i});
    }
    return true;
}

bool CasterPool::Upload(const RenderPlan::Part& part, Entry& entry) {
    const Mesh& mesh = *part.mesh;
    const SubMesh& range = mesh.SubMeshes()[static_cast<std::size_t>(part.subMesh)];
    // Meshes take whole rows: 1998 indices need 21 clusters and thus two rows, with 18 corners
    // left over in the last cluster and 11 clusters unused.
    const int rowCount = static_cast<int>(Pieces(range.indexCount, RowCorners));
    if (usedRows + rowCount > rows) return false;
    // The rest of the last cluster stays triangles without area.
    std::vector<Vector3> places(static_cast<std::size_t>(rowCount) * RowCorners, Vector3(0));
    // Resolves the indices here, as the draw call has none.
    for (std::uint32_t i = 0; i < range.indexCount; ++i)
        places[i] = mesh.Vertices()[mesh.Indices()[range.firstIndex + i]].position;
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, usedRows, RowCorners, rowCount, GL_RGB, GL_FLOAT, places.data());
    entry = {.source = &mesh,
             .version = mesh.Version(),
             .firstCluster = static_cast<std::uint32_t>(usedRows * ClustersPerRow),
             .clusterCount = Pieces(range.indexCount, ClusterCorners)};
    usedRows += rowCount;
    return true;
}

void CasterPool::StartOver(int rowCount) {
    entries.clear();
    usedRows = 0;
    // At an unchanged size the storage stays and is simply overwritten.
    if (std::exchange(rows, rowCount) == rowCount) return;
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGB32F, RowCorners, rows, 0, GL_RGB, GL_FLOAT, nullptr);
    // Positions must not be blended, and without mipmaps the default filter would make the texture
    // incomplete.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
}

}  // namespace Velmora
