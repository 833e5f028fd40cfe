#include "features/minigames/police_station/robot/route_solver.h"

#include <algorithm>
#include <queue>

namespace Velmora {

namespace {

using Route = std::vector<LevelPoint>;

constexpr int MostRounds = 1000;

// Each line in turn takes its cheapest way. A cell costs more while another line uses it, and a little more for
// good whenever that was so at the end of a round, until the line that has a choice gives way.
class Negotiation {
public:
    explicit Negotiation(const RoutePuzzle& puzzle)
        : puzzle(puzzle), users(puzzle.Size().x * puzzle.Size().y), quarrels(users.size()) {}

    std::optional<std::vector<Route>> Run() {
        std::vector<Route> routes(puzzle.Lines().size());
        for (int round = 0; round < MostRounds; ++round) {
            for (int line = 0; line < std::ssize(routes); ++line) {
                for (const LevelPoint& cell : routes[line]) --users[IndexOf(cell)];
                routes[line] = CheapestWay(line);
                if (routes[line].empty()) return {};
                for (const LevelPoint& cell : routes[line]) ++users[IndexOf(cell)];
            }
            if (std::ranges::max(users) <= 1) return routes;
            for (std::size_t i = 0; i < users.size(); ++i) quarrels[i] += users[i] > 1;
        }
        return {};
    }

private:
    int IndexOf(const LevelPoint& cell) const { return cell.y * puzzle.Size().x + cell.x; }
    LevelPoint CellOf(int index) const { return {index % puzzle.Size().x, index / puzzle.Size().x}; }

    // Searches backwards, so that the way reads forwards.
    Route CheapestWay(int line) const {
        const int first = IndexOf(puzzle.Lines()[line].goal1), last = IndexOf(puzzle.Lines()[line].goal2);
        std::vector<int> next(users.size(), -1);
        std::priority_queue<std::pair<int, int>> open;  // the negated cost, and the cell
        open.emplace(0, next[last] = last);
        while (!open.empty() && next[first] < 0) {
            const auto [cost, from] = open.top();
            open.pop();
            const auto [x, y] = CellOf(from);
            for (const LevelPoint& cell : Route{{x + 1, y}, {x - 1, y}, {x, y + 1}, {x, y - 1}}) {
                if (!puzzle.Contains(cell) || puzzle.EndpointAt(cell).value_or(line) != line) continue;
                const int index = IndexOf(cell);
                if (next[index] >= 0) continue;
                next[index] = from;
                open.emplace(cost - (1 + quarrels[index]) * (1 + 2 * users[index]), index);
            }
        }
        if (next[first] < 0) return {};
        Route route{CellOf(first)};
        for (int index = first; index != last; index = next[index]) route.push_back(CellOf(next[index]));
        return route;
    }

    const RoutePuzzle& puzzle;
    std::vector<int> users, quarrels;  // by cell
};

}  // namespace

std::optional<std::vector<Route>> SolveRoutes(const RoutePuzzle& puzzle) {
    return Negotiation(puzzle).Run();
}

}  // namespace Velmora
