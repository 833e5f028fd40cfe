/*
 * Helpers for the modes that handle touches on buildings: one finds the building under a hit, the
 * others answer the player about it. The latter two read the building's Property, so it must have
 * one.
 */
#include "world/gameplay/building_input_layer.h"

#include "core/messaging/message_service.h"
#include "engine/scene/scene_object.h"
#include "messages/dialogs.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_property.h"

namespace Velmora {

Ref<WorldBuildingInstance> BuildingAt(const RaycastHit& hit) {
    // The collider may sit on a child object, so the building is looked for upwards from it.
    return hit ? hit.collider->Object().GetAbove<WorldBuildingInstance>() : nullptr;
}

void ShowLockedBuilding(const WorldBuildingInstance& building) {
    Bus().Send(ShowPreplacedBuildingPopup{.cardEntity = building.Entity(),
                                          .propertyEntity = building.Property()->Entity()});
}

// A refusal shows a notification, so call this when the player tries to move the building and not
// as a silent query.
bool MayBeMoved(const WorldBuildingInstance& building) {
    if (building.Property()->IsPropertyOwned()) return true;
    DirectNotification::SendDefault("ERROR_PROPERTY_NOTPURCHASED");
    return false;
}

}  // namespace Velmora
