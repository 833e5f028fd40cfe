#pragma once

#include <map>

#include "engine/ui/image.h"
#include "engine/ui/ui_rect.h"
#include "features/minigames/transport/transport_board.h"

namespace Velmora {

// One vehicle on the screen. Its pivot lies in the middle of its first slot.
class VehicleDisplay : public Component {
public:
    char vehicleId = 0;
    bool isVertical = false;
    Ref<Image> vehicleIcon;

    static void Describe(Description& vehicle) { vehicle.Add<&VehicleDisplay::vehicleIcon>(); }
};

// Shows the vehicles of a board. Places are counted in slots, and may lie between two while a finger drags.
class VehicleSpawner : public Component {
public:
    void SpawnVehicles(const TransportMiniGameBoard& board);
    void ShowPlaces(const TransportMiniGameBoard& board);

    VehicleDisplay& GetVehicleDisplay(char id) const;
    float PlaceOf(char id) const;
    void SetPlace(char id, float place);
    UiRect& Origin() const { return *spawnOrigin; }
    Vector2 SlotSize() const { return spawnOrigin->Size(); }

    static void Describe(Description& spawner);

private:
    void SetVehicleIcon(VehicleDisplay& vehicle, int size);

    Ref<UiRect> spawnOrigin;  // the top left slot
    Ref<SceneObject> vehicleTemplate;
    Sprite playerVehicleSprite;
    std::vector<Sprite> twoByOneVehicleSprites, threeByOneVehicleSprites;
    std::map<char, Ref<VehicleDisplay>> vehicleInstances;
    // Never reset, so the next game goes on with the next pictures.
    std::size_t twoByOneVehicleCount = 0, threeByOneVehicleCount = 0;
};

}  // namespace Velmora
