#include "world/gameplay/building_input_layer.h"

#include "core/messaging/message_service.h"
#include "engine/scene/scene_object.h"
#include "messages/dialogs.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_property.h"

namespace Velmora {

// What stands behind the sign of a lot isn't what the player taps. A building in the hand always is.
bool BuildingInputLayer::Claims(const Vector2& position, const RaycastInfo& hits) const {
    const RaycastHit& sign = hits[LayerUtils::LAYER_PROPERTYCARD];
    const RaycastHit& building = hits[LayerUtils::LAYER_BUILDING];
    if (hits[LayerUtils::LAYER_BUILDING_GHOST]) return true;
    return building && !(sign && sign.distance < building.distance);
}

Ref<WorldBuildingInstance> BuildingAt(const RaycastHit& hit) {
    return hit ? hit.collider->Object().GetAbove<WorldBuildingInstance>() : nullptr;
}

void ShowLockedBuilding(const WorldBuildingInstance& building) {
    Bus().Send(ShowPreplacedBuildingPopup{.cardEntity = building.Entity(),
                                          .propertyEntity = building.Property()->Entity()});
}

}  // namespace Velmora
