#pragma once

#include <array>
#include <optional>

#include "features/minigames/waterworks/waterworks_level_data.h"

namespace Velmora {

class Random;

// In the order of a clockwise turn.
enum class PipeConnection { Down, Left, Up, Right };

PipeConnection GetRotatedConnection(PipeConnection connection, int quarterTurns);
std::vector<PipeConnection> OpeningsOf(PipeType pipeType, int rotationCount);

struct Pipe {
    int tile = 0;
    PipeType pipeType = PipeType::Elbow;  // never a cross: that is two straight pipes on one tile
    int rotationCount = 0, goalRotationCount = 0;

    // Where the water is.
    bool isFilled = false;
    std::optional<int> feeder;  // the pipe that it comes from
    PipeConnection inlet = PipeConnection::Down;
    std::vector<PipeConnection> leaks;

    std::vector<PipeConnection> OpeningDirections() const { return OpeningsOf(pipeType, rotationCount); }
    bool Opens(PipeConnection side) const;
    bool IsValid() const;
};

// The rules: pipes are turned until each lies as it was designed. The water only shows how far that has got.
class PipePuzzle {
public:
    static constexpr int WIDTH = 6, HEIGHT = 4, TileCount = WIDTH * HEIGHT;

    PipePuzzle() = default;
    PipePuzzle(const WaterworksLevelData& level, bool isMirrored);

    void ShufflePipes(int numberOfTiles, Random& random);

    const std::vector<Pipe>& Pipes() const { return pipes; }
    const std::vector<int>& PipesAtTile(int tile) const { return pipesOnTile[tile]; }
    bool HasRotatablePipe(int tile) const;
    bool RotatePipe(int tile);
    bool TestWinningCondition() const;

private:
    void GeneratePipe(WaterworksTileValue value, bool isMirrored);
    void RebuildPipeConnections();

    std::vector<Pipe> pipes;
    std::array<std::vector<int>, TileCount> pipesOnTile;
};

}  // namespace Velmora
