/*
 * Broadcasts the request for a restart and sends the player's message about a failed load, both
 * over the message bus.
 */
#include "core/loading/gameplay_utils.h"

#include "core/loading/loading_messages.h"
#include "core/messaging/display_message_popup_request.h"
#include "core/messaging/message_service.h"

namespace Velmora {

void GameplayUtils::SendSoftRestart(std::string_view loadedFrom, std::string_view action) {
    MessageCommunicator& communicator = Bus();
    // The screen is asked for first; swapped, the reload could begin before anyone had heard the
    // request for the screen.
    communicator.Broadcast(OpenLoadingScreenWindow{.loadedFrom = std::string(loadedFrom)});
    communicator.Broadcast(GameLoadingNeedRestart{.action = std::string(action)});
}

void GameplayUtils::SendLoadingFailed(std::string_view what) {
    Bus().Send(DisplayMessagePopupRequest{.titleKey = "ERROR_LOADINGFAILED_TITLE",
                                          .descriptionKey = "ERROR_LOADINGFAILED_TEXT",
                                          .descriptionLocArgs = {std::string(what)}});
}

}  // namespace Velmora
