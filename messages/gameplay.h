#pragma once

#include <memory>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"

namespace Velmora {

class GameEntity;

// Switches what touching the city does. The GameplayService offers these to its providers; screens listen to
// the same broadcasts. See also building_placement.h, building_selection.h, properties.h and need_shortcut.h.
struct GameplayMessage : BroadcastMessage {
    using BaseOnly = GameplayMessage;
};

// Where the player came from to place or select a building.
enum class BuildUxViewSource { Map, Shortcut, BuildMenu, BuildingSelection };

// What menus and tutorials allow the player to do in the city.
struct EnableBuildingInteractions : GameplayMessage {};
struct DisableBuildingInteractions : GameplayMessage {};
struct EnablePropertyInteractions : GameplayMessage {};
struct DisablePropertyInteractions : GameplayMessage {};
struct EnableBuildingSwitch : GameplayMessage {};
struct DisableBuildingSwitch : GameplayMessage {};
struct EnableEnterBuildingPlacement : GameplayMessage {};
struct DisableEnterBuildingPlacement : GameplayMessage {};
struct RestoreBuildingSelectionExit : GameplayMessage {};
struct DisableTemporaryBuildingSelectionExit : GameplayMessage {};
struct RestrictBuildingMovement : GameplayMessage {
    UniqueId propertyId;  // empty: the plot that the building is over
};
struct DisableBuildingMovementRestriction : GameplayMessage {};
// The one thing that a tutorial lets the player tap.
struct EnableInputMessage : GameplayMessage {
    UniqueId uniqueId;
};
struct TutorialSkipped : GameplayMessage {};
struct ShowPlacementArrows : BroadcastMessage {};
struct HidePlacementArrows : BroadcastMessage {};

// The player tapped the marker of a feature that is still locked.
struct FeatureLockedViewEnter : DirectMessage {
    std::shared_ptr<GameEntity> featureEntity;
};
struct FeatureLockedViewExit : DirectMessage {};

}  // namespace Velmora
