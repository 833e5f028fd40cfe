/*
 * Searches for a list of pours that sorts the tubes, expanding the most promising position first.
 * Each position carries its own moves, so the first sorted one taken from the queue holds the
 * answer. Positions that differ only in the order of their tubes are tried once.
 */
#include "features/minigames/school/robot/water_sort_solver.h"

#include <map>
#include <set>

namespace Velmora {

namespace {

struct Position {
    std::vector<TubeData> tubes;
    std::vector<WaterSortPuzzle::Move> moves;
};

// A pour joins at most two runs of a colour.
int CountRuns(const std::vector<TubeData>& tubes) {
    int runs = 0;
    for (const TubeData& tube : tubes) {
        for (int i = 0; i < tube.GetNumberOfSectionsFilled(); ++i) runs += i == 0 || tube[i] != tube[i - 1];
    }
    return runs;
}

}  // namespace

std::optional<std::vector<WaterSortPuzzle::Move>> SolveWaterSort(const std::vector<TubeData>& tubes) {
    std::multimap<int, Position> open{{0, {tubes, {}}}};
    std::set<std::vector<TubeData>> seen;  // whatever the order of the tubes
    const int count = static_cast<int>(tubes.size());
    while (!open.empty()) {
        const Position position = std::move(open.extract(open.begin()).mapped());
        if (WaterSortPuzzle::AreSorted(position.tubes)) return position.moves;
        for (int from = 0; from < count; ++from) {
            if (position.tubes[from].FilledWithSameColor()) continue;
            for (int to = 0; to < count; ++to) {
                // Copies, because a valid pour changes both tubes and the position is still needed
                // for the other pairs.
                TubeData source = position.tubes[from], destination = position.tubes[to];
                if (from == to || WaterSortPuzzle::TryPourLiquid(source, destination) !=
                                      PuzzleResultStates::PouringValidated)
                    continue;
                Position next = position;
                next.tubes[from] = source;
                next.tubes[to] = destination;
                next.moves.push_back({from, to});
                // Only the key for the seen set is sorted; the position keeps its order, since the
                // moves refer to tubes by index.
                std::vector<TubeData> sorted = next.tubes;
                std::ranges::sort(sorted);
                // Four moves and five runs cost 4 + 3 * 5 = 19. A pour that joins two runs lowers
                // the cost by 2, and one that merely shifts a run raises it by 1.
                const int cost = static_cast<int>(next.moves.size()) + 3 * CountRuns(next.tubes);
                if (seen.insert(std::move(sorted)).second) open.emplace(cost, std::move(next));
            }
        }
    }
    return std::nullopt;
}

}  // namespace Velmora
