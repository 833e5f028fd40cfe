#pragma once

#include <array>
#include <optional>
#include <vector>

#include "features/minigames/school/school_level_data.h"

namespace Velmora {

struct TopColorDescription {
    Colors color = Colors::NoColor;
    int lastIndex = 0;  // of the topmost portion
    int count = 0;      // portions of that colour in a row
};

// Filled from the bottom, without gaps.
struct TubeData {
    static constexpr int SECTION_MAX = 4;

    std::array<Colors, SECTION_MAX> sections{};

    TubeData() = default;
    explicit TubeData(const TubeParseData& tube)
        : sections{tube.color1, tube.color2, tube.color3, tube.color4} {}

    Colors operator[](int section) const { return sections.at(section); }
    auto operator<=>(const TubeData&) const = default;

    int GetNumberOfSectionsFilled() const;
    int EmptySections() const { return SECTION_MAX - GetNumberOfSectionsFilled(); }
    bool IsEmpty() const { return sections[0] == Colors::NoColor; }
    bool FilledWithSameColor() const { return TopColor().count == SECTION_MAX; }
    TopColorDescription TopColor() const;
    std::string ToString() const;
};

enum class PuzzleResultStates {
    TubeSelected,
    TubeUnselected,
    TubeAlreadyFilledOrEmpty,
    TopSectionColorsDoNotMatch,
    PouringValidated,
};

struct PuzzleResult {
    PuzzleResultStates states{};
    int target = 0;           // the tube that was touched
    int sectionsUpdated = 0;  // portions poured
    bool puzzleResolved = false;
};

// The rules: pour the top colour of one tube onto the same colour, or into an empty tube, until every tube is
// empty or full of one colour.
class WaterSortPuzzle {
public:
    static constexpr int NO_TUBE_SELECTED = -1;
    static constexpr int MAX_GENERATION_ATTEMPTS = 5;

    struct Move {
        int source, destination;
    };

    void GeneratePuzzle(const SchoolLevelData& levelData);
    // For developers: nothing ensures that it can be solved.
    void GenerateProceduralLevel(int totalTubesNumber, int numberOfEmptyTubes, int numberOfColorsToUse);

    PuzzleResult InteractWithTube(int tubeIndex);
    std::optional<Move> UndoLastAction();  // also drops the selection

    const std::vector<TubeData>& Tubes() const { return tubes; }
    int SelectedTube() const { return tubeSelectedIndex; }
    bool CanUndo() const { return !history.empty(); }
    bool IsResolved() const { return isResolved; }

    // Changes both tubes only when it returns PouringValidated.
    static PuzzleResultStates TryPourLiquid(TubeData& source, TubeData& destination);
    static bool AreSorted(const std::vector<TubeData>& tubes);

private:
    struct HistoryPage {
        Move move;
        TubeData sourceData, destinationData;  // before the pour
    };

    PuzzleResult Touch(int tubeIndex);

    std::vector<TubeData> tubes;
    std::vector<HistoryPage> history;
    int tubeSelectedIndex = NO_TUBE_SELECTED;
    bool isResolved = false;
};

}  // namespace Velmora
