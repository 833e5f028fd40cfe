/*
 * Describes to OpenGL how the corners in a buffer feed the inputs of the shaders, with places that
 * must match the layout numbers there.
 */
#pragma once

#include <GLES3/gl3.h>

#include "engine/graphics/mesh.h"

namespace Velmora {

// These describe the vertex buffer that is bound to the vertex array that is bound.

inline void Attribute(unsigned place, int count, unsigned type, bool share, std::size_t stride,
                      std::size_t offset) {
    // With share, whole numbers become fractions, so a byte of 255 arrives as 1.0. The offset
    // counts bytes within the buffer, though OpenGL takes it as a pointer.
    glEnableVertexAttribArray(place);
    glVertexAttribPointer(place, count, type, share, static_cast<GLsizei>(stride),
                          reinterpret_cast<const void*>(offset));
}

// Inputs declared as uint or uvec need this call, which leaves the numbers whole.
inline void IntegerAttribute(unsigned place, int count, unsigned type, std::size_t stride,
                             std::size_t offset) {
    glEnableVertexAttribArray(place);
    glVertexAttribIPointer(place, count, type, static_cast<GLsizei>(stride),
                           reinterpret_cast<const void*>(offset));
}

// Covers places 0 to 3 of MeshVertex; inPart at place 4 is up to the caller.
inline void MeshLayout(std::size_t stride) {
    Attribute(0, 3, GL_FLOAT, false, stride, offsetof(Vertex, position));
    Attribute(1, 3, GL_FLOAT, false, stride, offsetof(Vertex, normal));
    Attribute(2, 2, GL_FLOAT, false, stride, offsetof(Vertex, uv));
    Attribute(3, 4, GL_UNSIGNED_BYTE, true, stride, offsetof(Vertex, color));
}

}  // namespace Velmora
