/*
 * Keeps the state of the puzzle and decides what each touch does: select, unselect, pour or
 * refuse. InteractWithTube lets Touch act and then checks the whole rack, so a level that starts
 * sorted is resolved by its first touch. Each pour leaves copies of both tubes in the history,
 * which UndoLastAction puts back from the latest to the earliest.
 */
#include "features/minigames/school/water_sort_puzzle.h"

#include "core/log/debug_tools.h"
#include "core/util/random_choice.h"
#include "engine/base/enum.h"

namespace Velmora {

int TubeData::GetNumberOfSectionsFilled() const {
    // Sections fill from the bottom without gaps, so this count is also the index of the first
    // free one.
    return SECTION_MAX - static_cast<int>(std::ranges::count(sections, Colors::NoColor));
}

TopColorDescription TubeData::TopColor() const {
    if (IsEmpty()) return {};
    const int last = GetNumberOfSectionsFilled() - 1;
    // The count runs down from the top while the colour stays the same, and stops at the bottom of
    // a one-coloured tube. Blue, Red, Red gives a last index of 2 and a count of 2.
    TopColorDescription top{.color = sections[last], .lastIndex = last};
    while (top.count <= last && sections[last - top.count] == top.color) ++top.count;
    return top;
}

std::string TubeData::ToString() const {
    return Format("<{0}, {1}, {2}, {3}>", EnumName(sections[0]), EnumName(sections[1]), EnumName(sections[2]),
                  EnumName(sections[3]));
}

void WaterSortPuzzle::GeneratePuzzle(const SchoolLevelData& levelData) {
    *this = {};
    for (const TubeParseData& tube : levelData.tubes) tubes.emplace_back(tube);
    // Adds the empty tubes that the level doesn't list: three in total with two listed leaves one
    // empty.
    tubes.resize(levelData.totalTubesNumber);
}

void WaterSortPuzzle::GenerateProceduralLevel(int totalTubesNumber, int numberOfEmptyTubes,
                                              int numberOfColorsToUse) {
    using enum Colors;
    *this = {};
    std::vector allColors{Red, Blue, Green, Orange, Purple, Grey, Yellow, LightBlue};
    // At least one tube is filled, even if as many empty ones are asked for as there are tubes.
    const int filled = std::min(std::max(1, totalTubesNumber - numberOfEmptyTubes), totalTubesNumber);
    for (int attempt = 1; attempt <= MAX_GENERATION_ATTEMPTS; ++attempt) {
        Shuffle(allColors);
        std::vector<Colors> pool;
        // Eight is the length of the colour list. Each chosen colour goes into the pool four
        // times, enough for one tube.
        for (int i = 0; i < std::clamp(numberOfColorsToUse, 2, 8); ++i)
            pool.insert(pool.end(), TubeData::SECTION_MAX, allColors[i]);
        Shuffle(pool);
        tubes.assign(totalTubesNumber, {});
        for (int i = 0; i < filled * TubeData::SECTION_MAX; ++i)
            tubes[i / TubeData::SECTION_MAX].sections[i % TubeData::SECTION_MAX] = pool[i % pool.size()];
        // A tube dealt in one colour would be finished before play, so the deal is repeated. If
        // all attempts fail, the last deal stays.
        if (std::ranges::none_of(tubes, &TubeData::FilledWithSameColor)) {
            DEV_LOG("Generation successful!");
            return;
        }
        DEV_LOG_WARNING("Generation ended up with a tube completely filled.");
        DEV_LOG(Format("Attempt number {0}/{1}. Try again generation.", attempt, MAX_GENERATION_ATTEMPTS));
    }
    DebugTools::LogError("Generation doesnt ended up well. Level will have filled tubes.");
}

PuzzleResult WaterSortPuzzle::InteractWithTube(int tubeIndex) {
    PuzzleResult result = Touch(tubeIndex);
    result.puzzleResolved = isResolved = AreSorted(tubes);
    return result;
}

PuzzleResult WaterSortPuzzle::Touch(int tubeIndex) {
    using enum PuzzleResultStates;
    // An index outside the rack throws here, before anything has changed.
    TubeData& touched = tubes.at(tubeIndex);
    if (tubeSelectedIndex == NO_TUBE_SELECTED) {
        if (touched.IsEmpty() || touched.FilledWithSameColor()) return {TubeAlreadyFilledOrEmpty, tubeIndex};
        tubeSelectedIndex = tubeIndex;
        return {TubeSelected, tubeIndex};
    }
    // Has to come before pouring, which would otherwise take the same tube as source and
    // destination.
    if (tubeSelectedIndex == tubeIndex) {
        tubeSelectedIndex = NO_TUBE_SELECTED;
        return {TubeUnselected, tubeIndex};
    }
    // Copied first because pouring changes both tubes in place. It enters the history just when
    // the pour succeeds; a refusal leaves the history and the selection as they were.
    const HistoryPage before{{tubeSelectedIndex, tubeIndex}, tubes[tubeSelectedIndex], touched};
    const PuzzleResultStates outcome = TryPourLiquid(tubes[tubeSelectedIndex], touched);
    if (outcome == TubeAlreadyFilledOrEmpty) DEV_LOG("No empty section in the tube: " + touched.ToString());
    if (outcome == TopSectionColorsDoNotMatch)
        DEV_LOG(Format("Top color don't match : {0}/{1}", before.sourceData.ToString(), touched.ToString()));
    if (outcome != PouringValidated) return {outcome, tubeIndex};
    history.push_back(before);
    tubeSelectedIndex = NO_TUBE_SELECTED;
    // The destination's free sections before, less those after, are the portions moved.
    return {outcome, tubeIndex, before.destinationData.EmptySections() - touched.EmptySections()};
}

PuzzleResultStates WaterSortPuzzle::TryPourLiquid(TubeData& source, TubeData& destination) {
    if (source.IsEmpty() || destination.EmptySections() == 0)
        return PuzzleResultStates::TubeAlreadyFilledOrEmpty;
    const TopColorDescription top = source.TopColor();
    if (!destination.IsEmpty() && destination.TopColor().color != top.color)
        return PuzzleResultStates::TopSectionColorsDoNotMatch;
    // Counted before the swaps, which would change it. Pouring Blue, Red, Red, Red onto Blue, Red
    // moves min(3, 2) = 2 portions: source 3 goes to destination 2, and source 2 to destination 3.
    // Each swap leaves the free section behind in the source.
    const int filled = destination.GetNumberOfSectionsFilled();
    const int portions = std::min(top.count, destination.EmptySections());
    for (int i = 0; i < portions; ++i)
        std::swap(destination.sections[filled + i], source.sections[top.lastIndex - i]);
    return PuzzleResultStates::PouringValidated;
}

bool WaterSortPuzzle::AreSorted(const std::vector<TubeData>& tubes) {
    return std::ranges::all_of(
        tubes, [](const TubeData& tube) { return tube.IsEmpty() || tube.FilledWithSameColor(); });
}

std::optional<WaterSortPuzzle::Move> WaterSortPuzzle::UndoLastAction() {
    // Done even when there is no pour to take back.
    tubeSelectedIndex = NO_TUBE_SELECTED;
    if (history.empty()) return std::nullopt;
    const HistoryPage page = history.back();
    history.pop_back();
    // Whole tubes can be put back because later pours have already been undone.
    tubes[page.move.source] = page.sourceData;
    tubes[page.move.destination] = page.destinationData;
    return page.move;
}

}  // namespace Velmora
