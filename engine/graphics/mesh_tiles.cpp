/*
 * Sorts the triangles of a mesh into square tiles on the x-z plane and makes a mesh of each tile
 * that got some. A triangle goes whole to the tile of its middle, so it may stick out over the
 * edge; corners used by several tiles are copied into each.
 */
#include "engine/graphics/mesh_tiles.h"

#include <map>

namespace Velmora {

std::vector<std::shared_ptr<Mesh>> CutIntoTiles(const Mesh& mesh, float width) {
    struct Tile {
        std::vector<Vertex> vertices;
        std::vector<std::uint32_t> indices;
    };
    // A map leaves its elements where they are when it grows, so the tile pointers kept in places
    // stay valid.
    std::map<std::pair<int, int>, Tile> tiles;
    // Where each corner went last: neighbouring triangles share corners, and mostly a tile.
    std::vector<std::pair<const Tile*, std::uint32_t>> places(mesh.Vertices().size());
    for (std::size_t i = 0; i + 2 < mesh.Indices().size(); i += 3) {
        const std::span corners = std::span(mesh.Indices()).subspan(i, 3);
        Vector3 middle(0);
        for (const std::uint32_t corner : corners) middle += mesh.Vertices()[corner].position / 3.0f;
        // Rounds down, not towards zero: at width 10, middles at -3 and 3 belong to tiles -1 and
        // 0.
        Tile& tile = tiles[{static_cast<int>(std::floor(middle.x / width)),
                            static_cast<int>(std::floor(middle.z / width))}];
        for (const std::uint32_t corner : corners) {
            auto& [owner, place] = places[corner];
            if (owner != &tile) {
                owner = &tile;
                place = static_cast<std::uint32_t>(tile.vertices.size());
                tile.vertices.push_back(mesh.Vertices()[corner]);
            }
            tile.indices.push_back(place);
        }
    }
    std::vector<std::shared_ptr<Mesh>> result;
    for (auto& [place, tile] : tiles)
        result.push_back(
            std::make_shared<Mesh>(mesh.Name(), std::move(tile.vertices), std::move(tile.indices)));
    return result;
}

}  // namespace Velmora
