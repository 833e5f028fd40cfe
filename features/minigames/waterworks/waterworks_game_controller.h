/*
 * Ties together the save, the level choice and the controller of the timed pipe game. The
 * controller holds the generator and the puzzle by value, but reaches the board through a Ref that
 * Describe registers, so Board() must not be called before that reference is filled.
 */
#pragma once

#include "features/minigames/core/base_minigame_facade.h"
#include "features/minigames/kit/timed_game_controller.h"
#include "features/minigames/waterworks/pipe_board.h"

namespace Velmora {

class WaterworksMinigameSave : public BasicMinigameSave {
public:
    static constexpr std::uint64_t LastPlayedLevelMirrored = 2;  // a flag

    std::uint32_t FormatVersion() const override { return 2; }

protected:
    void Upgrade(std::uint32_t previousVersion, std::uint32_t nextVersion) override;
};

class WaterworksMinigameFacade : public MinigameFacadeFor<WaterworksMinigameSave> {};

// May pick the same level twice in a row: its pipes are spun anew.
class WaterworksLevelGenerator : public LevelDataGenerator<WaterworksLevelData> {
    int ChooseAmong(std::vector<int> candidates) override;
    std::string LevelLabel() const override;
};

class WaterworksGameController : public TimedGameController {
public:
    WaterworksLevelGenerator& Levels() override { return levels; }
    const PipePuzzle& Puzzle() const { return puzzle; }
    PipeBoard& Board() const { return *gameGrid; }

    static void Describe(Description& game);

private:
    double BuildLevel() override;
    void OnInitialized() override;
    void OnTick(double seconds) override;

    Ref<PipeBoard> gameGrid;

    WaterworksLevelGenerator levels;
    // Assigned anew by each BuildLevel. A reference taken from Puzzle() stays valid across that
    // and then shows the new level.
    PipePuzzle puzzle;
};

}  // namespace Velmora
