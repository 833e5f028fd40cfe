#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/ref.h"
#include "messages/gameplay.h"

namespace Velmora {

class SceneObject;

// Opens the panel of a plot.
struct PropertyGridSelectionEnter : GameplayMessage {
    std::shared_ptr<GameEntity> targetEntity;
    Ref<SceneObject> targetObject;  // carries the WorldProperty
    bool fromPropertyMenu = false;
};
struct PropertyGridSelectionExit : GameplayMessage {};

struct PropertyWorldCardSelection : GameplayMessage {
    Ref<SceneObject> propertyCardSceneObject;
};

// Buys a plot with its cards.
struct TryToUnlockPropertyFromWorld : DirectMessage {
    std::shared_ptr<GameEntity> cardEntity;
    std::uint64_t cardAmountPrice = 0;
    std::string failureKey;  // the text to show when the player can't pay; none shows nothing
};

// To the PropertiesService: selects another plot and flies the camera there.
struct SelectNextProperty : DirectMessage {
    std::shared_ptr<GameEntity> propertyEntity;  // the one shown now
};
struct SelectPreviousProperty : DirectMessage {
    std::shared_ptr<GameEntity> propertyEntity;
};
struct SelectNextRentedProperty : DirectMessage {
    std::shared_ptr<GameEntity> propertyEntity;
    UniqueId propertyToIncludeFilter;
    UniqueId propertyToExcludeFilter;
};
struct SelectPreviousRentedProperty : DirectMessage {
    std::shared_ptr<GameEntity> propertyEntity;
    UniqueId propertyToIncludeFilter;
    UniqueId propertyToExcludeFilter;
};
struct SelectFirstProperty : DirectMessage {};
struct SelectClosestProperty : DirectMessage {};  // to the middle of the screen
struct SelectFirstUtility : DirectMessage {};
struct SelectClosestUtility : DirectMessage {};

// Whether the HUD's buttons select the first plot or the closest one.
struct TogglePropertySelectionMode : BroadcastMessage {};

}  // namespace Velmora
