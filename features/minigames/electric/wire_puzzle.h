#pragma once

#include <array>

#include "features/minigames/electric/electric_level_data.h"
#include "features/minigames/electric/wire.h"

namespace Velmora {

class Random;

// The rules: tiles slide into holes until power from the batteries reaches every bulb.
class WirePuzzle {
public:
    static constexpr int WIDTH = 6, HEIGHT = 4, CellCount = WIDTH * HEIGHT;

    struct Tile {
        int identity = 0;  // the cell in which the level has it
        ElectricTileType tileType = ElectricTileType::Empty;
        std::string wireCode;
        std::vector<Wire> wires;

        bool IsLit() const;
    };
    // A move, or an open end that sparks.
    struct Edge {
        int cell;
        WireDirection direction;

        bool operator==(const Edge&) const = default;
    };

    WirePuzzle() = default;
    WirePuzzle(const ElectricLevelData& level, bool isMirrored);

    // Scrambles a solved board, by slides only, so that there always is a way back.
    void ShuffleTiles(Random& random);

    const Tile& At(int cell) const { return tiles[cell]; }
    static std::optional<int> Beyond(const Edge& edge);  // none at the border
    bool CanSlide(const Edge& move) const;
    bool Slide(const Edge& move);

    bool IsSolved() const;
    const std::vector<Edge>& Sparks() const { return sparks; }

private:
    void Recalculate();
    Wire* GetAdjacentWire(const Edge& edge);
    void Flood(int cell, const Wire& wire);
    void StartSparks(int cell, const Wire& wire, std::size_t atConnections);

    std::array<Tile, CellCount> tiles;  // by cell
    std::vector<Edge> sparks;
};

}  // namespace Velmora
