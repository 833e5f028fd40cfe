#pragma once

#include <optional>

#include "features/minigames/kit/color_settings.h"
#include "features/minigames/police_station/police_station_level_data.h"

namespace Velmora {

// The rules: each pair of endpoints is joined by a line, and no two lines share a cell.
class RoutePuzzle {
public:
    struct Line {
        LevelPoint goal1, goal2;
        std::vector<LevelPoint> points;  // from either goal, in the order of drawing
        Colors color = Colors::NoColor;  // for the log

        bool HasPointOnPosition(const LevelPoint& cell) const;
        bool IsCompleted() const { return HasPointOnPosition(goal1) && HasPointOnPosition(goal2); }
        void EraseFrom(const LevelPoint& cell);  // the cell, and all that was drawn after it
    };
    // What a move of the finger did.
    struct Step {
        bool isRefused = false;  // by the endpoint of another line
        bool isExtended = false;
        std::optional<int> cutLine, completedLine;
    };

    RoutePuzzle() = default;
    explicit RoutePuzzle(const PoliceStationLevelData& level);

    const LevelPoint& Size() const { return size; }
    bool Contains(const LevelPoint& cell) const;
    const std::vector<Line>& Lines() const { return lines; }
    void SetColor(int line, Colors color) { lines.at(line).color = color; }
    std::optional<int> EndpointAt(const LevelPoint& cell) const;
    std::optional<int> DrawnLine() const { return drawnLine; }
    bool IsSolved() const;

    bool Press(const LevelPoint& cell);  // whether it picked up a line
    Step MoveTo(const LevelPoint& cell);
    void Lift() { drawnLine.reset(); }
    void ResetCurrentLevel();

private:
    std::optional<int> LineAt(const LevelPoint& cell) const;

    LevelPoint size;
    std::vector<Line> lines;
    std::optional<int> drawnLine;
    LevelPoint hoveredTileCoordinates;
};

}  // namespace Velmora
