#include "core/loading/gameplay_utils.h"

#include "core/loading/loading_messages.h"
#include "core/messaging/message_service.h"

namespace Velmora {

void GameplayUtils::SendSoftRestart(std::string_view loadedFrom, std::string_view action) {
    MessageCommunicator& communicator = MessageService::DefaultCommunicator();
    auto screen = Message::Create<OpenLoadingScreenWindow>();
    screen->loadedFrom = loadedFrom;
    communicator.Broadcast(screen);
    auto restart = Message::Create<GameLoadingNeedRestart>();
    restart->action = action;
    communicator.Broadcast(restart);
}

}  // namespace Velmora
