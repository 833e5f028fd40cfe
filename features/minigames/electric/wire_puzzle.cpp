/*
 * Keeps the board of tiles and works out where the power goes. The constructor lays out a level,
 * mirrored if asked, and ShuffleTiles scrambles it with ordinary slides. A slide swaps a tile with
 * a hole and recalculates the power from scratch, flooding from the batteries through touching
 * wires. That pass sets the lit flags that IsSolved reads and collects the open ends that spark.
 */
#include "features/minigames/electric/wire_puzzle.h"

#include <algorithm>
#include <map>

#include "engine/maths/random.h"

namespace Velmora {

using enum ElectricTileType;

namespace {

constexpr int ShuffleSlidesPerTile = 4;
constexpr int MostShuffleSlides = 500;  // some boards are solved however their tiles lie

}  // namespace

bool WirePuzzle::Tile::IsLit() const {
    return std::ranges::any_of(wires, &Wire::isLit);
}

WirePuzzle::WirePuzzle(const ElectricLevelData& level, bool isMirrored) {
    for (const ElectricTileData& data : level.grid) {
        // Mirrors the column and keeps the row: 7 becomes 7 - 2 + 5 = 10.
        const int cell = isMirrored ? data.index - 2 * (data.index % WIDTH) + WIDTH - 1 : data.index;
        const std::string code = isMirrored ? GetMirroredWireCode(data.wireCode) : data.wireCode;
        Tile& tile = tiles.at(cell) = {cell, data.tileType, code, WiresOfCode(code)};
        if (tile.wires.empty()) continue;
        // The code outranks the type in the level, so a bolted tile with "EL" is a bulb.
        if (code.starts_with('S')) tile.tileType = Start;
        if (code.starts_with('E')) tile.tileType = End;
    }
    Recalculate();
}

void WirePuzzle::ShuffleTiles(Random& random) {
    // An unsolved board stays as it is, since slides from it would give no known way to a
    // solution.
    if (!IsSolved()) return;
    const auto wanted = ShuffleSlidesPerTile * std::ranges::count(tiles, Movable, &Tile::tileType);
    std::map<int, int> cameFrom;  // by identity
    // Goes on past the wanted number while the board is still solved, up to the limit.
    for (int done = 0; done < MostShuffleSlides && (done < wanted || IsSolved()); ++done) {
        std::vector<Edge> onward, back;
        for (int cell = 0; cell < CellCount; ++cell) {
            for (const WireDirection direction : WireDirections) {
                const Edge move{cell, direction};
                if (!CanSlide(move)) continue;
                // A slide that takes a tile straight back to its last cell is used only when there
                // is no other.
                const auto last = cameFrom.find(tiles[cell].identity);
                (last != cameFrom.end() && last->second == Beyond(move) ? back : onward).push_back(move);
            }
        }
        const std::vector<Edge>& moves = onward.empty() ? back : onward;
        if (moves.empty()) return;
        const Edge move = moves[random.Range(0, static_cast<int>(moves.size()))];
        // Noted before the slide, which puts another tile in this cell.
        cameFrom[tiles[move.cell].identity] = move.cell;
        Slide(move);
    }
}

std::optional<int> WirePuzzle::Beyond(const Edge& edge) {
    const Vector2Int step(ScreenVectorOf(edge.direction));
    // Rows count downwards while north is up, hence the minus. Column and row are checked
    // separately, or cell 5 would have cell 6, the start of the next row, as its eastern
    // neighbour.
    const int column = edge.cell % WIDTH + step.x, row = edge.cell / WIDTH - step.y;
    if (column < 0 || column >= WIDTH || row < 0 || row >= HEIGHT) return {};
    return row * WIDTH + column;
}

bool WirePuzzle::CanSlide(const Edge& move) const {
    if (tiles[move.cell].tileType != Movable) return false;
    const std::optional<int> target = Beyond(move);
    return target && tiles[*target].tileType == Empty;
}

bool WirePuzzle::Slide(const Edge& move) {
    if (!CanSlide(move)) return false;
    // Whole tiles change places, so identity and wires travel along.
    std::swap(tiles[move.cell], tiles[*Beyond(move)]);
    Recalculate();
    return true;
}

bool WirePuzzle::IsSolved() const {
    return std::ranges::all_of(tiles, [](const Tile& tile) {
        // A board without bulbs counts as solved.
        return tile.tileType != End || std::ranges::all_of(tile.wires, &Wire::isLit);
    });
}

void WirePuzzle::Recalculate() {
    sparks.clear();
    for (Tile& tile : tiles) {
        // Batteries start lit and everything else dark, so no power is left over from the last
        // arrangement.
        for (Wire& wire : tile.wires) wire.isLit = tile.tileType == Start;
    }
    for (int cell = 0; cell < CellCount; ++cell) {
        if (tiles[cell].tileType != Start) continue;
        for (const Wire& wire : tiles[cell].wires) {
            StartSparks(cell, wire, 0);
            Flood(cell, wire);
        }
    }
}

Wire* WirePuzzle::GetAdjacentWire(const Edge& edge) {
    const std::optional<int> cell = Beyond(edge);
    if (!cell || tiles[*cell].tileType == Empty) return nullptr;
    for (Wire& wire : tiles[*cell].wires) {
        // Both wires must reach the shared border: an east end needs a neighbour with a west end.
        if (wire.Reaches(Opposite(edge.direction))) return &wire;
    }
    return nullptr;
}

void WirePuzzle::Flood(int cell, const Wire& wire) {
    for (const WireDirection direction : wire.entryPoints) {
        Wire* next = GetAdjacentWire({cell, direction});
        // Skipping lit wires also ends the recursion where wires form a loop.
        if (!next || next->isLit) continue;
        next->isLit = true;
        const int nextCell = *Beyond({cell, direction});
        StartSparks(nextCell, *next, 1);
        // Power stops at a bulb.
        if (tiles[nextCell].tileType != End) Flood(nextCell, *next);
    }
}

// Only where the power goes no further: a junction with one branch in use is quiet.
void WirePuzzle::StartSparks(int cell, const Wire& wire, std::size_t atConnections) {
    std::vector<Edge> open;
    for (const WireDirection direction : wire.entryPoints) {
        if (!GetAdjacentWire({cell, direction})) open.push_back({cell, direction});
    }
    // A battery's wire sparks with no connection, a reached wire with just the one that brought
    // the power. A ╬ with one neighbour sparks at three ends, with two neighbours at none.
    if (wire.entryPoints.size() - open.size() == atConnections)
        sparks.insert(sparks.end(), open.begin(), open.end());
}

}  // namespace Velmora
