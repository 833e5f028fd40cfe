/*
 * Measures how far along a ray the first triangle of a renderer's mesh lies. The cheap test
 * against the world box comes first, and the triangles are tried only if the ray enters the box
 * nearer than the limit. Infinity stands for a miss throughout, so a miss never wins against a hit
 * in std::min.
 */
#include "engine/rendering/mesh_raycast.h"

#include "engine/rendering/mesh_renderer.h"

namespace Velmora {

namespace {

constexpr float Beyond = std::numeric_limits<float>::infinity();

float DistanceToBox(const Bounds& box, const Ray& ray) {
    const Vector3 a = (box.Min() - ray.origin) / ray.direction, b = (box.Max() - ray.origin) / ray.direction;
    const Vector3 in = glm::min(a, b), out = glm::max(a, b);
    // The ray is inside between its last entry and its first exit. The 0 gives a distance of 0 to
    // an origin within the box; a box behind the ray has a negative exit and is missed.
    const float near = std::max({in.x, in.y, in.z, 0.0f}), far = std::min({out.x, out.y, out.z});
    return near <= far ? near : Beyond;
}

float DistanceToTriangle(const Vector3& a, const Vector3& b, const Vector3& c, const Ray& ray) {
    const Vector3 ab = b - a, ac = c - a, cross = glm::cross(ray.direction, ac);
    const float determinant = glm::dot(ab, cross);
    // Near zero the ray runs along the triangle's plane or the triangle has hardly any area. The
    // sign is ignored, so triangles are hit from behind too.
    if (std::abs(determinant) < 1e-9f) return Beyond;
    const Vector3 toOrigin = ray.origin - a, other = glm::cross(toOrigin, ab);
    const float u = glm::dot(toOrigin, cross) / determinant;
    const float v = glm::dot(ray.direction, other) / determinant;
    const float distance = glm::dot(ac, other) / determinant;
    return u >= 0 && v >= 0 && u + v <= 1 && distance > 0 ? distance : Beyond;
}

}  // namespace

float DistanceToMesh(const MeshRenderer& renderer, const Ray& ray, float limit) {
    if (!renderer.mesh || !(DistanceToBox(renderer.WorldBounds(), ray) < limit)) return Beyond;
    // In the mesh's own space, where a direction that isn't shortened keeps distances as they are.
    const Matrix4 toLocal = glm::inverse(renderer.GetTransform().LocalToWorld());
    // With 1 as the fourth component the origin is shifted along, with 0 the direction isn't.
    const Ray local{Vector3(toLocal * Vector4(ray.origin, 1)), Vector3(toLocal * Vector4(ray.direction, 0))};
    const std::vector<Vertex>& vertices = renderer.mesh->Vertices();
    const std::vector<std::uint32_t>& indices = renderer.mesh->Indices();
    float nearest = Beyond;
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
        nearest = std::min(
            nearest, DistanceToTriangle(vertices[indices[i]].position, vertices[indices[i + 1]].position,
                                        vertices[indices[i + 2]].position, local));
    }
    return nearest < limit ? nearest : Beyond;
}

}  // namespace Velmora
