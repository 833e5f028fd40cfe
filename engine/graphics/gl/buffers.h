#pragma once

#include <GLES3/gl3.h>

#include <cstdint>
#include <vector>

namespace Velmora {

// The corners and the order of triangles on the graphics card.
struct Buffers {
    unsigned layout = 0, vertices = 0, indices = 0;

    Buffers() {
        glGenVertexArrays(1, &layout);
        glGenBuffers(1, &vertices);
        glGenBuffers(1, &indices);
    }
    Buffers(const Buffers&) = delete;
    ~Buffers() {
        glDeleteVertexArrays(1, &layout);
        glDeleteBuffers(1, &vertices);
        glDeleteBuffers(1, &indices);
    }
    // Both stay bound, so that the layout can be described.
    void Fill(const void* vertexData, std::size_t vertexBytes, const std::vector<std::uint32_t>& order,
              bool often) const {
        const unsigned use = often ? GL_STREAM_DRAW : GL_STATIC_DRAW;
        glBindVertexArray(layout);
        glBindBuffer(GL_ARRAY_BUFFER, vertices);
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertexBytes), vertexData, use);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(order.size() * 4), order.data(), use);
    }
};

}  // namespace Velmora
