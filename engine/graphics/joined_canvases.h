#pragma once

#include <span>
#include <vector>

#include "engine/graphics/canvas_batch.h"
#include "engine/graphics/render_list.h"

namespace Velmora {

// Canvases that stand in the world and are drawn one after the other, such as the signs over a city's lots, as
// one list of triangles in the world's space: they share a draw call as long as their textures fit.
class JoinedCanvases {
public:
    static constexpr int TexturesPerGroup = 8;

    struct Group {
        std::uint32_t firstIndex = 0, indexCount = 0;
        std::vector<std::shared_ptr<Texture>> textures;
    };

    // Masks and special materials need draw calls of their own.
    static bool CanJoin(const CanvasItem& canvas);

    // Returns false when they are the same as last time, and the triangles still hold.
    bool Set(std::span<const CanvasItem* const> canvases);

    const std::vector<CanvasVertex>& Vertices() const { return vertices; }
    const std::vector<std::uint32_t>& Indices() const { return indices; }
    const std::vector<Group>& Groups() const { return groups; }

private:
    struct Source {
        std::uint64_t version;
        Matrix4 matrix;
        float opacity;
        bool operator==(const Source&) const = default;
    };
    void Add(const CanvasItem& canvas);
    Group& GroupWithRoomFor(const CanvasBatch::Group& added);

    std::vector<Source> sources;
    std::vector<CanvasVertex> vertices;
    std::vector<std::uint32_t> indices;
    std::vector<Group> groups;
};

}  // namespace Velmora
