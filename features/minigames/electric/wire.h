#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/maths/vector.h"

namespace Velmora {

enum class WireDirection { N, S, E, W };
inline constexpr WireDirection WireDirections[] = {WireDirection::N, WireDirection::S, WireDirection::E,
                                                   WireDirection::W};

WireDirection Opposite(WireDirection direction);
Vector2 ScreenVectorOf(WireDirection direction);  // north is up
// None for a drag that is shorter than the threshold, or exactly diagonal.
std::optional<WireDirection> GetDragDirection(const Vector2& drag, float threshold);

// One piece on a tile.
struct Wire {
    std::vector<WireDirection> entryPoints;  // the edges that it reaches
    bool isLit = false;

    bool Reaches(WireDirection edge) const;
};

// A code is a piece's shape, such as "╗", or a battery's or bulb's contact: "SR", "EU". An unknown one has no pieces.
std::vector<Wire> WiresOfCode(const std::string& wireCode);
std::string GetMirroredWireCode(const std::string& wireCode);

}  // namespace Velmora
