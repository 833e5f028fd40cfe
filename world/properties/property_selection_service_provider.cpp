/*
 * Keeps the one plot whose panel is open and sets the grid receiver to match. Messages come in
 * through ReceiveGameplayMessage, and Select and SetInteractions turn them into the receiver's
 * switches. An open panel stops taps on plots and lets the exit receiver listen; closing it does
 * the reverse.
 */
#include "world/properties/property_selection_service_provider.h"

#include "core/city/selectable.h"
#include "messages/building_placement.h"
#include "messages/building_selection.h"
#include "messages/ceremonies.h"

namespace Velmora {

bool PropertySelectionServiceProvider::ReceiveGameplayMessage(const GameplayMessage& message) {
    if (const auto* selection = message.As<PropertyWorldCardSelection>()) {
        const Ref<SceneObject> object = selection->propertyCardSceneObject;
        if (const Ref<ISelectable> card = object ? object->Get<ISelectable>() : nullptr) card->Select(true);
        return true;
    }
    if (const auto* enter = message.As<PropertyGridSelectionEnter>()) {
        Select(enter->targetEntity);
    } else if (message.As<PropertyGridSelectionExit>()) {
        Select(nullptr);
    } else if (message.As<EnablePropertyInteractions>() || message.As<BuildingSelectionExit>() ||
               message.As<BuildingPlacementExit>() || message.As<OpenCityLevelUpView>()) {
        SetInteractions(true);
    } else if (message.As<DisablePropertyInteractions>() || message.As<BuildingSelectionEnter>() ||
               message.As<BuildingPlacementEnter>()) {
        SetInteractions(false);
    }
    return false;
}

void PropertySelectionServiceProvider::Select(std::shared_ptr<GameEntity> entity) {
    gridReceiver.SetPropertyInteractions(!entity);
    gridReceiver.SetExitReceiverEnabled(entity != nullptr);
    // Moved last, as the tests above need the entity still in place.
    targetPropertyEntity = std::move(entity);
}

void PropertySelectionServiceProvider::SetInteractions(bool allow) {
    // Has to come first: clearing the selection turns interactions on, and the next line turns
    // them off again.
    if (!allow) Select(nullptr);
    gridReceiver.SetPropertyInteractions(allow);
    gridReceiver.SetEnabled(allow);
}

}  // namespace Velmora
