/*
 * Turns shape calls into one growing list of vertices and triangles. Boxes, beams and roofs become
 * corners and faces for Solid(), cylinders and domes become outlines for Turned(), and the other
 * shapes write their points directly. All of them end in AddVertex(), which applies the current
 * transform and colour, and AddTriangle(), which settles the winding. So Paint(), Bevel() and a
 * living Placed affect only what is added after them. Build() shades the result, hands it over as
 * a mesh and leaves the builder empty.
 */
#include "engine/graphics/shapes/model_builder.h"

#include <algorithm>
#include <numbers>

namespace Velmora {

ModelBuilder& ModelBuilder::Paint(const Color& value, float gloss) {
    // The alpha of a vertex carries the gloss upside down: gloss 0 gives alpha 1, gloss 0.5 gives
    // 0.5.
    color = value.WithAlpha(1 - gloss);
    return *this;
}

ModelBuilder::Placed ModelBuilder::At(const Vector3& place, float yaw, float scale) {
    // Read from right to left: scaled and turned about its own origin first, then moved. Placed
    // multiplies this onto the transform in force, so nested placements add up and have to end in
    // reverse order.
    Matrix4 matrix = glm::translate(Matrix4(1), place) * glm::mat4_cast(FromEuler({0, yaw, 0}));
    return {*this, glm::scale(matrix, Vector3(scale))};
}

ModelBuilder::Placed ModelBuilder::Tilted(const Vector3& place, const Vector3& degrees) {
    return {*this, glm::translate(Matrix4(1), place) * glm::mat4_cast(FromEuler(degrees))};
}

// Lays a box along the z axis of a turned frame that starts at the first end. The ends must
// differ, because the direction is divided by their distance.
ModelBuilder& ModelBuilder::Beam(const Vector3& from, const Vector3& to, float thickness) {
    const float length = glm::distance(from, to);
    const Vector3 along = (to - from) / length;
    // A nearly upright beam runs parallel to Up, which would leave the roll around it undefined,
    // so Forward takes its place.
    const Quaternion turn = LookRotation(along, std::abs(along.y) > 0.99f ? Forward : Up);
    // Needs a name: it has to live until Box() has added its vertices.
    const Placed placed(*this, glm::translate(Matrix4(1), from) * glm::mat4_cast(turn));
    // Box() counts from the middle of the underside, so half the thickness is taken off to centre
    // the beam on its line. With thickness 0.1 and length 2 it spans y -0.05 to 0.05 and z 0 to 2.
    return Box({0, -thickness / 2, length / 2}, {thickness, thickness, length});
}

// Needs at least three corners, the first three not in one line, since they give the normal. Their
// order may run either way, as the normal is flipped to the wanted side and AddTriangle() follows
// it.
ModelBuilder& ModelBuilder::Face(std::span<const Vector3> corners, const Vector3& towards) {
    Vector3 normal = glm::normalize(glm::cross(corners[1] - corners[0], corners[2] - corners[0]));
    if (glm::dot(normal, towards) < 0) normal = -normal;
    const auto first = static_cast<std::uint32_t>(vertices.size());
    for (const Vector3& corner : corners) AddVertex(corner, normal);
    // A fan around the first corner, which covers convex shapes only: five corners give three
    // triangles.
    for (std::uint32_t i = 2; i < corners.size(); ++i) AddTriangle(first, first + i - 1, first + i);
    return *this;
}

// Returns the index of the new vertex, for use in AddTriangle().
std::uint32_t ModelBuilder::AddVertex(const Vector3& position, const Vector3& normal) {
    // Drops the translation, which must not move a direction. At() scales all axes alike, so
    // normalizing is enough to mend the length.
    const glm::mat3 turn(transform);
    vertices.push_back({.position = Vector3(transform * Vector4(position, 1)),
                        .normal = glm::normalize(turn * normal),
                        .color = color});
    return static_cast<std::uint32_t>(vertices.size()) - 1;
}

// Turns the triangle so that it faces where its normals point.
void ModelBuilder::AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
    const Vector3 facing =
        glm::cross(vertices[b].position - vertices[a].position, vertices[c].position - vertices[a].position);
    // The cross product is twice the area long, so this drops triangles without any area to speak
    // of. Solid() relies on it: with a bevel of 0 its strips and caps collapse to lines and points
    // and vanish here.
    if (glm::dot(facing, facing) < 1e-14f) return;
    // Swapping two corners reverses the winding, so callers may pass them in either order as long
    // as the normals are right.
    if (glm::dot(facing, vertices[a].normal + vertices[b].normal + vertices[c].normal) < 0) std::swap(b, c);
    indices.insert(indices.end(), {a, b, c});
}

namespace {

// Of one face, from corner to corner, with the face's own vertices there.
struct Edge {
    // In the direction in which the face walks along it; the neighbouring face walks the same edge
    // the other way.
    std::pair<int, int> corners;
    // Indices into the builder's vertices: the face's shrunken corners next to the two shared
    // ones.
    std::uint32_t start, end;
};

}  // namespace

// Each face shrinks towards its middle; strips along the edges and caps at the corners close the gaps. They
// use the faces' own vertices, so light runs smoothly from one face to the next.
ModelBuilder& ModelBuilder::Solid(std::span<const Vector3> corners,
                                  const std::vector<std::vector<int>>& faces) {
    // Holds the edges of all faces. In a closed solid each pair of corners occurs twice, once in
    // each direction, which is how neighbours find each other below.
    std::vector<Edge> edges;
    for (const auto& face : faces) {
        const int count = static_cast<int>(face.size());
        // Wraps around at both ends: -1 is the last corner and count is the first.
        auto corner = [&](int i) {
            return corners[static_cast<std::size_t>(face[static_cast<std::size_t>((i + count) % count)])];
        };
        // Points outwards only if the corners are listed clockwise. AddTriangle() can't make up
        // for a wrong order here, since it trusts the normals.
        const Vector3 normal = glm::normalize(glm::cross(corner(1) - corner(0), corner(2) - corner(0)));
        Vector3 middle(0);
        for (int i = 0; i < count; ++i) middle += corner(i) / static_cast<float>(count);
        float inner = 1e9f;  // from the middle to the nearest edge: a thin face gets a thin rim
        for (int i = 0; i < count; ++i) {
            const Vector3 along = glm::normalize(corner(i + 1) - corner(i));
            // As the direction has length one, the cross product is the distance from the middle
            // to the line of the edge.
            inner = std::min(inner, glm::length(glm::cross(middle - corner(i), along)));
        }
        // Leaves at least 40% of that distance, so that a face never turns inside out. On a side
        // 0.04 high it is 0.02, which makes the rim 0.012 instead of 0.03.
        const float rim = std::min(bevel, inner * 0.6f);
        std::vector<std::uint32_t> own;
        for (int i = 0; i < count; ++i) {
            const Vector3 before = glm::normalize(corner(i - 1) - corner(i)),
                          after = glm::normalize(corner(i + 1) - corner(i));
            // Dividing by the sine of the corner's angle moves the vertex exactly one rim away
            // from both edges. At a right angle the sine is 1; the lower limit of 0.1 keeps very
            // sharp corners from being thrown far across the face.
            const float sine = std::max(glm::length(glm::cross(before, after)), 0.1f);
            own.push_back(AddVertex(corner(i) + (before + after) * (rim / sine), normal));
        }
        for (int i = 0; i < count; ++i) {
            const int from = face[static_cast<std::size_t>(i)],
                      to = face[static_cast<std::size_t>((i + 1) % count)];
            edges.push_back({{from, to},
                             own[static_cast<std::size_t>(i)],
                             own[static_cast<std::size_t>((i + 1) % count)]});
            if (i >= 2)
                AddTriangle(own[0], own[static_cast<std::size_t>(i) - 1], own[static_cast<std::size_t>(i)]);
        }
    }
    // The search by halves needs this order, and it also puts all edges that leave one corner next
    // to each other for the caps.
    std::ranges::sort(edges, {}, &Edge::corners);
    const auto find = [&](int from, int to) {
        const auto found = std::ranges::lower_bound(edges, std::pair(from, to), {}, &Edge::corners);
        return found == edges.end() || found->corners != std::pair(from, to) ? edges.end() : found;
    };
    for (const auto& [fromTo, start, end] : edges) {
        // A shared edge is listed twice; only the direction from the lower to the higher corner
        // makes the strip.
        if (fromTo.first > fromTo.second) continue;
        const auto other = find(fromTo.second, fromTo.first);
        if (other == edges.end()) continue;  // an open side
        // The other face runs backwards, so its start lies beside this end and its end beside this
        // start.
        AddTriangle(start, end, other->start);
        AddTriangle(start, other->start, other->end);
    }
    // Around each corner, from face to face across the edge that leaves it.
    std::vector<std::uint32_t> cap;
    for (auto first = edges.begin(); first != edges.end();) {
        const int corner = first->corners.first;
        const auto last =
            std::find_if(first, edges.end(), [&](const Edge& edge) { return edge.corners.first != corner; });
        cap.clear();
        auto edge = first;
        // Walks around the corner, collecting one vertex from each face, until it is back at the
        // first edge, meets an open side or has 16 vertices.
        do {
            cap.push_back(edge->start);
            const auto across = find(edge->corners.second, corner);
            if (across == edges.end()) break;
            // The face across arrives here with that edge; find the one with which it leaves.
            edge = std::ranges::find(first, last, across->end, &Edge::start);
        } while (edge != last && edge != first && cap.size() < 16);
        // Where three faces meet, as on a box, the cap is a single triangle; fewer than three
        // vertices make none.
        for (std::size_t i = 2; i < cap.size(); ++i) AddTriangle(cap[0], cap[i - 1], cap[i]);
        first = last;
    }
    return *this;
}

ModelBuilder& ModelBuilder::Box(const Vector3& place, const Vector3& size, float taper) {
    std::vector<Vector3> corners;
    for (int i = 0; i < 8; ++i) {
        // The bits of the number choose the corner: 1 for x, 2 for z, 4 for the top. Corner 5 is
        // right (0.5), at the top (1) and in front (-0.5).
        const Vector3 share((i & 1) - 0.5f, i >> 2, (i >> 1 & 1) - 0.5f);
        const float width = i >= 4 ? taper : 1;
        corners.push_back(place + share * size * Vector3(width, 1, width));
    }
    // Underside, top, then the sides at low z, high z, low x and high x.
    return Solid(corners,
                 {{0, 1, 3, 2}, {4, 6, 7, 5}, {0, 4, 5, 1}, {3, 7, 6, 2}, {2, 6, 4, 0}, {1, 5, 7, 3}});
}

ModelBuilder& ModelBuilder::GableRoof(const Vector3& place, const Vector3& size, float eaves) {
    // With a ridge as long as the roof, the two end slopes stand upright and become the gables.
    return HipRoof(place, size, 1, eaves);
}

// Corners 0 to 3 are the underside, 4 to 7 lie above them by the height of the eaves, 8 and 9 are
// the ends of the ridge. The height in size includes the eaves.
ModelBuilder& ModelBuilder::HipRoof(const Vector3& place, const Vector3& size, float ridge, float eaves) {
    const Vector3 half = size * 0.5f;
    std::vector<Vector3> corners;
    for (int i = 0; i < 8; ++i)
        corners.push_back(
            place + Vector3(i & 1 ? half.x : -half.x, i >= 4 ? eaves : 0, i >> 1 & 1 ? half.z : -half.z));
    // Half the ridge: a length of 2 and a share of 0.4 let it run from -0.4 to 0.4. It never
    // shrinks to a point, because Solid() divides by the length of its edges.
    const float end = std::max(half.x * ridge, 0.001f);
    corners.push_back(place + Vector3(-end, size.y, 0));
    corners.push_back(place + Vector3(end, size.y, 0));
    return Solid(corners, {{0, 1, 3, 2},
                           {0, 4, 5, 1},
                           {3, 7, 6, 2},
                           {2, 6, 4, 0},
                           {1, 5, 7, 3},
                           {4, 8, 9, 5},
                           {7, 9, 8, 6},
                           {6, 8, 4},
                           {5, 9, 7}});
}

// Makes two rings of vertices for each stretch of the outline and joins every ring to the one
// before. The strip between two stretches blends their normals and so forms the rounded edge.
ModelBuilder& ModelBuilder::Turned(const Vector3& place, std::span<const Vector2> outline, int sides) {
    sides = Sides(sides);
    // Each stretch of the outline has its own normal and ends a little before its corners.
    std::vector<std::pair<Vector2, Vector2>> rings;  // place and normal
    for (std::size_t i = 0; i + 1 < outline.size(); ++i) {
        const Vector2 along = outline[i + 1] - outline[i];
        const float length = glm::length(along);
        // Repeated points have no direction to divide by.
        if (length < 1e-6f) continue;
        // Points outwards for an outline that climbs, (0, 1) giving (1, 0), and upwards for one
        // that runs in to the axis. An outline from the top down would turn the surface inside
        // out.
        const Vector2 direction = along / length, normal(direction.y, -direction.x);
        const float rim = std::min(bevel, length * 0.3f);
        // The ends of the outline and points on the axis aren't pulled back, or a hole would be
        // left there.
        const bool startsOpen = i == 0 || outline[i].x < 1e-4f,
                   endsOpen = i + 2 == outline.size() || outline[i + 1].x < 1e-4f;
        rings.push_back({outline[i] + direction * (startsOpen ? 0 : rim), normal});
        rings.push_back({outline[i + 1] - direction * (endsOpen ? 0 : rim), normal});
    }
    std::uint32_t last = 0;
    for (std::size_t ring = 0; ring < rings.size(); ++ring) {
        const auto first = static_cast<std::uint32_t>(vertices.size());
        // One vertex more than there are sides: the last lies on the first, so the strips need no
        // wrapping around.
        for (int i = 0; i <= sides; ++i) {
            const float angle =
                2 * std::numbers::pi_v<float> * static_cast<float>(i) / static_cast<float>(sides);
            const Vector3 around(std::cos(angle), 0, std::sin(angle));
            AddVertex(place + around * rings[ring].first.x + Up * rings[ring].first.y,
                      around * rings[ring].second.x + Up * rings[ring].second.y);
        }
        for (std::uint32_t i = 0; ring > 0 && i < static_cast<std::uint32_t>(sides); ++i) {
            AddTriangle(last + i, last + i + 1, first + i + 1);
            AddTriangle(last + i, first + i + 1, first + i);
        }
        last = first;
    }
    return *this;
}

ModelBuilder& ModelBuilder::Cylinder(const Vector3& place, float radius, float height, float topRadius,
                                     int sides) {
    // A top radius of 0 stays as it is and gives a cone; the last stretch then has no length and
    // Turned() skips it.
    if (topRadius < 0) topRadius = radius;
    // Starts at the outer radius, so the underside stays open. With radius 0.5 and height 1 the
    // wall ends at 0.97 and the top begins at radius 0.47.
    const Vector2 outline[] = {{radius, 0}, {topRadius, height}, {0, height}};
    // Passes the sides on as wanted, since Turned() does the halving for coarse models; doing it
    // here too would halve them twice.
    return Turned(place, outline, sides);
}

ModelBuilder& ModelBuilder::Ball(const Vector3& place, const Vector3& size, int sides) {
    sides = Sides(sides);
    const int rows = std::max(sides / 2, 3);
    const auto first = static_cast<std::uint32_t>(vertices.size());
    for (int row = 0; row <= rows; ++row) {
        // From -90 degrees at the bottom to 90 at the top.
        const float tilt =
            std::numbers::pi_v<float> * (static_cast<float>(row) / static_cast<float>(rows) - 0.5f);
        for (int i = 0; i <= sides; ++i) {
            const float angle =
                2 * std::numbers::pi_v<float> * static_cast<float>(i) / static_cast<float>(sides);
            const Vector3 normal(std::cos(angle) * std::cos(tilt), std::sin(tilt),
                                 std::sin(angle) * std::cos(tilt));
            // Dividing by the size, where the place multiplies by it, keeps the normal upright on
            // the surface of a flattened ball. The lower limit allows a size of 0.
            AddVertex(place + Vector3(0, size.y / 2, 0) + normal * size * 0.5f,
                      normal / glm::max(size, Vector3(1e-4f)));
        }
    }
    const auto width = static_cast<std::uint32_t>(sides) + 1;
    for (std::uint32_t row = 0; row < static_cast<std::uint32_t>(rows); ++row) {
        for (std::uint32_t i = 0; i + 1 < width; ++i) {
            const std::uint32_t low = first + row * width + i, high = low + width;
            AddTriangle(low, high, high + 1);
            AddTriangle(low, high + 1, low + 1);
        }
    }
    return *this;
}

ModelBuilder& ModelBuilder::Dome(const Vector3& place, float radius, float height, int sides) {
    std::vector<Vector2> outline;
    for (int i = 0; i <= 5; ++i) {
        const float angle = std::numbers::pi_v<float> / 2 * static_cast<float>(i) / 5;
        outline.emplace_back(std::cos(angle) * radius, std::sin(angle) * height);
    }
    // The cosine of a rounded quarter turn isn't exactly 0; this closes the top in one point.
    outline.back().x = 0;
    return Turned(place, outline, sides);
}

ModelBuilder& ModelBuilder::Plate(const Vector3& place, const Vector2& size) {
    const auto first = static_cast<std::uint32_t>(vertices.size());
    for (const Vector2 corner :
         {Vector2(-0.5f, -0.5f), Vector2(-0.5f, 0.5f), Vector2(0.5f, 0.5f), Vector2(0.5f, -0.5f)}) {
        AddVertex(place + Vector3(corner.x * size.x, 0, corner.y * size.y), Up);
        // AddVertex() sets no texture coordinates; here they run from 0 to 1 across the plate.
        vertices.back().uv = corner + 0.5f;
    }
    AddTriangle(first, first + 1, first + 2);
    AddTriangle(first, first + 2, first + 3);
    return *this;
}

// Joins point i of each ring to point i of the ring before, so the points have to correspond as
// well as match in number.
ModelBuilder& ModelBuilder::Surface(std::span<const std::vector<SurfacePoint>> rings) {
    std::uint32_t last = 0;
    for (std::size_t ring = 0; ring < rings.size(); ++ring) {
        const auto first = static_cast<std::uint32_t>(vertices.size()),
                   count = static_cast<std::uint32_t>(rings[ring].size());
        for (const SurfacePoint& point : rings[ring]) AddVertex(point.position, point.normal);
        for (std::uint32_t i = 0; ring > 0 && i < count; ++i) {
            // The rings are closed without a doubled point: of eight points, the last joins the
            // first again.
            const std::uint32_t next = (i + 1) % count;
            AddTriangle(last + i, last + next, first + next);
            AddTriangle(last + i, first + next, first + i);
        }
        last = first;
    }
    return *this;
}

std::shared_ptr<Mesh> ModelBuilder::Build(std::string name, float groundShade) {
    for (Vertex& vertex : vertices) {
        // Measured from y = 0 after all placements, so shade depends on where a part ended up;
        // from 0.7 upwards there is none.
        const float height = std::clamp(vertex.position.y / 0.7f, 0.0f, 1.0f);
        // With a shade of 0.2, a wall at the ground keeps 0.8 of its light and a surface facing up
        // keeps 0.92.
        const float light =
            1 - groundShade * (1 - height) * (1 - height) * (1 - std::max(vertex.normal.y, 0.0f) * 0.6f);
        Color shade = vertex.color;
        // Blue loses only 70% as much, 0.86 where the others have 0.8, which cools the shade.
        // Alpha stays, as it holds the gloss.
        shade = {shade.r * light, shade.g * light, shade.b * (light * 0.7f + 0.3f), shade.a};
        vertex.color = shade;
    }
    auto mesh = std::make_shared<Mesh>(std::move(name), std::move(vertices), std::move(indices));
    // Moving from a vector doesn't promise to empty it. Afterwards the builder can start another
    // model, with its colour and bevel still set.
    vertices.clear();
    indices.clear();
    return mesh;
}

}  // namespace Velmora
