/*
 * Keeps the board in two forms that have to agree: the map text and the list of vehicles with
 * their places. The constructor derives the vehicles from the map, and later
 * UpdateVehiclePositionInMap changes both together. A move is clamped to the free way and recorded
 * with the place it came from; a revert goes back to the place in the last record.
 */
#include "features/minigames/transport/transport_board.h"

namespace Velmora {

namespace {
constexpr int BeyondTheEdge = 2;
}  // namespace

TransportMiniGameBoard::TransportMiniGameBoard(std::string mapData) : map(std::move(mapData)) {
    if (map.size() != MAP_SIZE * MAP_SIZE) throw ArgumentError("A board has 36 slots");
    DiscoverVehicles();
}

void TransportMiniGameBoard::DiscoverVehicles() {
    for (int slot = 0; slot < MAP_SIZE * MAP_SIZE; ++slot) {
        const char id = map[slot];
        if (id == EMPTY_SLOT || Find(id)) continue;
        const int row = slot / MAP_SIZE;
        // The scan goes row by row, so the first slot met is the topmost or leftmost one. The same
        // letter right below makes the vehicle vertical; a single slot counts as horizontal.
        Vehicle vehicle{id, 1, row + 1 < MAP_SIZE && map[slot + MAP_SIZE] == id, row, slot % MAP_SIZE};
        while (vehicle.Place() + vehicle.size < MAP_SIZE &&
               map[SlotOf(vehicle, vehicle.Place() + vehicle.size)] == id)
            ++vehicle.size;
        vehicles.push_back(vehicle);
    }
}

const TransportMiniGameBoard::Vehicle* TransportMiniGameBoard::Find(char id) const {
    const auto found = std::ranges::find(vehicles, id, &Vehicle::id);
    return found == vehicles.end() ? nullptr : &*found;
}

int TransportMiniGameBoard::SlotOf(const Vehicle& vehicle, int place) {
    return vehicle.isVertical ? place * MAP_SIZE + vehicle.column : vehicle.row * MAP_SIZE + place;
}

TransportMiniGameBoard::DragBounds TransportMiniGameBoard::GetDragBounds(char id) const {
    const Vehicle& vehicle = *Find(id);
    const auto isFree = [&](int place) {
        return place >= 0 && place < MAP_SIZE && map[SlotOf(vehicle, place)] == EMPTY_SLOT;
    };
    // For a player's car of size 2 at place 0 with slot 3 of its row taken, most is 1. In a free
    // row it gets to 4, which touches the edge, and so to 6.
    DragBounds bounds{vehicle.Place(), vehicle.Place()};
    while (isFree(bounds.least - 1)) --bounds.least;
    while (isFree(bounds.most + vehicle.size)) ++bounds.most;
    if (id == PLAYER_VEHICLE_ID && bounds.most + vehicle.size == MAP_SIZE) bounds.most += BeyondTheEdge;
    return bounds;
}

TransportMiniGameBoard::Outcome TransportMiniGameBoard::RegisterPlayerAction(char id, int place) {
    const DragBounds bounds = GetDragBounds(id);
    const int previous = Find(id)->Place();
    place = std::clamp(place, bounds.least, bounds.most);
    if (place == previous) return Outcome::Stayed;
    playerActions.push_back({id, previous});
    // A car of size 2 has 4 as its last place on the board, so 5 and 6 both count as out.
    if (id == PLAYER_VEHICLE_ID && place >= MAP_SIZE - 1) return Outcome::Left;
    UpdateVehiclePositionInMap(id, place);
    return Outcome::Moved;
}

void TransportMiniGameBoard::RevertLastPlayerAction() {
    if (playerActions.empty()) return;
    // The old place is free again, since later moves have been taken back first.
    UpdateVehiclePositionInMap(playerActions.back().movedVehicleId, playerActions.back().previousPlace);
    playerActions.pop_back();
}

void TransportMiniGameBoard::UpdateVehiclePositionInMap(char id, int place) {
    Vehicle& vehicle = *std::ranges::find(vehicles, id, &Vehicle::id);
    // The old slots are emptied before the new ones are written, since both can overlap when a
    // vehicle moves by less than its length.
    std::ranges::replace(map, id, EMPTY_SLOT);
    (vehicle.isVertical ? vehicle.row : vehicle.column) = place;
    for (int i = 0; i < vehicle.size; ++i) map[SlotOf(vehicle, place + i)] = id;
}

}  // namespace Velmora
