/*
 * Searches breadth first over whole map texts: a board reached by fewer moves is expanded earlier,
 * so the first way out that turns up is a shortest one.
 */
#include "features/minigames/transport/robot/transport_solver.h"

#include <deque>
#include <unordered_set>

namespace Velmora {

std::optional<std::vector<TransportMove>> SolveTransport(const std::string& map) {
    using Board = TransportMiniGameBoard;
    std::unordered_set<std::string> seen{map};
    std::deque<std::pair<std::string, std::vector<TransportMove>>> open{{map, {}}};
    for (; !open.empty(); open.pop_front()) {
        Board board(open.front().first);
        for (const Board::Vehicle& vehicle : std::vector(board.Vehicles())) {
            const auto [least, most] = board.GetDragBounds(vehicle.id);
            // The bounds hold for the whole loop, because each move is reverted before the next is
            // tried.
            for (int place = most; place >= least; --place) {
                const Board::Outcome outcome = board.RegisterPlayerAction(vehicle.id, place);
                // A stay records no action, so reverting here would take back nothing of this
                // board.
                if (outcome == Board::Outcome::Stayed) continue;
                // A car that leaves doesn't change the map, which is already in seen, so this
                // outcome has to be asked for separately.
                if (outcome == Board::Outcome::Left || seen.insert(board.Map()).second) {
                    std::vector<TransportMove> moves = open.front().second;
                    moves.push_back({vehicle.id, place});
                    if (outcome == Board::Outcome::Left) return moves;
                    open.emplace_back(board.Map(), std::move(moves));
                }
                board.RevertLastPlayerAction();
            }
        }
    }
    return std::nullopt;
}

}  // namespace Velmora
