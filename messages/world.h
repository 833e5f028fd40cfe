#pragma once

#include <memory>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"
#include "engine/base/ref.h"

namespace Velmora {

class GameEntity;
class SceneObject;
class WorldBuildingInstance;
class WorldCity;
class WorldProperty;

// Questions to the GameWorldService. A request for a city waits until that city is loaded; one for a building
// or a plot that isn't there gets no response.

struct WorldCityResponse : ResponseMessage {
    Ref<WorldCity> worldCity;
};
struct WorldCityRequest : RequestMessageFor<WorldCityResponse> {
    UniqueId cityId;
};
// Without an id it means the city that the player is in.
struct MainWorldCityRequest : WorldCityRequest {};

struct GetWorldBuildingInstanceResponse : ResponseMessage {
    Ref<WorldBuildingInstance> buildingInstance;
};
struct GetWorldBuildingInstanceRequest : RequestMessageFor<GetWorldBuildingInstanceResponse> {
    std::shared_ptr<GameEntity> buildingEntity;
};
struct GetWorldBuildingInstanceByIdRequest : RequestMessageFor<GetWorldBuildingInstanceResponse> {
    UniqueId buildingUniqueId;
};

struct GetWorldPropertyInstanceResponse : ResponseMessage {
    Ref<WorldProperty> propertyInstance;
};
struct GetWorldPropertyInstanceRequest : RequestMessageFor<GetWorldPropertyInstanceResponse> {
    std::shared_ptr<GameEntity> propertyEntity;
};

// What happens in the city.

struct PropertyWasPurchased : BroadcastMessage {
    UniqueId uniqueId;
};
// A building came to the plot or left it.
struct PropertyContentHasChanged : DirectMessage {
    UniqueId cityId;
    UniqueId propertyId;
};
// How many buildings the city was loaded with.
struct BuildingCountDirect : DirectMessage {
    int buildingCount = 0;
};

// The building in the player's hand came onto a plot, or left it: then these are empty.
struct BuildingOverGrid : BroadcastMessage {
    Ref<SceneObject> gridSceneObject;
};
struct BuildingOverProperty : BroadcastMessage {
    Ref<WorldProperty> worldProperty;
};
struct BuildingMovedOnGrid : BroadcastMessage {};

struct WorldBuildingMessage : BroadcastMessage {
    using BaseOnly = WorldBuildingMessage;

    Ref<WorldBuildingInstance> worldBuilding;
    UniqueId cityId;
    UniqueId propertyId;
    UniqueId buildingId;
    Ref<SceneObject> sceneObject;
};
struct BuildingWasRegistered : WorldBuildingMessage {};
struct BuildingWasUnregistered : WorldBuildingMessage {};

}  // namespace Velmora
