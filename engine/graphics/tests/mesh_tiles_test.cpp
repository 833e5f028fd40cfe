/*
 * Cuts a strip of seven overlapping triangles into tiles and checks that none is lost, doubled or
 * bent.
 */
#include "engine/graphics/mesh_tiles.h"

#include <gtest/gtest.h>

namespace Velmora {
namespace {

TEST(MeshTiles, EachTriangleGoesIntoOneTileAndKeepsItsShape) {
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;
    for (std::uint32_t i = 0; i < 9; ++i) {  // a strip from -18 to 18, whose triangles share corners
        vertices.push_back({.position = {static_cast<float>(i) * 4 - 18, 0, i % 2 ? 1 : 2}});
        if (i >= 2) indices.insert(indices.end(), {i - 2, i - 1, i});
    }
    const auto tiles = CutIntoTiles(Mesh("Strip", vertices, indices), 12);
    std::size_t corners = 0;
    for (const auto& tile : tiles) {
        corners += tile->Indices().size();
        // A triangle is 8 wide and isn't cut, so it may stick out of its tile of 12 by that much
        // on either side.
        EXPECT_LE(tile->GetBounds().Size().x, 12 + 2 * 8);
        for (std::size_t i = 0; i < tile->Indices().size(); i += 3) {
            const auto x = [&](std::size_t corner) {
                return tile->Vertices()[tile->Indices()[corner]].position.x;
            };
            // Corners shared across tiles must be found again through each tile's own indices.
            EXPECT_EQ(x(i + 1) - x(i), 4);
            EXPECT_EQ(x(i + 2) - x(i), 8);
        }
    }
    EXPECT_EQ(tiles.size(), 3u);
    EXPECT_EQ(corners, indices.size());
}

}  // namespace
}  // namespace Velmora
