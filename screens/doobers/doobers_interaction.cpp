/*
 * Keeps money pickups out of the way while a building is placed or selected. Entering either mode
 * sends the hide message, leaving it sends the show message, and other messages send nothing.
 */
#include "screens/doobers/doobers_interaction.h"

#include "core/messaging/message_service.h"
#include "messages/building_placement.h"
#include "messages/building_selection.h"
#include "messages/doobers.h"

namespace Velmora {

bool DoobersInteractionServiceProvider::ReceiveGameplayMessage(const GameplayMessage& message) {
    MessageCommunicator& communicator = Bus();
    if (message.As<BuildingPlacementEnter>() || message.As<BuildingSelectionEnter>())
        communicator.Send(HideMoneyCollectDoobers{});
    else if (message.As<BuildingPlacementExit>() || message.As<BuildingSelectionExit>())
        communicator.Send(ShowMoneyCollectDoobers{});
    // The result is the same whether or not the message was acted on.
    return false;
}

}  // namespace Velmora
