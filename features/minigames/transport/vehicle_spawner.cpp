/*
 * Builds a display object for each vehicle of a board and converts between slots and screen
 * positions. SpawnVehicles replaces the old displays, picks the pictures and ends by placing the
 * vehicles. ShowPlaces, PlaceOf and SetPlace then work on the displays found by id, so they need a
 * spawn with that id first.
 */
#include "features/minigames/transport/vehicle_spawner.h"

#include "engine/assets/template.h"
#include "engine/base/format.h"
#include "engine/maths/random.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

void VehicleSpawner::SpawnVehicles(const TransportMiniGameBoard& board) {
    // The map is emptied before the old objects go, so an id used again starts with a new entry.
    for (const auto& [id, vehicle] : std::exchange(vehicleInstances, {})) vehicle->Object().Destroy();
    for (const TransportMiniGameBoard::Vehicle& vehicle : board.Vehicles()) {
        SceneObject& object = Instantiate(*vehicleTemplate, &spawnOrigin->Object());
        object.SetName(std::string("Vehicle") + vehicle.id);
        object.SetActive(true);
        // The pivot is half a slot from the left end: 0.5 / 2 = 0.25 of a two-slot vehicle. A turn
        // about it keeps the first slot in place, so ShowPlaces needs no case for direction.
        object.GetRect()->SetPivot({0.5f / vehicle.size, 0.5f});
        object.GetRect()->SetSize(SlotSize() * Vector2(vehicle.size, 1));
        object.GetTransform().SetLocalAngles({0, 0, vehicle.isVertical ? -90 : 0});
        VehicleDisplay& display = *(vehicleInstances[vehicle.id] = object.Get<VehicleDisplay>());
        display.vehicleId = vehicle.id;
        display.isVertical = vehicle.isVertical;
        SetVehicleIcon(display, vehicle.size);
    }
    ShowPlaces(board);
}

void VehicleSpawner::SetVehicleIcon(VehicleDisplay& vehicle, int size) {
    // The player's car returns before the counters, so it uses up none of the other pictures.
    if (vehicle.vehicleId == TransportMiniGameBoard::PLAYER_VEHICLE_ID)
        return vehicle.vehicleIcon->SetSprite(playerVehicleSprite);
    const std::vector<Sprite>& sprites = size == 3 ? threeByOneVehicleSprites : twoByOneVehicleSprites;
    std::size_t& count = size == 3 ? threeByOneVehicleCount : twoByOneVehicleCount;
    if (sprites.empty()) return;
    // The pictures go round in turn: with three sprites a count of 4 gives sprite 1, and the count
    // becomes 5.
    vehicle.vehicleIcon->SetSprite(sprites[count++ % sprites.size()]);
    vehicle.vehicleIcon->GetTransform().SetLocalScale({SharedRandom().Range(0, 2) == 0 ? 1 : -1, 1, 1});
}

void VehicleSpawner::ShowPlaces(const TransportMiniGameBoard& board) {
    for (const TransportMiniGameBoard::Vehicle& vehicle : board.Vehicles())
        GetVehicleDisplay(vehicle.id)
            .Object()
            .GetRect()
            ->SetAnchoredPosition(SlotSize() * Vector2(vehicle.column, -vehicle.row));
}

VehicleDisplay& VehicleSpawner::GetVehicleDisplay(char id) const {
    if (!vehicleInstances.contains(id))
        throw ArgumentError(Format("[VehicleSpawner] Vehicle Id {0} not registered.", std::string(1, id)));
    return *vehicleInstances.at(id);
}

// Undoes SetPlace: with slots 100 wide, an x of 250 gives place 2.5. A vertical vehicle negates y,
// since rows grow downwards.
float VehicleSpawner::PlaceOf(char id) const {
    const VehicleDisplay& vehicle = GetVehicleDisplay(id);
    const Vector2 slots = vehicle.Object().GetRect()->AnchoredPosition() / SlotSize();
    return vehicle.isVertical ? -slots.y : slots.x;
}

// Only the coordinate along the vehicle's line changes, so it stays in its row or column. The
// place isn't clamped here, so limits are up to the caller.
void VehicleSpawner::SetPlace(char id, float place) {
    const VehicleDisplay& vehicle = GetVehicleDisplay(id);
    UiRect& rect = *vehicle.Object().GetRect();
    const Vector2 now = rect.AnchoredPosition();
    rect.SetAnchoredPosition(vehicle.isVertical ? Vector2(now.x, -place * SlotSize().y)
                                                : Vector2(place * SlotSize().x, now.y));
}

void VehicleSpawner::Describe(Description& spawner) {
    using Self = VehicleSpawner;
    spawner.Add<&Self::spawnOrigin, &Self::vehicleTemplate, &Self::playerVehicleSprite,
                &Self::twoByOneVehicleSprites, &Self::threeByOneVehicleSprites>();
}

}  // namespace Velmora
