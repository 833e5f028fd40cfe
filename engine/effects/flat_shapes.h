#pragma once

#include <deque>
#include <vector>

#include "engine/effects/flat_shape.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/render_list.h"

namespace Velmora {

// Draws the flat shapes of the world: Application::Get<FlatShapes>(). Those that share picture, material,
// layer and order are one draw call, however many they are.
class FlatShapes {
public:
    FlatShapes();

    // Whether anybody can see what moves: without a window only its durations count.
    static bool AreSeen();

    int seeds = 0;  // given out so far: effects look the same in every run, but not like each other

private:
    friend class FlatShape;
    struct Group {
        std::shared_ptr<const Texture> texture;
        std::shared_ptr<const Material> material;
        int layer, order;
        MaterialValues values;
        std::shared_ptr<Mesh> mesh;
        std::vector<Vertex> vertices;
        std::vector<std::uint32_t> indices;
        bool isUsed = false;  // by a shape of this frame, even one that paints nothing just now
    };
    void Advance();
    void Collect(RenderList& list);
    Group& GroupOf(const FlatShape& shape);

    std::vector<Ref<FlatShape>> shapes;
    std::vector<Ref<FlatShape>> advancing;  // a copy, since some remove themselves
    std::deque<Group> groups;
    std::shared_ptr<Material> plain;
};

}  // namespace Velmora
