#include "core/loading/gameplay_utils.h"

#include "core/loading/loading_messages.h"
#include "core/messaging/display_message_popup_request.h"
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

void GameplayUtils::SendLoadingFailed(std::string_view what) {
    auto popup = Message::Create<DisplayMessagePopupRequest>();
    popup->titleKey = "ERROR_LOADINGFAILED_TITLE";
    popup->descriptionKey = "ERROR_LOADINGFAILED_TEXT";
    popup->descriptionLocArgs = {std::string(what)};
    MessageService::DefaultCommunicator().Send(popup);
}

}  // namespace Velmora
