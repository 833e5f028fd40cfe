/*
 * Checks a level of the vehicle puzzle and lists the fields that its data fills. Problem returns
 * the first fault as text, and an empty text means that the level can be played.
 */
#include "features/minigames/transport/transport_level_data.h"

#include "features/minigames/core/level_reading.h"
#include "features/minigames/transport/transport_board.h"

namespace Velmora {

std::string TransportLevelData::Problem() const {
    using Board = TransportMiniGameBoard;
    constexpr int Slots = Board::MAP_SIZE * Board::MAP_SIZE;
    if (gridData.size() != Slots) return OutOfRange("the length of gridData", gridData.size(), Slots, Slots);
    const Board board(gridData);
    for (const Board::Vehicle& vehicle : board.Vehicles()) {
        // The board's size must match the count over the whole grid. If the board finds three
        // slots of B but the grid holds four, 4 differs from 3 and the level is refused.
        if (vehicle.size < 2 || vehicle.size > 3 || std::ranges::count(gridData, vehicle.id) != vehicle.size)
            return "a vehicle isn't two or three slots in a line";
    }
    const Board::Vehicle* player = board.Find(Board::PLAYER_VEHICLE_ID);
    // The null test stands first because the other two read through the pointer.
    if (!player || player->isVertical || player->size != 2)
        return "the player's car isn't two slots in a row";
    return OutOfRange("countdownDuration", countdownDuration, 1, LongestLevelSeconds);
}

void TransportLevelData::Describe(Description& level) {
    using Self = TransportLevelData;
    level.Add<&Self::levelName, &Self::levelId, &Self::difficulty, &Self::gridData,
              &Self::countdownDuration>();
}

}  // namespace Velmora
