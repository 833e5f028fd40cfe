#pragma once

#include <functional>
#include <memory>

#include "engine/base/ref.h"
#include "messages/gameplay.h"

namespace Velmora {

class SceneObject;
class WorldBuildingInstance;
class WorldProperty;

// Puts a building into the player's hand: a new one from its card, or one that stands in the city.
struct BuildingPlacementEnter : GameplayMessage {
    std::shared_ptr<GameEntity> buildingEntity;
    Ref<SceneObject> buildingSceneObject;  // none for a new building
    bool placeThroughDrag = false;         // it follows a finger that is down already
    BuildUxViewSource enterBuildingPlacementSource = BuildUxViewSource::Map;
    bool moveBuildingAtCenter = false;
    Ref<WorldProperty> lot;  // that it is meant for; none for wherever it fits

    bool IsNewBuilding() const { return !buildingSceneObject; }
};

// Puts it down, and pays for its card if that is still to be done.
struct BuildingPlacementPlaceAttempt : GameplayMessage {
    std::function<void()> attemptSucceeded;
};
struct BuildingPlacementRotate : GameplayMessage {};
struct BuildingPlacementSwitchBuildings : GameplayMessage {
    Ref<WorldBuildingInstance> buildingInstance;
};

enum class ExitPlacementSource { None, Cancel, Place, Remove };

struct BuildingPlacementExit : GameplayMessage {
    ExitPlacementSource exitPlacementSource = ExitPlacementSource::None;
    std::shared_ptr<GameEntity> buildingAffected;
    bool returnToMenu = false;
};

// What placement reports.
struct BuildingPlacementEdited : BroadcastMessage {
    Ref<WorldBuildingInstance> instanceEdited;
};
struct BuildingPlacementBuildingFailed : GameplayMessage {};
struct BuildingPlacementBuildingPlaced : GameplayMessage {};
struct BuildingPlacementExitToMenu : GameplayMessage {};

// The buttons around the building give way while it is dragged.
struct HideBuildingPlacementUI : BroadcastMessage {
    bool skipFadeOut = false;
};
struct ShowBuildingPlacementUI : BroadcastMessage {};

}  // namespace Velmora
