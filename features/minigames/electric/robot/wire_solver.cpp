/*
 * Finds slides that bring the movable tiles of a scrambled puzzle back to the cells they have in
 * the level. The puzzle is reduced to a string with one character per cell, and a best-first
 * search over such strings is led by an estimate of how far the tiles are from home. The way it
 * finds is replayed on a copy of the puzzle, which decides whether the bulbs are lit.
 */
#include "features/minigames/electric/robot/wire_solver.h"

#include <algorithm>
#include <map>
#include <queue>
#include <unordered_set>

namespace Velmora {

namespace {

using Move = WirePuzzle::Edge;
using Arrangement = std::string;  // for each cell the number of its wire code, or one of these:
constexpr char Hole = 'h', Blank = 'b', Fixed = 'f';

constexpr std::size_t MostNodes = 200'000;
constexpr int Greed = 2;  // a way is wanted, not the shortest

struct Node {
    Arrangement cells;
    int parent, slides;
    Move move;
};

// Tiles with the same wires can take each other's places.
struct Task {
    Arrangement start = Arrangement(WirePuzzle::CellCount, Fixed);
    std::vector<std::vector<int>> homes;  // by the number of the wire code
};

Task TaskOf(const WirePuzzle& puzzle) {
    Task task;
    std::map<std::string, char> numbers;
    for (int cell = 0; cell < WirePuzzle::CellCount; ++cell) {
        const WirePuzzle::Tile& tile = puzzle.At(cell);
        if (tile.tileType == ElectricTileType::Empty) task.start[cell] = Hole;
        if (tile.tileType != ElectricTileType::Movable) continue;
        // A movable tile without wires may end up anywhere, so it keeps this mark and gets no
        // home.
        task.start[cell] = Blank;
        if (tile.wires.empty()) continue;
        // The size is taken before the insertion, so codes count up from 0: tiles ═, ║, ═ get 0,
        // 1, 0, and homes[0] lists both ═ tiles.
        task.start[cell] = numbers.try_emplace(tile.wireCode, numbers.size()).first->second;
        task.homes.resize(numbers.size());
        task.homes[task.start[cell]].push_back(tile.identity);
    }
    return task;
}

// From each cell to each other, around the fixed tiles.
using Distances = std::array<std::array<int, WirePuzzle::CellCount>, WirePuzzle::CellCount>;

Distances DistancesIn(const Arrangement& cells) {
    Distances distances{};
    for (int from = 0; from < WirePuzzle::CellCount; ++from) {
        std::vector<int> reached{from};
        for (std::size_t i = 0; i < reached.size(); ++i) {
            for (const WireDirection direction : WireDirections) {
                const std::optional<int> next = WirePuzzle::Beyond({reached[i], direction});
                // Movable tiles count as passable here. The list of reached cells is also the
                // queue, so nearer cells are expanded first.
                if (!next || cells[*next] == Fixed || std::ranges::count(reached, *next) > 0) continue;
                distances[from][*next] = distances[from][reached[i]] + 1;
                reached.push_back(*next);
            }
        }
    }
    return distances;
}

// From each tile to its nearest home, and from each home to its nearest tile.
int DistanceFromHome(const Arrangement& cells, const Task& task, const Distances& distances) {
    std::array<int, WirePuzzle::CellCount> toTile;
    toTile.fill(WirePuzzle::CellCount);
    int sum = 0;
    for (int cell = 0; cell < WirePuzzle::CellCount; ++cell) {
        // The three marks are letters, far above the at most 24 code numbers, so this skips them.
        if (cells[cell] >= std::ssize(task.homes)) continue;
        int toHome = WirePuzzle::CellCount;
        for (const int home : task.homes[cells[cell]]) {
            toHome = std::min(toHome, distances[cell][home]);
            toTile[home] = std::min(toTile[home], distances[cell][home]);
        }
        sum += toHome;
    }
    // Cells that are no home still hold CellCount and add nothing. With homes 7 and 11 on an open
    // board and tiles on 7 and 8, the first sum is only 1; home 11 adds 3.
    for (const int distance : toTile) sum += distance < WirePuzzle::CellCount ? distance : 0;
    return sum;
}

std::vector<Move> WayHome(const Task& task) {
    const Arrangement& start = task.start;
    const Distances distances = DistancesIn(start);
    std::vector<Node> nodes{{start, -1, 0, {}}};
    std::unordered_set<Arrangement> seen{start};
    std::priority_queue<std::pair<int, int>> open;  // the negated cost, and the node
    open.emplace(0, 0);
    while (!open.empty() && nodes.size() < MostNodes) {
        const int index = open.top().second;
        open.pop();
        // A copy, because the push_back below can move the nodes in memory.
        const Node node = nodes[index];
        if (DistanceFromHome(node.cells, task, distances) == 0) {
            std::vector<Move> moves;
            // Walks back to node 0, which is the start and has no move of its own.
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
                // The queue pops the largest value, so costs are negated: 3 slides so far and a
                // distance of 5 give -13. Among equals the newest node comes first.
                open.emplace(-node.slides - Greed * DistanceFromHome(next, task, distances),
                             static_cast<int>(nodes.size()));
                nodes.push_back({std::move(next), index, node.slides + 1, {cell, direction}});
            }
        }
    }
    return {};
}

}  // namespace

std::optional<std::vector<Move>> SolveWires(WirePuzzle puzzle) {
    std::vector<Move> made;
    for (const Move& move : WayHome(TaskOf(puzzle))) {
        // The bulbs can light up before the last tile is home.
        if (puzzle.IsSolved()) break;
        puzzle.Slide(move);
        made.push_back(move);
    }
    // Also catches a search that gave up, since WayHome then returns no moves, just as it does for
    // a start that is already home.
    if (!puzzle.IsSolved()) return {};
    return made;
}

}  // namespace Velmora
