#pragma once

#include <memory>

#include "engine/base/ref.h"
#include "engine/maths/vector.h"
#include "messages/gameplay.h"

namespace Velmora {

class SceneObject;

struct BuildingSelectionEnter : GameplayMessage {
    std::shared_ptr<GameEntity> buildingEntity;
    Ref<SceneObject> buildingSceneObject;
    BuildUxViewSource enterBuildingPlacementSource = BuildUxViewSource::Map;
};

struct BuildingSelectionExit : GameplayMessage {
    bool jumpingToBuildingPlacement = false;  // the selected building goes into the player's hand
};

// Sent in every frame in which a finger rests on a building long enough to show the ring.
struct BuildingTouchHoldVisual : GameplayMessage {
    float fillRatio = 0;
    Vector2 position{0, 0};  // on the screen
};

}  // namespace Velmora
