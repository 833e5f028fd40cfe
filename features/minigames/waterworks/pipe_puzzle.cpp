/*
 * Holds the rules of the pipe puzzle. The constructor lays the pipes in their solved rotation,
 * ShufflePipes turns some away from it and RotatePipe turns one at a time. Each of these ends in
 * RebuildPipeConnections, which works out afresh where the water gets to and leaks, so that state
 * fits the rotations. Winning depends on the rotations alone. Pipes are never removed or
 * reordered, so their indices can serve as links.
 */
#include "features/minigames/waterworks/pipe_puzzle.h"

#include <algorithm>

#include "core/util/random_choice.h"

namespace Velmora {

using enum PipeType;

namespace {

using Side = PipeConnection;

std::optional<int> NeighborOf(int tile, Side side) {
    const int column = tile / PipePuzzle::HEIGHT + (side == Side::Right) - (side == Side::Left);
    const int row = tile % PipePuzzle::HEIGHT + (side == Side::Down) - (side == Side::Up);
    // Column and row are checked apart, since tile numbers run on from one column to the next:
    // above tile 4 is nothing, not tile 3.
    if (column < 0 || column >= PipePuzzle::WIDTH || row < 0 || row >= PipePuzzle::HEIGHT) return {};
    return column * PipePuzzle::HEIGHT + row;
}

// Swaps the columns and keeps the row: tile 5, in column 1, becomes tile 17, in column 4.
int GetMirroredIndex(int tile) {
    return (PipePuzzle::WIDTH - 1 - tile / PipePuzzle::HEIGHT) * PipePuzzle::HEIGHT +
           tile % PipePuzzle::HEIGHT;
}

// The rotation whose openings are the mirror image. An elbow at 0 opens left and down; mirrored it
// opens right and down, which is 3. A straight pipe looks the same either way.
int GetMirroredRotationCount(PipeType pipeType, int count) {
    if (pipeType == Elbow) return 3 - count;
    if (pipeType == T_Shaped || pipeType == End) return (6 - count) % 4;
    if (pipeType == Start) return (4 - count) % 4;
    return count;
}

}  // namespace

PipeConnection GetRotatedConnection(PipeConnection connection, int quarterTurns) {
    // The mask wraps round after Right: 3 + 1 gives 0, Down.
    return static_cast<PipeConnection>((static_cast<int>(connection) + quarterTurns) & 3);
}

std::vector<PipeConnection> OpeningsOf(PipeType pipeType, int rotationCount) {
    std::vector<Side> sides;
    switch (pipeType) {
        case Elbow:
            sides = {Side::Left, Side::Down};
            break;
        case Straight:
            sides = {Side::Up, Side::Down};
            break;
        case T_Shaped:
            sides = {Side::Down, Side::Up, Side::Left};
            break;
        case Start:
            sides = {Side::Down};
            break;
        case End:
            sides = {Side::Left};
            break;
        case Cross:
            break;
    }
    for (Side& side : sides) side = GetRotatedConnection(side, rotationCount);
    return sides;
}

bool Pipe::Opens(PipeConnection side) const {
    return std::ranges::count(OpeningDirections(), side) > 0;
}

bool Pipe::IsValid() const {
    // A straight pipe looks the same after a half turn, so 1 fits a goal of 3; for an elbow it
    // does not. The remainder may be negative, which does not matter when compared with 0.
    return (rotationCount - goalRotationCount) % (pipeType == Straight ? 2 : 4) == 0;
}

PipePuzzle::PipePuzzle(const WaterworksLevelData& level, bool isMirrored) {
    for (const WaterworksTileValue& value : level.waterworksTileValues) {
        if (value.pipeType == Cross) {
            // One upright and one across. Two pipes on a tile keep their water apart and also make
            // the tile impossible to turn.
            for (const int count : {0, 1}) GeneratePipe({value.tileIndex, Straight, count}, isMirrored);
        } else {
            GeneratePipe(value, isMirrored);
        }
    }
    RebuildPipeConnections();
}

void PipePuzzle::GeneratePipe(WaterworksTileValue value, bool isMirrored) {
    if (isMirrored) {
        value.tileIndex = GetMirroredIndex(value.tileIndex);
        value.rotationCount = GetMirroredRotationCount(value.pipeType, value.rotationCount);
    }
    // The size before the pipe is added is its index. A tile number outside the grid throws here.
    pipesOnTile.at(value.tileIndex).push_back(static_cast<int>(pipes.size()));
    pipes.push_back({value.tileIndex, value.pipeType, value.rotationCount, value.rotationCount});
}

void PipePuzzle::ShufflePipes(int numberOfTiles, Random& random) {
    std::vector<Pipe*> candidates;
    for (Pipe& pipe : pipes) {
        if (HasRotatablePipe(pipe.tile)) candidates.push_back(&pipe);
    }
    Shuffle(random, candidates);
    for (int i = 0; i < numberOfTiles && i < std::ssize(candidates); ++i) {
        Pipe& pipe = *candidates[i];
        // Never a full turn, and for a straight pipe never a half turn, so each chosen pipe leaves
        // its goal. This holds only for pipes that are still solved; a second shuffle could turn
        // some back.
        pipe.rotationCount = (pipe.rotationCount + (pipe.pipeType == Straight ? 1 : random.Range(1, 4))) % 4;
    }
    RebuildPipeConnections();
}

bool PipePuzzle::HasRotatablePipe(int tile) const {
    if (pipesOnTile[tile].size() != 1) return false;
    const PipeType pipeType = pipes[pipesOnTile[tile].front()].pipeType;
    return pipeType != Start && pipeType != End;
}

bool PipePuzzle::RotatePipe(int tile) {
    if (!HasRotatablePipe(tile)) return false;
    Pipe& pipe = pipes[pipesOnTile[tile].front()];
    pipe.rotationCount = (pipe.rotationCount + 1) % 4;
    RebuildPipeConnections();
    return true;
}

bool PipePuzzle::TestWinningCondition() const {
    return std::ranges::all_of(pipes, &Pipe::IsValid);
}

// Searches breadth first from the tanks. Everything is reset beforehand, because a turn can also
// cut pipes off.
void PipePuzzle::RebuildPipeConnections() {
    std::vector<int> queue;
    for (int index = 0; index < std::ssize(pipes); ++index) {
        Pipe& pipe = pipes[index];
        pipe.isFilled = pipe.pipeType == Start;
        pipe.feeder.reset();
        pipe.leaks.clear();
        if (pipe.isFilled) queue.push_back(index);
    }
    for (std::size_t next = 0; next < queue.size(); ++next) {
        Pipe& pipe = pipes[queue[next]];
        for (const Side side : pipe.OpeningDirections()) {
            const Side facing = GetRotatedConnection(side, 2);
            const std::optional<int> tile = NeighborOf(pipe.tile, side);
            bool isJoined = false;
            for (const int index : tile ? pipesOnTile[*tile] : std::vector<int>()) {
                Pipe& neighbor = pipes[index];
                if (!neighbor.Opens(facing)) continue;
                // Set before asking whether the neighbour is filled, so that the side towards the
                // feeder, or a loop, is not taken for a leak.
                isJoined = true;
                // The first pipe to arrive stays the feeder. Following feeders therefore leads
                // back to a tank and never in a circle, which the board needs to run the water.
                if (std::exchange(neighbor.isFilled, true)) continue;
                neighbor.feeder = queue[next];
                neighbor.inlet = facing;
                queue.push_back(index);
            }
            // Open to the edge, an empty tile or a closed side. Dry pipes are not searched and so
            // have no leaks.
            if (!isJoined) pipe.leaks.push_back(side);
        }
    }
}

}  // namespace Velmora
