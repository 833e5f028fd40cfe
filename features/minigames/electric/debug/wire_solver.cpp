/*
 * Finds slides that solve a wire puzzle by searching for a way to bring each wired tile to its
 * home cell. The board is reduced to a string with one character a cell, which is cheap to compare
 * and hash. WayHome runs a greedy best-first search over such strings, and SolveWires replays its
 * moves on a copy of the puzzle.
 */
#include "features/minigames/electric/debug/wire_solver.h"

#include <algorithm>
#include <queue>
#include <unordered_set>

namespace Velmora {

namespace {

using Move = WirePuzzle::Edge;
using Arrangement = std::string;  // for each cell the home of its wired tile, or one of these:
// These codes must not fall below CellCount, since DistanceFromHome takes any smaller value for a
// home cell.
constexpr char Hole = 'h', Blank = 'b', Fixed = 'f';

constexpr std::size_t MostNodes = 200'000;
constexpr int Greed = 3;  // a way is wanted, not the shortest

struct Node {
    Arrangement cells;
    int parent, slides;
    Move move;
};

Arrangement ArrangementOf(const WirePuzzle& puzzle) {
    Arrangement cells(WirePuzzle::CellCount, Fixed);
    for (int cell = 0; cell < WirePuzzle::CellCount; ++cell) {
        const WirePuzzle::Tile& tile = puzzle.At(cell);
        if (tile.tileType == ElectricTileType::Empty) cells[cell] = Hole;
        // Blanks share one code, so arrangements that differ only by swapped blanks count as the
        // same.
        if (tile.tileType == ElectricTileType::Movable)
            cells[cell] = tile.wires.empty() ? Blank : static_cast<char>(tile.identity);
    }
    return cells;
}

int DistanceFromHome(const Arrangement& cells) {
    constexpr int Width = WirePuzzle::WIDTH;
    int sum = 0;
    for (int cell = 0; cell < WirePuzzle::CellCount; ++cell) {
        const int home = cells[cell];
        // A tile two columns and one row from home adds 3.
        if (home < WirePuzzle::CellCount)
            sum += std::abs(home % Width - cell % Width) + std::abs(home / Width - cell / Width);
    }
    return sum;
}

std::vector<Move> WayHome(const Arrangement& start) {
    std::vector<Node> nodes{{start, -1, 0, {}}};
    std::unordered_set<Arrangement> seen{start};
    std::priority_queue<std::pair<int, int>> open;  // the negated cost, and the node
    open.emplace(0, 0);
    while (!open.empty() && nodes.size() < MostNodes) {
        const int index = open.top().second;
        open.pop();
        // A copy, because the push_back below may reallocate nodes.
        const Node node = nodes[index];
        if (DistanceFromHome(node.cells) == 0) {
            std::vector<Move> moves;
            // Walks back to the start at index 0 and puts each move in front, so the result runs
            // forwards.
            for (int i = index; i > 0; i = nodes[i].parent) moves.insert(moves.begin(), nodes[i].move);
            return moves;
        }
        for (int cell = 0; cell < WirePuzzle::CellCount; ++cell) {
            if (node.cells[cell] == Hole || node.cells[cell] == Fixed) continue;
            for (const WireDirection direction : WireDirections) {
                const std::optional<int> target = WirePuzzle::Beyond({cell, direction});
                if (!target || node.cells[*target] != Hole) continue;
                Arrangement next = node.cells;
                std::swap(next[cell], next[*target]);
                if (!seen.insert(next).second) continue;
                // The queue yields the largest pair first, hence the minus: 4 slides and distance
                // 5 give -4 - 3 * 5 = -19. It must precede the push_back, as the size is the new
                // node's index and next is moved from there.
                open.emplace(-node.slides - Greed * DistanceFromHome(next), static_cast<int>(nodes.size()));
                nodes.push_back({std::move(next), index, node.slides + 1, {cell, direction}});
            }
        }
    }
    // Also empty when the start is already home, so SolveWires asks the puzzle itself.
    return {};
}

}  // namespace

std::optional<std::vector<Move>> SolveWires(WirePuzzle puzzle) {
    std::vector<Move> made;
    for (const Move& move : WayHome(ArrangementOf(puzzle))) {
        // The wires may connect before every tile is home, and the remaining moves are then
        // dropped.
        if (puzzle.IsSolved()) break;
        puzzle.Slide(move);
        made.push_back(move);
    }
    if (!puzzle.IsSolved()) return {};
    return made;
}

}  // namespace Velmora
