#pragma once

#include <string>
#include <vector>

namespace Velmora {

// The rules of the sliding-car puzzle: vehicles move along their own line, and the player's car has to leave by
// the right edge.
class TransportMiniGameBoard {
public:
    static constexpr int MAP_SIZE = 6;
    static constexpr char PLAYER_VEHICLE_ID = 'A', EMPTY_SLOT = 'o';

    struct Vehicle {
        char id;
        int size;
        bool isVertical;
        int row, column;  // of its topmost or leftmost slot

        int Place() const { return isVertical ? row : column; }  // along its own line
    };
    // The first and the last place that a vehicle can reach.
    struct DragBounds {
        int least, most;
    };
    enum class Outcome { Stayed, Moved, Left };

    TransportMiniGameBoard() = default;
    explicit TransportMiniGameBoard(std::string mapData);  // 36 characters

    const std::string& Map() const { return map; }
    const std::vector<Vehicle>& Vehicles() const { return vehicles; }
    const Vehicle* Find(char id) const;

    // With a free way the player's car reaches two slots beyond the edge.
    DragBounds GetDragBounds(char id) const;
    // Ends a drag at a place within those bounds. A car that leaves keeps its slots.
    Outcome RegisterPlayerAction(char id, int place);
    bool CanRevert() const { return !playerActions.empty(); }
    void RevertLastPlayerAction();

private:
    struct PlayerAction {
        char movedVehicleId;
        int previousPlace;
    };

    void DiscoverVehicles();
    static int SlotOf(const Vehicle& vehicle, int place);
    void UpdateVehiclePositionInMap(char id, int place);

    std::string map;
    std::vector<Vehicle> vehicles;
    std::vector<PlayerAction> playerActions;
};

}  // namespace Velmora
