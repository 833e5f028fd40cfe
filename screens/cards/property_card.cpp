/*
 * Lets a property's card lead the player to its lot in the world. Initialize asks for the lot, and
 * the answer sets the locator's action; a click asks for the lot's location, and that answer sends
 * the camera there and selects the lot on arrival. Both handlers stay subscribed while the card
 * changes its entity, so each checks what the card holds before it acts.
 */
#include "screens/cards/property_card.h"

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "core/messaging/message_service.h"
#include "messages/camera.h"
#include "messages/locations.h"
#include "messages/navigation.h"
#include "messages/player_action.h"
#include "messages/properties.h"
#include "messages/world.h"
#include "screens/cards/card_ui.h"
#include "simulation/entities/game_entity.h"
#include "world/city/world_property.h"

namespace Velmora {

void PropertyCard::OnInitialize() {
    GameMenuCard::OnInitialize();
    // Forgets the former entity's lot, so that a late location can't lead there before the new lot
    // is known.
    propertyInstance = nullptr;
    // A reused card is initialized again, and a second subscription would handle each answer
    // twice.
    if (!std::exchange(isSubscribed, true)) {
        On(&PropertyCard::OnPropertyFound);
        On(&PropertyCard::OnLocationFound);
    }
    Send(GetWorldPropertyInstanceRequest{.propertyEntity = cardEntity});
}

void PropertyCard::OnPropertyFound(const GetWorldPropertyInstanceResponse& response) {
    // The answer may be for what the card showed before.
    const auto& lot = response.propertyInstance;
    if (!cardEntity || !lot || lot->GetUniqueId() != cardEntity->ContentId()) return;
    propertyInstance = lot;
    cardUI->SetLocatorOnClick([this] { OnLocatorClicked(); });
}

void PropertyCard::OnLocatorClicked() {
    Send(GetUniqueIdLocationRequest{.uniqueId =
                                        UniqueId(cardEntity->ContentId()).AddTag(Tags::WorldLocation)});
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::PropertyLocatorUsed);
}

void PropertyCard::OnLocationFound(const GetUniqueIdLocationResponse& response) {
    if (response.uniqueIdLocationList.empty()) {
        return DebugTools::LogError("No UniqueIdLocation Transforms found for UniqueID {0}",
                                    response.uniqueId.RawValue());
    }
    if (!propertyInstance) return;
    // The card is back in its pool long before the camera arrives.
    const auto select = [lot = propertyInstance] {
        // The lot itself may be gone by the time the camera arrives.
        if (!lot) return;
        MessageCommunicator& communicator = Bus();
        communicator.Broadcast(
            PropertyGridSelectionEnter{.targetEntity = lot->Entity(), .targetObject = &lot->Object()});
        GameActionMessage::Broadcast<Tags::Open>(communicator, {ConstsFilter::PropertyPanelMenu});
    };
    // Where several places are known, the camera goes to the first.
    Send(FocusCameraOnTarget{.target = response.uniqueIdLocationList.front(),
                             .zoomValue = CameraFocusZoom::MediumZoom,
                             .callback = select,
                             .options = FocusOnTargetSetupOptions::UseOverridenSpeed |
                                        FocusOnTargetSetupOptions::ReleaseControlWhenDone});
    Bus().Send(MainHudViewEnter{});
}

}  // namespace Velmora
