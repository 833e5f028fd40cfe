/*
 * Holds the table of wire codes and the geometry of the four directions. A code is looked up for
 * the edges that its pieces join and for its mirror image, and callers get fresh, unlit wires from
 * it. Directions convert to vectors with y upwards, and drags convert back to directions.
 */
#include "features/minigames/electric/wire.h"

#include <algorithm>
#include <map>

namespace Velmora {

using enum WireDirection;

namespace {

struct WireShape {
    std::string mirrored;
    // Edges in one piece share power; ╗╚ has two separate pieces, while ╬ is one piece with four
    // edges.
    std::vector<std::vector<WireDirection>> pieces;
};

const WireShape* FindShape(const std::string& wireCode) {
    static const std::map<std::string, WireShape> shapes{
        {"SR", {"SL", {{E}}}},
        {"SL", {"SR", {{W}}}},
        {"SU", {"SU", {{N}}}},
        {"SD", {"SD", {{S}}}},
        {"ER", {"EL", {{E}}}},
        {"EL", {"ER", {{W}}}},
        {"EU", {"EU", {{N}}}},
        {"ED", {"ED", {{S}}}},
        {"═", {"═", {{E, W}}}},
        {"║", {"║", {{N, S}}}},
        {"╗", {"╔", {{S, W}}}},
        {"╝", {"╚", {{N, W}}}},
        {"╔", {"╗", {{S, E}}}},
        {"╚", {"╝", {{N, E}}}},
        {"╗╚", {"╝╔", {{S, W}, {N, E}}}},
        {"╝╔", {"╗╚", {{N, W}, {S, E}}}},
        {"╬", {"╬", {{N, S, E, W}}}},
    };
    const auto found = shapes.find(wireCode);
    return found == shapes.end() ? nullptr : &found->second;
}

}  // namespace

WireDirection Opposite(WireDirection direction) {
    // Relies on the order N, S, E, W: flipping the lowest bit swaps 0 with 1 and 2 with 3.
    return static_cast<WireDirection>(static_cast<int>(direction) ^ 1);
}

Vector2 ScreenVectorOf(WireDirection direction) {
    return Vector2((direction == E) - (direction == W), (direction == N) - (direction == S));
}

std::optional<WireDirection> GetDragDirection(const Vector2& drag, float threshold) {
    const Vector2 reach = glm::abs(drag);
    // Equal reaches also cover a drag of zero length, which a threshold of 0 would let through.
    if (glm::length(drag) < threshold || reach.x == reach.y) return {};
    if (reach.x > reach.y) return drag.x < 0 ? W : E;
    return drag.y < 0 ? S : N;
}

bool Wire::Reaches(WireDirection edge) const {
    return std::ranges::count(entryPoints, edge) > 0;
}

std::vector<Wire> WiresOfCode(const std::string& wireCode) {
    std::vector<Wire> wires;
    if (const WireShape* shape = FindShape(wireCode)) {
        for (const std::vector<WireDirection>& edges : shape->pieces) wires.push_back({edges});
    }
    return wires;
}

std::string GetMirroredWireCode(const std::string& wireCode) {
    const WireShape* shape = FindShape(wireCode);
    // An unknown code is kept as it is.
    return shape ? shape->mirrored : wireCode;
}

}  // namespace Velmora
