/*
 * Keeps the lines of the puzzle and applies the finger's actions to them. Press picks a line,
 * MoveTo extends, shortens or cuts, and Lift lets go. While a line is held it has at least one
 * point, which MoveTo relies on when it reads the last one. Cells needn't all be covered for the
 * puzzle to be solved.
 */
#include "features/minigames/police_station/route_puzzle.h"

#include <algorithm>

#include "core/log/debug_tools.h"

namespace Velmora {

bool RoutePuzzle::Line::HasPointOnPosition(const LevelPoint& cell) const {
    return std::ranges::count(points, cell) > 0;
}

void RoutePuzzle::Line::EraseFrom(const LevelPoint& cell) {
    const std::ptrdiff_t left = std::ranges::find(points, cell) - points.begin();
    if (left == std::ssize(points)) return;
    DEV_LOG(Format("EraseAllSegmentsAfterCoordinates ({0}, {1}) for line Colored {2}", cell.x, cell.y,
                   EnumName(color)));
    while (std::ssize(points) > left) {
        points.pop_back();
        // After the pop, the size is both the index just erased and the number of points left.
        DEV_LOG(Format("Erasing segment at index {0} for line Colored {1} / Number of nodes left: {0}",
                       points.size(), EnumName(color)));
    }
}

RoutePuzzle::RoutePuzzle(const PoliceStationLevelData& level) : size(level.Size()) {
    for (const auto& [start, end] : level.startAndEndPointCoordinates) lines.push_back({start, end});
}

bool RoutePuzzle::Contains(const LevelPoint& cell) const {
    return cell.x >= 0 && cell.x < size.x && cell.y >= 0 && cell.y < size.y;
}

std::optional<int> RoutePuzzle::EndpointAt(const LevelPoint& cell) const {
    for (int i = 0; i < std::ssize(lines); ++i) {
        if (lines[i].goal1 == cell || lines[i].goal2 == cell) return i;
    }
    return {};
}

std::optional<int> RoutePuzzle::LineAt(const LevelPoint& cell) const {
    for (int i = 0; i < std::ssize(lines); ++i) {
        if (lines[i].HasPointOnPosition(cell)) return i;
    }
    return {};
}

bool RoutePuzzle::IsSolved() const {
    return std::ranges::all_of(lines, &Line::IsCompleted);
}

// An endpoint goes before a line lying on the cell. Pressing the goal that the line hasn't reached
// starts it anew from there; pressing a cell of the line erases from that cell on and puts the
// cell back, so the line ends under the finger.
bool RoutePuzzle::Press(const LevelPoint& cell) {
    hoveredTileCoordinates = cell;
    drawnLine = EndpointAt(cell) ? EndpointAt(cell) : LineAt(cell);
    if (!drawnLine) return false;
    Line& line = lines[*drawnLine];
    if (!line.HasPointOnPosition(cell)) line.points.clear();
    line.EraseFrom(cell);
    line.points.push_back(cell);
    return true;
}

RoutePuzzle::Step RoutePuzzle::MoveTo(const LevelPoint& cell) {
    // The cell is remembered even if the move then fails, so a finger resting on a foreign
    // endpoint is refused once and not at every movement.
    if (!drawnLine || std::exchange(hoveredTileCoordinates, cell) == cell || !Contains(cell)) return {};
    if (EndpointAt(cell).value_or(*drawnLine) != *drawnLine) return {.isRefused = true};
    Line& line = lines[*drawnLine];
    const LevelPoint last = line.points.back();
    // Only the four direct neighbours count: from (0, 1), a move to (1, 2) has distance 2 and adds
    // nothing.
    if (std::abs(cell.x - last.x) + std::abs(cell.y - last.y) != 1) return {};

    // Going back shortens: with (0, 1), (1, 1), (2, 1), a move to (1, 1) leaves just (0, 1), and
    // the push below restores (1, 1).
    line.EraseFrom(cell);
    // Before any cut: a finger that overshoots its goal must not harm the line next door.
    if (line.IsCompleted()) return {};
    // The held line no longer has this cell, so a line found here is another one. Its goals were
    // refused above, so the cut leaves it at least its first point.
    Step step{.isExtended = true, .cutLine = LineAt(cell)};
    if (step.cutLine) lines[*step.cutLine].EraseFrom(cell);
    line.points.push_back(cell);
    if (line.IsCompleted()) step.completedLine = drawnLine;
    // Letting go here keeps the rest of the drag from spoiling the solution. It must follow the
    // copy of drawnLine into the step.
    if (IsSolved()) Lift();
    return step;
}

void RoutePuzzle::ResetCurrentLevel() {
    // Comes first so that no emptied line stays held.
    Lift();
    for (Line& line : lines) line.points.clear();
}

}  // namespace Velmora
