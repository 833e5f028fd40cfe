/*
 * Chooses which level is played next from levels that a subclass parses. Initialize takes in the
 * difficulty, configuration and levels; GenerateLevel then settles index and mirroring, using up
 * forced values. Unless it's a first or forced level, Candidates narrows the choice by difficulty
 * and ChooseAmong avoids a repeat where it can.
 */
#include "features/minigames/core/level_data_generator.h"

#include "core/log/debug_tools.h"
#include "core/util/random_choice.h"
#include "engine/scene/json.h"
#include "features/minigames/core/minigame_facade.h"

namespace Velmora {

void LevelChooser::Initialize(MinigameFacade& facade, std::string_view fallbackLevels) {
    currentDifficulty = static_cast<Difficulties>(facade.GetMinigameDifficulty());
    // Cleared and read before the levels, since ReadAndReport logs its uniqueId with each problem.
    gameConfig = {};
    if (const std::string json = facade.GetMinigameConfiguration(); !json.empty())
        Guard("reading the configuration of a mini-game", [&] { ReadJson(json, gameConfig); });
    const std::string levels = facade.GetMinigameLevelData();
    ReadAndReport(levels.empty() ? fallbackLevels : std::string_view(levels));
}

void LevelChooser::Initialize(std::string_view levels, MinigameConfig config) {
    gameConfig = std::move(config);
    ReadAndReport(levels);
    if (LevelCount() > 0) currentDifficulty = DifficultyOf(0);
}

void LevelChooser::ReadAndReport(std::string_view levels) {
    for (const std::string& problem : Read(levels))
        DebugTools::LogError("{0} ({1})", problem, gameConfig.uniqueId);
}

void LevelChooser::SetForcedLevelToNext() {
    // Wraps around: of 5 levels, 0 follows 4. Without levels the remainder would divide by zero.
    forcedLevelIndex = LevelCount() > 0 ? (lastIndex + 1) % LevelCount() : lastIndex + 1;
}

void LevelChooser::GenerateLevel() {
    // Drawn even if a mirror is forced, so the shared random sequence moves on alike.
    const bool drawn = SharedRandom().Range(0, 2) == 1;
    isMirrored = std::exchange(forcedMirror, std::nullopt).value_or(drawn);
    isFirstPlaythrough = lastIndex == NoLevelIndex;
    // Used up even on a first playthrough, which ignores it. The default of -1 fails the range
    // check below.
    const int forced = std::exchange(forcedLevelIndex, std::nullopt).value_or(NoLevelIndex);
    if (isFirstPlaythrough)
        lastIndex = EasiestLevel;
    else if (forced >= 0 && forced < LevelCount())
        lastIndex = forced;
    else
        lastIndex = ChooseAmong(Candidates());
}

// A difficulty without levels borrows those of the nearest one, the easier first.
std::vector<int> LevelChooser::Candidates() const {
    const int wanted = std::clamp(static_cast<int>(currentDifficulty), 0, 2);
    // With 1 wanted, levels of 1 are tried, then those of 0, then those of 2.
    for (const int offset : {0, -1, 1, -2, 2}) {
        std::vector<int> candidates;
        for (int i = 0; i < LevelCount(); ++i) {
            if (static_cast<int>(DifficultyOf(i)) == wanted + offset) candidates.push_back(i);
        }
        if (!candidates.empty()) return candidates;
        if (offset == 0)
            DebugTools::LogError("Could not find levels with a difficulty of {0}",
                                 EnumName(currentDifficulty));
    }
    throw StateError("There is no level to choose");
}

int LevelChooser::ChooseAmong(std::vector<int> candidates) {
    // From 2, 5 and 7 after a 5, the choice is between 2 and 7; a sole candidate is repeated.
    if (std::ranges::count(candidates, lastIndex) == 0)
        DEV_LOG(Format("Last level index invalid. index:{0} / level count: {1}", lastIndex, LevelCount()));
    else if (candidates.size() > 1)
        std::erase(candidates, lastIndex);
    return RandomSelect(candidates);
}

}  // namespace Velmora
